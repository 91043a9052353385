using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Shop;

/// <summary>Knows what lies on one shelf of the wagon, and lays it out anew when offers come and go.</summary>
public abstract class ShopCategoryContainerBehaviourBase : ThornEngineBehavior<PresentationContext>, IFresh
{
    private const int MostTallCards = 4;
    private double _laidOutAt;

    /// <summary>Nobody buys what has just come to the place of what they meant.</summary>
    public bool IsFresh => Host.Clock.Time - _laidOutAt < PopupBehaviour.Guard;

    protected static GameModelContext Model => Context.GameModelContext;
    protected static IReadOnlyShopModel Shop => Context.GameModelContext.ShopModelReadOnly;

    public abstract IEnumerable<Offer> Offers { get; }
    protected Offer[] LaidOut { get; private set; } = [];

    internal static ShopCategoryContainerBehaviourBase Of(OfferCategoryEnum category) =>
        category switch
        {
            OfferCategoryEnum.SpecialOffer => new SpecialOfferContainerBehaviour(),
            OfferCategoryEnum.DailyOffer or OfferCategoryEnum.Bazaar => new DailyOfferContainerBehaviour(category),
            OfferCategoryEnum.Regeneration => new FacilityOfferContainerBehaviour(FacilityTypeEnum.Regen),
            OfferCategoryEnum.Capacity => new FacilityOfferContainerBehaviour(FacilityTypeEnum.Capacity),
            _ => new BasicOfferContainerBehaviour(category),
        };

    protected override void OnCreate()
    {
        RegisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        RegisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
        RegisterEvent<ShopModel.OnDailyOfferReceivedEvent>(OnDailyOfferReceived);
        RegisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
        CreatePacks();
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<ShopModel.OnSpecialOfferReceivedEvent>(OnSpecialOfferReceived);
        UnregisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
        UnregisterEvent<ShopModel.OnDailyOfferReceivedEvent>(OnDailyOfferReceived);
        UnregisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
    }

    private void OnSpecialOfferReceived(ShopModel.OnSpecialOfferReceivedEvent _) => CreatePacks();

    private void OnSpecialOfferExpired(ShopModel.OnSpecialOfferExpiredEvent _) => CreatePacks();

    private void OnDailyOfferReceived(ShopModel.OnDailyOfferReceivedEvent _) => CreatePacks();

    /// <summary>Whoever looks at the empty shelf does not wait for the next collection of commands.</summary>
    private void OnDailyOfferExpired(ShopModel.OnDailyOfferExpiredEvent _)
    {
        CreatePacks();
        Context.MainContext.ThornBackend.SendNow();
    }

    protected void CreatePacks()
    {
        Object.DestroyChildren();
        _laidOutAt = Host.Clock.Time;
        var offers = LaidOut = [.. Offers];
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
        foreach (int special in offers.Where(static o => o.Special != null).Select(static o => o.Special!.Id).Distinct())
            Model.Process(new SpecialOfferPresentInput(special), GameModelContext.CommandProcessorType.Server);
        Object.Get<ShopShelf>()!.Ask();
    }

    /// <summary>Pell brings no wool to somebody who has no use for it.</summary>
    internal static IEnumerable<Offer> FindsAskedFor =>
        OfToday(OfferCategoryEnum.Bazaar).Where(static o => FindUse.Of(Context, o.Contents[0]) != null);

    protected static IEnumerable<Offer> OfToday(OfferCategoryEnum category) =>
        Shop.IsDailyOfferValid(Context.ServerTime)
            ? Shop.GetDailyOffer()!
                .Items.Select(static i => Model.Definitions.Get<PackDailyDefinition>(i.OfferDefinitionId))
                .Where(p => p.OfferCategory == category)
                .Select(static p => new Offer(p))
                .Where(static o => !o.IsForLater(Context))
            : [];
}

/// <summary>
/// What is always there, and before it whatever feeds somebody today; no lunch for lampstones without need, and no shards without a lantern.
/// </summary>
public sealed class BasicOfferContainerBehaviour(OfferCategoryEnum category) : ShopCategoryContainerBehaviourBase
{
    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
    }

    /// <summary>A purchase may fill the box, or take the last tallies.</summary>
    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent _)
    {
        if (!Offers.SequenceEqual(LaidOut))
            CreatePacks();
    }

    public override IEnumerable<Offer> Offers =>
        (
            category == OfferCategoryEnum.Energy
                ? OfToday(OfferCategoryEnum.DailyOffer).Where(static o => o.Contents.All(static i => i.IsEnergy))
                : []
        )
            .Concat(
                (category == OfferCategoryEnum.Gems ? Shop.GetGemsOfferItems() : Shop.GetBasicOfferItems(category)).Select(
                    static i => new Offer(Model.Definitions.Get<PackShopDefinition>(i.OfferDefinitionId))
                )
            )
            .Where(o =>
                o.Contents.All(i =>
                    i.IsShard ? Wakes(i) && !IsPaidWithDust(o) : !i.IsEnergy || o.Pack is not PackShopDefinition || IsNeeded(i)
                )
            );

    /// <summary>Lampstones are for the box with room for it, and for whoever gets no lunch for tallies today.</summary>
    private static bool IsNeeded(ItemVO lunch) =>
        Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY) + lunch.Amount <= Model.EnergyBarModelReadOnly.GetCapacity()
        && !OfToday(OfferCategoryEnum.DailyOffer)
            .Any(static o =>
                o.Price?.GetMaterialAmount((int)MaterialIdEnum.COINS) > 0
                && Model.MaterialsModelReadOnly.HasEnough(o.Price.Value)
                && o.Contents is [{ IsEnergy: true }]
                && o.Stock(Context) > 0
            );

    /// <summary>Whoever has the dust for a shard keeps the lampstones.</summary>
    private bool IsPaidWithDust(Offer shards) =>
        shards.Price?.GetMaterialAmount((int)MaterialIdEnum.GEM) > 0
        && Shop.GetBasicOfferItems(category)
            .Any(static i =>
                Model.Definitions.Get<PackShopDefinition>(i.OfferDefinitionId).Prices is var price
                && price?.GetMaterialAmount((int)MaterialIdEnum.DUST) > 0
                && Model.MaterialsModelReadOnly.HasEnough(price)
            );

    /// <summary>A lantern that hangs in the ring by now.</summary>
    private static bool Wakes(ItemVO shard) =>
        Model
            .Definitions.GetSpiritBoxDefinitionsByAct(Model.QuestsModelReadOnly.GetAct().Id)
            .Any(b => b.Prices!.Value.GetMaterialAmount(shard.Value) > 0);
}

/// <summary>What is there until midnight: Pell's ideas of the day, or finds that a house asks for.</summary>
public sealed class DailyOfferContainerBehaviour(OfferCategoryEnum category) : ShopCategoryContainerBehaviourBase
{
    public override IEnumerable<Offer> Offers => category == OfferCategoryEnum.Bazaar ? FindsAskedFor : OfToday(category);
}

/// <summary>What is there for some days, and beside it the ideas of the day.</summary>
public sealed class SpecialOfferContainerBehaviour : ShopCategoryContainerBehaviourBase
{
    public override IEnumerable<Offer> Offers =>
        Shop.GetAllSpecialOffersForShop(Model.Definitions, Context.ServerTime)
            .Select(static o => Model.Definitions.Get<OfferSpecialDefinition>(o.SpecialOfferDefinitionId))
            .SelectMany(static o => o.OfferSpecialPack.Select(p => new Offer(Model.Definitions.Get<SpecialPackDefinition>(p), o)))
            .Concat(OfToday(OfferCategoryEnum.DailyOffer));
}

/// <summary>
/// Buildings: all while there is a place to be had, so that whoever thinks about one sees what it is for; later those that are better than
/// what stands there. And the next that comes with a level.
/// </summary>
public sealed class FacilityOfferContainerBehaviour(FacilityTypeEnum type) : ShopCategoryContainerBehaviourBase
{
    private const int MostLocked = 1;

    public override IEnumerable<Offer> Offers
    {
        get
        {
            int locked = 0;
            var all = Model
                .Definitions.GetFacilityDefinitions(type)
                .Where(static f => f.IsVisibleInShop)
                .OrderBy(static f => f.FromLevel)
                .Where(f => IsUnlocked(f) || locked++ < MostLocked)
                .ToArray();
            var useful = Array.FindAll(all, static f => !IsUnlocked(f) || OfferItemBehaviour.HasPlaceFor(f));
            bool isPlaceForSale = FacilitiesPopupBehaviour.PlaceForSale(type) != null;
            return (isPlaceForSale || useful.Length == 0 ? all : useful).Select(static f => new Offer(f));
        }
    }

    /// <summary>Something can be built, now or as soon as there is a place for it.</summary>
    internal static bool HasUse(FacilityTypeEnum type) =>
        FacilitiesPopupBehaviour.PlaceForSale(type) != null
        || Model
            .Definitions.GetFacilityDefinitions(type)
            .Any(static f => f.IsVisibleInShop && IsUnlocked(f) && OfferItemBehaviour.HasPlaceFor(f));

    private static bool IsUnlocked(FacilityDefinition house) => house.FromLevel <= Model.PlayerModelReadOnly.Level;
}
