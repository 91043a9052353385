using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Batching;

/// <summary>Joins the meshes of a cluster while they rest, and lets them go as soon as one of them is no longer as it was.</summary>
internal sealed class BatchWatch(BatchCluster cluster)
{
    /// <summary>Seconds without a change before they are joined again.</summary>
    private const double Calm = 1;

    private readonly record struct Look(MeshRenderer Source, Mesh? Mesh, Material Material, Matrix4x4 At, bool Shown);

    private readonly List<Look> _looks = [];
    private double _joinsAt;

    public void Follow(double now)
    {
        if (cluster.IsBatched)
        {
            if (!HasChanged())
                return;
            cluster.Batch_ClearMesh();
            _joinsAt = now + Calm;
        }
        else if (now >= _joinsAt)
            Join();
    }

    private void Join()
    {
        _looks.Clear();
        Remember(cluster.ContainedMeshFilters_Base, cluster.BatchedMeshFilter);
        Remember(cluster.ContainedMeshFilters_Water, cluster.BatchedMeshFilter_Water);
        cluster.Batch_ContainedMeshes();
    }

    private void Remember(List<MeshRenderer> sources, MeshRenderer? target)
    {
        sources.RemoveAll(s => !s.Alive() || s.Material != target?.Material); // what got a look of its own stays alone
        foreach (var source in sources)
            _looks.Add(LookOf(source));
    }

    private static Look LookOf(MeshRenderer s) => new(s, s.Mesh, s.Material, s.Transform.Matrix, s.Object.Parent!.ActiveInTree);

    private bool HasChanged()
    {
        for (int i = 0; i < _looks.Count; i++)
            if (!_looks[i].Source.Alive() || LookOf(_looks[i].Source) != _looks[i])
                return true;
        return false;
    }
}
