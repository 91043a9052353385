using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using static Quarrymoor.Model.Location.Definitions.LocationActionNameEnum;

namespace Quarrymoor.Model.Actions;

/// <summary>What each name of the script does. A row that names several tiles does it to all of them at once.</summary>
internal static class ScriptedActions
{
    public delegate ActionBase? Create(QueueManager queues, ActionBase.Parameters parameters);

    /// <summary>Names that are known and cannot be played yet.</summary>
    public static readonly Create Later = static (_, _) => null;

    public static readonly Dictionary<LocationActionNameEnum, Create> All = new()
    {
        [open_door] = PerTile(static (q, p, tile) => new LocationActionDoor(p, q.GetTile(tile).GetLevelComponentOpenable(), ActionDoorType.OPEN)),
        [close_door] = PerTile(static (q, p, tile) => new LocationActionDoor(p, q.GetTile(tile).GetLevelComponentOpenable(), ActionDoorType.CLOSE)),
        [switch_door] = PerTile(static (q, p, tile) => new LocationActionDoor(p, q.GetTile(tile).GetLevelComponentOpenable(), ActionDoorType.SWITCH)),
        [destroy_tile] = PerTile(static (q, p, tile) => new ActorActionDig(p, q.GetTile(tile).GetLevelComponentDiggable(), null, null, isRemote: false)),
        [undestroy_tile] = PerTile(static (q, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessActionUnDestroyTileCommand(GameModelContext.CommandProcessorType.Client, tile), _ => q.GetTile(tile).GetLevelComponentDiggable().UnDig())),
        [activate_actor] = static (q, p) => new LocationActorActivate(p, ActorOf(q, p), isActive: true),
        [deactivate_actor] = static (q, p) => new LocationActorActivate(p, ActorOf(q, p), isActive: false),
        [move_actor] = PerTile(Walk),
        [move_and_deactivate_actor] = PerTile(Walk),
        [set_decoration_state] = Later, [unset_decoration_state] = Later, [set_decoration_state_in_session_only] = Later,
        [set_actor_state] = static (q, p) => new LocationActionAtOnce(p, a =>
        {
            var actor = p.ActionDefinition!.ActorId!;
            a.Location.ProcessSetActorStateCommand(a.GetCommandProcessorType(), actor, p.ActionDefinition.ActorStateId!);
            q.TriggerActorActions(a.Location.LocationDefinitions!, actor, TriggerEventTypeEnum.ActorStateWasChanged);
            q.TriggerActorTalkActionOnStateChange(a.Location.LocationDefinitions!, actor);
        }),
        [switch_water_valve_to_next_position] = Later, [activate_blocker] = Later, [deactivate_blocker] = Later, [switch_blocker] = Later,
        [activate_entrance] = PerTile(static (_, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessEntranceActivateCommand(a.GetCommandProcessorType(), tile))),
        [deactivate_entrance] = PerTile(static (_, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessEntranceDeactivateCommand(a.GetCommandProcessorType(), tile))),
        [call_actions] = static (_, p) => new LocationActionCallActions(p, p.ActionDefinition!.Actions),
        [increment_counter_by_value] = Later, [decrement_counter_by_value] = Later, [set_counter_value] = Later, [generate_random_value] = Later,
        [move_draggable] = Later, [draggable_move_by_actor] = Later,
        [process_loot] = PerTile(static (_, p, tile) => new LocationActionProcessLoot(p, tile)),
        [enable_action] = static (_, p) => new LocationActionAtOnce(p, a => a.Location.ProcessActionsEnableDisableCommand(a.GetCommandProcessorType(), p.ActionDefinition!.Actions.Actions, true)),
        [disable_action] = static (_, p) => new LocationActionAtOnce(p, a => a.Location.ProcessActionsEnableDisableCommand(a.GetCommandProcessorType(), p.ActionDefinition!.Actions.Actions, false)),
        [enable_vision] = static (q, p) => SetVision(q, p, true),
        [disable_vision] = static (q, p) => SetVision(q, p, false),
        [@lock] = PerTile(static (q, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessLockCommand(a.GetCommandProcessorType(), tile), _ => q.GetTile(tile).RefreshInteractiveVisual())),
        [unlock] = PerTile(static (q, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessUnlockCommand(a.GetCommandProcessorType(), tile), _ => q.GetTile(tile).RefreshInteractiveVisual())),
        [switch_lock] = PerTile(static (q, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessLockSwitchCommand(a.GetCommandProcessorType(), tile), _ => q.GetTile(tile).RefreshInteractiveVisual())),
        [show_asset] = Later, [hide_asset] = Later, [switch_asset_visibility] = Later,
        [start_talk_to_actor] = static (q, p) => q.CreateTalk(p, ModelOf(p)),
        [process_price] = PerTile(static (_, p, tile) => new LocationActionAtOnce(p, a => a.Location.ProcessPriceProcessCommand(a.GetCommandProcessorType(), tile))),
        [set_height] = Later, [add_height] = Later, [subtract_height] = Later,
        [switch_lever] = PerTile(static (q, p, tile) => new LocationActionLever(p, ActionLeverType.SWITCH, q.GetTile(tile).GetLevelComponentInteractable())),
        [player_actor_stop] = static (q, p) => new LocationActionAtOnce(p, static _ => { }, q.StopPlayer),
        [enable_lever] = PerTile(static (q, p, tile) => new LocationActionLever(p, ActionLeverType.ENABLE, q.GetTile(tile).GetLevelComponentInteractable())),
        [disable_lever] = PerTile(static (q, p, tile) => new LocationActionLever(p, ActionLeverType.DISABLE, q.GetTile(tile).GetLevelComponentInteractable())),
        [rotate_set] = Later, [rotate_to] = Later,
        [enable_draggability] = Later, [disable_draggability] = Later, [toggle_draggability] = Later,
        [enable_rotatability] = Later, [disable_rotatability] = Later, [toggle_rotatability] = Later,
        [activate_laser_source] = Later, [deactivate_laser_source] = Later, [switch_laser_source_activation] = Later,
        [push_button] = PerTile(static (q, p, tile) => new LocationActionButton(p, q.GetTile(tile).GetLevelComponentInteractable())),
        [start_loop] = Later, [stop_loop] = Later, [dwh_tracking] = Later,
        [set_ladder_states] = Later, [set_linear_blocker_states] = Later, [activate_ladder] = Later, [deactivate_ladder] = Later, [switch_ladder] = Later,
        [activate_linear_blocker] = Later, [deactivate_linear_blocker] = Later, [switch_linear_blocker] = Later,
        [enable_bool_counter] = Later, [disable_bool_counter] = Later, [switch_bool_counter] = Later,
        [sound_action] = Later, [asset_action] = Later, [analytics_tracking] = Later, [special_offer_generate] = Later, [tutorial_sequence_trigger] = Later,
    };

    /// <summary>The condition and the time of the row belong to the action of each tile; what stands for them in the queue has only the delay.</summary>
    private static Create PerTile(Func<QueueManager, ActionBase.Parameters, TileId, ActionBase> create) => (q, p) =>
        new LocationActionExecuteQueue(p with { ActionDefinition = null }, new LocationComponentActionQueueParallel(p.LocationModel, isSendingCommandToServer: false),
            p.ActionDefinition!.TileIds ?? [], tile => create(q, new(p.Context, p.LocationModel, p.ActionDefinition), tile));

    /// <summary>All of its tiles at once: first each is written down, then each is seen.</summary>
    private static LocationActionAtOnce SetVision(QueueManager queues, ActionBase.Parameters parameters, bool isEnabled)
    {
        var tiles = parameters.ActionDefinition!.TileIds ?? [];
        return new(parameters, a => tiles.ForEach(t => a.Location.ProcessVisionCommand(a.GetCommandProcessorType(), t, isEnabled)), _ => tiles.ForEach(t => queues.Vision.SetVision(t, isEnabled)));
    }

    private static ActorActionMove Walk(QueueManager queues, ActionBase.Parameters parameters, TileId to)
    {
        var (model, seen) = (ModelOf(parameters), ActorOf(queues, parameters));
        return new(parameters, model, seen.GetLevelComponentActor(), seen.GetLevelComponentMovable(), parameters.LocationModel.GetPositionGrid(to), ActorActionMove.InteractionAtTheEnd.No, wasExecutedFromAction: true, isLockControl: false);
    }

    private static ILocationActorObject ActorOf(QueueManager queues, ActionBase.Parameters parameters) => queues.GetActor(ModelOf(parameters));
    private static IReadOnlyActorModel ModelOf(ActionBase.Parameters parameters) => parameters.ActionDefinition!.ActorId is { } id && parameters.LocationModel.GetActorModelReadOnly(id) is { } actor ? actor
        : throw new KeyNotFoundException($"The action {parameters.ActionDefinition.Id} needs somebody, and there is no \"{parameters.ActionDefinition.ActorId?.Id}\".");
}
