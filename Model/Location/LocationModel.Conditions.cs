/*
 * Answers whether a scripted action may be queued or started, and whether a trigger area reacts to
 * an actor or a tile. CanRunLocationAction joins two checks: IsActionRunnable looks at the enabled
 * flag and the run count, and AllConditionsAreMet climbs to the root of the condition tree and has
 * IsConditionMet work down from there. Conditions that name a tile are judged from its session
 * record, the others from actors, quests, materials or areas. The trigger area checks stand apart
 * and read nothing but the definitions passed in.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel
{
    /// <summary>Whether an action may be put into a queue at all.</summary>
    bool CanPotentiallyRunLocationAction(LocationActionDefinition? definition);

    /// <summary>Whether it may start now.</summary>
    bool CanRunLocationAction(LocationActionDefinition definition);
    /// <summary>
    /// Give an actor or a tile: the tile is looked at only when the actor is null, and then it must
    /// not be null.
    /// </summary>
    bool CanRunTriggerAreaActions(
        LocationTriggerAreaActionTriggerDefinition trigger,
        LocationActorDefinition? actor,
        LocationTileDefinition? tile
    );
}

// Whether the script may go on. Nothing here changes anything.
public sealed partial class LocationModel
{
    /// <summary>
    /// Looser than CanRunLocationAction: a disabled action or one with unmet conditions passes as
    /// long as it has runs left, since both may change before its turn comes. No definition, or no
    /// action model yet, passes too.
    /// </summary>
    public bool CanPotentiallyRunLocationAction(LocationActionDefinition? definition) =>
        definition == null || GetActionModel(definition.Id) is not { } action || HasRunsLeft(definition, action);

    public bool CanRunLocationAction(LocationActionDefinition definition) =>
        IsActionRunnable(definition) && AllConditionsAreMet(definition);

    /// <summary>
    /// An action without a model counts as enabled and never called.
    /// </summary>
    public bool IsActionRunnable(LocationActionDefinition definition) =>
        GetActionModel(definition.Id) is not { } action || action.SessionData.IsEnabled && HasRunsLeft(definition, action);

    /// <summary>
    /// A run count of 0 sets no limit. With 2, the action passes at 0 and 1 calls and is refused at
    /// 2.
    /// </summary>
    private static bool HasRunsLeft(LocationActionDefinition definition, ActionModel action) =>
        definition.ActionRunCount == 0 || action.SessionData.CalledCount < definition.ActionRunCount;

    /// <summary>The whole tree counts, whichever of its conditions the action names.</summary>
    public bool AllConditionsAreMet(LocationActionDefinition action)
    {
        // 0 means that the action names no condition.
        if (action.ConditionId == 0)
            return true;
        var condition = Definitions.GetLocationActionConditionDefinition(action.ConditionId);
        // Climbs from parent to parent until one has none. If the action names condition 7, whose
        // parent 5 has parent 0, then 5 is judged with all of its children. The chain has to end
        // in a 0, or the loop does not stop.
        while (condition.CompositeConditionId != 0)
            condition = Definitions.GetLocationActionConditionDefinition(condition.CompositeConditionId);
        return IsConditionMet(condition);
    }

    /// <summary>
    /// A tile id decides first, whatever the type, so a composite must not carry one:
    /// IsTileConditionMet would throw on it. Composites call this method again for each child and
    /// stop as soon as the result is certain; without children, and_composite holds and
    /// or_composite does not. The actor types need an ActorId that has a model.
    /// </summary>
    public bool IsConditionMet(LocationActionConditionDefinition condition) =>
        condition.TileId is { } tileId
            ? IsTileConditionMet(condition, tileId)
            : condition.ConditionType switch
            {
                LocationActionConditionTypeEnum.is_actor_in_area => IsInArea(
                    GetActorModel(condition.ActorId!)!.SessionData.CurrentActiveTileDefinitionId,
                    condition
                ),
                LocationActionConditionTypeEnum.is_drag_with_tags_in_area => IsDragWithTagsInArea(condition),
                LocationActionConditionTypeEnum.and_composite => Definitions
                    .GetAllLocationActionConditionsByCompositeConditionId(condition.Id)
                    .TrueForAll(IsConditionMet),
                LocationActionConditionTypeEnum.or_composite => Definitions
                    .GetAllLocationActionConditionsByCompositeConditionId(condition.Id)
                    .Exists(IsConditionMet),
                LocationActionConditionTypeEnum.is_actor_state_equal => GetActorModel(condition.ActorId!)!.SessionData.State
                    == condition.ActorStateId,
                LocationActionConditionTypeEnum.is_actor_speech_text_index_equal => GetActorModel(
                    condition.ActorId!
                )!.SessionData.SpeechTextIndex == condition.SpeechTextIndex,
                LocationActionConditionTypeEnum.is_quest_completed => _modelContext.QuestsModelReadOnly.IsQuestCompleted(
                    condition.QuestId!
                ),
                LocationActionConditionTypeEnum.is_quest_step_completed =>
                    _modelContext.QuestsModelReadOnly.HasQuestStepObjectivesCompleted(condition.QuestStepId!),
                LocationActionConditionTypeEnum.is_quest_objective_completed => _modelContext.QuestsModelReadOnly.IsQuestObjectiveCompleted(
                    condition.QuestObjectiveId!
                ),
                LocationActionConditionTypeEnum.is_player_material_amount_less_than => AmountOf(condition) < condition.MaterialAmount,
                LocationActionConditionTypeEnum.is_player_material_amount_equal => AmountOf(condition) == condition.MaterialAmount,
                LocationActionConditionTypeEnum.is_player_material_amount_greater_than => AmountOf(condition) > condition.MaterialAmount,
                _ => throw new ArgumentOutOfRangeException(
                    nameof(condition),
                    condition.ConditionType,
                    $"The condition {condition.Id} needs a tile."
                ),
            };

    private bool IsTileConditionMet(LocationActionConditionDefinition condition, TileId tileId)
    {
        // Without a record the answer is no for the negated types as well, such as
        // is_counter_value_not_equal.
        if (SessionData.GetTile(tileId) is not { } tile)
        {
            Log.Error($"Tile not found in location definitions! Invalid condition: id={condition.Id} tileId={tileId}");
            return false;
        }
        switch (condition.ConditionType)
        {
            case LocationActionConditionTypeEnum.lever_enabled_counter_is_equal:
                return condition.Counter == tile.EnabledCounter;
            case LocationActionConditionTypeEnum.lever_disabled_counter_is_equal:
                Log.Error($"Nobody counts how often a lever was disabled: the condition {condition.Id} never holds.");
                return false;
            case LocationActionConditionTypeEnum.is_tile_in_area:
                // A tile that has been moved is judged by the tile it stands on now; one without a
                // stored position by its own id.
                return IsInArea(tile.Position ?? tileId, condition);
            case LocationActionConditionTypeEnum.is_counter_value_equal:
                return tile.Value == condition.Counter;
            case LocationActionConditionTypeEnum.is_counter_value_not_equal:
                return tile.Value != condition.Counter;
            case LocationActionConditionTypeEnum.is_counter_value_greater_than:
                return tile.Value > condition.Counter;
            case LocationActionConditionTypeEnum.is_counter_value_less_than:
                return tile.Value < condition.Counter;
            case LocationActionConditionTypeEnum.is_tile_destroyed:
                return tile.IsDestroyed;
            case LocationActionConditionTypeEnum.is_rotation_equal:
                // Compared as text, and LocationFirstState writes rotations in lower case, so a
                // condition spelled with capitals does not match those.
                return tile.Rotation == condition.RotationRaw;
            case LocationActionConditionTypeEnum.is_combination_lock_unlocked_by:
                return tile.CombinationIndexes.Contains(condition.Combination);
            case LocationActionConditionTypeEnum.is_bool_counter_enabled:
                return tile.IsEnabled;
            case LocationActionConditionTypeEnum.is_bool_counter_disabled:
                return !tile.IsEnabled;
            case LocationActionConditionTypeEnum.is_asset_hidden:
                return tile.IsAssetHidden;
            case LocationActionConditionTypeEnum.is_asset_show:
                return !tile.IsAssetHidden;
            // A type that belongs to IsConditionMet's own list lands here when its condition
            // carries a tile id.
            default:
                throw new ArgumentOutOfRangeException(
                    nameof(condition),
                    condition.ConditionType,
                    $"The condition {condition.Id} takes no tile."
                );
        }
    }

    /// <summary>
    /// The three material types compare strictly: with 5 owned and 5 asked for, only the equal one
    /// holds.
    /// </summary>
    private int AmountOf(LocationActionConditionDefinition condition) =>
        _modelContext.MaterialsModelReadOnly.GetMaterialAmount(condition.MaterialId);

    /// <summary>
    /// Goes by cell, not by id: the position of the given tile leads to the definition at that
    /// cell, and its list of areas decides.
    /// </summary>
    private bool IsInArea(TileId standsOn, LocationActionConditionDefinition condition) =>
        Definitions.GetTile(GetPositionGrid(standsOn)).TriggerAreaIds.Exists(a => a.TriggerAreaId == condition.TargetAreaId);

    /// <summary>
    /// Looks at whatever now shares a cell with a tile of the area, and one match is enough. Tags
    /// must agree in number and order: a, b matches neither b, a nor a alone. Nothing here checks
    /// that the thing found can be dragged.
    /// </summary>
    private bool IsDragWithTagsInArea(LocationActionConditionDefinition condition)
    {
        if (condition.Tags is { Count: > 0 } tags)
            return Definitions
                .GetAllTileIdsForTriggerArea(condition.TargetAreaId!)
                .Exists(member =>
                    GetTileSessionDataOnSameGridPositionAsTile(member.TileId)
                        .Exists(t => DefinitionOf(t)?.Tags?.SequenceEqual(tags) == true)
                );
        Log.Error($"Condition needs tags! condition id={condition.Id}");
        return false;
    }

    /// <summary>
    /// An actor is judged by the actor ids, a tile by the tile ids or tags. A trigger with all
    /// three lists empty lets both through.
    /// </summary>
    public bool CanRunTriggerAreaActions(
        LocationTriggerAreaActionTriggerDefinition trigger,
        LocationActorDefinition? actor,
        LocationTileDefinition? tile
    ) => actor != null ? CanRunTriggerAreaActionsForActor(trigger, actor) : CanRunTriggerAreaActionsForTile(trigger, tile!);

    /// <summary>
    /// Any tile id or tag reserves the trigger for tiles, even when the actor is listed as well.
    /// </summary>
    private static bool CanRunTriggerAreaActionsForActor(
        LocationTriggerAreaActionTriggerDefinition trigger,
        LocationActorDefinition actor
    ) => trigger is { TileIds.Count: 0, Tags.Count: 0 } && (trigger.ActorIds.Count == 0 || trigger.ActorIds.Contains(actor.Id));

    /// <summary>
    /// Any actor id shuts tiles out. Tile ids go before tags: with tile A and tag x listed, a tile
    /// B tagged x is refused. Tags count only when no tile ids are given, and must then match in
    /// the same order.
    /// </summary>
    private static bool CanRunTriggerAreaActionsForTile(LocationTriggerAreaActionTriggerDefinition trigger, LocationTileDefinition tile) =>
        trigger.ActorIds.Count == 0
        && (
            trigger.TileIds.Count > 0
                ? trigger.TileIds.Contains(tile.Id)
                : trigger.Tags.Count == 0 || tile.Tags?.SequenceEqual(trigger.Tags) == true
        );
}
