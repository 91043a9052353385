using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// Walls under calm slabs, one on each cell, that tell the plan from above; and what holds a floor together where it ends.
/// </summary>
internal static class Walls
{
    /// <summary>Three quarters of a tile, so that nothing behind is hidden; those in front of a place a third.</summary>
    public const float High = .74f,
        Low = .32f;
    private const float Slab = .12f,
        Joint = .012f,
        AtTheLeft = .05f,
        AtTheBack = .04f;

    /// <summary>Half the depth of a low wall.</summary>
    private const float Thin = .36f;

    public static void Add(MeshBuilder b, Terrain t, int x, int z)
    {
        float y = t[x, z].Height;
        for (int side = 0; side < 4; side++)
        {
            var there = t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z];
            if (there.Cover != Cover.Wall || there.Height < y - .1f)
                AddCourses(b, t, x, z, side, y, y + High - Slab);
        }
        bool Goes(int side) =>
            t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z] is { Cover: Cover.Wall } next && MathF.Abs(next.Height - y) < .1f;
        AddSlab(b, t, Shape.Square(x, z, .5f), y + High - Slab, y + High, Goes, t.Chance(x, z, 4));
    }

    /// <summary>Low, so that nothing behind it is hidden: arms to its neighbours, or one piece across the cell.</summary>
    public static void AddLow(MeshBuilder b, Terrain t, int x, int z)
    {
        bool Goes(int side) => GoesOn(t, x, z, side);
        bool across = Goes(1) || Goes(3) || !Goes(0) && !Goes(2);
        float y = t[x, z].Height;
        void Run(float x0, float z0, float x1, float z1, Func<int, bool> goes, int kind) =>
            AddSlab(b, t, Shape.Rectangle(x0, z0, x1, z1), y - .03f, y + Low, goes, t.Chance(x, z, kind));
        if (across)
            Run(x - .5f, z - Thin, x + .5f, z + Thin, side => side is 1 or 3 && Goes(side), 4);
        if (Goes(0))
            Run(
                x - Thin,
                z - .5f,
                x + Thin,
                across ? z - Thin
                    : Goes(2) ? z
                    : z + Thin,
                side => side == 0 || side == 2 && (across || Goes(2)),
                5
            );
        if (Goes(2))
            Run(
                x - Thin,
                across ? z + Thin
                    : Goes(0) ? z
                    : z - Thin,
                x + Thin,
                z + .5f,
                side => side == 2 || side == 0 && (across || Goes(0)),
                6
            );
    }

    /// <summary>Stumps on a kerb: nobody gets past them, light does, and one sees both from afar.</summary>
    public static void AddStumps(MeshBuilder b, Terrain t, int x, int z)
    {
        bool Goes(int side) => t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z].Cover is Cover.Stumps or Cover.LowWall or Cover.Wall;
        bool across = Goes(1) || Goes(3) || !Goes(0) && !Goes(2);
        float y = t[x, z].Height;
        void Piece(float along, float low, float length, float height, float depth, in Tone tone, float bevel) =>
            b.Block(
                x + (across ? along : 0),
                y + low,
                z + (across ? 0 : along),
                across ? length : depth,
                height,
                across ? depth : length,
                tone,
                bevel
            );
        Piece(0, -.02f, 1, .13f, .52f, t.Palette.WallCap, .02f);
        foreach (float at in (ReadOnlySpan<float>)[-.25f, .25f])
            Piece(at, .11f, .2f, .17f, .2f, t.Palette.Wall, .03f);
    }

    /// <summary>To a wall that stands on lower ground nothing leads: it would hang in the air.</summary>
    private static bool GoesOn(Terrain t, int x, int z, int side)
    {
        var next = t[x + Terrain.Sides[side].X, z + Terrain.Sides[side].Z];
        return next.Cover is Cover.LowWall or Cover.Wall && next.Height > t[x, z].Height - .05f;
    }

    /// <summary>One calm stone with a thin light at its left end and at its far side, where the wall ends.</summary>
    private static void AddSlab(
        MeshBuilder b,
        Terrain t,
        List<Vector2> outline,
        float low,
        float high,
        Func<int, bool> goesOn,
        Chance chance
    )
    {
        var tone = t.Palette.WallCap.Vary(chance.Around(1, .035f));
        var (from, to) = (outline[0], outline[2]);
        float left = from.X + (goesOn(3) ? Joint : 0),
            right = to.X - (goesOn(1) ? Joint : 0),
            near = from.Y + (goesOn(0) ? Joint : 0),
            far = to.Y - (goesOn(2) ? Joint : 0);
        b.Flat(outline, high - .02f, tone.Shadow); // seen in the joints
        for (int side = 0; side < 4; side++)
        {
            if (goesOn(side))
                continue;
            Vector2 p = outline[side],
                q = outline[(side + 1) % 4];
            b.Quad(
                MeshBuilder.Up(p, low),
                MeshBuilder.Up(p, high),
                MeshBuilder.Up(q, high),
                MeshBuilder.Up(q, low),
                tone.Shadow,
                tone.Side,
                tone.Side,
                tone.Shadow
            );
        }
        float lit = goesOn(3) ? left : left + AtTheLeft,
            back = goesOn(2) ? far : far - AtTheBack;
        b.Flat(Shape.Rectangle(lit, near, right, back), high, tone.Top);
        if (!goesOn(3))
            b.Flat(Shape.Rectangle(left, near, lit, far), high, tone.Edge);
        if (!goesOn(2))
            b.Flat(Shape.Rectangle(lit, back, right, far), high, tone.Edge);
        if (chance.Next() < .34f)
            AddMoss(b, t.Palette, outline, high, goesOn, ref chance);
    }

    /// <summary>A thin patch that creeps over an edge and hangs down from it.</summary>
    private static void AddMoss(MeshBuilder b, Palette palette, List<Vector2> outline, float y, Func<int, bool> goesOn, ref Chance chance)
    {
        int side = chance.Below(4),
            tried = 0;
        while (goesOn(side) && tried++ < 4)
            side = (side + 1) % 4;
        if (tried > 4 || side == 2)
            return; // at the far side one would see it cut off
        Vector2 from = outline[side],
            along = outline[(side + 1) % 4] - from,
            inward = -Shape.Outward(from, from + along);
        float half = chance.Between(.2f, .32f) * along.Length(),
            deep = chance.Between(.09f, .14f);
        var middle = from + along * chance.Between(.4f, .6f) - inward * .014f;
        List<Vector2> Patch(float size) =>
            [
                .. Enumerable
                    .Range(0, 7)
                    .Select(i =>
                        middle
                        + Vector2.Normalize(along) * half * size * MathF.Cos(i * MathF.PI / 6)
                        + inward * deep * size * MathF.Sin(i * MathF.PI / 6)
                    ),
            ];
        var (pale, moss, low) = (Vector4.Lerp(palette.Moss.Top, palette.Turf.Edge, .35f), palette.Moss.Top, palette.Moss.Side);
        b.Flat(Patch(1), y + .006f, pale);
        b.Flat(Patch(.86f), y + .012f, moss);
        const int Tongues = 5;
        var way = Vector2.Normalize(along);
        Vector3 On(float part, float down) => MeshBuilder.Up(middle + way * half * part, y + .012f - down);
        for (int i = 0; i < Tongues; i++)
        {
            float left = 2f * i / Tongues - 1,
                right = 2f * (i + 1) / Tongues - 1,
                down = (i % 2 == 0 ? .2f : .12f) * chance.Between(.8f, 1.2f) * (1.15f - MathF.Abs(left + right) / 2);
            Vector3 p = On(left, down * .7f),
                q = On(right, down * .7f);
            b.Quad(p, On(left, 0), On(right, 0), q, low, moss, moss, low);
            b.Triangle(q, On((left + right) / 2, down * 1.3f), p, low, low, low);
        }
    }

    // ---- where the ground falls

    /// <summary>One side of a cell, from a height up to a height.</summary>
    public static void AddCourses(MeshBuilder b, Terrain t, int x, int z, int side, float low, float high)
    {
        var corners = Shape.Square(x, z, .5f);
        var chance = t.Chance(x, z, 20 + side);
        Masonry.Add(b, t.Palette.WallSide, t.Palette.Bricks, corners[side], corners[(side + 1) % 4], low, high, ref chance);
    }

    /// <summary>The long pale stones that hold a floor together where it ends.</summary>
    public static void AddRim(MeshBuilder b, Terrain t, int x, int z, int side)
    {
        var chance = t.Chance(x, z, 30 + side);
        var corners = Shape.Square(x, z, .5f);
        Vector2 from = corners[side],
            along = corners[(side + 1) % 4] - from,
            outward = new(Terrain.Sides[side].X, Terrain.Sides[side].Z);
        var tone = t.Palette.Floor with { Top = t.Palette.Floor.Edge };
        float joint = chance.Between(.35f, .65f),
            y = t[x, z].Height;
        foreach (var (start, end) in new[] { (0f, joint), (joint, 1f) })
        {
            Vector2 p = from + along * (start + .008f) - outward * .035f,
                q = from + along * (end - .008f) + outward * .04f;
            Vector2 low = Vector2.Min(p, q),
                high = Vector2.Max(p, q);
            b.Prism(
                Shape.Rectangle(low.X, low.Y, high.X, high.Y),
                y - .11f,
                y + chance.Between(.002f, .014f),
                .016f,
                tone.Vary(chance.Around(1, .03f)),
                k => k == side ? tone : null
            );
        }
        if (chance.Next() < .3f)
            Growth.AddTuft(b, t.Palette, MeshBuilder.Up(from + along * joint + outward * .05f, y - .1f), ref chance);
    }
}
