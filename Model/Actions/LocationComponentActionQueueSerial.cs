/*
 * Runs script actions strictly in turn, with the head of one list as the current action. Start
 * skips what may not run and then executes the head or sets its delay, which UpdateActions counts
 * down. When the head ends or is handed over, it is removed and Start is called for the next.
 * Removing by index 0 relies on IsInTurn, which accepts only the head.
 */
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.Model.Actions;

/// <summary>One after another: each delay begins when the action before has ended.</summary>
public sealed class LocationComponentActionQueueSerial(bool isSendingCommandToServer)
    : LocationComponentActionQueue(isSendingCommandToServer)
{
    /// <summary>The first one is at work, or waits for its delay.</summary>
    private readonly List<ActionBase> _actionQueue = [];
    private float _waitingTime;

    public override bool IsCompleted() => _actionQueue.Count == 0 && QueueWaitingTime <= 0;

    internal override IEnumerable<ActionBase> GetActions() => _actionQueue;

    protected override IEnumerable<ActionBase> GetActionsInTurn() => _actionQueue.Take(1);

    protected override void Append(ActionBase action) => _actionQueue.Add(action);

    protected override bool IsInTurn(ActionBase action) => _actionQueue is [var first, ..] && first == action;

    public override void Start()
    {
        if (IsTold)
            return;
        bool hasSkipped = false;
        // A head that is already running ends the loop, so calling Start again does not execute it
        // twice.
        while (_actionQueue is [{ State: ActionState.Queued } next, ..])
        {
            if (next.CanExecute())
            {
                _waitingTime = next.Delay;
                if (_waitingTime <= 0)
                    next.Execute(IsSendingCommandToServer);
                // If the action completed inside Execute, End has already called Start for the
                // next one, so nothing may follow here.
                return;
            }
            _actionQueue.RemoveAt(0);
            next.Skip();
            hasSkipped = true;
        }
        // Reached after skipping when no queued action is left at the head; no End would come to
        // report completion.
        if (hasSkipped)
            RaiseCompleted();
    }

    protected override void UpdateActions(float deltaTime)
    {
        if (_actionQueue is not [var current, ..] || IsTold && current.State == ActionState.Queued)
            return;
        if (_waitingTime <= 0)
            current.Update(deltaTime);
        else if ((_waitingTime -= deltaTime) <= 0)
            current.Execute(IsSendingCommandToServer);
    }

    internal override ActionSequenceTypeEnum Sequence => ActionSequenceTypeEnum.serial;

    /// <summary>
    /// Only the first queued action can be meant, so a step cannot jump over one that still waits.
    /// </summary>
    internal override ActionBase? FindNext(ScriptStep step) =>
        _actionQueue.Find(static a => a.State == ActionState.Queued) is { } next && IsMeant(next, step) ? next : null;

    internal override void Drop(ActionBase action) => _actionQueue.Remove(action);

    /// <summary>Those before it are over, or run on beside it.</summary>
    internal override void BeginNow(ActionBase action, bool mustWait)
    {
        // The action has to be in the queue, or the loop would empty it and fail on the index.
        // With A running and B meant, A goes on beside the queue and B becomes the head.
        while (_actionQueue[0] != action)
        {
            RunOn(_actionQueue[0]);
            _actionQueue.RemoveAt(0);
        }
        action.Execute(IsSendingCommandToServer, mustWait);
    }

    protected override void End(ActionBase action)
    {
        _actionQueue.RemoveAt(0);
        float rest = action.DurationOverrideRemainingTime;
        if (_actionQueue is [var next, ..])
        {
            // The unused time is added to the next delay: 2 seconds left and a delay of 1 make 3.
            next.Delay += rest;
            Start();
        }
        else if (rest > 0)
            QueueWaitingTime = rest;
        else
            RaiseCompleted();
    }

    protected override void HandOver(ActionBase action)
    {
        _actionQueue.RemoveAt(0);
        if (_actionQueue.Count > 0)
            Start();
        else
            RaiseCompleted();
    }

    public override void ClearQueue(bool forceCancel)
    {
        if (_actionQueue is not [var current, ..])
            return;
        bool stays = !forceCancel && !current.CanBeKilled;
        if (!stays)
            _waitingTime = 0;
        // With three entries, a head that stays keeps its place and the 2 behind it go; otherwise
        // all 3 go.
        _actionQueue.RemoveRange(stays ? 1 : 0, _actionQueue.Count - (stays ? 1 : 0));
        Kill(current, forceCancel);
    }
}
