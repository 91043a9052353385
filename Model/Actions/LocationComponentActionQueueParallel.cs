/*
 * Runs script actions side by side, with two rules for when a waiting one begins. Each action
 * moves from the waiting list to the running list in Run, and leaves that list through End,
 * HandOver or a forced clear. The shared base does this bookkeeping, and its subclasses decide in
 * Start and StartWhatIsDue what is due. While IsTold is set, neither starts anything, and actions
 * begin only through BeginNow.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>Queues in which actions run side by side. They are done when all have ended.</summary>
public abstract class LocationComponentActionQueueSideBySide(bool isSendingCommandToServer)
    : LocationComponentActionQueue(isSendingCommandToServer)
{
    protected readonly List<ActionBase> WaitingActions = [];
    private readonly List<ActionBase> _runningActions = [];

    public override bool IsCompleted() => WaitingActions.Count == 0 && _runningActions.Count == 0 && QueueWaitingTime <= 0;

    internal override IEnumerable<ActionBase> GetActions() => _runningActions.Concat(WaitingActions);

    protected override IEnumerable<ActionBase> GetActionsInTurn() => WaitingActions.Take(1).Concat(_runningActions);

    protected override void Append(ActionBase action) => WaitingActions.Add(action);

    protected override bool IsInTurn(ActionBase action) => _runningActions.Contains(action);

    protected override void UpdateActions(float deltaTime)
    {
        // Running actions are updated before new ones start, so an action that begins in this tick
        // is not also charged with its deltaTime.
        UpdateAll(_runningActions, deltaTime);
        if (!IsTold)
            StartWhatIsDue(deltaTime);
    }

    protected abstract void StartWhatIsDue(float deltaTime);

    internal override ActionBase? FindNext(ScriptStep step) => WaitingActions.Find(a => IsMeant(a, step));

    internal override void BeginNow(ActionBase action, bool mustWait) => Run(action, mustWait);

    internal override void Drop(ActionBase action) => WaitingActions.Remove(action);

    protected void Skip(ActionBase action)
    {
        WaitingActions.Remove(action);
        action.Skip();
    }

    protected void Run(ActionBase action, bool mustWait = false)
    {
        WaitingActions.Remove(action);
        // It must be in the running list before Execute: an action that completes inside Execute
        // is only ended if IsInTurn finds it there.
        _runningActions.Add(action);
        action.Execute(IsSendingCommandToServer, mustWait);
    }

    protected override void End(ActionBase action)
    {
        _runningActions.Remove(action);
        // The rests overlap, so the longest one counts and not their sum: 2 seconds left from one
        // action and 3 from another make the queue wait 3. Until then IsCompleted is false, and
        // the base's Update raises the event later.
        QueueWaitingTime = Math.Max(QueueWaitingTime, action.DurationOverrideRemainingTime);
        OnRunOutActionEnded();
    }

    protected override void HandOver(ActionBase action) => _runningActions.Remove(action);

    protected override void OnRunOutActionEnded()
    {
        if (IsCompleted())
            RaiseCompleted();
    }

    public override void ClearQueue(bool forceCancel)
    {
        WaitingActions.Clear();
        // Works on a copy, because actions may leave the running list while they are killed. When
        // forced, the list is emptied first, so an action that reports its end from Kill is no
        // longer in turn and End is not called.
        ActionBase[] running = [.. _runningActions];
        if (forceCancel)
            _runningActions.Clear();
        foreach (var action in running)
            if (forceCancel || action.CanBeKilled)
                Kill(action, forceCancel);
    }
}

/// <summary>All delays begin with the queue.</summary>
public sealed class LocationComponentActionQueueParallel(IReadOnlyLocationModel locationModel, bool isSendingCommandToServer)
    : LocationComponentActionQueueSideBySide(isSendingCommandToServer)
{
    /// <summary>What has run as often as it may is not even added.</summary>
    public override void AddToActionQueue(ActionBase action)
    {
        if (locationModel.CanPotentiallyRunLocationAction(action.ActionDefinition))
            base.AddToActionQueue(action);
    }

    internal override ActionSequenceTypeEnum Sequence => ActionSequenceTypeEnum.parallel;

    protected override IEnumerable<ActionBase> GetActionsInTurn() => GetActions().Where(static a => a.Delay <= 0);

    public override void Start()
    {
        if (!IsTold)
            StartWhatIsDue(0);
    }

    protected override void StartWhatIsDue(float deltaTime)
    {
        // All waiting delays run down together: with delays of 0 and 1, the first action starts at
        // once and the second has 0.6 left after a tick of 0.4.
        foreach (var action in WaitingActions)
            action.Delay -= deltaTime;
        // Searched afresh each time, since Run and Skip change the list. Those due in the same
        // tick start in list order, not by delay, and CanExecute is asked only now.
        while (WaitingActions.Find(static a => a.Delay <= 0) is { } due)
        {
            if (due.CanExecute())
                Run(due);
            else
                Skip(due);
        }
    }
}

/// <summary>Each delay begins when the action before has begun.</summary>
public sealed class LocationComponentActionQueueSerialStartWith(bool isSendingCommandToServer)
    : LocationComponentActionQueueSideBySide(isSendingCommandToServer)
{
    /// <summary>
    /// Seconds left until the first waiting action begins.
    /// </summary>
    private float _waitingTime;

    internal override ActionSequenceTypeEnum Sequence => ActionSequenceTypeEnum.serial_start_with;

    /// <summary>Whether the next action may run is asked before its delay, not after.</summary>
    public override void Start()
    {
        // Actions without a delay start in one go, up to the first that has one. Delays of 0, 2
        // and 0 start the first now, and the other two together after 2 seconds.
        while (!IsTold && WaitingActions is [var next, ..])
        {
            if (!next.CanExecute())
            {
                Skip(next);
                continue;
            }
            _waitingTime = next.Delay;
            if (_waitingTime > 0)
                return;
            Run(next);
        }
    }

    protected override void StartWhatIsDue(float deltaTime)
    {
        if (WaitingActions is not [var next, ..] || (_waitingTime -= deltaTime) > 0)
            return;
        Run(next);
        Start();
    }
}
