using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Trees lean away from the wind.</summary>
internal static class Nature
{
    private static readonly Tone Berry = new(0xD8503C, 0xB83C34, 0xF07C5C, 0x84283A);

    public static void Tree(MeshBuilder b, Palette palette)
    {
        var chance = new Chance(2, 7);
        b.Put(default, new(0, 0, -24), () => b.Lathe(6, palette.Wood.Vary(.68f), (.13f, -.04f), (.085f, .3f), (.07f, .95f)));
        b.Put(new(.34f, .72f, 0), new(0, 30, -50), () => b.Lathe(5, palette.Wood.Vary(.68f), (.05f, 0), (.035f, .4f)));
        var leaves = palette.Turf.Mix(palette.Moss, .15f);
        foreach (var (x, y, z, r) in new[] { (.42f, 1.36f, .04f, .44f), (.08f, 1.12f, -.08f, .27f), (.74f, 1.16f, .02f, .33f), (.42f, 1.02f, -.26f, .27f), (.5f, 1.05f, .3f, .29f) })
            AddCrown(b, new(x, y, z), r, leaves.Vary(chance.Around(1.05f, .05f)), ref chance);
    }

    private static void AddCrown(MeshBuilder b, Vector3 at, float r, Tone leaves, ref Chance chance)
    {
        b.Put(at, new(chance.Between(-20, 20), chance.Between(0, 360), chance.Between(-20, 20)), () => b.Ball(default, new Vector3(1, .86f, 1) * r, leaves with { Shadow = leaves.Side }, 7, 5));
        for (int i = 0; i < 3; i++)
        {
            float turn = chance.Between(0, MathF.Tau), up = chance.Between(-.2f, .8f);
            b.Ball(at + r * .95f * MeshBuilder.Round(turn, MathF.Sqrt(1 - up * up), up * .86f), new(.03f), Berry, 4, 3);
        }
    }
}
