using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// What a tap moves. Only here stands the accent, with a little light of its own, so that it stays bright in every light.
/// </summary>
internal static class Touchables
{
    public static readonly Tone Violet = new(0x8A5C8C, 0x6B4675, 0xB88ABC, 0x4A3054);

    private static readonly Vector4 Niche = Tint.Of(0x6A4636);

    /// <summary>What a thing stands on that stays where it is, as large as its cell allows: it tells it from floors and walls.</summary>
    internal static void Seat(MeshBuilder b, Palette palette, float width, float depth, float height = .09f, Vector4? inset = null)
    {
        List<Vector2> Outline(float rim) =>
            Shape.Rounded(rim - width / 2, rim - depth / 2, width / 2 - rim, depth / 2 - rim, .12f - rim / 2);
        b.InkBelow(Outline(-.055f));
        b.Glow = .2f;
        b.Prism(Outline(0), 0, height, .02f, palette.Bright);
        b.Glow = 0;
        b.Flat(Outline(.09f), height + .008f, inset ?? Niche);
    }

    public static void Chest(MeshBuilder b, Palette palette, Tone wood)
    {
        b.InkBelow(Shape.Rounded(-.38f, -.3f, .38f, .28f, .04f));
        b.Box(new(-.33f, 0, -.23f), new(.33f, .27f, .23f), .02f, wood.Vary(.92f));
        b.Flat(Shape.Rectangle(-.28f, -.18f, .28f, .18f), .272f, wood.Shadow * new Vector4(.4f, .4f, .4f, 1));
        foreach (float x in new[] { -.25f, .25f })
            b.Block(x, 0, 0, .09f, .275f, .49f, palette.Accent.Vary(.9f), .01f);
        b.Hang();
        AddStaves(b, -.33f, .33f, .23f, wood);
        foreach (float x in new[] { -.25f, .25f })
            AddStaves(b, x - .045f, x + .045f, .247f, palette.Accent.Vary(.9f));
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
            float a = MathF.PI * i / 4,
                c = MathF.PI * (i + 1) / 4;
            Vector3 P(float angle, float x) => new(x, .27f + radius * .78f * MathF.Sin(angle), -radius * MathF.Cos(angle));
            b.Quad(P(a, left), P(c, left), P(c, right), P(a, right), i is 1 or 2 ? tone.Vary(1.04f - .08f * (i % 2)).Top : tone.Side);
            b.Triangle(P(c, left), P(a, left), new(left, .27f, 0), tone.Side);
            b.Triangle(P(a, right), P(c, right), new(right, .27f, 0), tone.Side);
            b.Triangle(P(a, left), P(a, right), new(0, .27f, 0), tone.Shadow); // seen from below when it is open
        }
        b.Flat([new(left, -radius), new(left, radius), new(right, radius), new(right, -radius)], .268f, tone.Shadow);
    }

    /// <summary>The leaf alone, for an arch: it hangs in front of it, or the arch would hide it from above.</summary>
    public static void Gate(MeshBuilder b, Palette palette)
    {
        b.Hang();
        b.Put(new(0, 0, LitThreshold.Door), default, () =>
        {
            AddLeaf(b, palette, 1.26f, 1.26f);
            AddLock(b, palette, .16f, .3f, 1.9f);
        });
    }

    /// <summary>
    /// Fills a gap in a wall. Its lintel is as high as the wall's cap but no deeper than the leaf: from above one sees whether it is shut.
    /// </summary>
    public static void FramedDoor(MeshBuilder b, Palette palette)
    {
        foreach (float side in new[] { -1f, 1f })
            b.Block(side * .45f, 0, 0, .1f, .64f, .3f, palette.Wall.Vary(1.03f));
        b.Block(0, .64f, .02f, 1, .09f, .13f, palette.WallCap, .025f);
        b.Block(0, -.02f, 0, .8f, .035f, .34f, palette.WallCap.Vary(.94f), .012f);
        b.Hang();
        AddLeaf(b, palette, .8f, .61f);
        AddLock(b, palette, .13f, .06f, 1.15f);
    }

    /// <summary>Upright boards on two straps: with bands from side to side it would be a chest.</summary>
    private static void AddLeaf(MeshBuilder b, Palette palette, float width, float height)
    {
        int boards = width > 1 ? 4 : 3;
        b.Glow = .2f; // it hangs in the shade
        for (int i = 0; i < boards; i++)
            b.Block(
                width * ((i + .5f) / boards - .5f),
                .02f,
                0,
                width / boards - .008f,
                height,
                .08f,
                palette.Door.Vary(i % 2 == 0 ? 1.04f : .96f),
                .014f
            );
        b.Glow = 0;
        foreach (float y in new[] { .14f, .78f })
            b.Block(-width * .22f, y * height, 0, width * .56f, .06f, .11f, palette.Iron, .012f);
    }

    /// <summary>A padlock on both sides, since doors are seen from both. Its face leans up, towards who looks from above.</summary>
    private static void AddLock(MeshBuilder b, Palette palette, float x, float y, float size)
    {
        const float Hook = .36f,
            Leans = 24 * MathF.PI / 180;
        var home = b.At;
        var dark = palette.Bright.Vary(.2f);
        b.Part = 2;
        foreach (float turn in new[] { 0, MathF.PI })
        {
            b.At =
                Matrix4x4.CreateTranslation(0, -Hook, 0)
                * Matrix4x4.CreateRotationX(Leans)
                * Matrix4x4.CreateTranslation(0, Hook, 0)
                * Matrix4x4.CreateScale(size)
                * Matrix4x4.CreateRotationY(turn)
                * Matrix4x4.CreateTranslation(x, y, 0)
                * home;
            b.Glow = .25f;
            b.Put(new(0, .23f, -.09f), new(-90, 0, 0), () => AddShackle(b, palette.Cream));
            b.Block(0, 0, -.09f, .29f, .23f, .1f, palette.Bright, .04f);
            b.Glow = 0;
            b.Block(0, .1f, -.142f, .085f, .075f, .01f, dark, 0);
            b.Block(0, .035f, -.142f, .04f, .08f, .01f, dark, 0);
        }
        (b.At, b.Part) = (home, 1);
    }

    /// <summary>A ring, open on its inside, which nobody sees; the body hides its lower half.</summary>
    private static void AddShackle(MeshBuilder b, in Tone tone) =>
        b.Lathe(8, tone, (.08f, -.025f), (.135f, -.025f), (.135f, .025f), (.08f, .025f));

    public static void Lever(MeshBuilder b, Palette palette)
    {
        Seat(b, palette, .88f, .7f);
        b.Block(0, .09f, 0, .6f, .028f, .12f, palette.Iron.Vary(.5f), .004f);
        b.Hang();
        b.Put(new(0, .08f, 0), new(0, 0, -35), () =>
        {
            b.Lathe(6, palette.Bright, (.08f, 0), (.07f, .42f));
            b.Glow = .25f;
            b.Ball(new(0, .54f, 0), new(.24f), palette.Cream, 10, 7);
            b.Glow = 0;
        });
    }

    public static void Button(MeshBuilder b, Palette palette)
    {
        Seat(b, palette, .84f, .84f);
        b.Hang();
        b.Glow = .2f;
        b.Lathe(10, palette.Cream, (.27f, .04f), (.27f, .2f), (.23f, .24f), (0, .24f));
    }

    /// <summary>A wheel on a pipe that comes out of the ground.</summary>
    public static void Valve(MeshBuilder b, Palette palette)
    {
        Seat(b, palette, .6f, .6f, .06f);
        b.Lathe(8, palette.Iron, (.15f, 0), (.15f, .1f), (.09f, .11f), (.09f, .7f), (.11f, .71f), (.11f, .78f), (0, .8f));
        b.Put(new(0, .62f, -.05f), new(-90, 0, 0), () => b.Lathe(6, palette.Iron, (.05f, 0), (.05f, .08f)));
        b.Hang();
        b.Glow = .22f;
        const float Radius = .35f;
        b.Put(new(0, .62f, -.14f), new(-90, 0, 0), () => Hoop(b, palette.Bright, Radius, .045f));
        for (int i = 0; i < 4; i++)
            b.Put(new(0, .62f, -.14f), new(0, 0, i * 90), () => b.Block(0, .02f, 0, .06f, Radius - .04f, .04f, palette.Cream, .01f));
        b.Put(new(0, .62f, -.14f), new(-90, 0, 0), () => b.Lathe(8, palette.Bright, (.09f, 0), (.07f, .06f), (0, .07f)));
    }

    /// <summary>Up to a terrace 1.5 higher; leans on what lies behind it.</summary>
    public static void Ladder(MeshBuilder b, Palette palette)
    {
        b.Hang();
        b.Put(new(0, 0, .2f), new(9, 0, 0), () =>
        {
            foreach (float x in new[] { -.2f, .2f })
                b.Block(x, 0, 0, .06f, 1.72f, .07f, palette.Wood);
            for (int i = 0; i < 7; i++)
                b.Block(0, .15f + i * .225f, 0, .38f, .05f, .05f, palette.Wood.Vary(1.1f), .012f);
        });
    }

    public static void Sign(MeshBuilder b, Palette palette)
    {
        Tone paper = new(0xFFF8E8, 0xDCCDB0, 0xFFFFFF, 0xB09C80),
            ink = palette.Wood.Vary(.4f);
        b.Block(0, 0, .1f, .09f, .56f, .08f, palette.Wood.Vary(.75f));
        b.Put(new(0, .56f, 0), new(-42, 0, 0), () =>
        {
            b.Block(0, 0, 0, .78f, .06f, .52f, palette.Wood.Vary(1.1f));
            b.Glow = .12f;
            b.Block(0, .06f, 0, .62f, .012f, .38f, paper, .004f);
            for (int i = 0; i < 3; i++)
                b.Block(i == 2 ? -.09f : 0, .072f, .1f - .1f * i, i == 2 ? .28f : .46f, .006f, .035f, ink, 0);
            b.Glow = 0;
        });
    }

    /// <summary>A brass ring on a slab: knock as often as you like.</summary>
    public static void Knocker(MeshBuilder b, Palette palette)
    {
        b.Block(0, 0, 0, .5f, .9f, .16f, palette.Wall, .04f);
        b.Put(new(0, .88f, 0), default, () => Seat(b, palette, .62f, .34f));
        b.Put(new(0, .64f, -.09f), new(-90, 0, 0), () => b.Lathe(7, palette.Iron, (.09f, 0), (.08f, .045f), (0, .05f)));
        b.Hang();
        b.Glow = .22f;
        AddRing(b, palette, new(0, .46f, -.13f), .2f);
    }

    /// <summary>A ring that faces the viewer.</summary>
    internal static void AddRing(MeshBuilder b, Palette palette, Vector3 at, float radius) =>
        b.Put(at, new(-90, 0, 0), () => Hoop(b, palette.Bright, radius, .026f));

    internal static void Hoop(MeshBuilder b, in Tone tone, float radius, float thick) =>
        b.Lathe(
            12,
            tone,
            (radius - thick, -thick),
            (radius + thick, -thick),
            (radius + thick, thick),
            (radius - thick, thick),
            (radius - thick, -thick)
        );

    /// <summary>Four wheels with numbers, on a desk of stone.</summary>
    public static void CombinationLock(MeshBuilder b, Palette palette)
    {
        b.Block(0, 0, 0, .5f, .4f, .3f, palette.Wood.Vary(.8f), .03f);
        b.Put(new(0, .38f, 0), default, () => Seat(b, palette, .86f, .56f, .1f));
        b.Hang();
        for (int i = 0; i < 4; i++)
            b.Put(new(-.24f + i * .16f, .54f, -.02f), new(0, 0, 90), () =>
            {
                b.Glow = .16f;
                b.Lathe(9, palette.Bright.Vary(i % 2 == 0 ? 1 : .92f), (0, -.06f), (.12f, -.06f), (.13f, 0), (.12f, .06f), (0, .06f));
                b.Glow = 0;
            });
        foreach (float x in new[] { -.35f, .35f })
            b.Block(x, .44f, -.02f, .05f, .2f, .2f, palette.Iron, .015f);
    }

    /// <summary>What shows on a gauge how high the water stands: a ball on a rod. This one lies on its side.</summary>
    public static void Float(MeshBuilder b, Palette palette) => b.Put(new(-.1f, .22f, 0), new(0, 24, -62), () =>
        {
            b.Lathe(6, palette.Iron, (.035f, -.1f), (.035f, .58f), (0, .6f));
            b.Glow = .2f;
            b.Lathe(12, palette.Bright, (.06f, -.24f), (.18f, -.17f), (.23f, -.06f));
            b.Lathe(12, palette.Cream, (.23f, -.06f), (.23f, .06f));
            b.Lathe(12, palette.Bright, (.23f, .06f), (.18f, .17f), (0, .24f));
            b.Glow = 0;
        });

    /// <summary>Something that somebody has left for you.</summary>
    public static void Parcel(MeshBuilder b, Palette palette)
    {
        b.Put(
            new(0, .02f, 0),
            new(0, 16, 0),
            () =>
            {
                b.Block(0, 0, 0, .36f, .22f, .28f, new Tone(0xE4C8A0, 0xC4A47C, 0xF8E4C4, 0x8C6C54), .025f);
                b.Glow = .2f;
                b.Block(0, -.003f, 0, .05f, .232f, .292f, palette.Bright, .012f);
                b.Block(0, -.003f, 0, .372f, .232f, .05f, palette.Bright, .012f);
                foreach (float side in new[] { -1f, 1f })
                    b.Put(new(side * .05f, .23f, 0), new(0, 0, side * -38), () =>
                        b.Block(0, 0, 0, .05f, .1f, .07f, palette.Bright.Vary(1.04f), .015f)
                    );
                b.Glow = 0;
            },
            1.6f
        );
    }
}
