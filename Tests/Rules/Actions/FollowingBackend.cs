/*
 * Plays the backend for a Stretch by processing the game's commands and script steps against the
 * stretch's own model. SendCommand and Note hand everything to a CommandsSender, and Listen
 * updates it; the sender has this object as its request sender, so its batches arrive in
 * SendDataAsync. There the script steps of a command are followed before the command itself is
 * processed, and Tell records each result in Story. When asked to begin anew, Tell also rebuilds
 * the stretch after each entry, and the scripts with it.
 */
using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Quests;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Location;
using Quarrymoor.Server.Quests;

namespace Quarrymoor.Rules.Actions;

/// <summary>The other side of a stretch: it does what the game sends, in the order in which the game's own sender brings it.</summary>
internal sealed class FollowingBackend : IBackendFacade, IRequestSender
{
    private readonly Stretch _stretch;
    private readonly bool _beginsAnew;
    private CommandsSender _sender;
    /// <summary>
    /// Bound to one Model and one Location, so it has to be replaced whenever the stretch is read
    /// anew.
    /// </summary>
    private LocationScripts _scripts;

    /// <param name="beginsAnew">after each step it is read anew from what it has stored</param>
    public FollowingBackend(Stretch stretch, bool beginsAnew)
    {
        (_stretch, _beginsAnew) = (stretch, beginsAnew);
        _scripts = new(stretch.Model, stretch.Location, []);
        _sender = NewSender();
    }

    private CommandsSender NewSender()
    {
        var clock = new Clock(TimeProvider.System);
        return new("", new BackendTime(clock), clock, static _ => { }, this, null, autoSendSeconds: 0);
    }

    /// <summary>Everything that came, and a mark at what was refused.</summary>
    public List<string> Story { get; } = [];
    /// <summary>
    /// Once set it stays set, even through BeginAnew, so one check at the end of a test covers the
    /// whole story.
    /// </summary>
    public bool HasRefused { get; private set; }

    public void Listen() => _sender.Update();

    /// <summary>The player is gone.</summary>
    /// <param name="hearsTheRest">false: the game was killed, and what it has not sent never comes</param>
    public void End(bool hearsTheRest = true)
    {
        // The rest is heard before the scripts end, because commands still on their way need them
        // to follow their steps.
        while (hearsTheRest && !_sender.IsIdle)
            Listen();
        _scripts.End();
        _stretch.Model.EventAggregator.DispatchAsyncEvents();
    }

    /// <summary>The player is there again.</summary>
    public void BeginAnew()
    {
        // Whatever the old sender still held is not carried over. The scripts come last, as they
        // take the Model and Location that the stretch has after its own BeginAnew, and they start
        // with nothing waiting.
        _sender = NewSender();
        _stretch.BeginAnew(_stretch);
        _scripts = new(_stretch.Model, _stretch.Location, []);
    }

    public void SendCommand(CommandData commandData, bool sendAsap) => _sender.AddCommand(commandData, sendAsap);

    public void Note(IEventLog happened) => _sender.Note(happened);

    /// <summary>
    /// The answer reports success even for a refused command; refusals show in Story and HasRefused
    /// instead. The url and the retry count play no part.
    /// </summary>
    public Task<T> SendDataAsync<T>(string url, object? data, int maxRetryCount)
        where T : ResponseData, new()
    {
        foreach (var command in ((CommandCollection)data!).Commands)
        {
            // The field is read again for each step, since Tell may just have replaced the
            // scripts.
            foreach (var step in (command.Events ?? []).Cast<ScriptStep>())
                Tell($"{step.Type} {step.Action} {step.Happening} {step.Cell} at {step.Place}", _scripts.Follow(step));
            _stretch.Model.EventAggregator.DispatchAsyncEvents();
            var input = (ICommandInputData)command.Parameters!;
            // A heartbeat can bring script steps, which are told above, but has no command of its
            // own to process.
            if (input is HeartbeatSender.DummyInputData)
                continue;
            // A quest step is first checked against the rules, and if it is not done the model
            // does not process it. Other inputs go straight to the model.
            bool isDone =
                (input is not QuestStepCompleteInput done || QuestRules.IsDone(_stretch.Model, done.QuestStepDefinitionId))
                && _stretch.Model.Process(input, GameModelContext.CommandProcessorType.Client);
            // each cell is paid for
            if (input is LocationMoveDraggableBaseInput drag)
                _stretch.Model.Process(
                    new ActionTileDragInput(drag.LocationDefinitionId, drag.TileDefinitionId, drag.DraggablePath.TileDefinitionIds.Count),
                    GameModelContext.CommandProcessorType.Client
                );
            _stretch.Model.EventAggregator.DispatchAsyncEvents();
            _scripts.After(input);
            // Comes last because it may replace the model and the scripts, while the lines above
            // need the ones that saw the command.
            Tell(command.Command, isDone);
        }
        return Task.FromResult(new T { Success = true });
    }

    private void Tell(string what, bool isDone)
    {
        Story.Add(isDone ? what : $"{what} REFUSED");
        HasRefused |= !isDone;
        if (!_beginsAnew)
            return;
        _stretch.Model.EventAggregator.DispatchAsyncEvents();
        // Taken from the old scripts before the stretch is rebuilt. The trip through JSON means
        // that only what can be stored reaches the new ones.
        var waiting = Json.Read<List<WaitingScript>>(Json.Write(_scripts.Waiting))!;
        _stretch.BeginAnew(_stretch);
        _scripts = new(_stretch.Model, _stretch.Location, waiting);
    }

    IRequestSender IBackendFacade.RequestSender => this;

    string IBackendFacade.GetUrl(string url) => "";

    void IBackendFacade.SendAsyncCommand(CommandData commandData) => throw new NotSupportedException();

    void IBackendFacade.SetHeartbeatAutoSendTimeCallback(Func<TimeSpan>? callback) => throw new NotSupportedException();

    Task<T> IRequestSender.SendGetAsync<T>(string url, int maxRetryCount) => throw new NotSupportedException();

    Task<RequestResult> IRequestSender.SendRawAsync(RequestData requestData, int maxRetryCount) => throw new NotSupportedException();
}
