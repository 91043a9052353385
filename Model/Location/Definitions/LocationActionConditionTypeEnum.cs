/*
 * Names the conditions that a scripted action can depend on and the events that can start one.
 * Condition names are spelled as in the database, since LocationActionConditionDefinition parses
 * its text into the enum; events are raised by the model, as DestroyTile does with
 * TileWasDestroyed.
 */
namespace Quarrymoor.Model.Location.Definitions;

/// <summary>
/// No member stands for "no condition": the default value, 0, is lever_enabled_counter_is_equal. An
/// action without a condition is known by its ConditionId of 0 instead.
/// </summary>
public enum LocationActionConditionTypeEnum
{
    lever_enabled_counter_is_equal, lever_disabled_counter_is_equal, is_tile_in_area, is_actor_in_area, is_drag_with_tags_in_area,
        and_composite, or_composite,
    is_counter_value_equal, is_counter_value_not_equal, is_counter_value_greater_than, is_counter_value_less_than, is_actor_state_equal,
    is_actor_speech_text_index_equal,
    is_quest_completed, is_quest_step_completed, is_quest_objective_completed,
    is_player_material_amount_less_than, is_player_material_amount_equal, is_player_material_amount_greater_than,
    is_tile_destroyed, is_rotation_equal, is_combination_lock_unlocked_by, is_bool_counter_enabled, is_bool_counter_disabled,
    is_asset_hidden, is_asset_show,
}

/// <summary>What starts actions.</summary>
public enum TriggerEventTypeEnum
{
    LeverWasEnabled, LeverWasDisabled, DraggableWasMoved, TileWasDestroyed, DoorWasClosed, DoorWasOpened, LaserTargetWasActivated,
        LaserTargetWasDeactivated,
    TileWasRotated, ButtonWasPushed, WaterValveWasSwitchedToNextPosition, TriggerAreaWasEntered, TriggerAreaWasLeft, ChestWasOpened,
    TalkToActorWasStarted,
    TalkToActorWasFinished, CounterWasChanged, LocationWasVisited, ActorStateWasChanged, SpeechTextIndexWasChanged, TileWasPickedUp,
    SignWasRead,
    CombinationLockWasSuccessfullyUnlocked, CombinationLockWasUnsuccessfullyUnlocked, BoolCounterWasChanged, LocationWasWarmedUp,
    LocationWasEntered,
    LocationWasExited, LocationWasSentOff, DraggableWasGrabbed, DraggableWasReleased, LootWasProcessed, AllTilesWereDestroyed,
    PremiumChestWasClaimed,
}
