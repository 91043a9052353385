using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>The player's figure is in the hands of a script: whoever wants it waits, and gives scripts ten frames to begin.</summary>
public sealed class LocationActionWaitPlayerCharacterAvailable(ActionBase.Parameters parameters) : ActionBase(parameters)
{
    private const int WAITFRAMES = 10;
    private readonly ActorId _playerActorId = parameters.LocationModel.GetPlayerActorModelReadOnly()!.SessionData.LocationActorDefinitionId;
    private int _waitFrames = WAITFRAMES;

    protected override void OnExecuted() { }

    protected override void OnUpdate(float deltaTime)
    {
        if (--_waitFrames <= 0 && !Queues.AggregateAllRunningActions().Exists(a => a.ActorId == _playerActorId))
            Complete();
    }
}

/// <summary>The player has done something in a popup, which closes before anything comes of it.</summary>
internal sealed class ActorActionOnScreen(ActionBase.Parameters parameters, Action command, float seenAfter) : ActionBase(parameters)
{
    private float _time = seenAfter;

    protected override TakesEffect TakesEffect => TakesEffect.AtItsEnd;

    protected override void OnExecutedServerCommand() => command();

    protected override void OnExecuted() { }

    protected override void OnUpdate(float deltaTime)
    {
        if ((_time -= deltaTime) <= 0)
            Complete();
    }
}

/// <summary>Tells the script that the player has come in, and waits until it has said what it has to say.</summary>
public sealed class LocationActionTriggerEntranceEnterActions(ActionBase.Parameters parameters, TileId entranceId) : ActionBase(parameters)
{
    protected override void OnExecuted() => Happens(new(TriggerEventTypeEnum.LocationWasEntered, entranceId));

    protected override void OnUpdate(float deltaTime)
    {
        if (Queues.AggregateAwaitedActions().TrueForAll(static a => a.IsSkippable()))
            Complete();
    }
}

/// <summary>
/// The way out, step by step: what still runs, what the script does at the exit, what the player has won, the loading screen, and what the
/// script does behind it. Each step ends when nothing is left to wait for, after ten seconds at the latest; only the player may take their
/// time. Then they are in the other location.
/// </summary>
public sealed class LocationActionRunExitSequence : ActionBase
{
    private enum Step
    {
        WaitingForGameplayActions,
        WaitingForExitActions,
        WaitingForLoadingPopup,
        WaitingForSendOffActions,
    }

    private const float MaxWaitTime = 10,
        PopupWaitTime = 1;
    private const int SafeFrameCount = 5;

    private readonly GridPosition _position;
    private readonly TileId _entranceTileDefinitionId;
    private readonly ActorId _actorId;
    private float _hardWaitTime,
        _softWaitTime = MaxWaitTime;
    private int _frameCount = SafeFrameCount;
    private Step _step;
    private bool _isLocked = true;

    public LocationActionRunExitSequence(Parameters parameters, GridPosition position, TileId entranceTileDefinitionId, ActorId actorId)
        : base(parameters)
    {
        _position = position;
        _entranceTileDefinitionId = entranceTileDefinitionId;
        _actorId = actorId;
        Context.Controls.ChangeTechnicalLockUI(true);
    }

    protected override void OnExecuted() { }

    protected override void OnUpdate(float deltaTime)
    {
        if (--_frameCount > 0)
            return;
        (_softWaitTime, _hardWaitTime) = (_softWaitTime - deltaTime, _hardWaitTime - deltaTime);
        if (_hardWaitTime > 0)
            return;
        var running = Queues.AggregateAwaitedActions();
        if (running.Exists(static a => !a.IsSkippable()))
        {
            if (_softWaitTime > 0)
                return;
            Log.Warning("Exit sequence may fail! Safety timer expired but there are still actions running! List of actions:");
            foreach (var action in running)
                Log.Debug($"     {action.Id}");
        }
        GoOn();
    }

    private void GoOn()
    {
        switch (_step)
        {
            case Step.WaitingForGameplayActions:
                Happens(new(TriggerEventTypeEnum.LocationWasExited, _entranceTileDefinitionId));
                Wait(Step.WaitingForExitActions, 0);
                break;
            case Step.WaitingForExitActions:
                Wait(Step.WaitingForLoadingPopup, float.PositiveInfinity);
                Context.Popups.BeforeLeaving(ShowLoading);
                break;
            case Step.WaitingForLoadingPopup:
                Happens(new(TriggerEventTypeEnum.LocationWasSentOff, _entranceTileDefinitionId));
                Wait(Step.WaitingForSendOffActions, 0);
                break;
            case Step.WaitingForSendOffActions:
                Unlock();
                Location.ProcessUseEntranceCommand(GetCommandProcessorType(), _position, _entranceTileDefinitionId, _actorId);
                Complete();
                break;
        }
    }

    private void ShowLoading()
    {
        if (!_isLocked)
            return; // they have gone another way
        Context.Popups.ShowLoading();
        Wait(Step.WaitingForLoadingPopup, PopupWaitTime);
    }

    /// <summary>Also when it fails on the way.</summary>
    protected override void OnCompleted() => Unlock();

    protected override void OnKill() => Unlock();

    private void Unlock()
    {
        if (_isLocked)
            Context.Controls.ChangeTechnicalLockUI(false);
        _isLocked = false;
    }

    private void Wait(Step step, float hardWaitTime)
    {
        _step = step;
        _softWaitTime = MaxWaitTime;
        _hardWaitTime = hardWaitTime;
    }
}
