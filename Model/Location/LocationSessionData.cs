using System.Text.Json.Serialization;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>
/// The saved state of a location. It comes from the backend; commands change it in place, and the same commands change the
/// backend's copy. Ids are unique in each list.
/// </summary>
public sealed class LocationSessionData
{
    private ActorSessionData? _playerActor;
    private Dictionary<TileId, TileSessionData>? _indexedTiles;

    public LocationId? LocationDefinitionId { get; internal set; }
    public List<ActorSessionData>? Actors { get; internal set; }
    public List<TileSessionData>? Tiles { get; internal set; }
    public List<ActionSessionData>? Actions { get; internal set; }

    public ActorSessionData? GetPlayerActor(LocationDefinitions definitions) =>
        _playerActor ??= Actors?.Find(a =>
            definitions.GetLocationActorDefinition(a.LocationActorDefinitionId).Type == ActorTypeEnum.Player
        );

    public ActorSessionData? GetActor(ActorId? id) => Actors?.Find(a => a.LocationActorDefinitionId == id);

    public TileSessionData? GetTile(TileId? id) =>
        id is null ? null : (_indexedTiles ??= (Tiles ?? []).ToDictionary(t => t.TileDefinitionId)).GetValueOrDefault(id);
}

/// <summary>Somebody's place and state.</summary>
public sealed class ActorSessionData
{
    public ActorId LocationActorDefinitionId { get; internal set; } = null!;
    public TileId CurrentActiveTileDefinitionId { get; internal set; } = null!;
    public bool Active { get; internal set; }
    public ActorStateId? State { get; internal set; }
    public bool IsTalkToStarted { get; internal set; }

    /// <summary>With whom, as long as it lasts.</summary>
    public ActorId? TalksTo { get; internal set; }

    /// <summary>The line that is being said; -1 before the first.</summary>
    public int SpeechTextIndex { get; internal set; }
    public bool IsGhostWalkEnabled { get; internal set; }

    [JsonIgnore]
    public ILocationActorObject? ReferenceToActorInstance { get; set; }

    /// <summary>The cell that somebody other than the player walks to: it counts as taken. None while nobody walks.</summary>
    [JsonIgnore]
    public GridPosition? TargetTilePosition { get; set; }
}

/// <summary>How often an action ran, and whether it may.</summary>
[method: JsonConstructor]
public sealed class ActionSessionData(string actionDefinitionId)
{
    public string ActionDefinitionId { get; internal init; } = actionDefinitionId;
    public int CalledCount { get; internal set; }
    public bool IsEnabled { get; internal set; } = true;
}
