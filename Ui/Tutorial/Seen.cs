using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Ui.Tutorial;

/// <summary>A rectangle of the window, in pixels.</summary>
public readonly record struct Area(Vector2 Low, Vector2 High)
{
    public Vector2 Middle => (Low + High) / 2;
    public Vector2 Size => High - Low;
}

internal static class Seen
{
    /// <summary>
    /// Where something is seen, a button as well as a stone; none while it is hidden, gone, or not wholly in the window. Of a long list it
    /// is the part that is not scrolled away.
    /// </summary>
    public static Area? In(SceneObject? target)
    {
        if (!target.Alive() || !target.ActiveInTree)
            return null;
        Span<Vector2> corners = stackalloc Vector2[8];
        if (target.Transform is RectTransform rect)
            rect.GetCorners(corners = corners[..4]);
        else if (!Project(target, corners))
            return null;
        Vector2 low = corners[0],
            high = low;
        foreach (var corner in corners)
            (low, high) = (Vector2.Min(low, corner), Vector2.Max(high, corner));
        if (target.Parent?.Get<ScrollView>() is { } list)
        {
            list.Rect.GetCorners(corners);
            (low, high) = (Vector2.Max(low, corners[0]), Vector2.Min(high, corners[2]));
        }
        var window = target.Host.Get<Application>().Size;
        return low.X >= 0 && low.Y >= 0 && high.X <= window.X && high.Y <= window.Y ? new(low, high) : null;
    }

    /// <summary>The box in which a thing of the world can be touched.</summary>
    private static bool Project(SceneObject target, Span<Vector2> corners)
    {
        if (target.Host.Get<Cameras>().Main is not { } camera)
            return false;
        var box = target.GetBelow<Collider>();
        var (at, middle, half) = (box?.Transform ?? target.Transform, box?.Center ?? Vector3.Zero, (box?.Size ?? Vector3.One) / 2);
        for (int i = 0; i < 8; i++)
        {
            var corner = camera.ToScreen(at.PointOut(middle + half * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1)));
            corners[i] = new(corner.X, corner.Y);
        }
        return true;
    }
}
