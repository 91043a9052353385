/*
 * Puts the tip of a hand or an arrow on a point of the window and keeps it moving, tapping in
 * place or stroking from one point to another. Pointing and dragging both go through MoveTo, which
 * sets the object's own position, while turns, flips and the tapping sway are put on Holder inside
 * it. Update plays the movement that _isDragging chooses and fades a resting hand. Pointing does
 * not show a hidden hand, so ShowHand is needed with it; a drag calls it itself.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>The hand, or an arrow, that shows where to tap or how to drag. Its own place is the tip of its finger.</summary>
public sealed class TutorialHandBehavior : Component
{
    public enum GraphicsType
    {
        HAND,
        ARROW,
    }

    /// <summary>Where it points to.</summary>
    public enum HandDirection
    {
        /// <summary>
        /// The finger points up, so the hand stands below its target; likewise Left stands at the
        /// right edge.
        /// </summary>
        Top,
        Bottom,
        Left,
        Right,
    }

    private const float StrokeTime = 1.2f,
        Poke = 10;

    /// <summary>After so many seconds in one place it lets what lies under it be read.</summary>
    private const float Fades = 3;

    /// <summary>As much of the hand as must be seen.</summary>
    private const float Length = 170;

    private bool _isDragging;
    /// <summary>
    /// _time is the share of the stroke that is done, from 0 to 1; _restsFor counts seconds.
    /// </summary>
    private float _time,
        _restsFor;
    private Vector2 _startPosition,
        _endPosition;

    public RectTransform Holder { get; private set; } = null!;
    public SceneObject HandGraphicsHolder { get; private set; } = null!;
    public SceneObject ArrowGraphicsHolder { get; private set; } = null!;
    public Image AdditionalImage { get; private set; } = null!;

    protected override void OnCreate() => Object.With(ui => Holder = ui.Box("Holder", Place.Center(0, 0), holder =>
            {
                AdditionalImage = holder.Icon("icons/placeholder_material_shop", Place.Center(120, 120));
                HandGraphicsHolder = Look(holder, "art/hand", new(190, 221), new(.41f, .96f));
                ArrowGraphicsHolder = Look(holder, "icons/signpost", new(96, 96), new(.5f, 1));
                AdditionalImage.Object.Active = ArrowGraphicsHolder.Active = false;
            }));

    /// <summary>
    /// The tip is the pivot and sits on the middle of the holder, so turning or flipping the holder
    /// leaves the finger on its point.
    /// </summary>
    private static SceneObject Look(UiBuilder ui, string picture, Vector2 size, Vector2 tip) =>
        ui.Icon(picture, new Place(new(.5f), new(.5f), tip, Vector2.Zero, size)).Object;

    public void SetGraphicsType(GraphicsType type)
    {
        if (type is not (GraphicsType.HAND or GraphicsType.ARROW))
            return;
        ArrowGraphicsHolder.Active = type == GraphicsType.ARROW;
        HandGraphicsHolder.Active = type == GraphicsType.HAND;
    }

    public void SetHandDirection(HandDirection direction) =>
        Holder.LocalRotation = Space.Turn(
            0,
            0,
            direction switch
            {
                HandDirection.Bottom => 180,
                HandDirection.Left => 90,
                HandDirection.Right => 270,
                _ => 0,
            }
        );

    public void PointHandOnPosition(Vector2 targetPosition, HandDirection handDirection, bool flipX = false, bool flipY = false)
    {
        _isDragging = false;
        MoveTo(targetPosition);
        Holder.LocalScale = new(flipX ? -1 : 1, flipY ? -1 : 1, 1);
        SetHandDirection(handDirection);
    }

    /// <summary>
    /// Stands beside it, at the middle of that side; at another one where the window has more room for a hand.
    /// </summary>
    public void PointAt(RectTransform target, HandDirection direction, Vector2 offset = default, bool flipX = false, bool flipY = false)
    {
        // The wished side wins if it has room, else the first of these four that has; if none has,
        // the wish stands.
        if (!HasRoom(target, direction))
            foreach (
                var other in new ReadOnlySpan<HandDirection>([
                    HandDirection.Left,
                    HandDirection.Right,
                    HandDirection.Bottom,
                    HandDirection.Top,
                ])
            )
                if (HasRoom(target, other))
                {
                    direction = other;
                    break;
                }
        // The offset is in the target's units: 10 at a world scale of 2 is 20 pixels.
        PointHandOnPosition(Side(target, direction) + offset * target.WorldScale.X, direction, flipX, flipY);
    }

    private static Vector2 Side(RectTransform target, HandDirection direction)
    {
        var side = direction switch
        {
            HandDirection.Top => new Vector2(.5f, 0),
            HandDirection.Bottom => new(.5f, 1),
            HandDirection.Left => new(1, .5f),
            _ => new(0, .5f),
        };
        // Counted from the pivot: for Top, a target of 200 by 80 with its pivot in the middle
        // gives (0, -40), the middle of its lower edge.
        return target.Out(target.Size * (side - target.Pivot));
    }

    private bool HasRoom(RectTransform target, HandDirection direction)
    {
        // The tip is in pixels, so the length is scaled to match: at a scale of 2 the hand needs
        // 340 pixels up to the window's edge.
        var (tip, window, length) = (Side(target, direction), Host.Get<Application>().Size, Length * Transform.WorldScale.X);
        return direction switch
            {
                HandDirection.Top => tip.Y,
                HandDirection.Bottom => window.Y - tip.Y,
                HandDirection.Left => window.X - tip.X,
                _ => tip.X,
            } >= length;
    }

    /// <summary>Shows one stroke after the other.</summary>
    public void DragHandOnPosition(Vector2 startPosition, Vector2 endPosition)
    {
        (_startPosition, _endPosition) = (startPosition, endPosition);
        // A stroke under way goes on with the new ends, so calling this in every frame does not
        // start it over.
        if (_isDragging)
            return;
        Holder.LocalRotation = Quaternion.Identity;
        MoveTo(startPosition);
        ShowHand();
        (_isDragging, _time) = (true, 0);
    }

    public void SetAdditionalSprite(string? picture, Vector2 size = default, Vector2 offset = default)
    {
        AdditionalImage.Object.Active = picture != null;
        if (picture == null)
            return;
        AdditionalImage.Picture = Host.Get<Assets>().Get<Picture>(picture);
        AdditionalImage.Rect.Set(Place.Center(size.X, size.Y, offset.X, offset.Y));
    }

    public void ShowHand()
    {
        // Only a hidden hand begins its rest anew; calling this in every frame does not hold up
        // the fading.
        if (!Object.Active)
            _restsFor = 0;
        Object.Active = true;
    }

    public void HideHand()
    {
        _isDragging = false;
        Object.Active = false;
    }

    private void MoveTo(Vector2 screen)
    {
        // A shift of up to one pixel still counts as rest, so a trembling target does not undo the
        // fading.
        if (Vector2.DistanceSquared(Transform.Position.AsVector2(), screen) > 1)
            _restsFor = 0;
        Transform.Position = new(screen, 0);
    }

    protected override void Update()
    {
        // Takes back the last sway, which would otherwise shift a stroke that follows a tap.
        Holder.AnchoredPosition = Vector2.Zero;
        _restsFor += Host.Clock.Delta;
        // Full up to 3 seconds, .75 at 3.5, and .5 from 4 on; the arrow does not fade.
        HandGraphicsHolder.Get<Image>()!.Alpha = 1 - .5f * Math.Clamp(_restsFor - Fades, 0, 1);
        if (!_isDragging)
        {
            // it taps in the air, a little way back from where it points
            var back =
                Vector3.Transform(-Vector3.UnitY, Holder.LocalRotation) * Poke * (1 - MathF.Abs(MathF.Sin((float)Host.Clock.Time * 3)));
            Holder.AnchoredPosition = new(back.X, back.Y);
            return;
        }
        _time += Host.Clock.Delta / StrokeTime;
        MoveTo(Vector2.Lerp(_startPosition, _endPosition, Math.Clamp(_time, 0, 1)));
        // The end was reached in this frame, so the next one sets out from the start again.
        if (_time >= 1)
            _time = 0;
    }
}
