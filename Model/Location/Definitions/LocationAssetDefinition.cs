/*
 * Maps one row of the location_asset table to typed values. The columns hold what the database
 * gave, with ids and JSON as plain text, and the members below them turn that text into ids, an
 * enum or objects on demand. Ids and parsed JSON are kept after the first successful read, so the
 * raw columns must be settled before anyone asks. LocationDefinitions searches these rows by
 * comparing the raw texts, while OfPlayer builds a row in memory with no database behind it.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>
/// A thing that is seen in a location: one asset of the catalogue with its place, and the tile, actor or group that it belongs to.
/// </summary>
[Table("location_asset", InLocation = true)]
public sealed class LocationAssetDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    /// <summary>
    /// Names an asset only together with AssetThemeId; AssetDefIdVo joins the two.
    /// </summary>
    [Column("asset_def_id")]
    public int AssetDefId { get; internal set; }

    [Column("x")]
    public float x { get; internal set; }

    [Column("y")]
    public float y { get; internal set; }

    [Column("z")]
    public float z { get; internal set; }

    /// <summary>
    /// The grid position is stored apart from x, y and z and nothing here derives one from the
    /// other. OfPlayer fills only the latter, so its grid position stays 0, 0, 0.
    /// </summary>
    [Column("grid_x")]
    public int GridX { get; internal set; }

    [Column("grid_y")]
    public int GridY { get; internal set; }

    [Column("grid_z")]
    public int GridZ { get; internal set; }

    [Column("rotation_x")]
    public float RotationX { get; internal set; }

    [Column("rotation_y")]
    public float RotationY { get; internal set; }

    [Column("rotation_z")]
    public float RotationZ { get; internal set; }

    [Column("rotation_child_x")]
    public float RotationChildX { get; internal set; }

    [Column("rotation_child_y")]
    public float RotationChildY { get; internal set; }

    [Column("rotation_child_z")]
    public float RotationChildZ { get; internal set; }

    [Column("scale_x")]
    public float ScaleX { get; internal set; }

    [Column("scale_y")]
    public float ScaleY { get; internal set; }

    [Column("scale_z")]
    public float ScaleZ { get; internal set; }

    /// <summary>
    /// Null when the thing belongs to no tile. LocationDefinitions compares this text with the id's
    /// text to find all things of a tile.
    /// </summary>
    [Column("tile")]
    public string? TileIdRaw { get; internal set; }

    [Column("asset_theme_id")]
    public int AssetThemeId { get; internal set; }

    [Column("actor_id")]
    public string? ActorIdRaw { get; internal set; }

    [Column("decoration_tile_id")]
    public string? DecorationTileIdRaw { get; internal set; }

    [Column("parent_group_id")]
    public string? ParentGroupIdRaw { get; internal set; }

    [Column("ignore_grid_height")]
    public bool IgnoreGridHeight { get; internal set; }

    [Column("interactive_visual")]
    public string? InteractiveVisualRaw { get; internal set; }

    [Column("hidden_parts", Holds = typeof(AssetHiddenParts))]
    public string? HiddenPartsRaw { get; internal set; }

    [Column("disable_colliders")]
    public bool DisableColliders { get; internal set; }

    [Column("custom_collider", Holds = typeof(CustomCollider))]
    public string? CustomColliderRaw { get; internal set; }

    [Column("asset_parameters", Holds = typeof(DynamicParametersReadOnly))]
    public string? AssetParametersRaw { get; internal set; }

    [Column("payload", Holds = typeof(AssetPayloadData))]
    public string? PayloadRaw { get; internal set; }

    /// <summary>
    /// Filled by Read at the first successful parse. Every caller then gets the same object, so a
    /// change to it would be seen by all of them.
    /// </summary>
    private AssetHiddenParts? _hiddenParts;
    private CustomCollider? _customCollider;
    private DynamicParametersReadOnly? _parameters;
    private AssetPayloadData? _payload;

    public AssetId Id => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);
    /// <summary>
    /// A null column is tested again at each call, which costs next to nothing; only a real id is
    /// kept. The same holds for the three optional ids below.
    /// </summary>
    public TileId? TileId => field ??= TileIdRaw == null ? null : new(TileIdRaw);
    public ActorId? ActorId => field ??= ActorIdRaw == null ? null : new(ActorIdRaw);
    public TileId? DecorationTileId => field ??= DecorationTileIdRaw == null ? null : new(DecorationTileIdRaw);
    /// <summary>
    /// The group is itself named by an asset id, so the result fits GetLocationAssetDefinition,
    /// which throws when no such row exists.
    /// </summary>
    public AssetId? ParentAssetId => field ??= ParentGroupIdRaw == null ? null : new(ParentGroupIdRaw);
    /// <summary>
    /// The theme comes first, then the number within it; swapping the two would name another asset.
    /// </summary>
    public AssetDefIdVO AssetDefIdVo => new(AssetThemeId, AssetDefId);
    /// <summary>
    /// Parsed anew at each call. A null or empty column means Default and never reaches the parser.
    /// </summary>
    public InteractiveVisualEnum InteractiveVisual =>
        string.IsNullOrEmpty(InteractiveVisualRaw)
            ? InteractiveVisualEnum.Default
            : DefinitionUtils.ParseEnum<InteractiveVisualEnum>(InteractiveVisualRaw);

    /// <summary>
    /// Null when the column is null or empty, as with the three getters below.
    /// </summary>
    public AssetHiddenParts? GetHiddenParts() => Read(ref _hiddenParts, HiddenPartsRaw);

    public CustomCollider? GetCustomCollider() => Read(ref _customCollider, CustomColliderRaw);

    public DynamicParametersReadOnly? GetAssetParameters() => Read(ref _parameters, AssetParametersRaw);

    public AssetPayloadData? GetPayload() => Read(ref _payload, PayloadRaw);

    /// <summary>
    /// An id that is not valid gives null without asking the definitions at all.
    /// </summary>
    public AssetDefinitionCombined? GetAssetDefinitionCombined(GameDefinitions definitions) =>
        AssetDefIdVo.IsValid() ? definitions.GetAssetDefinition(AssetDefIdVo) : null;

    /// <summary>For a location that does not say how the player looks.</summary>
    public static LocationAssetDefinition OfPlayer(LocationTileDefinition at, AssetDefIdVO asset) =>
        new()
        {
            IdRaw = "player",
            LocationIdRaw = at.LocationId.Id,
            x = at.PositionX,
            y = at.PositionY * .01f,
            z = at.PositionZ,
            ScaleX = 1,
            ScaleY = 1,
            ScaleZ = 1,
            AssetThemeId = asset.ThemeId,
            AssetDefId = asset.AssetId,
        };

    /// <summary>
    /// The field comes in by reference so that the parsed object can be stored in it. The text is
    /// tested first: an empty column gives null whatever the field holds. If parsing yields null,
    /// nothing is kept and the next call parses again.
    /// </summary>
    private static T? Read<T>(ref T? known, string? json)
        where T : class => string.IsNullOrEmpty(json) ? null : known ??= Json.Read<T>(json);
}
