using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>What is seen of a list through its window, found once for all of its items.</summary>
public readonly struct RectVisibilityTester
{
    /// <summary>Beyond the tolerance: what is about to scroll in is there already.</summary>
    private const float Ahead = 100;

    private readonly Vector2 _low,
        _high;

    public RectVisibilityTester(RectTransform viewport, RectTransform content, float tolerance)
    {
        Span<Vector2> viewportCorners = stackalloc Vector2[4];
        viewport.GetCorners(viewportCorners);
        var margin = new Vector2(tolerance + Ahead);
        (_low, _high) = (content.In(viewportCorners[0]) - margin, content.In(viewportCorners[2]) + margin);
    }

    /// <summary>Also of an item that is larger than the window.</summary>
    public bool IsRectVisible(RectTransform item)
    {
        var corner = new Vector2(item.LocalPosition.X, item.LocalPosition.Y) - item.Size * item.Pivot;
        return corner.X < _high.X && corner.Y < _high.Y && corner.X + item.Size.X > _low.X && corner.Y + item.Size.Y > _low.Y;
    }
}
