using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Map;

/// <summary>An island of the world map as it stands in the air.</summary>
public interface IMapIsland
{
    /// <summary>The asset of its row.</summary>
    string Asset { get; }
    /// <summary>What the player does not know lies in a cloud; it rises when it is found.</summary>
    bool Known { get; set; }
    /// <summary>The player was there last.</summary>
    bool HasPlayer { get; set; }
    /// <summary>Where its name hangs, in the world.</summary>
    Vector3 Sign { get; }
}

/// <summary>The islands that stand at the moment.</summary>
public sealed class MapIslands : IHostPart
{
    public List<IMapIsland> All { get; } = [];
    public void Attach(Host host) { }
}
