/*
 * Moves the content of a scroll view by hand, in place of the view's own inertia. The drag events
 * and Update share one state: a drag only measures speed, letting go hands that speed to Coast,
 * and once it is slow or past an end the nearest card becomes the target that Update eases
 * towards. Code may also choose the target through ScrollToTargetIndex, which cuts a drag or a
 * coast short and does not call OnSnapPositionChanged.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>
/// A row of cards that coasts when it is let go, and then comes to rest with the nearest card in the middle, or at a point of its own.
/// </summary>
public sealed class SnapScrollHorizontalBehaviour : Component
{
    public enum State
    {
        Dragging,
        FreeSpin,
        ScrollToIndex,
    }

    private const float SafeMinTimeDelta = .01f,
        SafeMaxTimeDelta = .1f,
        MinSpeedToSnap = 20;

    private ScrollView _targetScrollView = null!;
    private State _state = State.ScrollToIndex;
    private float _lastDragPosition,
        _lastDragSpeed,
        _scrollSpeed;

    public float UnitWidth { get; set; } = 350;
    public int UnitCount { get; set; } = 5;

    /// <summary>Arranges the cards; the gap between them is its own.</summary>
    public Stack? ElementsLayoutGroup { get; set; }
    /// <summary>
    /// Share of the remaining distance covered per second: at 5, a frame of .02 s closes a tenth of
    /// the gap, so the steps shrink on the way.
    /// </summary>
    public float SnapEasingSpeed { get; set; } = 5;
    public float PositionThreshold { get; set; } = .5f;
    public float FreeSpinDeceleration { get; set; } = .1f;
    public bool CustomSnapPositionEnabled { get; set; }
    public int CustomSnapPosition { get; set; }

    /// <summary>Told when it has slowed down and knows where it will rest.</summary>
    public Action<int>? OnSnapPositionChanged { get; set; }
    public Action? OnDragStarted { get; set; }

    public int TargetIndex { get; private set; }
    public float Spacing => ElementsLayoutGroup?.Spacing ?? 0;
    public bool IsScrollViewActive => !_targetScrollView.Locked && _targetScrollView.Working;

    private float SnapPoint => CustomSnapPositionEnabled ? CustomSnapPosition : _targetScrollView.Rect.Width / 2;
    private float X
    {
        get => _targetScrollView.Content.AnchoredPosition.X;
        set => _targetScrollView.Content.AnchoredPosition = _targetScrollView.Content.AnchoredPosition with { X = value };
    }

    protected override void OnCreate()
    {
        _targetScrollView = Get<ScrollView>() ?? throw new InvalidOperationException($"{Object.Path} snaps, but does not scroll.");
        _targetScrollView.Inertia = false;
        _targetScrollView.DragBegan += OnBeginDrag;
        _targetScrollView.DragEnded += OnEndDrag;
    }

    public void ScrollToTargetIndex(int index)
    {
        _state = State.ScrollToIndex;
        SetTargetIndex(index);
    }

    /// <summary>
    /// The inner Max keeps the upper bound at 0 for an empty row, since Clamp throws when its
    /// maximum is below its minimum. While coasting, the index set here is replaced at the end.
    /// </summary>
    public void SetTargetIndex(int index) => TargetIndex = Math.Clamp(index, 0, Math.Max(0, UnitCount - 1));

    public void EnableCustomSnapPosition(bool enable)
    {
        CustomSnapPositionEnabled = enable;
        ScrollToTargetIndex(TargetIndex);
    }

    public void SetScrollViewActive(bool value) => _targetScrollView.Locked = !value;

    /// <summary>
    /// Content X that puts a card's middle on the snap point: with a snap point of 500, width 350
    /// and no spacing, card 2 needs 500 - 175 - 700 = -375.
    /// </summary>
    private float PositionOf(int index) => SnapPoint - UnitWidth / 2 - index * (UnitWidth + Spacing);

    /// <summary>
    /// PositionOf solved for the index; it can lie outside the row until SetTargetIndex clamps it.
    /// </summary>
    private int Closest => (int)MathF.Round((SnapPoint - X - UnitWidth / 2) / MathF.Max(UnitWidth + Spacing, .01f));

    private void OnBeginDrag()
    {
        OnDragStarted?.Invoke();
        _state = State.Dragging;
        _lastDragPosition = X;
        _lastDragSpeed = 0;
    }

    private void OnEndDrag()
    {
        (_state, _scrollSpeed) = (State.FreeSpin, _lastDragSpeed);
        SetTargetIndex(Closest);
    }

    protected override void Update()
    {
        float delta = Math.Clamp(Host.Clock.Delta, SafeMinTimeDelta, SafeMaxTimeDelta);
        if (_state == State.Dragging)
        {
            // Divides by the real frame time, and keeps the last speed when no time has passed.
            // Positive means towards smaller X, hence the subtraction in Coast.
            if (Host.Clock.Delta > 0)
                _lastDragSpeed = (_lastDragPosition - X) / Host.Clock.Delta;
            _lastDragPosition = X;
        }
        else if (_state == State.FreeSpin)
            Coast(delta);
        else if (MathF.Abs(X - PositionOf(TargetIndex)) > PositionThreshold)
            X += (PositionOf(TargetIndex) - X) * Math.Clamp(SnapEasingSpeed * delta, 0, 1);
    }

    private void Coast(float delta)
    {
        _scrollSpeed -= _scrollSpeed * Math.Clamp(FreeSpinDeceleration * delta, 0, 1);
        X -= _scrollSpeed * delta;
        bool isPastTheEnds = X < SnapPoint - _targetScrollView.Content.Width + UnitWidth / 2 || X > SnapPoint - UnitWidth / 2;
        if (isPastTheEnds)
            _scrollSpeed = 0;
        if (MathF.Abs(_scrollSpeed) >= MinSpeedToSnap)
            return;
        // Target and state are set before the listener is called, so it can read TargetIndex or
        // send the row elsewhere.
        ScrollToTargetIndex(Closest);
        OnSnapPositionChanged?.Invoke(TargetIndex);
    }
}
