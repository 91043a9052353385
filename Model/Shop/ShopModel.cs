/*
 * Answers what is for sale and whether it may be bought now, and records purchases that a command
 * has settled. BuyOffer turns a pack into an input for the server command processor; the command
 * checks and pays, then calls the internal methods here, which change Data and raise events. Those
 * methods check no price and no limit themselves. The two validity checks do more than read: the
 * first call after an offer has ended marks it expired and announces that.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Shop;

/// <summary>
/// The shop as this player sees it. Offers come from the backend with their times; that one has ended is noticed when somebody
/// asks. What is paid with money arrives as a verified payment and is handed out once.
/// </summary>
/// <remarks>Payments stand in the other file of this class.</remarks>
[Model("shop")]
public sealed partial class ShopModel : ModelBase<ShopSessionData>, IReadOnlyShopModel
{
    public readonly record struct OnDailyOfferReceivedEvent : IEvent;

    public readonly record struct OnSpecialOfferReceivedEvent : IEvent;

    public readonly record struct OnSpecialOfferExpiredEvent(int OfferId) : IEvent;

    public readonly record struct OnDailyOfferExpiredEvent(DateTime ExpireAt) : IEvent;

    public readonly record struct OnSpecialOfferPurchasedEvent(int OfferId, int PackId) : IEvent;

    public readonly record struct OnDailyOfferPurchasedEvent(int PackId) : IEvent;

    public readonly record struct OnBuyBasicOffer(int OfferDefinitionId) : IEvent;

    /// <summary>
    /// Stored payments take the same way as newly reported ones, which fills the queue of verified
    /// payments again from Data.
    /// </summary>
    protected override void Init() => UpdateVerifiedPayments(Data.PaymentData);

    public List<BasicOfferItemSessionData> GetBasicOfferItems(OfferCategoryEnum categoryEnum) =>
        Data.BasicShopOffer.Items.FindAll(i =>
            Context.Definitions.Get<PackShopDefinition>(i.OfferDefinitionId).OfferCategory == categoryEnum
        );

    /// <summary>
    /// Returns a new list, so a caller that sorts or trims it leaves the stored offer as it is.
    /// </summary>
    public List<BasicOfferItemSessionData> GetGemsOfferItems() => [.. Data.GemShopOffer.Items];

    public DailyOfferSessionData? GetDailyOffer() => Data.DailyOffer;

    public SpecialOfferCollectionSessionData GetSpecialOffers() => Data.SpecialOfferCollection;

    public SpecialOfferSessionData? GetSpecialOffer(int definitionId) =>
        Data.SpecialOfferCollection.Offers.Find(o => o.SpecialOfferDefinitionId == definitionId);

    public SpecialOfferPack? GetSpecialPack(int specialOfferDefinitionId, int specialPackDefinitionId) =>
        GetSpecialOffer(specialOfferDefinitionId)?.SpecialOfferPacks.Find(p => p.DefinitionId == specialPackDefinitionId);

    // ---- what may be bought

    public bool IsAvailablePurchaseCount(int specialOfferDefinitionId, int specialPackDefinitionId) =>
        GetSpecialPack(specialOfferDefinitionId, specialPackDefinitionId) is { } pack
        && pack.PurchasedCount < Context.Definitions.Find<SpecialPackDefinition>(pack.DefinitionId)?.AvailabilityCount;

    /// <summary>
    /// Standing categories have no purchase limit. Daily and bazaar packs are checked against
    /// today's offer, and other categories throw, special offers included: those are counted by the
    /// overload that takes two ids.
    /// </summary>
    public bool IsAvailablePurchaseCount(IPackDefinition packDefinition, DateTime serverTime) =>
        (OfferCategoryEnum)packDefinition.OfferCategoryId switch
        {
            OfferCategoryEnum.Energy or OfferCategoryEnum.Gems or OfferCategoryEnum.Shards or OfferCategoryEnum.Coins => true,
            OfferCategoryEnum.DailyOffer or OfferCategoryEnum.Bazaar => IsDailyPackAvailable(packDefinition.Id, serverTime),
            _ => throw new ArgumentOutOfRangeException(nameof(packDefinition), $"{packDefinition.OfferCategoryId} :: {packDefinition}"),
        };

    private bool IsDailyPackAvailable(int packId, DateTime serverTime)
    {
        // Throws when there is no daily offer or the pack is not in it, so ask only about packs of
        // today's offer.
        var item = DailyItem(packId);
        var pack = Context.Definitions.Get<PackDailyDefinition>(packId);
        if (item.PurchaseCount >= pack.PurchasableCount)
            return false;
        // A default time means never bought, so there is no wait. Otherwise the rounded seconds
        // must exceed the period: with a RepeatPeriod of 60, a wait of 60.4 s rounds to 60 and is
        // refused, while 60.6 s rounds to 61 and passes.
        return item.PurchasedAt == default || Math.Round((serverTime - item.PurchasedAt).TotalSeconds) > pack.RepeatPeriod;
    }

    public bool IsSpecialOfferValid(int definitionId, DateTime serverTime)
    {
        if (GetSpecialOffer(definitionId) is not { Expired: false } offer)
            return false;
        // At exactly ExpireAt the offer has not ended yet.
        if (offer.ExpireAt < serverTime)
        {
            // Later calls stop at the first check because of this flag, so the event is raised
            // once for this offer object. The flag is left out of the JSON, so an offer read back
            // starts unexpired.
            offer.Expired = true;
            Events.TriggerAsync(new OnSpecialOfferExpiredEvent(definitionId));
            return false;
        }
        // An offer that has not begun is invalid but not expired, so it can still become valid
        // later.
        return offer.AvailableAt < serverTime;
    }

    public bool IsDailyOfferValid(DateTime serverTime)
    {
        if (Data.DailyOffer is not { Expired: false } offer)
            return false;
        if (offer.ExpireAt >= serverTime)
            return true;
        offer.Expired = true;
        Events.TriggerAsync(new OnDailyOfferExpiredEvent(offer.ExpireAt));
        // Asks for a new daily offer. The flag set above keeps repeated calls from sending this
        // again for the same offer.
        Context.Process(new DailyOfferRefreshInput(), GameModelContext.CommandProcessorType.Server);
        return false;
    }

    /// <summary>Buys a pack that is paid with materials. Special packs cost money and are not bought here.</summary>
    /// <returns>whether it was bought</returns>
    public bool BuyOffer(IPackDefinition packDefinition) =>
        (OfferCategoryEnum)Context.Definitions.Get<OfferCategoryDefinition>(packDefinition.OfferCategoryId).Id switch
        {
            OfferCategoryEnum.Energy or OfferCategoryEnum.Gems or OfferCategoryEnum.Shards or OfferCategoryEnum.Coins => Context.Process(
                new BasicShopOfferInput(packDefinition.Id),
                GameModelContext.CommandProcessorType.Server
            ),
            OfferCategoryEnum.DailyOffer or OfferCategoryEnum.Bazaar => Context.Process(
                new DailyOfferInput(packDefinition.Id),
                GameModelContext.CommandProcessorType.Server
            ),
            OfferCategoryEnum.Invalidate or OfferCategoryEnum.SpecialOffer => false,
            _ => throw new ArgumentOutOfRangeException(nameof(packDefinition), $"{packDefinition}"),
        };

    // ---- for commands

    internal void SetDailyOffer(DailyOfferSessionData offer)
    {
        // The whole offer is replaced, so purchase counts and times are those the new object
        // brings.
        Data.DailyOffer = offer;
        Events.TriggerAsync(new OnDailyOfferReceivedEvent());
    }

    internal void UpdateSpecialOffer(SpecialOfferSessionData offer)
    {
        // Keeps one offer for each definition id. Nothing is merged: the old purchase counts and
        // PresentedAt go with the old object, and the new offer moves to the end of the list.
        if (GetSpecialOffer(offer.SpecialOfferDefinitionId) is { } old)
            Data.SpecialOfferCollection.Offers.Remove(old);
        Data.SpecialOfferCollection.Offers.Add(offer);
        Events.TriggerAsync(new OnSpecialOfferReceivedEvent());
    }

    /// <summary>
    /// Throws for an unknown offer; SpecialOfferPresentCommand looks for it first and returns null
    /// instead.
    /// </summary>
    internal void MarkSpecialOfferPresent(int specialOfferDefinitionId, DateTime presentedAt) =>
        (
            GetSpecialOffer(specialOfferDefinitionId)
            ?? throw new InvalidOperationException($"There is no special offer {specialOfferDefinitionId}.")
        ).PresentedAt = presentedAt;

    internal void PurchaseSpecialOffer(int offerId, int packId)
    {
        // The offer may be gone by the time its payment is claimed. Then nothing is counted, but
        // the event is still raised and ClaimPaymentCommand can go on to give the reward.
        if (GetSpecialPack(offerId, packId) is { } pack)
            pack.PurchasedCount++;
        Events.TriggerAsync(new OnSpecialOfferPurchasedEvent(offerId, packId));
    }

    internal void PurchaseDailyOffer(int packId, DateTime serverTime)
    {
        // DailyOfferPurchaseCommand has already found this item and checked its count before
        // paying, so the throw in DailyItem is not reached from there.
        var item = DailyItem(packId);
        item.PurchasedAt = serverTime;
        item.PurchaseCount++;
        Events.TriggerAsync(new OnDailyOfferPurchasedEvent(packId));
    }

    /// <summary>
    /// Basic packs have no counter, so the event is the only effect.
    /// </summary>
    internal void PurchaseBasicOffer(int packId) => Events.TriggerAsync(new OnBuyBasicOffer(packId));

    private DailyOfferItemSessionData DailyItem(int packId) =>
        Data.DailyOffer?.Items.Find(i => i.OfferDefinitionId == packId)
        ?? throw new InvalidOperationException($"Pack {packId} is not in today's offer.");
}
