/*
 * Holds the quest progress as plain records, which QuestsModel wraps in models and commands change
 * through those. The records refer to each other and to the content by id alone, so an id may
 * outlive its definition, and Init of QuestsModel sorts that out on loading. The lists do not
 * prevent duplicates: whoever adds a record asks the matching IsExist method first.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>How far the player's story is. Every record is found by its identifier.</summary>
public sealed class QuestsSessionData
{
    /// <summary>
    /// The order matters: on loading, the last line decides the latest act for spirit summoning.
    /// </summary>
    public List<QuestLineSessionData> QuestLines { get; internal set; } = [];
    public List<QuestSessionData> Quests { get; internal set; } = [];
    public List<QuestStepSessionData> QuestSteps { get; internal set; } = [];
    public QuestActSessionData QuestActData { get; internal set; } = new();

    internal bool IsExistQuestline(QuestLineId id) => QuestLines.Exists(l => l.QuestLineDefinitionId == id);

    internal bool IsExistQuest(QuestId id) => Quests.Exists(q => q.QuestDefinitionId == id);

    internal bool IsExistQuestStep(QuestStepId id) => QuestSteps.Exists(s => s.QuestStepDefinitionId == id);
}

public sealed class QuestActSessionData
{
    public QuestActId QuestActDefinitionId { get; internal set; } = QuestActModel.FirstAct;
}

public sealed class QuestLineSessionData
{
    public QuestLineId QuestLineDefinitionId { get; internal set; } = null!;
    /// <summary>
    /// Init makes missing quest records anew from these ids, as finished ones.
    /// </summary>
    public List<QuestId> CompletedQuests { get; internal set; } = [];
    public bool IsCompleted { get; internal set; }
}

public sealed class QuestSessionData
{
    public QuestId QuestDefinitionId { get; internal set; } = null!;
    public List<QuestStepId> CompletedQuestSteps { get; internal set; } = [];
    /// <summary>
    /// Still names a step when the quest is completed, because Advance leaves it unchanged if no
    /// step is open.
    /// </summary>
    public QuestStepId? ActiveQuestStepDefinitionId { get; internal set; }
    public bool IsCompleted { get; internal set; }

    /// <summary>Its reward has been taken.</summary>
    public bool IsClaimed { get; internal set; }
}

public sealed class QuestStepSessionData
{
    public QuestStepId QuestStepDefinitionId { get; internal set; } = null!;
    public List<QuestObjectiveSessionData> Objectives { get; internal set; } = [];

    internal bool IsExistQuestObjective(QuestObjectiveId id) => Objectives.Exists(o => o.QuestObjectiveDefinitionId == id);
}

public sealed class QuestObjectiveSessionData
{
    public QuestObjectiveId QuestObjectiveDefinitionId { get; internal set; } = null!;
    public bool IsCompleted { get; internal set; }
    /// <summary>
    /// Counted for take objectives, up to the required amount; for other types it stays 0.
    /// </summary>
    public int Amount { get; internal set; }
}
