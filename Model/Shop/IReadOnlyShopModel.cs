/*
 * Gives the shop's readers their view of offers, packs and payments, and adds helpers that pick
 * special offers for display or purchase. The helpers hold no state and build on
 * IsSpecialOfferValid and IsAvailablePurchaseCount. Asking whether an offer is valid can have
 * effects, so the order of the conditions in them matters.
 */
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Model.Shop;

public interface IReadOnlyShopModel : IReadOnlyModel
{
    List<BasicOfferItemSessionData> GetBasicOfferItems(OfferCategoryEnum categoryEnum);
    List<BasicOfferItemSessionData> GetGemsOfferItems();
    DailyOfferSessionData? GetDailyOffer();
    SpecialOfferCollectionSessionData GetSpecialOffers();
    SpecialOfferSessionData? GetSpecialOffer(int definitionId);
    SpecialOfferPack? GetSpecialPack(int specialOfferDefinitionId, int specialPackDefinitionId);
    VerifiedPaymentData? GetNextVerifiedPayment();
    bool IsAvailablePurchaseCount(int specialOfferDefinitionId, int specialPackDefinitionId);

    /// <summary>Whether a daily or basic pack may be bought now.</summary>
    bool IsAvailablePurchaseCount(IPackDefinition packDefinition, DateTime serverTime);

    /// <summary>The first question after its end also announces that end.</summary>
    bool IsSpecialOfferValid(int definitionId, DateTime serverTime);

    /// <summary>The first question after its end also asks the backend for the next offer.</summary>
    bool IsDailyOfferValid(DateTime serverTime);
    bool BuyOffer(IPackDefinition packDefinition);
}

public static class ShopModelExtension
{
    /// <summary>
    /// Validity is asked before IsShowInShop, so the end of an offer is announced even if the shop
    /// does not show it. The result is a new list.
    /// </summary>
    public static List<SpecialOfferSessionData> GetAllSpecialOffersForShop(
        this IReadOnlyShopModel shopModel,
        GameDefinitions definitions,
        DateTime serverTime
    ) =>
        shopModel
            .GetSpecialOffers()
            .Offers.FindAll(o =>
                shopModel.IsSpecialOfferValid(o.SpecialOfferDefinitionId, serverTime)
                && definitions.Get<OfferSpecialDefinition>(o.SpecialOfferDefinitionId).IsShowInShop
            );

    /// <summary>
    /// Here IsShowInShop comes first, and the search stops at the first match: hidden offers and
    /// those after the match are not asked about their validity. Null if none fits.
    /// </summary>
    public static SpecialOfferSessionData? GetFirstSpecialOfferForBuy(
        this IReadOnlyShopModel shopModel,
        GameDefinitions definitions,
        DateTime serverTime
    ) =>
        shopModel
            .GetSpecialOffers()
            .Offers.Find(o =>
                definitions.Get<OfferSpecialDefinition>(o.SpecialOfferDefinitionId).IsShowInShop
                && shopModel.CanBuySpecialOffer(o, serverTime)
            );

    /// <summary>
    /// Each pack must still have a purchase left: with three packs and one used up, the offer is
    /// out. An offer without packs depends on its validity alone.
    /// </summary>
    public static bool CanBuySpecialOffer(this IReadOnlyShopModel shopModel, SpecialOfferSessionData specialOffer, DateTime serverTime) =>
        shopModel.IsSpecialOfferValid(specialOffer.SpecialOfferDefinitionId, serverTime)
        && specialOffer.SpecialOfferPacks.TrueForAll(p =>
            shopModel.IsAvailablePurchaseCount(specialOffer.SpecialOfferDefinitionId, p.DefinitionId)
        );
}
