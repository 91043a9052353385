using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Framework;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.World.Input;

/// <summary>What the world wants to know of the pointer: whether it belongs to the interface, and whether a press was a tap.</summary>
public sealed class InputManager(PresentationContext context)
{
    public const float ClickTresholdPercent = .02f;

    public readonly record struct OnTouchBeganEvent : IEvent;

    public readonly record struct OnTouchEndedEvent : IEvent;

    private readonly InputState _input = context.Host.Get<InputState>();
    private readonly InterfaceInput _interface = context.Host.Get<InterfaceInput>();
    private SceneObject? _allowed;

    /// <summary>In pixels.</summary>
    public float ClickTreshold => context.Host.Get<Application>().Size.X * ClickTresholdPercent;

    /// <summary>While an object is allowed, it and what is below it alone take presses. None ends that.</summary>
    public void FilterInteraction(SceneObject? allowedObject, Action? reaction)
    {
        _allowed = allowedObject;
        _interface.Filter(allowedObject, reaction);
    }

    public bool IsInteractionFilterActive() => _allowed != null;

    /// <summary>Only something that is not below this object may be pressed.</summary>
    public bool IsFilteredAwayFrom(SceneObject whole)
    {
        for (var at = _allowed; at != null; at = at.Parent)
            if (at == whole)
                return false;
        return _allowed != null;
    }

    public bool IsTouchJustBegan() => _input.Pressed();

    public bool IsTouchJustEnded() => _input.Released();

    public bool IsAllPopupsClosed() => !context.PopupManager.IsAnyVisibleInstance();

    public bool IsTouchOverUi() => _interface.OverInterface && _input.Pressed();

    public bool IsReleaseOverUi() => _interface.Selected.Alive() && _input.Released();

    public bool IsCameraMovable() => IsAllPopupsClosed() && !IsTouchOverUi();

    public bool IsWorldObjectSelectable() => IsAllPopupsClosed() && !IsTouchOverUi() && !IsReleaseOverUi();

    public bool IsWorldObjectSelectable(Vector2 pressedAt) =>
        Vector2.DistanceSquared(pressedAt, _input.Position) < ClickTreshold * ClickTreshold && IsWorldObjectSelectable();
}

/// <summary>Tells when a finger comes and goes, and lets Escape take one step back.</summary>
public sealed class InputManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>So long Escape still means the popup that has just gone, not what lay below it, nor the settings.</summary>
    private const float JustNow = .6f;

    private bool _isTouchDown,
        _isGoingBack;
    private double _closedAt = double.NegativeInfinity;

    protected override void OnCreate()
    {
        RegisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        RegisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        UnregisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    private void OnPopupOpened(OnPopupOpenedEvent _) => _closedAt = double.NegativeInfinity;

    /// <summary>Whoever closes one after another with Escape needn't wait.</summary>
    private void OnPopupClosed(PopupClosedEvent _)
    {
        if (!_isGoingBack || Context.PopupManager.GetVisibleInstances().TrueForAll(static p => p.IsClosing))
            _closedAt = Host.Clock.Time;
    }

    private void GoBack()
    {
        if (Host.Clock.Time - _closedAt < JustNow)
            return;
        if (Context.PopupManager.GetActualInstance() is { } popup)
        {
            _isGoingBack = true;
            (popup as IGamePopup)?.OnBackButtonPressed();
            _isGoingBack = false;
        }
        else if (PopupQueueBehaviour.IsSafeToOpenPopup())
            foreach (var screen in Context.ScreenManager.GetActiveScreens<UIScreenBehaviour>().ToArray())
                screen.OnBack();
    }

    protected override void Update()
    {
        var input = Host.Get<InputState>();
        if (input.Pressed(Key.Escape) && !Context.InputManager.IsInteractionFilterActive())
            GoBack();
        if (!_isTouchDown && input.Pressed())
        {
            _isTouchDown = true;
            TriggerEvent(new InputManager.OnTouchBeganEvent());
        }
        else if (_isTouchDown && input.Released())
        {
            _isTouchDown = false;
            TriggerEvent(new InputManager.OnTouchEndedEvent());
        }
    }
}
