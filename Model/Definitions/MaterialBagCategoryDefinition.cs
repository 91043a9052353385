/*
 * Describes a tab of the bag by its material type, its name key and three colours that are stored
 * as text. The id is offered both typed and as a plain int.
 */
using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A tab of the bag.</summary>
[Table("material_bag_category")]
public sealed class MaterialBagCategoryDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("material_type")]
    public string MaterialType { get; internal set; } = "";

    [Column("loca_key")]
    public string LocaKey { get; internal set; } = "";

    [Column("color_font")]
    public string? ColorFontString { get; internal set; }

    [Column("color_nameplate")]
    public string? ColorNameplateString { get; internal set; }

    [Column("color_tab")]
    public string? ColorTabString { get; internal set; }

    public MaterialBagCategoryId Id => field ??= new(IdRaw);
    /// <summary>
    /// GameDefinitions builds its index on this number, so Get and Find by int key rely on it.
    /// </summary>
    public int Key => IdRaw;
    /// <summary>
    /// Unlike Id, the colours are not kept: each read parses the text again.
    /// </summary>
    public Vector4 ColorFont => DefinitionUtils.ParseColor(ColorFontString);
    public Vector4 ColorNameplate => DefinitionUtils.ParseColor(ColorNameplateString);
    public Vector4 ColorTab => DefinitionUtils.ParseColor(ColorTabString);
}
