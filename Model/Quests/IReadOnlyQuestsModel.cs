using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

public interface IReadOnlyQuestsModel : IReadOnlyModel
{
    QuestActId? LatestQuestActIdForSpiritSummoning { get; }

    /// <summary>The tutorial and the quest before it are done.</summary>
    bool IsQuestUnlocked(QuestId id);
    bool IsQuestCompleted(QuestId id);
    bool HasQuestStepObjectivesCompleted(QuestStepId id);
    bool IsQuestObjectiveCompleted(QuestObjectiveId id);

    /// <summary>The story has reached that act, or is past it.</summary>
    bool IsQuestActActive(QuestActId id);
    IReadOnlyQuestStepModel? GetQuestStep(QuestStepId id);
    IReadOnlyQuestModel? GetQuest(QuestId id);

    /// <summary>The one that the player follows, or null.</summary>
    IReadOnlyQuestModel? GetActiveQuest();
    IReadOnlyQuestObjectiveModel? GetQuestObjective(QuestObjectiveId id);
    IReadOnlyQuestLineModel? GetQuestLine(QuestLineId id);
    IReadOnlyQuestActModel GetAct();

    /// <summary>The steps that the accepted quests are at.</summary>
    IReadOnlyList<IReadOnlyQuestStepModel> GetActiveSteps(bool forceRefresh);

    /// <summary>Talking to that actor is all that is left of a step.</summary>
    bool IsQuestBubbleShown(ActorId actorId);
    List<IReadOnlyQuestModel> GetUnfinishedQuests();
    List<QuestId> GetFinishedQuestIds();
    List<IReadOnlyQuestModel> GetFinishedButNotClaimedQuests();
    List<QuestId> GetAllAvailableQuestIds();
    bool IsQuestAvailableToPlay(QuestId id);
    bool IsQuestStepCompleted(QuestStepId id);
}
