using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Location;

/// <summary>
/// The scripts of the location where a player is. They run here with the game's own actions, or the gate that a lever opened would be
/// shut at the next visit; but what takes effect when, the game knows alone, and says it.
/// </summary>
internal sealed class LocationScripts : NullStage
{
    private readonly IReadOnlyLocationModel _location;

    public LocationScripts(GameModelContext model, IReadOnlyLocationModel location, IEnumerable<WaitingScript> waiting)
        : base(model)
    {
        _location = location;
        QueueManager.InitializeLocation(location);
        QueueManager.IsTold = true;
        QueueManager.Await(waiting);
    }

    public LocationId Location => _location.LocationDefinitionId;
    public List<WaitingScript> Waiting => [.. QueueManager.GetWaitingScripts(), .. QueueManager.GetRounds()];

    /// <summary>The popup stands in the game. When it closes there, a command says so.</summary>
    public override void OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    ) { }

    /// <returns>false when that was not to be expected</returns>
    public bool Follow(ScriptStep step) =>
        (step.Happening is { } happening ? IsPossible(happening) : step.Type != ScriptStepType.Happened) && QueueManager.Follow(step);

    /// <summary>What the command makes happen waits from now on until the game says that it takes effect.</summary>
    public void After(ICommandInputData input)
    {
        QueueManager.TellScripts();
        if (input is ActorFinishTalkToInput talk)
            QueueManager.EndTalk(talk.TalkedToLocationActorDefinitionId);
        // nobody waits for a bubble: the game says to itself only that it is over
        else if (
            input is ActorStartTalkToInput started
            && _location.GetActorModelReadOnly(started.TalkedToLocationActorDefinitionId)?.SessionData.State is { } state
            && _location.LocationDefinitions!.GetLocationActorStateDefinition(state) is { IsBubble: true }
        )
        {
            _location.ProcessFinishTalkToActorCommand(
                Model.GameModelContext.CommandProcessorType.Client,
                default,
                started.LocationActorDefinitionId,
                started.TalkedToLocationActorDefinitionId,
                pathToActor: false
            );
            QueueManager.TellScripts();
        }
    }

    /// <summary>The player is gone: what scripts had begun is done all the same.</summary>
    public void End()
    {
        var waiting = QueueManager.GetWaitingScripts();
        QueueManager.InitializeLocation(_location);
        QueueManager.FinishElsewhere(_location, waiting, []);
    }

    /// <summary>Only what no command stands for is told in this way.</summary>
    private bool IsPossible(Happening happening) =>
        (happening.Actor is null || _location.GetActorModelReadOnly(happening.Actor) != null)
        && happening.What switch
        {
            TriggerEventTypeEnum.LocationWasVisited => happening is { Tile: null, Actor: null, Area: null },
            TriggerEventTypeEnum.LocationWasWarmedUp
            or TriggerEventTypeEnum.LocationWasEntered
            or TriggerEventTypeEnum.LocationWasExited
            or TriggerEventTypeEnum.LocationWasSentOff => happening.Tile is { } tile
                && _location.LocationDefinitions!.GetLocationTileDefinition(tile)?.TileType == TileTypeEnum.Entrance,
            TriggerEventTypeEnum.CombinationLockWasUnsuccessfullyUnlocked => happening.Tile is { } dial
                && _location.LocationDefinitions!.GetLocationTileDefinition(dial)?.TileType == TileTypeEnum.CombinationLock,
            TriggerEventTypeEnum.DraggableWasMoved => _location.GetTileSessionData(happening.Tile)?.GrabbedBy != null,
            TriggerEventTypeEnum.TriggerAreaWasEntered or TriggerEventTypeEnum.TriggerAreaWasLeft => happening
                is { Area: not null, Tile: null }
                && happening.Actor is { } actor
                && _location.IsActorPlayer(actor)
                && IsOnTheWayIn(happening.Area),
            _ => false,
        };

    /// <summary>An area around a door, or where one stands after coming through it.</summary>
    private bool IsOnTheWayIn(TriggerAreaId area)
    {
        var definitions = _location.LocationDefinitions!;
        return definitions
            .GetAllTileIdsForTriggerArea(area)
            .Select(a => definitions.GetLocationTileDefinition(a.TileId))
            .Any(cell =>
                cell != null
                && definitions
                    .GetLocationTileDefinitions()
                    .Exists(t =>
                        t.TileType == TileTypeEnum.Entrance
                        && (t.VisitTileId == cell.Id || t.PositionX == cell.PositionX && t.PositionZ == cell.PositionZ)
                    )
            );
    }
}
