using Quarrymoor.Model;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Quests;

/// <summary>
/// The backend counts for the objectives itself, with the same <see cref="QuestsManager"/> as the game, so it knows what is done.
/// </summary>
internal static class QuestRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<QuestAcceptInput>(
            static (player, input) =>
                player.Model.Definitions.GetQuestDefinition(input.QuestDefinitionId) is { } quest
                && (
                    player.IsDeveloper
                    || quest.RequiredQuestId is not { } required
                    || player.Model.QuestsModelReadOnly.IsQuestCompleted(required)
                )
        );
        rules.Before<QuestStepCompleteInput>(static (player, input) => IsDone(player.Model, input.QuestStepDefinitionId));
    }

    /// <summary>Steps are completed in their order, each once, and only when everything has been done that they ask.</summary>
    public static bool IsDone(IGameModelContext model, QuestStepId id) =>
        model.QuestsModelReadOnly is var quests
        && quests.GetQuestStep(id) is { } step
        && step.HasObjectivesCompleted()
        && !quests.IsQuestStepCompleted(id)
        && quests.GetQuest(step.GetDefinition()!.QuestId)?.GetActiveQuestStepId() == id;
}
