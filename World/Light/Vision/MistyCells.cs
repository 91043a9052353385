using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Light.Vision;

/// <summary>The cells that lie in the mist at the moment: what shines by itself is not seen there either.</summary>
public sealed class MistyCells : IHostPart
{
    internal HiddenCells Now { get; set; } = HiddenCells.None;

    public void Attach(Host host) { }

    public bool Cover(Vector3 point) => Now != HiddenCells.None && Now.Contain(Space.Cell(point));
}
