using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What is pushed about beside plain stones. Each has a brass ring or grip, so that a hand knows where to take it.</summary>
internal static class Movables
{
    private static readonly Tone Amber = new(0xFFD874, 0xF0A840, 0xFFF0B8, 0xB87430);

    public const float BallRadius = .3f;

    /// <summary>A stone that somebody has made round, with a band around it each way. It rolls wherever it is pushed.</summary>
    public static void Ball(MeshBuilder b, Palette palette)
    {
        var middle = new Vector3(0, BallRadius, 0);
        b.Hang();
        b.Glow = .12f;
        b.Ball(middle, new(BallRadius), palette.Cream, 14, 9);
        b.Glow = .2f;
        foreach (var turn in new Vector3[] { default, new(90, 0, 0), new(0, 0, 90) })
            b.Put(middle, turn, () => Touchables.Hoop(b, palette.Bright, BallRadius, .03f));
        foreach (var side in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
            b.Ball(middle + side * BallRadius, new(.06f), palette.Bright, 8, 5);
        b.Glow = 0;
    }

    public static void Barrel(MeshBuilder b, Palette palette)
    {
        b.InkBelow(Shape.Ring(.35f, 10));
        b.Lathe(10, palette.Wood, (.27f, 0), (.35f, .2f), (.36f, .38f), (.34f, .56f), (.28f, .74f), (.25f, .74f), (.24f, .7f), (0, .7f));
        foreach (var (radius, y) in new[] { (.322f, .12f), (.34f, .58f) })
            b.Lathe(10, palette.Accent, (radius, y), (radius + .02f, y + .04f), (radius, y + .08f));
        b.Glow = .2f;
        for (int side = 0; side < 4; side++)
            b.Put(default, new(0, side * 90, 0), () => Touchables.AddRing(b, palette, new(0, .36f, -.38f), .09f));
        b.Glow = 0;
    }

    /// <summary>As heavy as a barrel; its bit points to the front.</summary>
    public static void Key(MeshBuilder b, Palette palette)
    {
        b.Block(0, .02f, -.02f, .4f, .1f, .74f, palette.Iron, .03f);
        b.Glow = .16f;
        b.Put(new(0, .3f, -.24f), new(-90, 0, 0), () => Touchables.Hoop(b, palette.Bright, .2f, .055f));
        b.Block(0, .25f, .12f, .1f, .1f, .56f, palette.Bright, .03f);
        foreach (float z in new[] { .24f, .36f })
            b.Block(0, .1f, z, .08f, .18f, .07f, palette.Bright, .015f);
        b.Glow = 0;
    }

    /// <summary>One wheel in front, and a winch like the rings in the floor on which it is turned.</summary>
    public static void Barrow(MeshBuilder b, Palette palette)
    {
        b.InkBelow(Shape.Rounded(-.32f, -.4f, .32f, .3f, .08f));
        b.Block(0, .26f, -.06f, .56f, .2f, .5f, palette.Wood, .03f);
        b.Block(0, .42f, -.06f, .46f, .05f, .4f, palette.Wood.Vary(.72f), .01f);
        foreach (float side in new[] { -.2f, .2f })
        {
            b.Block(side, .2f, -.12f, .05f, .05f, .8f, palette.Wood.Vary(.86f), .012f);
            b.Block(side, 0, -.24f, .06f, .24f, .06f, palette.Iron, .01f);
        }
        b.Put(new(-.04f, .18f, .3f), new(0, 0, -90), () =>
            b.Lathe(10, palette.Iron, (.06f, 0), (.18f, 0), (.18f, .08f), (.06f, .08f), (0, .08f))
        );
        b.Block(0, .46f, -.06f, .12f, .16f, .12f, palette.Iron, .02f);
        b.Glow = .2f;
        b.Put(new(0, .62f, -.06f), default, () => Touchables.Hoop(b, palette.Bright, .25f, .045f));
        foreach (float turn in new[] { 0, 90f })
            b.Put(new(0, .6f, -.06f), new(0, turn, 0), () => b.Block(0, 0, 0, .46f, .045f, .05f, palette.Bright, .01f));
        b.Ball(new Vector3(.25f, .71f, -.06f), new Vector3(.06f, .08f, .06f), palette.Bright);
        b.Glow = 0;
    }

    /// <summary>A lump of lampstone on a sled: whoever moves it moves the day.</summary>
    public static void Lampstone(MeshBuilder b, Palette palette)
    {
        b.InkBelow(Shape.Rounded(-.39f, -.46f, .39f, .46f, .08f));
        foreach (float side in new[] { -.24f, .24f })
            b.Block(side, 0, 0, .08f, .1f, .8f, palette.Wood.Vary(.84f), .02f);
        b.Block(0, .08f, 0, .66f, .06f, .62f, palette.Wood, .015f);
        b.Glow = .75f;
        b.Put(new(0, .12f, 0), new(0, 20, 0), () => b.Lathe(6, Amber, (.2f, 0), (.29f, .16f), (.24f, .4f), (.1f, .54f), (0, .56f)));
        b.Glow = .2f;
        for (int side = 0; side < 4; side++)
            b.Put(default, new(0, side * 90, 0), () => Touchables.AddRing(b, palette, new(0, .12f, -.42f), .08f));
        b.Glow = 0;
    }

    /// <summary>A slab in the floor that gives a little: it waits for a stone.</summary>
    public static void Plate(MeshBuilder b, Palette palette)
    {
        b.Block(0, -.01f, 0, .97f, .035f, .97f, palette.Iron.Vary(.6f), .01f);
        b.Glow = .2f;
        b.Block(0, .02f, 0, .88f, .03f, .88f, palette.Bright, .01f);
        b.Glow = 0;
        b.Block(0, .03f, 0, .66f, .025f, .66f, palette.Wood.Vary(.5f), .015f);
    }

    /// <summary>A ring in the floor: what stands on it is meant to be turned.</summary>
    public static void Ring(MeshBuilder b, Palette palette)
    {
        b.Lathe(14, palette.Iron, (.44f, 0), (.44f, .025f), (0, .025f));
        b.Glow = .15f;
        b.Lathe(14, palette.Bright, (.4f, .02f), (.4f, .045f), (.31f, .045f), (.31f, .02f));
        for (int i = 0; i < 4; i++)
            b.Put(default, new(0, i * 90 + 45, 0), () =>
                b.Put(new(0, .045f, .355f), new(0, 45, 0), () => b.Block(0, 0, 0, .11f, .015f, .11f, palette.Iron, .004f))
            );
        b.Glow = 0;
    }
}
