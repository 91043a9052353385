/*
 * Scatters small triangles over the floor beside a point and returns them as one mesh, the same
 * one for the same ground and arguments, because the seed is fixed.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models.Places;

/// <summary>What the wind has taken off a tree and left on the floor.</summary>
internal static class Petals
{
    private static readonly Vector4[] Colors = [Tint.Of(0xD8684C), Tint.Of(0xE08058), Tint.Of(0xA8AC5C)];

    public static Mesh Make(Terrain terrain, Vector2 under, float reach, int count)
    {
        var b = new MeshBuilder();
        var chance = new Chance(5, 0, 90);
        for (int i = 0; i < count; i++)
        {
            // Petals drift towards +x, and along z between -.6 and .4 of the reach. The square
            // root pushes them outwards: a draw of .25 becomes .5.
            var at = under + new Vector2(chance.Next(), chance.Between(-.6f, .4f)) * reach * MathF.Sqrt(chance.Next());
            var (x, z) = Space.Cell(new(at.X, 0, at.Y));
            // A petal that misses the floor is dropped and not drawn again, so count is an upper
            // limit.
            if (terrain[x, z].Cover != Cover.Floor)
                continue;
            float size = chance.Between(.03f, .055f);
            b.Put(new(at.X, terrain[x, z].Height + .014f, at.Y), new(0, chance.Between(0, 360), 0), () =>
                b.Flat([new(-size, -size * .5f), new(size, 0), new(-size * .4f, size * .7f)], 0, Colors[i % 3])
            );
        }
        return b.Build("petals");
    }
}
