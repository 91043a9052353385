using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// Where the interface of a place stands, in a wide window and in a tall one: it is laid out from here, and whatever keeps clear of it looks
/// here. Nothing is seen between a part and the corner that it stands in.
/// </summary>
public static class Overlay
{
    /// <summary>The counters and the task, the name of the place, its stars, and the ways to other screens.</summary>
    public static readonly (Place Wide, Place Tall) Hud = (Place.At(16, 16, 284, 476), Place.At(16, 92, 688, 200)),
        Sign = (Place.TopRight(88, 14, 300, 60), Place.At(16, 14, 300, 60)),
        Stars = (Place.TopRight(104, 72, 196, 40), Place.TopRight(92, 26, 196, 40)),
        Ways = (Place.BottomRight(12, 12, 88, 600), Place.BottomRight(16, 16, 688, 116));

    private static readonly (Place Wide, Place Tall)[] All = [Hud, Sign, Stars, Ways];

    /// <param name="point">from the lower left corner of the window; all in units of the interface</param>
    /// <param name="air">so near is too near</param>
    public static bool Covers(Vector2 point, Vector2 window, float air)
    {
        foreach (var (wide, tall) in All)
        {
            var part = window.Y > window.X ? tall : wide;
            var beyond = Vector2.Abs(point - part.AnchorMin * window) - part.Reach;
            if (MathF.Max(beyond.X, beyond.Y) < air)
                return true;
        }
        return false;
    }
}
