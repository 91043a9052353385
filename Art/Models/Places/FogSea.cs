using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>The sea of fog: rounded heaps on a grid far below the ground. The height of a heap travels with each corner.</summary>
public static class FogSea
{
    public const float Level = -3.2f;

    public static Mesh Make(Vector2 center, Vector2 half, int seed)
    {
        var chance = new Chance(seed, 0, 21);
        float left = center.X - half.X, near = center.Y - half.Y;
        int columns = (int)(half.X * 2), rows = (int)(half.Y * 2);
        var heaps = Enumerable.Range(0, columns * rows / 7).Select(_ => (At: new Vector2(left + chance.Next() * columns, near + chance.Next() * rows), Radius: chance.Between(1.4f, 3.3f), Height: chance.Between(.6f, 1.5f))).ToArray();
        float HeightAt(float x, float z)
        {
            float most = 0;
            foreach (var heap in heaps)
            {
                float d = Vector2.DistanceSquared(heap.At, new(x, z)) / (heap.Radius * heap.Radius);
                if (d < 1) most = MathF.Max(most, heap.Height * MathF.Sqrt(1 - d) * (1 - .35f * d));
            }
            return most;
        }
        var vertices = new Vertex[(columns + 1) * (rows + 1)];
        for (int r = 0; r <= rows; r++)
            for (int c = 0; c <= columns; c++)
            {
                float x = left + c, z = near + r, h = HeightAt(x, z);
                var normal = Vector3.Normalize(new(HeightAt(x - .6f, z) - HeightAt(x + .6f, z), 1.2f, HeightAt(x, z - .6f) - HeightAt(x, z + .6f)));
                vertices[r * (columns + 1) + c] = new(new(x, Level + h, z), normal, Vector4.One, new(h, 0));
            }
        var triangles = new List<ushort>(columns * rows * 6);
        for (int r = 0; r < rows; r++)
            for (int c = 0; c < columns; c++)
            {
                int a = r * (columns + 1) + c, b = a + columns + 1;
                triangles.AddRange([(ushort)a, (ushort)b, (ushort)(b + 1), (ushort)a, (ushort)(b + 1), (ushort)(a + 1)]);
            }
        return new Mesh("fog sea", vertices, [.. triangles]);
    }
}
