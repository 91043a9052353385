using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>
/// Drives the quests: it watches what the player gains and whom they have heard out, counts for the objectives of the steps that are
/// under way, and completes what is done. Game and backend each have one over the same commands, so both count the same; only the
/// game says when a step is over, and the backend looks whether that is true.
/// </summary>
public sealed class QuestsManager : IDisposable
{
    /// <summary>A step has begun, or something about it has changed that no gain will tell.</summary>
    internal readonly record struct LookAgainEvent : IEvent;

    private IGameModelContext _modelContext = null!;
    private bool _completesSteps;

    /// <summary>
    /// Steps that count what comes in. A new one does so when everything has been delivered that was found before it began.
    /// </summary>
    private HashSet<QuestStepId> _counting = [];

    private IReadOnlyQuestsModel Quests => _modelContext.QuestsModelReadOnly;

    /// <param name="completesSteps">false on the backend, which waits to be told</param>
    public void Init(IGameModelContext gameModelContext, bool completesSteps)
    {
        (_modelContext, _completesSteps) = (gameModelContext, completesSteps);
        _modelContext.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _modelContext.EventAggregator.Register<ActorModel.ActorTalkChangedEvent>(OnActorTalkChanged);
        _modelContext.EventAggregator.Register<LookAgainEvent>(OnLookAgain);
        _modelContext.EventAggregator.TriggerAsync(new LookAgainEvent());
    }

    public void Dispose()
    {
        _modelContext.EventAggregator.Unregister<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _modelContext.EventAggregator.Unregister<ActorModel.ActorTalkChangedEvent>(OnActorTalkChanged);
        _modelContext.EventAggregator.Unregister<LookAgainEvent>(OnLookAgain);
    }

    private void OnLookAgain(LookAgainEvent _)
    {
        _counting = [.. Quests.GetActiveSteps(false).Select(static s => s.GetDefinition()?.Id).OfType<QuestStepId>()];
        foreach (var step in Quests.GetActiveSteps(false))
        {
            foreach (var objective in step.GetActiveObjectives())
            {
                Test(objective, objective.GetAmount());
                if (objective.IsObjectiveCompleted() && objective.GetDefinition() is { } done)
                    _modelContext.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveChangedEvent(done.Id));
            }
            CompleteIfDone(step);
        }
    }

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent change)
    {
        foreach (var step in Quests.GetActiveSteps(false))
        {
            int found = step.GetDefinition() is { } begun && _counting.Contains(begun.Id) ? change.Amount : 0;
            foreach (var objective in step.GetActiveObjectives())
            {
                if (change.Amount < 0 || objective.GetDefinition() is not { } asked || asked.RequiredMaterialId != change.MaterialId)
                    continue;
                Test(objective, Math.Min(asked.RequiredMaterialAmount, objective.GetAmount() + found));
                _modelContext.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveChangedEvent(asked.Id));
            }
            CompleteIfDone(step);
        }
    }

    /// <param name="came">how much has come in since the step began</param>
    private void Test(IReadOnlyQuestObjectiveModel objective, int came)
    {
        if (objective.GetDefinition() is not { Type: not QuestObjectiveTypeEnum.talk } asked)
            return;
        bool counts = asked.Type == QuestObjectiveTypeEnum.take;
        bool isInHand = _modelContext.MaterialsModelReadOnly.HasEnough(
            new MaterialVO(asked.RequiredMaterialId, asked.RequiredMaterialAmount)
        );
        if (isInHand && (!counts || came >= asked.RequiredMaterialAmount))
            Do(new QuestObjectiveCompleteInput(asked.Id));
        else if (counts && came != objective.GetAmount())
            Do(new QuestObjectiveSetAmountInput(asked.Id, came));
    }

    /// <summary>One talk is worth one objective, and only when nothing else is left to do.</summary>
    private void OnActorTalkChanged(ActorModel.ActorTalkChangedEvent talk)
    {
        if (talk.IsTalkToActorStarted)
            return;
        var waiting = Quests
            .GetActiveSteps(false)
            .Where(static s => s.IsAllNonTalkToObjectiveCompleted())
            .SelectMany(static s => s.GetActiveObjectives());
        if (waiting.FirstOrDefault(o => o.GetDefinition()?.ActorIds.Contains(talk.TalkToActorId) == true)?.GetDefinition() is not { } heard)
            return;
        Do(new QuestObjectiveCompleteInput(heard.Id));
        _modelContext.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveChangedEvent(heard.Id));
        // the talk must reach the backend before what follows from it
        _modelContext.EventAggregator.TriggerAsync(new LookAgainEvent());
    }

    private void CompleteIfDone(IReadOnlyQuestStepModel step)
    {
        if (_completesSteps && step.HasObjectivesCompleted() && step.GetDefinition() is { } done && !Quests.IsQuestStepCompleted(done.Id))
            _modelContext.Process(new QuestStepCompleteInput(done.Id), GameModelContext.CommandProcessorType.Server);
    }

    private void Do(ICommandInputData input) => _modelContext.Process(input, GameModelContext.CommandProcessorType.Client);
}
