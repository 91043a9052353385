using System.Numerics;

namespace Quarrymoor.World.Camp;

/// <summary>A house of the camp as it stands there.</summary>
public interface ICampHouse
{
    /// <summary>The name that its model and what it is for have in common.</summary>
    string Name { get; }

    /// <summary>Where a mark over it hangs, in the world.</summary>
    Vector3 Top { get; }

    /// <summary>Where a small sign stands before it, in the world.</summary>
    Vector3 Door { get; }

    /// <summary>Something waits inside: its windows are lit.</summary>
    bool Waits { get; set; }

    /// <summary>Nobody has opened it yet: it stands under its tarpaulin.</summary>
    bool IsCovered { get; set; }
}
