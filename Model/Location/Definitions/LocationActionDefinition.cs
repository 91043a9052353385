/*
 * Maps two tables of a location's script: the actions, and the conditions that must hold before
 * they run. Columns are held as raw text and numbers; typed properties turn them into ids, lists
 * and enums when asked, and mostly keep the result. The raw columns therefore have to be filled
 * before a typed property is read, as a later change would not reach a value that is kept. An
 * action points to its condition by ConditionId, and to other actions through action_ids, which
 * Actions reads together with delays and sequence.
 */
using System.Text.Json;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>One thing that the script of a location does, and what it does it to.</summary>
[Table("location_action", InLocation = true)]
public sealed class LocationActionDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string Id { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    /// <summary>0: none.</summary>
    [Column("condition_id", Refers = typeof(LocationActionConditionDefinition))]
    public int ConditionId { get; internal set; }

    /// <summary>
    /// This, not TypeRaw, says what the action does: IsSkippable looks the scripted action up by
    /// it, and null becomes an empty name.
    /// </summary>
    [Column("name")]
    public string? NameString { get; internal set; }

    [Column("is_enabled")]
    public bool IsEnabled { get; internal set; }

    /// <summary>0: as often as it is asked for.</summary>
    [Column("action_run_count")]
    public int ActionRunCount { get; internal set; }

    [Column("type")]
    public string? TypeRaw { get; internal set; }

    /// <summary>
    /// When this is set, TileIds holds just this tile and tile_ids is not read: with tile_id a and
    /// tile_ids b and c, the result is a alone.
    /// </summary>
    [Column("tile_id", Refers = typeof(LocationTileDefinition))]
    public string? TileIdRaw { get; internal set; }

    [Column("tile_ids")]
    public string? TileIdsRaw { get; internal set; }

    [Column("actor_id")]
    public string? ActorIdRaw { get; internal set; }

    [Column("destination_tile_id")]
    public string? DestinationTileIdRaw { get; internal set; }

    [Column("decoration_states", Refers = typeof(LocationDecorationStateDefinition))]
    public string? DecorationStatesRaw { get; internal set; }

    [Column("actor_state_id")]
    public string? ActorStateIdRaw { get; internal set; }

    [Column("action_id", Refers = typeof(LocationActionDefinition))]
    public string? ActionIdRaw { get; internal set; }

    /// <summary>
    /// A JSON array. Null or empty gives an Actions without entries, and delays and sequence are
    /// then not looked at.
    /// </summary>
    [Column("action_ids", Refers = typeof(LocationActionDefinition))]
    public string? ActionIdsRaw { get; internal set; }

    /// <summary>
    /// Null goes to the parser as an empty array, and delays are then not required; any text that
    /// is not empty makes them required.
    /// </summary>
    [Column("delays")]
    public string? DelaysRaw { get; internal set; }

    [Column("sequence")]
    public string? SequenceRaw { get; internal set; }

    [Column("height")]
    public int Height { get; internal set; }

    [Column("value")]
    public int Value { get; internal set; }

    /// <summary>
    /// JSON whose shape the caller of GetPayload chooses. Null or empty gives null, not an error.
    /// </summary>
    [Column("payload")]
    public string? PayloadRaw { get; internal set; }

    [Column("rotation")]
    public string? RotationRaw { get; internal set; }

    [Column("rotation_direction")]
    public string? RotationDirectionRaw { get; internal set; }

    [Column("rotation_steps")]
    public int RotationSteps { get; internal set; }

    [Column("actor_destination_tile_id")]
    public string? ActorDestinationTileIdRaw { get; internal set; }

    /// <summary>
    /// Null or empty makes States null, while DecorationStates falls back to an empty list.
    /// </summary>
    [Column("states", Holds = typeof(List<LinearBlockerAndLadderStateData>))]
    public string? StatesRaw { get; internal set; }

    [Column("is_static")]
    public bool IsStatic { get; internal set; }

    /// <summary>
    /// Tells a handler that was looked up and not found from one that was not looked up yet;
    /// _handler is null in both cases.
    /// </summary>
    private bool _handlerKnown;
    private ActorId? _handler;

    public LocationId LocationId => field ??= new(LocationIdRaw);

    /// <summary>What it does, as <see cref="Actions.ScriptedActions"/> knows it.</summary>
    public string Name => NameString ?? "";

    /// <summary>One tile wins over a list.</summary>
    public List<TileId>? TileIds =>
        field ??= TileIdRaw != null ? [new(TileIdRaw)] : DefinitionUtils.ParseStringIdsFromJsonArray<TileId>(TileIdsRaw);
    /// <summary>
    /// A parse that gives null becomes an empty list, so IsSkippable can count without a check. The
    /// list is kept and handed out as it is, so whoever changes it changes it for all readers.
    /// </summary>
    public List<string> DecorationStates => field ??= DefinitionUtils.ParseStringsFromJsonArray(DecorationStatesRaw) ?? [];
    public ActorId? ActorId => field ??= ActorIdRaw == null ? null : new(ActorIdRaw);
    public TileId? DestinationTileId => field ??= DestinationTileIdRaw == null ? null : new(DestinationTileIdRaw);
    public ActorStateId? ActorStateId => field ??= ActorStateIdRaw == null ? null : new(ActorStateIdRaw);
    public TileId? ActorDestinationTileId => field ??= ActorDestinationTileIdRaw == null ? null : new(ActorDestinationTileIdRaw);
    /// <summary>
    /// Not kept: both rotations are converted from their text at every read.
    /// </summary>
    public RotationSideEnum Rotation => RotationRaw.ToRotationSideEnum();
    public RotationSideEnum RotationDirection => RotationDirectionRaw.ToRotationSideEnum();
    public List<LinearBlockerAndLadderStateData>? States =>
        field ??= string.IsNullOrEmpty(StatesRaw) ? null : DefinitionUtils.ParseJsonArray<LinearBlockerAndLadderStateData>(StatesRaw);

    /// <summary>Those that it calls, or switches on and off.</summary>
    public LocationActionsData Actions =>
        field ??= string.IsNullOrEmpty(ActionIdsRaw)
            ? new([], [], default)
            : LocationActionsData.CreateFromJsonArray(
                ActionIdsRaw,
                DelaysRaw ?? "[]",
                SequenceRaw,
                delays_required: !string.IsNullOrEmpty(DelaysRaw)
            );

    /// <summary>A new record at every call.</summary>
    public T? GetPayload<T>()
        where T : class => string.IsNullOrEmpty(PayloadRaw) ? null : Json.Read<T>(PayloadRaw);

    /// <summary>Who is seen working a lever or a button when a script does it.</summary>
    public ActorId? GetActorThatHandlesThisAction()
    {
        if (_handlerKnown || string.IsNullOrEmpty(PayloadRaw))
            return _handler;
        // Set before the parse, so that a broken payload is parsed and logged once; later calls
        // return null straight away.
        _handlerKnown = true;
        try
        {
            return _handler = GetPayload<ActionHandleableByOtherActorPayload>()?.ActorId;
        }
        catch (JsonException e)
        {
            Log.Error($"The payload of the action {Id} cannot be read: {e.Message}");
        }
        // Reached only after a JsonException; other exceptions go on to the caller.
        return null;
    }

    /// <summary>Nobody waits for it when the location is left.</summary>
    public bool IsSkippable() =>
        DecorationStates.Count > 0 || Quarrymoor.Model.Actions.ScriptedActions.Get(Name)?.Declared.IsSkippable == true;
}

/// <summary>What must hold before an action runs. Composites have the conditions that name them as their parts.</summary>
[Table("location_action_condition", InLocation = true)]
public sealed class LocationActionConditionDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    /// <summary>0 at the top.</summary>
    [Column("composite_condition_id")]
    public int CompositeConditionId { get; internal set; }

    /// <summary>
    /// The column is called name, but it holds the condition's type, spelled as a member of
    /// LocationActionConditionTypeEnum.
    /// </summary>
    [Column("name")]
    public string? ConditionTypeRaw { get; internal set; }

    [Column("tile_id")]
    public string? TileIdRaw { get; internal set; }

    [Column("actor_id")]
    public string? ActorIdRaw { get; internal set; }

    [Column("actor_state_id")]
    public string? ActorStateIdRaw { get; internal set; }

    [Column("speech_text_index")]
    public int SpeechTextIndex { get; internal set; }

    [Column("counter")]
    public int Counter { get; internal set; }

    [Column("target_tile_id")]
    public string? TargetTileIdRaw { get; internal set; }

    [Column("target_area_id")]
    public string? TargetAreaIdRaw { get; internal set; }

    [Column("tags")]
    public string? TagsRaw { get; internal set; }

    /// <summary>
    /// 0 means none, here and for the step and the objective: 0 gives a null QuestId, 7 gives an id
    /// made from 7.
    /// </summary>
    [Column("quest_id")]
    public int QuestIdRaw { get; internal set; }

    [Column("quest_step_id")]
    public int QuestStepIdRaw { get; internal set; }

    [Column("quest_objective_id")]
    public int QuestObjectiveIdRaw { get; internal set; }

    [Column("material_id", Refers = typeof(MaterialDefinition))]
    public int MaterialId { get; internal set; }

    [Column("material_amount")]
    public int MaterialAmount { get; internal set; }

    [Column("rotation")]
    public string? RotationRaw { get; internal set; }

    [Column("combination")]
    public int Combination { get; internal set; }

    private LocationActionConditionTypeEnum? _conditionType;

    /// <summary>
    /// Parsed once, at the first read, and with no fallback value passed, unlike an actor's Type.
    /// </summary>
    public LocationActionConditionTypeEnum ConditionType =>
        _conditionType ??= DefinitionUtils.ParseEnum<LocationActionConditionTypeEnum>(ConditionTypeRaw);
    /// <summary>
    /// Only a null column gives null; any other text is wrapped as it is, with no check here that
    /// such a tile exists.
    /// </summary>
    public TileId? TileId => field ??= TileIdRaw == null ? null : new(TileIdRaw);
    public ActorId? ActorId => field ??= ActorIdRaw == null ? null : new(ActorIdRaw);
    public ActorStateId? ActorStateId => field ??= ActorStateIdRaw == null ? null : new(ActorStateIdRaw);
    public TileId? TargetTileId => field ??= TargetTileIdRaw == null ? null : new(TargetTileIdRaw);
    public TriggerAreaId? TargetAreaId => field ??= TargetAreaIdRaw == null ? null : new(TargetAreaIdRaw);
    /// <summary>
    /// Null when the parser gives null; unlike DecorationStates, no empty list takes its place.
    /// </summary>
    public List<string>? Tags => field ??= DefinitionUtils.ParseStringsFromJsonArray(TagsRaw);
    public QuestId? QuestId => field ??= QuestIdRaw == 0 ? null : new(QuestIdRaw);
    public QuestStepId? QuestStepId => field ??= QuestStepIdRaw == 0 ? null : new(QuestStepIdRaw);
    public QuestObjectiveId? QuestObjectiveId => field ??= QuestObjectiveIdRaw == 0 ? null : new(QuestObjectiveIdRaw);
}
