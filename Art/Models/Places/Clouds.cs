using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.Places;

/// <summary>Closed clouds: seven flattened balls in a row that are lit as one body.</summary>
public static class Clouds
{
    private const int Balls = 7,
        Sides = 12,
        Rings = 7;
    private static readonly (float X, float Z, float Width)[] Sky =
    [
        (-10.9f, 2.2f, 5.4f),
        (-7.6f, 7.4f, 3.6f),
        (-9.6f, -4.4f, 8),
        (7.6f, 6, 3.8f),
        (11.3f, .6f, 6),
        (8.9f, -6.6f, 8),
        (-15.6f, 9.4f, 4.6f),
        (16.4f, 8.8f, 5),
    ];
    private static readonly Mesh[] Kinds = [.. Enumerable.Range(0, 4).Select(Make)];

    /// <summary>Below an island or beside it, never behind what stands there.</summary>
    /// <param name="aside">how much farther apart than around a place of twelve cells</param>
    public static void Around(SceneObject parent, Vector2 middle, Vector2 aside)
    {
        for (int i = 0; i < Sky.Length; i++)
        {
            var (x, z, width) = Sky[i];
            Place(parent, i, new(middle.X + x + MathF.CopySign(aside.X, x), 0, middle.Y + z + MathF.CopySign(aside.Y, z)), width);
        }
    }

    /// <param name="width">from its left to its right end</param>
    public static MeshRenderer Place(SceneObject parent, int kind, Vector3 at, float width, Material? material = null)
    {
        var cloud = parent.Show("Cloud", Kinds[kind % Kinds.Length], at, material ?? Materials.Cloud, shadow: false);
        cloud.Transform.LocalScale = new(width / 2);
        return cloud;
    }

    /// <summary>Reaches from -1 to 1. Each corner knows how high in the cloud it lies, and how far across it.</summary>
    private static Mesh Make(int seed)
    {
        var chance = new Chance(seed, 0, 21);
        var balls = new (Vector3 At, Vector3 Radius)[Balls];
        for (int i = 0; i < Balls; i++)
        {
            float across = (i - (Balls - 1) / 2f) / ((Balls - 1) / 2f),
                size = (1 - .45f * across * across) * (i % 2 == 1 ? 1 : .75f) * chance.Around(.4f, .1f);
            balls[i] = (new(across * .74f, 0, chance.Between(-.08f, .08f)), new(size, size * .95f, size * .7f));
        }
        float top = balls.Max(b => b.Radius.Y);
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var (at, radius) in balls)
        {
            int first = vertices.Count;
            for (int ring = 0; ring <= Rings; ring++)
            for (int side = 0; side < Sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.PI * ring / Rings / 2); // only the upper half
                var normal = MeshBuilder.Round(side * MathF.Tau / Sides, cos, sin);
                var point = at + normal * radius;
                vertices.Add(new(point, Vector3.Normalize(normal / radius), Vector4.One, new(Math.Clamp(point.Y / top, 0, 1), point.X)));
            }
            for (int ring = 0; ring < Rings; ring++)
            for (int side = 0; side < Sides; side++)
            {
                int a = first + ring * Sides + side,
                    b = first + ring * Sides + (side + 1) % Sides;
                triangles.AddRange([(ushort)a, (ushort)(a + Sides), (ushort)(b + Sides), (ushort)a, (ushort)(b + Sides), (ushort)b]);
            }
        }
        return new Mesh($"cloud {seed}", [.. vertices], [.. triangles]);
    }
}
