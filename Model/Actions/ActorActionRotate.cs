/*
 * Turns a held tile a quarter to the right, and lets go of what is held. For a turn,
 * OnExecutedServerCommand sends the command to the model and OnExecuted shows the result, both
 * under the same two conditions: the price can be paid and the tile isn't locked. OnUpdate then
 * counts the time down and completes, and OnCompleted ends the sound and the state of turning.
 * Letting go has no such wait: it clears the actor's hold and completes within OnExecuted.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using CameraTilt = Quarrymoor.Model.Location.Payloads.ActionPayloadCameraTilt;

namespace Quarrymoor.Model.Actions;

/// <summary>The player turns what they hold by a quarter to the right.</summary>
public sealed class ActorActionRotate(
    ActionBase.Parameters parameters,
    ILocationActorComponent actorComponent,
    ILocationObjectComponentMovable componentObjectMovable,
    ILocationObjectComponentRotatable componentTileRotatable,
    TileId tileDefinitionId
) : ActionBase(parameters)
{
    public readonly record struct ActorActionRotateCompleteEvent : IEvent;

    /// <summary>
    /// The tile must have session data: a missing one would only show as a null reference once
    /// IsLocked is read.
    /// </summary>
    private readonly TileSessionData _tile = parameters.LocationModel.GetTileSessionData(tileDefinitionId)!;
    private readonly EnoughMaterialsToInteract _enoughMaterialsToInteract = new(
        tileDefinitionId,
        parameters.LocationModel,
        parameters.Context.GameModelContext
    );
    /// <summary>
    /// Time left, begun at the same length that SmoothRotate gets, so that the action lasts as long
    /// as the turn it shows.
    /// </summary>
    private float _delayTime = ActionTimes.TileSmoothRotate;

    protected override void OnExecutedServerCommand()
    {
        // OnExecuted asks the same object, which keeps its first answer: a player with just enough
        // for one turn still counts as able to pay after the command has taken the price.
        if (_enoughMaterialsToInteract.HasEnoughMaterials(1) && !_tile.IsLocked)
            Location.ProcessRotateTileCommand(
                GetCommandProcessorType(),
                actorComponent.GetTilePosition(),
                tileDefinitionId,
                actorComponent.GetActorId()!,
                rotateToRight: true
            );
    }

    protected override void OnExecuted()
    {
        if (!_enoughMaterialsToInteract.HasEnoughMaterials(1))
        {
            // With energy in the price this opens the popup for that; any other price appears as a
            // marker over the tile.
            _enoughMaterialsToInteract.ShowInfoCantInteract(Context, componentTileRotatable.GetTransform());
            FreeHands();
            actorComponent.DoAnimationInteractDontKnow(); // last, or letting go would hide it
            return;
        }
        if (_tile.IsLocked)
        {
            FreeHands();
            return;
        }
        componentTileRotatable.Rotate(true);
        Raise(RotationType.START);
        var towards = _tile.GetRotationSide().ToGridVector(); // where the model has turned it, whoever did so before
        componentObjectMovable.SmoothRotate(towards.X, towards.Z, ActionTimes.TileSmoothRotate);
        componentTileRotatable.SoundStartRotation();
        componentTileRotatable.ShowSpendEnergyMarker(_enoughMaterialsToInteract.GetPrice().GetMaterialAmount((int)MaterialIdEnum.ENERGY));
    }

    /// <summary>What can't be turned is not held on to.</summary>
    private void FreeHands()
    {
        ClearQueue(forceCancel: true);
        Queues.StopPlayer(this);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // With 0.02 left, a frame of 0.05 gives -0.03 and ends the turn; exactly 0 ends it too.
        if ((_delayTime -= deltaTime) > 0)
            return;
        Location.GetEventAggregator().Trigger(new ActorActionRotateCompleteEvent());
        Complete();
    }

    protected override void OnCompleted()
    {
        componentTileRotatable.Rotate(false);
        componentTileRotatable.SoundStopRotation();
        Raise(RotationType.END);
    }

    protected override void OnKill() => componentTileRotatable.SoundStopRotation();

    private void Raise(RotationType type) =>
        Location.GetEventAggregator().Trigger(new LocationModel.LocationModelTileRotationChangedEvent(_tile, type));
}

/// <summary>The player lets go of what they hold, if they hold anything. Every new task begins with it.</summary>
public sealed class ActorActionDragEnd(
    ActionBase.Parameters parameters,
    ILocationActorComponent actorComponent,
    ILocationTileComponentDraggable? componentTileDraggable,
    ILocationObjectComponentRotatable? componentTileRotatable
) : ActionBase(parameters)
{
    public readonly record struct ActorActionDragEndEvent : IEvent;

    protected override void OnExecutedServerCommand()
    {
        // Needs DraggableData as it is before OnExecuted sets it to null; with empty hands no
        // command goes out.
        if (actorComponent.DraggableData != null && componentTileDraggable != null)
            Location.ProcessReleaseDraggableCommand(
                GetCommandProcessorType(),
                actorComponent.GetTilePosition(),
                componentTileDraggable.GetTileId(),
                actorComponent.GetActorId()!
            );
    }

    protected override void OnExecuted()
    {
        actorComponent.SetDraggableData(null);
        componentTileDraggable?.ClearVisiblePaths();
        componentTileRotatable?.DestroyRotationMarker();
        // Without a tile there is no drag to undo, so interface and camera stay as they are.
        if (componentTileDraggable != null)
        {
            Context.Controls.ShowUIAfterDrag();
            if (Context.Camera.IsTiltedOnDrag)
                Context.Camera.Tilt(CameraTilt.CameraTiltTypeEnum.DEFAULT, CameraTilt.CameraTiltSpeedTypeEnum.SLOW, delay: 3);
        }
        actorComponent.DoAnimationIdle();
        Complete();
    }

    protected override void OnCompleted() => Location.GetEventAggregator().Trigger(new ActorActionDragEndEvent());
}
