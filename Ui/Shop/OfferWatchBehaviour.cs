/*
 * Listens to the shop model's expiry and purchase events while it exists, and calls Gone when one
 * of them concerns the Offer it holds. A special offer is matched by the id of its Special, a
 * daily one by its pack definition. Offer is read only when an event arrives, so it may be
 * exchanged in between; Gone has to be set before the first match.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Shop;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

/// <summary>Tells a popup that its offer has ended, or was bought elsewhere.</summary>
internal sealed class OfferWatchBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Offer? Offer { get; set; }
    public Action Gone { get; set; } = null!;

    /// <summary>
    /// A PackDailyDefinition may also belong to the Bazaar, and that gives false here, as does a
    /// missing offer or pack.
    /// </summary>
    private bool IsOfToday => Offer?.Pack is PackDailyDefinition { OfferCategory: OfferCategoryEnum.DailyOffer };

    protected override void OnCreate()
    {
        RegisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
        RegisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
        RegisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
        RegisterEvent<ShopModel.OnDailyOfferPurchasedEvent>(OnDailyOfferPurchased);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<ShopModel.OnSpecialOfferExpiredEvent>(OnSpecialOfferExpired);
        UnregisterEvent<ShopModel.OnSpecialOfferPurchasedEvent>(OnSpecialOfferPurchased);
        UnregisterEvent<ShopModel.OnDailyOfferExpiredEvent>(OnDailyOfferExpired);
        UnregisterEvent<ShopModel.OnDailyOfferPurchasedEvent>(OnDailyOfferPurchased);
    }

    private void OnSpecialOfferExpired(ShopModel.OnSpecialOfferExpiredEvent e) => GoIf(Offer?.Special?.Id == e.OfferId);

    private void OnSpecialOfferPurchased(ShopModel.OnSpecialOfferPurchasedEvent e) => GoIf(Offer?.Special?.Id == e.OfferId);

    private void OnDailyOfferExpired(ShopModel.OnDailyOfferExpiredEvent _) => GoIf(IsOfToday);

    /// <summary>
    /// IsOfToday comes first because it proves that Offer and Pack are not null.
    /// </summary>
    private void OnDailyOfferPurchased(ShopModel.OnDailyOfferPurchasedEvent e) => GoIf(IsOfToday && Offer!.Pack!.Id == e.PackId);

    private void GoIf(bool isGone)
    {
        if (isGone)
            Gone();
    }
}
