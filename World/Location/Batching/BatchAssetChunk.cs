using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Batching;

/// <summary>A mesh that may go into a cluster.</summary>
public sealed record BatchAssetChunk(MeshRenderer MFilter)
{
    public bool InCluster { get; set; }
}
