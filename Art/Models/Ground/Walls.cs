using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>Walls with a cap of pale stones that tells the plan from above, and what holds a floor together where it ends.</summary>
internal static class Walls
{
    private const float Cap = .13f, Over = .03f, JointDeep = .045f;
    /// <summary>Half the depth of a low wall.</summary>
    private const float Thin = .28f;

    /// <summary>As high as somebody's hat.</summary>
    public static void Add(MeshBuilder b, Terrain t, int x, int z)
    {
        float y = t[x, z].Height, body = y + 1 - Cap;
        for (int side = 0; side < 4; side++)
        {
            var there = t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z];
            if (there.Cover != Cover.Wall || there.Height < y - .1f) AddCourses(b, t, x, z, side, y, body);
        }
        float Reach(int side) => t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z].Cover == Cover.Wall ? .5f : .5f + Over;
        var chance = t.Chance(x, z, 4);
        var rest = Shape.Rectangle(x - Reach(3), z - Reach(0), x + Reach(1), z + Reach(2));
        AddCap(b, t, rest, body, y + 1, Split(rest, ref chance), ref chance);
    }

    /// <summary>A stone across, and two beside it: no two caps are alike, and none looks like a fence.</summary>
    private static List<List<Vector2>> Split(List<Vector2> square, ref Chance chance)
    {
        float turn = chance.Below(4) * MathF.PI / 2 + chance.Between(-.12f, .12f);
        Vector2 normal = new(MathF.Cos(turn), MathF.Sin(turn)), along = new(-normal.Y, normal.X), middle = Shape.Middle(square) + normal * chance.Between(0, .1f);
        var two = Shape.Cut(square, middle, normal);
        var joint = Shape.Middle(two) + along * chance.Between(-.12f, .12f);
        along = Vector2.Normalize(along + normal * chance.Between(-.12f, .12f));
        return [Shape.Cut(square, middle, -normal), Shape.Cut(two, joint, along), Shape.Cut(two, joint, -along)];
    }

    private static void AddCap(MeshBuilder b, Terrain t, List<Vector2> outline, float y0, float y1, List<List<Vector2>> stones, ref Chance chance)
    {
        var cap = t.Palette.WallCap;
        b.Prism(outline, y0, y1 - JointDeep, 0, new Tone(cap.Shadow, cap.Side, cap.Shadow, cap.Shadow));
        foreach (var stone in stones)
            b.Prism(Shape.Inset(stone, .017f), y0, y1 + chance.Between(-.012f, .015f), .04f, (chance.Next() < .22f ? cap.Mix(t.Palette.Moss, .5f) : cap).Vary(chance.Around(1, .045f)), static _ => null);
    }

    /// <summary>Low and thin, so that nothing behind it is hidden: arms to its neighbours, or one piece across the cell.</summary>
    public static void AddLow(MeshBuilder b, Terrain t, int x, int z)
    {
        bool Goes(int side) => GoesOn(t, x, z, side);
        bool across = Goes(1) || Goes(3) || !Goes(0) && !Goes(2);
        if (across) AddRun(b, t, Shape.Rectangle(x - (Goes(3) || !Goes(0) && !Goes(2) ? .5f : Thin), z - Thin, x + (Goes(1) || !Goes(0) && !Goes(2) ? .5f : Thin), z + Thin), x, z, true);
        if (Goes(0)) AddRun(b, t, Shape.Rectangle(x - Thin, z - .5f, x + Thin, across ? z - Thin : z), x, z, false);
        if (Goes(2)) AddRun(b, t, Shape.Rectangle(x - Thin, across ? z + Thin : z, x + Thin, z + .5f), x, z, false);
    }

    /// <summary>To a wall that stands on lower ground nothing leads: it would hang in the air.</summary>
    private static bool GoesOn(Terrain t, int x, int z, int side)
    {
        var next = t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z];
        return next.Cover is Cover.LowWall or Cover.Wall && next.Height > t[x, z].Height - .05f;
    }

    /// <summary>An end that nobody sees, because the wall goes on.</summary>
    private static bool Meets(Terrain t, int x, int z, int side, Vector2 from, Vector2 to)
    {
        var (dx, dz) = Terrain.Sides[side];
        var middle = (from + to) / 2 - new Vector2(x, z);
        return GoesOn(t, x, z, side) || Vector2.Dot(middle, new(dx, dz)) < Thin - .01f;
    }

    private static void AddRun(MeshBuilder b, Terrain t, List<Vector2> outline, int x, int z, bool alongX)
    {
        float y = t[x, z].Height, body = y + .42f - Cap;
        for (int side = 0; side < 4; side++)
        {
            Vector2 from = outline[side], to = outline[(side + 1) % 4];
            if (Meets(t, x, z, side, from, to)) continue;
            var chance = t.Chance(x, z, 10 + side);
            Masonry.Add(b, t.Palette, from, to, y - .03f, body, ref chance);
        }
        var cap = t.Chance(x, z, alongX ? 4 : 5);
        float length = alongX ? outline[2].X - outline[0].X : outline[2].Y - outline[0].Y;
        int stones = length < .6f ? 1 : 2;
        var grown = Shape.Rectangle(outline[0].X, outline[0].Y - (alongX ? Over : 0), outline[2].X, outline[2].Y + (alongX ? Over : 0));
        if (!alongX) grown = Shape.Rectangle(outline[0].X - Over, outline[0].Y, outline[2].X + Over, outline[2].Y);
        Vector2 normal = Vector2.Normalize(alongX ? new(1, cap.Between(-.14f, .14f)) : new(cap.Between(-.14f, .14f), 1)), joint = Shape.Middle(grown) + normal * cap.Between(-.1f, .1f) * length;
        AddCap(b, t, grown, body, y + .42f, stones == 1 ? [grown] : [Shape.Cut(grown, joint, normal), Shape.Cut(grown, joint, -normal)], ref cap);
    }

    // ---- where the ground falls

    /// <summary>One side of a cell, from a height up to a height.</summary>
    public static void AddCourses(MeshBuilder b, Terrain t, int x, int z, int side, float low, float high)
    {
        var corners = Shape.Square(x, z, .5f);
        var chance = t.Chance(x, z, 20 + side);
        Masonry.Add(b, t.Palette, corners[side], corners[(side + 1) % 4], low, high, ref chance);
    }

    /// <summary>The long pale stones that hold a floor together where it ends.</summary>
    public static void AddRim(MeshBuilder b, Terrain t, int x, int z, int side)
    {
        var chance = t.Chance(x, z, 30 + side);
        var corners = Shape.Square(x, z, .5f);
        Vector2 from = corners[side], along = corners[(side + 1) % 4] - from, outward = new(Terrain.Sides[side].X, Terrain.Sides[side].Z);
        var tone = t.Palette.Floor with { Top = t.Palette.Floor.Edge };
        float joint = chance.Between(.35f, .65f), y = t[x, z].Height;
        foreach (var (start, end) in new[] { (0f, joint), (joint, 1f) })
        {
            Vector2 p = from + along * (start + .008f) - outward * .035f, q = from + along * (end - .008f) + outward * .04f;
            Vector2 low = Vector2.Min(p, q), high = Vector2.Max(p, q);
            b.Prism(Shape.Rectangle(low.X, low.Y, high.X, high.Y), y - .11f, y + chance.Between(.002f, .014f), .016f, tone.Vary(chance.Around(1, .03f)), k => k == side ? tone : null);
        }
        if (chance.Next() < .3f) Growth.AddTuft(b, t.Palette, MeshBuilder.Up(from + along * joint + outward * .05f, y - .1f), ref chance);
    }
}
