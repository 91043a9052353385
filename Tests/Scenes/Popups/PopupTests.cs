using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Comic;
using Quarrymoor.Ui.Levels;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Quests;
using Quarrymoor.Ui.Shows;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Popups;

public sealed class PopupTests
{
    /// <summary>
    /// Each popup opens, says something, gives back what it put away, and is gone when it has closed; and all of that once more.
    /// </summary>
    [Fact]
    public void EveryPopupOpensAndClosesTwice()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        game.Run.Run(1);
        var popups = game.Presentation.PopupManager;
        var all = EveryPopup.Of(game.Presentation);
        Assert.Empty(EveryPopup.Types.Except(all.Keys));
        int handlers = -1;
        for (int round = 0; round < 2; round++)
        {
            foreach (var (type, open) in all)
            {
                if (OnlyTheirButtons.Contains(type))
                    continue;
                var popup = open();
                Assert.Equal(popup, popups.GetActualInstance());
                game.Run.Run(.4);
                Assert.False(popup.IsPlayingOpen, type.Name);
                popup.OnClosePopup();
                game.Run.Run(.4);
                Assert.False(popup.IsVisible, type.Name);
                Assert.True(game.Presentation.IngameManager.IsUIVisible(), type.Name);
            }
            int now = game.Main.EventAggregator.CountHandlers();
            Assert.True(handlers < 0 || handlers == now, "somebody still listens");
            handlers = now;
        }
    }

    /// <summary>Nothing else closes them, whoever asks.</summary>
    private static readonly Type[] OnlyTheirButtons = [typeof(IntroPopupBehaviour), typeof(ServerErrorPopupBehaviour)];

    /// <summary>Only their own buttons lead on.</summary>
    private static readonly Type[] Answered =
    [
        typeof(IntroPopupBehaviour),
        typeof(LoadingPopupBehaviour),
        typeof(ServerErrorPopupBehaviour),
        typeof(LocationErrorPopupBehaviour),
        typeof(LevelUpPopupBehaviour),
        typeof(QuestCompletedPopupBehaviour),
        typeof(ShadowPlayPopupBehaviour),
        typeof(ComicsPopupBehaviour),
        typeof(LocationCompletionPopupBehaviour),
    ];

    /// <summary>
    /// A tap beside a popup closes it, unless it must be answered; a finger that was on its way when it opened does not.
    /// </summary>
    [Fact]
    public void ATapBesideClosesWhatMayBeClosed()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        game.Run.Run(1);
        var popups = game.Presentation.PopupManager;
        foreach (var (type, open) in EveryPopup.Of(game.Presentation))
        {
            if (type == typeof(SpeechPopupBehaviour))
                continue; // a tap turns its page
            var popup = open();
            game.Run.Run(.4);
            game.Run.Tap(new Vector2(300, 4));
            Assert.False(popup.IsClosing, type.Name);
            game.Run.RunUntil(() => !popup.IsFresh, 2); // a heavy chest opens its lid first
            game.Run.Run(.5); // and nobody means this popup who has just closed the one before in the same place
            game.Run.Tap(new Vector2(300, 4));
            Assert.Equal(!Answered.Contains(type), popup.IsClosing);
            popup.Object.Active = false;
        }
    }

    /// <summary>The cross of the bag hangs over the settings, that of the shop over the way to the camp.</summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void WhoClosesTwiceOpensNothing(int width, int height)
    {
        using var game = new Playing().Pretend();
        game.Host.Get<Application>().Resize(new(width, height), false);
        game.Enter();
        game.Run.Run(1);
        var popups = game.Presentation.PopupManager;
        foreach (var (type, open) in EveryPopup.Of(game.Presentation))
        {
            if (OnlyTheirButtons.Contains(type))
                continue;
            var popup = open();
            game.Run.Run(1.5);
            if (popup.Object.AllBelow<Image>().Find(static i => i.Object.ActiveInTree && i.Object.Name == "icons/close") is { } cross)
            {
                var at = cross.Rect.Center;
                game.Run.Tap(at);
                game.Run.Run(.5);
                game.Run.Tap(at);
                game.Run.Run(.5);
                string opened = string.Join(' ', popups.GetVisibleInstances().Where(p => p != popup).Select(static p => p.GetType().Name));
                Assert.Equal((type, ""), (type, opened));
            }
            popups.CloseAll();
            game.Run.Run(1);
        }
    }

    private class Switching : PlainPopup
    {
        protected override void Build(UiBuilder ui) { }
    }

    private sealed class HidesWorld : Switching
    {
        public HidesWorld() => DisableWorldRendering = true;
    }

    private sealed class HidesPanels : Switching
    {
        public HidesPanels() => DisableScreenPanels = true;
    }

    private sealed class HidesMarkers : Switching
    {
        public HidesMarkers() => DisableLocationMarkers = true;
    }

    private sealed class HidesInterface : Switching
    {
        public HidesInterface() => HideHUD = true;
    }

    private sealed class HidesAll : Switching
    {
        public HidesAll() => DisableWorldRendering = DisableScreenPanels = DisableLocationMarkers = HideHUD = true;
    }

    /// <summary>
    /// What a popup wants out of the way is gone while it is open, and back afterwards, however often it was opened. "wpmi" are world,
    /// panels, markers, interface.
    /// </summary>
    [Fact]
    public void SwitchesAreGivenBack()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        game.Run.Run(1);
        string Seen()
        {
            bool world = game.Host.Get<Cameras>().Main is { Enabled: true },
                panels = game.Presentation.ScreenManager.GetActiveScreens<UIScreenBehaviour>().Any(s => s.IsActiveAny());
            return (world ? "w" : "-")
                + (panels ? "p" : "-")
                + (game.Presentation.MarkerManager.IsActive ? "m" : "-")
                + (game.Presentation.IngameManager.IsUIVisible() ? "i" : "-");
        }
        foreach (
            var (type, open) in new[]
            {
                (typeof(HidesWorld), "-pmi"),
                (typeof(HidesPanels), "w-mi"),
                (typeof(HidesMarkers), "wp-i"),
                (typeof(HidesInterface), "wpm-"),
                (typeof(HidesAll), "----"),
            }
        )
        {
            Assert.Equal("wpmi", Seen());
            var popup = game.Presentation.PopupManager.Open(type);
            Assert.Equal(open, Seen());
            game.Presentation.PopupManager.Open(type);
            popup.OnClosePopup();
            popup.OnClosePopup();
            Assert.Equal("wpmi", Seen());
            game.Run.Run(.3);
            Assert.False(popup.IsVisible);
        }
        // whoever was hidden before stays hidden
        game.Presentation.MarkerManager.SetActive(false);
        game.Presentation.PopupManager.Open(typeof(HidesAll)).OnClosePopup();
        Assert.Equal("wp-i", Seen());
    }
}
