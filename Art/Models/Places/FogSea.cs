using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>The sea of fog: rounded heaps on a grid far below the ground. The height of a heap travels with each corner.</summary>
public static class FogSea
{
    public const float Level = -3.2f;
    /// <summary>The last heaps at the left and right are this long: only very wide windows see them.</summary>
    private const float Beyond = 30;

    private readonly record struct Heap(Vector2 At, float Radius, float Height);

    public static Mesh Make(Vector2 center, Vector2 half, int seed)
    {
        var chance = new Chance(seed, 0, 21);
        Vector2 low = center - half;
        int columns = (int)(half.X * 2), rows = (int)(half.Y * 2);
        var heaps = Enumerable.Range(0, columns * rows / 9).Select(_ => new Heap(low + new Vector2(chance.Next() * columns, chance.Next() * rows), chance.Between(1.8f, 4.2f), chance.Between(.6f, 1.5f))).ToArray();

        // one more on each side, so that the slope is known at the rim as well
        float[,] heights = new float[columns + 3, rows + 3];
        for (int r = 0; r < rows + 3; r++) for (int c = 0; c < columns + 3; c++) heights[c, r] = HeightAt(heaps, low + new Vector2(c - 1, r - 1));
        var vertices = new Vertex[(columns + 1) * (rows + 1)];
        for (int r = 0; r <= rows; r++)
            for (int c = 0; c <= columns; c++)
            {
                float height = heights[c + 1, r + 1];
                var normal = Vector3.Normalize(new(heights[c, r + 1] - heights[c + 2, r + 1], 2, heights[c + 1, r] - heights[c + 1, r + 2]));
                vertices[r * (columns + 1) + c] = new(new(low.X + c + (c == 0 ? -Beyond : c == columns ? Beyond : 0), Level + height, low.Y + r), normal, Vector4.One, new(height, 0));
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

    /// <summary>The highest heap, rounded where two meet.</summary>
    private static float HeightAt(Heap[] heaps, Vector2 at)
    {
        float sum = 0;
        foreach (var heap in heaps)
        {
            float d = Vector2.DistanceSquared(heap.At, at) / (heap.Radius * heap.Radius);
            if (d < 1 && heap.Height * (1 - d) is var h) sum += h * h * h;
        }
        return MathF.Cbrt(sum);
    }
}
