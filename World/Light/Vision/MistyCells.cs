using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Light.Vision;

/// <summary>The cells that lie in the mist at the moment: what shines by itself is not seen there either.</summary>
public sealed class MistyCells : IHostPart
{
    private readonly HashSet<(int X, int Z)> _cells = [];

    public void Attach(Host host) { }
    public bool Cover(Vector3 point) => _cells.Count > 0 && _cells.Contains(Space.Cell(point));

    internal void Set(IEnumerable<(int X, int Z)> cells)
    {
        _cells.Clear();
        _cells.UnionWith(cells);
    }
}
