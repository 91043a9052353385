/*
 * Builds, places and closes tooltips. TooltipPieces makes the bubble with its arrow and leaves it
 * inactive. A positioned Open then turns pixels into interface units, picks a side, clamps the
 * bubble, aims the arrow and activates the object last; the plain Open only activates it where it
 * stands. Update closes it on a released click if Open asked for that.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Interface;

/// <summary>A small bubble that explains something on the screen: it points at its place, and keeps itself inside the window.</summary>
public class TooltipBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>The side of the bubble that carries the arrow: at its top, the bubble hangs below the place.</summary>
    public enum ArrowPosition
    {
        Auto,
        Top,
        Left,
        Bottom,
        Right,
    }

    /// <summary>Units that stay free at the edges of the window, and between the place and the bubble.</summary>
    private const float SCREEN_OFFSET = 5,
        ARROW_OFFSET = 25;

    private bool _closeOnClick,
        _destroyWhenClosed;
    /// <summary>
    /// Update ignores a release in this frame, so the click that opens the tooltip can't also close
    /// it at once.
    /// </summary>
    private int _openedAt;

    public Image Arrow { get; set; } = null!;

    public void Open(bool closeOnClick)
    {
        (_closeOnClick, _openedAt) = (closeOnClick, Host.Clock.Frame);
        Object.Active = true;
    }

    /// <param name="at">what it points at, in pixels of the window</param>
    public void Open(bool closeOnClick, Vector2 at, Vector2 bubbleSize, ArrowPosition arrowPosition = ArrowPosition.Auto)
    {
        var rect = (RectTransform)Transform;
        float scale = rect.WorldScale.X;
        Vector2 window = Host.Get<Application>().Size / scale,
            point = at / scale,
            half = bubbleSize / 2;
        if (arrowPosition == ArrowPosition.Auto)
            arrowPosition = Choose(point, window, half);
        // Y grows upward, so an arrow at the top moves the middle of the bubble down by half its
        // height plus the gap: for a height of 100, by 50 + 25 = 75.
        var way = arrowPosition switch
        {
            ArrowPosition.Top => new Vector2(0, -half.Y - ARROW_OFFSET),
            ArrowPosition.Bottom => new(0, half.Y + ARROW_OFFSET),
            ArrowPosition.Left => new(half.X + ARROW_OFFSET, 0),
            _ => new(-half.X - ARROW_OFFSET, 0),
        };
        var low = half + new Vector2(SCREEN_OFFSET);
        // Max keeps the upper bound from falling below the lower one. A bubble too large for the
        // window keeps its margin at the left and at the bottom, and runs over the other edges.
        var middle = Vector2.Clamp(point + way, low, Vector2.Max(low, window - low));
        rect.Set(new Place(Vector2.Zero, Vector2.Zero, new(.5f), middle, bubbleSize));
        // Measured from the clamped middle, so the arrow still follows the place when the window's
        // edge has pushed the bubble aside.
        PointAt(point - middle, half, arrowPosition);
        Open(closeOnClick);
    }

    /// <summary>Away from the nearest edge of the window.</summary>
    private static ArrowPosition Choose(Vector2 point, Vector2 window, Vector2 half)
    {
        bool isLeft = point.X < window.X / 2,
            isHigh = point.Y > window.Y / 2;
        // Half the bubble is taken off the room beside and added to the room above or below, which
        // favours the sides. In a window of 1000 by 600, a bubble of 300 by 100 for the point
        // (200, 300) compares 200 - 150 = 50 with 300 + 50 = 350: the arrow goes left, and the
        // bubble stands to the right.
        float beside = (isLeft ? point.X : window.X - point.X) - half.X,
            above = (isHigh ? window.Y - point.Y : point.Y) + half.Y;
        return beside < above
            ? isLeft
                ? ArrowPosition.Left
                : ArrowPosition.Right
            : isHigh
                ? ArrowPosition.Top
                : ArrowPosition.Bottom;
    }

    private void PointAt(Vector2 place, Vector2 half, ArrowPosition side)
    {
        bool isUpright = side is ArrowPosition.Top or ArrowPosition.Bottom;
        float sign = side is ArrowPosition.Top or ArrowPosition.Right ? 1 : -1;
        // Keeps the middle of the arrow 28 units away from the corners; the bounds stay in order
        // for bubbles of at least 56 units each way.
        var edge = Vector2.Clamp(place, new Vector2(28) - half, half - new Vector2(28));
        Arrow.Rect.AnchoredPosition = isUpright ? new(edge.X, sign * (half.Y + 6)) : new(sign * (half.X + 6), edge.Y);
        Arrow.Transform.LocalRotation = Space.Turn(
            0,
            0,
            side switch
            {
                ArrowPosition.Top => 180,
                ArrowPosition.Right => 90,
                ArrowPosition.Left => -90,
                _ => 0,
            }
        );
    }

    public void Close()
    {
        Object.Active = false;
        if (_destroyWhenClosed)
            Object.Destroy();
    }

    /// <summary>
    /// From then on the next Close destroys the object, so whoever holds the tooltip must not open
    /// it again.
    /// </summary>
    public void SetDestroyWhenClosed() => _destroyWhenClosed = true;

    public bool IsOpen() => Object.Active;

    protected override void Update()
    {
        if (_closeOnClick && Host.Clock.Frame != _openedAt && Host.Get<InputState>().Released())
            Close();
    }
}

/// <summary>Says one text.</summary>
public sealed class TextTooltipBehaviour : TooltipBehaviour
{
    public Label Label { get; set; } = null!;

    public void Open(bool closeOnClick, Vector2 at, Vector2 bubbleSize, ArrowPosition arrowPosition, string locaKey)
    {
        LocalizationBehaviour.Handle(Label, locaKey);
        Open(closeOnClick, at, bubbleSize, arrowPosition);
    }
}

public static class TooltipPieces
{
    /// <summary>A dark bubble, closed until somebody opens it.</summary>
    public static T Tooltip<T>(this UiBuilder ui, Action<T, UiBuilder> content)
        where T : TooltipBehaviour, new()
    {
        T tooltip = null!;
        ui.Piece("tip", Place.Center(300, 100), tip =>
        {
            var arrow = tip.Image("kit/tip-tail", Place.Center(48, 38));
            arrow.Catches = false;
            tooltip = tip.Object.Add<T>(t => t.Arrow = arrow);
            content(tooltip, tip);
        });
        // The callback has to have run by now, as it is what assigns the tooltip.
        tooltip.Object.Active = false;
        return tooltip;
    }

    /// <summary>It may lie over what it explains, which can be pressed all the same.</summary>
    public static TextTooltipBehaviour TextTooltip(this UiBuilder ui) =>
        ui.Tooltip<TextTooltipBehaviour>(
            static (tooltip, tip) =>
            {
                tip.Object.Get<Image>()!.Catches = false;
                tooltip.Label = tip.Label("", Styles.Tip, Place.Fill(20, 10, 20, 12), Align.Center);
            }
        );
}
