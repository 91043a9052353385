using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Everything that happens over time in the location that is being played: the queue of the player, which taps fill and whose changes
/// the backend hears of, and one queue for each script that runs. Whoever shows the location calls <see cref="InitializeLocation"/>
/// once, <see cref="Update"/> in every frame, and the triggers when something has happened.
/// </summary>
public sealed partial class QueueManager(ILocationStage stage)
{
    private List<LocationComponentActionQueue> _actionQueues = [];
    private IReadOnlyLocationModel? _locationModel;
    private int _executions;

    public LocationComponentActionQueueSerial PlayerActionQueue { get; private set; } = new(isSendingCommandToServer: true);

    /// <summary>Whatever still ran in the location before is forgotten.</summary>
    public void InitializeLocation(IReadOnlyLocationModel locationModel)
    {
        _locationModel = locationModel;
        _actionQueues = [];
        _unseen.Clear();
        _loops.Clear();
        Lifts.Clear();
        _isEndless = false;
        _acting = null;
        PlayerActionQueue = new(isSendingCommandToServer: true);
    }

    /// <summary>Queues that are added meanwhile have their first turn in the next frame; one that fails does not stop the others.</summary>
    public void Update(float deltaTime)
    {
        _now += deltaTime;
        if (_locationModel != null)
            TellScripts();
        TurnLoops();
        var queues = _actionQueues;
        for (int i = queues.Count - 1; i >= 0; i--)
        {
            if (queues[i].IsEmpty())
                queues.RemoveAt(i);
            else
                UpdateQueue(queues[i], deltaTime);
        }
        UpdateQueue(PlayerActionQueue, deltaTime);
    }

    private static void UpdateQueue(LocationComponentActionQueue queue, float deltaTime)
    {
        try
        {
            queue.Update(deltaTime);
        }
        catch (Exception e)
        {
            Log.Error($"A queue failed: {e}");
        }
    }

    /// <param name="isPart">an action stands for it in another queue</param>
    public void AddAndStartActionQueue(LocationComponentActionQueue queue, bool isPart = false)
    {
        queue.IsPart = isPart;
        _actionQueues.Add(queue);
        queue.Start();
    }

    /// <summary>Somebody does something on a screen, and what comes of it is seen later.</summary>
    public void Do(float seenAfter, Action command)
    {
        var queue = new LocationComponentActionQueueSerial(isSendingCommandToServer: true);
        queue.AddToActionQueue(new ActorActionOnScreen(new(stage, _locationModel!), command, seenAfter));
        AddAndStartActionQueue(queue, isPart: true);
    }

    internal int NextExecutionId() => ++_executions;

    // ---- questions

    private IEnumerable<LocationComponentActionQueue> AllQueues => _actionQueues.Append(PlayerActionQueue);

    public bool IsCollidingWithOtherAction(Func<ActionBase, bool> predicate) => AllQueues.Any(q => q.IsCollidingWithOtherAction(predicate));

    public List<T> GetCollidingActions<T>(Func<T, bool> predicate)
        where T : ActionBase => [.. AllQueues.SelectMany(static q => q.GetCollidingActions()).OfType<T>().Where(predicate)];

    /// <summary>The rows of the script that are at work or wait for their turn. What the player does has none.</summary>
    public List<LocationActionDefinition> AggregateAllRunningActions()
    {
        var definitions = new List<LocationActionDefinition>();
        PlayerActionQueue.AggregateAllActions(definitions);
        foreach (var queue in _actionQueues)
            queue.AggregateAllActions(definitions);
        return definitions;
    }

    /// <summary>The same for whoever wants to go on: what loops do never ends.</summary>
    public List<LocationActionDefinition> AggregateAwaitedActions()
    {
        var definitions = new List<LocationActionDefinition>();
        PlayerActionQueue.AggregateAllActions(definitions);
        foreach (var queue in _actionQueues)
            if (!queue.GetActions().Any(IsInLoop))
                queue.AggregateAllActions(definitions);
        return definitions;
    }

    /// <summary>Something has been set going, and more of it is still to be seen. What repeats itself does not count.</summary>
    public bool IsAnythingToSee() => _actionQueues.Exists(static q => q.Has(static a => !a.IsEndless && !IsInLoop(a)));

    // ---- the player stops

    /// <summary>The player's figure ends its step, lets go of what it holds, and forgets what it was to do.</summary>
    public void StopPlayer(ActionBase action)
    {
        var player = _locationModel!.GetPlayerActorModelReadOnly()!;
        var id = player.SessionData.LocationActorDefinitionId;
        foreach (
            var walk in GetCollidingActions<ActorActionMove>(m =>
                m.UniqueExecutionActionId < action.UniqueExecutionActionId && m.GetActorId() == id
            )
        )
            walk.Stop();
        foreach (
            var drag in GetCollidingActions<ActorActionDrag>(d =>
                d.UniqueExecutionActionId < action.UniqueExecutionActionId && d.ActorId == id
            )
        )
            drag.Stop();
        var hands = GetActor(player).GetLevelComponentActor();
        PlayerActionQueue.ClearQueue(forceCancel: false);
        PlayerActionQueue.AddToActionQueue(
            new ActorActionDragEnd(
                new(stage, _locationModel, ExecutedByAction: action),
                hands,
                hands.DraggableData?.Draggable,
                hands.DraggableData?.Rotatable
            )
        );
        PlayerActionQueue.Start();
        stage.Camera.Tilt(ActionPayloadCameraTilt.CameraTiltTypeEnum.DEFAULT, ActionPayloadCameraTilt.CameraTiltSpeedTypeEnum.FAST);
    }

    /// <summary>The script wants what the player has in their hands, or the player: they let go of it first.</summary>
    /// <param name="thing">null: whatever it is</param>
    internal void TakeFromPlayer(TileId? thing)
    {
        if (
            !stage.IsSeen
            || _locationModel!.GetPlayerActorModelReadOnly() is not { } player
            || GetActor(player).GetLevelComponentActor() is not { DraggableData: { } held } hands
            || thing != null && held.DraggedTileId != thing
        )
            return;
        foreach (var drag in GetCollidingActions<ActorActionDrag>(static d => d.State != ActionState.Queued))
            drag.BreakOff();
        if (hands.DraggableData == null)
            return;
        PlayerActionQueue.ClearQueue(forceCancel: false);
        PlayerActionQueue.AddToActionQueue(new ActorActionDragEnd(new(stage, _locationModel), hands, held.Draggable, held.Rotatable));
        PlayerActionQueue.Start();
    }

    /// <summary>A talk that was cut off goes on.</summary>
    public void RestoreTalkingActor()
    {
        if (_locationModel!.GetTalkingActorModelReadOnly() is not { } partner)
            return;
        var player = _locationModel.GetPlayerActorModelReadOnly()!;
        PlayerActionQueue.AddToActionQueue(
            new ActorActionTalk(
                new(stage, _locationModel),
                player,
                GetActor(player).GetLevelComponentActor(),
                GetActor(partner),
                partner,
                executedByPlayer: false,
                skipStartCommand: true
            )
        );
        PlayerActionQueue.Start();
    }

    /// <summary>Whoever left while they held a block holds it still.</summary>
    public void RestoreDraggingActor()
    {
        var player = _locationModel!.GetPlayerActorModelReadOnly();
        if (
            player == null
            || _locationModel.GetGrabbedDraggableByActorIdReadOnly(player.SessionData.LocationActorDefinitionId) is not { } held
        )
            return;
        var body = GetActor(player);
        PlayerActionQueue.AddToActionQueue(
            new ActorActionDragStart(
                new(stage, _locationModel),
                GetTile(held.TileDefinitionId),
                player,
                body.GetLevelComponentActor(),
                body.GetLevelComponentMovable(),
                skipSendToServerCommand: true
            )
        );
        PlayerActionQueue.Start();
    }

    // ---- lifts: whoever arrives stands as high as the cell is then, and goes on with it

    internal List<LocationActionChangeHeight> Lifts { get; } = [];

    private LocationActionChangeHeight? GetLift(GridPosition cell)
    {
        foreach (var lift in Lifts)
            if (lift.ShownHeight != null && lift.Cell.IsSameCell(cell))
                return lift;
        return null;
    }

    internal System.Numerics.Vector3 GetGround(GridPosition cell)
    {
        var ground = LocationModel.GridPositionToWorld(cell with { Y = _locationModel!.PathfindingModel.GetGridHeight(cell) });
        return GetLift(cell)?.ShownHeight is { } height ? ground with { Y = height } : ground;
    }

    internal void PutDown(ILocationObjectComponentMovable thing, GridPosition cell)
    {
        thing.SetPosition(GetGround(cell));
        GetLift(cell)?.Carry(thing);
    }

    // ---- things that scripts name: as they are seen, or as they would be

    private readonly Dictionary<object, UnseenObject> _unseen = [];

    /// <summary>Decorations move beside everything else; no script has to know of it.</summary>
    public LocationComponentActionQueue Begin(IEnumerable<ActionBase> motions)
    {
        var queue = new LocationComponentActionQueueParallel(_locationModel!, isSendingCommandToServer: false);
        foreach (var motion in motions)
            queue.AddToActionQueue(motion);
        AddAndStartActionQueue(queue, isPart: true);
        return queue;
    }

    public ILocationActorObject GetActor(IReadOnlyActorModel actor) =>
        (stage.IsSeen ? actor.GetReferenceToActor() : null)
        ?? Unseen(actor.SessionData.LocationActorDefinitionId, () =>
            _locationModel!.GetPositionWorld(actor.SessionData.CurrentActiveTileDefinitionId)
        );

    public ILocationTileBase GetTile(TileId tileId) =>
        (stage.IsSeen ? _locationModel!.GetTileSessionData(tileId)?.ReferenceToTile : null)
        ?? Unseen(tileId, () => _locationModel!.GetPositionWorld(tileId));

    private UnseenObject Unseen(object id, Func<System.Numerics.Vector3> position) =>
        _unseen.TryGetValue(id, out var known) ? known : _unseen[id] = new(_locationModel!, id, position());
}
