using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// What the puzzles are made of: stones to push, the lift's floor, and what sends, turns and takes light. Light leaves towards the front
/// (+z).
/// </summary>
internal static class Instruments
{
    private static readonly Tone Crystal = new(0xF4FFFC, 0xCCE8E4, 0xFFFFFF, 0x8CB4BC),
        Bronze = new(0x9C7C64, 0x7C5E50, 0xC8A890, 0x4C3A3C),
        Lid = new(0x94603E, 0x7C4C34, 0xB8845A, 0x4A2E24);

    /// <summary>
    /// Turns light by a quarter: turned to the front it joins front and left. Its back is a wooden lid with irons across it, so that nobody
    /// takes it for glass in the shade.
    /// </summary>
    public static void Mirror(MeshBuilder b, Palette palette)
    {
        Touchables.Seat(b, palette, .78f, .78f);
        b.Hang();
        b.Glow = .18f;
        b.Lathe(6, palette.Bright, (.17f, .08f), (.17f, .15f), (.14f, .17f), (0, .17f));
        b.Glow = 0;
        b.Lathe(6, palette.Iron, (.045f, .15f), (.035f, .34f));
        b.Put(new(0, .6f, 0), new(0, 135, 0), () => b.Put(default, new(-90, 0, 0), () =>
            {
                b.Glow = .45f; // it mostly turns away from the sun
                b.Lathe(12, Lid, (0, -.09f), (.26f, -.08f), (.37f, -.03f));
                b.Glow = 0;
                foreach (float turn in new[] { 45f, -45 })
                    b.Put(default, new(0, turn, 0), () => b.Block(0, -.115f, 0, .62f, .05f, .1f, palette.Iron.Vary(.7f), .01f));
                b.Glow = .2f;
                b.Lathe(12, palette.Bright, (.36f, -.04f), (.41f, 0), (.4f, .035f), (.33f, .045f));
                b.Glow = .5f;
                b.Lathe(12, Crystal, (.34f, .012f), (.12f, .016f), (0, .02f));
                b.Glow = 0;
            }));
    }

    private static void AddFoot(MeshBuilder b, Palette palette)
    {
        b.Lathe(8, palette.WallCap, (.3f, 0), (.3f, .12f), (.26f, .15f), (0, .15f));
        b.Lathe(8, palette.Wall, (.19f, .14f), (.16f, .34f), (0, .34f));
    }

    /// <summary>A dark box with a brass mouth.</summary>
    public static void Source(MeshBuilder b, Palette palette)
    {
        AddFoot(b, palette);
        b.Block(0, .34f, -.02f, .36f, .36f, .42f, palette.Iron, .04f);
        b.Block(0, .7f, -.02f, .24f, .06f, .3f, palette.Iron.Vary(1.15f), .02f);
        b.Put(new(0, .52f, .18f), new(90, 0, 0), () =>
        {
            b.Glow = .2f;
            b.Lathe(10, palette.Bright, (.15f, 0), (.16f, .07f), (.11f, .08f));
            b.Glow = 0;
        });
    }

    /// <summary>The light in its mouth, and its sign on the lid.</summary>
    public static void SourceGlass(MeshBuilder b, IReadOnlyList<GlassColor> colors)
    {
        b.Put(new(0, .52f, .18f), new(90, 0, 0), () =>
            b.Lathe(10, colors is [var color, ..] ? color.Tone : Lights.Lit, (.12f, .055f), (.07f, .085f), (0, .095f))
        );
        if (colors.Count > 0)
            b.Put(new(0, .76f, -.02f), default, () => LightSigns.Add(b, colors[0], .14f));
    }

    /// <summary>Three prongs for a crystal that waits for light.</summary>
    public static void Target(MeshBuilder b, Palette palette)
    {
        AddFoot(b, palette);
        b.Glow = .18f;
        for (int i = 0; i < 3; i++)
            b.Put(default, new(0, i * 120 + 30, 0), () =>
                b.Put(new(0, .32f, -.14f), new(-8, 0, 0), () => b.Block(0, 0, 0, .06f, .24f, .05f, palette.Bright, .015f))
            );
        b.Glow = 0;
    }

    public static void TargetGlass(MeshBuilder b, IReadOnlyList<GlassColor> colors)
    {
        b.Lathe(6, colors is [var color, ..] ? color.Tone : Crystal, (.07f, .34f), (.155f, .5f), (.11f, .7f), (0, .84f));
        if (colors.Count > 0)
            b.Put(new(0, .13f, -.3f), new(-38, 0, 0), () => LightSigns.Add(b, colors[0], .14f));
    }

    /// <summary>A cage on four small feet, open to light from every side.</summary>
    public static void Filter(MeshBuilder b, Palette palette)
    {
        foreach (float x in new[] { -.22f, .22f })
        foreach (float z in new[] { -.22f, .22f })
            b.Ball(new(x, .05f, z), new(.055f), palette.Iron.Vary(.8f), 7, 5);
        b.Put(new(0, .07f, 0), default, () => Touchables.Seat(b, palette, .8f, .8f));
        b.Prism(Shape.Rounded(-.24f, -.24f, .24f, .24f, .07f), .15f, .2f, .015f, palette.Iron);
        b.Glow = .2f;
        for (int i = 0; i < 4; i++)
        {
            b.Put(default, new(0, i * 90 + 45, 0), () => b.Block(0, .18f, .27f, .045f, .66f, .045f, palette.Bright, .012f));
            b.Put(default, new(0, i * 90, 0), () => Touchables.AddRing(b, palette, new(0, .115f, -.35f), .06f));
        }
        b.Lathe(8, palette.Bright, (.26f, .82f), (.3f, .84f), (.3f, .88f), (.2f, .92f), (.05f, .95f), (.05f, 1), (0, 1.02f));
        b.Glow = 0;
    }

    /// <summary>One band for each colour that light can leave it with.</summary>
    public static void FilterGlass(MeshBuilder b, IReadOnlyList<GlassColor> colors)
    {
        if (colors.Count == 0)
            colors = [new(default, Crystal)];
        const float Low = .2f,
            High = .82f;
        float Radius(float y) => .11f + .12f * MathF.Sin(MathF.PI * (y - Low) / (High - Low));
        for (int i = 0; i < colors.Count; i++)
        {
            float from = Low + (High - Low) * i / colors.Count,
                to = Low + (High - Low) * (i + 1) / colors.Count,
                middle = (from + to) / 2;
            b.Lathe(8, colors[i].Tone, (Radius(from), from), (Radius(middle), middle), (Radius(to), to));
            float aside = (i - (colors.Count - 1) / 2f) * .3f;
            b.Put(new(aside, .12f, -.38f), new(-38, 0, 0), () => LightSigns.Add(b, colors[i], .1f));
        }
    }

    /// <summary>A squared stone with a ring on each side, to push and to pull.</summary>
    public static void Block(MeshBuilder b, Palette palette)
    {
        b.InkBelow(Shape.Square(0, 0, .485f));
        b.Block(0, .02f, 0, .84f, .66f, .84f, palette.Cream.Vary(.86f), .03f);
        b.Put(new(0, .66f, 0), default, () => Touchables.Seat(b, palette, .88f, .88f, .12f, palette.Cream.Top));
        b.Block(0, .06f, 0, .87f, .08f, .87f, palette.Accent.Vary(.85f), .012f);
        b.Glow = .2f;
        for (int side = 0; side < 4; side++)
            b.Put(default, new(0, side * 90, 0), () => Touchables.AddRing(b, palette, new(0, .37f, -.445f), .1f));
        b.Glow = 0;
    }

    /// <summary>The floor of a lift: planks in an iron frame, the way up drawn on them.</summary>
    public static void Lifter(MeshBuilder b, Palette palette)
    {
        b.Block(0, -.09f, 0, .96f, .1f, .96f, palette.Iron, .02f);
        for (int i = 0; i < 5; i++)
            b.Block(0, 0, -.336f + i * .168f, .84f, .035f, .158f, palette.Wood.Vary(1 + .05f * (i % 2)), .01f);
        b.Glow = .15f;
        foreach (float z in new[] { -.12f, .1f })
        foreach (float side in new[] { -1f, 1f })
            b.Put(new(side * .1f, .034f, z), new(0, side * 45, 0), () => b.Block(0, 0, 0, .32f, .012f, .07f, palette.Bright, .004f));
        b.Glow = 0;
    }

    /// <summary>It has an opinion on every number.</summary>
    public static void Scale(MeshBuilder b, Palette palette)
    {
        b.Block(0, 0, 0, .6f, .1f, .34f, palette.Wood.Vary(.9f), .025f);
        b.Lathe(7, Bronze, (.09f, .1f), (.04f, .16f), (.03f, .76f), (.05f, .8f), (0, .84f));
        b.Hang();
        b.Block(0, .76f, 0, .86f, .035f, .05f, Bronze, .01f);
        foreach (float side in new[] { -1f, 1f })
        {
            foreach (float lean in new[] { -1f, 1f })
                b.Put(new(side * .4f, .77f, 0), new(0, 0, 180 + lean * 17), () => b.Block(0, 0, 0, .012f, .42f, .012f, palette.Iron, 0));
            b.Put(new(side * .4f, .33f, 0), default, () =>
                b.Lathe(9, Bronze, (.06f, 0), (.16f, .035f), (.15f, .045f), (.05f, .02f), (0, .02f))
            );
        }
    }
}
