using System.Numerics;

namespace Quarrymoor.World.Camp;

/// <summary>
/// The houses of the camp. How each looks and where it stands is its plan in Art/Models/Camp/House.cs, what it is for its line in
/// Ui/Camp/CampBuildings.cs.
/// </summary>
public enum CampHouse { Kiln, KettleHouse, Cabinet, Woodpile, Well, LanternRing, Wagon }

/// <summary>A house of the camp as it stands there.</summary>
public interface ICampHouse
{
    CampHouse Kind { get; }
    /// <summary>Where a mark over it hangs, in the world.</summary>
    Vector3 Top { get; }
}
