using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;

namespace Quarrymoor.World.Input;

/// <summary>
/// Tells a tap on the world from a drag, a pinch, and from what is meant for the interface. Whoever taps quickly through a talk taps once
/// more where its button was: that is not meant for the world behind it. What opens under a finger that is down already does not change
/// what it meant.
/// </summary>
public sealed class Taps
{
    private Vector2? _pressedAt;

    /// <summary>Where a finger has come down on the world in this frame: what lies there now is what it means.</summary>
    public Vector2? Begun { get; private set; }

    /// <summary>Asked once a frame.</summary>
    /// <returns>where somebody has just tapped</returns>
    public Vector2? Next(Host host)
    {
        var input = host.Get<InputState>();
        Begun = null;
        if (input.Pressed())
            _pressedAt = Begun = host.Get<InterfaceInput>() is { OverInterface: false, IsEcho: false } ? input.Position : null;
        // the way counts, not its two ends: who drags the ground away and back has not tapped it
        if (input.Touches.Count > 1 || _pressedAt is { } at && Vector2.Distance(at, input.Position) > Constants.CLICK_THRESHOLD)
            _pressedAt = null;
        if (!input.Released() || _pressedAt is not { } tapped)
            return null;
        _pressedAt = null;
        return tapped;
    }
}
