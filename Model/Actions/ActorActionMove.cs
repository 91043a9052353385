/*
 * Moves one actor along a list of grid cells and reports where it went. OnExecuted asks colliding
 * actions to skip, and TryToInitialize is repeated on each update until Initialize can fix the
 * goal and search the way. From then on OnUpdate moves towards _path[0]; Arrive settles the actor
 * there, and on the next update GoOn drops that cell and opens the next leg. Each ending passes
 * through ReachedPathEnd, which reports the final cell and then either completes the action or
 * clears the queue, depending on _pathFound. Taps and scripted walks share this route but differ
 * in cost limit, checks on the way and the commands they send.
 */
using System.Numerics;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Walks somebody cell by cell. The player's own walks look at every cell whether the way is still open, and end in a refusal where it
/// is not; the backend hears where they ended. What the script moves always arrives: where there is no
/// way it is simply put there.
/// </summary>
[ScriptAction("move_actor", "move_and_deactivate_actor", Words = ["actor_id", "tile_id"], Payload = typeof(ActionMoveActorPayload))]
public sealed partial class ActorActionMove : LocationActorCollidableAction, IToldToEnd
{
    /// <summary>With an interaction the walk ends before the goal.</summary>
    public enum InteractionAtTheEnd
    {
        No,
        Interact,
        Dig,
    }

    public readonly record struct ActorActionMoveEvent : IEvent;

    public readonly record struct ActorNPCActionMoveEvent : IEvent;

    /// <summary>
    /// A way that costs more than its limit counts as no way. The far higher limit lets a script
    /// use ways that a tap is refused.
    /// </summary>
    private const long TapCostLimit = 9_999,
        ScriptCostLimit = 9_999_999;
    private const string FootstepSound = "sounds-characters/footstep_stone.asset";

    private readonly ActionMoveActorPayload? _payload;
    private readonly IReadOnlyActorModel _actor;
    private readonly LocationActorDefinition _actorDefinition;
    private readonly ILocationActorComponent _actorComponent;
    private readonly ILocationObjectComponentMovable _componentMovable;
    private readonly InteractionAtTheEnd _interactionAtTheEnd;
    private readonly bool _wasExecutedFromAction,
        _isLockControl;

    /// <summary>
    /// Cells reached but not yet reported: Arrive adds to it, TellWay sends and empties it.
    /// </summary>
    private readonly List<GridPosition> _walked = [];
    /// <summary>
    /// The first entry is the cell being walked to, or the one just reached while _hasArrived is
    /// set. GoOn removes it only when the next leg begins.
    /// </summary>
    private List<GridPosition> _path = [];
    /// <summary>
    /// The goal is not fixed by the constructor: Initialize, Follows and EndNow can replace it.
    /// </summary>
    private GridPosition _position,
        _targetPosition;
    /// <summary>
    /// _pathFound decides at the end whether the action completes or the queue is cleared.
    /// _hasArrived marks a cell in the middle of the way that GoOn still has to leave.
    /// </summary>
    private bool _pathFound,
        _isInitialized,
        _skipRequested,
        _stopRequested,
        _teleport,
        _hasArrived,
        _isGivenUp,
        _hasLocked;

    public ActorActionMove(
        Parameters parameters,
        IReadOnlyActorModel actor,
        ILocationActorComponent actorComponent,
        ILocationObjectComponentMovable componentMovable,
        GridPosition targetPosition,
        InteractionAtTheEnd interactionAtTheEnd,
        bool wasExecutedFromAction,
        bool isLockControl
    )
        : base(parameters)
    {
        // Stays null for a walk without an action definition; the patterns that test it later then
        // simply don't match.
        _payload = ActionDefinition?.GetPayload<ActionMoveActorPayload>();
        _actor = actor;
        _actorComponent = actorComponent;
        _componentMovable = componentMovable;
        _targetPosition = targetPosition;
        _interactionAtTheEnd = interactionAtTheEnd;
        _wasExecutedFromAction = wasExecutedFromAction;
        _isLockControl = isLockControl;
        // GetActorId reads _actor, so this has to come after _actor is set.
        _actorDefinition = Definitions.GetLocationActorDefinition(GetActorId());
    }

    /// <summary>
    /// A scripted walk passes wasExecutedFromAction, so it is not a tap even when it moves the
    /// player.
    /// </summary>
    public ActorActionMove(Parameters parameters, TileId to)
        : this(
            parameters,
            ScriptedActions.ActorOf(parameters),
            parameters.Context.QueueManager.GetActor(ScriptedActions.ActorOf(parameters)).GetLevelComponentActor(),
            parameters.Context.QueueManager.GetActor(ScriptedActions.ActorOf(parameters)).GetLevelComponentMovable(),
            parameters.LocationModel.GetPositionGrid(to),
            InteractionAtTheEnd.No,
            wasExecutedFromAction: true,
            isLockControl: false
        ) { }

    /// <summary>The thing that they go to: it may have been moved since somebody tapped it.</summary>
    public TileId? Goal { get; init; }

    /// <summary>Whom they go to talk to: whoever has walked on meanwhile is followed, unless they are still walking.</summary>
    public IReadOnlyActorModel? Partner { get; init; }

    private bool IsPlayer => _actorDefinition.Type == ActorTypeEnum.Player;
    /// <summary>
    /// Decides between the strict and the lenient walk: a tap can be refused, checks each step and
    /// reports the cells it walked, while a script's walk teleports if it must.
    /// </summary>
    private bool IsTap => IsPlayer && !_wasExecutedFromAction;
    private PathfindingTile.ActorTypeFlag Flag => PathfindingTile.ActorTypeEnumToFlag(_actorDefinition.Type);

    private float Step(float deltaTime) => _actorComponent.GetSpeedWalk() * Context.SpeedUp * deltaTime;

    /// <summary>While somebody else still moves the actor: then a newer wish takes its place. A step that has begun is ended.</summary>
    public override bool CanBeKilled => !_isInitialized;

    public override ActorId GetActorId() => _actor.SessionData.LocationActorDefinitionId;

    // ---- one walk at a time

    /// <summary>It ends at the next cell.</summary>
    public void Stop() => _stopRequested = true;

    /// <summary>
    /// A tap ends at the next cell. A skippable scripted walk under way jumps to its last cell; one
    /// that has not begun only keeps the request, and Initialize turns it into a teleport.
    /// </summary>
    public override void TryToSkip()
    {
        _skipRequested = true;
        if (IsTap)
            _stopRequested = true;
        else if (_isInitialized && _payload is { Skippable: true } && _path.Count > 0)
            Jump();
    }

    /// <summary>
    /// Needs a path with at least one cell. Of A, B, C only C is left and the actor is put there.
    /// _hasArrived is cleared so that OnUpdate still arrives at C properly instead of taking it for
    /// a cell already dealt with.
    /// </summary>
    private void Jump()
    {
        _hasArrived = false;
        _path.RemoveRange(0, _path.Count - 1);
        Queues.PutDown(_componentMovable, _path[0]);
    }

    protected override void OnExecuted()
    {
        // The earlier ones are only asked and may need more time, so the attempt below can fail
        // and OnUpdate tries again.
        foreach (var earlier in Queues.GetCollidingActions<LocationActorCollidableAction>(IsActionColliding))
            earlier.TryToSkip();
        TryToInitialize();
    }

    /// <summary>
    /// Initialize runs at most once. It waits until no other action collides, except when
    /// Queues.IsTold is set; once it has run, the answer stays true.
    /// </summary>
    private bool TryToInitialize()
    {
        if (!_isInitialized && (Queues.IsTold || !Queues.IsCollidingWithOtherAction(IsActionColliding)))
            Initialize();
        return _isInitialized;
    }

    // ---- the way

    private void Initialize()
    {
        _isInitialized = true;
        if (IsPlayer && ActionDefinition != null)
            Queues.TakeFromPlayer(null);
        // Position and goal are read now and not in the constructor, because everything may have
        // moved while the walk waited. If both Goal and Partner are given, Partner wins.
        _position = _componentMovable.GetTilePosition();
        if (Goal is { } thing)
            _targetPosition = Location.GetPositionGrid(thing);
        if (Partner != null)
            _targetPosition = CellOf(Partner);
        // The actor's own earlier reservation is lifted before the search, so that it does not
        // stand in its own way. The new goal is reserved once the search is over.
        ReserveTarget(null);
        _teleport = _payload is { Teleport: true } || _skipRequested && _payload is { Skippable: true };
        if (!_teleport)
            FindPath();
        // Ghost walk replaces even a way that was found, but only if this kind of actor could
        // stand on the goal.
        if (_actor.SessionData.IsGhostWalkEnabled && Location.Pathfinder.IsPointWalkable(_targetPosition, _actorDefinition.Type))
            _teleport = true;
        // FindPath may have set this too, for a script with no affordable way. The actor is put
        // down at once, and the path of one cell lets OnUpdate go through the usual arrival.
        if (_teleport)
        {
            (_path, _pathFound) = ([_targetPosition], true);
            Queues.PutDown(_componentMovable, _targetPosition);
        }
        ReserveTarget(_targetPosition);
        if (_interactionAtTheEnd != InteractionAtTheEnd.No)
            ForceShowEnergy(true);
        if (!_isLockControl)
            return;
        // Remembered so that CleanUp unlocks only what this walk has locked.
        _hasLocked = true;
        Context.Controls.LockUI();
    }

    /// <summary>Whether the player would get there, as things stand now.</summary>
    public static bool HasWay(IReadOnlyLocationModel location, GridPosition from, GridPosition to, bool interacts)
    {
        // Uses the search and the limit of a tap, so the answer agrees with what FindPath would
        // decide for one. The path itself is not needed, only its cost.
        FindWay(location, from, to, PathfindingTile.ActorTypeFlag.Player, interacts, TapCostLimit, out long cost);
        return cost <= TapCostLimit;
    }

    private static List<GridPosition>? FindWay(
        IReadOnlyLocationModel location,
        GridPosition from,
        GridPosition to,
        PathfindingTile.ActorTypeFlag flag,
        bool interacts,
        long limit,
        out long cost
    )
    {
        var ground = location.Pathfinder;
        return ground.FindPath(
            from,
            to,
            flag,
            out cost,
            interacts,
            interacts ? ground.MaxInteractableDeltaHeight : ground.MaxWalkableDeltaHeight,
            limit
        );
    }

    /// <summary>
    /// Leaves one of four results: a way within the limit; a refused tap with an empty path; a
    /// script's walk turned into a teleport; or, where the search returned nothing, a script's walk
    /// that ends where it stands.
    /// </summary>
    private void FindPath()
    {
        bool interacts = _interactionAtTheEnd != InteractionAtTheEnd.No;
        long limit = IsTap ? TapCostLimit : ScriptCostLimit;
        var path = FindWay(Location, _position, _targetPosition, Flag, interacts, limit, out long cost);
        _path = path ?? [];
        // The search can return a path that costs more than the limit, so the cost decides and not
        // whether there is a path.
        _pathFound = cost <= limit;
        // Of A, B, goal only A and B are left, since the interaction happens from beside the goal.
        // If the goal was the only cell, the path becomes empty and OnUpdate ends the walk at
        // once.
        if (_pathFound && interacts && _path is [.., var last] && last.IsSameCell(_targetPosition))
            _path.RemoveAt(_path.Count - 1);
        if (!_pathFound && IsTap)
        {
            // From the price of two unwalkable cells upwards no single obstacle is to blame, so
            // none is pointed out. This has to come before _path is emptied, as its length tells
            // how far the way is free.
            if (cost < 2 * PathfindingTile.NOT_WALKABLE_COST)
                ShowWhatIsInTheWay(_path.Count);
            _path = [];
            Context.Markers.ShowNoWay(LocationModel.GridPositionToWorld(_targetPosition));
        }
        if (IsPlayer && _path.Count > 0)
            Context.Markers.ShowPath(PathMarks());
        if (_pathFound || IsTap)
            return;
        // A path over the limit shows that the goal can be reached at some price, so Initialize
        // puts the actor there.
        _teleport = path != null;
        if (_teleport)
            return;
        _pathFound = true; // the script goes on, and they stay where they are
        Log.Error($"{this} leads {GetActorId().Id} out of {Location.LocationDefinitionId.Id}, to {_targetPosition}.");
    }

    /// <summary>The first stone that could be dug or pushed away, or the one shut door.</summary>
    /// <param name="free">how many cells of the cheapest way the player could walk</param>
    private void ShowWhatIsInTheWay(int free)
    {
        var ground = Location.Pathfinder;
        // Searches once more without passing a limit, so that the way can lead through what blocks
        // it. With 3 free cells, way[3], the fourth, is the one that is looked at.
        var way = ground.FindPath(
            _position,
            _targetPosition,
            Flag,
            out _,
            _interactionAtTheEnd != InteractionAtTheEnd.No,
            ground.MaxInteractableDeltaHeight
        );
        if (way == null || way.Count <= free)
            return;
        foreach (var thing in Location.GetTileSessionDataOnGridPosition(way[free].X, way[free].Z))
            if (
                Definitions.GetLocationTileDefinition(thing.TileDefinitionId) is { } there
                && (there.TileType is TileTypeEnum.DestroyableTile or TileTypeEnum.Door || there.Kind is MovableKind)
                && thing.ReferenceToTile is { } tile
            )
                Context.Markers.ShowInTheWay(tile);
    }

    /// <summary>Where somebody else wants to stand counts as taken. The player takes nobody's place.</summary>
    private void ReserveTarget(GridPosition? cell)
    {
        if (IsPlayer)
            return;
        var before = _actor.SessionData.TargetTilePosition;
        // Set before the tiles are updated, so that both the cell given up and the one taken are
        // worked out from the new value. Null only gives up the old cell.
        _actor.SessionData.TargetTilePosition = cell;
        if (before is { } left)
            Location.PathfindingModel.UpdateTile(left.X, left.Z);
        if (cell is { } taken)
            Location.PathfindingModel.UpdateTile(taken.X, taken.Z);
    }

    // ---- the walk

    protected override void OnUpdate(float deltaTime)
    {
        // A told walk stands still until its State is Ends; any other goes on as soon as it is
        // initialized.
        if (Queues.IsTold && State != ActionState.Ends || !TryToInitialize())
            return;
        if (_path.Count == 0)
        {
            ReachedPathEnd();
            return;
        }
        if (_hasArrived && !GoOn())
            return;
        float step = Step(deltaTime);
        var goal = Queues.GetGround(_path[0]);
        Move(goal, step, deltaTime);
        var here = _componentMovable.GetTilePosition();
        // Measured after the move: with a step of .1 and .15 left, the actor moves to .05 and has
        // arrived. During a climb the distance does not count, as the ladder has to be finished
        // first.
        if (_movementState == MovementState.MovingHorizontal && Vector3.Distance(_componentMovable.GetPosition(), goal) < step)
            Arrive(here);
        else
            _position = here;
    }

    private void Arrive(GridPosition here)
    {
        var reached = _path[0];
        Context.PlayOneShot(FootstepSound, _componentMovable.GetTransform());
        // Takes away the last fraction of a step, so that small errors don't add up from cell to
        // cell.
        Queues.PutDown(_componentMovable, reached);
        Location.GetEventAggregator().Trigger(new ActorModel.ActorMovedEvent(_actor.SessionData));
        _walked.Add(reached);
        _position = here;
        if (_path.Count < 2 || _stopRequested)
            TellEnd(reached);
        // A tap looks for changed areas at every cell, a scripted walk only at its last one.
        if (IsTap || _path.Count == 1)
            ChangeTriggerAreas(reached);
        // Has to come before the end is decided: a partner who has moved gives the walk a new
        // path, and then it isn't over.
        if (Follows(reached))
            return;
        // A stopped tap counts as not found even on an open way, so what was queued behind it is
        // dropped. A scripted walk that is stopped still completes.
        if (_path.Count < 2 || _stopRequested)
            End(_pathFound && !(IsTap && _stopRequested));
        else
            _hasArrived = true;
    }

    /// <summary>From a cell on the way to the next one. Scripts have answered meanwhile, and may have stopped it or shut the way.</summary>
    /// <returns>whether it goes on</returns>
    private bool GoOn()
    {
        _hasArrived = false;
        var reached = _path[0];
        // Asked again because Stop or a kill may have come since Arrive.
        if (_path.Count < 2 || _stopRequested)
        {
            TellEnd(reached);
            return End(_pathFound && !(IsTap && _stopRequested));
        }
        RaiseMoved();
        var next = _path[1];
        _path.RemoveAt(0);
        // Up and down count alike: any difference in height greater than what can be walked needs
        // a ladder.
        bool climbs =
            Math.Abs(Location.PathfindingModel.GetGridHeight(next) - Location.PathfindingModel.GetGridHeight(reached))
            > Location.Pathfinder.MaxWalkableDeltaHeight;
        if (IsTap)
        {
            // The way was searched when the walk began, and a door may have shut since. Scripted
            // walks don't look and go through.
            if (!Location.Pathfinder.IsStepOpen(reached, next, Flag))
                return End(found: false);
            if (climbs)
                UseLadder(next);
        }
        _componentMovable.TurnTo(LocationModel.GridPositionToWorld(next), ActionTimes.SmoothRotate);
        _movementState = climbs ? MovementState.MovingToLadder : MovementState.MovingHorizontal;
        return true;
    }

    private GridPosition CellOf(IReadOnlyActorModel somebody) => Queues.GetActor(somebody).GetLevelComponentActor().GetTilePosition();

    private bool Follows(GridPosition here)
    {
        // The order matters: CellOf may only be asked once Partner is known to be there. The
        // partner is left alone while it has a running action of its own, since its cell could
        // change again.
        if (
            _path.Count > 1
            || _isGivenUp
            || _stopRequested
            || Partner is not { SessionData.Active: true }
            || CellOf(Partner) is var cell && cell.IsSameCell(_targetPosition)
            || Queues.AggregateAllRunningActions().Exists(a => a.ActorId == Partner.SessionData.LocationActorDefinitionId)
        )
            return false;
        // The cells walked so far are sent before the next leg starts from here. If a tap then
        // finds no way, FindPath empties the path and the next update ends the walk as refused.
        TellWay(here);
        (_position, _targetPosition) = (here, cell);
        FindPath();
        return true;
    }

    /// <summary>
    /// The backend hears of every walk of the player, so that whoever only walked comes back to where they stood. It hears of the cells
    /// that were walked, since a door may have shut behind the player. Whoever walks through walls only arrives.
    /// </summary>
    private void TellWay(GridPosition cell)
    {
        if (_teleport)
            Location.ProcessMoveToPositionCommand(GetCommandProcessorType(), cell, GetActorId(), teleport: true);
        else
            Location.ProcessWalkCommand(GetCommandProcessorType(), _walked, GetActorId());
        // Without this the next call would send the same cells again.
        _walked.Clear();
    }

    private void ChangeTriggerAreas(GridPosition cell)
    {
        _actor.CompareTriggerAreas(Definitions.GetTile(cell), out var entered, out var left);
        if (entered == null && left == null)
            return;
        // The reservation is lifted while the move is processed and put back afterwards, since the
        // walk may still go on.
        ReserveTarget(null);
        if (IsTap)
            TellWay(cell);
        else
            Location.ProcessMoveToPositionCommand(GameModelContext.CommandProcessorType.Client, cell, GetActorId(), teleport: true);
        ReserveTarget(_targetPosition);
        // whoever comes in through a door is there for the backend already
        if (!IsTap)
            foreach (var happening in Location.TakeHappenings())
                Happens(happening);
    }

    // ---- the backend lets a script's walk end when the game says so

    private void TellEnd(GridPosition at) => TakeEffectAtEnd(at.IsSameCell(_targetPosition) ? null : at);

    bool IToldToEnd.EndNow(GridPosition? cell)
    {
        if (cell is { } stoppedAt)
        {
            // Asks first whether the actor can get to that cell at all. If not, it returns false
            // before the goal or the path has changed.
            Location.Pathfinder.FindPath(
                _componentMovable.GetTilePosition(),
                stoppedAt,
                Flag,
                out long cost,
                false,
                Location.Pathfinder.MaxWalkableDeltaHeight,
                ScriptCostLimit
            );
            if (cost > ScriptCostLimit)
                return false;
            _targetPosition = stoppedAt with { Y = Location.PathfindingModel.GetGridHeight(stoppedAt) };
            _path = [_targetPosition];
        }
        TakeEffectAtEnd();
        // Each round puts the actor on its last cell and runs one update with a deltaTime of 1, so
        // that arrival and ending follow their usual course. The bound keeps a walk that does not
        // reach Ended from hanging the game.
        for (int i = 0; i < 100 && State != ActionState.Ended; i++)
        {
            if (_path.Count > 0)
                Jump();
            Update(1);
        }
        return true;
    }

    // ---- the end

    private bool End(bool found)
    {
        // Overrides what the search found. The false that is returned lets GoOn pass it on as
        // "does not go on".
        _pathFound = found;
        ReachedPathEnd();
        return false;
    }

    private void ReachedPathEnd()
    {
        TellEnd(_targetPosition);
        _componentMovable.SetWalkAnimationSpeed(0);
        _actorComponent.DoAnimationIdle();
        if (!IsPlayer)
            ReserveTarget(null);
        // A tap sends only the cells since the last report, which for a refused one is an empty
        // list. A scripted walk reports its final cell alone.
        if (IsTap)
            TellWay(_position);
        else
            Location.ProcessMoveToPositionCommand(GameModelContext.CommandProcessorType.Client, _position, GetActorId(), teleport: true);
        ReserveTarget(_position);
        // Comes after the final cell was reported, so the actor is deactivated where it ended and
        // not where it started.
        if (ThisActionName == "move_and_deactivate_actor")
            new LocationActorActivate(new(Context, Location, ExecutedByAction: this), _actor, isActive: false).Execute(
                isSendingCommandToServer: false
            );
        if (IsPlayer && _payload is { IsFinalRotation: true } payload)
            _componentMovable.RotateTo(payload.FinalRotation, ActionTimes.SmoothRotate);
        // The entrance is checked either way, here through OnCompleted and below directly. After a
        // refusal the rest of the queue is cancelled, so an interaction waiting behind the walk
        // does not run.
        if (_pathFound)
        {
            Complete();
            return;
        }
        CheckEntrance();
        ClearQueue(forceCancel: true);
    }

    /// <summary>Whoever stops on an open way out takes it.</summary>
    private void CheckEntrance()
    {
        // IsLeaving keeps a second exit from starting while one is under way.
        if (
            !IsPlayer
            || Context.Controls.IsLeaving
            || Location.GetTileSessionDataOnGridPosition(_position.X, _position.Z).Find(IsWayOut) is not { } entrance
        )
            return;
        // IsWayOut has already matched a definition with a target location, so neither is null
        // here.
        var definition = Definitions.GetLocationTileDefinition(entrance.TileDefinitionId)!;
        if (definition.LocaKey != null && Context.GameModelContext.Definitions.GetLocationProgress(definition.TargetLocationId!) == null)
        {
            // what lies behind is not there yet, and the way out says so, but not to somebody who wants to go elsewhere and can't
            if (_pathFound)
                Context.Popups.OpenSign(definition, static () => { });
            return;
        }
        ClearQueue(forceCancel: false);
        // The exit gets a queue of its own, as the one this walk belongs to has just been cleared.
        var exit = new LocationComponentActionQueueParallel(Location, isSendingCommandToServer: true);
        exit.AddToActionQueue(
            new LocationActionRunExitSequence(
                new(Context, Location, ExecutedByAction: this),
                _position,
                entrance.TileDefinitionId,
                GetActorId()
            )
        );
        Queues.AddAndStartActionQueue(exit);
    }

    private bool IsWayOut(TileSessionData tile) =>
        tile.IsActivated
        && Definitions.GetLocationTileDefinition(tile.TileDefinitionId) is { TileType: TileTypeEnum.Entrance, TargetLocationId: not null };

    protected override void OnCompleted()
    {
        // GoOn raises this for the cells that are left behind; the last one is never left, so it
        // is raised here.
        RaiseMoved();
        CheckEntrance();
        CleanUp();
    }

    /// <summary>The step that has begun is ended.</summary>
    protected override void OnKill()
    {
        // Keeps Follows from adding a new leg to the one cell that remains.
        _isGivenUp = true;
        if (_path.Count > 1)
            _path.RemoveRange(1, _path.Count - 1);
        CleanUp();
    }

    private void CleanUp()
    {
        // A walk that never began has shown no path, and hiding here would take away the marks of
        // the one it waited for.
        if (IsPlayer && _isInitialized)
            Context.Markers.HidePath();
        ForceShowEnergy(false);
        // Can run twice, after a kill and again on completion; the flag lets the UI be unlocked
        // only once.
        if (!_hasLocked)
            return;
        _hasLocked = false;
        Context.Controls.UnlockUI();
    }

    private void RaiseMoved()
    {
        if (IsPlayer)
            Location.GetEventAggregator().Trigger(new ActorActionMoveEvent());
        else
            Location.GetEventAggregator().Trigger(new ActorNPCActionMoveEvent());
    }
}
