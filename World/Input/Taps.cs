using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;

namespace Quarrymoor.World.Input;

/// <summary>Tells a tap on the world from a drag, a pinch, and from what is meant for the interface.</summary>
public sealed class Taps
{
    private Vector2? _pressedAt;

    /// <summary>Asked once a frame.</summary>
    /// <returns>where somebody has just tapped</returns>
    public Vector2? Next(Host host)
    {
        var (input, isOver) = (host.Get<InputState>(), host.Get<InterfaceInput>().OverInterface);
        if (input.Pressed()) _pressedAt = isOver ? null : input.Position;
        if (input.Touches.Count > 1) _pressedAt = null;
        if (!input.Released() || _pressedAt is not { } at) return null;
        _pressedAt = null;
        return !isOver && Vector2.Distance(at, input.Position) <= Constants.CLICK_THRESHOLD ? at : null;
    }
}
