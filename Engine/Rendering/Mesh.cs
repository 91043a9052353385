using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>One corner of a mesh. Colour is red, green, blue, alpha from 0 to 1.</summary>
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector4 Color, Vector2 Texture = default);

/// <summary>A box around a run of triangles: their first corner, and how many corners follow.</summary>
public readonly record struct MeshPiece(Vector3 Middle, Vector3 Half, int First, int Count);

/// <summary>
/// Triangles with a normal and a colour at each corner. Plain data: the window uploads it when it is first drawn. Triangles
/// are wound so that cross(second - first, third - first) points outward.
/// </summary>
public sealed class Mesh
{
    /// <summary>What 16-bit indexes can reach.</summary>
    public const int MostVertices = 65_536;

    public Mesh(string name, Vertex[] vertices, ushort[] triangles, byte[]? parts = null)
    {
        if (vertices.Length > MostVertices)
            throw new ArgumentException($"{name} has {vertices.Length} vertices; {MostVertices} are the most.");
        Name = name;
        Vertices = vertices;
        Triangles = triangles;
        Parts = parts;
        while (Firm < triangles.Length && vertices[triangles[Firm]].Texture.Y == 0)
            Firm++;
        Firm -= Firm % 3;
        if (vertices.Length == 0)
            return;
        var (low, high) = (vertices[0].Position, vertices[0].Position);
        foreach (var v in vertices)
            (low, high) = (Vector3.Min(low, v.Position), Vector3.Max(high, v.Position));
        (Center, Half) = ((low + high) / 2, (high - low) / 2);
        foreach (var v in vertices)
            Radius = MathF.Max(Radius, Vector3.Distance(Center, v.Position));
    }

    /// <summary>A plain box on the ground, a unit each way: what stands in for a model that isn't there.</summary>
    public static Mesh Box(string name, Vector4 color)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var normal in new[] { Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ })
        {
            var along = new Vector3(normal.Y, normal.Z, normal.X);
            var across = Vector3.Cross(normal, along);
            var middle = new Vector3(0, .5f, 0) + normal / 2;
            int first = vertices.Count;
            foreach (var (a, b) in new[] { (-.5f, -.5f), (.5f, -.5f), (.5f, .5f), (-.5f, .5f) })
                vertices.Add(new(middle + along * a + across * b, normal, color));
            triangles.AddRange(new[] { 0, 1, 2, 0, 2, 3 }.Select(i => (ushort)(first + i)));
        }
        return new Mesh(name, [.. vertices], [.. triangles]);
    }

    public string Name { get; }
    public Vertex[] Vertices { get; }
    public ushort[] Triangles { get; }

    /// <summary>So many corners come before the first triangle that the wind may move.</summary>
    public int Firm { get; }

    /// <summary>For figures with moving parts: which part each vertex hangs on, at most 32. None for everything else.</summary>
    public byte[]? Parts { get; }

    /// <summary>The box around each part, as it lies in that part; less than nothing where it has no corner.</summary>
    public (Vector3 Middle, Vector3 Half)[] PartBoxes => field ??= FindPartBoxes();

    private (Vector3, Vector3)[] FindPartBoxes()
    {
        var boxes = new (Vector3 Low, Vector3 High)[Parts == null ? 1 : Parts.Max() + 1];
        Array.Fill(boxes, (new(float.MaxValue), new(float.MinValue)));
        for (int i = 0; i < Vertices.Length; i++)
        {
            ref var box = ref boxes[Parts?[i] ?? 0];
            box = (Vector3.Min(box.Low, Vertices[i].Position), Vector3.Max(box.High, Vertices[i].Position));
        }
        return
        [
            .. boxes.Select(static b => b.High.X < b.Low.X ? (default, new Vector3(-1)) : ((b.Low + b.High) / 2, (b.High - b.Low) / 2)),
        ];
    }

    /// <summary>The middle of both the bounding sphere and the bounding box.</summary>
    public Vector3 Center { get; }
    public float Radius { get; }

    /// <summary>From the middle of the box to its sides.</summary>
    public Vector3 Half { get; }

    /// <summary>What was joined to make it: each piece gets only the light that reaches it. None for what is one thing.</summary>
    public MeshPiece[]? Pieces { get; init; }

    /// <summary>What the window keeps of it on the graphics card.</summary>
    public object? Uploaded { get; set; }
}
