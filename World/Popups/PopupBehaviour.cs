using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>
/// Base of every popup: opens with "PopupOpen", closes with "PopupClose", and is gone when its animation stands in "Close". It is made when
/// it is first asked for and then kept; a popup builds its own tree in <see cref="Build"/>.
/// </summary>
public abstract class PopupBehaviour : Component, IFresh
{
    /// <summary>Half a second less a frame: so long a finger may be on its way to what lay there before.</summary>
    public const float Guard = .48f;

    private float _seenFor;
    private Group _panelGroup = null!,
        _panel = null!;
    private Image? _veil;

    protected States MainAnimator { get; private set; } = null!;

    /// <summary>The close animation runs; the next opening ends it.</summary>
    public bool IsClosing { get; private set; }
    public bool IsVisible => Enabled && Object.Active;
    public bool IsPlayingOpen => IsPlayingAnim("PopupOpen");
    public bool IsPlayingClose => IsPlayingAnim("PopupClose");

    /// <summary>The veil over everything below; it catches the taps.</summary>
    protected virtual bool Dims => true;
    protected virtual Vector4 Veil => Inks.Dim;

    /// <summary>How it comes and goes: the names of the usual states.</summary>
    protected virtual IReadOnlyList<State> Movement => StateSets.Popup;

    /// <summary>Stays over popups that open after it: it must be answered.</summary>
    public virtual bool StaysAbove => false;

    protected abstract void Build(UiBuilder ui);

    /// <summary>What it is about can be seen, not only its veil.</summary>
    protected virtual bool IsShown => true;

    /// <summary>What opens under a tap was not meant by it, nor by the second half of a double tap.</summary>
    public bool IsFresh => _seenFor < Guard;

    /// <summary>Somebody has tapped the veil.</summary>
    protected virtual void OnTappedBeside() { }

    protected override void OnCreate()
    {
        _panelGroup = Object.Add<Group>();
        Object.With(ui =>
        {
            if (Dims)
                _veil = ui.Fill(Veil with { W = 0 }, Place.Fill(-2));
            _veil?.Object.Add<TapArea>(t => t.Tapped = OnTappedBeside);
            ui.Part<Group>("Panel", Place.Fill(), null, panel =>
            {
                _panel = panel.Object.Get<Group>()!;
                MainAnimator = panel.Object.Add<States>(s => s.Set = Movement);
                Build(panel);
            });
        });
    }

    protected override void Update()
    {
        if (_veil != null)
            _veil.Alpha = Veil.W * _panel.Alpha;
        if (IsShown)
            _seenFor += Host.Clock.Delta;
        if (IsClosing && MainAnimator.CurrentName == "Close")
            Object.Active = false;
    }

    /// <summary>It shows something else now, under a finger that meant what was there.</summary>
    protected void BeginFresh() => _seenFor = 0;

    /// <summary>An open popup stays as it is; one that is closing opens anew.</summary>
    public virtual void OnOpenPopup()
    {
        BeginFresh();
        if (IsVisible && !IsClosing)
            return;
        IsClosing = false;
        Enabled = true;
        Object.Active = true;
        Object.GetAbove<PopupParentBehaviour>()!.Raise(this);
        HandleInteractivity(true);
        PlayAnim("PopupOpen");
    }

    public virtual void OnClosePopup()
    {
        if (!IsVisible || IsClosing)
            return;
        IsClosing = true;
        HandleInteractivity(false);
        PlayAnim("PopupClose");
    }

    protected virtual void HandleInteractivity(bool value) => _panelGroup.Interactable = value;

    protected virtual void PlayAnim(string name) => MainAnimator.Play(name);

    public bool IsPlayingAnim(string name) => MainAnimator.CurrentName == name && MainAnimator.Progress < 1;
}
