/*
 * Turns the link of a letter into the text key of its button and into the place that it opens.
 * LabelOf and Follow switch over the same targets, so a new target needs a case in both. Targets
 * that carry a number get it through NumberOf, which logs a warning and gives null if the value
 * cannot be read.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Shop;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Messages;

/// <summary>Where letters lead. The board stays open below.</summary>
public static class MessageLinks
{
    /// <summary>None: nobody knows such a place.</summary>
    public static string? LabelOf(BoardMessageLink link) =>
        link.Target switch
        {
            BoardMessageLink.TARGET_MAP => "GUI095",
            BoardMessageLink.TARGET_SHOP => "GUI041",
            BoardMessageLink.TARGET_ACHIEVEMENT => "GUI098",
            BoardMessageLink.TARGET_MUSEUM => "GUI039",
            BoardMessageLink.TARGET_LABORATORY => "GUI274",
            BoardMessageLink.TARGET_FACILITY_CAPACITY => "GUI284",
            BoardMessageLink.TARGET_FACILITY_REGENERATION => "GUI285",
            BoardMessageLink.TARGET_LINK => "GUI257",
            _ => null,
        };

    /// <summary>
    /// A case whose guard fails matches nothing further down, so a link with an unknown target or
    /// an unusable value opens nothing and throws nothing.
    /// </summary>
    public static void Follow(PresentationContext context, BoardMessageLink link)
    {
        var popups = context.PopupManager;
        switch (link.Target)
        {
            // Both the number and the island must be found before the popup opens. A value that is
            // no number leaves a warning in the log, while a number without an island is passed
            // over silently.
            case BoardMessageLink.TARGET_MAP
                when NumberOf(link) is { } number && context.GameModelContext.Definitions.GetMapIslandDefinition(new(number)) is { } island:
                popups.Open(new IslandInfo(island.Id));
                break;
            case BoardMessageLink.TARGET_SHOP when NumberOf(link) is { } tab:
                popups.Open<ShopPopupBehaviour>().Init((OfferCategoryEnum)tab);
                break;
            // Must stand before the case with a tab: a blank value opens the popup without
            // choosing a tab, and would otherwise reach NumberOf and be logged as no number.
            case BoardMessageLink.TARGET_ACHIEVEMENT when string.IsNullOrEmpty(link.Value):
                popups.Open<AchievementsPopupBehavior>();
                break;
            case BoardMessageLink.TARGET_ACHIEVEMENT when NumberOf(link) is { } tab:
                popups.Open<AchievementsPopupBehavior>().Init((AchievementsPopupBehavior.AchievementsPopupTabEnum)tab);
                break;
            case BoardMessageLink.TARGET_MUSEUM:
                popups.Open<MuseumPopupBehaviour>();
                break;
            case BoardMessageLink.TARGET_LABORATORY:
                popups.Open<LaboratoryPopupBehaviour>();
                break;
            case BoardMessageLink.TARGET_FACILITY_CAPACITY:
                popups.Open<FacilitiesCapacityPopupBehaviour>();
                break;
            case BoardMessageLink.TARGET_FACILITY_REGENERATION:
                popups.Open<FacilitiesRegenerationPopupBehaviour>();
                break;
            // The value is used as it stands, as the page to open outside the game's popups. Null
            // opens nothing.
            case BoardMessageLink.TARGET_LINK when link.Value is { } page:
                context.Host.Get<Application>().Open(page);
                break;
        }
    }

    private static int? NumberOf(BoardMessageLink link)
    {
        // A missing value is read as empty text, so null and unreadable text take the same way
        // out.
        if (FormatExtensions.TryParseInt(link.Value ?? "", out int value))
            return value;
        Log.Warning($"A letter leads to {link.Target} \"{link.Value}\", which is no number.");
        return null;
    }
}
