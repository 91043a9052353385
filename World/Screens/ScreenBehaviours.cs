using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Screens;

/// <summary>A scene's part in the screens: of those below it, the one that is asked for stands alone.</summary>
public sealed class ScreensBaseBehaviour : ThornEngineBehavior<PresentationContext>
{
    private List<ScreenBaseBehaviour> _screens = [];

    protected override void OnCreate()
    {
        _screens = Object.AllBelow<ScreenBaseBehaviour>(inactive: true);
        Context.ScreenManager.RegisterBehaviourAdditive(this);
        ShowScreen(ScreenEnum.Empty);
    }

    protected override void OnDestroy() => Context?.ScreenManager.UnregisterBehaviour(this);

    public void ShowScreen(ScreenEnum screen)
    {
        var target = _screens.Find(s => s.ScreenType == screen);
        foreach (var other in _screens)
            if (other != target)
                other.Hide();
        target?.Show();
    }

    public T? GetScreenByType<T>()
        where T : ScreenBaseBehaviour => _screens.OfType<T>().FirstOrDefault();

    public T? GetActiveScreenByType<T>()
        where T : ScreenBaseBehaviour => _screens.OfType<T>().FirstOrDefault(s => s.Working);
}

/// <summary>One screen of the game, in one scene.</summary>
public class ScreenBaseBehaviour : ThornEngineBehavior<PresentationContext>
{
    public ScreenEnum ScreenType { get; set; }

    public void Show() => Object.Active = true;

    public void Hide() => Object.Active = false;
}

/// <summary>A screen with panels that popups may put out of the way.</summary>
public class UIScreenBehaviour : ScreenBaseBehaviour
{
    public List<SceneObject> ScreenPanels { get; } = [];

    /// <summary>Escape, while nothing lies over it.</summary>
    public virtual void OnBack() { }

    public bool IsActiveAny() => ScreenPanels.Exists(static p => p.Active);

    public virtual void SetScreenPanelsActive(bool value)
    {
        foreach (var panel in ScreenPanels)
            panel.Active = value;
    }
}
