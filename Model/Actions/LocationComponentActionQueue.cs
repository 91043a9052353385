using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Actions in their order. A queue executes them, updates those that run, and goes on when they are complete. An action with a duration
/// override counts as done when its time is over: from then on it only runs beside the others until it ends. One that ends before its
/// time leaves the queue waiting for the rest.
/// </summary>
/// <param name="isSendingCommandToServer">whether the backend hears of what its actions change: only what the player does</param>
public abstract class LocationComponentActionQueue(bool isSendingCommandToServer)
{
    private readonly List<ActionBase> _runningActionsAfterDurationOverride = [];

    /// <summary>Its work is done. A queue whose actions were all skipped may not say so.</summary>
    public event Action? OnQueueCompleted;

    /// <summary>Seconds that it still waits because an action ended early.</summary>
    protected float QueueWaitingTime { get; set; }
    protected bool IsSendingCommandToServer => isSendingCommandToServer;

    public static LocationComponentActionQueue Create(
        ActionSequenceTypeEnum sequence,
        IReadOnlyLocationModel locationModel,
        bool isSendingCommandToServer
    ) =>
        sequence switch
        {
            ActionSequenceTypeEnum.serial => new LocationComponentActionQueueSerial(isSendingCommandToServer),
            ActionSequenceTypeEnum.parallel => new LocationComponentActionQueueParallel(locationModel, isSendingCommandToServer),
            ActionSequenceTypeEnum.serial_start_with => new LocationComponentActionQueueSerialStartWith(isSendingCommandToServer),
            _ => throw new ArgumentOutOfRangeException(nameof(sequence), sequence, null),
        };

    /// <summary>Nothing is left to update.</summary>
    public bool IsEmpty() => IsCompleted() && _runningActionsAfterDurationOverride.Count == 0;

    /// <summary>Whoever waits for it goes on.</summary>
    public abstract bool IsCompleted();

    /// <summary>Begins, or goes on after more has been added.</summary>
    public abstract void Start();

    public void Update(float deltaTime)
    {
        UpdateAll(_runningActionsAfterDurationOverride, deltaTime);
        if (QueueWaitingTime > 0 && (QueueWaitingTime -= deltaTime) <= 0 && IsCompleted())
            RaiseCompleted();
        UpdateActions(deltaTime);
    }

    public virtual void AddToActionQueue(ActionBase action) => Restore(action);

    /// <summary>It was there already when the place was left.</summary>
    internal void Restore(ActionBase action)
    {
        action.AddedTo(this);
        Append(action);
    }

    /// <summary>Drops what waits. What runs and may not be killed stays until it ends, unless it is forced.</summary>
    public abstract void ClearQueue(bool forceCancel);

    /// <summary>What runs, also beside the queue, and what is about to.</summary>
    internal IEnumerable<ActionBase> GetCollidingActions() => GetActionsInTurn().Concat(_runningActionsAfterDurationOverride);

    protected abstract IEnumerable<ActionBase> GetActionsInTurn();

    /// <summary>With what waits for its turn or its delay, and what only runs on.</summary>
    internal bool Has(Func<ActionBase, bool> predicate) =>
        GetActions().Any(predicate) || _runningActionsAfterDurationOverride.Exists(a => predicate(a));

    /// <summary>All but those that only run on.</summary>
    internal abstract IEnumerable<ActionBase> GetActions();

    public bool IsCollidingWithOtherAction(Func<ActionBase, bool> predicate) => GetCollidingActions().Any(predicate);

    public void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        foreach (var action in GetActions())
            action.AggregateAllActions(definitions);
    }

    // ---- where time stands still, and somebody else says what takes effect

    /// <summary>Nothing begins by itself.</summary>
    internal bool IsTold { get; set; }

    /// <summary>Another action stands for it, and speaks for it.</summary>
    internal bool IsPart { get; set; }
    internal abstract ActionSequenceTypeEnum Sequence { get; }

    /// <summary>What is still to come of it, without what only runs on.</summary>
    internal WaitingScript GetRest() => WaitingScript.Of(Sequence, GetActions());

    /// <summary>
    /// The queue has gone on without them, and nobody else speaks for them. Somebody who speaks while nobody waits for them goes on at the
    /// next visit.
    /// </summary>
    internal WaitingScript GetRestOfRunOn() =>
        WaitingScript.Of(
            ActionSequenceTypeEnum.parallel,
            _runningActionsAfterDurationOverride.Where(static a => a is not ActorActionTalk { IsOpen: true })
        );

    internal IEnumerable<ActionBase> GetRunning() =>
        GetActions().Where(static a => a.State != ActionState.Queued).Concat(_runningActionsAfterDurationOverride);

    /// <summary>The action that is meant, if its turn may have come.</summary>
    internal abstract ActionBase? FindNext(ScriptStep step);

    internal static bool IsMeant(ActionBase action, ScriptStep step) =>
        (action.RowId ?? action.ActionDefinition?.Id) == step.Action && (step.Place == 0 || action.Place == step.Place);

    internal abstract void BeginNow(ActionBase action, bool mustWait);
    internal abstract void Drop(ActionBase action);

    protected void RunOn(ActionBase action) => _runningActionsAfterDurationOverride.Add(action);

    internal void OnActionComplete(ActionBase action)
    {
        if (_runningActionsAfterDurationOverride.Remove(action))
            OnRunOutActionEnded();
        else if (IsInTurn(action))
            End(action);
        // else it was dropped long ago, and what stands in its place now is another one
    }

    /// <summary>The time that the queue gives it is over, but the action is not: it runs on beside the queue.</summary>
    internal void OnDurationOverrideComplete(ActionBase action)
    {
        if (!IsInTurn(action))
            return;
        _runningActionsAfterDurationOverride.Add(action);
        HandOver(action);
    }

    internal void Forget(ActionBase action) => _runningActionsAfterDurationOverride.Remove(action);

    protected abstract void UpdateActions(float deltaTime);
    protected abstract void Append(ActionBase action);

    /// <summary>Whether the queue still has to do with an action that it started.</summary>
    protected abstract bool IsInTurn(ActionBase action);
    protected abstract void End(ActionBase action);
    protected abstract void HandOver(ActionBase action);

    protected virtual void OnRunOutActionEnded() { }

    /// <param name="isForced">it never ends by itself any more, so what it has made happen is told now</param>
    protected static void Kill(ActionBase action, bool isForced)
    {
        action.Kill();
        if (isForced)
            action.TellAll();
    }

    protected void RaiseCompleted() => OnQueueCompleted?.Invoke();

    /// <summary>Actions may end and leave the list meanwhile.</summary>
    protected static void UpdateAll(List<ActionBase> actions, float deltaTime)
    {
        for (int i = 0; i < actions.Count; )
        {
            var action = actions[i];
            action.Update(deltaTime);
            if (i < actions.Count && actions[i] == action)
                i++;
        }
    }
}
