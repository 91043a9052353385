/*
 * Turns a tapped cell, tile or person into a series of actions at the end of the player's queue.
 * For binds an instance to the location and its player, and the questions about reach and about
 * what stands on a cell change nothing, so that the caller can settle what a tap means first. Fill
 * and TalkTo then append the actions but neither empty nor start the queue as they do so:
 * InputControllerBehaviour clears it before and starts it afterwards. Fill may also leave the main
 * action in Work and a tile to be taken in Takes, which the caller passes to NextWishes.After.
 */
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Tiles;
using static Quarrymoor.Model.Actions.ActorActionMove;

namespace Quarrymoor.World.Location.Input;

/// <summary>
/// What the player does about a tapped tile or person. The first rule that fits counts; whatever is held is let go first.
/// </summary>
internal sealed class TapRules
{
    private const float SecondsUntilTheyTurnToUs = 1;

    private readonly ActionBase.Parameters _parameters;
    private readonly LocationActorBehaviour _player;
    private readonly QueueManager _queues;

    /// <summary>
    /// Reached only through For, which makes a new instance on each call, so Work and Takes start
    /// as null. Fill does not reset them.
    /// </summary>
    private TapRules(LocationInitializerManagerBehaviour location, LocationActorBehaviour player)
    {
        _parameters = location.ActionParameters;
        _player = player;
        _queues = location.QueueManager;
    }

    /// <summary>None while nobody can do anything.</summary>
    public static TapRules? For(LocationInitializerManagerBehaviour? location) =>
        location?.Player is { } player ? new(location, player) : null;

    /// <summary>What is done at the end of the way, if anything is: it may open another one.</summary>
    public ActionBase? Work { get; private set; }

    /// <summary>What will be in the player's hands then.</summary>
    public ILocationTileBase? Takes { get; private set; }
    public LocationComponentActionQueueSerial Queue => _queues.PlayerActionQueue;
    public bool IsHolding => Hands.DraggableData != null;
    /// <summary>
    /// Read anew at each use, so the rules see what is held at that moment and not what was held
    /// when the instance was made.
    /// </summary>
    private ILocationActorComponent Hands => _player.LocationActorComponent;
    private ILocationObjectComponentMovable Feet => _player.LocationObjectComponentMovable;
    private IReadOnlyLocationModel Location => _parameters.LocationModel;

    /// <summary>
    /// Ghost walk makes every cell reachable without a search; otherwise a way is sought from the
    /// tile where the player's feet are now.
    /// </summary>
    public bool CanReach(GridPosition cell, bool interacts) =>
        _player.GetActorModel().SessionData.IsGhostWalkEnabled || HasWay(Location, Feet.GetTilePosition(), cell, interacts);

    // ---- whoever taps the floor at the foot of something means that, since nobody can stand there

    public bool IsClosedGround(GridPosition cell, ILocationTileBase tile) =>
        Location.LocationDefinitions!.GetLocationTileDefinition(tile.GetTileId())!.TileType == TileTypeEnum.Walkable
        && !Location.Pathfinder.IsPointWalkable(cell, ActorTypeEnum.Player);

    /// <summary>
    /// Inactive actors, those without an instance and the player are passed over; of several others
    /// on the cell the first in the session's list is taken.
    /// </summary>
    public ILocationActorObject? WhoStandsAt(GridPosition cell) =>
        Location
            .SessionData.Actors!.Find(a =>
                a.Active
                && a.ReferenceToActorInstance is { } somebody
                && somebody != _player
                && somebody.GetLevelComponentActor().GetTilePosition().IsSameCell(cell)
            )
            ?.ReferenceToActorInstance;

    /// <summary>Null when there are several, or none that has an answer.</summary>
    public ILocationTileBase? WhatStandsAt(GridPosition cell) =>
        Location
            .GetTileSessionDataOnGridPosition(cell.X, cell.Z)
            .ConvertAll(static t => t.ReferenceToTile)
            .FindAll(static t => t?.IsReactingToPlayerInput() == true || t is LocationTileChestBehaviour)
            is [var only]
            ? only
            : null;

    /// <summary>
    /// Looks through the column at X and Z, whatever the height of the cell. Null when nothing
    /// there can be dragged.
    /// </summary>
    public ILocationTileBase? BlockAt(GridPosition cell) =>
        Location.GetTileSessionDataOnGridPosition(cell.X, cell.Z).Find(static t => t.IsDraggable)?.ReferenceToTile;

    /// <summary>
    /// The order decides. A reacting tile that turns but cannot move is turned even while something
    /// else is held. One that can do both is grabbed, but only if the held thing can neither go to
    /// that cell nor, as the tile turns, rotate towards it.
    /// </summary>
    public void Fill(GridPosition cell, ILocationTileBase tile)
    {
        bool canMove = tile.IsDraggable(),
            canTurn = tile.IsRotatable(),
            reacts = tile.IsReactingToPlayerInput();
        if (reacts && canTurn && !canMove)
            Turn(cell, tile);
        else if (Hands.DraggableData is { } held && held.CanPushOrPullToPosition(cell))
            Drag(held, cell);
        else if (Hands.DraggableData is { } holds && holds.CanRotate(cell) && canTurn)
            Add(Work = TurningOf(tile));
        else if (reacts && (canMove || canTurn))
            Grab(cell, tile);
        else
            GoAndWork(cell, tile);
    }

    // ---- what can be moved

    /// <summary>It is held only while it turns.</summary>
    private void Turn(GridPosition cell, ILocationTileBase tile)
    {
        LetGo();
        Add(Walk(cell, InteractionAtTheEnd.Interact, tile));
        Add(TakingOf(tile));
        // The turning counts as the work, not the taking before it: NextWishes treats an
        // ActorActionRotate by rules of its own, such as a shorter double tap.
        Add(Work = TurningOf(tile));
        // LetGo would not do here, since it reads the hands while the queue is being filled, when
        // this tile has not been taken yet. So the tile's own components are passed.
        Add(new ActorActionDragEnd(_parameters, Hands, tile.GetLevelComponentDraggable(), tile.GetLevelComponentRotatable()));
    }

    private void Drag(LocationLockedDraggableData held, GridPosition to)
    {
        Add(Work = new ActorActionDrag(_parameters, _player.GetActorModel(), Hands, Feet, held, to));
        // Queued after the drag, yet it names the right block, because its arguments are read now,
        // while the block is still held.
        LetGo();
        TurnToUs();
    }

    /// <summary>
    /// Nothing is let go at the end, unlike in the other cases that walk: the tile stays in hand
    /// for the next tap. Takes tells NextWishes which block that will be, so that a wish for
    /// another cell in its row or column can wait.
    /// </summary>
    private void Grab(GridPosition cell, ILocationTileBase tile)
    {
        LetGo();
        // With ghost walk the tile is taken from where the player stands.
        if (!_player.GetActorModel().SessionData.IsGhostWalkEnabled)
            Add(Walk(cell, InteractionAtTheEnd.Interact, tile));
        Add(Work = TakingOf(tile));
        Takes = tile;
    }

    private ActorActionDragStart TakingOf(ILocationTileBase tile) =>
        new(_parameters, tile, _player.GetActorModel(), Hands, Feet, skipSendToServerCommand: false);

    private ActorActionRotate TurningOf(ILocationTileBase tile) =>
        new(_parameters, Hands, tile.GetLevelComponentMovable(), tile.GetLevelComponentRotatable(), tile.GetTileId());

    // ---- what stays where it is

    private void GoAndWork(GridPosition cell, ILocationTileBase tile)
    {
        LetGo();
        // Kind.Work may return null even for a tile that reacts; then the ladder is tried, and
        // last a plain walk. Neither of these sets Work, so NextWishes.After has nothing to wait
        // for.
        if (
            tile.IsReactingToPlayerInput()
            && Location.LocationDefinitions!.GetLocationTileDefinition(tile.GetTileId())!.Kind.Work(new(_parameters, tile, Hands, Feet))
                is { } work
        )
        {
            Add(Walk(cell, work is ActorActionDig ? InteractionAtTheEnd.Dig : InteractionAtTheEnd.Interact));
            Add(Work = work);
        }
        else if (tile.IsReactingToPlayerInput() && tile.GetLevelComponentClimbable() is LocationTileComponentClimbableCan)
            ClimbFrom(cell, tile);
        else
            Add(Walk(cell, InteractionAtTheEnd.No));
        TurnToUs();
    }

    /// <summary>The way may end at the ladder without leading over it: then the player steps off on its open side.</summary>
    private void ClimbFrom(GridPosition cell, ILocationTileBase ladder)
    {
        var walk = Walk(cell, InteractionAtTheEnd.Interact);
        walk.OnCompleteCustomCallbacks += () =>
        {
            // The walk itself led over the ladder, so the player is already where they wanted to
            // be.
            if (walk.HasUsedLadder(ladder.GetTileId()))
                return;
            // This also drops the turn to the camera that GoAndWork queued behind the walk, which
            // is why it is added again below, after the step off the ladder. The refilled queue
            // then has to be started here, as no caller does it.
            Queue.ClearQueue(forceCancel: false);
            Add(Walk(Location.GetLadderOutPosition(ladder.GetTileId()), InteractionAtTheEnd.No));
            TurnToUs();
            Queue.Start();
        };
        Add(walk);
    }

    /// <summary>Whom a script moves at the moment, or will, does not listen.</summary>
    public bool HasTime(ILocationActorObject somebody) =>
        _queues.AggregateAllRunningActions().TrueForAll(a => a.ActorId != somebody.ActorId);

    /// <summary>One talks to them from everywhere.</summary>
    public bool IsRemote(ILocationActorObject somebody) =>
        Location.GetActorModelReadOnly(somebody.ActorId)!.SessionData.State is { } state
        && Location.LocationDefinitions!.GetLocationActorStateDefinition(state) is { IsRemote: true };

    /// <summary>
    /// The caller gets listens from HasTime before it clears the queue. Somebody who does not
    /// listen is only walked to, and if they are remote as well, the player just lets go and turns
    /// round.
    /// </summary>
    public void TalkTo(ILocationActorObject somebody, bool listens)
    {
        var actor = Location.GetActorModelReadOnly(somebody.ActorId)!;
        LetGo();
        if (!IsRemote(somebody))
            Add(
                Walk(
                    Location.GetPositionGrid(actor.SessionData.CurrentActiveTileDefinitionId),
                    listens ? InteractionAtTheEnd.Interact : InteractionAtTheEnd.No,
                    partner: listens ? actor : null
                )
            );
        if (listens)
        {
            Add(new ActorActionTalkCheck(_parameters, actor));
            Add(
                new ActorActionTalk(
                    _parameters,
                    _player.GetActorModel(),
                    Hands,
                    somebody,
                    actor,
                    executedByPlayer: true,
                    skipStartCommand: false
                )
            );
        }
        TurnToUs();
    }

    // ---- words for the rules

    private void Add(ActionBase action) => Queue.AddToActionQueue(action);

    /// <summary>
    /// With empty hands both parts are null, and the action is queued all the same, so callers need
    /// not check first.
    /// </summary>
    private void LetGo() => Add(new ActorActionDragEnd(_parameters, Hands, Hands.DraggableData?.Draggable, Hands.DraggableData?.Rotatable));

    private void TurnToUs() => Add(new ActorActionTurnToCamera(_parameters, Feet, SecondsUntilTheyTurnToUs));

    private ActorActionMove Walk(
        GridPosition to,
        InteractionAtTheEnd end,
        ILocationTileBase? movable = null,
        IReadOnlyActorModel? partner = null
    ) =>
        new(_parameters, _player.GetActorModel(), Hands, Feet, to, end, wasExecutedFromAction: false, isLockControl: false)
        {
            Goal = movable?.GetTileId(),
            Partner = partner,
        };
}
