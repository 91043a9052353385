/*
 * Records progress on quest objectives in two ways: one command sets the amount brought so far,
 * the other completes the objective. Both find the objective through Context.QuestsModel, write to
 * its SessionData and return null if the player does not have it. Setting an amount never
 * completes an objective; that takes the second command, which also removes the material and
 * raises the event.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>How much of a material the player has brought so far: the new amount, not what is added.</summary>
public sealed record QuestObjectiveSetAmountInput(QuestObjectiveId QuestObjectiveDefinitionId, int Amount) : ICommandInputData;

[Command("Client:QuestObjectiveSetAmountInput")]
internal sealed class QuestObjectiveAddAmountCommand : CommandBase<GameModelContext, QuestObjectiveSetAmountInput>
{
    protected override ICommandOutputData? Execute(QuestObjectiveSetAmountInput data)
    {
        if (Context.QuestsModel.GetQuestObjectiveModel(data.QuestObjectiveDefinitionId) is not { } objective)
            return null;
        // Replaces the old amount: 3 and then 5 leaves 5, not 8, and sending 5 twice changes
        // nothing more. No event is raised.
        objective.SessionData.Amount = data.Amount;
        return CommandOutput.Ok;
    }
}

/// <summary>An objective is fulfilled; what is to be given or taken goes.</summary>
public sealed record QuestObjectiveCompleteInput(QuestObjectiveId QuestObjectiveDefinitionId) : ICommandInputData;

[Command("Client:QuestObjectiveComplete")]
internal sealed class QuestObjectiveCompleteCommand : CommandBase<GameModelContext, QuestObjectiveCompleteInput>
{
    protected override ICommandOutputData? Execute(QuestObjectiveCompleteInput data)
    {
        var id = data.QuestObjectiveDefinitionId;
        // An objective that is completed already is refused here, so a repeated request does not
        // take the material again.
        if (
            Context.QuestsModel.GetQuestObjectiveModel(id) is not { } objective
            || objective.IsObjectiveCompleted()
            || objective.GetDefinition() is not { } definition
        )
            return null;

        if (definition.Type is QuestObjectiveTypeEnum.take or QuestObjectiveTypeEnum.give)
        {
            // Tested before anything is removed or marked: with 10 required and 9 in stock, the
            // command returns null and the 9 stay. Objectives of other types skip this block and
            // cost nothing.
            if (!Context.MaterialsModel.HasEnough(new MaterialVO(definition.RequiredMaterialId, definition.RequiredMaterialAmount)))
                return null;
            Context.MaterialsModel.RemoveMaterial(
                definition.RequiredMaterialId,
                definition.RequiredMaterialAmount,
                MaterialsSourceTypeEnum.QUEST
            );
        }
        objective.SessionData.IsCompleted = true;
        // A take objective shows its full amount from now on, whatever was set before; other types
        // keep theirs.
        if (definition.Type == QuestObjectiveTypeEnum.take)
            objective.SessionData.Amount = definition.RequiredMaterialAmount;
        // Raised after the flag and the amount are written, so listeners already find the
        // objective completed.
        Context.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveCompletedEvent(id));
        return CommandOutput.Ok;
    }
}
