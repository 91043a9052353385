/*
 * Describes a pack sold for money, with its period, discount, rewards and pictures, and fills in
 * by constants what IPackDefinition asks but the table has no column for.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A pack within a special offer, for money.</summary>
[Table("offer_special_pack")]
public sealed class SpecialPackDefinition : DefinitionBase, ISingleKeyDefinition, IPackDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("offer_visual_id", Refers = typeof(OfferVisualDefinition))]
    public string? OfferVisualIdRaw { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJsonRaw { get; internal set; }

    [Column("availability_count")]
    public int AvailabilityCount { get; internal set; }

    [Column("in_app_purchase_id", Refers = typeof(InAppPurchaseDefinition))]
    public int InAppPurchaseId { get; internal set; }

    /// <summary>
    /// Stored as text, which the mapper parses with DateTime.Parse while loading, so an unreadable
    /// date fails the whole query.
    /// </summary>
    [Column("date_from")]
    public DateTime DateFrom { get; internal set; }

    [Column("date_to")]
    public DateTime DateTo { get; internal set; }

    [Column("duration")]
    public long Duration { get; internal set; }

    /// <summary>
    /// Most is a note for checking the content; the mapper doesn't enforce it on loading.
    /// </summary>
    [Column("discount_in_percent", Most = 100)]
    public int DiscountInPercent { get; internal set; }

    [Column("ui_badge")]
    public string UiBadge { get; internal set; } = "";

    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJsonRaw!);
    public const string ShopReferenceIdTableName = "offer_special_pack";
    public string TableName => ShopReferenceIdTableName;
    public int Key => Id;
    public int OfferCategoryId => (int)OfferCategoryEnum.SpecialOffer;
    public bool IsSpecialOffer => true;
    public OfferPurchaseTypeEnum OfferPurchaseType => OfferPurchaseTypeEnum.In_App;
    /// <summary>
    /// No price in goods, since the purchase type is always In_App and InAppPurchaseId names what
    /// is bought.
    /// </summary>
    public RewardVO? Prices => null;
    /// <summary>
    /// Parsed at each read and not kept, so a loop should read it once.
    /// </summary>
    public int[] OfferVisualId => DefinitionUtils.ParseInts(OfferVisualIdRaw);
    /// <summary>
    /// Counts the entries and not their amounts: two entries give 2 however much each holds.
    /// Without a reward or a list it is 0.
    /// </summary>
    public int RewardsCount => Reward?.Items?.Count ?? 0;
}
