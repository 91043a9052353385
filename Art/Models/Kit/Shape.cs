using System.Numerics;

namespace Quarrymoor.Art.Models.Kit;

/// <summary>Convex outlines seen from above, anticlockwise: x to the right, y of the vector away from the viewer.</summary>
public static class Shape
{
    public static List<Vector2> Rectangle(float x0, float z0, float x1, float z1) => [new(x0, z0), new(x1, z0), new(x1, z1), new(x0, z1)];

    public static List<Vector2> Square(float x, float z, float half) => Rectangle(x - half, z - half, x + half, z + half);

    /// <summary>A rectangle whose corners are cut.</summary>
    public static List<Vector2> Rounded(float x0, float z0, float x1, float z1, float r) =>
        [
            new(x0 + r, z0),
            new(x1 - r, z0),
            new(x1, z0 + r),
            new(x1, z1 - r),
            new(x1 - r, z1),
            new(x0 + r, z1),
            new(x0, z1 - r),
            new(x0, z0 + r),
        ];

    public static List<Vector2> Ring(float radius, int corners, float turn = 0, Vector2 center = default) =>
        [
            .. Enumerable
                .Range(0, corners)
                .Select(i =>
                    center + radius * new Vector2(MathF.Cos(turn + i * MathF.Tau / corners), MathF.Sin(turn + i * MathF.Tau / corners))
                ),
        ];

    /// <summary>What lies behind a line, seen along its normal.</summary>
    public static List<Vector2> Cut(List<Vector2> outline, Vector2 at, Vector2 normal)
    {
        var kept = new List<Vector2>();
        for (int i = 0; i < outline.Count; i++)
        {
            Vector2 a = outline[i],
                b = outline[(i + 1) % outline.Count];
            float da = Vector2.Dot(a - at, normal),
                db = Vector2.Dot(b - at, normal);
            if (da <= 0)
                kept.Add(a);
            if (da < 0 != db < 0 && da != db)
                kept.Add(Vector2.Lerp(a, b, da / (da - db)));
        }
        return kept;
    }

    /// <summary>Drawn in by a distance on every side; empty when nothing is left.</summary>
    public static List<Vector2> Inset(List<Vector2> outline, float by)
    {
        var result = outline;
        for (int i = 0; i < outline.Count && result.Count > 2; i++)
        {
            Vector2 a = outline[i],
                b = outline[(i + 1) % outline.Count];
            if (Vector2.DistanceSquared(a, b) > 1e-8f)
                result = Cut(result, a - Outward(a, b) * by, Outward(a, b));
        }
        return result.Count < 3 ? [] : result;
    }

    /// <summary>Away from the inside, at the edge from one corner to the next.</summary>
    public static Vector2 Outward(Vector2 from, Vector2 to) => Vector2.Normalize(new(to.Y - from.Y, from.X - to.X));

    public static Vector2 Middle(List<Vector2> outline)
    {
        var sum = Vector2.Zero;
        foreach (var p in outline)
            sum += p;
        return sum / outline.Count;
    }

    /// <summary>The part of an outline that is nearer to each seed than to the others.</summary>
    public static List<List<Vector2>> Cells(List<Vector2> outline, IReadOnlyList<Vector2> seeds)
    {
        var cells = new List<List<Vector2>>();
        foreach (var seed in seeds)
        {
            var cell = outline;
            foreach (var other in seeds)
                if (other != seed && cell.Count > 2)
                    cell = Cut(cell, (seed + other) / 2, Vector2.Normalize(other - seed));
            if (cell.Count > 2)
                cells.Add(cell);
        }
        return cells;
    }
}
