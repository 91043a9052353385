using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Location.Rig;

/// <summary>Drags the ground under the finger, lets it roll on when the finger leaves, and zooms with the wheel or two fingers.</summary>
public sealed class LocationCameraInputController(LocationCamera rig)
{
    public readonly record struct LocationCameraDragStartEvent : IEvent;

    public readonly record struct LocationCameraDragEndEvent : IEvent;

    /// <summary>Pixels from which on a press is no longer a tap, pixels a second at most, and how fast rolling ends.</summary>
    private const float Tolerance = Constants.CLICK_THRESHOLD,
        MaxSpeed = 2000,
        Deceleration = 6,
        Notches = 6;

    /// <summary>The part of a zoom that is left after a 60th of a second.</summary>
    private const float ZoomLeft = .82f;

    private Vector2 _pressedAt,
        _at,
        _speed;
    private float? _pinch;

    /// <summary>What the wheel has asked for and the camera has not gone yet.</summary>
    private float _zoom;

    public bool IsDragging { get; private set; }

    /// <summary>A finger is on the ground.</summary>
    public bool IsHeld { get; private set; }

    private static PresentationContext Context => LocationCamera.Context;
    private Host Host => rig.Host;

    public void Update(float delta)
    {
        var input = Host.Get<InputState>();
        if (IsHeld && !input.Held())
            Release();
        if (rig.IsCameraControlLocked())
        {
            _speed = default;
            _zoom = 0;
            _pinch = null;
            _at = input.Position; // a finger that stays does not jerk the ground later
            return;
        }
        if (input.Wheel != 0 && !Host.Get<InterfaceInput>().OverInterface)
            Turn(-MathF.Sign(input.Wheel));
        if (_zoom != 0)
            Zoom(delta);
        if (input.Touches.Count >= 2)
        {
            Pinch(input.Touches[0].Position, input.Touches[1].Position);
            return;
        }
        if (_pinch != null)
            (_pinch, _at) = (null, input.Position); // the finger that stays does not jerk the ground
        if (input.Pressed() && !Host.Get<InterfaceInput>().OverInterface)
            (IsHeld, _pressedAt, _at, _speed) = (true, input.Position, input.Position, default);
        if (IsHeld)
            Drag(input.Position, delta);
        else if (_speed.LengthSquared() > 1)
            Roll(delta);
    }

    private void Turn(int notches)
    {
        float now = rig.GetDistance(),
            wanted = now + _zoom + notches * (rig.ZoomMax - rig.ZoomMin) / Notches;
        _zoom = Math.Clamp(wanted, rig.ZoomMin, rig.ZoomMax) - now;
    }

    private void Zoom(float delta)
    {
        float step = MathF.Abs(_zoom) < .02f ? _zoom : _zoom * (1 - MathF.Pow(ZoomLeft, delta * 60));
        Zoom(step, Host.Get<InputState>().Position);
        _zoom -= step;
    }

    /// <summary>
    /// What lies under the finger comes nearer where it is. On the way back the place comes to its middle again, so that whoever turns the
    /// wheel back sees all of it as before.
    /// </summary>
    private void Zoom(float step, Vector2 finger)
    {
        float before = rig.GetDistance();
        rig.SetZoom(step);
        float after = rig.GetDistance();
        var (from, direction) = rig.Camera.Ray(finger);
        if (after < before && direction.Y < 0)
            Move(from + direction * ((rig.Position.Y - from.Y) / direction.Y), 1 - after / before);
        else if (after > before && before < rig.WholeDistance)
            Move(rig.Inside(rig.Position, distance: rig.WholeDistance), (after - before) / (rig.WholeDistance - before));
    }

    private void Move(Vector3 to, float part) => rig.Position += (to - rig.Position) with { Y = 0 } * MathF.Min(1, part);

    private void Drag(Vector2 to, float delta)
    {
        if (!IsDragging)
        {
            if (Vector2.Distance(to, _pressedAt) <= Tolerance)
                return;
            IsDragging = true;
            _at = to;
            rig.Focus.Stop();
            Context.EventAggregator.Trigger(new LocationCameraDragStartEvent());
        }
        if (delta > 0)
            _speed = Vector2.Lerp(_speed, (to - _at) / delta, .4f);
        Pan(to - _at);
        _at = to;
    }

    private void Roll(float delta)
    {
        Pan(_speed * delta);
        _speed *= MathF.Max(0, 1 - delta * Deceleration);
    }

    private void Release()
    {
        IsHeld = false;
        if (_speed.Length() > MaxSpeed)
            _speed *= MaxSpeed / _speed.Length();
        if (!IsDragging)
            return;
        IsDragging = false;
        Context.EventAggregator.Trigger(new LocationCameraDragEndEvent());
    }

    /// <summary>The ground keeps its place under the finger, whatever the heading.</summary>
    internal void Pan(Vector2 pixels)
    {
        float cell =
            2
            * Vector3.Distance(rig.Camera.Transform.Position, rig.Position)
            * MathF.Tan(rig.Fov * MathF.PI / 360)
            / MathF.Max(1, Host.Get<Application>().Size.Y);
        var way = new Vector3(-pixels.X * cell, 0, -pixels.Y * cell / MathF.Max(.3f, MathF.Sin(rig.GetTilt() * MathF.PI / 180)));
        rig.Position += Vector3.Transform(way, Space.Turn(0, rig.Heading, 0));
    }

    private void Pinch(Vector2 one, Vector2 other)
    {
        float apart = Vector2.Distance(one, other);
        if (_pinch is { } before)
            Zoom((before - apart) * .08f, (one + other) / 2);
        _pinch = apart;
    }
}
