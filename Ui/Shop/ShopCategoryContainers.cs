/*
 * Turns what the shop model holds for one category into Offers and lays them out as cards. Of
 * picks the subclass for a category, the subclass says what its Offers are, and CreatePacks in the
 * base class builds them. That happens on creation, and again when a passing offer comes or ends.
 * Offers is worked out anew at each reading, from the model as it is then. The container has to
 * sit on an object that also has a ShopShelf.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>Knows what lies on one shelf of the wagon, and lays it out.</summary>
public abstract class ShopCategoryContainerBehaviourBase : ThornEngineBehavior<PresentationContext>, IFresh
{
    private const int MostTallCards = 4;
    private double _laidOutAt;

    /// <summary>Nobody buys what has just come to the place of what they meant.</summary>
    public bool IsFresh => Host.Clock.Time - _laidOutAt < PopupBehaviour.Guard;

    protected static GameModelContext Model => Context.GameModelContext;
    protected static IReadOnlyShopModel Shop => Context.GameModelContext.ShopModelReadOnly;

    public abstract IEnumerable<Offer> Offers { get; }

    /// <summary>
    /// DailyOffer and Bazaar share a class because both are cut from the same daily offer, by
    /// category. What is not named here, such as Energy or Gems, is a basic category.
    /// </summary>
    internal static ShopCategoryContainerBehaviourBase Of(OfferCategoryEnum category) =>
        category switch
        {
            OfferCategoryEnum.SpecialOffer => new SpecialOfferContainerBehaviour(),
            OfferCategoryEnum.DailyOffer or OfferCategoryEnum.Bazaar => new DailyOfferContainerBehaviour(category),
            OfferCategoryEnum.Regeneration => new FacilityOfferContainerBehaviour(FacilityTypeEnum.Regen),
            OfferCategoryEnum.Capacity => new FacilityOfferContainerBehaviour(FacilityTypeEnum.Capacity),
            _ => new BasicOfferContainerBehaviour(category),
        };

    protected override void OnCreate() => CreatePacks();

    /// <summary>
    /// Replaces the whole shelf rather than single cards, and starts the time that IsFresh measures
    /// anew.
    /// </summary>
    protected void CreatePacks()
    {
        // The object outlives its containers, so this also clears away the cards of the category
        // shown before.
        Object.DestroyChildren();
        _laidOutAt = Host.Clock.Time;
        // Each pass over Offers would ask the model again; the array keeps the count, the cards
        // and the ids below in agreement.
        var offers = Offers.ToArray();
        // One size holds for the whole shelf. Four daily ideas get large cards and five get small
        // ones, but a single special offer or Bazaar pack is enough to make all of them small.
        bool isSmall =
            offers.Length > MostTallCards
            || Array.Exists(offers, static o =>
                o.Special != null || o.Pack is PackDailyDefinition { OfferCategory: OfferCategoryEnum.Bazaar }
            );
        Object.With(shelf =>
        {
            foreach (var offer in offers)
                OfferItemBehaviour.Build(shelf, offer, OfferItemBehaviour.ItemContext.Shop, isSmall);
        });
        // A special offer with three packs stands on the shelf as three offers with one Special,
        // and is reported once. The command goes out at every layout, not just the first.
        foreach (int special in offers.Where(static o => o.Special != null).Select(static o => o.Special!.Id).Distinct())
            Model.Process(new SpecialOfferPresentInput(special), GameModelContext.CommandProcessorType.Server);
        Object.Get<ShopShelf>()!.Ask();
    }
}

/// <summary>What is always there.</summary>
public sealed class BasicOfferContainerBehaviour(OfferCategoryEnum category) : ShopCategoryContainerBehaviourBase
{
    /// <summary>
    /// Gems have a list of their own in the model. The items carry only an id, so the pack itself
    /// comes from the definitions.
    /// </summary>
    public override IEnumerable<Offer> Offers =>
        (category == OfferCategoryEnum.Gems ? Shop.GetGemsOfferItems() : Shop.GetBasicOfferItems(category)).Select(static i => new Offer(
            Model.Definitions.Get<PackShopDefinition>(i.OfferDefinitionId)
        ));
}

/// <summary>Offers that come and go while somebody looks.</summary>
public abstract class PassingOfferContainerBehaviour : ShopCategoryContainerBehaviourBase
{
    /// <summary>
    /// The base call comes last because it lays out the shelf; by then the container already hears
    /// of changes.
    /// </summary>
    protected override void OnCreate()
    {
        RegisterEvent<ShopModel.OnDailyOfferReceivedEvent>(OnDailyOfferReceived);
        RegisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
        base.OnCreate();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<ShopModel.OnDailyOfferReceivedEvent>(OnDailyOfferReceived);
        UnregisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
    }

    private void OnDailyOfferReceived(ShopModel.OnDailyOfferReceivedEvent _) => CreatePacks();

    /// <summary>Whoever looks at the empty shelf does not wait for the next collection of commands.</summary>
    private void OnDailyOfferExpired(ShopModel.OnDailyOfferExpiredEvent _)
    {
        CreatePacks();
        Context.MainContext.ThornBackend.SendNow();
    }

    /// <summary>
    /// The validity check goes first, as GetDailyOffer is taken to be non-null after it. Once the
    /// server's time is past the offer, the result is empty.
    /// </summary>
    protected static IEnumerable<Offer> OfToday(OfferCategoryEnum category) =>
        Shop.IsDailyOfferValid(Context.ServerTime)
            ? Shop.GetDailyOffer()!
                .Items.Select(static i => Model.Definitions.Get<PackDailyDefinition>(i.OfferDefinitionId))
                .Where(p => p.OfferCategory == category)
                .Select(static p => new Offer(p))
            : [];
}

/// <summary>What is there until midnight: Pell's ideas of the day, or finds.</summary>
public sealed class DailyOfferContainerBehaviour(OfferCategoryEnum category) : PassingOfferContainerBehaviour
{
    public override IEnumerable<Offer> Offers => OfToday(category);
}

/// <summary>What is there for some days, and beside it the ideas of the day.</summary>
public sealed class SpecialOfferContainerBehaviour : PassingOfferContainerBehaviour
{
    /// <summary>
    /// Each pack becomes an offer of its own: a special with packs 7 and 8 gives two, both carrying
    /// that special. The ideas of the day follow after all specials.
    /// </summary>
    public override IEnumerable<Offer> Offers =>
        Shop.GetAllSpecialOffersForShop(Model.Definitions, Context.ServerTime)
            .Select(static o => Model.Definitions.Get<OfferSpecialDefinition>(o.SpecialOfferDefinitionId))
            .SelectMany(static o => o.OfferSpecialPack.Select(p => new Offer(Model.Definitions.Get<SpecialPackDefinition>(p), o)))
            .Concat(OfToday(OfferCategoryEnum.DailyOffer));

    protected override void OnCreate()
    {
        RegisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        RegisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
        base.OnCreate();
    }

    /// <summary>
    /// Mirrors OnCreate; the base call takes off the daily events, which this class doesn't
    /// register itself.
    /// </summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        UnregisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
    }

    private void OnSpecialOfferReceived(ShopModel.OnSpecialOfferReceivedEvent _) => CreatePacks();

    private void OnSpecialOfferExpired(ShopModel.OnSpecialOfferExpiredEvent _) => CreatePacks();
}

/// <summary>Buildings: all that the player has reached, and the next that come with a level.</summary>
public sealed class FacilityOfferContainerBehaviour(FacilityTypeEnum type) : ShopCategoryContainerBehaviourBase
{
    private const int MostLocked = 5;

    public override IEnumerable<Offer> Offers
    {
        get
        {
            // The query below keeps this count while it runs, so one returned sequence is good for
            // one pass. Read Offers again for another.
            int locked = 0;
            // The sort has to come before the count, or the five locked buildings would not be the
            // nearest ones. At level 3, with buildings from levels 1, 3, 5, 6, 8, 9, 11 and 14,
            // the first two are open, 5 to 11 are shown locked, and 14 is left out.
            return Model
                .Definitions.GetFacilityDefinitions(type)
                .Where(static f => f.IsVisibleInShop)
                .OrderBy(static f => f.FromLevel)
                .Where(f => f.FromLevel <= Model.PlayerModelReadOnly.Level || locked++ < MostLocked)
                .Select(static f => new Offer(f));
        }
    }
}
