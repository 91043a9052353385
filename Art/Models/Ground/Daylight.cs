using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// How much of the sky a point sees, reckoned from the heights of the cells around it and kept in the vertices: corners and
/// the feet of walls lie in a soft dark, whatever the sun does.
/// </summary>
internal static class Daylight
{
    private const int Directions = 12;
    private static readonly (float Away, float Weight)[] Looks = [(.14f, 1), (.4f, .8f), (.85f, .5f)];
    private static readonly Vector2[] Ways =
    [
        .. Enumerable
            .Range(0, Directions)
            .Select(i => new Vector2(MathF.Cos(i * MathF.Tau / Directions), MathF.Sin(i * MathF.Tau / Directions))),
    ];

    public static float Open(Terrain terrain, Vector3 p, Vector3 n) =>
        .12f + .88f * Math.Clamp(n.Y > .5f ? OfGround(terrain, p, n) : OfWall(terrain, p, n), 0, 1);

    private static float OfGround(Terrain terrain, Vector3 p, Vector3 n)
    {
        float closed = 0;
        foreach (var way in Ways)
            closed += Closed(terrain, p + n * .07f, way);
        return 1 - closed / Directions - OfFeet(terrain, p);
    }

    private static float OfFeet(Terrain terrain, Vector3 p)
    {
        var (x, z) = Space.Cell(p);
        float dark = 0;
        for (int dz = -1; dz <= 1; dz++)
        for (int dx = -1; dx <= 1; dx++)
            if (terrain[x + dx, z + dz].Foot is > 0 and var foot)
                dark += .4f * Math.Clamp(1 - (Vector2.Distance(new(x + dx, z + dz), new(p.X, p.Z)) - foot) / .4f, 0, 1);
        return dark;
    }

    /// <summary>Only what lies before a wall counts; its foot is darker than its top.</summary>
    private static float OfWall(Terrain terrain, Vector3 p, Vector3 n)
    {
        float closed = 0,
            all = 0;
        foreach (var way in Ways)
        {
            float before = way.X * n.X + way.Y * n.Z;
            if (before <= .01f)
                continue;
            closed += before * Closed(terrain, p + n * .07f, way);
            all += before;
        }
        float foot = terrain.Solid(new(p.X + n.X * .3f, p.Z + n.Z * .3f)),
            rise = Math.Clamp((p.Y - foot) / .45f, 0, 1);
        return (all > 0 ? 1 - closed / all : 1) * (.6f + .4f * rise);
    }

    private static float Closed(Terrain terrain, Vector3 q, Vector2 way)
    {
        float most = 0;
        foreach (var (away, weight) in Looks)
            most = MathF.Max(most, weight * Math.Clamp((terrain.Solid(new Vector2(q.X, q.Z) + way * away) - q.Y) / (away + .12f), 0, 1));
        return most;
    }
}
