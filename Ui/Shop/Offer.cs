using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

/// <summary>How a thing on the wagon is paid.</summary>
public enum Payment
{
    None,
    Materials,
    Free,
    Show,
    Store,
}

/// <summary>One thing on the wagon: a pack, perhaps one of a special offer, or a building.</summary>
public sealed record Offer(IPackDefinition? Pack, OfferSpecialDefinition? Special = null, FacilityDefinition? Facility = null)
{
    public Offer(FacilityDefinition facility)
        : this(null, null, facility) { }

    public string NameLocaKey => Pack?.NameLocaKey ?? Facility!.NameLocaKey;
    public RewardVO? Price => Facility != null ? Facility.PurchasePrice : Pack!.Prices;
    public IReadOnlyList<ItemVO> Contents => Facility != null ? [new(ItemType.Facility, Facility.Id.Id, 1)] : Pack!.Reward?.All ?? [];

    /// <summary>The first thing of a price decides.</summary>
    public Payment Payment =>
        Pack?.OfferPurchaseType switch
        {
            OfferPurchaseTypeEnum.Invalid => Payment.None,
            OfferPurchaseTypeEnum.In_App => Payment.Store,
            _ => Price?.All is not [var first, ..] ? Payment.None
            : first.Is(MaterialIdEnum.FREE) ? Payment.Free
            : first.Is(MaterialIdEnum.VIDEO_REWARD) ? Payment.Show
            : Payment.Materials,
        };

    /// <summary>The picture that a pack has for one of its things; 0: the thing's own.</summary>
    public int VisualOf(int item) => Pack?.OfferVisualId is { } visuals && item < visuals.Length ? visuals[item] : 0;

    /// <summary>Under which the store and the backend know it.</summary>
    public ReferenceId Reference => new(Pack!.TableName, Special?.Id ?? 1, Pack.InAppPurchaseId, Pack.Id);

    /// <summary>How many more of a building may be bought, or of what is there today.</summary>
    public int Stock(PresentationContext context)
    {
        if (Pack is PackDailyDefinition today)
            return today.PurchasableCount
                - (
                    context
                        .GameModelContext.ShopModelReadOnly.GetDailyOffer()
                        ?.Items.Find(i => i.OfferDefinitionId == today.Id)
                        ?.PurchaseCount
                    ?? 0
                );
        var owned = new Dictionary<FacilityId, int>();
        context.GameModelContext.FacilitiesModelReadOnly.AddFacilitiesCounts(owned);
        context.GameModelContext.FacilitySlotsModelReadOnly.AddFacilitiesCounts(owned);
        return Math.Max(0, Facility!.MaxAmount - owned.GetValueOrDefault(Facility.Id));
    }

    public bool IsSoldOut(PresentationContext context)
    {
        if (Facility != null)
            return Stock(context) == 0;
        var shop = context.GameModelContext.ShopModelReadOnly;
        if (Special != null)
            return !shop.IsAvailablePurchaseCount(Special.Id, Pack!.Id);
        // yesterday's card may still stand while today's offer is there
        bool isOver = Pack is PackDailyDefinition && shop.GetDailyOffer()?.Items.Exists(i => i.OfferDefinitionId == Pack.Id) != true;
        return isOver || !shop.IsAvailablePurchaseCount(Pack!, context.ServerTime);
    }

    /// <summary>It was bought a moment ago, and there is more.</summary>
    public bool IsBackAtOnce(PresentationContext context) => Pack is PackDailyDefinition { RepeatPeriod: 0 } && Stock(context) > 0;

    public bool CanPay(PresentationContext context) =>
        Payment switch
        {
            Payment.None => false,
            Payment.Materials => context.GameModelContext.MaterialsModelReadOnly.HasEnough(Price!.Value),
            _ => true,
        };
}
