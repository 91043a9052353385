/*
 * Keeps one model for each quest line, quest and step record, and answers questions by joining
 * these with the definitions, materials and tutorial. Readers get read-only interfaces, while
 * commands use the internal getters and change the records behind the models. The active steps are
 * stored apart from the records, so whoever changes a quest's active step or its completed steps
 * must call RefreshActiveSteps afterwards. Definitions may lack an id that a record still names,
 * hence the many answers of null or false.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>
/// The player's story: acts hold quest lines, these quests, these steps, and steps objectives. Each record that the player has is
/// wrapped in a small model that knows its row. A quest is accepted with all its steps at once; the act only ever moves forward.
/// </summary>
/// <remarks>How records come to be stands in the other file of this class.</remarks>
[Model("quest")]
public sealed partial class QuestsModel : ModelBase<QuestsSessionData>, IReadOnlyQuestsModel
{
    public readonly record struct QuestActiveChangedEvent(QuestId QuestId) : IEvent;

    /// <summary>
    /// The order is that in which the models were added. Init relies on it for the quests when it
    /// follows the last open one.
    /// </summary>
    private readonly OrderedDictionary<QuestLineId, QuestLineModel> _questLines = [];
    private readonly OrderedDictionary<QuestId, QuestModel> _quests = [];
    private readonly OrderedDictionary<QuestStepId, QuestStepModel> _questSteps = [];
    /// <summary>
    /// Set by Init, so nothing that asks about acts may run before it.
    /// </summary>
    private QuestActModel _act = null!;
    private QuestId? _activeQuestDefinitionId;
    /// <summary>
    /// Each refresh puts a new list here and leaves the old one unchanged. QuestsManager depends on
    /// that: it completes steps, which refreshes, while still walking through the list it was
    /// given.
    /// </summary>
    private List<QuestStepModel> _activeSteps = [];

    internal GameDefinitions Definitions => Context.Definitions;

    public QuestActId? LatestQuestActIdForSpiritSummoning { get; private set; }

    // ---- quests

    public IReadOnlyQuestModel? GetQuest(QuestId id) => GetQuestModel(id);

    public IReadOnlyQuestLineModel? GetQuestLine(QuestLineId id) => GetQuestLineModel(id);

    public IReadOnlyQuestActModel GetAct() => _act;

    public IReadOnlyQuestModel? GetActiveQuest() => _activeQuestDefinitionId == null ? null : GetQuestModel(_activeQuestDefinitionId);

    /// <summary>
    /// True for the current act and those ordered before it: in the third act, the first to third
    /// are active and the fourth is not.
    /// </summary>
    public bool IsQuestActActive(QuestActId id) => _act.Id.CompareTo(id) >= 0;

    public List<IReadOnlyQuestModel> GetUnfinishedQuests() => [.. _quests.Values.Where(q => !q.IsCompleted())];

    public List<QuestId> GetFinishedQuestIds() =>
        [.. _quests.Values.Where(q => q.IsCompleted()).Select(q => q.SessionData.QuestDefinitionId)];

    public List<IReadOnlyQuestModel> GetFinishedButNotClaimedQuests() =>
        [.. _quests.Values.Where(q => q.IsCompleted() && !q.SessionData.IsClaimed)];

    public List<QuestId> GetAllAvailableQuestIds() =>
        [.. Definitions.GetQuestDefinitions().Where(IsQuestAvailableToPlay).Select(q => q.Id)];

    /// <summary>
    /// A quest that requires no other is held back by the tutorial alone.
    /// </summary>
    public bool IsQuestUnlocked(QuestId id) =>
        Context.TutorialModelReadOnly.AreTutorialStepsCompletedForQuestId(id)
        && (Definitions.GetQuestDefinition(id)?.RequiredQuestId is not { } required || IsQuestCompleted(required));

    public bool IsQuestCompleted(QuestId id)
    {
        // The line is asked first, so a quest in a completed line counts as completed even if it
        // has no model of its own.
        if (
            Definitions.GetQuestDefinition(id) is { } definition
            && _questLines.TryGetValue(definition.QuestLineId, out var line)
            && (line.SessionData.CompletedQuests.Contains(id) || line.IsCompleted())
        )
            return true;
        return GetQuestModel(id)?.IsCompleted() ?? false;
    }

    public bool IsQuestAvailableToPlay(QuestId id) =>
        Definitions.GetQuestDefinition(id) is { } definition && IsQuestAvailableToPlay(definition);

    private bool IsQuestAvailableToPlay(QuestDefinition definition)
    {
        if (!definition.IsQuestVisible() || !Definitions.HasFameFor(definition.Id, Context.MaterialsModelReadOnly))
            return false;
        // An accepted quest can be played until it is completed. One not yet accepted needs a
        // completed RequiredQuestId; if it names none, it is not available before it has been
        // accepted.
        if (GetQuestModel(definition.Id) is { } own)
            return !own.IsCompleted();
        return definition.RequiredQuestId is { } required && GetQuestModel(required)?.IsCompleted() == true;
    }

    // ---- steps and objectives

    public IReadOnlyQuestStepModel? GetQuestStep(QuestStepId id) => GetQuestStepModel(id);

    public bool HasQuestStepObjectivesCompleted(QuestStepId id) => GetQuestStepModel(id)?.HasObjectivesCompleted() ?? false;

    public bool IsQuestObjectiveCompleted(QuestObjectiveId id) =>
        _questSteps.Values.Any(s => s.GetObjectiveModel(id)?.IsObjectiveCompleted() == true);

    /// <summary>
    /// Finished objectives are not enough: the step must stand in the quest's CompletedQuestSteps,
    /// which QuestStepCompleteCommand fills.
    /// </summary>
    public bool IsQuestStepCompleted(QuestStepId id) =>
        Definitions.GetQuestStepDefinition(id) is { } step
        && GetQuestModel(step.QuestId)?.SessionData.CompletedQuestSteps.Contains(id) == true;

    /// <summary>
    /// Goes by the definition straight to the one step that owns the objective, so an objective
    /// without a definition gives null even if its record exists.
    /// </summary>
    public IReadOnlyQuestObjectiveModel? GetQuestObjective(QuestObjectiveId id) =>
        Definitions.GetQuestObjectiveDefinition(id) is { } objective ? GetQuestStepModel(objective.QuestStepId)?.GetObjective(id) : null;

    public IReadOnlyList<IReadOnlyQuestStepModel> GetActiveSteps(bool forceRefresh)
    {
        // An empty list is taken for one not built yet, so while no step is active each call
        // builds it again.
        if (forceRefresh || _activeSteps.Count == 0)
            RefreshActiveSteps();
        return _activeSteps;
    }

    public bool IsQuestBubbleShown(ActorId actorId) =>
        GetActiveSteps(false)
            .Any(s =>
                s.IsAllNonTalkToObjectiveCompleted()
                && s.GetActiveObjectives()
                    .Exists(o => o.GetDefinition() is { Type: QuestObjectiveTypeEnum.talk } talk && talk.ActorIds.Contains(actorId))
            );

    // ---- for commands

    internal QuestLineModel? GetQuestLineModel(QuestLineId id) => _questLines.GetValueOrDefault(id);

    internal QuestModel? GetQuestModel(QuestId id) => _quests.GetValueOrDefault(id);

    internal QuestStepModel? GetQuestStepModel(QuestStepId id) => _questSteps.GetValueOrDefault(id);

    internal QuestObjectiveModel? GetQuestObjectiveModel(QuestObjectiveId id) =>
        _questSteps.Values.Select(s => s.GetObjectiveModel(id)).FirstOrDefault(o => o != null);

    internal void SetActiveQuest(QuestId id) => _activeQuestDefinitionId = id;

    /// <summary>
    /// Moves forward only: an id ordered before the stored one, or equal to it, changes nothing.
    /// </summary>
    internal void SetLatestQuestActIdForSpiritSummoning(QuestActId id)
    {
        if (LatestQuestActIdForSpiritSummoning == null || LatestQuestActIdForSpiritSummoning.CompareTo(id) < 0)
            LatestQuestActIdForSpiritSummoning = id;
    }

    /// <summary>
    /// Takes at most one step from each quest. A step whose objectives are all done stays in until
    /// it is recorded as completed, since QuestsManager looks here for steps to complete; after
    /// that it drops out, as the last step of a finished quest does.
    /// </summary>
    internal void RefreshActiveSteps() =>
        _activeSteps = [
            .. _quests
                .Values.Select(q => q.GetActiveQuestStepId())
                .OfType<QuestStepId>()
                .Select(GetQuestStepModel)
                .OfType<QuestStepModel>()
                .Where(s => !s.HasObjectivesCompleted() || !IsQuestStepCompleted(s.SessionData.QuestStepDefinitionId)),
        ];
}
