/*
 * Holds three vocabularies for location scripts: what an action does, what a condition tests and
 * what event starts an action. There is no logic here. Action and condition names are written in
 * the form of the database text, so a member and the rows that use it have to be renamed together.
 * Trigger events are named by the model's code, for example when DestroyTile reports
 * TileWasDestroyed for a tile.
 */
namespace Quarrymoor.Model.Location.Definitions;

/// <summary>Everything that a script of a location can do. The database holds the names.</summary>
public enum LocationActionNameEnum
{
    /// <summary>
    /// none has the value 0, so it is also what a field of this type holds before it is set.
    /// </summary>
    none, open_door, close_door, switch_door, destroy_tile, undestroy_tile, activate_actor, deactivate_actor, move_actor, move_and_deactivate_actor,
    set_decoration_state, unset_decoration_state, set_decoration_state_in_session_only, set_actor_state, switch_water_valve_to_next_position,
    activate_blocker, deactivate_blocker, switch_blocker, activate_entrance, deactivate_entrance, call_actions,
    increment_counter_by_value, decrement_counter_by_value, set_counter_value, generate_random_value, move_draggable, draggable_move_by_actor, process_loot,
    /// <summary>
    /// The @ only lets C# accept the keyword lock as a name; as text the member reads lock.
    /// </summary>
    enable_action, disable_action, enable_vision, disable_vision, @lock, unlock, switch_lock, show_asset, hide_asset, switch_asset_visibility,
    start_talk_to_actor, process_price, set_height, add_height, subtract_height, switch_lever, player_actor_stop, enable_lever, disable_lever, rotate_set, rotate_to,
    enable_draggability, disable_draggability, toggle_draggability, enable_rotatability, disable_rotatability, toggle_rotatability,
    activate_laser_source, deactivate_laser_source, switch_laser_source_activation, push_button, start_loop, stop_loop, dwh_tracking,
    set_ladder_states, set_linear_blocker_states, activate_ladder, deactivate_ladder, switch_ladder, activate_linear_blocker, deactivate_linear_blocker, switch_linear_blocker,
    enable_bool_counter, disable_bool_counter, switch_bool_counter, sound_action, asset_action, analytics_tracking, special_offer_generate, tutorial_sequence_trigger,
}

/// <summary>
/// Members have no numbers of their own, so one put in the middle shifts the values of those after
/// it. ConditionType is parsed from text, so the rows in the database do not depend on the order.
/// </summary>
public enum LocationActionConditionTypeEnum
{
    lever_enabled_counter_is_equal, lever_disabled_counter_is_equal, is_tile_in_area, is_actor_in_area, is_drag_with_tags_in_area, and_composite, or_composite,
    is_counter_value_equal, is_counter_value_not_equal, is_counter_value_greater_than, is_counter_value_less_than, is_actor_state_equal, is_actor_speech_text_index_equal,
    is_quest_completed, is_quest_step_completed, is_quest_objective_completed,
    is_player_material_amount_less_than, is_player_material_amount_equal, is_player_material_amount_greater_than,
    is_tile_destroyed, is_rotation_equal, is_combination_lock_unlocked_by, is_bool_counter_enabled, is_bool_counter_disabled, is_asset_hidden, is_asset_show,
}

/// <summary>What starts actions.</summary>
public enum TriggerEventTypeEnum
{
    LeverWasEnabled, LeverWasDisabled, DraggableWasMoved, TileWasDestroyed, DoorWasClosed, DoorWasOpened, LaserTargetWasActivated, LaserTargetWasDeactivated,
    TileWasRotated, ButtonWasPushed, WaterValveWasSwitchedToNextPosition, TriggerAreaWasEntered, TriggerAreaWasLeft, ChestWasOpened, TalkToActorWasStarted,
    TalkToActorWasFinished, CounterWasChanged, LocationWasVisited, ActorStateWasChanged, SpeechTextIndexWasChanged, TileWasPickedUp, SignWasRead,
    CombinationLockWasSuccessfullyUnlocked, CombinationLockWasUnsuccessfullyUnlocked, BoolCounterWasChanged, LocationWasWarmedUp, LocationWasEntered,
    /// <summary>
    /// AllTilesWereDestroyed is an event of its own: DestroyTile itself reports just
    /// TileWasDestroyed, once for each call.
    /// </summary>
    LocationWasExited, LocationWasSentOff, DraggableWasGrabbed, DraggableWasReleased, LootWasProcessed, AllTilesWereDestroyed, PremiumChestWasClaimed,
}
