/*
 * Carries a finished step through its quest, the quest line and the quests that waited for it.
 * QuestsManager sends the input once the step's objectives are done. Execute lets Advance move the
 * quest on, rebuilds the active steps, tells the listeners, and hands over to QuestCompleted if
 * the quest then counts as completed. An unknown step, or one whose quest has no model, returns
 * null before anything has changed.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>All objectives of a step are done: the quest goes on to the first step with something left, or is completed.</summary>
public sealed record QuestStepCompleteInput(QuestStepId QuestStepDefinitionId) : ICommandInputData;

[Command("QuestStep:Complete")]
internal sealed class QuestStepCompleteCommand : CommandBase<GameModelContext, QuestStepCompleteInput>
{
    protected override ICommandOutputData? Execute(QuestStepCompleteInput data)
    {
        var quests = Context.QuestsModel;
        if (
            quests.GetQuestStepModel(data.QuestStepDefinitionId)?.GetDefinition() is not { } step
            || quests.GetQuestModel(step.QuestId) is not { } quest
        )
            return null;

        Advance(quest);
        // GetActiveSteps serves a stored list that depends on the active step and on
        // CompletedQuestSteps, so it is rebuilt after Advance and before any listener can ask for
        // it.
        quests.RefreshActiveSteps();
        Context.EventAggregator.Trigger(new QuestStepModel.QuestStepCompletedEvent(step.Id));
        if (quest.IsCompleted())
            QuestCompleted(step.QuestId, quest);
        Context.EventAggregator.Trigger(new QuestsManager.LookAgainEvent());
        return CommandOutput.Ok;
    }

    private void Advance(QuestModel quest)
    {
        // Each step before the first open one is marked completed, also one that asks nothing.
        // With A done, B empty and C open, A and B are added and C becomes active; with none open,
        // the active step stays as it was.
        foreach (var step in Context.Definitions.GetQuestStepDefinitionsByQuestId(quest.SessionData.QuestDefinitionId))
        {
            if (Context.QuestsModel.GetQuestStepModel(step.Id) is { } model && !model.HasObjectivesCompleted())
            {
                quest.SessionData.ActiveQuestStepDefinitionId = step.Id;
                return;
            }
            if (!quest.SessionData.CompletedQuestSteps.Contains(step.Id))
                quest.SessionData.CompletedQuestSteps.Add(step.Id);
        }
    }

    private void QuestCompleted(QuestId id, QuestModel quest)
    {
        var line = quest.GetDefinition() is { } definition ? Context.QuestsModel.GetQuestLineModel(definition.QuestLineId) : null;
        quest.SessionData.IsCompleted = true;
        if (line?.SessionData.CompletedQuests.Contains(id) == false)
            line.SessionData.CompletedQuests.Add(id);

        if (Context.PetModel.IsActive && Context.PetModel.Level < Context.PetModel.EarnedLevel)
            Context.PetModel.IncrementLevel();
        Context.EventAggregator.Trigger(new QuestModel.QuestCompletedEvent(id));
        Context.Analytics.SendQuestComplete($"{id.Id}");
        if (line?.IsCompleted() == true)
        {
            line.SessionData.IsCompleted = true;
            Context.EventAggregator.Trigger(new QuestLineModel.QuestlineCompletedEvent(line.SessionData.QuestLineDefinitionId));
        }
        // BeginQuestOf refuses a quest whose RequiredQuestId is not completed, so this has to
        // follow the marks set above.
        BeginWhatWaited(id);
    }

    /// <summary>Whoever walked on before the quest was done finds the next one begun.</summary>
    private void BeginWhatWaited(QuestId done)
    {
        foreach (var visited in Context.VisitedLocationsModel.Data.Locations)
            if (
                Context.Definitions.GetQuestIdByLocationId(visited.LocationDefinitionId) is { } next
                && Context.Definitions.GetQuestDefinition(next)?.RequiredQuestId == done
            )
                Context.QuestsModel.BeginQuestOf(visited.LocationDefinitionId);
    }
}
