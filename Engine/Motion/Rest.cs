/*
 * Adds what clips contribute to a thing's own values and keeps the two apart. A pass runs Begin,
 * then Add for the moving values, then Apply; the sums and factors collected between these calls
 * live in fields. Apply writes rest and contribution together and remembers the result, so that
 * the next pass can tell its own writing from a change made elsewhere. Only kinds marked in _moved
 * since Begin are written.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine.Motion;

/// <summary>
/// Where a thing stands without clips, and what clips add to that. It may be moved from outside at any time, by a layout or by
/// code: what was not written here is its new rest.
/// </summary>
internal sealed class Rest
{
    [Flags]
    private enum Kinds
    {
        Place = 1,
        Turn = 2,
        Scale = 4,
        Size = 8,
        Alpha = 16,
        Color = 32,
    }

    private readonly SceneObject _of;
    private readonly Transform _transform;
    private readonly RectTransform? _rect;
    private Vector3 _place,
        _placeShown,
        _euler,
        _scale,
        _scaleShown;
    private Quaternion _turnShown;
    private Vector2 _size,
        _sizeShown;
    private Vector4 _color,
        _colorShown;

    private Kinds _moved;
    private Vector3 _by,
        _turned,
        _grown;
    private Vector2 _widened;
    private Vector4 _tint;

    public Rest(SceneObject of)
    {
        _of = of;
        _transform = of.Transform;
        _rect = of.Transform as RectTransform;
        _place = _placeShown = Place;
        (_euler, _turnShown) = (_transform.LocalEuler, _transform.LocalRotation);
        _scale = _scaleShown = _transform.LocalScale;
        _size = _sizeShown = _rect?.SizeDelta ?? default;
        // Without a Graphic both are zero; one that joins later with another colour differs from
        // that in Keep, and its colour becomes the rest.
        _color = _colorShown = of.Get<Graphic>()?.Color ?? default;
    }

    private Vector3 Place => _rect != null ? new(_rect.AnchoredPosition, 0) : _transform.LocalPosition;

    public void Begin()
    {
        _moved = 0;
        _by = default;
        _turned = default;
        _grown = Vector3.One;
        _widened = default;
        _tint = Vector4.One;
    }

    public void Add(Moved what, float value)
    {
        // The cases lean on the order of Moved: a range is caught by its last member, and
        // subtracting its first gives the axis, so TurnY becomes index 1.
        switch (what)
        {
            case <= Moved.Z:
                _by[(int)what] += value;
                _moved |= Kinds.Place;
                break;
            case <= Moved.TurnZ:
                _turned[what - Moved.TurnX] += value;
                _moved |= Kinds.Turn;
                break;
            case <= Moved.ScaleZ:
                _grown[what - Moved.ScaleX] *= value;
                _moved |= Kinds.Scale;
                break;
            case Moved.Scale:
                _grown *= value;
                _moved |= Kinds.Scale;
                break;
            case <= Moved.Height:
                _widened[what - Moved.Width] += value;
                _moved |= Kinds.Size;
                break;
            case Moved.Alpha:
                // Alpha replaces, so the last value added wins, while colours multiply: .5 twice
                // gives .25.
                _tint.W = value;
                _moved |= Kinds.Alpha;
                break;
            default:
                _tint[what - Moved.Red] *= value;
                _moved |= Kinds.Color;
                break;
        }
    }

    public void Apply()
    {
        if (Has(Kinds.Place))
        {
            // With a rest of 10 and a clip that adds 5, 15 is written; if a layout then sets 20,
            // the rest becomes 20 and 25 is written.
            Keep(ref _place, Place, _placeShown);
            _placeShown = _place + _by;
            if (_rect != null)
                _rect.AnchoredPosition = new(_placeShown.X, _placeShown.Y);
            else
                _transform.LocalPosition = _placeShown;
        }
        if (Has(Kinds.Turn))
        {
            // Angles are summed per axis before they become a rotation, so the rest is kept as
            // Euler angles and read anew only when the rotation is not the one last written.
            if (_transform.LocalRotation != _turnShown)
                _euler = _transform.LocalEuler;
            _transform.LocalRotation = _turnShown = Space.Turn(_euler + _turned);
        }
        if (Has(Kinds.Scale))
        {
            Keep(ref _scale, _transform.LocalScale, _scaleShown);
            _transform.LocalScale = _scaleShown = _scale * _grown;
        }
        if (Has(Kinds.Size) && _rect != null)
        {
            Keep(ref _size, _rect.SizeDelta, _sizeShown);
            _rect.SizeDelta = _sizeShown = _size + _widened;
        }
        if (Has(Kinds.Alpha) && _of.Get<Group>() is { } group)
        {
            group.Alpha = _tint.W;
            // The group has taken the alpha; back at one, it does not fade a Graphic on the same
            // object a second time below.
            _tint.W = 1;
        }
        if (Has(Kinds.Alpha | Kinds.Color) && _of.Get<Graphic>() is { } graphic)
        {
            Keep(ref _color, graphic.Color, _colorShown);
            graphic.Color = _colorShown = _color * _tint;
        }
    }

    private bool Has(Kinds kinds) => (_moved & kinds) != 0;

    private static void Keep<T>(ref T own, T now, T shown)
        where T : struct, IEquatable<T>
    {
        if (!now.Equals(shown))
            own = now;
    }
}
