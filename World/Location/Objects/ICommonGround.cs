using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Location.Objects;

/// <summary>
/// Ground whose cells join. It gathers them while they come, and is then built a slice in each frame: no cell twice, no frame too long.
/// </summary>
public interface ICommonGround
{
    void Gather();
    void BuildInSlices();
    bool IsBuilt { get; }

    /// <summary>What is drawn of it, cell by cell.</summary>
    IEnumerable<MeshRenderer> Surfaces { get; }

    /// <summary>The middle of each cell.</summary>
    IEnumerable<Vector3> Middles { get; }

    /// <summary>Ground, a wall or a block takes the room there.</summary>
    bool IsSolid(Vector3 place);

    /// <summary>What somebody there treads on.</summary>
    Footing FootingAt(Vector3 place);
}

/// <summary>How a step sounds.</summary>
public enum Footing
{
    Stone,
    Grass,
    Wood,
}
