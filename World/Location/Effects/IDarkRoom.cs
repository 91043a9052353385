using System.Numerics;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Lies where a room is dark and its floor cannot be seen.</summary>
public interface IDarkRoom
{
    const string Address = "effects/darkroom";

    /// <param name="cells">the middle of each, on its ground</param>
    /// <param name="beside">where something stands that is still seen, or grows</param>
    void Cover(IReadOnlyList<Vector3> cells, IReadOnlyList<(Vector3 Cell, bool Grows)> beside);
}
