using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>Dark mist that fills a room up to its floor, out of which stand only walls and what grows there.</summary>
public sealed class DarkRoom : Component, IDarkRoom
{
    private static readonly Material Dark = new("dark") { CastsShadow = false };

    /// <summary>A little below the ground, and under the feet of the walls; so deep at its front, where floors show their side.</summary>
    private const float Below = .05f,
        Half = .6f,
        Deep = 1.1f;

    public void Cover(IReadOnlyList<Vector3> cells)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var cell in cells)
        {
            Vector3 a = cell + new Vector3(-Half, -Below, -Half),
                b = a + new Vector3(0, 0, 2 * Half),
                across = new(2 * Half, 0, 0);
            Add(Vector3.UnitY, a, b, b + across, a + across);
            if (!cells.Contains(cell - Vector3.UnitZ))
                Add(-Vector3.UnitZ, a - new Vector3(0, Deep, 0), a, a + across, a + across - new Vector3(0, Deep, 0));
        }
        void Add(Vector3 normal, params ReadOnlySpan<Vector3> corners)
        {
            int first = vertices.Count;
            foreach (var corner in corners)
                vertices.Add(new(corner, normal, Vector4.One));
            triangles.AddRange(new[] { 0, 1, 2, 0, 2, 3 }.Select(i => (ushort)(first + i)));
        }
        Object.Show("Mist", new Mesh("dark room", [.. vertices], [.. triangles]), material: Dark, shadow: false);
    }
}
