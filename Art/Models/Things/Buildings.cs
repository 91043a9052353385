/*
 * Adds small structures to a mesh builder, each around the origin with the floor at height 0, in
 * tones from the palette. The methods are independent and keep no state; they share just the
 * builder they are given. Nested Put calls move, turn or scale the parts added inside them.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

internal static class Buildings
{
    /// <summary>A line of slate in the floor, where light will run.</summary>
    public static void Seam(MeshBuilder b, Palette palette)
    {
        // Runs the whole cell along x, so seams in a row join. The edges lie .002 higher, or they
        // would flicker against the slate.
        b.Flat(Shape.Rectangle(-.5f, -.09f, .5f, .09f), .014f, palette.Roof.Top);
        foreach (float z in new[] { -.1f, .1f })
            b.Flat(Shape.Rectangle(-.5f, z - .012f, .5f, z + .012f), .016f, palette.Roof.Edge);
    }

    /// <summary>A worn doorstep between two posts: where one comes in.</summary>
    public static void Entrance(MeshBuilder b, Palette palette)
    {
        // Sunk .02 into the floor, so no gap shows beneath.
        b.Prism(Shape.Rounded(-.36f, -.4f, .36f, .34f, .1f), -.02f, .035f, .02f, palette.Floor.Vary(1.04f));
        foreach (float x in new[] { -.42f, .42f })
        {
            b.Block(x, 0, -.34f, .15f, .5f, .15f, palette.Wall, .03f);
            b.Block(x, .5f, -.34f, .2f, .07f, .2f, palette.WallCap, .025f);
        }
    }

    /// <summary>Taller than all else. The lift's floor moves between its four posts, and the bell says who comes.</summary>
    public static void LiftTower(MeshBuilder b, Palette palette)
    {
        // The posts, upper ring, ridge and wheel follow this height; the lower ring and the bell
        // have heights of their own.
        const float High = 2.75f;
        foreach (var (x, z) in new[] { (-.54f, -.54f), (.54f, -.54f), (.54f, .54f), (-.54f, .54f) })
        {
            b.Block(x, 0, z, .2f, .16f, .2f, palette.WallCap, .03f);
            b.Block(x, .1f, z, .1f, High - .1f, .1f, palette.Wood.Vary(.85f), .015f);
        }
        // One beam on the side at z -.54, turned four times by 90 degrees. Its length of 1.16
        // spans the 1.08 between post centres and a little more.
        foreach (float y in new[] { 1.62f, High - .1f })
            for (int side = 0; side < 4; side++)
                b.Put(default, new(0, side * 90, 0), () => b.Block(0, y, -.54f, 1.16f, .1f, .08f, palette.Wood, .015f));
        // open above: a roof would hide what lies behind it
        b.Block(0, High, 0, .1f, .1f, 1.3f, palette.Wood.Vary(.85f), .015f);
        // A lathe turns around the upright axis, so a quarter turn stands the wheel on edge. Its
        // profile doesn't reach radius 0, which leaves the middle open.
        b.Put(new(0, High + .12f, 0), new(0, 0, 90), () =>
            b.Lathe(10, palette.Iron, (.26f, -.05f), (.3f, -.05f), (.3f, .05f), (.26f, .05f))
        );
        b.Block(0, 2.3f, -.72f, .07f, .07f, .42f, palette.Wood.Vary(.8f), .01f);
        // The bell comes after this call; keep the fixed parts before it.
        b.Hang();
        // Moves the bell's axis under the arm, which reaches from z -.93 to -.51.
        b.Put(new(0, 0, -.82f), default, () =>
        {
            b.Lathe(
                9,
                new Tone(0x9C7C64, 0x7C5E50, 0xC8A890, 0x4C3A3C),
                (.17f, 1.92f),
                (.15f, 1.97f),
                (.11f, 2.1f),
                (.07f, 2.2f),
                (0, 2.23f)
            );
            // Overlaps the bell's crown and the arm at 2.3, so the bell doesn't float.
            b.Lathe(5, palette.Iron, (.02f, 2.2f), (.02f, 2.32f));
            b.Ball(new(0, 1.91f, 0), new(.04f), palette.Iron, 6, 4);
        });
    }

    /// <summary>It still burns.</summary>
    public static void Kiln(MeshBuilder b, Palette palette) =>
        b.Put(
            default,
            default,
            () =>
            {
                Camp.Houses.Kiln(b, palette);
                // Measured before the scale of 1.3 around both, so the window stays in place on
                // the kiln; its height becomes about 1.27.
                b.Put(new(.52f, .98f, -.73f), new(-14, -35, 0), () =>
                {
                    Camp.Handwork.Frame(b, palette, .26f, .26f);
                    Camp.Handwork.Panes(b, palette, .26f, .26f, true);
                });
            },
            1.3f
        );

    /// <summary>What is left of a hall.</summary>
    public static void Column(MeshBuilder b, Palette palette)
    {
        b.Lathe(8, palette.Wall, (.3f, 0), (.3f, .12f), (.27f, .15f), (0, .15f));
        // Six drums of .22 from .14 up end at 1.46, where the capital begins; change the count and
        // the capital must move too. Each is shifted by .006 and turned 7 degrees further, 35 at
        // the top.
        for (int i = 0; i < 6; i++)
            b.Put(new(.006f * i, .14f + i * .22f, 0), new(0, 7 * i, 0), () =>
                b.Lathe(8, palette.Wall.Vary(1 - .04f * (i % 2)), (.225f, 0), (.225f, .2f), (.21f, .22f))
            );
        b.Lathe(8, palette.WallCap, (.25f, 1.46f), (.25f, 1.54f), (.22f, 1.57f), (0, 1.57f));
    }
}
