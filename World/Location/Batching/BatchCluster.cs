using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Batching;

/// <summary>
/// A box of a place whose many small meshes are drawn as one large mesh of each kind. What went into them is hidden meanwhile, and
/// comes back when the cluster is cleared.
/// </summary>
public sealed class BatchCluster : Component
{
    public bool IsBatched { get; private set; }
    /// <summary>The last point that was asked about lies in the box.</summary>
    public bool IsActive { get; private set; } = true;
    /// <summary>The lowest corner of the box, and its size.</summary>
    public Vector3 BBoxVolumeOffset { get; set; } = Vector3.One;
    public Vector3 BBoxDelta { get; set; } = Vector3.One;

    /// <summary>What shows each kind; they stand at the origin of the world.</summary>
    public MeshRenderer? BatchedMeshFilter { get; set; }
    public MeshRenderer? BatchedMeshFilter_Base_ShadowCaster { get; set; }
    public MeshRenderer? BatchedMeshFilter_Tree { get; set; }
    public MeshRenderer? BatchedMeshFilter_Water { get; set; }

    public List<MeshRenderer> ContainedMeshFilters_Base { get; } = [];
    public List<MeshRenderer> ContainedMeshFilters_Base_ShadowCaster { get; } = [];
    public List<MeshRenderer> ContainedMeshFilters_Tree { get; } = [];
    public List<MeshRenderer> ContainedMeshFilters_Water { get; } = [];

    public void Batch_ContainedMeshes()
    {
        Batch(ContainedMeshFilters_Base_ShadowCaster, BatchedMeshFilter_Base_ShadowCaster, "Batch_ShadowCaster_", "Base ShadowCasters",
            true);
        Batch(ContainedMeshFilters_Base, BatchedMeshFilter, "Batch_Base_", "Base", false);
        Batch(ContainedMeshFilters_Tree, BatchedMeshFilter_Tree, "Batch_Tree_", "Tree", false);
        Batch(ContainedMeshFilters_Water, BatchedMeshFilter_Water, "Batch_Water_", "Water", false);
        IsBatched = true;
    }

    private void Batch(List<MeshRenderer> sources, MeshRenderer? target, string name, string what, bool staysVisible)
    {
        if (target == null) return;
        BatchMeshes_Procedure(sources, target, name + Object.Name, staysVisible);
        Log.Debug("Batched " + what);
    }

    /// <summary>One mesh out of all that is there and shown. What is hidden contributes nothing.</summary>
    public static void BatchMeshes_Procedure(List<MeshRenderer> sources, MeshRenderer target, string name, bool staysVisible)
    {
        var (vertices, triangles, pieces) = (new List<Vertex>(), new List<ushort>(), new List<MeshPiece>());
        foreach (var source in sources)
        {
            if (!source.Alive() || !source.Object.ActiveInTree || source.Mesh is not { } mesh) continue;
            if (vertices.Count + mesh.Vertices.Length > Mesh.MostVertices) continue;              // it is drawn alone, as before
            var (middle, half) = source.Box;
            pieces.Add(new(middle, half, triangles.Count, mesh.Triangles.Length));
            Append(mesh, source.Transform, vertices, triangles);
            source.Object.Active = staysVisible;
        }
        target.Mesh = new(name, [.. vertices], [.. triangles]) { Pieces = [.. pieces] };
        target.Object.Active = true;
    }

    private static void Append(Mesh mesh, Transform at, List<Vertex> vertices, List<ushort> triangles)
    {
        int first = vertices.Count;
        foreach (ref readonly var v in mesh.Vertices.AsSpan())
            vertices.Add(v with { Position = at.PointOut(v.Position), Normal = at.DirectionOut(v.Normal) });
        foreach (ushort corner in mesh.Triangles) triangles.Add((ushort)(first + corner));
    }

    public void Batch_ClearMesh()
    {
        BatchClear_Procedure(ContainedMeshFilters_Base, BatchedMeshFilter);
        BatchClear_Procedure(ContainedMeshFilters_Base_ShadowCaster, BatchedMeshFilter_Base_ShadowCaster);
        BatchClear_Procedure(ContainedMeshFilters_Tree, BatchedMeshFilter_Tree);
        BatchClear_Procedure(ContainedMeshFilters_Water, BatchedMeshFilter_Water);
        IsBatched = false;
    }

    public static void BatchClear_Procedure(List<MeshRenderer> sources, MeshRenderer? target)
    {
        if (target.Alive())
        {
            target.Mesh = null;
            target.Object.Active = false;
        }
        foreach (var source in sources) if (source.Alive()) source.Object.Active = true;
    }

    public void ShowGeometry() => ShowBatchedGeometry(true);
    public void HideGeometry() => ShowBatchedGeometry(false);

    public void ShowBatchedGeometry(bool value)
    {
        foreach (var target in (ReadOnlySpan<MeshRenderer?>)[BatchedMeshFilter, BatchedMeshFilter_Base_ShadowCaster, BatchedMeshFilter_Tree,
            BatchedMeshFilter_Water]) if (target.Alive()) target.Object.Active = value;
    }

    /// <summary>Shows its meshes only while a point, such as where the viewer is, lies in its box or on its sides.</summary>
    public void ProcessOccludeCluster(Vector3 point)
    {
        var (low, high) = (BBoxVolumeOffset, BBoxVolumeOffset + BBoxDelta);
        IsActive = Vector3.Clamp(point, low, high) == point;
        if (BatchedMeshFilter != null) ShowBatchedGeometry(IsActive);
    }
}
