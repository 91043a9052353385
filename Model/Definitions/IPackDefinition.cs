using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>The three kinds of packs as the shop, the purchase and the badges see them.</summary>
public interface IPackDefinition
{
    int Id { get; }
    int OfferCategoryId { get; }
    RewardVO? Reward { get; }
    int RewardsCount { get; }
    RewardVO? Prices { get; }
    int[] OfferVisualId { get; }
    OfferPurchaseTypeEnum OfferPurchaseType { get; }
    string NameLocaKey { get; }
    bool IsSpecialOffer { get; }
    int InAppPurchaseId { get; }

    /// <summary>Part of the reference that is sent with a payment.</summary>
    string TableName { get; }

    /// <summary>"best_value", "most_popular" or "discount"; any other text shows none.</summary>
    string UiBadge { get; }
}
