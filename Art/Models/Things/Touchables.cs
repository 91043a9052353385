using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What a tap moves. Only here stands the accent, with a little light of its own, so that it stays bright in every light.</summary>
internal static class Touchables
{
    public static readonly Tone Violet = new(0x8A5C8C, 0x6B4675, 0xB88ABC, 0x4A3054);
    public static readonly Vector3 Lid = new(0, .27f, .21f), DoorPost = new(-.44f, 0, 0);

    private static Clip Turn(string name, float length, Moved axis, params (float, float)[] keys) => new(name, length, [new(Prop.Part, axis, new Curve(keys))]);

    public static readonly Clip
        OpenLid = Turn("Open", .45f, Moved.TurnX, (0, 0), (.08f, -3), (.3f, 112), (.38f, 98), (.45f, 102)),
        OpenDoor = Turn("Open", .6f, Moved.TurnY, (0, 0), (.1f, 3), (.45f, -112), (.53f, -102), (.6f, -105)),
        Pull = Turn("Pull", .3f, Moved.TurnZ, (0, 0), (.06f, -5), (.22f, 76), (.3f, 70)),
        Push = new("Push", .3f, [new(Prop.Part, Moved.Y, new Curve((0, 0), (.08f, -.07f), (.16f, -.07f), (.3f, 0)))]),
        TurnWheel = Turn("Turn", .9f, Moved.TurnZ, (0, 0), (.75f, -278), (.9f, -270)),
        TurnMirror = Turn("Turn", .4f, Moved.TurnY, (0, 0), (.32f, 95), (.4f, 90)),
        Wave = new("Wave", 3, [new(Prop.Part, Moved.TurnY, new Curve((0, 0), (.75f, 14), (1.5f, 0), (2.25f, -14), (3, 0))), new(Prop.Part, Moved.TurnZ, new Curve((0, 3), (1, -4), (2, 4), (3, 3)))]);

    public static void Chest(MeshBuilder b, Palette palette, Tone wood)
    {
        b.Box(new(-.33f, 0, -.23f), new(.33f, .27f, .23f), .02f, wood.Vary(.92f));
        b.Flat(Shape.Rectangle(-.28f, -.18f, .28f, .18f), .272f, wood.Shadow * new Vector4(.4f, .4f, .4f, 1));
        foreach (float x in new[] { -.25f, .25f }) b.Block(x, 0, 0, .09f, .275f, .49f, palette.Iron, .01f);
        b.Hang();
        AddStaves(b, -.33f, .33f, .23f, wood);
        foreach (float x in new[] { -.25f, .25f }) AddStaves(b, x - .045f, x + .045f, .247f, palette.Iron);
        b.Glow = .35f;
        b.Block(0, .16f, -.25f, .15f, .17f, .05f, palette.Bright, .014f);
        b.Glow = 0;
        b.Block(0, .2f, -.277f, .035f, .06f, .01f, palette.Bright.Vary(.3f), 0);
    }

    /// <summary>The round lid: four staves between two ends.</summary>
    private static void AddStaves(MeshBuilder b, float left, float right, float radius, in Tone tone)
    {
        for (int i = 0; i < 4; i++)
        {
            float a = MathF.PI * i / 4, c = MathF.PI * (i + 1) / 4;
            Vector3 P(float angle, float x) => new(x, .27f + radius * .78f * MathF.Sin(angle), -radius * MathF.Cos(angle));
            b.Quad(P(a, left), P(c, left), P(c, right), P(a, right), i is 1 or 2 ? tone.Vary(1.04f - .08f * (i % 2)).Top : tone.Side);
            b.Triangle(P(c, left), P(a, left), new(left, .27f, 0), tone.Side);
            b.Triangle(P(a, right), P(c, right), new(right, .27f, 0), tone.Side);
            b.Triangle(P(a, left), P(a, right), new(0, .27f, 0), tone.Shadow);                       // seen from below when it is open
        }
        b.Flat([new(left, -radius), new(left, radius), new(right, radius), new(right, -radius)], .268f, tone.Shadow);
    }

    public static void Door(MeshBuilder b, Palette palette, bool locked)
    {
        b.Hang();
        for (int i = 0; i < 4; i++) b.Block(-.33f + i * .22f, .02f, 0, .212f, .95f, .08f, palette.Door.Vary(i % 2 == 0 ? 1.04f : .96f), .014f);
        foreach (float y in new[] { .16f, .7f }) b.Block(0, y, 0, .88f, .075f, .12f, palette.Iron, .012f);
        if (!locked) return;
        b.Glow = .2f;
        b.Block(.04f, .34f, -.09f, .28f, .24f, .09f, palette.Bright, .025f);
        foreach (float x in new[] { -.05f, .13f }) b.Block(x, .57f, -.08f, .045f, .1f, .045f, palette.Bright.Vary(.85f), .01f);
        b.Block(.04f, .66f, -.08f, .225f, .045f, .045f, palette.Bright.Vary(.9f), .01f);
        b.Glow = 0;
        b.Block(.04f, .4f, -.137f, .05f, .1f, .01f, palette.Bright.Vary(.3f), 0);
    }

    public static void Lever(MeshBuilder b, Palette palette)
    {
        b.Block(0, 0, 0, .52f, .12f, .34f, palette.WallCap.Vary(1.06f), .035f);
        b.Block(0, .1f, 0, .34f, .028f, .09f, palette.Iron.Vary(.6f), .004f);
        b.Hang();
        b.Put(new(0, .08f, 0), new(0, 0, -35), () =>
        {
            b.Lathe(6, palette.Iron, (.036f, 0), (.028f, .36f));
            b.Glow = .25f;
            b.Ball(new(0, .42f, 0), new(.115f), palette.Bright, 8, 6);
            b.Glow = 0;
        });
    }

    public static void Button(MeshBuilder b, Palette palette)
    {
        b.Lathe(8, palette.WallCap, (.32f, 0), (.32f, .07f), (.29f, .1f), (0, .1f));
        b.Lathe(8, palette.Iron, (.215f, .08f), (.215f, .115f), (0, .116f));
        b.Hang();
        b.Glow = .2f;
        b.Lathe(8, palette.Bright, (.18f, .04f), (.18f, .17f), (.15f, .2f), (0, .2f));
    }

    /// <summary>A wheel on a pipe that comes out of the ground.</summary>
    public static void Valve(MeshBuilder b, Palette palette)
    {
        b.Lathe(8, palette.Iron, (.15f, 0), (.15f, .05f), (.09f, .06f), (.09f, .7f), (.11f, .71f), (.11f, .78f), (0, .8f));
        b.Put(new(0, .62f, -.05f), new(-90, 0, 0), () => b.Lathe(6, palette.Iron, (.05f, 0), (.05f, .08f)));
        b.Hang();
        b.Glow = .22f;
        for (int i = 0; i < 12; i++)
        {
            float a = i * MathF.Tau / 12;
            b.Put(new(.2f * MathF.Cos(a), .62f + .2f * MathF.Sin(a), -.14f), new(0, 0, i * 30), () => b.Block(0, -.058f, 0, .045f, .116f, .05f, palette.Bright, .012f));
        }
        for (int i = 0; i < 4; i++) b.Put(new(0, .62f, -.14f), new(0, 0, i * 90), () => b.Block(0, .02f, 0, .035f, .17f, .03f, palette.Bright.Vary(.9f), .008f));
        b.Put(new(0, .62f, -.14f), new(-90, 0, 0), () => b.Lathe(7, palette.Bright, (.05f, 0), (.04f, .045f), (0, .05f)));
    }

    /// <summary>Turns light by a quarter: the glass stands across the corner between the two ways it joins.</summary>
    public static void Mirror(MeshBuilder b, Palette palette)
    {
        var glass = new Tone(0xC6E4E0, 0x9CC4C4, 0xF4FFFC, 0x6C9AA0);
        b.Lathe(8, palette.WallCap.Vary(1.06f), (.27f, 0), (.27f, .09f), (.23f, .12f), (0, .12f));
        b.Hang();
        b.Glow = .18f;
        b.Lathe(8, palette.Bright, (.17f, .1f), (.17f, .15f), (.14f, .17f), (0, .17f));
        b.Glow = 0;
        b.Lathe(6, palette.Iron, (.045f, .15f), (.035f, .34f));
        b.Put(new(0, .6f, 0), new(0, 45, 0), () => b.Put(default, new(-90, 0, 0), () =>
        {
            b.Lathe(12, palette.Iron, (0, -.04f), (.29f, -.035f), (.3f, 0));
            b.Glow = .15f;
            b.Lathe(12, palette.Bright, (.3f, -.03f), (.31f, .02f), (.27f, .035f));
            b.Lathe(12, glass, (.27f, .012f), (.12f, .016f), (0, .02f));
            b.Glow = 0;
        }));
    }

    /// <summary>Up to a terrace 1.5 higher; leans on what lies behind it.</summary>
    public static void Ladder(MeshBuilder b, Palette palette) => b.Put(new(0, 0, .2f), new(9, 0, 0), () =>
    {
        foreach (float x in new[] { -.2f, .2f }) b.Block(x, 0, 0, .06f, 1.72f, .07f, palette.Wood);
        for (int i = 0; i < 7; i++) b.Block(0, .15f + i * .225f, 0, .38f, .05f, .05f, palette.Wood.Vary(1.1f), .012f);
    });

    public static void Sign(MeshBuilder b, Palette palette)
    {
        b.Block(0, 0, .02f, .08f, .66f, .07f, palette.Wood.Vary(.75f));
        b.Put(new(0, .36f, -.035f), new(-14, 0, -3), () =>
        {
            b.Block(0, 0, 0, .6f, .3f, .05f, palette.Wood.Vary(1.1f));
            for (int i = 0; i < 3; i++) b.Block(-.03f + .03f * i, .06f + i * .075f, -.027f, .36f - .06f * i, .025f, .006f, palette.Wood.Vary(.5f), 0);
        });
    }
}
