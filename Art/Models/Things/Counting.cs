using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Numbers without writing: brass weights, and slates with as many studs as something wants.</summary>
internal static class Counting
{
    private static readonly Tone Brass = new(0xF0BC58, 0xC88E3C, 0xFFE09C, 0x7C5430);

    public static void Weight(MeshBuilder b, Palette palette) =>
        b.Lathe(9, Brass, (.17f, 0), (.18f, .03f), (.15f, .2f), (.06f, .23f), (.05f, .27f), (.08f, .3f), (.07f, .35f), (0, .37f));

    /// <summary>A slate with a dozen holes, and the studs that stand for a number in them: three in a row are counted at a glance.</summary>
    public static void Tally(MeshBuilder b, Palette palette) => b.Put(new(0, .16f, 0), new(-28, 0, 0), () =>
        {
            b.Block(0, 0, 0, .98f, .08f, 1.06f, palette.Wood.Vary(.9f), .02f);
            b.Block(0, .05f, 0, .9f, .05f, .98f, palette.Iron, .01f);
        });

    public static void Stud(MeshBuilder b, Palette palette) => b.Ball(Vector3.Zero, new Vector3(.12f, .08f, .12f), Brass);

    public static IEnumerable<Vector3> Holes =>
        Enumerable
            .Range(0, 12)
            .Select(static i =>
                new Vector3(0, .16f, 0)
                + Vector3.Transform(new((i % 3 - 1) * .285f, .11f, (1.5f - i / 3) * .24f), Engine.Space.Turn(-28, 0, 0))
            );

    /// <summary>Leans back, so that it is read from above.</summary>
    public static void Slate(MeshBuilder b, Palette palette, int studs) => b.Put(new(0, .12f, 0), new(-28, 0, 0), () =>
        {
            b.Block(0, 0, 0, .98f, .08f, .74f, palette.Wood.Vary(.9f), .02f);
            b.Block(0, .05f, 0, .9f, .05f, .66f, palette.Iron, .01f);
            int rows = studs > 3 ? 2 : 1,
                columns = studs / rows;
            for (int i = 0; i < studs; i++)
            {
                float x = (i % columns - (columns - 1) * .5f) * .28f,
                    z = (i / columns - (rows - 1) * .5f) * .29f;
                b.Ball(new Vector3(x, .11f, z), new Vector3(.12f, .07f, .12f), Brass);
            }
        });
}
