using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Goes along when the player's figure walks out of the window, and only as far as it takes to see them. Whoever has dragged the
/// ground away looks at something else, and is left alone until the figure comes into sight again.
/// </summary>
internal sealed class LocationCameraCompanion(LocationCamera rig)
{
    /// <summary>Parts of the window that lie under counters and buttons, and of the way that are left after a 60th of a second.</summary>
    private const float Side = .08f, Top = .14f, Bottom = .17f, Left = .94f;
    /// <summary>In a tall window the sides of a large place are hidden: some cells ahead are seen, too, or a way out stays unknown.</summary>
    private const float TallSide = .2f;

    private Vector3 _before;
    private bool _isInSight;

    public void Update(float delta)
    {
        if (LocationCamera.Context.LocationInitializerManagerBehaviour?.Player is not { } player || delta <= 0) return;
        var at = player.Transform.Position;
        bool walks = Vector3.DistanceSquared(at, _before) is > 1e-6f and < 1;      // farther is no step
        _before = at;
        if (walks && rig.Focus.HoldsView && !rig.Focus.IsBusy) rig.Focus.Stop();      // whoever walks on has seen enough
        var (window, seen) = (rig.Host.Get<Application>().Size, rig.Camera.ToScreen(at));
        float side = WindowShape.IsTall(rig.Host) && HidesSides ? TallSide : Side;
        var outside = (rig.ShowsAll ? new(Beyond(seen.X / window.X, 0, 1), Beyond(seen.Y / window.Y, 0, 1))
            : new Vector2(Beyond(seen.X / window.X, side, 1 - side), Beyond(seen.Y / window.Y, Bottom, 1 - Top))) * window;
        if (outside == Vector2.Zero) _isInSight = true;
        else if (rig.Input.IsDragging) _isInSight = false;
        else if (walks && _isInSight && !rig.Focus.IsBusy && !rig.IsCameraControlLocked())
            rig.Input.Pan(-outside * (1 - MathF.Pow(Left, delta * 60)));
    }

    private bool HidesSides => rig.Inside(new(-1000, 0, 0)).X < rig.Inside(new(1000, 0, 0)).X;

    private static float Beyond(float at, float from, float to) => at - Math.Clamp(at, from, to);
}
