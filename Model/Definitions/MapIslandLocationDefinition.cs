/*
 * Joins a location to an island: the row has an id of its own and carries the ids of both sides.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A location on an island.</summary>
[Table("map_location")]
public sealed class MapIslandLocationDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("location_id")]
    public string? LocationIdRaw { get; internal set; }

    [Column("map_id")]
    public int MapIslandIdRaw { get; internal set; }

    [Column("description")]
    public string Description { get; internal set; } = "";

    public MapIslandLocationId Id => field ??= new(IdRaw);
    /// <summary>
    /// Expects a location in the row; the ! only quiets the compiler and checks nothing.
    /// </summary>
    public LocationId LocationId => field ??= new(LocationIdRaw!);
    public MapIslandId MapIslandId => field ??= new(MapIslandIdRaw);
}
