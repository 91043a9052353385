/*
 * Models simple furniture from blocks and turned shapes, each method adding one piece to the
 * caller's MeshBuilder. The floor is at height 0, and bench and shelf have their backs towards +z.
 * In Block the first three numbers are the middle of the underside, so stacked parts are placed by
 * adding heights, often with a small overlap that hides the seam. Put moves, turns or scales
 * whatever its callback builds. Sleeper switches on the builder's Glow and sets it back to 0,
 * otherwise whatever is built next would glow too.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What people have left standing: wood, mostly.</summary>
internal static class Furniture
{
    private static readonly Tone Paper = new(0xF4EDE0, 0xD8CCBC, 0xFFFFFF, 0xA89C98),
        Pot = new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C);

    public static void Bench(MeshBuilder b, Palette palette)
    {
        foreach (float x in new[] { -.36f, .36f })
            b.Block(x, 0, 0, .09f, .2f, .26f, palette.Floor.Vary(.95f));
        // Boards of .09 at a step of .1 leave gaps of .01; i % 2 makes the middle one lighter.
        for (int i = 0; i < 3; i++)
            b.Block(0, .19f, -.12f + i * .1f, .96f, .055f, .09f, palette.Wood.Vary(1.04f + .05f * (i % 2)));
        foreach (float x in new[] { -.36f, .36f })
            b.Block(x, .2f, .16f, .05f, .2f, .04f, palette.Wood.Vary(.8f));
        b.Block(0, .32f, .14f, .96f, .1f, .04f, palette.Wood.Vary(1.08f));
    }

    public static void Table(MeshBuilder b, Palette palette)
    {
        foreach (var (x, z) in new[] { (-.38f, -.22f), (.38f, -.22f), (-.38f, .22f), (.38f, .22f) })
            b.Block(x, 0, z, .08f, .38f, .08f, palette.Wood.Vary(.8f));
        for (int i = 0; i < 4; i++)
            b.Block(0, .37f, -.225f + i * .15f, .92f, .06f, .146f, palette.Wood.Vary(1.02f + .06f * (i % 2)));
        // The height .43 is the top of the boards, .37 + .06. The two smaller vessels below repeat
        // it, so all three must move with the table top.
        b.Put(new(.1f, .43f, .02f), default, () =>
        {
            b.Lathe(9, Pot, (.09f, 0), (.14f, .06f), (.12f, .14f), (.05f, .17f), (.03f, .21f), (0, .21f));
            b.Put(new(.12f, .06f, 0), new(0, 0, -38), () => b.Block(0, 0, 0, .035f, .13f, .035f, Pot, .01f));
        });
        b.Put(new(-.12f, .43f, -.1f), default, () => b.Lathe(7, Pot, (.035f, 0), (.05f, .07f), (0, .07f)));
        b.Put(new(-.33f, .43f, .08f), default, () => b.Lathe(6, palette.Iron, (.045f, 0), (.05f, .08f), (0, .08f)));
    }

    public static void Stool(MeshBuilder b, Palette palette)
    {
        // The inner Put shifts and tilts a leg, the outer one then turns it around the middle, so
        // one leg serves for three places.
        for (int i = 0; i < 3; i++)
            b.Put(default, new(0, i * 120 + 15, 0), () =>
                b.Put(new(0, 0, -.14f), new(10, 0, 0), () => b.Block(0, 0, 0, .05f, .27f, .05f, palette.Wood.Vary(.8f), .01f))
            );
        b.Put(new(0, .25f, 0), default, () => b.Lathe(9, palette.Wood.Vary(1.06f), (.17f, 0), (.18f, .03f), (.16f, .055f), (0, .055f)));
    }

    /// <summary>Ledgers, in an order that only one person knows.</summary>
    public static void Shelf(MeshBuilder b, Palette palette)
    {
        // Fixed seeds give the same shelf each time. One draw more or less shifts the ones after
        // it and so changes the later ledgers.
        var chance = new Chance(4, 4);
        Tone[] bindings =
        [
            new(0x8C6596, 0x74507E, 0xB48CBC, 0x4C3458),
            new(0x5F908B, 0x4C7874, 0x8CBCB4, 0x34545C),
            new(0x9C5C54, 0x804844, 0xC88C80, 0x50302F),
            Paper,
        ];
        b.Block(0, 0, .3f, .92f, .94f, .05f, palette.Wood.Vary(.7f), .01f);
        foreach (float x in new[] { -.44f, .44f })
            b.Block(x, 0, .2f, .06f, .96f, .26f, palette.Wood);
        for (int row = 0; row < 4; row++)
            b.Block(0, row * .3f, .2f, .84f, .05f, .26f, palette.Wood.Vary(1.04f), .012f);
        // x walks on by the width of each ledger, also where a place is left empty. A ledger that
        // starts just under .34 can reach to about .43, which is inside the side board (.41 to
        // .47). The tallest ends at .05 + .23 = .28, below the next shelf at .3.
        for (int row = 0; row < 3; row++)
        for (float x = -.38f; x < .34f; )
        {
            float wide = chance.Between(.05f, .09f),
                high = chance.Between(.16f, .23f);
            if (chance.Next() < .85f)
                b.Block(
                    x + wide / 2,
                    row * .3f + .05f,
                    .19f,
                    wide * .92f,
                    high,
                    .18f,
                    bindings[chance.Below(4)].Vary(chance.Around(1, .08f)),
                    .008f
                );
            x += wide;
        }
    }

    /// <summary>It always liked a view.</summary>
    public static void Wheel(MeshBuilder b, Palette palette)
    {
        b.Put(new(0, .06f, 0), new(-12, 0, 0), () => AddWheel(b, palette), 1.8f);
        // Outside the Put above, so that the sleeper is not enlarged by 1.8 with the wheel.
        Sleeper(b, new(.02f, .17f, 0));
    }

    /// <summary>A delver, rolled up, with its nose in its fur.</summary>
    public static void Sleeper(MeshBuilder b, Vector3 at)
    {
        var fur = People.Moor.Furs["Plain"];
        b.Ball(at, new(.22f, .14f, .18f), fur, 10, 6);
        foreach (float x in new[] { -.2f, -.09f })
            b.Ball(at + new Vector3(x, .07f, -.08f), new(.04f), fur.Vary(.86f), 6, 4);
        b.Glow = 1;
        b.Ball(at + new Vector3(-.15f, 0, -.14f), new(.05f), Lights.Lit, 8, 5);
        b.Glow = 0;
    }

    /// <summary>
    /// The profile lists radius and height from axis to axis: the rim at .06, a hollow at .03, the
    /// hub at .07. The wheel lies flat with its axis upright, so a caller that wants it standing
    /// has to turn it.
    /// </summary>
    private static void AddWheel(MeshBuilder b, Palette palette) =>
        b.Lathe(
            10,
            palette.Wood.Vary(.9f),
            (0, 0),
            (.2f, 0),
            (.2f, .06f),
            (.15f, .06f),
            (.14f, .03f),
            (.05f, .03f),
            (.05f, .07f),
            (0, .07f)
        );

    public static void Crates(MeshBuilder b, Palette palette)
    {
        void Crate(float x, float y, float z, float size, float turn) => b.Put(new(x, y, z), new(0, turn, 0), () =>
            {
                b.Block(0, 0, 0, size * .94f, size * .78f, size * .94f, palette.Wood.Vary(.8f));
                foreach (float side in new[] { -1f, 1f })
                {
                    b.Block(side * size * .42f, 0, 0, size * .16f, size * .8f, size, palette.Wood.Vary(.98f));
                    b.Block(0, size * .62f, side * size * .43f, size * .7f, size * .17f, size * .14f, palette.Wood.Vary(1.04f));
                }
            });
        Crate(-.16f, 0, .12f, .5f, 5);
        Crate(.3f, 0, .16f, .36f, -12);
        // Stands on the first crate, whose side boards are .5 * .8 = .4 high.
        Crate(-.12f, .4f, .13f, .33f, 24);
        b.Put(new(.3f, 0, -.26f), default, () =>
        {
            b.Lathe(9, palette.Wood.Vary(1.02f), (.12f, 0), (.15f, .14f), (.13f, .3f), (.11f, .3f));
            b.Lathe(9, palette.Iron, (.149f, .1f), (.153f, .14f));
            // The disc of .12 is wider than the opening of .11, so its edge stays hidden under the
            // rim.
            b.Flat(Shape.Ring(.12f, 9), .28f, palette.Roof.Edge); // rain water
        });
    }

    /// <summary>The telescope of somebody who counts islands.</summary>
    public static void Tripod(MeshBuilder b, Palette palette)
    {
        for (int i = 0; i < 3; i++)
        {
            float turn = i * 120 + 20;
            // Turned by 163 degrees, a leg points down and 17 degrees outwards: from .64 it drops
            // .66 * cos 17° = .63 and ends just above the floor.
            b.Put(default, new(0, turn, 0), () =>
                b.Put(new(0, .64f, 0), new(0, 0, 163), () => b.Lathe(4, palette.Wood.Vary(.72f), (.02f, 0), (.026f, .66f)))
            );
        }
        b.Lathe(6, palette.Iron, (.05f, .6f), (.06f, .66f), (0, .67f));
        // Tilted first, then turned: 68 degrees from upright leaves the tube 22 degrees above
        // level.
        b.Put(new(0, .72f, 0), new(0, 50, 0), () => b.Put(default, new(68, 0, 0), () =>
            {
                b.Lathe(7, palette.Wood.Vary(.85f), (.045f, -.17f), (.05f, .1f), (.065f, .11f), (.065f, .2f), (0, .2f));
                b.Lathe(7, palette.Iron, (.06f, .08f), (.06f, .11f));
            }));
    }

    /// <summary>Always one wheel short.</summary>
    public static void Wagon(MeshBuilder b, Palette palette)
    {
        var stripe = new Tone(0xDB6F8D, 0xB85573, 0xF0A0B4, 0x8C3C58);
        b.Block(0, .3f, 0, 1.1f, .34f, .6f, palette.Wood);
        for (int i = 0; i < 3; i++)
            b.Block(0, .34f + i * .1f, -.31f, 1.06f, .08f, .02f, palette.Wood.Vary(1.06f), .008f);
        for (int i = 0; i < 5; i++)
            b.Block(-.46f + i * .23f, .98f, 0, .23f, .08f, .78f, i % 2 == 0 ? Paper : stripe);
        foreach (var (x, z) in new[] { (-.5f, -.28f), (.5f, -.28f), (-.5f, .28f), (.5f, .28f) })
            b.Block(x, .6f, z, .05f, .4f, .05f, palette.Wood.Vary(.85f));
        // Wheels of radius .2 are centred .2 high, so they touch the floor. The block of .3 below
        // holds up the corner without a wheel, as the wagon's underside is at .3.
        foreach (var (x, z) in new[] { (-.36f, -.37f), (.36f, -.37f), (-.36f, .31f) })
            b.Put(new(x, .2f, z + .06f), new(-90, 0, 0), () => AddWheel(b, palette));
        b.Block(.36f, 0, .34f, .18f, .3f, .18f, palette.Floor);
    }
}
