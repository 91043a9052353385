/*
 * Carries out what scripts order for doors, levers, buttons, loot and the coming and going of
 * somebody. Each action works in two steps that rely on their order: OnExecutedServerCommand hands
 * the change to Location as a command, then OnExecuted moves the visible object, sends triggers
 * where the first step has not, and ends the action. The door alone lasts longer and counts its
 * time down in OnUpdate. Where an order may be a switch, the second step reads the outcome from
 * the model, which the command must already have changed.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// SWITCH says only that the state is to turn over, so which way the door went has to be read from
/// the model afterwards.
/// </summary>
public enum ActionDoorType { OPEN, CLOSE, SWITCH }
public enum ActionLeverType { ENABLE, DISABLE, SWITCH }

/// <summary>A change by the script that takes no time: the model, then what is seen of it.</summary>
internal sealed class LocationActionAtOnce(ActionBase.Parameters parameters, Action<LocationActionAtOnce> command, Action<LocationActionAtOnce>? shown = null) : ActionBase(parameters)
{
    protected override void OnExecutedServerCommand() => command(this);
    protected override void OnExecuted()
    {
        // With nothing to show, the action still completes here, without waiting for an update.
        shown?.Invoke(this);
        Complete();
    }
}

/// <summary>A door moves for a second; what it starts begins with it.</summary>
public sealed class LocationActionDoor(ActionBase.Parameters parameters, ILocationTileComponentOpenable componentOpenable, ActionDoorType actionDoorType) : ActionBase(parameters)
{
    private readonly TileId _tileId = componentOpenable.GetTileId();
    /// <summary>
    /// Seconds left, counted down by OnUpdate.
    /// </summary>
    private float _delayTime = ActionTimes.OpenCloseDoor;

    protected override void OnExecutedServerCommand()
    {
        if (actionDoorType == ActionDoorType.OPEN) Location.ProcessDoorOpenCommand(GetCommandProcessorType(), null, _tileId, null);
        else if (actionDoorType == ActionDoorType.CLOSE) Location.ProcessDoorCloseCommand(GetCommandProcessorType(), null, _tileId, null);
        else Location.ProcessDoorSwitchCommand(GetCommandProcessorType(), _tileId);
    }

    protected override void OnExecuted()
    {
        // Only a switch needs the model: the command has already turned it over, so IsOpened is
        // the new state, and a door that was closed reads true here. The tile must have session
        // data for that. OPEN and CLOSE go by the order itself.
        bool opens = actionDoorType == ActionDoorType.SWITCH ? Location.GetTileSessionData(_tileId)!.IsOpened : actionDoorType == ActionDoorType.OPEN;
        if (opens) componentOpenable.Open();
        else componentOpenable.Close();
        // Sent as the door begins to move, not when the time has run out, so the answers of
        // scripts run alongside the movement.
        TriggerTile(_tileId, opens ? TriggerEventTypeEnum.DoorWasOpened : TriggerEventTypeEnum.DoorWasClosed);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // A long frame may overshoot: with 1 second and frames of 0.4, what is left is 0.6, 0.2
        // and then below zero, so the third update ends it.
        if ((_delayTime -= deltaTime) <= 0) Complete();
    }
}

/// <summary>Levers and buttons that the script works. It may name somebody who is seen doing it.</summary>
public abstract class HandledByActorAction(ActionBase.Parameters parameters, ILocationTileComponentInteractable tile) : ActionBase(parameters)
{
    protected ILocationTileComponentInteractable Tile => tile;
    protected ActorId? Handler => ActionDefinition?.GetActorThatHandlesThisAction();

    protected void ShowHandler()
    {
        // Without a handler, or when the location has no model of them, the lever or button still
        // works and nobody is seen at it.
        if (Handler is not { } id || Location.GetActorModelReadOnly(id) is not { } model) return;
        var actor = Queues.GetActor(model);
        actor.GetLevelComponentMovable().TurnTo(tile.GetPosition(), ActionTimes.SmoothRotate);
        actor.GetLevelComponentActor().DoAnimationInteractButton();
    }
}

public sealed class LocationActionLever(ActionBase.Parameters parameters, ActionLeverType actionLeverType, ILocationTileComponentInteractable componentInteractable) : HandledByActorAction(parameters, componentInteractable)
{
    protected override void OnExecutedServerCommand()
    {
        var id = Tile.GetTileId();
        if (actionLeverType == ActionLeverType.ENABLE) Location.ProcessEnableLeverCommand(GetCommandProcessorType(), null, id, null);
        else if (actionLeverType == ActionLeverType.DISABLE) Location.ProcessDisableLeverCommand(GetCommandProcessorType(), null, id, null);
        else Location.ProcessLeverSwitchCommand(GetCommandProcessorType(), id);
    }

    protected override void OnExecuted()
    {
        // Read after the command for all three orders, so the picture and the trigger follow what
        // the model holds rather than what was asked.
        bool enabled = Location.GetTileSessionData(Tile.GetTileId())!.IsEnabled;
        // A tile without a lever handler moves nothing, yet the trigger below is still sent.
        if (enabled) Tile.GetInteractHandlerLever()?.Pull(instantMove: false);
        else Tile.GetInteractHandlerLever()?.Push(instantMove: false);
        TriggerTile(Tile.GetTileId(), enabled ? TriggerEventTypeEnum.LeverWasEnabled : TriggerEventTypeEnum.LeverWasDisabled);
        ShowHandler();
        Complete();
    }
}

/// <summary>Costs something only when the player is the one who is seen doing it.</summary>
public sealed class LocationActionButton(ActionBase.Parameters parameters, ILocationTileComponentInteractable componentInteractable) : HandledByActorAction(parameters, componentInteractable)
{
    protected override void OnExecutedServerCommand()
    {
        // For anybody but the player no command goes out; the press then consists of the movement
        // and the trigger in OnExecuted.
        if (Location.IsActorPlayer(Handler)) Location.ProcessPushButtonCommand(GetCommandProcessorType(), null, Tile.GetTileId(), null);
    }

    protected override void OnExecuted()
    {
        Tile.GetInteractHandlerButton()?.Use(instantMove: false);
        TriggerTile(Tile.GetTileId(), TriggerEventTypeEnum.ButtonWasPushed);
        ShowHandler();
        Complete();
    }
}

/// <summary>The script gives what a tile holds. It is seen coming from the place that the action names, else from that of the tile.</summary>
public sealed class LocationActionProcessLoot(ActionBase.Parameters parameters, TileId lootTileId) : ActionBase(parameters)
{
    protected override void OnExecutedServerCommand()
    {
        // A payload on the action decides even if its Position is null; the tile's own definition
        // is asked only when the action has no such payload.
        var place = ActionDefinition?.GetPayload<ActionProcessLootPayload>() is { } payload ? payload.Position : Definitions.GetLocationTileDefinition(lootTileId)?.GetPayload<LootLocationTilePayload>()?.Position;
        // A missing place and one of type None both pass null, so a world position is worked out
        // only for a place that is really named.
        Location.ProcessLootProcessCommand(GetCommandProcessorType(), lootTileId, place is { DecorationActionPositionType: not DecorationActionPositionTypeEnum.None } ? Location.GetPositionWorld(place) : null);
        TriggerTile(lootTileId, TriggerEventTypeEnum.LootWasProcessed);
    }

    protected override void OnExecuted() => Complete();
}

/// <summary>Somebody comes, or is gone.</summary>
public sealed class LocationActorActivate(ActionBase.Parameters parameters, ILocationActorObject locationActor, bool isActive) : ActionBase(parameters)
{
    protected override void OnExecutedServerCommand()
    {
        if (isActive) Location.ProcessActorActivateCommand(GetCommandProcessorType(), locationActor.ActorId);
        else Location.ProcessActorDeactivateCommand(GetCommandProcessorType(), locationActor.ActorId);
        // Comes after the command, so the model is looked up when it has changed, and before
        // SetActive, so listeners hear of it before the object appears or vanishes. The actor must
        // have a model.
        Location.GetEventAggregator().Trigger(new ActorModel.ActorActivationChangedEvent(Location.GetActorModelReadOnly(locationActor.ActorId)!.SessionData));
    }

    protected override void OnExecuted()
    {
        locationActor.SetActive(isActive);
        Complete();
    }
}
