/*
 * Puts a small seal with a word or a discount on a card: Build asks TextOf for the text that fits
 * the pack's badge, and makes the seal only if there is one.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Shop;

/// <summary>A red seal over a card's corner: most for the price, taken by most, or cheaper than usual.</summary>
internal static class BadgeHolder
{
    /// <summary>
    /// Compared letter by letter with the pack's UiBadge, so they have to match what the
    /// definitions say.
    /// </summary>
    public const string UI_BADGE_BEST_VALUE = "best_value",
        UI_BADGE_MOST_POPULAR = "most_popular",
        UI_BADGE_DISCOUNT = "discount";

    /// <returns>none where there is nothing to say</returns>
    public static Image? Build(UiBuilder card, IPackDefinition pack, in Place place)
    {
        // Comes before anything is made, so a pack without a text leaves the card untouched.
        if (TextOf(pack) is not { } text)
            return null;
        var badge = card.Piece("seal", place, seal =>
            seal.Label(
                text,
                Styles.Small with
                {
                    Size = 20,
                    Least = 14,
                    Color = Inks.White,
                    Wraps = true,
                },
                Place.Fill(11, 10, 11, 12),
                Align.Center
            )
        );
        // The seal lies on a card that is itself a button, and must not take the presses meant for
        // it.
        badge.Catches = false;
        return badge;
    }

    /// <summary>
    /// A discount needs a special pack with more than 0 percent: 30 gives "30" with the translated
    /// ending right behind it. A discount badge on another kind of pack, or an unknown badge, gives
    /// null.
    /// </summary>
    private static string? TextOf(IPackDefinition pack) =>
        pack.UiBadge switch
        {
            UI_BADGE_BEST_VALUE => LocalizationProvider.Translate("SHOP_BEST_VALUE"),
            UI_BADGE_MOST_POPULAR => LocalizationProvider.Translate("SHOP_MOST_POPULAR"),
            UI_BADGE_DISCOUNT when pack is SpecialPackDefinition { DiscountInPercent: > 0 and var percent } =>
                $"{percent}{LocalizationProvider.Translate("GUI300")}",
            _ => null,
        };
}
