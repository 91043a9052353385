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
        Batch(
            ContainedMeshFilters_Base_ShadowCaster,
            BatchedMeshFilter_Base_ShadowCaster,
            "Batch_ShadowCaster_",
            "Base ShadowCasters",
            true
        );
        Batch(ContainedMeshFilters_Base, BatchedMeshFilter, "Batch_Base_", "Base", false);
        Batch(ContainedMeshFilters_Tree, BatchedMeshFilter_Tree, "Batch_Tree_", "Tree", false);
        Batch(ContainedMeshFilters_Water, BatchedMeshFilter_Water, "Batch_Water_", "Water", false);
        IsBatched = true;
    }

    private void Batch(List<MeshRenderer> sources, MeshRenderer? target, string name, string what, bool staysVisible)
    {
        if (target == null)
            return;
        BatchMeshes_Procedure(sources, target, name + Object.Name, staysVisible);
        Log.Debug("Batched " + what);
    }

    /// <summary>One mesh out of all that is there and shown, with what sways at its end. What is hidden contributes nothing.</summary>
    public static void BatchMeshes_Procedure(List<MeshRenderer> sources, MeshRenderer target, string name, bool staysVisible)
    {
        var vertices = new List<Vertex>();
        var (triangles, pieces) = (new List<ushort>(), new List<MeshPiece>());
        var (swaying, swayingPieces) = (new List<ushort>(), new List<MeshPiece>());
        foreach (var source in sources)
        {
            if (!source.Alive() || !source.Object.ActiveInTree || source.Mesh is not { } mesh)
                continue;
            if (vertices.Count + mesh.Vertices.Length > Mesh.MostVertices)
                continue; // it is drawn alone, as before
            var (middle, half) = source.Box;
            Append(mesh.Triangles.AsSpan(0, mesh.Firm), vertices.Count, middle, half, triangles, pieces);
            Append(mesh.Triangles.AsSpan(mesh.Firm), vertices.Count, middle, half, swaying, swayingPieces);
            foreach (ref readonly var v in mesh.Vertices.AsSpan())
                vertices.Add(v with { Position = source.Transform.PointOut(v.Position), Normal = source.Transform.DirectionOut(v.Normal) });
            source.Object.Active = staysVisible;
        }
        pieces.AddRange(swayingPieces.Select(p => p with { First = triangles.Count + p.First }));
        target.Mesh = new(name, [.. vertices], [.. triangles, .. swaying]) { Pieces = [.. pieces] };
        target.Object.Active = true;
    }

    private static void Append(
        ReadOnlySpan<ushort> corners,
        int first,
        Vector3 middle,
        Vector3 half,
        List<ushort> triangles,
        List<MeshPiece> pieces
    )
    {
        if (corners.Length == 0)
            return;
        pieces.Add(new(middle, half, triangles.Count, corners.Length));
        foreach (ushort corner in corners)
            triangles.Add((ushort)(first + corner));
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
        foreach (var source in sources)
            if (source.Alive())
                source.Object.Active = true;
    }

    public void ShowGeometry() => ShowBatchedGeometry(true);

    public void HideGeometry() => ShowBatchedGeometry(false);

    public void ShowBatchedGeometry(bool value)
    {
        foreach (
            var target in (ReadOnlySpan<MeshRenderer?>)
                [BatchedMeshFilter, BatchedMeshFilter_Base_ShadowCaster, BatchedMeshFilter_Tree, BatchedMeshFilter_Water]
        )
            if (target.Alive())
                target.Object.Active = value;
    }

    /// <summary>Shows its meshes only while a point, such as where the viewer is, lies in its box or on its sides.</summary>
    public void ProcessOccludeCluster(Vector3 point)
    {
        var (low, high) = (BBoxVolumeOffset, BBoxVolumeOffset + BBoxDelta);
        IsActive = Vector3.Clamp(point, low, high) == point;
        if (BatchedMeshFilter != null)
            ShowBatchedGeometry(IsActive);
    }
}
