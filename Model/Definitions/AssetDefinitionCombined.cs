/*
 * Describes the assets that locations are built from, with their size, pivot, tags and the address
 * they are loaded by. An asset is identified by theme and id together, which AssetDefIdVO carries
 * as one value. Tags and disabled parts are stored as comma-separated text and split on first use.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>Names an asset of the catalogue; both numbers are set when there is one.</summary>
public readonly record struct AssetDefIdVO(int ThemeId, int AssetId)
{
    /// <summary>
    /// One zero is enough to make it invalid: theme 3 with asset 0 names nothing, and neither does
    /// the default value.
    /// </summary>
    public bool IsValid() => ThemeId != 0 && AssetId != 0;
}

/// <summary>An asset of the catalogue: what locations are furnished with.</summary>
[Table("combined_asset")]
public sealed class AssetDefinitionCombined : SQLiteTable
{
    public const string TagFXParticles = "FXParticles",
        TagFXParticles_OneShot = "FXParticles_OneShot",
        TagStaticLight = "Static Light",
        TagBillboardLight = "Billboard Light",
        TagPremiumChest = "Premium Chest",
        TagEmptyBox = "EmptyBox",
        TagDynamicDecal = "DynamicDecals",
        TagWater = "Water",
        TypeFloor = "Floor";

    [Column("theme_id", Key = true)]
    public int ThemeId { get; internal set; }

    /// <summary>
    /// Part of a key of two columns, so the same id can turn up under another theme. Look assets up
    /// by both.
    /// </summary>
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("theme")]
    public string Theme { get; internal set; } = "";

    [Column("theme_package")]
    public string ThemePackage { get; internal set; } = "";

    [Column("type")]
    public string Type { get; internal set; } = "";

    [Column("graphics")]
    public string Graphics { get; internal set; } = "";

    [Column("tags")]
    public string Tags { get; internal set; } = "";

    [Column("size_x")]
    public int SizeX { get; internal set; }

    [Column("size_z")]
    public int SizeZ { get; internal set; }

    [Column("size_y")]
    public int SizeY { get; internal set; }

    [Column("pivot_x")]
    public int PivotX { get; internal set; }

    [Column("pivot_z")]
    public int PivotZ { get; internal set; }

    [Column("pair_id")]
    public int PairId { get; internal set; }

    [Column("disabled_parts")]
    public string? DisabledPartsRaw { get; internal set; }

    public AssetDefIdVO AssetDefIdVO => new(ThemeId, Id);
    /// <summary>
    /// An empty text needs its own case, because Split would return one empty tag for it. "Water,
    /// Premium Chest" becomes "Water" and "Premium Chest", without the blank after the comma. The
    /// array is kept and shared, so callers must not change it.
    /// </summary>
    public string[] TagsParsed => field ??= Tags == "" ? [] : Tags.Split(',', StringSplitOptions.TrimEntries);
    /// <summary>
    /// Null, and not an empty array, when the column is null or empty. Otherwise the numbers are
    /// parsed once and the same array is returned each time.
    /// </summary>
    public int[]? DisabledParts =>
        string.IsNullOrEmpty(DisabledPartsRaw) ? null : field ??= DefinitionUtils.ParseInts(DisabledPartsRaw, ',');

    /// <summary>
    /// Compares whole tags and minds upper and lower case: "Water" does not match "water" or "Water
    /// Deep".
    /// </summary>
    public bool HasTag(string tag) => Array.IndexOf(TagsParsed, tag) >= 0;

    /// <summary>Where the catalogue keeps it.</summary>
    public string GetAssetAddress() => $"{ThemePackage}/{Type}/{Graphics}";
}
