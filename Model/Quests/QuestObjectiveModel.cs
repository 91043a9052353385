/*
 * Joins the stored state of an objective to its definition, which is looked up once in the
 * constructor and is null for an unknown id. The commands write to SessionData directly, and the
 * methods here read the same object.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestObjectiveModel
{
    bool IsObjectiveCompleted();
    int GetAmount();
    QuestObjectiveDefinition? GetDefinition();
}

/// <summary>One thing that a step asks.</summary>
public sealed class QuestObjectiveModel : IReadOnlyQuestObjectiveModel
{
    public readonly record struct QuestObjectiveChangedEvent(QuestObjectiveId QuestObjectiveId) : IEvent;

    public readonly record struct QuestObjectiveCompletedEvent(QuestObjectiveId QuestObjectiveId) : IEvent;

    private readonly QuestObjectiveDefinition? _definition;

    internal QuestObjectiveModel(GameDefinitions definitions, QuestObjectiveSessionData sessionData)
    {
        SessionData = sessionData;
        _definition = definitions.GetQuestObjectiveDefinition(sessionData.QuestObjectiveDefinitionId);
    }

    internal QuestObjectiveSessionData SessionData { get; }

    /// <summary>
    /// A stored flag, not a comparison of amounts: with 10 of 10 brought, it stays false until
    /// QuestObjectiveCompleteCommand sets it.
    /// </summary>
    public bool IsObjectiveCompleted() => SessionData.IsCompleted;

    public int GetAmount() => SessionData.Amount;

    public QuestObjectiveDefinition? GetDefinition() => _definition;
}
