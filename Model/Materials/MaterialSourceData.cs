using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Materials;

/// <summary>Where on the screen something is gained, for what flies from there to its counter.</summary>
public sealed record MaterialSourceData(ISceneTransform? Transform, Vector3 Position, bool IsWorldPosition)
{
    public MaterialSourceData(ISceneTransform transform, bool isWorldPosition)
        : this(transform, default, isWorldPosition) { }

    public MaterialSourceData(Vector3 position, bool isWorldPosition)
        : this(null, position, isWorldPosition) { }
}
