using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>Where the units of a snapping list follow one another.</summary>
public enum ScrollDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>
/// Lets a scroll view come to rest at whole units: at the nearest one after a drag, or where code sends it. Whoever listens hears of a new
/// target at once, and once more when it is reached.
/// </summary>
public class SnapToScroll : Component
{
    private const float FlickSpeed = 500;

    private int _targetIndex,
        _prevTargetIndex;
    private ScrollView _targetScrollView = null!;

    public event Action<int>? OnSnapPositionChanged;

    /// <summary>From one unit to the next.</summary>
    public float UnitSize { get; set; } = 350;
    public int UnitCount { get; set; } = 5;
    public float Offset { get; set; }
    public float EasingSpeed { get; set; } = 10;
    public float Threshold { get; set; } = .1f;
    public ScrollDirection ScrollDirection { get; set; }
    public bool IsDragging { get; private set; }

    protected RectTransform Content => _targetScrollView.Content;
    protected RectTransform Viewport => _targetScrollView.Rect;
    protected bool IsHorizontal => ScrollDirection is ScrollDirection.LeftToRight or ScrollDirection.RightToLeft;

    protected override void OnCreate()
    {
        _targetScrollView = Get<ScrollView>() ?? throw new InvalidOperationException($"{Object.Path} snaps, but does not scroll.");
        _targetScrollView.Inertia = false;
        _targetScrollView.DragBegan += () => IsDragging = true;
        _targetScrollView.DragEnded += OnDragEnded;
        _targetScrollView.Stepped = way => SetTargetIndex(_targetIndex + way);
    }

    // ---- where it goes

    public int GetTargetIndex() => _targetIndex;

    public void SetTargetIndex(int id)
    {
        _targetIndex = Math.Clamp(id, 0, Math.Max(0, UnitCount - 1));
        OnSnapPositionChanged?.Invoke(_targetIndex);
    }

    public void MoveToNext() => SetTargetIndex(_targetIndex + 1);

    public void MoveToPrevious() => SetTargetIndex(_targetIndex - 1);

    public void SetUnitCount(int count)
    {
        UnitCount = count;
        SetTargetIndex(_targetIndex);
    }

    /// <summary>Whether it can be dragged.</summary>
    public void SetScrollViewActive(bool value) => _targetScrollView.Locked = !value;

    public bool IsScrollViewActive() => !_targetScrollView.Locked && _targetScrollView.Working;

    /// <summary>The next arrival is told, also at the same unit.</summary>
    public void InvalidateCallbackState() => _prevTargetIndex = -1;

    /// <summary>This one, and nobody who listened before.</summary>
    public void SetOnPositionChangedHandler(Action<int> handler) => OnSnapPositionChanged = handler;

    // ---- how it gets there

    private float Way => ScrollDirection is ScrollDirection.LeftToRight or ScrollDirection.BottomToTop ? -1 : 1;

    /// <summary>How far the content has been moved from its beginning, along the list.</summary>
    private float At
    {
        get => IsHorizontal ? Content.AnchoredPosition.X : Content.AnchoredPosition.Y;
        set =>
            Content.AnchoredPosition = IsHorizontal
                ? Content.AnchoredPosition with
                {
                    X = value,
                }
                : Content.AnchoredPosition with
                {
                    Y = value,
                };
    }

    /// <summary>A quick flick goes on by one, however short it was.</summary>
    private void OnDragEnded()
    {
        IsDragging = false;
        float speed = Way * (IsHorizontal ? -_targetScrollView.Speed.X : _targetScrollView.Speed.Y);
        int nearest = (int)MathF.Abs(MathF.Round(Way * (At + Offset) / MathF.Max(UnitSize, .01f)));
        if (nearest == _targetIndex && MathF.Abs(speed) > FlickSpeed)
            nearest += MathF.Sign(speed);
        SetTargetIndex(nearest);
    }

    protected override void Update()
    {
        if (IsDragging)
            return;
        float target = Way * UnitSize * _targetIndex - Offset;
        if (MathF.Abs(At - target) > Threshold)
        {
            At += (target - At) * Math.Clamp(Host.Clock.Delta * EasingSpeed, 0, 1);
            return;
        }
        if (_targetIndex == _prevTargetIndex)
            return;
        _prevTargetIndex = _targetIndex;
        OnSnapPositionChanged?.Invoke(_targetIndex);
    }
}

/// <summary>Pages: each child of the content is as large as the window.</summary>
public sealed class SnapPageToScroll : SnapToScroll
{
    public int PagesCount => UnitCount;

    protected override void Update()
    {
        if (!IsDragging)
            Size();
        base.Update();
    }

    private void Size()
    {
        var (window, pages) = (Viewport.Size, Content.Object.Children.Count);
        UnitSize = IsHorizontal ? window.X : window.Y;
        if (GetTargetIndex() < pages)
            UnitCount = pages;
        else if (pages != UnitCount)
            SetUnitCount(pages); // the page that was shown is gone
        var wanted = IsHorizontal ? window with { X = window.X * pages } : window with { Y = window.Y * pages };
        if (MathF.Abs(Content.Size.X - wanted.X) > 1 || MathF.Abs(Content.Size.Y - wanted.Y) > 1)
            Content.Size = wanted;
    }
}
