/*
 * Walks through the shop in a running game and yields a named shot at each stop. Walk is an
 * iterator, so the steps after a shot run only when the next one is asked for, and each step
 * builds on the popups and the model left by the one before. Load fills the shop's shelves in the
 * model; the shop and store tests call it too. The tall variant repeats the same walk with another
 * size and language.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Spirits;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Shop;

namespace Quarrymoor.Scenes.Camp;

/// <summary>Pell's wagon, by taps: each shelf, a purchase from the question to the counter, a special offer, and the bag.</summary>
public class ShopDemonstration : Demonstration
{
    /// <summary>
    /// Used both for the game's texts and, through Tap, for finding buttons, so the walk works in
    /// whichever language a subclass names.
    /// </summary>
    protected virtual string Language => "EN";

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        // The game lives as long as the enumeration: it is disposed when the walk ends or its
        // enumerator is disposed.
        using var game = new Playing(Run, content: RichYard.Folder).Pretend();
        game.Enter();
        game.Presentation.SettingsManager.SetLanguage(Language, save: false);
        SpiritsDemonstration.TakeAllLevels(game);
        var (popups, model) = (game.Presentation.PopupManager, game.Presentation.GameModelContext);
        popups.CloseAll();
        // Fills the shelves before the shop opens, and adds the special offers 1 and 3; offer 1 is
        // fetched further down without a null check.
        Load(model);
        var shop = popups.Open<ShopPopupBehaviour>();
        Run.Run(1);
        yield return "lunch";
        Run.Tap("5");
        Run.Run(.7);
        yield return "the question";
        Tap("GUI012");
        Run.Run(.7);
        yield return "received";
        Run.Run(2);
        foreach (
            var category in new[]
            {
                OfferCategoryEnum.SpecialOffer,
                OfferCategoryEnum.DailyOffer,
                OfferCategoryEnum.Bazaar,
                OfferCategoryEnum.Gems,
                OfferCategoryEnum.Coins,
                OfferCategoryEnum.Shards,
                OfferCategoryEnum.Regeneration,
            }
        )
        {
            shop.OpenCategory(category);
            Run.Run(.5);
            yield return $"{category}";
        }
        // Init with a callback opens the shop on behalf of one building. The callback has nothing
        // to do here, since nothing is bought.
        shop.Init(OfferCategoryEnum.Capacity, static _ => { });
        Run.Run(1);
        yield return "for a place";
        popups.CloseAll();
        Run.Run(1);
        yield return "a tag on the way";
        popups.Open(new SpecialOffer(model.ShopModel.GetSpecialOffer(1)!));
        Run.Run(1);
        yield return "special offer";
        popups.CloseAll();
        // Shows the popup for a received pack directly, without a purchase, so the model gains
        // nothing from it.
        popups.Open(
            new ReceivedPack(
                new Offer(model.Definitions.Get<SpecialPackDefinition>(1), model.Definitions.Get<OfferSpecialDefinition>(1)),
                7
            )
        );
        Run.Run(1.2);
        yield return "somebody moves in";
        popups.CloseAll();
        Run.Run(1);
        popups.Open<BagPopupBehaviour>();
        Run.Run(.6);
        yield return "the bag";
    }

    /// <summary>
    /// Replaces the basic, gem and daily offers and updates two special ones, all from the
    /// definitions and the model's server time.
    /// </summary>
    internal static void Load(GameModelContext model)
    {
        var (shop, now) = (model.ShopModel, model.ServerTime);
        // Splits the packs in one pass: key true holds the gem packs, key false the others. A
        // lookup gives an empty sequence for a missing key, so a shop without gem packs is no
        // error.
        var always = model
            .Definitions.Get<PackShopDefinition>()
            .ToLookup(static p => p.OfferCategory == OfferCategoryEnum.Gems, static p => new BasicOfferItemSessionData(p.Id));
        (shop.Data.BasicShopOffer.Items, shop.Data.GemShopOffer.Items) = ([.. always[false]], [.. always[true]]);
        // Ends at the next midnight of server time: loaded at 14:30 on the 5th, the offer expires
        // at 00:00 on the 6th.
        shop.SetDailyOffer(
            new()
            {
                ExpireAt = now.Date.AddDays(1),
                Items =
                [
                    .. model
                        .Definitions.Get<PackDailyDefinition>()
                        .Select(static p => new DailyOfferItemSessionData { OfferDefinitionId = p.Id }),
                ],
            }
        );
        // Has to follow SetDailyOffer, which brings the item. It leaves one card used up, which
        // ShopTests reads as ".Tomorrow".
        shop.PurchaseDailyOffer(4, now);
        foreach (int id in new[] { 1, 3 })
            shop.UpdateSpecialOffer(
                new()
                {
                    SpecialOfferDefinitionId = id,
                    ExpireAt = now.AddDays(7),
                    PresentedAt = now,
                    SpecialOfferPacks = [new() { DefinitionId = id }],
                }
            );
    }

    private void Tap(string key) => Run.Tap(LocalizationProvider.Translate(key));
}

/// <summary>
/// Shows the same walk upright, 720 by 1280, and in German.
/// </summary>
public sealed class ShopTallDemonstration : ShopDemonstration
{
    public override Vector2 Size => new(720, 1280);
    protected override string Language => "DE";
}
