/*
 * Each method adds one part of a building to the MeshBuilder it is given, out of quads, triangles
 * and blocks coloured from a Tone, and returns nothing; the caller builds the mesh when all parts
 * are in. Round parts place their corners with At, while Arch and Tarpaulin have a local On for
 * their own curves. Glow is a state of the builder: Arch and Panes set it for what shines and put
 * it back to 0, or everything added after them would shine too.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Camp;

/// <summary>What the houses of the camp have in common: round walls in courses, arches, slate, and windows that can be lit.</summary>
internal static class Handwork
{
    public static readonly Tone Brick = new(0xC48C78, 0xAE7868, 0xE6B8A0, 0x6C4A58),
        Copper = new(0xD0A080, 0xB48470, 0xF4D4B4, 0x74525C),
        Canvas = new(0xF0E4CC, 0xD2C2B0, 0xFFF8E6, 0x9C8A94);

    /// <summary>Courses of stones on a lathe: radius and height where each begins, and where the last one ends.</summary>
    public static void Courses(MeshBuilder b, Tone tone, int stones, int seed, params ReadOnlySpan<(float Radius, float Y)> profile)
    {
        // Seeded from the arguments, not from the random numbers of the host, as the shades belong
        // to the shape of the wall.
        var chance = new Chance(seed, stones, 71);
        const float Joint = .02f,
            Deep = .022f;
        // A course lies between two neighbouring points, so n points give n - 1 courses, and fewer
        // than two give none.
        for (int row = 0; row + 1 < profile.Length; row++)
        {
            var ((r0, y0), (r1, y1)) = (profile[row], profile[row + 1]);
            for (int i = 0; i < stones; i++)
            {
                // Odd rows are shifted by half a stone, so that joints do not stand above each
                // other: with 12 stones each takes 30 degrees and row 1 begins at 15. The gap is
                // an angle, divided by the radius to keep the joint equally wide on thick and thin
                // walls: .02 at radius .6. The lower limit of .1 stops it from growing without end
                // near the axis.
                float a = (i + row % 2 * .5f) * MathF.Tau / stones,
                    c = a + MathF.Tau / stones,
                    gap = .012f / MathF.Max(r0, .1f);
                var stone = tone.Vary(chance.Around(1, .075f));
                var low = Vector4.Lerp(stone.Shadow, stone.Side, .7f);
                b.Quad(
                    At(a + gap, r0, y0),
                    At(a + gap, r1, y1 - Joint),
                    At(c - gap, r1, y1 - Joint),
                    At(c - gap, r0, y0),
                    low,
                    stone.Side,
                    stone.Side,
                    low
                );
                // The top of a stone is bevelled: over its last .02 of height it goes back by
                // .022, and this strip takes the light of the edge.
                b.Quad(
                    At(a + gap, r1, y1 - Joint),
                    At(a + gap, r1 - Deep, y1),
                    At(c - gap, r1 - Deep, y1),
                    At(c - gap, r1, y1 - Joint),
                    stone.Edge
                );
                // Closes the joint to the next stone with a dark strip, .022 behind the faces.
                // Without it one could look through the wall.
                b.Quad(
                    At(c - gap, r0 - Deep, y0),
                    At(c - gap, r1 - Deep, y1),
                    At(c + gap, r1 - Deep, y1),
                    At(c + gap, r0 - Deep, y0),
                    tone.Shadow
                );
            }
        }
    }

    private static Vector3 At(float angle, float radius, float y) => MeshBuilder.Round(angle, radius, y);

    /// <summary>An arch of stones that stands before a wall, and what is seen in it. Its foot is the origin.</summary>
    public static void Arch(MeshBuilder b, Tone stones, Vector4 inside, float width, float spring, float glow = 0)
    {
        const int Stones = 7;
        const float Front = -.07f;
        float inner = width / 2,
            outer = inner + .12f;
        // The angle runs from the left foot over the top to the right: 0 gives -r, a quarter turn
        // the crown, PI gives +r, all measured from the height of the spring.
        Vector3 On(float angle, float r, float z) => new(-r * MathF.Cos(angle), spring + r * MathF.Sin(angle), z);
        b.Glow = glow;
        b.Quad(new(-inner, 0, -.01f), new(-inner, spring, -.01f), new(inner, spring, -.01f), new(inner, 0, -.05f), inside);
        // The round part of the opening is a fan from the middle of the spring line, with as many
        // steps as there are stones, so its rim follows theirs.
        for (int i = 0; i < Stones; i++)
            b.Triangle(
                new(0, spring, -.05f),
                On(MathF.PI * i / Stones, inner, -.05f),
                On(MathF.PI * (i + 1) / Stones, inner, -.05f),
                inside
            );
        b.Glow = 0;
        // The posts fill the space between inner and outer: for a width of .8 these are .4 and
        // .52, and the post stands at .46.
        foreach (int side in new[] { -1, 1 })
            b.Block(side * (inner + .06f), 0, Front / 2, .12f, spring, .14f, stones, .015f);
        for (int i = 0; i < Stones; i++)
        {
            // Each stone leaves .04 of its share free at both ends, which makes the joints.
            float a = MathF.PI * (i + .04f) / Stones,
                c = MathF.PI * (i + .96f) / Stones;
            // With seven stones both ends are bright and the keystone, number 3, is dark.
            var tone = stones.Vary(i % 2 == 0 ? 1.07f : .97f);
            b.Quad(
                On(a, inner, Front),
                On(a, outer, Front),
                On(c, outer, Front),
                On(c, inner, Front),
                tone.Side,
                tone.Top,
                tone.Top,
                tone.Side
            );
            b.Quad(On(a, outer, Front), On(a, outer, .06f), On(c, outer, .06f), On(c, outer, Front), tone.Edge);
        }
    }

    /// <summary>Two slopes of slate over a ridge that runs from left to right.</summary>
    public static void Gable(MeshBuilder b, Tone slate, float width, float depth, float y, float rise, int rows = 4)
    {
        // One slope with one end wall is built and then repeated, turned by half a circle. That
        // gives the other slope and closes the other end.
        foreach (int side in new[] { 0, 180 })
            b.Put(default, new(0, side, 0), () =>
            {
                for (int row = 0; row < rows; row++)
                {
                    // A row goes from the eaves towards the ridge at z = 0. With a depth of 2, a
                    // rise of 1 and 4 rows, row 0 runs from z -1 to -.75. Its upper end is lifted
                    // by .012, to about the top of the lip with which the next row begins, so no
                    // slit stays open between them.
                    float t0 = (float)row / rows,
                        t1 = (row + 1f) / rows,
                        z0 = -depth / 2 * (1 - t0),
                        z1 = -depth / 2 * (1 - t1),
                        y0 = y + rise * t0,
                        y1 = y + rise * t1 + .012f,
                        half = width / 2;
                    // Slabs are about .28 wide and at least two: a width of 2 gives 7. Their
                    // number is rounded, and the width is then shared out evenly.
                    int slabs = Math.Max(2, (int)MathF.Round(width / .28f));
                    for (int i = 0; i < slabs; i++)
                    {
                        float x0 = -half + width * i / slabs,
                            x1 = -half + width * (i + 1) / slabs;
                        // The remainder gives -1, 0 or 1, thus .95, 1 or 1.05 of the tone: a
                        // pattern that looks irregular but is the same at every build.
                        var tone = slate.Vary(1 + .05f * ((i * 7 + row * 5) % 3 - 1));
                        b.Quad(new(x0, y0 - .035f, z0), new(x0, y0 + .01f, z0), new(x1, y0 + .01f, z0), new(x1, y0 - .035f, z0), tone.Edge);
                        b.Quad(
                            new(x0, y0 + .01f, z0),
                            new(x0, y1, z1),
                            new(x1, y1, z1),
                            new(x1, y0 + .01f, z0),
                            tone.Side,
                            tone.Top,
                            tone.Top,
                            tone.Side
                        );
                    }
                }
                b.Triangle(
                    new(width / 2, y, -depth / 2),
                    new(width / 2, y + rise, 0),
                    new(width / 2, y, depth / 2),
                    slate.Shadow,
                    slate.Side,
                    slate.Shadow
                );
            });
        // Outside the loop over the sides, as both slopes share one ridge.
        b.Block(0, y + rise - .01f, 0, width + .05f, .06f, .09f, slate.Vary(1.12f), .02f);
    }

    /// <summary>A round roof of slate in rings.</summary>
    public static void Cone(MeshBuilder b, Tone slate, int sides, float radius, float y, float rise, int rings = 4)
    {
        // The dark underside of the eaves, from .6 of the radius out to the rim.
        b.Lathe(sides, slate.Vary(.6f), (radius * .6f, y - .03f), (radius, y));
        for (int ring = 0; ring < rings; ring++)
        {
            // A ring ends .03 further in than the next one begins, so the upper overhangs the
            // lower: with radius 1 and 4 rings the first goes from 1 to .72 and the second starts
            // at .75. The last would end below zero and is held at .02.
            float r0 = radius * (1 - (float)ring / rings),
                r1 = MathF.Max(.02f, radius * (1 - (ring + 1f) / rings) - .03f),
                low = y + rise * ring / rings,
                high = y + rise * (ring + 1) / rings + .015f;
            for (int i = 0; i < sides; i++)
            {
                float a = i * MathF.Tau / sides,
                    c = a + MathF.Tau / sides;
                var tone = slate.Vary(1 + .05f * ((i * 5 + ring * 3) % 3 - 1));
                b.Quad(At(a, r0, low), At(a, r0 - .006f, low + .035f), At(c, r0 - .006f, low + .035f), At(c, r0, low), tone.Edge);
                b.Quad(
                    At(a, r0 - .006f, low + .035f),
                    At(a, r1, high),
                    At(c, r1, high),
                    At(c, r0 - .006f, low + .035f),
                    tone.Side,
                    tone.Top,
                    tone.Top,
                    tone.Side
                );
            }
        }
    }

    /// <summary>A cross-barred window in its frame; its sill is the origin.</summary>
    public static void Frame(MeshBuilder b, Palette palette, float width, float height)
    {
        b.Block(0, -.05f, -.03f, width + .12f, .05f, .12f, palette.Wall.Vary(1.06f), .012f);
        b.Block(0, 0, 0, width + .06f, height + .05f, .05f, palette.Wood.Vary(.75f), .012f);
    }

    /// <summary>Its panes, alone: what waits inside lights them.</summary>
    public static void Panes(MeshBuilder b, Palette palette, float width, float height, bool lit)
    {
        Vector4 low = lit ? Engine.Text.Tint.Of(0xFF9A48) : palette.Iron.Shadow,
            high = lit ? Engine.Text.Tint.Of(0xFFD690) : palette.Iron.Edge;
        b.Glow = lit ? .85f : 0;
        foreach (int x in new[] { -1, 1 })
        foreach (int y in new[] { 0, 1 })
        {
            // What is left free between the panes is the cross, .02 wide. With a width of .6 they
            // run from -.29 to -.01 and from .01 to .29.
            float w = width / 2 - .02f,
                h = height / 2 - .02f,
                left = x < 0 ? -width / 2 + .01f : .01f,
                bottom = .015f + y * height / 2;
            b.Quad(
                new(left, bottom, -.03f),
                new(left, bottom + h, -.03f),
                new(left + w, bottom + h, -.03f),
                new(left + w, bottom, -.03f),
                low,
                high,
                high,
                low
            );
        }
        b.Glow = 0;
    }

    /// <summary>A cloth over something that is not ready to be seen: it falls in folds, and a rope keeps it there.</summary>
    public static void Tarpaulin(MeshBuilder b, float width, float height)
    {
        // Has to be even: folds go out and in by turns, and the last side must meet the first with
        // the same sign.
        const int Sides = 28;
        var cloth = Canvas.Vary(.86f);
        // how far out and how high, and how deep its folds are there
        (float Out, float High, float Fold)[] rows =
        [
            (.56f, 0, .13f),
            (.5f, .16f, .09f),
            (.455f, .42f, .05f),
            (.44f, .68f, .03f),
            (.36f, .9f, .015f),
            (.2f, .985f, 0),
            (0, 1, 0),
        ];
        Vector3 On(int row, int side)
        {
            // The cosine is 1 at even sides and -1 at odd ones, so at the foot the cloth changes
            // between .69 and .43.
            float a = side * MathF.Tau / Sides,
                o = rows[row].Out + rows[row].Fold * MathF.Cos(side * MathF.PI);
            var (sin, cos) = MathF.SinCos(a);
            // round corners, not a cone
            float square = MathF.Pow(MathF.Pow(MathF.Abs(sin), 4) + MathF.Pow(MathF.Abs(cos), 4), -.25f);
            // On the axes square is 1, at 45 degrees about 1.19, which pushes the corners out. The
            // depth follows the width only up to 1.8, so a wide cloth becomes longer but not
            // deeper.
            return new(cos * o * square * width, rows[row].High * height, sin * o * square * MathF.Min(width, 1.8f));
        }
        for (int row = 0; row + 1 < rows.Length; row++)
        for (int side = 0; side < Sides; side++)
        {
            // The two uppermost rows end in the edge tone, so the cloth is lightest where it lies
            // over the top.
            var (low, high) = (
                side % 2 == 0 ? cloth.Top : cloth.Side,
                row > 3 ? cloth.Edge
                : side % 2 == 0 ? cloth.Top
                : cloth.Side
            );
            b.Quad(On(row, side), On(row + 1, side), On(row + 1, side + 1), On(row, side + 1), low, high, high, low);
        }
        var rope = new Tone(0x8A5A44, 0x74483A, 0xB88464, 0x4C3030);
        for (int side = 0; side < Sides; side++)
        {
            // The rope borrows the folds of row 3, a tenth further out so that it lies on the
            // cloth and not in it, and at .8 of that height: .544 of the whole.
            Vector3 a = On(3, side) * new Vector3(1.1f, .8f, 1.1f),
                c = On(3, side + 1) * new Vector3(1.1f, .8f, 1.1f),
                thick = new(0, .06f, 0);
            b.Quad(a, a + thick, c + thick, c, rope.Side, rope.Top, rope.Top, rope.Side);
        }
    }
}
