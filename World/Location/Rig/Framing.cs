using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// How a place is seen first: from so far, and so many cells beside its middle, that nothing which can be tapped lies outside the window
/// or under counters, quests or buttons.
/// </summary>
/// <param name="IsWhole">it has been found</param>
internal readonly record struct Framing(float Distance, Vector2 Aside, bool IsWhole)
{
    /// <summary>Cells that it may lie beside the middle, and from one try to the next.</summary>
    private const float Wide = 3,
        Deep = 1,
        Step = .25f;

    /// <summary>From there a cell is 27 units of the interface wide.</summary>
    private const float Farthest = 80;

    /// <summary>Air between the ground and the edges of the window.</summary>
    private const float Edge = 8;

    /// <summary>
    /// What lies over the world along both edges of a wide window, in units of the interface and with a little air around it: so wide,
    /// between two distances from the top. At the left the counters and the quests, at the right the name of the place and the ways to
    /// other screens.
    /// </summary>
    private static readonly (float Width, float From, float To)[] Left = [(Edge, 0, 9999), (212, 0, 165), (308, 164, 500)],
        Right = [(104, 0, 9999), (290, 0, 124)];

    /// <summary>The same in a tall one: the name, the counters and the quests above, the ways below.</summary>
    private const float Above = 300,
        Below = 150;

    private static readonly Vector2[] Tries =
    [
        .. from x in Steps(Wide) from z in Steps(Deep) let aside = new Vector2(x, z) orderby MathF.Abs(x) + MathF.Abs(z) select aside,
    ];

    private static IEnumerable<float> Steps(float far)
    {
        for (float at = -far; at <= far; at += Step)
            yield return at;
    }

    /// <summary>The nearest view that shows all of them; where none does, the one that hides the fewest.</summary>
    /// <param name="things">seen from the middle of the place</param>
    /// <param name="window">in units of the interface</param>
    public static Framing Of(IReadOnlyList<Vector3> things, Vector2 window, float fov, float tilt, float nearest)
    {
        var (best, fewest) = (new Framing(nearest, default, false), int.MaxValue);
        var sight = new Sight(window, fov, tilt);
        for (float distance = nearest; fewest > 0 && distance <= MathF.Max(nearest, Farthest); distance++)
            foreach (var aside in Tries)
            {
                int hidden = 0;
                var pivot = new Vector3(aside.X, 0, aside.Y);
                foreach (var thing in things)
                    if (sight.Hides(thing - pivot, distance) && ++hidden >= fewest)
                        break;
                if (hidden >= fewest)
                    continue;
                (best, fewest) = (new(distance, aside, hidden == 0), hidden);
                if (hidden == 0)
                    break;
            }
        return best;
    }

    /// <summary>How a window shows the things around the point that is looked at.</summary>
    /// <param name="window">in units of the interface</param>
    public readonly struct Sight(Vector2 window, float fov, float tilt)
    {
        private readonly (float Sin, float Cos) _tilt = MathF.SinCos(tilt * MathF.PI / 180);
        private readonly float _size = window.Y / 2 / MathF.Tan(fov * MathF.PI / 360),
            _taller = MathF.Max(1, window.Y / Canvas.Reference.Y);

        /// <summary>Outside the window, or under the interface.</summary>
        /// <param name="thing">as seen from that point</param>
        public bool Hides(Vector3 thing, float distance)
        {
            float scale = _size / (distance * _taller + thing.Z * _tilt.Cos - thing.Y * _tilt.Sin);
            return IsHidden(window.X / 2 + thing.X * scale, window.Y / 2 - (thing.Z * _tilt.Sin + thing.Y * _tilt.Cos) * scale, window);
        }
    }

    /// <param name="y">from the top</param>
    private static bool IsHidden(float x, float y, Vector2 window)
    {
        if (window.Y > window.X)
            return x < Edge || x > window.X - Edge || y < Above || y > window.Y - Below;
        if (y < Edge || y > window.Y - Edge)
            return true;
        foreach (var (width, from, to) in Left)
            if (x < width && y > from && y < to)
                return true;
        foreach (var (width, from, to) in Right)
            if (x > window.X - width && y > from && y < to)
                return true;
        return false;
    }
}
