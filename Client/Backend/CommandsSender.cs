using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Utilities;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Backend;

/// <summary>
/// Brings commands to the backend in numbered collections, one at a time and in order: every three seconds, at the 21st command,
/// or at once for those that must not wait. With a backend in the same program nothing is gained by collecting: then every frame
/// sends what there is. An answer that fails ends the sending for good: from there the two sides would differ,
/// and the game starts anew.
/// </summary>
public sealed class CommandsSender(
    string endpointUrl,
    BackendTime backendTime,
    Clock clock,
    Action<ResponseData> handleResponse,
    IRequestSender requestSender,
    Action<DateTime>? lostConnectionWarning,
    double autoSendSeconds = CommandsSender.CommandsAutoSendSeconds
)
{
    public const int CommandsCollectionSize = 20,
        MaxRetryCount = 5;
    public const double CommandsAutoSendSeconds = 3,
        LostConnectionWarningTime = 15,
        MaxCorrectionDelta = 5;

    private readonly Queue<CommandCollection> _collectionsQueue = new();
    private CommandCollection _nextCollection = new() { Id = 1 };
    private List<IEventLog> _notes = [];
    private double _lastCollectionAutoSend;
    private bool _sending;

    public bool IsStopped { get; private set; }

    /// <summary>The backend has not answered for a while; the next answer clears it.</summary>
    public bool IsLostConnectionWarningSet { get; private set; }

    /// <summary>
    /// What happened without a command goes with the next one, or alone when none comes: a game that ends before the player does anything
    /// more would take it along, and the backend would play the same scripts in another order.
    /// </summary>
    public void Note(IEventLog happened) => _notes.Add(happened);

    public void AddCommand(CommandData command, bool sendAsap)
    {
        if (_notes.Count > 0)
            (command.Events, _notes) = (_notes, []);
        command.Time = backendTime.GetTime().TruncateToSeconds();
        _nextCollection.Commands.Add(command);
        if (sendAsap)
        {
            command.Debug = new(_collectionsQueue.Count, string.Join(',', _collectionsQueue.Select(c => $"{c.Id}-{c.Commands.Count}")));
            _nextCollection.SetAsapFlag();
        }
        TryFinishCollection(fromAutoSend: false);
    }

    public void Update()
    {
        TryAutoSend();
        CheckConnection();
    }

    public void Stop() => IsStopped = true;

    /// <summary>Nothing waits and nothing is on its way.</summary>
    public bool IsIdle => !_sending && _collectionsQueue.Count == 0 && !_nextCollection.IsNotEmpty() && _notes.Count == 0;

    /// <summary>The next frame sends, whenever the last one did: a game that ends wants to lose nothing.</summary>
    public void SendNow() => _lastCollectionAutoSend = clock.Time - autoSendSeconds;

    private void TryFinishCollection(bool fromAutoSend)
    {
        bool due = _collectionsQueue.Count == 0 && (_nextCollection.AsapFlag || fromAutoSend);
        if (!_nextCollection.IsNotEmpty() || !due && _nextCollection.Commands.Count <= CommandsCollectionSize)
            return;
        _nextCollection.Time = backendTime.GetTime().TruncateToSeconds();
        _collectionsQueue.Enqueue(_nextCollection);
        if (_nextCollection.AsapFlag)
            _lastCollectionAutoSend = 0;
        _nextCollection = new() { Id = _nextCollection.Id + 1 };
    }

    private void TryAutoSend()
    {
        if (IsStopped || _sending || clock.Time < _lastCollectionAutoSend + autoSendSeconds)
            return;
        _lastCollectionAutoSend = clock.Time;
        if (_notes.Count > 0)
            AddCommand(HeartbeatSender.NewHeartbeat(), sendAsap: false);
        TryFinishCollection(fromAutoSend: true);
        if (_collectionsQueue.Count > 0)
            SendCollections().Forget();
    }

    private async Task SendCollections()
    {
        _sending = true;
        try
        {
            while (!IsStopped && _collectionsQueue.TryPeek(out var collection))
            {
                collection.SendTime = backendTime.GetTime();
                var answer = await Send(collection);
                if (IsStopped)
                    return;
                IsLostConnectionWarningSet = false;
                SyncTime(answer.Time);
                if (answer.Success)
                    _collectionsQueue.Dequeue();
                else
                {
                    Log.Error(
                        $"Command collection failed! Commands:{string.Concat(collection.Commands.Select(c => c.Command + ","))}",
                        BackendFacade.LOG_TAG
                    );
                    Stop();
                }
                handleResponse(answer);
            }
        }
        finally
        {
            _sending = false;
            if (_nextCollection.AsapFlag)
                _lastCollectionAutoSend = 0;
        }
    }

    /// <summary>A collection that cannot even be written would wait for ever, and all others behind it. It counts as refused.</summary>
    private async Task<CommandResponseData> Send(CommandCollection collection)
    {
        try
        {
            return await requestSender.SendDataAsync<CommandResponseData>(endpointUrl, collection, MaxRetryCount);
        }
        catch (Exception e)
        {
            return new()
            {
                Time = backendTime.GetLastTime(),
                Error = new(e.Message, $"{e}", ThornRequestSender.RequestFailed, null, TransportCode.Other),
            };
        }
    }

    /// <summary>Commands that still wait were stamped by our clock; it must not fall behind them.</summary>
    private void SyncTime(DateTime time)
    {
        var newest = _collectionsQueue.LastOrDefault()?.Time ?? time;
        backendTime.SyncTime(newest > time ? newest : time);
        if (backendTime.CorrectionDelta > MaxCorrectionDelta)
            Log.Warning($"MaxCorrectionDelta exceeded! correctionDelta={backendTime.CorrectionDelta}");
    }

    private void CheckConnection()
    {
        if (!_sending || IsLostConnectionWarningSet || !_collectionsQueue.TryPeek(out var collection))
            return;
        var now = backendTime.GetTime();
        if ((now - collection.SendTime).TotalSeconds <= LostConnectionWarningTime)
            return;
        IsLostConnectionWarningSet = true;
        lostConnectionWarning?.Invoke(now);
    }
}
