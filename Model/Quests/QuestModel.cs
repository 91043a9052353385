/*
 * Joins the stored state of an accepted quest to its definition, and asks QuestsModel about its
 * steps.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestModel
{
    bool IsCompleted();
    QuestDefinition? GetDefinition();
    QuestStepId? GetActiveQuestStepId();
}

/// <summary>A quest that the player has accepted.</summary>
public sealed class QuestModel : IReadOnlyQuestModel
{
    public readonly record struct QuestCompletedEvent(QuestId QuestId) : IEvent;

    private readonly QuestsModel _quests;
    private readonly QuestDefinition? _definition;

    internal QuestModel(QuestsModel quests, QuestSessionData sessionData)
    {
        _quests = quests;
        SessionData = sessionData;
        _definition = quests.Definitions.GetQuestDefinition(sessionData.QuestDefinitionId);
    }

    internal QuestSessionData SessionData { get; }

    public QuestDefinition? GetDefinition() => _definition;

    /// <summary>
    /// Read from the stored state, not worked out from the objectives.
    /// </summary>
    public QuestStepId? GetActiveQuestStepId() => SessionData.ActiveQuestStepDefinitionId;

    /// <summary>
    /// The stored flag decides if set. Otherwise the objectives of all steps defined for the quest
    /// must be completed, wherever the active step is: with two of three steps done, the quest is
    /// open. A quest without defined steps counts as completed, since TrueForAll is true for an
    /// empty list. The flag itself is not set here.
    /// </summary>
    public bool IsCompleted() =>
        SessionData.IsCompleted
        || _quests
            .Definitions.GetQuestStepDefinitionsByQuestId(SessionData.QuestDefinitionId)
            .TrueForAll(s => _quests.HasQuestStepObjectivesCompleted(s.Id));
}
