using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Light.Vision;

/// <summary>The cells that lie in the mist at the moment: what shines by itself is not seen there either.</summary>
public sealed class MistyCells : IHostPart
{
    private readonly List<(HashSet<(int X, int Z)> Cells, bool IsInverted)> _visions = [];

    public void Attach(Host host) { }

    /// <summary>An inverted vision covers everything but its cells.</summary>
    public bool Cover(Vector3 point)
    {
        if (_visions.Count == 0)
            return false;
        var cell = Space.Cell(point);
        foreach (var (cells, isInverted) in _visions)
            if (cells.Contains(cell) != isInverted)
                return true;
        return false;
    }

    internal void Set(IEnumerable<FOWTilesCollection> visions)
    {
        _visions.Clear();
        foreach (var vision in visions)
            _visions.Add(([.. vision.InvisibleTiles], vision.IsInverted));
    }
}
