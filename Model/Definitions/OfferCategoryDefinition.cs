using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A category of packs; each must have its row.</summary>
[Table("offer_category")]
public sealed class OfferCategoryDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    public int Key => Id;
}
