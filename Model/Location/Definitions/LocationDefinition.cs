/*
 * Maps the tables that describe a location as a whole, the loot of its tiles and its own prices.
 * Each class keeps the raw columns and offers typed views of them, where an empty JSON column
 * gives null, or a default object in the case of LevelPayload. Some views keep their parsed object
 * and others parse at each call, so check which kind you use before reading one in a loop.
 */
using System.Numerics;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

public sealed record UVWBoxPayload(Vector3 UVPosition, Vector3 UVDimensions, Vector3 UVWPosition, Vector3 UVWDimensions);

/// <summary>How the light of a location differs from the usual.</summary>
public sealed class UnlitPayload
{
    /// <summary>
    /// Nothing here sets a starting value, so a new object begins with false, 0 and null.
    /// </summary>
    public bool IgnoreFOW { get; set; }
    public float TintBlur { get; set; }
    public float FadeBlur { get; set; }
    public float DepthRange { get; set; }
    public DynamicParametersReadOnly? UnlitExposedParameters { get; set; }
}

/// <summary>The location as a whole: its database holds one such row.</summary>
[Table("location", InLocation = true)]
public sealed class LocationDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("name")]
    public string Name { get; internal set; } = "";

    /// <summary>
    /// SizeX and SizeZ span the grid of cells in LocationDefinitions: a size of 3 allows the
    /// positions 0, 1 and 2. SizeY plays no part in it.
    /// </summary>
    [Column("size_x")]
    public int SizeX { get; internal set; }

    [Column("size_y")]
    public int SizeY { get; internal set; }

    [Column("size_z")]
    public int SizeZ { get; internal set; }

    [Column("start_position_x")]
    public int StartPositionX { get; internal set; }

    [Column("start_position_y")]
    public int StartPositionY { get; internal set; }

    [Column("start_position_z")]
    public int StartPositionZ { get; internal set; }

    [Column("unlit_system_depth")]
    public float UnlitSystemDepth { get; internal set; }

    [Column("unlit_preset")]
    public string? UnlitPreset { get; internal set; }

    [Column("unlit_override_tile_id")]
    public string? UnlitOverrideTileIdRaw { get; internal set; }

    [Column("uvw_box", Holds = typeof(UVWBoxPayload))]
    public string? UVWBoxRaw { get; internal set; }

    [Column("unlit_parameters")]
    public string? UnlitParameters { get; internal set; }

    [Column("exported_time")]
    public string? ExportedTime { get; internal set; }

    [Column("unlit_payload", Holds = typeof(UnlitPayload))]
    public string? UnlitPayloadRaw { get; internal set; }

    [Column("payload", Holds = typeof(LevelPayload))]
    public string? PayloadRaw { get; internal set; }

    public LocationId Id => field ??= new(IdRaw);
    public TileId? UnlitOverrideTileId => field ??= UnlitOverrideTileIdRaw == null ? null : new(UnlitOverrideTileIdRaw);
    /// <summary>
    /// Parsed at each call and not kept; hold on to the result if it is needed often.
    /// </summary>
    public UVWBoxPayload? UVWBox => string.IsNullOrEmpty(UVWBoxRaw) ? null : Json.Read<UVWBoxPayload>(UVWBoxRaw);
    /// <summary>
    /// Also a new object at each call. Its properties can be set, but such a change is lost to the
    /// next caller, who gets a fresh copy from the column.
    /// </summary>
    public UnlitPayload? UnlitPayload => string.IsNullOrEmpty(UnlitPayloadRaw) ? null : Json.Read<UnlitPayload>(UnlitPayloadRaw);
    /// <summary>
    /// Never null: an empty column and the JSON value null both end in a default payload. The
    /// object is kept, so all callers share it.
    /// </summary>
    public LevelPayload Payload => field ??= string.IsNullOrEmpty(PayloadRaw) ? new() : Json.Read<LevelPayload>(PayloadRaw) ?? new();
}

/// <summary>What one tile of this location holds; its id is that of the tile.</summary>
[Table("location_loot", InLocation = true)]
public sealed class LocationLootDefinition : SQLiteTable
{
    /// <summary>
    /// The text of a tile id, which is why GetLocationLootDefinition can look loot up by tile.
    /// </summary>
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("rewards", Holds = typeof(LevelRewardVO))]
    public string? RewardsJson { get; internal set; }

    public TileId Id => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);
    /// <summary>
    /// Kept after the first parse, unlike UVWBox; an empty column means no reward.
    /// </summary>
    public LevelRewardVO? Reward => string.IsNullOrEmpty(RewardsJson) ? null : field ??= Json.Read<LevelRewardVO>(RewardsJson);
}

/// <summary>A price that only this location knows.</summary>
[Table("location_interaction_price", InLocation = true)]
public sealed class LocationInteractionPriceDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("prices", Holds = typeof(RewardVO))]
    public string? PricesJson { get; internal set; }

    public LocationId LocationId => field ??= new(LocationIdRaw);
    /// <summary>
    /// Null when no price is written; otherwise parsed once and shared.
    /// </summary>
    public RewardVO? Price => string.IsNullOrEmpty(PricesJson) ? null : field ??= Json.Read<RewardVO>(PricesJson);
}
