/*
 * Describes a material, with one number serving as its id, as the key for lookups in
 * GameDefinitions and as its item id. Through IItemVoDefinition it can be handled as an item, and
 * the fixed item type tells that the number belongs to a material.
 */
using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Every countable resource: coins, gems, energy, survey marks, finds.</summary>
[Table("material")]
public sealed class MaterialDefinition : DefinitionBase, ISingleKeyDefinition, IItemVoDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("show_in_inventory")]
    public string ShowInInventory { get; internal set; } = "";

    [Column("name_loca_key")]
    public string LocaName { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string LocaDesc { get; internal set; } = "";

    [Column("material_sprite")]
    public string MaterialSprite { get; internal set; } = "";

    [Column("color")]
    public string? ColorString { get; internal set; }

    /// <summary>
    /// A number, while the keys for name and description are text.
    /// </summary>
    [Column("hint_loca_key")]
    public int HintLocaKey { get; internal set; }

    [Column("location")]
    public int Location { get; internal set; }

    [Column("bag_category_id")]
    public int BagCategoryIdRaw { get; internal set; }

    public MaterialBagCategoryId BagCategoryId => field ??= new(BagCategoryIdRaw);
    public int Key => Id;
    public int ItemVoId => Id;
    public string Sprite => MaterialSprite;
    public ItemType ItemType => ItemType.Material;

    /// <summary>
    /// Only the exact text "1" counts; "true" or an empty column keeps the material out of the
    /// inventory.
    /// </summary>
    public bool IsShowInInventory() => ShowInInventory == "1";

    /// <summary>
    /// Parsed from the text at each read and not kept with the row.
    /// </summary>
    public Vector4 Color => DefinitionUtils.ParseColor(ColorString);
}
