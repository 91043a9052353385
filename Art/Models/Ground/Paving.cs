/*
 * Builds paved floor and flights of steps into the builder of the caller. Add lays a dark sheet
 * over the cell, takes a slab that is slightly smaller, may break off a corner and cut it further,
 * and then puts the pieces on top, so that seams and cracks are places where the sheet shows
 * through. AddSteps works from the heights of the neighbours instead. Both draw from a Chance of
 * the cell, and the order of the draws decides the pattern.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// Slabs over darker seams. The seams run along the cells, so that everybody can count them; the cracks inside a cell slant.
/// Grass grows where a corner has broken off.
/// </summary>
internal static class Paving
{
    /// <summary>
    /// Seam is taken off each side of the cell, so between two floors .072 stays open. Crack is
    /// taken off both pieces, so a crack is .022 wide.
    /// </summary>
    private const float Seam = .036f,
        Deep = .03f,
        Crack = .011f,
        Half = .5f - Seam;

    public static void Add(MeshBuilder b, Terrain t, int x, int z)
    {
        var chance = t.Chance(x, z, 1);
        float y = t[x, z].Height;
        var tone = ToneAt(t, x, z, ref chance).Vary(t[x, z].Shade);
        b.Flat(Shape.Square(x, z, .5f), y - Deep, t.Palette.Seam.Vary(t[x, z].Shade).Top);
        var slabs = new List<List<Vector2>> { BreakCorner(b, t, new(x, z), y, ref chance) };
        for (
            int cuts =
                chance.Next() < .7f ? 0
                : chance.Next() < .7f ? 1
                : 2;
            cuts > 0;
            cuts--
        )
            Cut(slabs, new(x, z), ref chance);
        foreach (var slab in slabs)
            AddSlab(b, slab, new(x, z), y + chance.Between(-.009f, .009f), tone.Vary(chance.Around(1, .03f)));
    }

    /// <summary>One stone colour that drifts slowly over the place; moss beside turf.</summary>
    private static Tone ToneAt(Terrain t, int x, int z, ref Chance chance)
    {
        // The draw is taken only beside turf, so a neighbour that turns to turf also shifts the
        // draws for the slabs of this cell.
        bool mossy = Terrain.Sides.Any(s => t[x + s.X, z + s.Z].Turf) && chance.Next() < .3f;
        // Runs from 0 to 1 and depends on the position alone, so neighbouring cells get related
        // colours; at 0, 0 it is .5, which mixes in .4 of the second stone.
        float drift = .5f + .5f * MathF.Sin(x * .7f + MathF.Sin(z * .5f) * 2);
        var stone = t.Palette.Floor.Mix(t.Palette.FloorSecond, drift * .8f);
        return mossy ? stone.Mix(t.Palette.FloorMossy, .65f) : stone;
    }

    private static List<Vector2> BreakCorner(MeshBuilder b, Terrain t, Vector2 cell, float y, ref Chance chance)
    {
        var square = Shape.Square(cell.X, cell.Y, Half);
        if (chance.Next() > .1f)
            return square;
        var corner = new Vector2(chance.Below(2) * 2 - 1, chance.Below(2) * 2 - 1);
        float size = chance.Between(.1f, .17f);
        Growth.AddTuft(
            b,
            t.Palette,
            new(cell.X + corner.X * (Half - size * .2f), y - Deep, cell.Y + corner.Y * (Half - size * .2f)),
            ref chance
        );
        // Cut drops what lies on the side of the normal. Without the tilt, a size of .1 takes off
        // a triangle with legs of .1, and the tuft, .02 in from both edges, stands in the hole.
        return Shape.Cut(square, cell + corner * (Half - size / 2), Vector2.Normalize(corner + new Vector2(chance.Between(-.3f, .3f), 0)));
    }

    private static void Cut(List<List<Vector2>> slabs, Vector2 cell, ref Chance chance)
    {
        // Near one axis or the other, but up to 15 degrees off, so that a crack is not taken for a
        // seam.
        float angle = chance.Below(2) * MathF.PI / 2 + chance.Between(-.26f, .26f);
        Vector2 normal = new(MathF.Cos(angle), MathF.Sin(angle)),
            at = cell + new Vector2(chance.Between(-.26f, .26f), chance.Between(-.26f, .26f));
        int which = chance.Below(slabs.Count);
        List<Vector2> one = Shape.Cut(slabs[which], at, normal),
            two = Shape.Cut(slabs[which], at, -normal);
        // The line can miss a slab that is already a piece. It then stays whole, and the cell gets
        // fewer cracks than were drawn.
        if (one.Count < 3 || two.Count < 3)
            return;
        slabs[which] = one;
        slabs.Add(two);
    }

    /// <summary>Flush with the seams of the cell, drawn in only towards its own cracks: so the cells read, and the cracks don't.</summary>
    private static void AddSlab(MeshBuilder b, List<Vector2> outline, Vector2 cell, float y, in Tone tone)
    {
        // True for an edge that lies on the outer square of the cell, where Half has already made
        // room. Edges of cracks and of a broken corner fail this and are drawn in.
        bool Seamed(Vector2 p, Vector2 q) =>
            MathF.Abs(p.X - q.X) < .001f && MathF.Abs(p.X - cell.X) > Half - .001f
            || MathF.Abs(p.Y - q.Y) < .001f && MathF.Abs(p.Y - cell.Y) > Half - .001f;
        var top = outline;
        // Walks the uncut outline while top shrinks, so each edge moves in from its first place.
        // Points that coincide have no outward direction and are skipped.
        for (int i = 0; i < outline.Count && top.Count > 2; i++)
        {
            Vector2 p = outline[i],
                q = outline[(i + 1) % outline.Count];
            if (p != q && !Seamed(p, q))
                top = Shape.Cut(top, p - Shape.Outward(p, q) * Crack, Shape.Outward(p, q));
        }
        // A sliver narrower than its cracks is used up, and the dark sheet shows instead.
        if (top.Count < 3)
            return;
        b.Flat(top, y, tone.Top);
    }

    /// <summary>
    /// Three steps, the way on which the ground rises most; between two lower floors one up, one to stand on, and one down.
    /// </summary>
    public static void AddSteps(MeshBuilder b, Terrain t, int x, int z)
    {
        // Anything but floor or steps counts as level with this cell, so walls, turf and emptiness
        // do not draw the steps towards them.
        float At(int ax, int az) => t[ax, az] is { Cover: Cover.Floor or Cover.Steps } cell ? cell.Height : t[x, z].Height;
        var (dx, dz) = Terrain.Sides.MaxBy(s => At(x + s.X, z + s.Z) - At(x - s.X, z - s.Z));
        float top = At(x + dx, z + dz),
            middle = t[x, z].Height,
            bottom = middle * 2 - top;
        // Ahead is lower than the cell itself, so the mirrored bottom would lie above it. With
        // middle 1 and top 0, the three steps end at .5, 1 and .5; an ordinary flight from 0 to 1
        // ends at a third, two thirds and 1.
        bool isStile = top < middle - .01f;
        if (isStile)
            bottom = top;
        var chance = t.Chance(x, z, 3);
        for (int i = 0; i < 3; i++)
        {
            Vector2 ahead = new(dx, dz),
                side = new(-dz, dx),
                from = new Vector2(x, z) + ahead * (-.5f + i / 3f) - side * .492f,
                to = new Vector2(x, z) + ahead * (-.5f + (i + 1) / 3f) + side * .492f;
            // On the ways towards negative X or Z the two corners come in reverse, and the
            // rectangle wants the lower one first.
            Vector2 low = Vector2.Min(from, to),
                high = Vector2.Max(from, to);
            var tone = t.Palette.Floor.Vary(chance.Around(1.03f, .03f)) with { Shadow = t.Palette.Seam.Top, Side = t.Palette.Floor.Side };
            tone = tone.Vary(t[x, z].Shade);
            b.Prism(
                Shape.Rectangle(low.X, low.Y, high.X, high.Y),
                bottom - .02f,
                isStile
                    ? i == 1
                        ? middle
                        : (bottom + middle) / 2
                    : bottom + (top - bottom) * (i + 1) / 3,
                .03f,
                tone
            );
        }
    }
}
