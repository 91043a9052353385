/*
 * Maps one tile type row and splits its comma-separated asset types into an array.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>A kind of tile, for who draws locations.</summary>
[Table("tile_type")]
public sealed class TileTypeDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("editor_color")]
    public string EditorColor { get; internal set; } = "";

    [Column("editor_default_asset_type")]
    public string? EditorDefaultAssetTypeRaw { get; internal set; }

    /// <summary>
    /// Null or empty text gives an empty array; "a,b" gives "a" and "b", with spaces kept. Each
    /// read splits again.
    /// </summary>
    public string[] EditorDefaultAssetType => string.IsNullOrEmpty(EditorDefaultAssetTypeRaw) ? [] : EditorDefaultAssetTypeRaw.Split(',');
}
