using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Who started an action: usually another action. Scripts ask the chain upwards.</summary>
public interface IActionParentGetter
{
    IActionParentGetter? ActionParent { get; }

    /// <summary>As scripts call it; empty for what the player does.</summary>
    string ThisActionName { get; }
    ActionBase? ThisActionBase { get; }
}

/// <summary>
/// How far an action has come. It only goes on, from each state to the next; most neither wait nor change anything at their end, and leave
/// those two out. Saved games know the states by their numbers.
/// </summary>
public enum ActionState
{
    /// <summary>Its turn is still to come.</summary>
    Queued,

    /// <summary>Its turn has come, but something stands in its way. Its queue may go on meanwhile.</summary>
    Waits,

    /// <summary>It has taken effect, and lasts.</summary>
    Runs,

    /// <summary>What an <see cref="IToldToEnd"/> does at its end has taken effect as well.</summary>
    Ends,

    /// <summary>Nobody waits for it any more.</summary>
    Ended,
}

/// <summary>
/// Something that happens over time. Its queue executes it once, updates it in every frame, and goes on when the action itself says that it
/// is complete: <see cref="State"/> tells how far it has come. An action that fails is logged and complete, so that nobody waits for it; to
/// kill one is a request: it decides itself what it stops. What a new one must know:
/// <list type="bullet">
/// <item>It calls <see cref="Complete"/> at its end, or its queue waits for ever.</item>
/// <item>First it changes the model, by commands that get <see cref="GetCommandProcessorType"/>, then it shows what has changed. One that
/// changes something only at its end, such as a walk, is an <see cref="IToldToEnd"/>.</item>
/// <item>It tells scripts nothing. It says when its change is noticed, in <see cref="TakesEffect"/>, and its queue lets them answer.</item>
/// <item>The backend plays the same class, unseen and at once: nothing that lasts may depend on what is shown, or on time.</item>
/// <item>Whoever leaves in the middle of it loses nothing. While it is queued, while it <see cref="IsHalfDone"/>, and while something of its
/// <see cref="CalledQueues"/> is still to come, it is saved as a <see cref="WaitingAction"/>. Made anew from that, it is executed again, with
/// that record in <see cref="Saved"/>.</item>
/// </list>
/// </summary>
public abstract class ActionBase : IActionParentGetter
{
    /// <param name="ActionDefinition">the row of the script; null for what the player does</param>
    /// <param name="Delay">seconds before it begins</param>
    /// <param name="ExecutedByTrigger">what happened that started it</param>
    /// <param name="ExecutedByAction">or which action did</param>
    public readonly record struct Parameters(
        ILocationStage Context,
        IReadOnlyLocationModel LocationModel,
        LocationActionDefinition? ActionDefinition = null,
        float Delay = 0,
        TriggerEventTypeEnum? ExecutedByTrigger = null,
        IActionParentGetter? ExecutedByAction = null
    )
    {
        /// <summary>see <see cref="ActionBase.Saved"/></summary>
        internal WaitingAction? Saved { get; init; }
    }

    private readonly int _creationId;
    private readonly List<Happening> _caused = [];
    private LocationComponentActionQueue? _queue;
    private bool _isSendingCommandToServer = true,
        _durationOverrideCompleted;
    private float _durationOverrideRemainingTime,
        _untilNoticed;

    protected ActionBase(Parameters parameters)
    {
        Context = parameters.Context;
        Location = parameters.LocationModel;
        ActionDefinition = parameters.ActionDefinition;
        Delay = parameters.Delay;
        Saved = parameters.Saved;
        (ExecutedByTrigger, ActionParent) = (parameters.ExecutedByTrigger, parameters.ExecutedByAction);
        if (ActionDefinition?.GetPayload<ActionBasePayload>() is { IsDurationOverride: true } payload)
            (IsDurationOverride, _durationOverrideRemainingTime) = (true, payload.DurationOverride);
        if (Context.ActionLog is { } log)
            log.ActionCreated(_creationId = log.NextCreationId(), GetType().Name, ActionDefinition?.Id);
    }

    /// <summary>Called after the queue has gone on.</summary>
    public event Action? OnCompleteCustomCallbacks;

    public ILocationStage Context { get; }
    public LocationActionDefinition? ActionDefinition { get; }
    public TriggerEventTypeEnum? ExecutedByTrigger { get; private set; }
    public IActionParentGetter? ActionParent { get; private set; }
    public string ThisActionName => ActionDefinition?.Name ?? "";
    public ActionBase ThisActionBase => this;

    /// <summary>Counts all executions, so that it tells which of two actions began earlier; 0 before the first.</summary>
    public int UniqueExecutionActionId { get; private set; }
    public ActionState State { get; private set; }

    /// <summary>
    /// How the backend knows it where a script made it: by its row. None for what the player does, and for the parts of a row.
    /// </summary>
    internal string? RowId { get; set; }

    /// <summary>
    /// Where in the scripts it stands: what has happened, and its number in each list that leads from there to it. The same row may wait in
    /// several places, and both sides must mean the same one.
    /// </summary>
    internal virtual int Place { get; set; }

    /// <summary>What was left of it when it was interrupted; null when it is new.</summary>
    internal WaitingAction? Saved { get; }

    /// <summary>Its turn had come before: nobody asks again whether it may run, and it counts no second time.</summary>
    internal bool BeginsAgain => Saved is { State: not ActionState.Queued };

    /// <summary>One row of the script that does something to several tiles counts once.</summary>
    internal bool Counts { get; set; } = true;

    /// <summary>It goes on until somebody ends it, so nobody waits to have seen it.</summary>
    public virtual bool IsEndless => false;

    /// <summary>Whether a queue may drop it while it runs.</summary>
    public virtual bool CanBeKilled => false;

    /// <summary>Its queue goes on after exactly the time of the override, however long the action itself runs.</summary>
    public bool IsDurationOverride { get; }

    /// <summary>What an action that ended early still owes its queue.</summary>
    public float DurationOverrideRemainingTime => Math.Max(0, _durationOverrideRemainingTime);

    protected internal IReadOnlyLocationModel Location { get; }
    protected LocationDefinitions Definitions => Location.LocationDefinitions!;
    protected QueueManager Queues => Context.QueueManager;
    protected internal float Delay { get; set; }

    // ---- what an action does

    /// <summary>Ends what stands in its way, before the backend hears that it has begun.</summary>
    protected virtual void MakeRoom() { }

    /// <summary>Changes the model, before anything is seen.</summary>
    protected virtual void OnExecutedServerCommand() { }

    protected abstract void OnExecuted();

    protected virtual void OnUpdate(float deltaTime) { }

    protected virtual void OnCompleted() { }

    protected virtual void OnKill() { }

    /// <summary>When scripts hear of what it has made happen.</summary>
    protected virtual TakesEffect TakesEffect => TakesEffect.AtOnce;

    /// <summary>The definitions of what it does and will do.</summary>
    internal virtual void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        if (ActionDefinition != null)
            definitions.Add(ActionDefinition);
    }

    /// <summary>Something stands in its way although its turn has come.</summary>
    protected virtual bool HasToWait => false;

    /// <summary>What it does at its end is still to come.</summary>
    protected internal virtual bool IsHalfDone => this is IToldToEnd && State < ActionState.Ends;

    /// <summary>Queues that it has started and waits for.</summary>
    protected virtual IEnumerable<LocationComponentActionQueue> CalledQueues => [];

    /// <summary>What is still to come of it when the location is left; null: nothing.</summary>
    internal WaitingAction? GetRest()
    {
        if ((RowId ?? ActionDefinition?.Id) is not { } row)
            return null;
        if (State == ActionState.Queued)
            return Saved ?? new(row, Place, State);
        var called = CalledQueues.Select(static q => q.GetRest()).Where(static s => s.Actions.Count > 0).ToList();
        return IsHalfDone || called.Count > 0 ? new(row, Place, State, called.Count > 0 ? called : null) : null;
    }

    /// <summary>Nobody waits for its end.</summary>
    protected bool IsLast => _queue is { IsPart: false } queue && queue.GetActions().All(a => a == this);

    // ---- how its queue drives it

    internal void AddedTo(LocationComponentActionQueue queue) => _queue = queue;

    internal void SetExecutedByParent(IActionParentGetter parent) => (ExecutedByTrigger, ActionParent) = (null, parent);

    public bool CanExecute()
    {
        try
        {
            return ActionDefinition == null || BeginsAgain || Location.CanRunLocationAction(ActionDefinition);
        }
        catch (Exception e)
        {
            Log.Error($"Nobody can say whether {this} may run, so it does not: {e}");
            return false;
        }
    }

    /// <summary>Its turn has come, and it was not allowed.</summary>
    internal void Skip() => Tell(ScriptStepType.Skipped);

    /// <param name="mustWait">it waits in the game, which will say when it takes effect</param>
    public void Execute(bool isSendingCommandToServer, bool mustWait = false)
    {
        MakeRoom();
        State = mustWait || HasToWait ? ActionState.Waits : ActionState.Runs;
        if (State != Saved?.State)
            Tell(State == ActionState.Waits ? ScriptStepType.Waits : ScriptStepType.Began);
        UniqueExecutionActionId = Queues.NextExecutionId();
        _isSendingCommandToServer = isSendingCommandToServer;
        _untilNoticed = TakesEffect.After;
        Context.ActionLog?.ActionExecuted(_creationId, UniqueExecutionActionId);
        Play(
            static (action, _) =>
            {
                if (action is { ActionDefinition: { } row, Counts: true, BeginsAgain: false })
                    action.Location.ProcessExecuteLocationActionCommand(GameModelContext.CommandProcessorType.Client, row.Id);
                if (action.State == ActionState.Runs)
                    action.Begin();
            }
        );
    }

    private void Begin()
    {
        OnExecutedServerCommand();
        OnExecuted();
    }

    /// <summary>Nothing stands in its way any more.</summary>
    internal void StopWaiting() =>
        Play(
            static (action, _) =>
            {
                action.State = ActionState.Runs;
                action.Tell(ScriptStepType.Began);
                action.Begin();
            }
        );

    public void Update(float deltaTime)
    {
        _durationOverrideRemainingTime -= deltaTime;
        _untilNoticed -= deltaTime;
        if (State != ActionState.Waits)
            Play(static (action, deltaTime) => action.OnUpdate(deltaTime), deltaTime);
        else if (!Queues.IsTold && !HasToWait)
            StopWaiting();
        if (IsDurationOverride && !_durationOverrideCompleted && IsUnderWay && _durationOverrideRemainingTime <= 0)
        {
            _durationOverrideCompleted = true;
            _queue?.OnDurationOverrideComplete(this);
        }
    }

    private bool IsUnderWay => State is not (ActionState.Queued or ActionState.Ended);

    /// <summary>What commands change meanwhile is its doing.</summary>
    private void Play(Action<ActionBase, float> part, float deltaTime = 0)
    {
        var caller = Queues.TakeTurn(this);
        try
        {
            part(this, deltaTime);
        }
        catch (Exception e)
        {
            Fail(e);
        }
        finally
        {
            Queues.EndTurn(this, caller);
        }
        if (_untilNoticed <= 0 || State == ActionState.Ended)
            TellAll();
    }

    /// <summary>What an <see cref="IToldToEnd"/> from a script does at its end takes effect, and the backend hears of it.</summary>
    /// <param name="cell">where somebody was stopped on the way, or null</param>
    protected void TakeEffectAtEnd(GridPosition? cell = null)
    {
        if (ActionDefinition == null || State >= ActionState.Ends)
            return;
        State = ActionState.Ends;
        Queues.Tell(ScriptStepType.Ended, ActionDefinition.Id, Place, cell: cell);
    }

    /// <summary>Once for each execution; whatever comes later is ignored.</summary>
    protected void Complete()
    {
        if (!IsUnderWay)
            return;
        var effect = TakesEffect;
        if (!effect.IsAnsweredLast)
            TellAll();
        if (!IsUnderWay)
            return; // an answer has ended it
        State = ActionState.Ended;
        Context.ActionLog?.ActionCompleted(_creationId);
        try
        {
            OnCompleted();
        }
        catch (Exception e)
        {
            Log.Error($"{this} did not end cleanly: {e}");
        }
        if (!effect.IsAnsweredLast)
            TellAll();
        _queue?.OnActionComplete(this);
        OnCompleteCustomCallbacks?.Invoke();
        TellAll();
    }

    /// <summary>The location is left, and what is still to come of it is done elsewhere.</summary>
    internal void HandOver() => State = ActionState.Ended;

    internal void Kill()
    {
        Context.ActionLog?.ActionKilled(_creationId);
        try
        {
            OnKill();
        }
        catch (Exception e)
        {
            Log.Error($"{this} did not stop cleanly: {e}");
        }
    }

    private void Fail(Exception e)
    {
        Log.Error($"{this} failed: {e}");
        Complete();
    }

    // ---- helpers

    /// <summary>Whether its commands are saved by the backend too.</summary>
    protected internal GameModelContext.CommandProcessorType GetCommandProcessorType() =>
        _isSendingCommandToServer ? GameModelContext.CommandProcessorType.Server : GameModelContext.CommandProcessorType.Client;

    /// <summary>By force, an action also ends itself: what was to come after it does not.</summary>
    protected void ClearQueue(bool forceCancel)
    {
        if (forceCancel)
            _queue?.Forget(this);
        _queue?.ClearQueue(forceCancel);
    }

    // ---- what scripts hear of it

    /// <summary>Its commands have made it happen.</summary>
    internal void Cause(IEnumerable<Happening> happenings) => _caused.AddRange(happenings);

    /// <summary>Something that no command stands for. Where the backend plays the same action, it finds out by itself.</summary>
    protected void Happens(Happening happening)
    {
        if (_isSendingCommandToServer)
            Queues.Announce(happening);
        else
            _caused.Add(happening);
    }

    internal void TellAll()
    {
        Queues.Settle(this);
        if (_caused.Count > 0)
            Queues.Hear(Location, TakeCaused());
    }

    /// <summary>What scripts have not heard yet.</summary>
    internal List<Happening> TakeCaused()
    {
        List<Happening> caused = [.. _caused];
        _caused.Clear();
        return caused;
    }

    private void Tell(ScriptStepType step)
    {
        if (RowId != null && Saved?.State != ActionState.Runs)
            Queues.Tell(step, RowId, Place);
    }

    public override string ToString() => ActionDefinition == null ? GetType().Name : $"{GetType().Name} {ActionDefinition.Id}";
}

/// <summary>An action that needs one actor for itself: it waits until those before it have let go.</summary>
public abstract class LocationActorCollidableAction(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    public abstract ActorId GetActorId();

    /// <summary>A newer action of the same actor wants to begin.</summary>
    public abstract void TryToSkip();

    public bool IsActionColliding(ActionBase? other) =>
        other is LocationActorCollidableAction earlier
        && earlier.UniqueExecutionActionId < UniqueExecutionActionId
        && earlier.GetActorId() == GetActorId();
}
