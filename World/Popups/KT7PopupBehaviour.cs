/*
 * Holds the popup events and the base that clears the view while a popup stands. Derived popups
 * choose through the init properties what has to go: world camera, screen panels, location markers
 * or HUD. OnOpenPopup opens, tells the listeners and lets ClearAway note the present state before
 * switching it off. OnClosePopup starts the closing, tells the listeners and puts back what was
 * noted. By default the back button and a tap beside the popup both end in OnClosePopup.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Framework;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Screens;

namespace Quarrymoor.World.Popups;

public readonly record struct OnPopupOpenedEvent(PopupBehaviour Popup) : IEvent;

public readonly record struct PopupClosedEvent(PopupBehaviour Popup) : IEvent;

/// <summary>A screen was shown, or a popup of the game has opened or closed.</summary>
public readonly record struct TutorialScreenOrPopupChangedEvent : IEvent;

/// <summary>A popup of the game, whatever context it works in.</summary>
public interface IGamePopup
{
    bool BlockQueuedPopups { get; }
    void OnBackButtonPressed();
}

/// <summary>
/// Base of the game's own popups: each says what it wants to have out of the way, and everything comes back when it closes.
/// </summary>
public abstract class KT7PopupBehaviour<T> : PopupBehaviour, IGamePopup
    where T : ModuleContext
{
    /// <summary>
    /// Set only while this popup keeps the camera off; closing turns it on again and clears the
    /// field.
    /// </summary>
    private Camera? _activeCamera;
    private List<UIScreenBehaviour> _savedScreenStates = [];
    private bool _wasScreenPanelsActive,
        _wasLocationMarkersActive;

    protected bool DisableWorldRendering { get; init; }
    protected bool DisableScreenPanels { get; init; }
    protected bool DisableLocationMarkers { get; init; }
    protected bool HideHUD { get; init; }

    /// <summary>Nothing that waits in the queue opens over it.</summary>
    public bool BlockQueuedPopups { get; protected init; }

    /// <summary>Off while a lesson needs it open: every wish to close it is ignored.</summary>
    public bool TUTORIAL_IsClosable { get; set; } = true;

    protected static T Context => ThornEngineBehavior<T>.Context;
    protected static PresentationContext PresentationContext => ThornEngineBehavior<PresentationContext>.Context;

    public override void OnOpenPopup()
    {
        // Read before the base call, which makes the popup visible and ends its closing. A popup
        // that already stands must not clear away twice: it would note the screens as inactive and
        // not bring them back. One that is still closing has already restored everything, so it
        // clears away anew.
        bool opens = !IsVisible || IsClosing;
        base.OnOpenPopup();
        var context = PresentationContext;
        context.EventAggregator.Trigger(new OnPopupOpenedEvent(this));
        context.EventAggregator.Trigger(new TutorialScreenOrPopupChangedEvent());
        if (opens)
            ClearAway(context);
    }

    private void ClearAway(PresentationContext context)
    {
        if (DisableWorldRendering && (_activeCamera = Host.Get<Cameras>().Main) != null)
            _activeCamera.Enabled = false;
        if (DisableScreenPanels)
        {
            _savedScreenStates = [.. context.ScreenManager.GetActiveScreens<UIScreenBehaviour>()];
            // If no saved screen is active, for instance because another popup has hidden them,
            // closing this one leaves them hidden.
            _wasScreenPanelsActive = _savedScreenStates.Exists(s => s.IsActiveAny());
            foreach (var screen in _savedScreenStates)
                screen.SetScreenPanelsActive(false);
        }
        if (DisableLocationMarkers)
        {
            // Noted before switching off, so that closing does not turn on markers that were
            // already off.
            _wasLocationMarkersActive = context.MarkerManager.IsActive;
            context.MarkerManager.SetActive(false);
        }
        if (HideHUD)
            context.IngameManager.HideUI(HideUISourceType.POPUP, stripes: false);
    }

    public override void OnClosePopup()
    {
        // Lets each opening be undone once: while the close animation runs the popup is still
        // visible, but IsClosing stops a second call here.
        if (!TUTORIAL_IsClosable || IsClosing || !IsVisible)
            return;
        // Sets IsClosing first, so a handler below that asks to close this popup again is ignored.
        // The view comes back as the animation begins, not when it ends.
        base.OnClosePopup();
        OnBeforeClose();
        var context = PresentationContext;
        context.EventAggregator.Trigger(new PopupClosedEvent(this));
        context.EventAggregator.Trigger(new TutorialScreenOrPopupChangedEvent());
        if (_activeCamera != null)
            (_activeCamera.Enabled, _activeCamera) = (true, null);
        if (_wasScreenPanelsActive)
            foreach (var screen in _savedScreenStates)
                screen.SetScreenPanelsActive(true);
        (_savedScreenStates, _wasScreenPanelsActive) = ([], false);
        if (DisableLocationMarkers && _wasLocationMarkersActive)
            context.MarkerManager.SetActive(true);
        if (HideHUD)
            context.IngameManager.ShowUI(HideUISourceType.POPUP);
        OnClose();
    }

    /// <summary>
    /// Runs before listeners hear of the closing, while everything is still cleared away.
    /// </summary>
    protected virtual void OnBeforeClose() { }

    /// <summary>
    /// Runs last, when the view is restored and listeners have been told.
    /// </summary>
    protected virtual void OnClose() { }

    public virtual void OnBackButtonPressed() => OnClosePopup();

    protected override void OnTappedBeside() => OnBackButtonPressed();
}
