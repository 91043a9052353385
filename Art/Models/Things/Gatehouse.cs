/*
 * Builds two forms of a gate and the flags that go with it. Add and AddLanternArch place their
 * towers and the shared AddBridge inside a Put that enlarges everything by Scale, so the private
 * methods work in unscaled numbers, with the front towards -z. AddFlag and AddPennant are separate
 * models around their own origin. Parts that shine set the builder's Glow and put it back to 0,
 * otherwise whatever is built next would shine too. Each tower starts a Chance with fixed seeds,
 * so its stones vary but come out the same each time.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// A round tower, a square stump, and between them a bridge over an arch for the largest door of a place. The gate's cell is the origin.
/// </summary>
internal static class Gatehouse
{
    /// <summary>
    /// Shared by the foot, the stones and the roof of the round tower, so that their corners lie
    /// above each other.
    /// </summary>
    private const int Sides = 10;

    /// <summary>It rises above everything.</summary>
    private const float Scale = 1.42f;

    public static readonly Tone Red = new(0xE0503C, 0xC84032, 0xF07C5C, 0x8C2C34);

    private static readonly Tone Cream = new(0xFFF2D6, 0xF2DEB8, 0xFFFAEA, 0xC8B08C);

    /// <summary>Where the flag of a gate stands: before its arch, so that no tower hides the pole.</summary>
    public static readonly Vector3 Flag = new(-.65f, 0, -.66f);

    /// <summary>Where its pennant flies.</summary>
    public static readonly Vector3 Spire = new Vector3(-1.02f, 3.4f, .06f) * Scale;

    public static void Add(MeshBuilder b, Palette palette) =>
        b.Put(
            default,
            default,
            () =>
            {
                b.Put(new(-1.02f, 0, .06f), default, () => AddTower(b, palette));
                b.Put(new(1, 0, .04f), default, () => AddStump(b, palette));
                AddBridge(b, palette);
            },
            Scale
        );

    /// <summary>Two square towers with lanterns, the same arch between them.</summary>
    public static void AddLanternArch(MeshBuilder b, Palette palette) =>
        b.Put(
            default,
            default,
            () =>
            {
                foreach (float x in new[] { -.84f, .84f })
                    b.Put(new(x, 0, 0), default, () => AddLanternTower(b, palette));
                AddBridge(b, palette);
            },
            Scale
        );

    private static void AddLanternTower(MeshBuilder b, Palette palette)
    {
        const float Half = .23f,
            High = 1.62f;
        var chance = new Chance(7, 9);
        var outline = Shape.Square(0, 0, Half);
        // From each corner to the next; % 4 leads the last side back to the first corner.
        for (int side = 0; side < 4; side++)
            Masonry.Add(b, palette.Wall, palette.Bricks, outline[side], outline[(side + 1) % 4], 0, High, ref chance);
        b.Block(0, High, 0, .58f, .09f, .58f, palette.WallCap, .03f);
        b.Glow = .8f;
        b.Block(0, High + .09f, 0, .26f, .24f, .26f, Lights.Lit, .01f);
        b.Glow = 0;
        foreach (var (x, z) in new[] { (-.16f, -.16f), (.16f, -.16f), (.16f, .16f), (-.16f, .16f) })
            b.Block(x, High + .08f, z, .06f, .27f, .06f, palette.Iron, .008f);
        b.Put(new(0, High + .34f, 0), new(0, 45, 0), () =>
            b.Lathe(4, palette.Roof, (.2f, -.02f), (.42f, 0), (.4f, .03f), (.16f, .26f), (0, .44f))
        );
    }

    private static void AddTower(MeshBuilder b, Palette palette)
    {
        var chance = new Chance(3, 9);
        b.Lathe(Sides, palette.Wall.Vary(.93f), (.63f, 0), (.63f, .12f), (.57f, .17f));
        // Six rings of .29 from .15 reach 1.89, just past the eaves at 1.88, so no gap shows below
        // the roof. The lowest begins inside the foot, which ends at .17.
        for (int ring = 0; ring < 6; ring++)
        for (int i = 0; i < Sides; i++)
            AddStone(b, palette.Wall.Vary(chance.Around(1, .055f)), i * MathF.Tau / Sides, .15f + ring * .29f, .29f);
        // The flats of a ten-sided ring of radius .56 are .56 * cos 18° = .533 from the axis; .535
        // puts the window just before them.
        AddWindow(b, palette, new(0, 1.2f, -.535f), true);
        AddRoof(b, palette, ref chance);
    }

    /// <summary>
    /// One stone is a flat face from angle a (in radians) to the next corner. The joint is not cut
    /// in: it is a dark strip of .018 on the same plane, at the top of the stone.
    /// </summary>
    private static void AddStone(MeshBuilder b, in Tone tone, float a, float y, float rise)
    {
        float c = a + MathF.Tau / Sides,
            joint = .018f;
        b.Quad(
            MeshBuilder.Round(a, .56f, y),
            MeshBuilder.Round(a, .56f, y + rise - joint),
            MeshBuilder.Round(c, .56f, y + rise - joint),
            MeshBuilder.Round(c, .56f, y),
            Vector4.Lerp(tone.Shadow, tone.Side, .75f),
            tone.Side,
            tone.Side,
            Vector4.Lerp(tone.Shadow, tone.Side, .75f)
        );
        b.Quad(
            MeshBuilder.Round(a, .56f, y + rise - joint),
            MeshBuilder.Round(a, .56f, y + rise),
            MeshBuilder.Round(c, .56f, y + rise),
            MeshBuilder.Round(c, .56f, y + rise - joint),
            tone.Shadow
        );
    }

    /// <summary>Five rings of slate, each with a light rim over the next.</summary>
    private static void AddRoof(MeshBuilder b, Palette palette, ref Chance chance)
    {
        // Six radii for five rings, since each ring runs from its own radius to the next one.
        ReadOnlySpan<float> radius = [.76f, .63f, .49f, .34f, .19f, .03f];
        b.Lathe(Sides, palette.Roof.Vary(.6f), (.5f, 1.84f), (.75f, 1.88f));
        for (int ring = 0; ring < 5; ring++)
        {
            // The rings step by .255, but each rises .265 and ends .02 further in, so its top is
            // tucked under the next rim: the first ends at radius .61 and height 2.145, the second
            // starts at .63 and 2.135.
            float y = 1.88f + ring * .255f,
                r0 = radius[ring],
                r1 = radius[ring + 1] - .02f;
            for (int i = 0; i < Sides; i++)
            {
                float a = i * MathF.Tau / Sides,
                    c = a + MathF.Tau / Sides;
                var tone = palette.Roof.Vary(chance.Around(1, .06f));
                b.Quad(
                    MeshBuilder.Round(a, r0, y),
                    MeshBuilder.Round(a, r0 - .008f, y + .03f),
                    MeshBuilder.Round(c, r0 - .008f, y + .03f),
                    MeshBuilder.Round(c, r0, y),
                    tone.Edge
                );
                b.Quad(
                    MeshBuilder.Round(a, r0 - .008f, y + .03f),
                    MeshBuilder.Round(a, r1, y + .265f),
                    MeshBuilder.Round(c, r1, y + .265f),
                    MeshBuilder.Round(c, r0 - .008f, y + .03f),
                    tone.Side,
                    tone.Top,
                    tone.Top,
                    tone.Side
                );
            }
        }
        b.Put(new(0, 3.1f, 0), default, () =>
        {
            // Covers the hole of radius .01 that the last ring leaves at 2.9 + .265 = 3.165.
            b.Ball(new(0, .06f, 0), new(.055f), palette.Iron, 6, 4);
            b.Lathe(4, palette.Iron, (.016f, .08f), (.012f, .5f));
        });
    }

    private static void AddWindow(MeshBuilder b, Palette palette, Vector3 at, bool lit) => b.Put(at, default, () =>
        {
            b.Block(0, -.03f, -.02f, .3f, .05f, .1f, palette.Wall.Vary(1.06f));
            b.Block(0, .02f, 0, .26f, .34f, .05f, palette.Iron, .012f);
            b.Glow = lit ? .7f : 0;
            // Panes of .085 with their middles .11 apart leave a bar of .025 between them. Lit
            // panes use the Top colour for their sides too, as the front of a pane is a side face.
            foreach (float x in new[] { -.055f, .055f })
                b.Block(x, .05f, -.02f, .085f, .28f, .03f, lit ? Lights.Lit with { Side = Lights.Lit.Top } : palette.Iron.Vary(.7f), .004f);
            b.Glow = 0;
        });

    private static void AddStump(MeshBuilder b, Palette palette)
    {
        var chance = new Chance(5, 9);
        var outline = Shape.Square(0, 0, .48f);
        for (int side = 0; side < 4; side++)
            Masonry.Add(b, palette.Wall, palette.Bricks, outline[side], outline[(side + 1) % 4], 0, 1.42f, ref chance);
        b.Prism(Shape.Square(0, 0, .52f), 1.4f, 1.5f, .03f, palette.Wall.Vary(1.04f));
        // Two of the eight places around the edge are left out, and the heights rise to .46 at one
        // corner, which gives the broken outline.
        foreach (
            var (x, z, h) in new[]
            {
                (-.4f, -.4f, .2f),
                (0, -.4f, .22f),
                (.4f, -.4f, .2f),
                (.4f, 0, .34f),
                (.4f, .4f, .46f),
                (-.4f, .4f, .3f),
            }
        )
            b.Block(x, 1.48f, z, .23f, h, .22f, palette.Wall.Vary(chance.Around(1.04f, .04f)), .03f);
        AddWindow(b, palette, new(0, .92f, -.49f), false);
    }

    private static void AddBridge(MeshBuilder b, Palette palette)
    {
        const float Front = -.36f,
            Back = .4f,
            Spring = .5f,
            Inner = .45f,
            Outer = .6f,
            Top = 1.14f;
        // Angle 0 is the left foot of the arch, half a turn the right one. The crown is at Spring
        // + r: .95 inside and 1.1 outside, just under Top.
        Vector3 Arch(float angle, float r, float z) => new(-r * MathF.Cos(angle), Spring + r * MathF.Sin(angle), z);
        var wall = palette.Wall;
        // Nine stones of 20 degrees: an odd number puts one in the crown (80 to 100 degrees) and
        // gives both feet the lighter tone.
        for (int i = 0; i < 9; i++)
        {
            float a = MathF.PI * i / 9,
                c = MathF.PI * (i + 1) / 9;
            var tone = wall.Vary(i % 2 == 0 ? 1.07f : .99f);
            b.Quad(
                Arch(a, Inner, Front - .05f),
                Arch(a, Outer, Front - .05f),
                Arch(c, Outer, Front - .05f),
                Arch(c, Inner, Front - .05f),
                tone.Side,
                tone.Top,
                tone.Top,
                tone.Side
            );
            b.Quad(Arch(a, Outer, Front - .05f), Arch(a, Outer, Front), Arch(c, Outer, Front), Arch(c, Outer, Front - .05f), tone.Edge);
            // The underside of the arch. Its corners start at c and not at a, the other way round
            // than on the outer edge, so that it faces into the opening.
            b.Quad(Arch(c, Inner, Front - .05f), Arch(c, Inner, Back), Arch(a, Inner, Back), Arch(a, Inner, Front - .05f), tone.Shadow);
            Vector3 left = Arch(a, Inner, Front),
                right = Arch(c, Inner, Front);
            // Fills the wall from the arch up to the flat top, .05 behind the front of the arch
            // stones.
            b.Quad(left, left with { Y = Top }, right with { Y = Top }, right, wall.Side, wall.Side, wall.Side, wall.Side);
        }
        foreach (float side in new[] { -1f, 1f })
        {
            // Posts from .455 to .605 keep clear of the opening, which is .45 to each side, and
            // end at Spring, where the arch begins.
            b.Block(side * .53f, 0, Front + .1f, .15f, Spring, .3f, wall.Vary(.98f));
            b.Put(new(side * .6f, .5f, Front - .11f), default, () => AddLamp(b, palette));
        }
        b.Box(new(-.6f, Top - .04f, Front - .06f), new(.6f, Top + .1f, Back + .06f), .03f, palette.WallCap);
        // Two slabs sunk into the cap: they stand .125 - .1 = .025 above it and leave .03 between
        // them.
        foreach (float x in new[] { -.3f, .1f })
            b.Box(new(x, Top + .06f, Front - .03f), new(x + .37f, Top + .125f, Back), .025f, palette.WallCap.Vary(1.03f + x * .1f));
    }

    /// <summary>On both sides of the door, so that everybody sees where it goes on.</summary>
    private static void AddLamp(MeshBuilder b, Palette palette)
    {
        b.Glow = 1;
        b.Lathe(6, Lights.Lit, (.05f, 0), (.075f, .13f), (0, .13f));
        b.Glow = 0;
        b.Lathe(6, palette.Iron, (.09f, .13f), (.05f, .18f), (0, .22f));
    }

    /// <summary>Cloth on a rod, torn by the wind.</summary>
    public static void AddPennant(MeshBuilder b)
    {
        b.Hang();
        Vector3 low = new(0, 0, 0),
            high = new(0, .2f, 0),
            tip = new(.46f, .13f, 0);
        // The same triangle twice with its corners in opposite order, so that it is seen from both
        // sides; each corner keeps its colour.
        b.Triangle(low, high, tip, Red.Side, Red.Top, Red.Top);
        b.Triangle(high, low, tip, Red.Top, Red.Side, Red.Top);
    }

    /// <summary>
    /// Flies beside the way out of each place, also while that is locked, and covers none of its signs; nothing but the player is as red.
    /// </summary>
    public static void AddFlag(MeshBuilder b, Palette palette)
    {
        const float Top = 2.6f;
        b.Lathe(6, palette.Wood.Vary(1.2f), (.05f, 0), (.04f, Top));
        b.Ball(new(0, Top + .04f, 0), new(.08f), palette.Wood.Vary(1.3f), 6, 4);
        b.Glow = .9f; // red is nearly black in green light
        // Set after the pole and its ball are built, so that only the cloth sways and glows.
        b.Sway = .1f;
        Vector3 high = new(-.04f, Top + .02f, 0),
            low = new(-.04f, Top - .86f, -.06f),
            tip = new(-1.24f, Top - .42f, -.13f),
            middle = (high + low + tip) / 3;
        Cloth(1, 0, Cream); // the hem is seen where red is only dark
        // The red is shrunk to .72 around the middle and set .012 to either side of the cream, so
        // that a cream rim shows from both sides. Its tip is at x = -.44 - .8 * .72 = -1.016,
        // where the cream goes on to -1.24.
        foreach (float side in new[] { -.012f, .012f })
            Cloth(.72f, side, Red);
        b.Sway = b.Glow = 0;

        void Cloth(float part, float side, Tone tone)
        {
            var (h, l, t) = (At(high), At(low), At(tip));
            b.Triangle(l, h, t, tone.Side, tone.Top, tone.Top, swayC: part);
            b.Triangle(h, l, t, tone.Top, tone.Side, tone.Top, swayC: part);

            Vector3 At(Vector3 corner) => Vector3.Lerp(middle, corner, part) + new Vector3(0, 0, side);
        }
    }
}
