/*
 * Puts a block into the player's hands and works out where it may go. OnExecutedServerCommand
 * sends the grab to the model, unless the block has been held since the last visit. OnExecuted
 * then chooses between the ghost's hold, a refusal and the ordinary hold. Both holds mark the
 * cells, pass them to the actor component through Take and complete at once, so there is no
 * waiting in OnUpdate.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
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

    private readonly TileId _tileId = tileBase.GetTileId();
    private readonly LocationTileDefinition _definition = parameters.LocationModel.LocationDefinitions!.GetLocationTileDefinition(
        tileBase.GetTileId()
    )!;
    private readonly ILocationTileComponentDraggable _draggable = tileBase.GetLevelComponentDraggable();

    /// <summary>
    /// Used before the grab is sent and again before it is shown, so both steps follow the same
    /// rule. With the block at x 5, z 5, a player at 4, 5 is at distance 1 and may take it; one at
    /// 4, 4 is at 2 and may not. Ghost walk lifts this distance rule but not the lock or the height
    /// limit.
    /// </summary>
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
        // The model already has a block from the last visit in the player's hands, so grabbing it
        // again is left out.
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
        // Asked first, so a ghost gets here without the tests of CanStartDrag.
        if (actor.SessionData.IsGhostWalkEnabled)
            HoldAsGhost(at);
        else if (!CanStartDrag())
        {
            // What was queued behind relied on holding the block, so it is dropped in either case
            // below.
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
            Hold(at, new(Location, _definition, at, from));
    }

    private void Hold(GridPosition at, DragReach reach)
    {
        // A block that can only be turned gets two empty lists: it is held and can show its
        // rotation marker, but has no cells to go to.
        var (push, pull) = tileBase.IsDraggable() ? (reach.Push(), reach.Pull()) : ([], []);
        if (tileBase.IsDraggable())
        {
            ShowWay(push);
            ShowWay(pull);
            Context.Controls.HideUIForDrag();
            if (Context.Camera.IsTiltedOnDrag)
                Context.Camera.Tilt(CameraTilt.CameraTiltTypeEnum.TOP_DOWN, CameraTilt.CameraTiltSpeedTypeEnum.NORMAL);
        }
        if (tileBase.IsRotatable())
            tileBase.GetLevelComponentRotatable().CreateRotationMarker();
        // The lists handed over are the ones just marked, so what the player sees and what the
        // held data allows agree.
        Take(at, push, pull, isGhostWalk: false);
        componentAvatarMovable.TurnTo(_draggable.GetPosition(), ActionTimes.SmoothRotate);
        actorComponent.DoAnimationDragStart();
        Complete();
    }

    /// <summary>Who walks through walls carries things anywhere.</summary>
    private void HoldAsGhost(GridPosition at)
    {
        // Nearest cells first, counted along x and z: from 5, 5 the cell 6, 5 at distance 1 comes
        // before 7, 6 at distance 3.
        List<GridPosition> everywhere =
        [
            .. Location.Pathfinder.FindAllWalkableTiles(_definition).OrderBy(c => Math.Abs(c.X - at.X) + Math.Abs(c.Z - at.Z)),
        ];
        ShowWay(everywhere);
        // A ghost neither pushes nor pulls, so all cells go into the first list. The flag is kept
        // with the block because ActorActionDrag compares it with the player's state when the move
        // begins.
        Take(at, everywhere, [], isGhostWalk: true);
        Complete();
    }

    /// <summary>
    /// Passes the energy price of one interaction and the energy in hand together, so the marks can
    /// be set against what the player owns at this moment; later changes are not followed here.
    /// </summary>
    private void ShowWay(List<GridPosition> cells) =>
        _draggable.CreateVisiblePath(
            cells,
            MaterialsModelExtension.GetAllInteractionPriceAmount(Context.GameModelContext, _definition, MaterialIdEnum.ENERGY),
            Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY)
        );

    /// <summary>
    /// Every hold ends here, so the actor component receives the same set of data with or without
    /// ghost walk; only the lists and the flag differ.
    /// </summary>
    private void Take(GridPosition at, List<GridPosition> push, List<GridPosition> pull, bool isGhostWalk) =>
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
                isGhostWalk
            )
        );

    protected override void OnCompleted()
    {
        // Sent on each completion, whereas the trigger below is only for a block that was already
        // held.
        Location.GetEventAggregator().Trigger(new ActorActionDragStartEvent());
        // it is in their hands since the last visit
        if (skipSendToServerCommand)
            Happens(new(TriggerEventTypeEnum.DraggableWasMoved, _tileId));
    }
}
