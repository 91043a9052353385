using System.Numerics;

namespace Quarrymoor.World.Camp;

/// <summary>A house of the camp as it stands there.</summary>
public interface ICampHouse
{
    string Kind { get; }
    /// <summary>Where a mark over it hangs, in the world.</summary>
    Vector3 Top { get; }
}
