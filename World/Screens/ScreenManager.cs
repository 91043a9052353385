using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Popups;

namespace Quarrymoor.World.Screens;

public readonly record struct OnScreenChangedEvent(ScreenEnum FromScreen, ScreenEnum ToScreen) : IEvent;

/// <summary>
/// Shows one screen at a time, in every scene that has a part of it. The parts register themselves and are forgotten with
/// their scene.
/// </summary>
public sealed class ScreenManager(EventAggregator events)
{
    private readonly List<ScreensBaseBehaviour> _screenBehaviours = [];

    public ScreenEnum ActiveScreen { get; private set; } = ScreenEnum.Empty;

    /// <summary>Where the player has come from.</summary>
    public ScreenEnum PreviousScreen { get; private set; } = ScreenEnum.Empty;

    public void RegisterBehaviourAdditive(ScreensBaseBehaviour screens) => _screenBehaviours.Add(screens);

    public void UnregisterBehaviour(ScreensBaseBehaviour screens) => _screenBehaviours.Remove(screens);

    public void ShowScreen(ScreenEnum screen)
    {
        if (_screenBehaviours.Count == 0)
            throw new InvalidOperationException("Screen Manager Behaviour does not exist");
        for (int i = 0; i < _screenBehaviours.Count; i++)
            _screenBehaviours[i].ShowScreen(screen);
        PreviousScreen = ActiveScreen;
        ActiveScreen = screen;
        events.Trigger(new OnScreenChangedEvent(PreviousScreen, screen));
        events.Trigger(new TutorialScreenOrPopupChangedEvent());
    }

    /// <summary>The first screen of that kind, shown or not.</summary>
    public T? GetSpecificScreen<T>()
        where T : ScreenBaseBehaviour => _screenBehaviours.Select(s => s.GetScreenByType<T>()).FirstOrDefault(s => s != null);

    /// <summary>What is shown of that kind: at most one in each scene.</summary>
    public IEnumerable<T> GetActiveScreens<T>()
        where T : ScreenBaseBehaviour => _screenBehaviours.Select(s => s.GetActiveScreenByType<T>()).OfType<T>();
}
