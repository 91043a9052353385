using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A product of the store; its id as text is the product id.</summary>
[Table("in_app_purchase")]
public sealed class InAppPurchaseDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("android_store_id")]
    public string AndroidStoreId { get; internal set; } = "";

    [Column("ios_store_id")]
    public string IosStoreId { get; internal set; } = "";

    [Column("price_euro")]
    public string PriceEuro { get; internal set; } = "";

    public int Key => Id;
}
