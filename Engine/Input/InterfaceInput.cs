using System.Numerics;
using System.Runtime.CompilerServices;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine.Input;

/// <summary>
/// Brings the pointer to the interface. A hit belongs to the topmost graphic that catches; each event goes to the nearest
/// object at or above it that handles that kind of event.
/// </summary>
public sealed class InterfaceInput : IHostPart
{
    /// <summary>So far the pointer moves before a press becomes a drag, in pixels.</summary>
    public const float DragDistance = 10;
    private const double DoubleClickTime = .3;

    /// <summary>Seconds and pixels within which a second press is the other half of a slow double tap.</summary>
    public const double DoubleTap = .9;
    public const float SameSpot = 20;

    private readonly PointerEvent[] _events = [new(PointerButton.Left), new(PointerButton.Right), new(PointerButton.Middle)];
    private readonly List<SceneObject> _hits = [],
        _under = [],
        _left = [];
    private readonly double[] _lastClick = [-1, -1, -1];
    private readonly bool[] _held = new bool[3];
    private InputState _input = null!;
    private Host _host = null!;
    private KeyInput _keys = null!;
    private SceneObject? _allowed,
        _dragTarget;
    private Action? _reaction;
    private int _lastMet;
    private (Vector2 At, double Time) _lastPress = (default, double.NegativeInfinity);

    /// <summary>The control that was pressed last or that the arrow keys have come to, or null.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>The keys have chosen it, so it shows that.</summary>
    public bool SelectedByKeys { get; private set; }

    /// <summary>Whether the interface takes what the pointer does here.</summary>
    public bool OverInterface { get; private set; }

    /// <summary>The last press was the second half of a double tap that had met something else: it means nothing.</summary>
    public bool IsEcho { get; private set; }

    /// <summary>Takes presses whatever else is held back: a way out.</summary>
    public SceneObject? AlwaysAllowed { get; set; }

    /// <summary>Replaces only the left button of the interface, for a program that plays.</summary>
    public IPointer? Player { get; set; }

    public void Attach(Host host)
    {
        _host = host;
        _input = host.Get<InputState>();
        _keys = new(host, this);
        host.On(Phase.Devices, Run);
    }

    /// <summary>Only that object and what is below it take presses; the reaction runs after each click there. None ends it.</summary>
    public void Filter(SceneObject? allowed, Action? reaction = null) => (_allowed, _reaction) = (allowed, reaction);

    /// <summary>What a tap there would meet, topmost first.</summary>
    public IReadOnlyList<SceneObject> HitsAt(Vector2 point)
    {
        _hits.Clear();
        var canvases = _host.Get<Canvases>().All;
        for (int i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i].HitTest)
                Collect(canvases[i].Object, point, ClipArea.None);
        return _hits;
    }

    /// <summary>Whether a tap on its middle would be for it.</summary>
    public bool Reaches(SceneObject control) =>
        control.ActiveInTree
        && IsAllowed(control)
        && HitsAt(((RectTransform)control.Transform).Center) is [var top, ..]
        && HandlerOf<ISelectable>(top) == control;

    public void Select(SceneObject? control, bool byKeys = false)
    {
        if (Selected == control && SelectedByKeys == byKeys)
            return;
        var before = Selected;
        (Selected, SelectedByKeys) = (control, byKeys);
        if (before.Alive())
            before.Get<ISelectable>()?.OnSelected(false);
        if (control.Alive())
            control.Get<ISelectable>()?.OnSelected(true);
    }

    // ---- finding what is hit

    private void Collect(SceneObject at, Vector2 point, ClipArea clip)
    {
        if (!at.Active)
            return;
        var components = at.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is Group { Enabled: true, Alpha: <= 0 })
                return;
            if (components[i] is Mask { Enabled: true } mask)
                clip = clip.And(mask.Area);
        }
        var children = at.Children;
        for (int i = children.Count - 1; i >= 0; i--)
            Collect(children[i], point, clip);
        for (int i = 0; i < components.Count; i++)
        {
            if (
                components[i] is not Graphic { Enabled: true, Catches: true } graphic
                || !graphic.Rect.Contains(point)
                || !graphic.LeavesMasks && !clip.Has(point)
            )
                continue;
            _hits.Add(at);
            return;
        }
    }

    private static SceneObject? HandlerOf<T>(SceneObject? at)
        where T : class
    {
        for (; at != null; at = at.Parent)
            if (at.Get<T>() != null)
                return at;
        return null;
    }

    /// <summary>
    /// It can't have been aimed at yet, or lies where the first half of a double tap has met something else: whoever closes a popup twice
    /// means nothing behind it.
    /// </summary>
    public bool IsNotMeant(SceneObject? at, Vector2 point) =>
        IsFresh(at)
        || _host.Clock.Time - _lastPress.Time < DoubleTap && Vector2.Distance(point, _lastPress.At) <= SameSpot && LayerOf(at) != _lastMet;

    internal static bool IsFresh(SceneObject? at) => HandlerOf<IFresh>(at)?.Get<IFresh>() is { IsFresh: true };

    /// <summary>A popup, or all that lies flat on the window; 0 for the world. A number keeps nothing alive that has gone.</summary>
    private static int LayerOf(SceneObject? at) => RuntimeHelpers.GetHashCode(HandlerOf<IFresh>(at) ?? at?.GetAbove<Canvas>()?.Object);

    private bool IsAllowed(SceneObject? at) => _allowed == null || IsWithin(_allowed, at) || IsWithin(AlwaysAllowed, at);

    internal bool IsWayOut(SceneObject control) => AlwaysAllowed != null && IsWithin(AlwaysAllowed, control);

    private static bool IsWithin(SceneObject? whole, SceneObject? at)
    {
        for (; at != null; at = at.Parent)
            if (at == whole)
                return true;
        return false;
    }

    // ---- the frame

    private void Run()
    {
        if (Selected != null && !(Selected.Alive() && Selected.ActiveInTree))
            Select(null); // and lets go of the tree that it was in
        var hits = HitsAt(_input.Position);
        var hit = hits.Count > 0 ? hits[0] : null;
        OverInterface = hit != null;
        Hover(IsAllowed(hit) ? hit : null);
        foreach (var e in _events)
            Follow(e, hit);
        if (_input.Wheel != 0 && IsAllowed(hit) && HandlerOf<IScroll>(hit) is { } scroll)
        {
            _events[0].Wheel = _input.Wheel;
            Call<IScroll>(scroll, static (h, e) => h.OnScroll(e), _events[0]);
        }
        _keys.Run();
    }

    private void Follow(PointerEvent e, SceneObject? hit)
    {
        e.Delta = _input.Position - e.Position;
        e.Position = _input.Position;
        bool held = e.Button == PointerButton.Left && Player != null ? Player.IsHeld(e.Button) : _input.Held(e.Button);
        if (held && !_held[(int)e.Button])
            Press(e, hit);
        else if (held)
            Drag(e);
        else if (_held[(int)e.Button])
            Release(e, hit);
        _held[(int)e.Button] = held;
    }

    private void Press(PointerEvent e, SceneObject? hit)
    {
        e.PressedAt = e.Position;
        e.Dragged = null;
        e.Pressed = null;
        IsEcho = IsNotMeant(hit, e.Position);
        if (IsEcho || !IsAllowed(hit))
            return;
        if (e.Button == PointerButton.Left)
            Select(HandlerOf<ISelectable>(hit));
        e.Pressed = HandlerOf<IPointerDown>(hit) ?? HandlerOf<IPointerClick>(hit);
        _dragTarget = HandlerOf<IDrag>(hit);
        if (hit == null || e.Pressed != null)
            (_lastMet, _lastPress) = (LayerOf(hit), (e.Position, _host.Clock.Time));
        Call<IPointerDown>(e.Pressed, static (h, e) => h.OnPointerDown(e), e);
    }

    private void Drag(PointerEvent e)
    {
        if (e.Dragged == null)
        {
            if (!_dragTarget.Alive() || Vector2.Distance(e.Position, e.PressedAt) < DragDistance)
                return;
            e.Dragged = _dragTarget;
            if (e.Pressed != e.Dragged) // a button in a scroll view lets go and cannot click any more
            {
                Call<IPointerUp>(e.Pressed, static (h, e) => h.OnPointerUp(e), e);
                e.Pressed = null;
            }
            Call<IDragBegin>(e.Dragged, static (h, e) => h.OnDragBegin(e), e);
        }
        if (e.Delta != Vector2.Zero)
            Call<IDrag>(e.Dragged, static (h, e) => h.OnDrag(e), e);
    }

    private void Release(PointerEvent e, SceneObject? hit)
    {
        var pressed = e.Pressed;
        Call<IPointerUp>(pressed, static (h, e) => h.OnPointerUp(e), e);
        if (e.Dragged != null)
        {
            Call<IDrop>(HandlerOf<IDrop>(hit), static (h, e) => h.OnDrop(e), e);
            Call<IDragEnd>(e.Dragged, static (h, e) => h.OnDragEnd(e), e);
        }
        else if (pressed.Alive() && IsAllowed(hit) && HandlerOf<IPointerClick>(hit) == pressed)
        {
            double now = _host.Clock.RealTime;
            e.Clicks = now - _lastClick[(int)e.Button] <= DoubleClickTime ? 2 : 1;
            _lastClick[(int)e.Button] = e.Clicks == 2 ? -1 : now;
            Call<IPointerClick>(pressed, static (h, e) => h.OnPointerClick(e), e);
            React(pressed);
        }
        e.Pressed = null;
        e.Dragged = null;
        _dragTarget = null;
    }

    /// <summary>Whoever lets only one thing through waits for it to be pressed, by the pointer or by a key.</summary>
    internal void React(SceneObject pressed)
    {
        if (_allowed != null && IsWithin(_allowed, pressed))
            _reaction?.Invoke();
    }

    private void Hover(SceneObject? hit)
    {
        _left.Clear();
        _left.AddRange(_under);
        _under.Clear();
        for (var at = hit; at != null; at = at.Parent)
            if (at.Get<IPointerEnter>() != null || at.Get<IPointerExit>() != null)
                _under.Add(at);
        foreach (var at in _left)
            if (!_under.Contains(at))
                Call<IPointerExit>(at, static (h, e) => h.OnPointerExit(e), _events[0]);
        foreach (var at in _under)
            if (!_left.Contains(at))
                Call<IPointerEnter>(at, static (h, e) => h.OnPointerEnter(e), _events[0]);
    }

    private void Call<T>(SceneObject? target, Action<T, PointerEvent> call, PointerEvent e)
        where T : class
    {
        if (!target.Alive() || target.Get<T>() is not { } handler)
            return;
        try
        {
            call(handler, e);
        }
        catch (Exception x)
        {
            _host.Log.Exception(x, target.Path);
        }
    }
}
