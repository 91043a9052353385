/*
 * Sets the inset of one edge at a time by rewriting a single component of OffsetMin or OffsetMax,
 * so the other edges keep theirs.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface;

/// <summary>How far the edges of a rectangle lie inside those of its anchors.</summary>
public static class UiRectExtensions
{
    public static Vector3 GetSize(this RectTransform rect) => new(rect.Size, 0);

    public static void SetLeft(this RectTransform rt, float left) => rt.OffsetMin = rt.OffsetMin with { X = left };

    /// <summary>
    /// Negated because OffsetMax grows outward: an inset of 10 is stored as -10, and a negative
    /// inset widens the rectangle.
    /// </summary>
    public static void SetRight(this RectTransform rt, float right) => rt.OffsetMax = rt.OffsetMax with { X = -right };

    public static void SetTop(this RectTransform rt, float top) => rt.OffsetMax = rt.OffsetMax with { Y = -top };

    public static void SetBottom(this RectTransform rt, float bottom) => rt.OffsetMin = rt.OffsetMin with { Y = bottom };
}
