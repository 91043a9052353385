using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// The counters that a page brings. While another page with counters lies over it they are gone: both stand in the same corner.
/// </summary>
public sealed class PageCountersBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Group _group = null!;

    protected override void OnCreate() => _group = Object.Get<Group>() ?? Object.Add<Group>();

    protected override void OnEnable()
    {
        RegisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        RegisterEvent<PopupClosedEvent>(OnPopupClosed);
        Look();
    }

    protected override void OnDisable()
    {
        UnregisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        UnregisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    private void OnPopupOpened(OnPopupOpenedEvent _) => Look();

    private void OnPopupClosed(PopupClosedEvent _) => Look();

    /// <summary>What closes keeps its own to the end.</summary>
    private void Look()
    {
        var page = Object.GetAbove<PopupBehaviour>();
        if (page is { IsClosing: false })
            _group.Alpha = Uppermost is not { } top || top == page ? 1 : 0;
    }

    /// <summary>Null while no open page has counters of its own.</summary>
    public static PopupBehaviour? Uppermost =>
        Context
            .PopupManager.GetVisibleInstances()
            .Where(static p => !p.IsClosing && p.Object.GetBelow<PageCountersBehaviour>() != null)
            .MaxBy(static p => p.Object.Index);
}
