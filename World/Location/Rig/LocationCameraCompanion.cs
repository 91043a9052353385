using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Goes along when the player's figure walks out of the window, and only as far as it takes to see them. Whoever has dragged the
/// ground away looks at something else, and is left alone until the figure comes into sight again. In a tall window, where the cells are
/// small, it waits until nobody aims at one of them.
/// </summary>
internal sealed class LocationCameraCompanion(LocationCamera rig)
{
    /// <summary>Parts of the window that lie under counters and buttons, and of the way that are left after a 60th of a second.</summary>
    private const float Side = .08f,
        Top = .14f,
        Bottom = .17f,
        Left = .94f;

    /// <summary>Seconds after a tap in which the next one is aimed, and those that it takes to come after the figure then.</summary>
    private const float Aims = 3,
        ComesAfter = .6f;

    private Vector3 _before;
    private bool _isInSight,
        _isLeftBehind;
    private float _rested;

    public void Update(float delta)
    {
        if (LocationCamera.Context.LocationInitializerManagerBehaviour?.Player is not { } player || delta <= 0)
            return;
        var at = player.Transform.Position;
        bool walks = Vector3.DistanceSquared(at, _before) is > 1e-6f and < 1; // farther is no step
        _before = at;
        if (walks && rig.Focus.HoldsView && !rig.Focus.IsBusy)
            rig.Focus.Stop(); // whoever walks on has seen enough
        var (window, seen) = (rig.Host.Get<Application>().Size, rig.Camera.ToScreen(at));
        var outside =
            (
                rig.ShowsAll
                    ? new(Beyond(seen.X / window.X, 0, 1), Beyond(seen.Y / window.Y, 0, 1))
                    : new Vector2(Beyond(seen.X / window.X, Side, 1 - Side), Beyond(seen.Y / window.Y, Bottom, 1 - Top))
            ) * window;
        _rested = rig.Input.IsHeld || player.LocationActorComponent.DraggableData != null ? 0 : _rested + delta;
        if (outside == Vector2.Zero)
            (_isInSight, _isLeftBehind) = (true, false);
        else if (rig.Input.IsDragging)
            (_isInSight, _isLeftBehind) = (false, false);
        else if (_isInSight && rig.Focus is { IsBusy: false, HoldsView: false } && !rig.IsCameraControlLocked())
        {
            if (WindowShape.IsTall(rig.Host))
                ComeAfter(player, walks);
            else if (walks)
                rig.Input.Pan(-outside * (1 - MathF.Pow(Left, delta * 60)));
        }
    }

    private void ComeAfter(ILocationActorObject player, bool walks)
    {
        _isLeftBehind |= walks;
        if (!_isLeftBehind || _rested < Aims)
            return;
        _isLeftBehind = false;
        rig.Focus.OnLocationCameraFocus(new() { FocusTargetTransform = player.Transform, Time = ComesAfter });
    }

    private static float Beyond(float at, float from, float to) => at - Math.Clamp(at, from, to);
}
