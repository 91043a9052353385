/*
 * Binds a sprite name to an integer id, the id that SpecialPackDefinition refers to through its
 * offer_visual_id column.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A picture for packs.</summary>
[Table("offer_visual")]
public sealed class OfferVisualDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id")]
    public int Id { get; internal set; }

    [Column("sprite")]
    public string Sprite { get; internal set; } = "";

    public int Key => Id;
}
