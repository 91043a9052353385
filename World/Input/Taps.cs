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
    private const double Echo = .5;

    private Vector2? _pressedAt;
    private (Vector2 At, double Time) _onInterface = (default, double.NegativeInfinity);

    /// <summary>Asked once a frame.</summary>
    /// <returns>where somebody has just tapped</returns>
    public Vector2? Next(Host host)
    {
        var (input, isOver) = (host.Get<InputState>(), host.Get<InterfaceInput>().OverInterface);
        if (input.Pressed())
        {
            double now = host.Clock.Time;
            bool isMeantForInterface =
                isOver || now - _onInterface.Time < Echo && Vector2.Distance(_onInterface.At, input.Position) <= Constants.CLICK_THRESHOLD;
            if (isMeantForInterface)
                _onInterface = (input.Position, now);
            _pressedAt = isMeantForInterface ? null : input.Position;
        }
        if (input.Touches.Count > 1)
            _pressedAt = null;
        if (!input.Released() || _pressedAt is not { } at)
            return null;
        _pressedAt = null;
        return Vector2.Distance(at, input.Position) <= Constants.CLICK_THRESHOLD ? at : null;
    }
}
