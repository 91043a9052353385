using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Batching;

/// <summary>
/// The ground of a place is made of cells, each with its own mesh, so that any of them can change. While nothing changes they are
/// drawn together, square by square. Where something does, its square falls apart until it has come to rest.
/// </summary>
public sealed class SceneMeshBatcher : Component
{
    /// <summary>
    /// Cells along each side of a cluster: few enough that a change touches little, and that what is out of view is left out.
    /// </summary>
    private const int Side = 4;

    private readonly List<BatchWatch> _watches = [];

    /// <summary>Below it stands what is joined.</summary>
    public SceneObject? AssetSceneContainerRoot { get; set; }
    public List<BatchCluster> BatchClusters { get; } = [];
    public List<BatchAssetChunk> AssetsToBatch { get; } = [];

    protected override void OnStart()
    {
        if (AssetSceneContainerRoot?.Get<ICommonGround>() is not { } ground)
            return;
        AssetsToBatch.AddRange(ground.Surfaces.Select(static s => new BatchAssetChunk(s)));
        foreach (var square in AssetsToBatch.GroupBy(static c => SquareOf(c.MFilter)))
            AddCluster(square.Key, square);
    }

    private static (int X, int Z) SquareOf(MeshRenderer renderer)
    {
        var (x, z) = Space.Cell(renderer.Bounds.Center);
        return ((int)MathF.Floor((float)x / Side), (int)MathF.Floor((float)z / Side));
    }

    private void AddCluster((int X, int Z) square, IEnumerable<BatchAssetChunk> chunks)
    {
        var cluster = Object.Add($"{square.X}, {square.Z}").Add<BatchCluster>();
        foreach (var chunk in chunks)
        {
            var source = chunk.MFilter;
            if (source.Material.Blending >= Blending.Transparent)
            {
                cluster.BatchedMeshFilter_Water ??= Target(cluster, source);
                cluster.ContainedMeshFilters_Water.Add(source);
            }
            else
            {
                cluster.BatchedMeshFilter ??= Target(cluster, source);
                cluster.ContainedMeshFilters_Base.Add(source);
            }
            chunk.InCluster = true;
        }
        BatchClusters.Add(cluster);
        _watches.Add(new(cluster));
    }

    /// <summary>It looks like the first of its sources.</summary>
    private static MeshRenderer Target(BatchCluster cluster, MeshRenderer like) =>
        cluster.Object.Add(like.Object.Name).Add<MeshRenderer>(r => (r.Material, r.CastsShadow) = (like.Material, like.CastsShadow));

    protected override void LateUpdate()
    {
        for (int i = 0; i < _watches.Count; i++)
            _watches[i].Follow(Host.Clock.Time);
    }
}
