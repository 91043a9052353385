using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;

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
/// Something that happens over time. Its queue executes it once, updates it in every frame, and goes on when the action itself says
/// that it is complete. First it changes the model, then it shows what has changed: whatever it starts sees the new state. An action
/// that fails is logged and complete, so that nobody waits for it. To kill one is a request: it decides itself what it stops.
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
    );

    private readonly int _creationId;
    private readonly List<Happening> _caused = [];
    private LocationComponentActionQueue? _queue;
    private bool _isSendingCommandToServer = true,
        _awaitsCompletion,
        _isVirtualAction,
        _durationOverrideCompleted;
    private float _durationOverrideRemainingTime;

    protected ActionBase(Parameters parameters)
    {
        (Context, Location, ActionDefinition, Delay) = (
            parameters.Context,
            parameters.LocationModel,
            parameters.ActionDefinition,
            parameters.Delay
        );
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
    public bool IsRunning { get; private set; }
    internal bool HasEnded => IsRunning && !_awaitsCompletion;

    /// <summary>
    /// How the backend knows it where a script made it: by its row. None for what the player does, and for the parts of a row.
    /// </summary>
    internal string? RowId { get; set; }

    /// <summary>It had begun when the location was left, and begins again without counting twice.</summary>
    internal bool WasUnderWay { get; set; }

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

    /// <summary>The definitions of what it does and will do.</summary>
    internal virtual void AggregateAllActions(List<LocationActionDefinition> definitions)
    {
        if (ActionDefinition != null)
            definitions.Add(ActionDefinition);
    }

    /// <summary>
    /// What is still to come of it when the location is left, as rows of the script; one that has begun already is marked.
    /// </summary>
    internal virtual IEnumerable<string> GetRest() =>
        IsRunning || RowId == null ? [] : [WasUnderWay ? QueueManager.UnderWay + RowId : RowId];

    /// <summary>Nobody waits for its end.</summary>
    protected bool IsLast => _queue is { IsPart: false } queue && queue.GetActions().All(a => a == this);

    // ---- how its queue drives it

    internal void AddedTo(LocationComponentActionQueue queue) => _queue = queue;

    internal void SetExecutedByParent(IActionParentGetter parent) => (ExecutedByTrigger, ActionParent) = (null, parent);

    /// <summary>One row of the script that does something to several tiles counts once.</summary>
    internal virtual void MakeActionVirtual() => CountsNoMore();

    internal void CountsNoMore() => _isVirtualAction = true;

    public bool CanExecute()
    {
        try
        {
            return ActionDefinition == null || Location.CanRunLocationAction(ActionDefinition);
        }
        catch (Exception e)
        {
            Log.Error($"Nobody can say whether {this} may run, so it does not: {e}");
            return false;
        }
    }

    /// <summary>Its turn has come, and it was not allowed.</summary>
    internal void Skip() => Tell(ScriptStepType.Skipped);

    public void Execute(bool isSendingCommandToServer)
    {
        MakeRoom();
        IsExpected = HasToWait && !IsDurationOverride && _queue?.Sequence != ActionSequenceTypeEnum.serial_start_with;
        if (!IsExpected)
            Tell(ScriptStepType.Began);
        UniqueExecutionActionId = Queues.NextExecutionId();
        (IsRunning, _awaitsCompletion, _isSendingCommandToServer) = (true, true, isSendingCommandToServer);
        Context.ActionLog?.ActionExecuted(_creationId, UniqueExecutionActionId);
        try
        {
            if (ActionDefinition != null && !_isVirtualAction)
                Location.ProcessExecuteLocationActionCommand(GameModelContext.CommandProcessorType.Client, ActionDefinition.Id);
            OnExecutedServerCommand();
            _caused.AddRange(Location.TakeHappenings());
            OnExecuted();
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    public void Update(float deltaTime)
    {
        _durationOverrideRemainingTime -= deltaTime;
        try
        {
            OnUpdate(deltaTime);
        }
        catch (Exception e)
        {
            Fail(e);
        }
        if (!IsDurationOverride || _durationOverrideCompleted || !_awaitsCompletion || _durationOverrideRemainingTime > 0)
            return;
        _durationOverrideCompleted = true;
        _queue?.OnDurationOverrideComplete(this);
    }

    /// <summary>Once for each execution; whatever comes later is ignored.</summary>
    protected void Complete()
    {
        if (!_awaitsCompletion)
            return;
        _awaitsCompletion = false;
        Context.ActionLog?.ActionCompleted(_creationId);
        try
        {
            OnCompleted();
        }
        catch (Exception e)
        {
            Log.Error($"{this} did not end cleanly: {e}");
        }
        _queue?.OnActionComplete(this);
        OnCompleteCustomCallbacks?.Invoke();
    }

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

    /// <summary>Now: what its commands have made happen begins to be answered.</summary>
    internal void TellScripts()
    {
        _caused.AddRange(Location.TakeHappenings());
        if (TakeCaused() is { Count: > 0 } caused)
            Queues.Hear(Location, caused);
    }

    /// <summary>What scripts have not heard yet.</summary>
    internal List<Happening> TakeCaused()
    {
        List<Happening> caused = [.. _caused];
        _caused.Clear();
        return caused;
    }

    /// <summary>Something that no command stands for.</summary>
    protected void Happens(Happening happening) => _caused.Add(happening);

    /// <summary>Its turn has come, but something stands in its way.</summary>
    protected virtual bool HasToWait => false;

    /// <summary>The backend hears of it when it takes effect. Where others begin beside it, it hears of all in their order.</summary>
    protected bool IsExpected { get; private set; }

    protected void TakeEffect()
    {
        if (IsExpected)
            Tell(ScriptStepType.Began);
        IsExpected = false;
    }

    private void Tell(ScriptStepType step)
    {
        if (RowId != null && !WasUnderWay)
            Queues.Tell(step, RowId);
    }

    public override string ToString() => ActionDefinition == null ? GetType().Name : $"{GetType().Name} {ActionDefinition.Id}";
}

/// <summary>An action that needs one actor for itself: it waits until those before it have let go.</summary>
public abstract class LocationActorCollidableAction(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    public abstract Values.ActorId GetActorId();

    /// <summary>A newer action of the same actor wants to begin.</summary>
    public abstract void TryToSkip();

    public bool IsActionColliding(ActionBase? other) =>
        other is LocationActorCollidableAction earlier
        && earlier.UniqueExecutionActionId < UniqueExecutionActionId
        && earlier.GetActorId() == GetActorId();
}
