using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// One for each place, which is known by it from afar. They stand behind the last row, lean back a little since one looks from above, and
/// have no gold: nobody should want to tap them.
/// </summary>
internal static class TallThings
{
    private static readonly Tone Cream = new(0xFBF0DA, 0xE4D2BC, 0xFFFFFF, 0xA8949C),
        Heather = new(0xD49ACB, 0xB87EAE, 0xF0C8E8, 0x7C4F80),
        Teal = new(0x5CB8AC, 0x41948E, 0x9CE0D4, 0x2A6068),
        Copper = new(0xD08A64, 0xAE6C50, 0xF4BC98, 0x6C4044),
        Steel = new(0xC4D4DE, 0x98AEBE, 0xF4FCFF, 0x5C7084),
        Drop = new(0x8CECE0, 0x5CC8C4, 0xE0FFFA, 0x3C9CA4),
        Rope = new(0xE8D0A0, 0xC4A878, 0xF8E8C4, 0x8C7454);

    /// <summary>Heather Steps: all that the moor has ever given, wound up, with the needles still in it.</summary>
    public static void Wool(MeshBuilder b, Palette palette)
    {
        const float Radius = 1.05f;
        var middle = new Vector3(0, Radius - .1f, 0);
        b.Ball(middle, new(Radius), Heather.Vary(.86f), 12, 7);
        // threads in two ways, as hands wind them
        foreach (var (turn, lean, shade) in new[] { (20f, 62f, 1.05f), (60, -35, 1.12f) })
            b.Put(middle, new(lean, turn, 0), () =>
            {
                for (int i = -2; i <= 2; i++)
                {
                    float y = i * .15f,
                        around = MathF.Sqrt(Radius * Radius - y * y);
                    b.Lathe(
                        12,
                        Heather.Vary(shade - .03f * (i & 1)),
                        (around - .02f, y - .06f),
                        (around + .045f, y),
                        (around - .02f, y + .06f)
                    );
                }
            });
        foreach (float side in new[] { -1f, 1f })
            b.Put(middle + new Vector3(side * .2f, .3f, .05f * side), new(12, 0, side * -34), () =>
            {
                b.Lathe(5, palette.Wood.Vary(1.25f), (.065f, 0), (.065f, 1.75f));
                b.Ball(new(0, 1.8f, 0), new(.15f), Cream, 6, 4);
            });
    }

    /// <summary>The Counting House: for sums that do not fit on a table.</summary>
    public static void Abacus(MeshBuilder b, Palette palette) => b.Put(default, new(18, 0, 0), () =>
        {
            const float Half = 1.7f,
                High = 2.5f;
            var frame = palette.Wood.Vary(1.12f);
            foreach (float x in new[] { -Half, Half })
                b.Block(x, 0, 0, .24f, High, .3f, frame, .04f);
            foreach (float y in new[] { .35f, High - .1f })
                b.Block(0, y, 0, 2 * Half + .5f, .2f, .34f, frame.Vary(1.06f), .04f);
            // pushed to the left so many, to the right the rest
            foreach (var (row, left, beads) in new[] { (0, 3, Cream), (1, 1, Teal), (2, 4, Heather), (3, 2, Copper) })
            {
                float y = .8f + row * .44f;
                b.Block(0, y - .025f, 0, 2 * Half, .05f, .05f, palette.Iron, 0);
                for (int i = 0; i < 6; i++)
                {
                    b.Part = (byte)(i == left - 1 ? 1 : 0); // this one has room to slide
                    b.Put(new(i < left ? -1.4f + i * .3f : 1.4f - (5 - i) * .3f, y, 0), new(0, 0, 90), () =>
                        b.Lathe(6, beads, (.06f, -.13f), (.21f, 0), (.06f, .13f))
                    );
                }
                b.Part = 0;
            }
        });

    /// <summary>Mirror Row: the one that is too large for any light of today.</summary>
    public static void Mirror(MeshBuilder b, Palette palette)
    {
        foreach (float x in new[] { -1.22f, 1.22f })
        {
            b.Block(x, 0, .1f, .2f, 1.75f, .2f, palette.Wood.Vary(.95f), .03f);
            b.Ball(new(x, 1.8f, .1f), new(.13f), Copper, 8, 5);
        }
        b.Put(new(0, 1.5f, 0), new(-62, 0, 0), () =>
        {
            b.Lathe(16, Copper, (0, -.14f), (1.1f, -.1f), (1.14f, .02f), (1.08f, .1f), (.94f, .06f));
            b.Glow = .25f;
            var sky = new Tone(0x9CC4E4, 0x8CB4D8, 0xFFFFFF, 0x6C94BC);
            b.Flat(Shape.Ring(.98f, 16), .05f, sky.Top);
            // what it shows of the sky
            foreach (var (from, to) in new[] { (-.42f, -.1f), (.02f, .14f) })
                b.Flat(Streak(from, to, .84f), .06f, Vector4.Lerp(sky.Top, Vector4.One, .75f));
            b.Glow = 0;
        });
    }

    /// <summary>A slanting strip across a round glass.</summary>
    private static List<Vector2> Streak(float from, float to, float radius)
    {
        Vector2 along = Vector2.Normalize(new(1, 1.2f)),
            across = new(along.Y, -along.X);
        Vector2 At(float aside, float way) => across * aside + along * (way * MathF.Sqrt(radius * radius - aside * aside));
        return [At(from, -1), At(to, -1), At(to, 1), At(from, 1)];
    }

    /// <summary>The Old Lift: the large sister of the one at the lift. It has not been asked for years.</summary>
    public static void Bell(MeshBuilder b, Palette palette)
    {
        foreach (float x in new[] { -1.15f, 1.15f })
        foreach (float lean in new[] { -9f, 9 })
            b.Put(new(x, 0, lean * .04f), new(-lean, 0, 0), () => b.Block(0, 0, 0, .2f, 2.5f, .2f, palette.Wood.Vary(.95f), .03f));
        b.Block(0, 2.4f, 0, 2.8f, .22f, .32f, palette.Wood.Vary(1.1f), .04f);
        b.Lathe(
            12,
            Copper,
            (.78f, .62f),
            (.9f, .66f),
            (.84f, .8f),
            (.66f, 1.1f),
            (.58f, 1.6f),
            (.5f, 1.92f),
            (.3f, 2.1f),
            (.12f, 2.16f),
            (.1f, 2.42f)
        );
        b.Lathe(12, Copper.Vary(1.2f), (.655f, 1.12f), (.69f, 1.15f), (.645f, 1.2f));
        b.Ball(new(0, .6f, 0), new(.18f), palette.Iron, 8, 5);
    }

    /// <summary>Sluice Court: somebody has let the water in.</summary>
    public static void Tap(MeshBuilder b, Palette palette) => b.Put(new(.4f, 0, 0), default, () =>
        {
            // the metal is paler than elsewhere: it stands before a dark sky
            b.Glow = .12f;
            b.Lathe(12, Steel, (.5f, 0), (.5f, .18f), (.36f, .24f), (.34f, 1.5f), (.46f, 1.56f), (.46f, 1.8f), (.24f, 1.88f), (.15f, 2.2f));
            for (int i = 0; i < 4; i++)
                b.Put(new(0, 2.24f, 0), new(0, 45 + i * 90, 90), () =>
                    b.Lathe(7, Steel.Vary(1.05f), (.1f, 0), (.09f, .52f), (.17f, .58f), (.13f, .76f), (0, .78f))
                );
            b.Ball(new(0, 2.3f, 0), new(.24f, .15f, .24f), Teal, 10, 5);
            // the spout: short pieces of pipe around a bend
            const int Pieces = 7;
            for (int i = 0; i < Pieces; i++)
            {
                float turn = 90f * i / (Pieces - 1);
                var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
                b.Put(new(-.32f - .95f * sin, 1.18f + .5f * cos, -.1f), new(0, 0, 90 + turn), () =>
                    b.Lathe(8, Steel, (.3f, -.17f), (.3f, .2f))
                );
            }
            b.Put(new(-1.27f, .86f, -.1f), default, () =>
                b.Lathe(10, Steel.Vary(1.08f), (.26f, 0), (.38f, .02f), (.38f, .18f), (.3f, .22f))
            );
            b.Glow = .4f;
            b.Put(new(-1.27f, .26f, -.1f), default, () => b.Lathe(8, Drop, (0, 0), (.18f, .1f), (.17f, .22f), (0, .52f)));
            b.Glow = 0;
        });

    /// <summary>Barrow Lane: a crane that holds up a barrow, since nobody told it to let go.</summary>
    public static void Crane(MeshBuilder b, Palette palette)
    {
        var wood = palette.Wood.Vary(1.2f);
        foreach (float x in new[] { -.3f, .3f })
            b.Put(new(x * 1.7f, 0, 0), new(0, 0, x * 28), () => b.Block(0, 0, 0, .16f, 3.1f, .2f, wood, .03f));
        foreach (float y in new[] { .7f, 1.4f, 2.1f })
            b.Block(0, y, 0, .95f - y * .26f, .1f, .14f, wood.Vary(.9f), .02f);
        b.Put(new(.55f, 2.86f, 0), new(0, 0, 97), () => b.Block(0, 0, 0, .2f, 2.5f, .22f, wood.Vary(1.06f), .03f));
        b.Put(new(.5f, 2.95f, 0), new(0, 0, 180 - 14), () => b.Block(0, 0, 0, .34f, .5f, .4f, palette.Wall, .03f));
        b.Put(new(-1.75f, 2.6f, -.14f), new(-90, 0, 0), () =>
            b.Lathe(12, Steel, (0, -.05f), (.2f, -.05f), (.23f, 0), (.2f, .06f), (0, .06f))
        );
        b.Block(-1.8f, 1.55f, -.05f, .05f, 1.1f, .05f, Rope, 0);
        foreach (float side in new[] { -1f, 1f })
            b.Put(new(-1.8f, 1.6f, -.05f), new(0, 0, 180 + side * 38), () => b.Block(0, 0, 0, .04f, .6f, .04f, Rope, 0));
        b.Put(new(-1.8f, .62f, .16f), new(-90, 0, 0), () => AddBarrow(b, wood));
    }

    /// <summary>From the side, its wheel to the left.</summary>
    private static void AddBarrow(MeshBuilder b, in Tone wood)
    {
        b.Prism([new(-.5f, .12f), new(.36f, .12f), new(.52f, .56f), new(-.74f, .56f)], 0, .46f, .03f, Teal);
        b.Prism([new(-.62f, .02f), new(1.02f, .2f), new(1.02f, .3f), new(-.62f, .12f)], .46f, .56f, .01f, wood);
        b.Prism([new(.2f, -.24f), new(.3f, -.24f), new(.4f, .14f), new(.28f, .14f)], .4f, .5f, .01f, wood);
        b.Put(new(-.66f, .14f, .02f), default, () => b.Lathe(14, Steel, (.3f, 0), (.3f, .12f), (.22f, .14f), (.2f, .1f), (0, .1f)));
    }

    /// <summary>The Dim Stair: it went out, and somebody has gone for matches.</summary>
    public static void Candle(MeshBuilder b, Palette palette)
    {
        const float High = 1.3f;
        b.Lathe(12, Copper, (.7f, 0), (1.02f, .12f), (1.08f, .26f), (.98f, .26f), (.8f, .14f), (0, .14f));
        b.Put(new(1.3f, .2f, 0), new(-60, 0, 0), () =>
            b.Lathe(12, Copper, (.2f, -.07f), (.34f, -.07f), (.36f, 0), (.34f, .07f), (.2f, .07f))
        );
        b.Glow = .12f;
        b.Lathe(10, Cream, (.6f, .12f), (.57f, High), (.52f, High + .08f), (.34f, High), (0, High - .02f));
        // what has run down
        foreach (var (turn, low, wide) in new[] { (-2.3f, .7f, .13f), (-1.5f, .35f, .17f), (-.8f, .85f, .12f), (.1f, .6f, .13f) })
            b.Put(MeshBuilder.Round(turn, .54f, low), default, () =>
                b.Lathe(
                    7,
                    Cream.Vary(1.04f),
                    (0, -.1f),
                    (wide, .02f),
                    (wide * .75f, .2f),
                    (wide * .7f, High + .02f - low),
                    (0, High + .08f - low)
                )
            );
        b.Glow = 0;
        b.Put(new(0, High - .05f, 0), new(0, 0, 14), () => b.Lathe(5, palette.Iron.Vary(.6f), (.055f, 0), (.05f, .4f), (0, .43f)));
    }

    /// <summary>Filter Hall: who looks through them sees what light will be.</summary>
    public static void Spectacles(MeshBuilder b, Palette palette) =>
        b.Put(new(0, -.25f, 0), default, () => AddSpectacles(b, palette), .86f);

    private static void AddSpectacles(MeshBuilder b, Palette palette)
    {
        foreach (var (side, light) in new[] { (-1f, LaserColorId.COLOR_GREEN), (1f, LaserColorId.COLOR_BLUE) })
        {
            b.Put(new(side * 1.02f, 1.2f, 0), new(-68, 0, 0), () =>
            {
                b.Lathe(16, Steel, (.74f, -.08f), (.9f, -.06f), (.94f, .03f), (.88f, .1f), (.76f, .08f));
                b.Glow = .08f;
                var glass = Tone.Of(new(LightColors.Of(light) * .8f, 1));
                b.Flat(Shape.Ring(.8f, 16), .02f, glass.Top);
                b.Flat(Streak(-.34f, -.08f, .7f), .03f, glass.Edge);
                b.Glow = 0;
            });
            b.Put(new(side * 1.9f, 1.28f, .02f), new(68, 0, 0), () => b.Block(0, 0, 0, .13f, 1.5f, .13f, Steel.Vary(.85f), .03f));
            b.Block(side * 1.02f, .2f, .15f, .5f, .3f, .4f, palette.Wall, .04f);
        }
        b.Put(new(0, 1.42f, 0), new(0, 0, 90), () => b.Lathe(8, Steel, (.08f, -.2f), (.1f, 0), (.08f, .2f)));
    }
}
