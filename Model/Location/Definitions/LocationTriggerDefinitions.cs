/*
 * Describes which actions start on which event, for a location, a tile, an actor or a trigger
 * area. The shared base holds the event, the actions and their order; the derived classes add the
 * table, the key and the id of what they watch. Areas are rows of their own, tied to their tiles
 * by a linking table and to their triggers by the area's id. Typed members are made from the
 * columns at first use and then kept, so fill the columns first.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>Base of what starts actions when something happens.</summary>
public abstract class ActionTriggerDefinition : SQLiteTable
{
    /// <summary>The order among those that answer the same event.</summary>
    [Column("trigger_id")]
    public long TriggerId { get; internal set; }

    [Column("event")]
    public string? EventRaw { get; internal set; }

    /// <summary>
    /// Read together with the delays and the sequence as one LocationActionsData. Once Actions has
    /// been read, changes to these three texts have no effect on it.
    /// </summary>
    [Column("actions", Refers = typeof(LocationActionDefinition))]
    public string? ActionsRaw { get; internal set; }

    [Column("delays")]
    public string? DelaysRaw { get; internal set; }

    [Column("sequence")]
    public string? SequenceRaw { get; internal set; }

    /// <summary>
    /// Nullable so that "not parsed yet" can be told from the enum's own value 0.
    /// </summary>
    private TriggerEventTypeEnum? _event;

    /// <summary>
    /// The text must name an event that the parser knows; a new or renamed member of the enum has
    /// to agree with the stored rows.
    /// </summary>
    public TriggerEventTypeEnum Event => _event ??= DefinitionUtils.ParseEnum<TriggerEventTypeEnum>(EventRaw);
    public LocationActionsData Actions =>
        field ??= LocationActionsData.CreateFromJsonArray(ActionsRaw, DelaysRaw, SequenceRaw, delays_required: true);
}

[Table("location_action_trigger", InLocation = true)]
public sealed class LocationActionTriggerDefinition : ActionTriggerDefinition
{
    /// <summary>
    /// The row's own key, apart from TriggerId, which gives the order. Its type varies between the
    /// trigger tables: a number here and for actors, text for tiles and areas.
    /// </summary>
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";
    public LocationId LocationId => field ??= new(LocationIdRaw);
}

[Table("location_tile_action_trigger", InLocation = true)]
public sealed class LocationTileActionTriggerDefinition : ActionTriggerDefinition
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("tile_id")]
    public string TileIdRaw { get; internal set; } = "";
    public TileId TileId => field ??= new(TileIdRaw);
}

[Table("location_actor_action_trigger", InLocation = true)]
public sealed class LocationActorActionTriggerDefinition : ActionTriggerDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("actor_id")]
    public string ActorIdRaw { get; internal set; } = "";
    public ActorId ActorId => field ??= new(ActorIdRaw);
}

/// <summary>Answers everybody who enters or leaves, or only these actors, or only these tiles.</summary>
[Table("location_trigger_area_action_trigger", InLocation = true)]
public sealed class LocationTriggerAreaActionTriggerDefinition : ActionTriggerDefinition
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("trigger_area_id")]
    public string TriggerAreaIdRaw { get; internal set; } = "";

    [Column("actor_ids")]
    public string? ActorIdsRaw { get; internal set; }

    [Column("tile_ids")]
    public string? TileIdsRaw { get; internal set; }

    [Column("tags")]
    public string? TagsRaw { get; internal set; }

    public TriggerAreaId TriggerAreaId => field ??= new(TriggerAreaIdRaw);
    /// <summary>
    /// A missing column becomes an empty list, as with TileIds and Tags. A reader therefore cannot
    /// tell "no list given" from "an empty list given" and has to treat both alike.
    /// </summary>
    public List<ActorId> ActorIds => field ??= DefinitionUtils.ParseStringIdsFromJsonArray<ActorId>(ActorIdsRaw) ?? [];
    public List<TileId> TileIds => field ??= DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(TileIdsRaw) ?? [];
    public List<string> Tags => field ??= DefinitionUtils.ParseStringsFromJsonArray(TagsRaw) ?? [];
}

[Table("location_trigger_area", InLocation = true)]
public sealed class LocationTriggerAreaDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";
    public LocationId LocationId => field ??= new(LocationIdRaw);
}

/// <summary>A tile belongs to an area; to one at most.</summary>
[Table("location_trigger_area_x_tile", InLocation = true)]
public sealed class LocationTriggerAreaXTileDefinition : SQLiteTable
{
    /// <summary>
    /// The tile is the key of the link, not the pair of tile and area; that is what keeps a tile
    /// from having rows for two areas.
    /// </summary>
    [Column("tile_id", Key = true)]
    public string TileIdRaw { get; internal set; } = "";

    [Column("trigger_area_id")]
    public string TriggerAreaIdRaw { get; internal set; } = "";
    public TileId TileId => field ??= new(TileIdRaw);
    public TriggerAreaId TriggerAreaId => field ??= new(TriggerAreaIdRaw);
}
