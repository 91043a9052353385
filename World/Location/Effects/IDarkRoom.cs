using System.Numerics;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Lies where a room is dark and its floor cannot be seen.</summary>
public interface IDarkRoom
{
    const string Address = "effects/darkroom";

    /// <param name="cells">the middle of each, on its ground</param>
    /// <param name="beside">where something stands or grows that is still seen</param>
    void Cover(IReadOnlyList<Vector3> cells, IReadOnlyList<Vector3> beside);
}
