using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// The surface of a cell of water, a little below the floor. Each corner knows how near the bank is: there it is lighter, with
/// foam.
/// </summary>
internal static class Water
{
    private const int Parts = 4;
    private const float Below = .2f, Bank = .75f;

    public static Mesh Build(Land land, int x, int z, float height)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        for (int r = 0; r <= Parts; r++)
            for (int c = 0; c <= Parts; c++)
            {
                var at = new Vector2(x - .5f + (float)c / Parts, z - .5f + (float)r / Parts);
                vertices.Add(new(new(at.X, height - Below, at.Y), Vector3.UnitY, Vector4.One,
                    new(Shore(land, at, x, z), 0)));
            }
        for (int r = 0; r < Parts; r++)
            for (int c = 0; c < Parts; c++)
            {
                int a = r * (Parts + 1) + c, b = a + Parts + 1;
                triangles.AddRange([(ushort)a, (ushort)b, (ushort)(b + 1), (ushort)a, (ushort)(b + 1), (ushort)(a + 1)]);
            }
        return new Mesh("water", [.. vertices], [.. triangles]);
    }

    /// <summary>1 at the bank, 0 from three quarters of a cell on.</summary>
    private static float Shore(Land land, Vector2 at, int x, int z)
    {
        float nearest = Bank;
        for (int dz = -1; dz <= 1; dz++)
            for (int dx = -1; dx <= 1; dx++)
            {
                if (land.Terrain[x + dx, z + dz].Cover is Cover.Water or Cover.None || land.IsFlooded(x + dx, z + dz)) continue;
                var cell = new Vector2(x + dx, z + dz);
                nearest = MathF.Min(nearest, Vector2.Distance(at, Vector2.Clamp(at, cell - new Vector2(.5f), cell + new Vector2(.5f))));
            }
        return 1 - nearest / Bank;
    }
}
