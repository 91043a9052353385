using System.Numerics;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Effects;

namespace Quarrymoor.Art.Models.Ground;

/// <summary>The floor of a room that no light reaches: dark slabs, out of which stand only walls and what grows there.</summary>
public sealed class DarkRoom : Component, IDarkRoom
{
    private static readonly Material Dark = new("dark") { CastsShadow = false };
    private static readonly Vector3 Stone = new(.28f, .36f, .465f);

    /// <summary>
    /// A little below the ground, and at its edges under the feet of the walls; so deep in front, where floors show their side.
    /// </summary>
    private const float Below = .05f,
        Under = .1f,
        Deep = 1.1f;

    /// <summary>The shade over things, lower than any wall, and over heather; so far into the room, since the sun stands low.</summary>
    private const float Ceiling = .29f,
        OverHeather = .5f,
        Beyond = .24f;

    public void Cover(IReadOnlyList<Vector3> cells, IReadOnlyList<(Vector3 Cell, bool Grows)> beside)
    {
        var known = cells.ToHashSet();
        var vertices = new List<Vertex>();
        var triangles = new List<ushort>();
        foreach (var cell in cells)
        {
            float Reach(Vector3 side) => known.Contains(cell + side) ? .5f : .5f + Under;
            float left = -Reach(-Vector3.UnitX),
                right = Reach(Vector3.UnitX),
                near = -Reach(-Vector3.UnitZ),
                far = Reach(Vector3.UnitZ);
            // no two slabs are alike
            var tone = new Vector4(Stone * new Chance((int)cell.X, (int)cell.Z, 17).Between(.86f, 1.02f), 1);
            Add(Vector3.UnitY, new(left, 0, near), new(left, 0, far), new(right, 0, far), new(right, 0, near));
            if (!known.Contains(cell - Vector3.UnitZ))
                Add(-Vector3.UnitZ, new(left, -Deep, near), new(left, 0, near), new(right, 0, near), new(right, -Deep, near));

            void Add(Vector3 normal, params ReadOnlySpan<Vector3> corners)
            {
                int first = vertices.Count;
                foreach (var corner in corners)
                    vertices.Add(new(cell + corner - new Vector3(0, Below, 0), normal, tone, new(corner.X, corner.Z)));
                foreach (int i in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3])
                    triangles.Add((ushort)(first + i));
            }
        }
        Object.Show("Floor", new Mesh("dark room", [.. vertices], [.. triangles]), material: Dark, shadow: false);
        // what grows and stands between the slabs is not hidden, so something must keep the sun from it
        var ceiling = new MeshBuilder();
        foreach (var (cell, grows) in beside)
        {
            float Reach(Vector3 side) => known.Contains(cell + side) ? .5f + Beyond : .5f;
            var low = cell - new Vector3(Reach(-Vector3.UnitX), 0, Reach(-Vector3.UnitZ));
            var high = cell + new Vector3(Reach(Vector3.UnitX), grows ? OverHeather : Ceiling, Reach(Vector3.UnitZ));
            if (grows)
                ceiling.Box(low, high, 0, default);
            else
                ceiling.Flat(Shape.Rectangle(low.X, low.Z, high.X, high.Z), high.Y, Vector4.One);
        }
        Object.Show("Shade", ceiling.Build("shade")).Object.Layer = SceneObject.ShadowLayer;
    }
}
