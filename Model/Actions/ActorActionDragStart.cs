using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using CameraTilt = Quarrymoor.Model.Location.Payloads.ActionPayloadCameraTilt;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The player takes hold of a block. Where it can go is decided now, once: the cells are marked with what they cost, and a tap on one
/// of them moves it there.
/// </summary>
/// <param name="skipSendToServerCommand">the player has held it since the last visit</param>
public sealed class ActorActionDragStart(
    ActionBase.Parameters parameters,
    ILocationTileBase tileBase,
    IReadOnlyActorModel actor,
    ILocationActorComponent actorComponent,
    ILocationObjectComponentMovable componentAvatarMovable,
    bool skipSendToServerCommand
) : ActionBase(parameters)
{
    public readonly record struct ActorActionDragStartEvent : IEvent;

    private static readonly List<GridPosition> Directions = [new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1)];

    private readonly TileId _tileId = tileBase.GetTileId();
    private readonly LocationTileDefinition _definition = parameters.LocationModel.LocationDefinitions!.GetLocationTileDefinition(
        tileBase.GetTileId()
    )!;
    private readonly ILocationTileComponentDraggable _draggable = tileBase.GetLevelComponentDraggable();

    public bool CanStartDrag()
    {
        GridPosition at = _draggable.GetTilePosition(),
            from = componentAvatarMovable.GetTilePosition();
        return !Location.GetTileSessionData(_tileId)!.IsLocked
            && Math.Abs(from.Y - at.Y) <= Location.Pathfinder.MaxInteractWithDraggableDeltaHeight
            && (actor.SessionData.IsGhostWalkEnabled || Math.Abs(from.X - at.X) + Math.Abs(from.Z - at.Z) == 1);
    }

    protected override void OnExecutedServerCommand()
    {
        if (!skipSendToServerCommand && CanStartDrag())
            Location.ProcessGrabDraggableCommand(
                GetCommandProcessorType(),
                componentAvatarMovable.GetTilePosition(),
                actor.SessionData.LocationActorDefinitionId,
                _tileId
            );
    }

    protected override void OnExecuted()
    {
        GridPosition at = _draggable.GetTilePosition(),
            from = componentAvatarMovable.GetTilePosition();
        if (actor.SessionData.IsGhostWalkEnabled)
            HoldAsGhost(at);
        else if (!CanStartDrag())
        {
            ClearQueue(forceCancel: true);
            // a script has lifted or locked it since the last visit, or the player came in elsewhere
            if (skipSendToServerCommand)
                Location.ProcessReleaseDraggableCommand(
                    GetCommandProcessorType(),
                    componentAvatarMovable.GetTilePosition(),
                    _tileId,
                    actor.SessionData.LocationActorDefinitionId
                );
            else
                actorComponent.DoAnimationInteractDontKnow();
        }
        else
            Hold(at, from);
    }

    private void Hold(GridPosition at, GridPosition from)
    {
        DragReach reach = new(Location, _definition, at, from);
        var (push, pull) = tileBase.IsDraggable() ? (reach.Push(), reach.Pull()) : ([], []);
        if (StandAt(at, from, new(at.X + at.X - from.X, at.Y, at.Z + at.Z - from.Z)) is { } opposite)
            LeaveOutCorners(pull, new DragReach(Location, _definition, at, opposite).Push());
        var otherSides = new Dictionary<GridPosition, GridPosition>();
        if (tileBase.IsDraggable())
        {
            LookRound(at, from, [push, pull], otherSides);
            Context.Controls.HideUIForDrag();
            if (Context.Camera.IsTiltedOnDrag)
                Context.Camera.Tilt(CameraTilt.CameraTiltTypeEnum.TOP_DOWN, CameraTilt.CameraTiltSpeedTypeEnum.NORMAL);
        }
        if (tileBase.IsRotatable())
            tileBase.GetLevelComponentRotatable().CreateRotationMarker();
        Take(at, push, pull, otherSides, isGhostWalk: false);
        componentAvatarMovable.TurnTo(_draggable.GetPosition(), ActionTimes.SmoothRotate);
        actorComponent.DoAnimationDragStart();
        Complete();
    }

    /// <summary>
    /// Where it can't go from here it may from another side: whoever taps there need not know how to stand. Pushed or pulled, whichever
    /// leads farther.
    /// </summary>
    private void LookRound(
        GridPosition at,
        GridPosition from,
        List<GridPosition>[] known,
        Dictionary<GridPosition, GridPosition> otherSides
    )
    {
        foreach (var (x, _, z) in Directions)
        {
            var way = Array.Find(known, w => w is [var next, ..] && next.IsSameCell(new(at.X + x, 0, at.Z + z))) ?? [];
            int fromHere = way.Count;
            GridPosition? stand = null;
            foreach (
                var (side, pulls) in new[]
                {
                    (StandAt(at, from, new(at.X - x, at.Y, at.Z - z)), false),
                    (StandAt(at, from, new(at.X + x, at.Y, at.Z + z)), true),
                }
            )
                if (side is { } there && new DragReach(Location, _definition, at, there) is var reach)
                {
                    var other = pulls ? reach.Pull() : reach.Push();
                    if (other.Count > way.Count)
                        (way, stand) = (other, side);
                }
            ShowWay(way);
            if (stand != null)
                foreach (var cell in way.Skip(fromHere))
                    otherSides.Add(cell, stand.Value);
        }
    }

    /// <summary>Nobody pulls a block until they are shut in behind it, where it can be pushed to the same cell.</summary>
    private void LeaveOutCorners(List<GridPosition> pull, List<GridPosition> pushed)
    {
        var at = _draggable.GetTilePosition();
        GridPosition? end = null; // of the dead end, as far as it is known
        while (pull is [.., var last] && pushed.Exists(last.IsSameCell))
        {
            var stand = last + new GridPosition(Math.Sign(last.X - at.X), 0, Math.Sign(last.Z - at.Z));
            if (Directions.Exists(d => IsWayOut(stand, d, last, end)))
                return;
            end = stand;
            pull.RemoveAt(pull.Count - 1);
        }
    }

    private bool IsWayOut(GridPosition stand, GridPosition direction, GridPosition block, GridPosition? end) =>
        stand + direction is var next
        && !next.IsSameCell(block)
        && end?.IsSameCell(next) != true
        && Location.Pathfinder.IsStepOpen(stand, next, PathfindingTile.ActorTypeFlag.Player);

    /// <summary>Where the player could take hold of it instead; null where they can't get.</summary>
    private GridPosition? StandAt(GridPosition at, GridPosition from, GridPosition side)
    {
        if (side.IsSameCell(from) || !Location.PathfindingModel.IsPositionInsideBoundaries(side))
            return null;
        side = side with { Y = Location.PathfindingModel.GetGridHeight(side) };
        return
            Math.Abs(side.Y - at.Y) <= Location.Pathfinder.MaxInteractWithDraggableDeltaHeight
            && ActorActionMove.HasWay(Location, from, side, interacts: false)
            ? side
            : null;
    }

    /// <summary>Who walks through walls carries things anywhere.</summary>
    private void HoldAsGhost(GridPosition at)
    {
        List<GridPosition> everywhere =
        [
            .. Location.Pathfinder.FindAllWalkableTiles(_definition).OrderBy(c => Math.Abs(c.X - at.X) + Math.Abs(c.Z - at.Z)),
        ];
        ShowWay(everywhere);
        Take(at, everywhere, [], [], isGhostWalk: true);
        Complete();
    }

    private void ShowWay(List<GridPosition> cells) =>
        _draggable.CreateVisiblePath(
            cells,
            MaterialsModelExtension.GetAllInteractionPriceAmount(Context.GameModelContext, _definition, MaterialIdEnum.ENERGY),
            Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY)
        );

    private void Take(
        GridPosition at,
        List<GridPosition> push,
        List<GridPosition> pull,
        Dictionary<GridPosition, GridPosition> otherSides,
        bool isGhostWalk
    ) =>
        actorComponent.SetDraggableData(
            new(
                _tileId,
                _draggable,
                tileBase,
                tileBase.GetLevelComponentRotatable(),
                tileBase.GetLevelComponentMovable(),
                at,
                push,
                pull,
                otherSides,
                isGhostWalk
            )
        );

    protected override void OnCompleted()
    {
        Location.GetEventAggregator().Trigger(new ActorActionDragStartEvent());
        // it is in their hands since the last visit
        if (skipSendToServerCommand)
            Happens(new(TriggerEventTypeEnum.DraggableWasMoved, _tileId));
    }
}
