/*
 * Carries the limits and timing of a daily pack next to what OfferDefinitionBase holds, and
 * answers IPackDefinition with fixed values.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A pack of the daily offer, bought a limited number of times.</summary>
[Table("offer_daily")]
public sealed class PackDailyDefinition : OfferDefinitionBase, IPackDefinition
{
    [Column("repeat_period")]
    public int RepeatPeriod { get; internal set; }

    [Column("duration")]
    public int Duration { get; internal set; }

    [Column("purchasable_count")]
    public int PurchasableCount { get; internal set; }

    [Column("day_in_game")]
    public int DayInGame { get; internal set; }

    [Column("ui_badge")]
    public string UiBadge { get; internal set; } = "";

    /// <summary>
    /// The mapper looks names up case-sensitively, so this spelling, unlike in PackShopDefinition,
    /// must match the table's column, or the property stays 0.
    /// </summary>
    [Column("InAppPurchaseId", Refers = typeof(InAppPurchaseDefinition))]
    public int InAppPurchaseId { get; internal set; }

    public const string ShopReferenceIdTableName = "offer_daily";
    public string TableName => ShopReferenceIdTableName;
    /// <summary>
    /// Fixed for the whole table, whatever InAppPurchaseId holds.
    /// </summary>
    public OfferPurchaseTypeEnum OfferPurchaseType => OfferPurchaseTypeEnum.Material;
}
