using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

public enum ActorTypeEnum
{
    Invalid,
    Player,
    Ghost,
}

/// <summary>Somebody who is in the location: the player's own figure, or another.</summary>
[Table("location_actor", InLocation = true)]
public sealed class LocationActorDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("type")]
    public string? TypeString { get; internal set; }

    [Column("start_position")]
    public string? StartTileIdRaw { get; internal set; }

    [Column("actor_is_active")]
    public bool IsActive { get; internal set; }

    [Column("default_state_id", Refers = typeof(LocationActorStateDefinition))]
    public string? DefaultStateId { get; internal set; }

    public ActorId Id => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);
    public ActorTypeEnum Type => DefinitionUtils.ParseEnum(TypeString, ActorTypeEnum.Invalid);
    public TileId? StartTileId => field ??= StartTileIdRaw == null ? null : new(StartTileIdRaw);
}

/// <summary>What an actor is about, and what it says then.</summary>
[Table("location_actor_state", InLocation = true)]
public sealed class LocationActorStateDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("actor_id")]
    public string ActorIdRaw { get; internal set; } = "";

    [Column("payload", Holds = typeof(ActorStatePayload))]
    public string? PayloadJson { get; internal set; }

    /// <summary>The player talks from where they stand.</summary>
    [Column("is_remote")]
    public bool IsRemote { get; internal set; }

    /// <summary>The speech stands in a bubble over the actor, and the talk is over at once.</summary>
    [Column("is_bubble")]
    public bool IsBubble { get; internal set; }

    [Column("auto_start_talk")]
    public bool AutoStartTalk { get; internal set; }

    public ActorStateId Id => field ??= new(IdRaw);
    public ActorId ActorId => field ??= new(ActorIdRaw);
    public ActorStatePayload Payload => field ??= Json.Read<ActorStatePayload>(PayloadJson ?? "")!;
}
