/*
 * Joins the stored state of a quest line to its definition, and judges through QuestsModel whether
 * the line is done.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestLineModel
{
    QuestLineDefinition? GetDefinition();
    bool IsCompleted();
}

/// <summary>A quest line that the player has entered.</summary>
public sealed class QuestLineModel : IReadOnlyQuestLineModel
{
    public readonly record struct QuestlineCompletedEvent(QuestLineId QuestLineId) : IEvent;

    private readonly QuestsModel _quests;
    /// <summary>
    /// Looked up once, in the constructor; null if the definitions do not know the id.
    /// </summary>
    private readonly QuestLineDefinition? _definition;

    internal QuestLineModel(QuestsModel quests, QuestLineSessionData sessionData)
    {
        _quests = quests;
        SessionData = sessionData;
        _definition = quests.Definitions.GetQuestLineDefinition(sessionData.QuestLineDefinitionId);
    }

    internal QuestLineSessionData SessionData { get; }

    public QuestLineDefinition? GetDefinition() => _definition;

    /// <summary>
    /// The stored flag decides if set. Otherwise every quest defined for the line must be accepted
    /// and completed: GetQuestModel gives null for one not accepted, and null == true is false.
    /// With three quests, two completed and one not accepted, the line is open. The result is not
    /// written back.
    /// </summary>
    public bool IsCompleted() =>
        SessionData.IsCompleted
        || _quests
            .Definitions.GetQuestDefinitionByQuestLineId(SessionData.QuestLineDefinitionId)
            .TrueForAll(q => _quests.GetQuestModel(q.Id)?.IsCompleted() == true);
}
