using System.Numerics;
using Quarrymoor.Engine.Input;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// Moves a content that is larger than its viewport: dragged with inertia and a spring at its ends, or turned with the wheel.
/// Positions go from 0 to 1, 1 is right and top.
/// </summary>
public sealed class ScrollView : Component, IDragBegin, IDrag, IDragEnd, IScroll
{
    private const float Spring = 14,
        Friction = 4,
        WheelStep = 60;
    private Vector2 _speed;
    private bool _dragged,
        _moved;

    public RectTransform Content { get; set; } = null!;
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Off where something else brings the content to its rest.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>No drag and no wheel; code may still move it.</summary>
    public bool Locked { get; set; }
    public event Action? DragBegan,
        DragEnded;

    /// <summary>Takes the wheel where the content only rests at some places: 1 is on, -1 back.</summary>
    public Action<int>? Stepped { get; set; }

    /// <summary>How fast it moves on, to the right and down, in units of the interface a second.</summary>
    public Vector2 Speed => _speed;
    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>How far the content reaches beyond the viewport.</summary>
    private Vector2 Room => Vector2.Max(Content.Size - Rect.Size, Vector2.Zero);

    /// <summary>The content's upper left corner from the viewport's; 0 to room left and up.</summary>
    private Vector2 Offset
    {
        get => new(-Content.AnchoredPosition.X, Content.AnchoredPosition.Y);
        set => Content.AnchoredPosition = new(-value.X, value.Y);
    }

    public Vector2 Position
    {
        get => new(Room.X > 0 ? Offset.X / Room.X : 0, Room.Y > 0 ? 1 - Offset.Y / Room.Y : 1);
        set
        {
            Offset = new(Room.X * value.X, Room.Y * (1 - value.Y));
            _speed = Vector2.Zero;
        }
    }

    protected override void OnCreate()
    {
        var corner = new Vector2(0, 1);
        Content.AnchorMin = corner;
        Content.AnchorMax = corner;
        Content.Pivot = corner;
    }

    public void OnDragBegin(PointerEvent e)
    {
        if (Locked)
            return;
        _dragged = true;
        DragBegan?.Invoke();
    }

    public void OnDrag(PointerEvent e)
    {
        if (!_dragged)
            return;
        var move = Along(new Vector2(-e.Delta.X, e.Delta.Y) / MathF.Max(Rect.WorldScale.X, .01f));
        var outside = Offset - Vector2.Clamp(Offset, Vector2.Zero, Room);
        if (outside.X * move.X > 0)
            move.X *= .4f; // the end of the list gives way, but less
        if (outside.Y * move.Y > 0)
            move.Y *= .4f;
        Offset += move;
        _moved = true;
        _speed = Vector2.Lerp(_speed, move / MathF.Max(Host.Clock.Delta, 1e-3f), .5f);
    }

    public void OnDragEnd(PointerEvent e)
    {
        if (!_dragged)
            return;
        _dragged = false;
        DragEnded?.Invoke();
        if (!Inertia)
            _speed = Vector2.Zero;
    }

    public void OnScroll(PointerEvent e)
    {
        if (Locked)
            return;
        if (Stepped != null)
        {
            Stepped(e.Wheel < 0 ? 1 : -1);
            return;
        }
        _speed = Vector2.Zero;
        Offset = Vector2.Clamp(Offset - Along(new(e.Wheel, e.Wheel)) * WheelStep, Vector2.Zero, Room);
    }

    protected override void Update()
    {
        if (_dragged && !_moved)
            _speed *= .5f; // held still: nothing flies on when it is let go
        _moved = false;
        if (_dragged || !Inertia)
            return;
        var at = Offset;
        var rest = Vector2.Clamp(at, Vector2.Zero, Room);
        if (at == rest && _speed == Vector2.Zero)
            return;
        float t = Host.Clock.Delta;
        at += _speed * t;
        _speed *= MathF.Exp(-Friction * t);
        rest = Vector2.Clamp(at, Vector2.Zero, Room);
        if (at != rest)
        {
            at = Vector2.Lerp(at, rest, 1 - MathF.Exp(-Spring * t));
            _speed *= MathF.Exp(-Spring * t);
            if (Vector2.Distance(at, rest) < .5f)
                at = rest;
        }
        if (_speed.Length() < 4)
            _speed = Vector2.Zero;
        Offset = at;
    }

    private Vector2 Along(Vector2 v) => new(Horizontal ? v.X : 0, Vertical ? v.Y : 0);
}
