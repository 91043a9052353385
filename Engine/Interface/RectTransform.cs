using System.Numerics;

namespace Quarrymoor.Engine.Interface;

/// <summary>
/// A rectangle in its parent: two anchors (0 to 1 in the parent), a pivot, the place of the pivot beside its anchor, and what
/// the size has beyond that of the anchors. x runs right, y runs up.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(.5f),
        _anchorMax = new(.5f),
        _pivot = new(.5f),
        _anchoredPosition,
        _sizeDelta,
        _size;
    private Vector3 _local;
    private float _depth;
    private bool _stale = true;

    public RectTransform() { }

    public RectTransform(in Place place) => Set(place);

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set
        {
            _anchorMin = value;
            Moved();
        }
    }
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set
        {
            _anchorMax = value;
            Moved();
        }
    }
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Moved();
        }
    }
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            Moved();
        }
    }
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            if (_sizeDelta == value)
                return;
            _sizeDelta = value;
            Moved();
        }
    }

    /// <summary>Grows when its size or place may have changed.</summary>
    public int Layouts { get; private set; }

    public Vector2 Size
    {
        get
        {
            Find();
            return _size;
        }
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }
    public float Width
    {
        get => Size.X;
        set => Size = new(value, Size.Y);
    }
    public float Height
    {
        get => Size.Y;
        set => Size = new(Size.X, value);
    }

    /// <summary>From the anchors to the corners; setting one keeps the other.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var to = OffsetMax;
            (_sizeDelta, _anchoredPosition) = (to - value, value + (to - value) * _pivot);
            Moved();
        }
    }

    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var from = OffsetMin;
            (_sizeDelta, _anchoredPosition) = (value - from, from + (value - from) * _pivot);
            Moved();
        }
    }

    /// <summary>Where the pivot lies beside the parent's pivot; setting it finds the anchored position that belongs to it.</summary>
    public override Vector3 LocalPosition
    {
        get
        {
            Find();
            return _local;
        }
        set
        {
            _depth = value.Z;
            AnchoredPosition = new Vector2(value.X, value.Y) - Anchor();
            if (_local.Z != _depth)
                Moved();
        }
    }

    public Place Place => new(_anchorMin, _anchorMax, _pivot, _anchoredPosition, _sizeDelta);

    public void Set(in Place place)
    {
        (_anchorMin, _anchorMax, _pivot, _anchoredPosition, _sizeDelta) = place;
        if (Object != null)
            Moved();
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the world: on a canvas in pixels of the screen.</summary>
    public void GetCorners(Span<Vector2> corners)
    {
        var (low, high) = (-Size * _pivot, Size * (Vector2.One - _pivot));
        corners[0] = Out(low);
        corners[1] = Out(new(low.X, high.Y));
        corners[2] = Out(high);
        corners[3] = Out(new(high.X, low.Y));
    }

    /// <summary>A point beside the pivot as a point of the world.</summary>
    public Vector2 Out(Vector2 local) => PointOut(new(local, 0)) is var p ? new(p.X, p.Y) : default;

    /// <summary>A point of the world as one beside the pivot: also from one rectangle into another.</summary>
    public Vector2 In(Vector2 world) => PointIn(new(world, 0)) is var p ? new(p.X, p.Y) : default;

    public bool Contains(Vector2 world)
    {
        var p = In(world) + Size * _pivot;
        return p.X >= 0 && p.Y >= 0 && p.X <= Size.X && p.Y <= Size.Y;
    }

    /// <summary>Its middle, in the world.</summary>
    public Vector2 Center => Out(Size * (new Vector2(.5f) - _pivot));

    protected internal override void OnAttached()
    {
        Moved();
        base.OnAttached();
    }

    protected internal override void OnChildren() => Object.Get<LayoutGroup>()?.Ask();

    private Vector2 ParentSize => (Parent as RectTransform)?.Size ?? Vector2.Zero;

    /// <summary>From the parent's pivot to the point that the anchored position counts from.</summary>
    private Vector2 Anchor() =>
        ParentSize * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - ((Parent as RectTransform)?._pivot ?? Vector2.Zero));

    private void Find()
    {
        if (!_stale)
            return;
        _stale = false;
        _size = (_anchorMax - _anchorMin) * ParentSize + _sizeDelta;
        _local = new(Anchor() + _anchoredPosition, _depth);
    }

    private void Moved()
    {
        Layouts++;
        Changed();
        if (_stale)
            return;
        _stale = true;
        if (Object == null)
            return;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            (children[i].Transform as RectTransform)?.Moved();
    }
}

/// <summary>Where a rectangle stands, as it is written down when an interface is built. Figures are units.</summary>
public readonly record struct Place(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Pivot, Vector2 Position, Vector2 SizeDelta)
{
    /// <summary>How far it comes from the corner of the parent that it stands in.</summary>
    public Vector2 Reach => Vector2.Abs(Position) + SizeDelta;

    /// <summary>From the parent's upper left corner, as designs give it.</summary>
    public static Place At(float x, float y, float width, float height) => Corner(new(0, 1), new(x, -y), new(width, height));

    public static Place TopRight(float x, float y, float width, float height) => Corner(new(1, 1), new(-x, -y), new(width, height));

    public static Place BottomLeft(float x, float y, float width, float height) => Corner(new(0, 0), new(x, y), new(width, height));

    public static Place BottomRight(float x, float y, float width, float height) => Corner(new(1, 0), new(-x, y), new(width, height));

    public static Place Top(float y, float width, float height) => Corner(new(.5f, 1), new(0, -y), new(width, height));

    public static Place Bottom(float y, float width, float height) => Corner(new(.5f, 0), new(0, y), new(width, height));

    public static Place Left(float x, float width, float height) => Corner(new(0, .5f), new(x, 0), new(width, height));

    public static Place Right(float x, float width, float height) => Corner(new(1, .5f), new(-x, 0), new(width, height));

    public static Place Center(float width, float height, float x = 0, float y = 0) => Corner(new(.5f), new(x, y), new(width, height));

    /// <summary>The whole parent, less these margins; negative ones stand out.</summary>
    public static Place Fill(float margin = 0) => Fill(margin, margin, margin, margin);

    public static Place Fill(float left, float top, float right, float bottom) =>
        new(Vector2.Zero, Vector2.One, new(.5f), new((left - right) / 2, (bottom - top) / 2), new(-left - right, -top - bottom));

    /// <summary>A corner or edge of the parent, with the same point of its own put there.</summary>
    public static Place Corner(Vector2 corner, Vector2 position, Vector2 size) => new(corner, corner, corner, position, size);
}
