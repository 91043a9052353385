/*
 * Points from the edge of the picture to a delver that is outside it. Build lays out two invisible
 * areas, one that decides whether the delver is seen and a smaller one that keeps the indicator
 * clear of the overlays. Update asks the PetManager whether there is anything to point at, and
 * Show then places, scales and turns the indicator. Both areas are compared with the delver in
 * screen space.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Pet;

/// <summary>The delver leads out of the picture: an arrow at its edge says where to, smaller the further it is.</summary>
public sealed class PetOffscreenIndicatorBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float MinIndicatorScale = .3f,
        MaxIndicatorScale = 1,
        OffscreenIndicatorScaleDistance = 2000,
        Room = 80; // from its middle to the tip of the arrow, and a little air

    private RectTransform _indicator = null!,
        _indicatorArrow = null!,
        _offscreenRect = null!,
        _borderRect = null!;

    internal static void Build(UiBuilder ui)
    {
        var holder = ui.Box("PetIndicator", Place.Fill());
        holder.Object.With(box =>
        {
            var offscreen = box.Box("Seen", Place.Fill());
            var (left, above, right) = (Overlay.Hud.Wide.Reach.X, Overlay.Stars.Wide.Reach.Y, Overlay.Ways.Wide.Reach.X);
            var border = box.Part<Group>("Border", Place.Fill(left + Room, above + Room, right + Room, Room))
                .Tall(Place.Fill(Room, Overlay.Hud.Tall.Reach.Y + Room, Room, Overlay.Ways.Tall.Reach.Y + Room));
            RectTransform arrow = null!;
            var indicator = box.Box("Indicator", Place.Center(96, 96), i =>
            {
                arrow = i.Box("Arrow", Place.Fill(), static a =>
                    a.Icon("kit/pointer", Place.Top(-16, 34, 40)).Transform.LocalRotation = Space.Turn(0, 0, 90)
                );
                i.Piece("medal", Place.Fill(), static m => m.Icon("icons/delver", Place.Center(64, 64)).WearsItsCoat()).Catches = false;
            });
            // The behaviour sits on the holder, which stays active while the indicator is switched
            // on and off. OnCreate already needs _indicator, so the fields are filled in this
            // callback.
            holder.Object.Add<PetOffscreenIndicatorBehaviour>(p =>
            {
                p._indicator = indicator;
                p._indicatorArrow = arrow;
                p._offscreenRect = offscreen;
                p._borderRect = (RectTransform)border.Transform;
            });
        });
    }

    protected override void OnCreate() => _indicator.Object.Active = false;

    protected override void Update()
    {
        // While hidden it looks only in high-priority updates; once shown it follows the delver in
        // every update.
        if (!_indicator.Object.Active && !UpdateState.HighPriorityPrimeUpdate)
            return;
        // Show stands last because it moves the indicator as well as answering: it runs only with
        // an active finder and a delver to point at.
        _indicator.Object.Active =
            Context.PetManager.IsLastTileFinderActive() && Context.PetManager.GetPetSceneObject is { } pet && Show(pet);
    }

    /// <returns>false: the delver is in the picture</returns>
    private bool Show(SceneObject pet)
    {
        if (Host.Get<Cameras>().Main is not { } camera)
            return false;
        var seen = camera.ToScreen(pet.Transform.Position);
        var at = new Vector2(seen.X, seen.Y);
        var (low, high) = UiRectToScreenSpace(_offscreenRect);
        // A point equals its clamped self just when it lies inside or on the border. In an area
        // from (0, 0) to (1000, 600), (1200, 300) becomes (1000, 300) and so is outside.
        if (at == Vector2.Clamp(at, low, high))
            return false;
        (low, high) = UiRectToScreenSpace(_borderRect);
        var edge = Vector2.Clamp(at, low, high);
        _indicator.Position = new(edge, 0);
        // Shrinks with the distance from the edge down to the minimum: 0 gives 1, 700 gives 1 -
        // .35 = .65, and from 1400 on it stays at .3.
        float scale =
            MaxIndicatorScale
            - MathF.Min(Vector2.Distance(at, edge) / OffscreenIndicatorScaleDistance, MaxIndicatorScale - MinIndicatorScale);
        _indicator.LocalScale = new(scale, scale, 1);
        var way = at - edge;
        // Atan2 counts from the right, but the pointer sits at the top of its box, hence the 90
        // degrees less: straight up gives 90 - 90 = 0, to the right 0 - 90 = -90.
        _indicatorArrow.LocalRotation = Space.Turn(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
        return true;
    }

    /// <summary>
    /// Two opposite corners are enough for the area. Min and Max put them in order, as
    /// Vector2.Clamp needs low before high.
    /// </summary>
    public static (Vector2 Low, Vector2 High) UiRectToScreenSpace(RectTransform transform)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        transform.GetCorners(corners);
        return (Vector2.Min(corners[0], corners[2]), Vector2.Max(corners[0], corners[2]));
    }
}
