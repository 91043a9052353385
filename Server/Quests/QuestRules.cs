using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Quests;

/// <summary>Objectives are followed on the device only, so the backend completes those of a step when it hears that the step is done.</summary>
internal static class QuestRules
{
    public static void Add(CommandRules rules)
    {
        rules.Before<QuestAcceptInput>((player, input) => player.Model.Definitions.GetQuestDefinition(input.QuestDefinitionId) is { } quest
            && (quest.RequiredQuestId is not { } required || player.Model.QuestsModelReadOnly.IsQuestCompleted(required)));
        rules.Before<QuestStepCompleteInput>((player, input) => CompleteObjectives(player, input.QuestStepDefinitionId));
    }

    private static bool CompleteObjectives(PlayerSession player, QuestStepId id)
    {
        if (player.Model.QuestsModelReadOnly is not { } quests || quests.GetQuestStep(id) is not { } step || quests.GetQuest(step.GetDefinition()!.QuestId)?.GetActiveQuestStepId() != id) return false;
        var open = step.GetActiveObjectives().ConvertAll(o => o.GetDefinition()!);
        var wanted = open.Where(o => o.Type is QuestObjectiveTypeEnum.give or QuestObjectiveTypeEnum.take)         // what one had to have may be spent by now
            .Select(o => new ItemVO(ItemType.Material, o.RequiredMaterialId, o.RequiredMaterialAmount));
        return player.Model.MaterialsModelReadOnly.HasEnough(new RewardVO([.. wanted])) && open.TrueForAll(o => player.Run(new QuestObjectiveCompleteInput(o.Id)));
    }
}
