/*
 * Joins the saved record of a step with its definition and answers what is left to do in it. The
 * constructor wraps each objective record once, so the record must hold all its objectives before
 * the model is made: one added later would show in GetObjectiveCount but not in the answers taken
 * from _objectives. Commands reach the changeable objectives through GetObjectiveModel, readers
 * get them as read-only interfaces.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestStepModel
{
    QuestStepDefinition? GetDefinition();

    /// <summary>A step that asks nothing is done from the start.</summary>
    bool HasObjectivesCompleted();
    List<IReadOnlyQuestObjectiveModel> GetActiveObjectives();
    IReadOnlyQuestObjectiveModel? GetObjective(QuestObjectiveId id);
    IReadOnlyList<IReadOnlyQuestObjectiveModel> GetAllObjectives();
    int GetObjectiveCount();
    QuestObjectiveId? GetObjectiveIdOnIndex(int index);

    /// <summary>Only talking is left, if anything.</summary>
    bool IsAllNonTalkToObjectiveCompleted();
}

/// <summary>A step of an accepted quest with its objectives.</summary>
public sealed class QuestStepModel : IReadOnlyQuestStepModel
{
    public readonly record struct QuestStepCompletedEvent(QuestStepId QuestStepId) : IEvent;

    private readonly List<QuestObjectiveModel> _objectives;
    /// <summary>
    /// Null when the content no longer has this step; QuestsManager then neither counts gains for
    /// it nor completes it.
    /// </summary>
    private readonly QuestStepDefinition? _definition;

    internal QuestStepModel(GameDefinitions definitions, QuestStepSessionData sessionData)
    {
        SessionData = sessionData;
        _definition = definitions.GetQuestStepDefinition(sessionData.QuestStepDefinitionId);
        _objectives = sessionData.Objectives.ConvertAll(o => new QuestObjectiveModel(definitions, o));
    }

    internal QuestStepSessionData SessionData { get; }

    public QuestStepDefinition? GetDefinition() => _definition;

    public bool HasObjectivesCompleted() => _objectives.TrueForAll(o => o.IsObjectiveCompleted());

    /// <summary>
    /// A new list for each call, so QuestsManager can complete objectives while it walks through
    /// the result.
    /// </summary>
    public List<IReadOnlyQuestObjectiveModel> GetActiveObjectives() => [.. _objectives.Where(o => !o.IsObjectiveCompleted())];

    public IReadOnlyQuestObjectiveModel? GetObjective(QuestObjectiveId id) => GetObjectiveModel(id);

    public IReadOnlyList<IReadOnlyQuestObjectiveModel> GetAllObjectives() => _objectives;

    public int GetObjectiveCount() => SessionData.Objectives.Count;

    public QuestObjectiveId? GetObjectiveIdOnIndex(int index) =>
        index >= 0 && index < GetObjectiveCount() ? SessionData.Objectives[index].QuestObjectiveDefinitionId : null;

    /// <summary>
    /// An open objective without a definition counts as something other than talk. A finished take
    /// beside an open talk gives true, an open take gives false.
    /// </summary>
    public bool IsAllNonTalkToObjectiveCompleted() =>
        _objectives.TrueForAll(o => o.IsObjectiveCompleted() || o.GetDefinition()?.Type == QuestObjectiveTypeEnum.talk);

    internal QuestObjectiveModel? GetObjectiveModel(QuestObjectiveId id) =>
        _objectives.Find(o => o.SessionData.QuestObjectiveDefinitionId == id);
}
