using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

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

    /// <summary>Air between the ground and the interface, or the edges of the window.</summary>
    private const float Edge = 8;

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
            var at = window / 2 + new Vector2(thing.X, thing.Z * _tilt.Sin + thing.Y * _tilt.Cos) * scale;
            return at != Vector2.Clamp(at, new(Edge), window - new Vector2(Edge)) || Overlay.Covers(at, window, Edge);
        }
    }
}
