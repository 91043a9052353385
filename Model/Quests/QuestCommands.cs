/*
 * Hands requests about the story to Context.QuestsModel: accepting a quest, following one, noting
 * an act, and the tester's reset. The handlers answer CommandOutput.Ok whatever the model made of
 * the request. Two of them raise an event themselves, after the model call, so that listeners find
 * the new state.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>Begins a quest with all its steps. One that the player has already stays as it is.</summary>
public sealed record QuestAcceptInput(QuestId QuestDefinitionId) : ICommandInputData;

[Command("Quest:Accept")]
internal sealed class QuestAcceptCommand : CommandBase<GameModelContext, QuestAcceptInput>
{
    protected override ICommandOutputData Execute(QuestAcceptInput data)
    {
        // Ok does not mean that a quest was added: one that the player has already gives the same
        // answer.
        Context.QuestsModel.Accept(data.QuestDefinitionId);
        return CommandOutput.Ok;
    }
}

/// <summary>The quest that the screen follows from now on.</summary>
public sealed record QuestSetActiveInput(QuestId QuestId) : ICommandInputData;

[Command("Client:QuestSetActiveCommand")]
internal sealed class QuestSetActiveCommand : CommandBase<GameModelContext, QuestSetActiveInput>
{
    protected override ICommandOutputData Execute(QuestSetActiveInput data)
    {
        Context.QuestsModel.SetActiveQuest(data.QuestId);
        // Must follow SetActiveQuest, or a listener that asks for the active quest would still get
        // the previous one. It is raised even if the same quest was followed before.
        Context.EventAggregator.Trigger(new QuestsModel.QuestActiveChangedEvent(data.QuestId));
        return CommandOutput.Ok;
    }
}

public sealed record SetLatestQuestActIdForSpiritSummoningInput(QuestActId ActId) : ICommandInputData;

[Command("Client:SetLatestQuestActIdForSpiritSummoningCommand")]
internal sealed class SetLatestQuestActIdForSpiritSummoningCommand
    : CommandBase<GameModelContext, SetLatestQuestActIdForSpiritSummoningInput>
{
    protected override ICommandOutputData Execute(SetLatestQuestActIdForSpiritSummoningInput data)
    {
        // Nothing is announced from here; whoever needs the act asks the quests model.
        Context.QuestsModel.SetLatestQuestActIdForSpiritSummoning(data.ActId);
        return CommandOutput.Ok;
    }
}

/// <summary>Forgets the whole story: a tester's tool.</summary>
public sealed record DEBUG_QuestsResetModelInput : ICommandInputData;

[Command("Quest:ResetModel")]
internal sealed class DEBUG_QuestsResetModelCommand : CommandBase<GameModelContext, DEBUG_QuestsResetModelInput>
{
    protected override ICommandOutputData Execute(DEBUG_QuestsResetModelInput data)
    {
        // The reset has to come before the event, or the listeners would show the old story again.
        // Objective 1 is not completed by this: its id merely fills the event, so a listener
        // should go by the model's state.
        Context.QuestsModel.DEBUG_ResetAll();
        Context.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveCompletedEvent(new(1))); // what shows quests looks again
        return CommandOutput.Ok;
    }
}
