/*
 * Lays the shapes of the water halls into a MeshBuilder that the caller passes in; nothing is
 * returned, the builder holds the result. Measures are in cells around the cell's middle, so the
 * floor lies at y 0 and a wall behind stands at z .5. Put runs its callback in a moved and turned
 * frame, which lets lathes and prisms be drawn upright and then laid down or hung on a wall. Glow
 * and Sway stay set on the builder, so PumpWheel and Fern put them back to 0 for whatever is drawn
 * next.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What the drowned galleries are full of.</summary>
internal static class Waterworks
{
    /// <summary>A cell of pipe along a wall behind it, with a ring where the next one begins.</summary>
    public static void Pipe(MeshBuilder b, Palette palette) => b.Put(new(-.5f, .72f, .36f), new(0, 0, -90), () =>
        {
            // The turn of -90 lays the lathe's height along x, so the pipe runs from x -.5 to .5
            // and meets its neighbour without a gap.
            b.Lathe(8, palette.Iron, (.085f, 0), (.085f, 1));
            b.Lathe(8, palette.Iron.Vary(1.15f), (.085f, -.05f), (.12f, -.045f), (.12f, .045f), (.085f, .05f));
        });

    /// <summary>A round mouth in the wall behind it, barred.</summary>
    public static void Grate(MeshBuilder b, Palette palette) => b.Put(new(0, .46f, .5f), new(-90, 0, 0), () =>
        {
            var dark = palette.Iron.Shadow * new Vector4(.5f, .5f, .5f, 1);
            b.Flat(Shape.Ring(.36f, 10), .01f, dark);
            for (int i = 0; i < 10; i++)
            {
                // A tenth of a turn less .03 radians at either end, which leaves a joint of .06
                // between two stones.
                float a = i * MathF.Tau / 10 + .03f,
                    c = (i + 1) * MathF.Tau / 10 - .03f;
                List<Vector2> stone = [Polar(a, .34f), Polar(a, .5f), Polar(c, .5f), Polar(c, .34f)];
                b.Prism(stone, 0, .1f, .022f, palette.WallCap.Vary(1 + .05f * (i % 2)));
            }
            for (int i = -3; i <= 3; i++)
            {
                // Half a chord of the hole: the middle bar gets .34, the outermost, at .3, gets
                // .16. A fourth bar to a side would put a negative number under the root.
                float high = MathF.Sqrt(.34f * .34f - i * i * .01f);
                b.Prism(Shape.Rectangle(i * .1f - .018f, -high, i * .1f + .018f, high), 0, .05f, .006f, palette.Iron);
            }
        });

    private static Vector2 Polar(float angle, float r) => new(r * MathF.Cos(angle), r * MathF.Sin(angle));

    /// <summary>A way over the water.</summary>
    public static void Planks(MeshBuilder b, Palette palette)
    {
        // Block counts y from its underside: the beams end at -.03 and the planks begin at -.035,
        // so they sink in a little and leave no slit.
        foreach (float x in new[] { -.44f, .44f })
            b.Block(x, -.11f, 0, .08f, .08f, .92f, palette.Wood.Vary(.7f), .01f);
        for (int i = 0; i < 3; i++)
            b.Block(0, -.035f, -.3f + i * .3f, .985f, .05f, .285f, palette.Wood.Vary(1.05f - .05f * i), .014f);
    }

    /// <summary>Four logs that float as high as the floor beside them, with a rope around each end.</summary>
    public static void Raft(MeshBuilder b, Palette palette)
    {
        for (int i = 0; i < 4; i++)
        {
            // Logs of radius .112 stand .23 apart and just miss each other. Every second one
            // starts .03 earlier and is .06 longer, so it juts out equally at both ends.
            float x = -.345f + i * .23f,
                over = i % 2 == 0 ? .03f : 0;
            b.Put(new(x, -.1f, -.46f - over), new(90, 0, 0), () =>
                b.Lathe(
                    8,
                    palette.Wood.Vary(1.08f - .07f * (i % 2)),
                    (0, 0),
                    (.1f, 0),
                    (.112f, .03f),
                    (.112f, .89f + 2 * over),
                    (.1f, .92f + 2 * over),
                    (0, .92f + 2 * over)
                )
            );
        }
        foreach (float z in new[] { -.3f, .3f })
            b.Block(0, -.015f, z, .9f, .03f, .07f, Rope, .01f);
    }

    private static readonly Tone Rope = new(0xE8D0A0, 0xC4A878, 0xF8E8C4, 0x8C7454);

    /// <summary>Taller than all else in its hall. It lifts the water back to where it was.</summary>
    public static void PumpWheel(MeshBuilder b, Palette palette)
    {
        const float Axis = 1.75f,
            Radius = 1.2f;
        // Leaning by 17 degrees, a leg of 1.87 moves 1.87 * sin 17 = .547 inward from .55, so each
        // pair meets just above the axle.
        foreach (float z in new[] { -.3f, .3f })
        foreach (float side in new[] { -1f, 1f })
            b.Put(new(side * .55f, 0, z), new(0, 0, side * 17), () => b.Block(0, 0, 0, .14f, Axis + .12f, .1f, palette.Iron, .02f));
        b.Hang();
        var wood = palette.Wood.Vary(1.45f); // it stands before a dark sky
        b.Glow = .12f;
        b.Put(new(0, Axis, -.34f), new(90, 0, 0), () => b.Lathe(8, palette.Iron.Vary(1.5f), (.16f, 0), (.16f, .68f), (0, .68f)));
        for (int i = 0; i < 12; i++)
        {
            float turn = i * MathF.Tau / 12;
            // Turned with the wheel, local x points outward. Rim pieces of .66 overlap slightly,
            // since their centres are only .62 apart.
            b.Put(new(Radius * MathF.Cos(turn), Axis + Radius * MathF.Sin(turn), 0), new(0, 0, i * 30), () =>
            {
                b.Block(0, -.33f, 0, .15f, .66f, .16f, wood, .01f);
                b.Block(.1f, -.04f, 0, .3f, .08f, .46f, wood.Vary(.9f), .01f);
            });
            // A spoke grows along local y, a quarter turn ahead of x, so spoke i ends at rim piece
            // i + 3.
            if (i % 2 == 0)
                b.Put(new(0, Axis, 0), new(0, 0, i * 30), () => b.Block(0, 0, 0, .1f, Radius, .08f, wood.Vary(1.08f), .01f));
        }
        b.Glow = 0;
    }

    /// <summary>It floats, and sometimes somebody sleeps in it.</summary>
    public static void Washtub(MeshBuilder b, Palette palette)
    {
        b.Hang();
        b.Lathe(12, palette.Wood, (.3f, -.12f), (.4f, .24f), (.36f, .24f), (.33f, .06f), (0, .06f));
        // The hoop's radius grows with y because the tub widens upward; a constant one would sink
        // into the wood at the upper hoop.
        foreach (float y in new[] { -.02f, .15f })
            b.Lathe(12, palette.Iron, (.345f + y * .25f, y), (.36f + y * .25f, y + .02f), (.35f + y * .25f, y + .05f));
        foreach (float side in new[] { -1f, 1f })
            b.Block(side * .38f, .2f, 0, .07f, .12f, .18f, palette.Wood.Vary(.86f), .02f);
        Furniture.Sleeper(b, new(0, .17f, 0));
    }

    public static void Fern(MeshBuilder b, Palette palette)
    {
        var chance = new Chance(6, 1);
        b.Sway = .12f;
        for (int i = 0; i < 13; i++)
        {
            // 2.4 radians is close to the golden angle, so the fronds spread around without lining
            // up.
            float turn = i * 2.4f,
                far = chance.Between(.24f, .42f),
                high = chance.Between(.1f, .26f);
            Vector3 side = MeshBuilder.Round(turn + MathF.PI / 2, .045f, 0),
                middle = MeshBuilder.Round(turn, far * .5f, high + .07f),
                tip = MeshBuilder.Round(turn, far, high * .7f);
            var color = Vector4.Lerp(palette.Moss.Top, palette.Turf.Edge, chance.Next() * .6f);
            // Each triangle is laid twice with opposite winding, to be seen from both sides. The
            // last three numbers run from 0 at the root over .5 to 1 at the tip and must agree
            // where the two halves of a frond meet.
            b.Triangle(default, middle + side, middle - side, palette.Moss.Side, color, color, Vector3.UnitY, 0, .5f, .5f);
            b.Triangle(default, middle - side, middle + side, palette.Moss.Side, color, color, Vector3.UnitY, 0, .5f, .5f);
            b.Triangle(middle - side, middle + side, tip, color, color, palette.Turf.Edge, Vector3.UnitY, .5f, .5f, 1);
            b.Triangle(middle + side, middle - side, tip, color, color, palette.Turf.Edge, Vector3.UnitY, .5f, .5f, 1);
        }
        b.Sway = 0;
    }
}
