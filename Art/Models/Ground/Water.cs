using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>
/// The surface of a cell of water, a little below the floor. Each corner knows how near the bank is: there it is lighter, with
/// foam; and how deep it is, for far from every bank it is darker.
/// </summary>
internal static class Water
{
    private const int Parts = 4;
    private const float Below = .2f,
        Bank = .75f,
        Deep = 2.2f;

    public static Mesh Build(Land land, int x, int z, float height)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        for (int r = 0; r <= Parts; r++)
        for (int c = 0; c <= Parts; c++)
        {
            var at = new Vector2(x - .5f + (float)c / Parts, z - .5f + (float)r / Parts);
            float away = ToBank(land, at, x, z);
            vertices.Add(new(new(at.X, height - Below, at.Y), Vector3.UnitY, Vector4.One, new(1 - MathF.Min(1, away / Bank), away / Deep)));
        }
        for (int r = 0; r < Parts; r++)
        for (int c = 0; c < Parts; c++)
        {
            int a = r * (Parts + 1) + c,
                b = a + Parts + 1;
            triangles.AddRange([(ushort)a, (ushort)b, (ushort)(b + 1), (ushort)a, (ushort)(b + 1), (ushort)(a + 1)]);
        }
        return new Mesh("water", [.. vertices], [.. triangles]);
    }

    /// <summary>Where no bank is near, the last distance that counts.</summary>
    private static float ToBank(Land land, Vector2 at, int x, int z)
    {
        float nearest = Deep;
        for (int dz = -2; dz <= 2; dz++)
        for (int dx = -2; dx <= 2; dx++)
        {
            if (land.Terrain[x + dx, z + dz].Cover is Cover.Water or Cover.None || land.IsFlooded(x + dx, z + dz))
                continue;
            var cell = new Vector2(x + dx, z + dz);
            nearest = MathF.Min(nearest, Vector2.Distance(at, Vector2.Clamp(at, cell - new Vector2(.5f), cell + new Vector2(.5f))));
        }
        return nearest;
    }
}
