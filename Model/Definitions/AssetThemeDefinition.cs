/*
 * Maps one row of the theme table; GameDefinitions finds a theme by this plain id, and assets are
 * filtered by a theme id of the same int type.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>A theme that assets belong to.</summary>
[Table("asset_theme")]
public sealed class AssetThemeDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("table_name")]
    public string TableName { get; internal set; } = "";

    [Column("palette_template")]
    public string PaletteTemplate { get; internal set; } = "";
}
