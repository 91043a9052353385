/*
 * Moves a held block and its player along two straight paths of equal length, one cell of each at
 * a time. OnExecutedServerCommand first shortens the target to what can be paid, then OnExecuted
 * lays out the paths and picks push or pull. OnUpdate slides both towards the cells at _next, and
 * Reach tells the model, pays and makes these cells the new resting place. _actorCell and
 * _tileCell hold the last cells the model accepted, and BreakOff returns to them. A drag finishes
 * through End, BreakOff or an early Complete, and OnCompleted leaves the block in the player's
 * hands.
 */
using System.Numerics;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Pushes or pulls what the player holds, and the player goes with it, cell by cell. Each cell is paid when it is reached, and the
/// backend hears of it; who cannot pay for the whole way goes as far as they can.
/// </summary>
public sealed class ActorActionDrag : ActionBase
{
    public readonly record struct ActorActionDragMoveEvent : IEvent;

    private const float LongestStep = .5f;

    private readonly IReadOnlyActorModel _actor;
    private readonly ILocationActorComponent _actorComponent;
    private readonly ILocationObjectComponentMovable _feet;
    private readonly LocationLockedDraggableData _held;
    private readonly TileSessionData _tile;
    private readonly LocationTileDefinition _definition;
    private readonly EnoughMaterialsToInteract _enoughMaterialsToInteract;

    /// <summary>
    /// The target can be drawn nearer before the move starts. The other two change together, and
    /// only after the model has accepted a step.
    /// </summary>
    private GridPosition _target,
        _actorCell,
        _tileCell;
    /// <summary>
    /// Read with the same index, so Begin goes on only if both have the same length.
    /// </summary>
    private List<GridPosition> _actorPath = [],
        _tilePath = [];
    /// <summary>
    /// Index of the cell being approached; once it equals the length of the path, the way is done.
    /// </summary>
    private int _next;
    /// <summary>
    /// _hasReachedCell is true from one arrival until the next update, which is the only moment
    /// when a requested stop is obeyed. _endsForWantOfMoney marks a shortened way, _cannotPay one
    /// that cannot even begin.
    /// </summary>
    private bool _hasMoved,
        _hasReachedCell,
        _stopRequested,
        _cannotPay,
        _endsForWantOfMoney;

    public ActorActionDrag(
        Parameters parameters,
        IReadOnlyActorModel actor,
        ILocationActorComponent actorComponent,
        ILocationObjectComponentMovable componentAvatarMovable,
        LocationLockedDraggableData held,
        GridPosition target
    )
        : base(parameters)
    {
        _actor = actor;
        _actorComponent = actorComponent;
        _feet = componentAvatarMovable;
        _held = held;
        _target = target;
        (_tile, _definition) = (
            Location.GetTileSessionData(held.DraggedTileId)!,
            Definitions.GetLocationTileDefinition(held.DraggedTileId)!
        );
        _enoughMaterialsToInteract = new(held.DraggedTileId, Location, Context.GameModelContext);
    }

    public ActorId ActorId => _actor.SessionData.LocationActorDefinitionId;
    private ILocationObjectComponentMovable Block => _held.Movable;

    /// <summary>It ends at the next cell.</summary>
    public void Stop() => _stopRequested = true;

    /// <summary>It ends now, at the last cell that was reached.</summary>
    internal void BreakOff()
    {
        PutAt(_actorCell, _tileCell);
        Complete();
    }

    // ---- how far

    protected override void OnExecutedServerCommand()
    {
        // Where the whole way can be paid, or there is nothing to price, the target stays as it
        // was. A way of four cells asks for the price four times over.
        if (
            _tile.IsLocked
            || _held.IsGhostWalk
            || Location.Pathfinder.FindStraightPathFromTo(Block.GetTilePosition(), _target) is not { } path
            || _enoughMaterialsToInteract.HasEnoughMaterials(path.Count)
        )
            return;
        if (_enoughMaterialsToInteract.GetLastPossiblePositionByPrice(path) is { } last)
            (_target, _endsForWantOfMoney) = (last, true);
        else
            _cannotPay = true;
    }

    protected override void OnExecuted()
    {
        // OnCompleted switches it on again, so it is off only while the block is moving.
        _held.SetActive(false); // not before: a newer wish may take the place of one that still waits
        (_tileCell, _actorCell) = (Block.GetTilePosition(), _feet.GetTilePosition());
        // Completing here leaves _hasMoved false, so no move event is sent. Walking through walls
        // must also be as it was when the block was taken, since the cells on offer were chosen
        // for that.
        if (_tileCell == _target || _tile.IsLocked || _held.IsGhostWalk != _actor.SessionData.IsGhostWalkEnabled)
            Complete();
        else if (_held.IsGhostWalk)
            Put();
        else if (_cannotPay)
        {
            ClearQueue(forceCancel: true);
            SayWhatIsMissing();
            _actorComponent.DoAnimationInteractDontKnow();
        }
        else
            Begin();
    }

    private void Begin()
    {
        // With the block at x 5, the player at x 4 and the target at x 8, way is 3 and offset is
        // -1. Their product is -3, below 1, so it is a push. A target at x 2 gives -3 times -1,
        // which is 3, a pull.
        GridPosition way = new(_target.X - _tileCell.X, 0, _target.Z - _tileCell.Z),
            offset = new(_actorCell.X - _tileCell.X, 0, _actorCell.Z - _tileCell.Z);
        // Adding the offset keeps the player on the same side of the block: for a pull to x 2 the
        // player ends at x 1. No path becomes an empty list, which the length check below turns
        // into an early end.
        _actorPath = Location.Pathfinder.FindStraightPathFromTo(_actorCell, _target + offset) ?? [];
        _tilePath = Location.Pathfinder.FindStraightPathFromTo(_tileCell, _target) ?? [];
        // Only the four direct neighbours give 1; a diagonal gives 2 and the block's own cell 0.
        bool isAtHand = Math.Abs(offset.X) + Math.Abs(offset.Z) == 1;
        if (!isAtHand || _tilePath.Count == 0 || _actorPath.Count != _tilePath.Count)
            Complete();
        else if (way.X * offset.X + way.Z * offset.Z < 1)
        {
            _actorComponent.DoAnimationDragPush();
            _held.Draggable.SoundStartPushDrag();
        }
        else
        {
            _actorComponent.DoAnimationDragPull();
            _held.Draggable.SoundStartPullDrag();
        }
    }

    // ---- cell by cell

    protected override void OnUpdate(float deltaTime)
    {
        // scripts have answered what it did in the last cell, and may have taken the block away or stopped it
        if (_hasReachedCell && (_stopRequested || _next >= _tilePath.Count))
        {
            End();
            return;
        }
        // Cleared before moving on, so a stop asked for between two cells waits until the next one
        // is reached.
        _hasReachedCell = false;
        GridPosition actorCell = _actorPath[_next],
            tileCell = _tilePath[_next];
        if (!IsStillOpen(actorCell, tileCell))
        {
            BreakOff();
            return;
        }
        // At normal speed a frame of 0.02 s gives 0.06. A frame of one second would give 3 and is
        // cut to 0.5, so a slow frame cannot carry them far past a check.
        float step = MathF.Min(LongestStep, ActionTimes.CellsDragged * Context.SpeedUp * deltaTime);
        // Whichever arrives first ends the step for both; Reach then puts the other exactly on its
        // cell, so they cannot drift apart.
        if (Approach(_feet, actorCell, step) || Approach(Block, tileCell, step))
            Reach(actorCell, tileCell);
    }

    /// <summary>The ground, or what may be done with the block, can have changed since it was taken.</summary>
    private bool IsStillOpen(GridPosition actorCell, GridPosition tileCell)
    {
        static GridPosition Way(GridPosition from, GridPosition to) => new(to.X - from.X, 0, to.Z - from.Z);
        if (_tile.IsLocked || !_tile.IsDraggable)
            return false;
        // When pushing, the player steps into the cell the block is leaving, so it is the block's
        // way ahead that must be open. When pulling, the player goes first into new ground, so the
        // player's way is tested instead.
        return actorCell.IsSameCell(_tileCell)
            ? Location.Pathfinder.IsEdgeWalkableFromPosition(
                _tileCell,
                Way(_tileCell, tileCell),
                Pathfinder.StraightPathType.Draggable,
                _definition
            )
            : Location.Pathfinder.IsEdgeWalkableFromPositionForActor(
                _actorCell,
                Way(_actorCell, actorCell),
                PathfindingTile.ActorTypeFlag.Player
            );
    }

    private static bool Approach(ILocationObjectComponentMovable thing, GridPosition cell, float step)
    {
        var way = LocationModel.GridPositionToWorld(cell) - thing.GetPosition();
        float distance = new Vector2(way.X, way.Z).Length();
        // Also catches a distance of zero before the division below.
        if (distance <= step)
            return true;
        // Distance is measured on the ground, but height moves along in proportion: 0.2 of 0.8
        // covers a quarter of the rise as well.
        thing.SetPosition(thing.GetPosition() + way * (step / distance));
        return false;
    }

    private void PutAt(GridPosition actorCell, GridPosition tileCell)
    {
        Queues.PutDown(_feet, actorCell);
        Queues.PutDown(Block, tileCell);
    }

    private void Reach(GridPosition actorCell, GridPosition tileCell)
    {
        // The model is asked before anything is paid or recorded, so a refusal costs nothing and
        // both go back to the last accepted cells.
        if (!Tell(actorCell, tileCell))
        {
            BreakOff();
            return;
        }
        // Pays for this one cell, which is why a drag that is stopped halfway costs only the cells
        // reached.
        Location.ProcessActionDragCommand(GameModelContext.CommandProcessorType.Client, _held.DraggedTileId, 1);
        Location.GetEventAggregator().Trigger(new ActorModel.ActorMovedEvent(_actor.SessionData));
        _actorCell = actorCell;
        _tileCell = tileCell;
        _hasMoved = true;
        PutAt(actorCell, tileCell);
        _held.Draggable.VisionPathStep(tileCell, _enoughMaterialsToInteract.GetPrice().All);
        _next++;
        _hasReachedCell = true;
    }

    private void End()
    {
        // Both are needed: a player who stops before the shortened way is used up did not end for
        // lack of materials.
        bool wantsMoney = _endsForWantOfMoney && _next >= _tilePath.Count;
        if (wantsMoney)
            SayWhatIsMissing();
        Complete();
        if (wantsMoney)
            _actorComponent.DoAnimationInteractDontKnow(); // last, or letting go would hide it
    }

    private void SayWhatIsMissing()
    {
        _feet.TurnToCamera(ActionTimes.DigSmoothRotate);
        _enoughMaterialsToInteract.ShowInfoCantInteract(Context, Block.GetTransform());
        Queues.StopPlayer(this);
    }

    // ---- the model

    private bool Tell(GridPosition actorCell, GridPosition tileCell) =>
        Location.ProcessDragTileCommand(GetCommandProcessorType(), [actorCell], _held.DraggedTileId, ActorId, [tileCell]);

    /// <summary>Who walks through walls puts things anywhere, for nothing.</summary>
    private void Put()
    {
        // The block goes straight to the target while the player stays, so no path, step or
        // payment is involved.
        Block.SetPosition(LocationModel.GridPositionToWorld(_target));
        Tell(_actorCell, _target);
        Complete();
    }

    protected override void OnCompleted()
    {
        _feet.SetWalkAnimationSpeed(0);
        _held.Draggable.SoundStopDrag();
        // The player still holds the block and can drag it again.
        _held.SetActive(true);
        if (_hasMoved)
            Location.GetEventAggregator().Trigger(new ActorActionDragMoveEvent());
    }

    protected override void OnKill()
    {
        _held.Draggable.SoundStopDrag();
        // A killed drag stays switched off and sends no move event, unlike a completed one.
        _held.SetActive(false);
    }
}
