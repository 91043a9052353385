using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>Ends what the player was about to do when somebody has gone, or has become busy with a script, on the way to them.</summary>
public sealed class ActorActionTalkCheck(ActionBase.Parameters parameters, IReadOnlyActorModel talkToActorModel) : ActionBase(parameters)
{
    protected override void OnExecuted()
    {
        var partner = talkToActorModel.SessionData;
        if (!partner.Active || Queues.AggregateAllRunningActions().Exists(a => a.ActorId == partner.LocationActorDefinitionId))
            ClearQueue(forceCancel: true);
        else
            Complete();
    }
}

/// <summary>
/// Somebody says what their state has to say, in a popup that the player closes, or in a bubble that nobody waits for. One speaks at a
/// time. A talk that was dropped while its popup is open still ends properly when that closes.
/// </summary>
/// <param name="talkToActor">where they stand; null: nobody asks how far that is</param>
/// <param name="executedByPlayer">the player asked for it</param>
/// <param name="skipStartCommand">the model knows of it already</param>
[ScriptAction("start_talk_to_actor", Words = ["actor_id"])]
public sealed class ActorActionTalk(
    ActionBase.Parameters parameters,
    IReadOnlyActorModel actor,
    ILocationActorComponent? actorComponent,
    ILocationActorObject? talkToActor,
    IReadOnlyActorModel talkToActorModel,
    bool executedByPlayer,
    bool skipStartCommand
) : ActionBase(parameters)
{
    public readonly record struct ActorActionTalkEvent : IEvent;

    private LocationActorStateDefinition? _state;

    public ActorActionTalk(Parameters parameters)
        : this(parameters, ScriptedActions.ActorOf(parameters)) { }

    /// <summary>The script, or somebody's new state, lets them speak.</summary>
    internal ActorActionTalk(Parameters parameters, IReadOnlyActorModel talkTo)
        : this(
            parameters,
            parameters.LocationModel.GetPlayerActorModelReadOnly()!,
            parameters.Context.QueueManager.GetActor(parameters.LocationModel.GetPlayerActorModelReadOnly()!).GetLevelComponentActor(),
            parameters.Context.QueueManager.GetActor(talkTo),
            talkTo,
            executedByPlayer: false,
            skipStartCommand: false
        ) { }

    public override bool CanBeKilled => true;

    /// <summary>Others may still be speaking before.</summary>
    internal bool IsOpen => State == ActionState.Runs;
    internal ActorId Partner => talkToActorModel.SessionData.LocationActorDefinitionId;
    private bool IsOutOfRange =>
        executedByPlayer
        && !_state!.IsRemote
        && actorComponent != null
        && talkToActor != null
        && Location.IsOutOfRange(actorComponent, talkToActor.GetLevelComponentActor().GetTilePosition());

    protected override bool HasToWait => Context.Popups.IsSpeechOpen;

    protected override void OnExecuted()
    {
        if (Saved is { State: ActionState.Runs })
            skipStartCommand = actor.SessionData.TalksTo == Partner;
        Location.GetEventAggregator().Trigger(new ActorActionTalkEvent());
        _state = GetState();
        if (_state == null || IsOutOfRange)
        {
            Complete();
            return;
        }
        bool staysOpen = Queues.IsLeft && IsLast && !_state.IsBubble && !skipStartCommand && actor.SessionData.TalksTo == null;
        if (!skipStartCommand)
            Location.ProcessStartTalkToActorCommand(
                GetCommandProcessorType(),
                CellOfActor(),
                actor.SessionData.LocationActorDefinitionId,
                Partner,
                executedByPlayer && !_state.IsRemote
            );
        TellAll(); // scripts may give them something else to say, such as thanks
        if (State == ActionState.Ended)
            return;
        if (staysOpen)
        {
            Complete();
            return;
        }
        if (!_state.IsBubble)
        {
            Context.Popups.OpenSpeech(Location, talkToActorModel, executedByPlayer, isResumed: skipStartCommand, OnDialogClosed);
            return;
        }
        Context.Markers.ShowSpeechBubble(talkToActorModel, executedByPlayer);
        OnDialogClosed();
    }

    /// <summary>Null when there is nothing to say.</summary>
    private LocationActorStateDefinition? GetState()
    {
        if (talkToActorModel.SessionData.State is not { } id)
            return null;
        if (Definitions.GetLocationActorStateDefinition(id) is not { } state)
        {
            Log.Error($"Actor state definition not found! {id}");
            return null;
        }
        if (state.Payload.ActorStateSpeeches is { Count: > 0 })
            return state;
        Log.Warning($"Trying to talk in state {id} but there are no texts!");
        return null;
    }

    /// <summary>The state may be another one by now, or none: the talk ends as what it began as.</summary>
    private void OnDialogClosed()
    {
        if (State == ActionState.Ended)
            return;
        Location.ProcessFinishTalkToActorCommand(
            _state!.IsBubble && !skipStartCommand
                ? GameModelContext.CommandProcessorType.Client
                : GameModelContext.CommandProcessorType.Server,
            CellOfActor(),
            actor.SessionData.LocationActorDefinitionId,
            Partner,
            executedByPlayer && !_state.IsRemote
        );
        Complete();
    }

    /// <summary>The game has told the backend that the popup was closed; the command that said so has done the rest.</summary>
    internal void EndNow() => Complete();

    protected internal override bool IsHalfDone => true;

    private GridPosition CellOfActor() =>
        actorComponent?.GetTilePosition() ?? Location.GetPositionGrid(actor.SessionData.CurrentActiveTileDefinitionId);
}

/// <summary>The player reads a sign. What waits for that begins when it is closed.</summary>
public sealed class ActorActionSignRead(
    ActionBase.Parameters parameters,
    ILocationTileComponentReadable componentReadable,
    ILocationActorComponent? actorComponent
) : ActionBase(parameters)
{
    private readonly TileId _tileId = componentReadable.GetTileId();
    private bool IsOutOfRange => actorComponent != null && Location.IsOutOfRange(actorComponent, _tileId);

    protected override TakesEffect TakesEffect => TakesEffect.AtItsEnd;

    protected override void OnExecutedServerCommand()
    {
        if (actorComponent != null && !IsOutOfRange)
            Location.ProcessReadSignCommand(
                GetCommandProcessorType(),
                actorComponent.GetTilePosition(),
                _tileId,
                actorComponent.GetActorId()!
            );
    }

    protected override void OnExecuted()
    {
        if (IsOutOfRange)
            Complete();
        else
            Context.Popups.OpenSign(Definitions.GetLocationTileDefinition(_tileId)!, Complete);
    }
}
