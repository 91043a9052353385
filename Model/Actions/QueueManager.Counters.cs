using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

// Some decorations stand or are turned as counters say: a hand that shows a number, a weight on a scale. Their records name the state and
// not the place, so the model is right at once, and only what is seen has to follow.
public sealed partial class QueueManager
{
    private void FollowCounter(TileId counter)
    {
        if (!stage.IsSeen)
            return;
        foreach (var record in _locationModel!.SessionData.Tiles ?? [])
        {
            if (Reads<ActionPayloadMove>(record.PositionStateId, counter) is { } move)
                Follow(record, move);
            if (Reads<ActionPayloadRotate>(record.RotationStateId, counter) is { } turn)
                Follow(record, turn);
        }
    }

    private void Follow(TileSessionData record, LocationDecorationActionPayloadBase state)
    {
        if (_locationModel!.LocationPresentationModel.GetLocationObjectByDecorationId(record.TileDefinitionId) is { } thing)
            Begin([new LocationActionDecorationMotion(new(stage, _locationModel), thing, record, state)]);
    }

    private T? Reads<T>(string? stateId, TileId counter)
        where T : LocationDecorationActionPayloadBase
    {
        if (string.IsNullOrEmpty(stateId))
            return null;
        if (_locationModel!.LocationDefinitions!.GetLocationDecorationStateDefinition(stateId).PayloadDeserialized is not T state)
            return null;
        var (uses, x, y, z) = state switch
        {
            ActionPayloadMove m => (m.IsUseIntCounters, m.UseIntCountersX, m.UseIntCountersY, m.UseIntCountersZ),
            ActionPayloadRotate r => (r.IsUseIntCounters, r.UseIntCountersX, r.UseIntCountersY, r.UseIntCountersZ),
            _ => default,
        };
        return uses && (x?.TileId == counter || y?.TileId == counter || z?.TileId == counter) ? state : null;
    }
}
