/*
 * Builds a tree from a leaning trunk and five overlapping crowns with berries. One Chance goes by
 * ref through all of them, so adding or moving a draw changes what is drawn after it.
 */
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
        // The lean brings the top of the trunk to about x .67, y 1, inside the first crown; with
        // another angle or length the crowns have to move, too.
        b.Put(default, new(0, 0, -34), () => b.Lathe(6, palette.Wood.Vary(.68f), (.13f, -.06f), (.085f, .3f), (.065f, 1.2f)));
        var leaves = palette.Turf.Mix(palette.Moss, .1f);
        leaves = leaves with { Top = Vector4.Lerp(leaves.Top, leaves.Edge, .45f), Side = leaves.Top };
        foreach (
            var (x, y, z, r) in new[]
            {
                (.8f, 1.4f, .08f, .54f),
                (.34f, 1.12f, 0, .36f),
                (1.22f, 1.16f, .05f, .42f),
                (.78f, .98f, -.34f, .36f),
                (.9f, 1.1f, .4f, .38f),
            }
        )
            AddCrown(b, new(x, y, z), r, leaves.Vary(chance.Around(1.02f, .05f)), ref chance);
    }

    private static void AddCrown(MeshBuilder b, Vector3 at, float r, Tone leaves, ref Chance chance)
    {
        // The turns are drawn outside the lambda, which could not capture a ref parameter.
        b.Put(at, new(chance.Between(-20, 20), chance.Between(0, 360), chance.Between(-20, 20)), () =>
            b.Ball(default, new Vector3(1, .86f, 1) * r, leaves with { Shadow = leaves.Side }, 7, 5)
        );
        for (int i = 0; i < 3; i++)
        {
            float turn = chance.Between(0, MathF.Tau),
                up = chance.Between(-.2f, .8f);
            // The root keeps the point on a unit ball: up .6 gives .8 outwards. Then .86 flattens
            // it like the crown, and .95 sinks the berry in a little.
            b.Ball(at + r * .95f * MeshBuilder.Round(turn, MathF.Sqrt(1 - up * up), up * .86f), new(.03f), Berry, 4, 3);
        }
    }
}
