using System.Numerics;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Whoever takes hold of a stone sees every cell that it can go to: the view moves over them, and away from them where there are many. A
/// place that was seen as a whole is seen so from above, too.
/// </summary>
internal sealed class LocationCameraReach(LocationCamera rig)
{
    /// <summary>Cells that are seen around the marked ones.</summary>
    private const float Rim = .9f,
        Seconds = .6f;

    /// <summary>Seconds with free hands until the view comes back: the next stone may be taken at once.</summary>
    private const float Patience = 3;

    private (float Before, float Far)? _distance;
    private float _free;

    public void OnDragStart(ActorActionDragStart.ActorActionDragStartEvent _)
    {
        var context = LocationCamera.Context;
        if (
            context.LocationInitializerManagerBehaviour?.Player?.LocationActorComponent.DraggableData is not { IsGhostWalk: false } held
            || !held.DraggableTile.IsDraggable()
        )
            return;
        GridPosition[] cells = [held.DraggablePosition, .. held.PushPositions, .. held.PullPositions];
        var low = new Vector2(cells.Min(static c => c.X), cells.Min(static c => c.Z)) - new Vector2(Rim);
        var high = new Vector2(cells.Max(static c => c.X), cells.Max(static c => c.Z)) + new Vector2(Rim);
        if (rig.ShowsAll)
            (low, high) = (Vector2.Min(low, new(-Rim)), Vector2.Max(high, rig.Cells + new Vector2(Rim - 1)));
        float now = rig.GetDistance(),
            tilt = context.SettingsManager.IsCameraTiltOnDragEnabled ? LocationCameraLensControllers.TopDown : rig.GetTilt();
        var (seen, needed) = (rig.Seen(now, tilt), high - low);
        float farther = MathF.Max(1, MathF.Max(needed.X / seen.X, needed.Y / seen.Y));
        if (farther > 1)
        {
            _distance = (_distance?.Before ?? now, now * farther);
            rig.SetDistance(now * farther, Seconds);
        }
        var half = seen * farther / 2;
        Vector2 at = new(rig.Position.X, rig.Position.Z),
            to = Vector2.Clamp(at, high - half, low + half);
        if (to != at)
            context.EventAggregator.Trigger(
                new LocationCameraFocusController.OnLocationCameraFocusEvent
                {
                    FocusTargetPosition = new(to.X, rig.Position.Y, to.Y),
                    Time = Seconds,
                }
            );
    }

    /// <summary>Whoever has zoomed meanwhile keeps their distance, and nobody aims in a scene.</summary>
    public void Update(float delta)
    {
        if (_distance is not { } distance)
            return;
        bool isHolding = LocationCamera.Context.LocationInitializerManagerBehaviour?.Player?.LocationActorComponent.DraggableData != null;
        _free = isHolding ? 0 : _free + delta;
        if (_free < Patience && !rig.IsCameraControlLocked())
            return;
        _distance = null;
        if (MathF.Abs(rig.GetDistance() - distance.Far) < .01f)
            rig.SetDistance(distance.Before, Seconds);
    }
}
