/*
 * Carries an actor over one leg of the path, with the ladder where two cells differ in height.
 * OnUpdate calls Move each frame and _movementState picks what it does: a level leg stays in
 * MovingHorizontal, while a climb runs through MovingToLadder, TurningToLadder, Climbing and
 * TurningToMovement back to MovingHorizontal. Only in that state does OnUpdate let the cell count
 * as reached. The other methods build the marks along the path and switch the energy price at the
 * goal.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

// Ladders, which stand beside the middle of the lower cell, and what shows the way.
public sealed partial class ActorActionMove
{
    public enum MovementState
    {
        MovingHorizontal,
        MovingToLadder,
        TurningToLadder,
        Climbing,
        TurningToMovement,
    }

    private MovementState _movementState;
    private List<TileId>? _usedLadders;

    public bool HasUsedLadder(TileId tileId) => _usedLadders?.Contains(tileId) == true;

    /// <summary>
    /// GoOn calls this only for a tapped walk. A ladder taken twice is listed twice, which Contains
    /// does not mind.
    /// </summary>
    private void UseLadder(GridPosition cell) =>
        (_usedLadders ??= []).AddRange(
            Location
                .GetTileSessionDataOnGridPosition(cell.X, cell.Z)
                .Select(t => t.TileDefinitionId)
                .Where(id => Definitions.GetLocationTileDefinition(id)?.TileType == TileTypeEnum.Ladder)
        );

    private void Move(Vector3 goal, float step, float deltaTime)
    {
        var at = _componentMovable.GetPosition();
        var ahead = Turning.Along(at, goal);
        switch (_movementState)
        {
            case MovementState.MovingHorizontal:
                _componentMovable.SetWalkAnimationSpeed(1);
                _componentMovable.SetPosition(at + Turning.Normalize(goal - at) * step);
                break;
            case MovementState.MovingToLadder:
                _componentMovable.SetWalkAnimationSpeed(1);
                // Both ways lead to a point on the lower cell's side of the edge. With an offset
                // of .2, going up stops .7 before the middle of the upper cell, going down .3
                // before the middle of the lower one. Y is kept, so that the height changes only
                // in Climb.
                var ladder =
                    goal with
                    {
                        Y = at.Y,
                    }
                    - ahead * (goal.Y < at.Y ? .5f - ActionTimes.LadderPositionOffset : .5f + ActionTimes.LadderPositionOffset);
                // Snapping once no more than a step is left keeps a fast actor from running past
                // the ladder.
                bool isThere = Vector3.Distance(at, ladder) <= step;
                _componentMovable.SetPosition(isThere ? ladder : at + ahead * step);
                if (isThere)
                    _movementState = MovementState.TurningToLadder;
                break;
            case MovementState.TurningToLadder:
                _componentMovable.SetWalkAnimationSpeed(0);
                // nobody climbs down face forward
                if (TurnTowards(goal.Y < at.Y ? -ahead : ahead, deltaTime))
                    _movementState = MovementState.Climbing;
                break;
            case MovementState.Climbing:
                Climb(at, goal.Y, ActionTimes.CellsClimbed * Context.SpeedUp * deltaTime);
                break;
            case MovementState.TurningToMovement:
                _actorComponent.DoAnimationIdle();
                if (TurnTowards(ahead, deltaTime))
                    _movementState = MovementState.MovingHorizontal;
                break;
        }
    }

    private void Climb(Vector3 at, float height, float step)
    {
        if (at.Y > height)
            _actorComponent.DoAnimationClimbDown();
        else
            _actorComponent.DoAnimationClimbUp();
        // From height 0 to 1 with a step of .4 the heights are .4, .8 and then exactly 1, since
        // the .2 left is less than a step.
        if (Math.Abs(height - at.Y) >= step)
        {
            _componentMovable.SetPosition(at with { Y = at.Y + Math.Sign(height - at.Y) * step });
            return;
        }
        _componentMovable.SetPosition(at with { Y = height });
        _actorComponent.DoAnimationIdle();
        _movementState = MovementState.TurningToMovement;
    }

    /// <returns>whether it looks there closely enough</returns>
    private bool TurnTowards(Vector3 direction, float deltaTime)
    {
        // Without a direction there is no rotation to aim at, so the climb moves on to its next
        // state.
        if (direction == Vector3.Zero)
            return true;
        var (now, wanted) = (_componentMovable.GetRotationQuaternion(), Turning.Towards(direction));
        float angle = Turning.AngleBetween(now, wanted),
            most = ActionTimes.DegreesTurned * deltaTime;
        if (most >= angle)
            return true;
        // With 90 degrees left and 30 allowed in this frame, a third of the turn is made. An angle
        // of 0 has already returned above, so it never divides.
        _componentMovable.SetRotationQuaternion(Quaternion.Slerp(now, wanted, most / angle));
        return false;
    }

    // ---- what shows the way

    /// <summary>Each mark points to the next, the last one to what the walk is for.</summary>
    private List<PathMark> PathMarks()
    {
        var marks = new List<PathMark>(_path.Count);
        for (int i = 0; i < _path.Count; i++)
        {
            var (cell, next) = (_path[i], i + 1 < _path.Count ? _path[i + 1] : _targetPosition);
            // The last cell can be the goal itself and then has no direction, so it takes over the
            // yaw of the mark before it.
            float yaw = cell.IsSameCell(next) ? marks.LastOrDefault().Yaw : Turning.SideYawOf(next.X - cell.X, next.Z - cell.Z);
            marks.Add(new(LocationModel.GridPositionToWorld(cell), yaw));
        }
        return marks;
    }

    private void ForceShowEnergy(bool show)
    {
        foreach (var tile in Location.GetTileSessionDataOnGridPosition(_targetPosition.X, _targetPosition.Z))
            (tile.ReferenceToTile as IInteractEnergyPriceTile)?.ForceShowEnergy(show);
    }
}
