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
/// <remarks>
/// What comes in is counted when the command that brought it has ended: a script may take it back before the next frame, and the backend
/// knows no frames. What is seen of it follows in the next tick.
/// </remarks>
public sealed class QuestsManager : IDisposable
{
    /// <summary>A step has begun, or something about it has changed that no gain will tell.</summary>
    internal readonly record struct LookAgainEvent : IEvent;

    /// <summary>In the next tick, when the command that did it is on its way to the backend.</summary>
    private readonly record struct CountedEvent : IEvent;

    private IGameModelContext _modelContext = null!;
    private bool _completesSteps;

    /// <summary>
    /// Steps that count what comes in. A new one does so when everything has been counted that was found before it began.
    /// </summary>
    private HashSet<QuestStepId> _counting = [];

    /// <summary>What has not been counted yet; null is a wish to look again.</summary>
    private readonly Queue<MaterialVO?> _news = new();
    private readonly List<QuestObjectiveDefinition> _changed = [];

    private IReadOnlyQuestsModel Quests => _modelContext.QuestsModelReadOnly;

    /// <param name="completesSteps">false on the backend, which waits to be told</param>
    public void Init(IGameModelContext gameModelContext, bool completesSteps)
    {
        (_modelContext, _completesSteps) = (gameModelContext, completesSteps);
        _modelContext.EventAggregator.Register<MaterialsModel.AmountChangedEvent>(OnAmountChanged);
        _modelContext.EventAggregator.Register<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _modelContext.EventAggregator.Register<ActorModel.ActorTalkChangedEvent>(OnActorTalkChanged);
        _modelContext.EventAggregator.Register<LookAgainEvent>(OnLookAgain);
        _modelContext.EventAggregator.Register<CountedEvent>(OnCounted);
        LookSoon();
    }

    public void Dispose()
    {
        _modelContext.EventAggregator.Unregister<MaterialsModel.AmountChangedEvent>(OnAmountChanged);
        _modelContext.EventAggregator.Unregister<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        _modelContext.EventAggregator.Unregister<ActorModel.ActorTalkChangedEvent>(OnActorTalkChanged);
        _modelContext.EventAggregator.Unregister<LookAgainEvent>(OnLookAgain);
        _modelContext.EventAggregator.Unregister<CountedEvent>(OnCounted);
    }

    private void OnLookAgain(LookAgainEvent _) => LookSoon();

    private void LookSoon()
    {
        _news.Enqueue(null);
        _modelContext.EventAggregator.TriggerAsync(new CountedEvent());
    }

    private void OnAmountChanged(MaterialsModel.AmountChangedEvent change) => _news.Enqueue(new(change.MaterialId, change.Amount));

    /// <summary>A command has ended, and all that it has changed stands in the model.</summary>
    internal void Count()
    {
        while (_news.TryDequeue(out var news))
            if (news is { } came)
                CountGain(came);
            else
                LookAgain();
    }

    private void LookAgain()
    {
        _counting = [.. Quests.GetActiveSteps(false).Select(static s => s.GetDefinition()?.Id).OfType<QuestStepId>()];
        foreach (var step in Quests.GetActiveSteps(false))
        foreach (var objective in step.GetActiveObjectives())
        {
            Test(objective, objective.GetAmount());
            if (objective.IsObjectiveCompleted() && objective.GetDefinition() is { } done)
                _changed.Add(done);
        }
    }

    private void CountGain(MaterialVO came)
    {
        if (came.Amount < 0)
            return;
        foreach (var step in Quests.GetActiveSteps(false))
        {
            int found = step.GetDefinition() is { } begun && _counting.Contains(begun.Id) ? came.Amount : 0;
            foreach (var objective in step.GetActiveObjectives())
            {
                if (objective.GetDefinition() is not { } asked || asked.RequiredMaterialId != came.Id)
                    continue;
                Test(objective, Math.Min(asked.RequiredMaterialAmount, objective.GetAmount() + found));
                _changed.Add(asked);
            }
        }
    }

    // ---- what is seen of it

    private void OnCounted(CountedEvent _) => Show(static _ => true);

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent change) => Show(o => o.RequiredMaterialId == change.MaterialId);

    /// <summary>Each material is told of in its turn, and the end of a step last.</summary>
    private void Show(Predicate<QuestObjectiveDefinition> isTold)
    {
        Count(); // what came without a command
        var told = _changed.FindAll(isTold);
        _changed.RemoveAll(isTold);
        foreach (var objective in told)
            _modelContext.EventAggregator.Trigger(new QuestObjectiveModel.QuestObjectiveChangedEvent(objective.Id));
        if (_changed.Count > 0)
            return;
        foreach (var step in Quests.GetActiveSteps(false))
            CompleteIfDone(step);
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
        LookSoon();
    }

    private void CompleteIfDone(IReadOnlyQuestStepModel step)
    {
        if (_completesSteps && step.HasObjectivesCompleted() && step.GetDefinition() is { } done && !Quests.IsQuestStepCompleted(done.Id))
            _modelContext.Process(new QuestStepCompleteInput(done.Id), GameModelContext.CommandProcessorType.Server);
    }

    private void Do(ICommandInputData input) => _modelContext.Process(input, GameModelContext.CommandProcessorType.Client);
}
