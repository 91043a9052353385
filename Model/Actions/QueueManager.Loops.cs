using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

// What decorations do again and again. Their records say it, so it also goes on at the next visit, and on both sides.
public sealed partial class QueueManager
{
    /// <summary>Seconds. What takes less would keep both sides busy with nothing else.</summary>
    private const float ShortestRound = .5f;

    /// <param name="Next">when another one may begin</param>
    private readonly record struct Round(LocationComponentActionQueue Queue, float Next);

    private const float Never = float.MaxValue;

    private readonly Dictionary<TileId, Round> _loops = [];
    private float _now;

    /// <summary>Above all actions of a loop: whoever asks the chain upwards learns that it is one.</summary>
    private sealed class StartLoopRoot : IActionParentGetter
    {
        public static readonly StartLoopRoot Instance = new();
        public IActionParentGetter? ActionParent => null;
        public string ThisActionName => "start_loop";
        public ActionBase? ThisActionBase => null;
    }

    private static bool IsInLoop(IActionParentGetter action)
    {
        for (var above = action.ActionParent; above != null; above = above.ActionParent)
            if (above is StartLoopRoot)
                return true;
        return false;
    }

    /// <summary>Each loop begins anew as soon as its last round is over.</summary>
    private void TurnLoops()
    {
        if (_isFinishing || _isEndless || _locationModel?.SessionData.Tiles is not { } records)
            return;
        foreach (var record in records)
            if (
                record is { IsLoopStarted: true, SequenceStateId.Length: > 0 }
                && (!_loops.TryGetValue(record.TileDefinitionId, out var round) || IsOver(round))
            )
                _loops[record.TileDefinitionId] = BeginRound(record);
    }

    private Round BeginRound(TileSessionData record)
    {
        try
        {
            return new(PlaySequence(record.SequenceStateId!, record.TileDefinitionId), _now + ShortestRound);
        }
        catch (Exception e)
        {
            Log.Error($"Nobody can play what {record.TileDefinitionId.Id} does again and again: {e.Message}");
            return new(new LocationComponentActionQueueSerial(isSendingCommandToServer: false), Never);
        }
    }

    /// <summary>Where somebody else says when something begins, the next round is ready in time.</summary>
    private bool IsOver(Round round) => round.Queue.IsCompleted() && (_now >= round.Next || IsTold && round.Next < Never);

    /// <summary>What is still to come of the rounds that have begun. Whoever leaves does not wait for it.</summary>
    internal IEnumerable<WaitingScript> GetRounds() =>
        _loops.Where(static l => !l.Value.Queue.IsCompleted()).Select(static l => l.Value.Queue.GetRest() with { Loop = l.Key });

    private LocationComponentActionQueue PlaySequence(string stateId, TileId decoration) =>
        CreateAndStartActionsQueue(
            _locationModel!
                .LocationDefinitions!.GetLocationDecorationStateDefinition(stateId)
                .GetPayload<Location.Payloads.ActionPayloadSequence>()
                .GetLocationActionsData(),
            StartLoopRoot.Instance,
            null,
            PlaceOf(0, decoration.Id)
        );

    /// <summary>What has begun ends, and what was to come after it does not. If the record still wants a loop, it begins anew.</summary>
    internal void EndLoop(TileId decoration)
    {
        if (_loops.Remove(decoration, out var round))
            round.Queue.ClearQueue(forceCancel: false);
    }
}
