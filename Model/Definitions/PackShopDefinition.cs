/*
 * Lets each row choose between kinds of purchase by its offer_purchase_type text, where
 * PackDailyDefinition has one kind for all.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A pack of the shop, for materials or money.</summary>
[Table("offer_shop")]
public sealed class PackShopDefinition : OfferDefinitionBase, IPackDefinition
{
    [Column("offer_purchase_type")]
    public string? OfferPurchaseTypeRaw { get; internal set; }

    [Column("in_app_purchase_id", Refers = typeof(InAppPurchaseDefinition))]
    public int InAppPurchaseId { get; internal set; }

    [Column("ui_badge")]
    public string UiBadge { get; internal set; } = "";

    /// <summary>
    /// Repeats the text of the Table attribute, which the mapper reads, so a rename has to touch
    /// both.
    /// </summary>
    public const string ShopReferenceIdTableName = "offer_shop";
    public string TableName => ShopReferenceIdTableName;
    /// <summary>
    /// Parsed anew at each read, with Invalid handed to the parser next to the text.
    /// </summary>
    public OfferPurchaseTypeEnum OfferPurchaseType => DefinitionUtils.ParseEnum(OfferPurchaseTypeRaw, OfferPurchaseTypeEnum.Invalid);
}
