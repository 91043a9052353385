using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>
/// Darkens a thing where something stands close to it. Points in a shell around its mesh ask whether the room there is taken; each
/// that is takes light from the corners near it, which keep it in their alpha. It is reckoned once.
/// </summary>
public sealed class VertexOcclusionAssetHandler : Component
{
    public sealed class VertexAlphaOcclusionAreaPoint
    {
        public Vector3 ObjectSpacePosition { get; init; }
        public Vector3 WorldSpacePosition { get; init; }

        /// <summary>Something else is there.</summary>
        public bool IsOccupied { get; set; }

        /// <summary>Away from the thing.</summary>
        public Vector3 BBNormal { get; init; }
        public float OccNormalCompareKoef { get; set; } = 1;
    }

    public MeshRenderer? TargetMeshFilter { get; set; }

    /// <summary>Never changed: others use it, too.</summary>
    public Mesh RawMesh { get; set; } = null!;
    public Mesh? ComputedMesh { get; private set; }

    /// <summary>Between two points.</summary>
    public float OcclusionStep { get; set; } = .5f;

    /// <summary>So far from a point its shade has gone.</summary>
    public float OccRange { get; set; } = 1;

    /// <summary>The light that even the nearest corner keeps.</summary>
    public float OccDarkness { get; set; }

    /// <summary>Points with a larger coefficient take no light.</summary>
    public float OccNormalFilter { get; set; } = 1;
    public Vector3 WorldCenterPivot { get; private set; }
    public float CloseProximityRadius { get; private set; } = 5;
    public List<VertexAlphaOcclusionAreaPoint> ObjectSpaceOcclusionArea { get; } = [];

    /// <summary>Puts the points around the mesh; who knows what stands there marks them.</summary>
    public void RecognizeMesh()
    {
        var (low, size, place) = (RawMesh.Center - RawMesh.Half, RawMesh.Half * 2, TargetMeshFilter?.Transform ?? Transform);
        int Steps(float length) => (int)MathF.Round(length / OcclusionStep, MidpointRounding.ToEven);
        var (nx, ny, nz) = (Steps(size.X), Steps(size.Y), Steps(size.Z));
        ObjectSpaceOcclusionArea.Clear();
        for (int j = 0; j <= nx; j++)
        for (int k = 0; k <= ny; k++)
        for (int l = 0; l <= nz; l++)
        {
            if (j != 0 && j != nx && k != 0 && k != ny && l != 0 && l != nz)
                continue;
            var at = low + OcclusionStep * new Vector3(j, k, l);
            ObjectSpaceOcclusionArea.Add(
                new()
                {
                    ObjectSpacePosition = at,
                    WorldSpacePosition = place.PointOut(at),
                    BBNormal = Outward(at, new(Side(j, nx), Side(k, ny), Side(l, nz)), ny == 0),
                }
            );
        }
        WorldCenterPivot = place.PointOut(RawMesh.Center);
        CloseProximityRadius = size.Length() / 1.5f;

        static int Side(int step, int last) =>
            step == last ? 1
            : step == 0 ? -1
            : 0;
    }

    /// <summary>On a face straight out of it, on an edge or a corner between its faces.</summary>
    private Vector3 Outward(Vector3 at, Vector3 side, bool isFlat)
    {
        if (isFlat)
            return Transform.Up;
        var level = Transform.Right * side.X + Transform.Forward * side.Z;
        if (level == Vector3.Zero)
            level = Space.Normalize(Transform.PointOut(at) - Transform.PointOut(RawMesh.Center));
        return Space.Normalize(level + Transform.Up * side.Y);
    }

    /// <summary>The target gets a mesh of its own with what the points have taken.</summary>
    public void RecomputeMesh()
    {
        if (TargetMeshFilter == null)
            return;
        var vertices = (Vertex[])RawMesh.Vertices.Clone();
        foreach (var point in ObjectSpaceOcclusionArea)
        {
            if (!point.IsOccupied || point.OccNormalCompareKoef > OccNormalFilter)
                continue;
            for (int i = 0; i < vertices.Length; i++)
            {
                float left = Vector3.Distance(vertices[i].Position, point.ObjectSpacePosition) / OccRange + OccDarkness;
                if (left < 1)
                    vertices[i] = vertices[i] with { Color = vertices[i].Color with { W = vertices[i].Color.W * left } };
            }
        }
        TargetMeshFilter.Mesh = ComputedMesh = new(nameof(ComputedMesh), vertices, RawMesh.Triangles, RawMesh.Parts);
    }
}
