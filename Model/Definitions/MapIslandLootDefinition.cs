/*
 * Lists the possible finds of an island, stored as one JSON list in the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What can be found on an island.</summary>
[Table("map_island_loot")]
public sealed class MapIslandLootDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("map_island_id")]
    public int MapIslandIdRaw { get; internal set; }

    [Column("payload", Holds = typeof(List<LootPayloadData>))]
    public string? PayloadRaw { get; internal set; }

    public MapIslandLootId Id => field ??= new(IdRaw);
    public MapIslandId MapIslandId => field ??= new(MapIslandIdRaw);
    /// <summary>
    /// Parsed once and then handed out as the same list, so a change by one caller is seen by the
    /// others; copy it before editing.
    /// </summary>
    public List<LootPayloadData> Payload => field ??= Json.Read<List<LootPayloadData>>(PayloadRaw!)!;
}
