/*
 * Describes an island by its raw columns and derives typed ids for the island and its quest, each
 * built at first use and kept with the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>An island of the world map with its quest.</summary>
[Table("map")]
public sealed class MapIslandDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    [Column("asset")]
    public string Asset { get; internal set; } = "";

    [Column("location_name_loca_key")]
    public string LocationNameLocaKey { get; internal set; } = "";

    [Column("is_visible")]
    public string IsVisible { get; internal set; } = "";

    [Column("ordering")]
    public int Ordering { get; internal set; }

    public MapIslandId Id => field ??= new(IdRaw);
    public QuestId QuestId => field ??= new(QuestIdRaw);

    /// <summary>
    /// Only the exact text "1" shows the island; "0", "true" and the empty default hide it.
    /// </summary>
    public bool IsVisibleOnMap() => IsVisible == "1";
}
