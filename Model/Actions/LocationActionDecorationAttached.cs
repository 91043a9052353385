/*
 * Ties a decoration to a scene object for as long as the tile keeps the state it had at the start.
 * OnExecuted makes the attachment, OnUpdate moves it on, and both ways of ending go through LetGo.
 * That puts the decoration where the state wants it left and sends the place to Location, so the
 * model agrees with what is seen.
 */
using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// A decoration goes where something else goes, until it gets into another state. Only the game knows where that has taken it, so the
/// backend is told.
/// </summary>
public sealed class LocationActionDecorationAttached(
    ActionBase.Parameters parameters,
    ILocationObjectBase thing,
    TileSessionData tile,
    LocationDecorationActionPayloadBase state
) : ActionBase(parameters)
{
    private readonly ILocationObjectComponentMovable _place = thing.GetLevelComponentMovable();
    private string? _stateId;
    private ILocationAttachment? _attachment;
    /// <summary>
    /// Where the decoration was before it was attached; one way of stopping brings it back there.
    /// </summary>
    private (Vector3 Position, Vector3 Rotation) _first;

    public override bool IsEndless => true;
    private string? StateId => state is ActionPayloadFollowTarget ? tile.FollowTargetStateId : tile.RotationWithTargetStateId;

    protected override void OnExecuted()
    {
        // Older holders of this tile end first, because their LetGo may still move the decoration.
        // Noting the place before that would remember the wrong one.
        foreach (var holder in Queues.GetCollidingActions<LocationActionDecorationAttached>(a => a != this && a.TileId == TileId))
            holder.Complete();
        (_stateId, _first) = (StateId, (_place.GetPosition(), _place.GetRotationEuler()));
        var target = state switch
        {
            ActionPayloadFollowTarget follow => follow.TargetToFollow,
            ActionPayloadSyncTransformWithTarget sync => sync.TargetToSyncBy,
            _ => throw new ArgumentOutOfRangeException(nameof(state), state.ActionTypeEnum, "Nothing follows by it."),
        };
        if (target != null && Location.GetSceneObject(target) is { } leader)
            _attachment = thing.AttachTo(leader, state);
        // Without a target, or without an object for it in the scene, there is nothing to wait
        // for.
        if (_attachment == null)
            Complete();
    }

    private TileId TileId => tile.TileDefinitionId;

    protected override void OnUpdate(float deltaTime)
    {
        // A new state id means that the tile has got into another state, even one of the same
        // kind.
        if (StateId == _stateId)
            _attachment?.Update(Margin, deltaTime);
        else
            Complete();
    }

    /// <summary>Counters may stand for single axes, and change meanwhile.</summary>
    private Vector3 Margin =>
        state switch
        {
            ActionPayloadFollowTarget f => With(f.PositionMargin, f.UseIntCountersX, f.UseIntCountersY, f.UseIntCountersZ),
            ActionPayloadSyncTransformWithTarget s => With(s.PositionMargin, s.UseIntCountersX, s.UseIntCountersY, s.UseIntCountersZ),
            _ => default,
        };

    /// <summary>
    /// An axis without a counter keeps its fixed margin, and a counter without session data counts
    /// as 0. A margin of (1, 2, 3) with a Y counter at 5 gives (1, 5, 3).
    /// </summary>
    private Vector3 With(Vector3 margin, TileId? x, TileId? y, TileId? z)
    {
        float Axis(TileId? counter, float otherwise) => counter is null ? otherwise : Location.GetTileSessionData(counter)?.Value ?? 0;
        return new(Axis(x, margin.X), Axis(y, margin.Y), Axis(z, margin.Z));
    }

    protected override void OnCompleted() => LetGo();

    protected override void OnKill() => LetGo();

    private void LetGo()
    {
        // What was never attached has nothing to write back. Clearing the field before End also
        // keeps a second call from doing it all again.
        if (_attachment is not { } attachment)
            return;
        _attachment = null;
        attachment.End();
        var (stop, custom) =
            state is ActionPayloadFollowTarget follow ? (follow.StopFollowTypeRaw, follow.StopFollowWithCustomPosition)
            : state is ActionPayloadSyncTransformWithTarget sync ? (sync.StopSyncTypeRaw, sync.StopSyncCustomPosition)
            : default;
        // 0 leaves it where it is, 1 takes it back to where it started, and 2 puts it on the
        // custom position but keeps its present rotation.
        var (position, rotation) = stop switch
        {
            0 => (_place.GetPosition(), _place.GetRotationEuler()),
            1 => _first,
            2 => (Location.GetPositionWorld(custom ?? new()), _place.GetRotationEuler()),
            _ => throw new ArgumentOutOfRangeException(nameof(state), stop, "Nobody can stop like that."),
        };
        _place.SetPosition(position);
        _place.SetRotationEuler(rotation);
        // The rest of the decoration's payload is kept; only its transform is replaced, with
        // position and rotation both marked as set.
        var payload = tile.GetDecorationPayload();
        payload.TransformPayload = new()
        {
            IsPosition = true,
            Position = position,
            IsRotation = true,
            Rotation = rotation,
        };
        Location.ProcessUpdateDecorationCommand(this, TileId, payload);
    }
}
