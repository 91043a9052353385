/*
 * Checks what the Escape key does in a whole game that runs without a window. With nothing open it
 * brings up the settings, on whichever screen the player is, and with windows open it closes the
 * topmost one. The tests press the key and then let the game run until the windows have followed.
 */
using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Settings;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

public sealed class EscapeTests
{
    [Fact]
    public void ItOpensAndClosesTheSettingsWhereverThePlayerIs()
    {
        using var play = new Playing();
        play.Enter(isTaught: true);
        foreach (
            var (screen, go) in new (ScreenEnum, Action)[]
            {
                (ScreenEnum.InGame, static () => { }),
                (ScreenEnum.Map, play.Presentation.LoadMap),
                (ScreenEnum.Camp, play.Presentation.LoadCamp),
            }
        )
        {
            go();
            play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == screen, 10);
            play.Run.Run(3);
            // The first press has to open the settings and the second to close them again.
            foreach (bool isOpen in new[] { true, false })
            {
                play.Run.Press(Key.Escape);
                play.Run.RunUntil(() => play.Has<SettingsPopupBehaviour>() == isOpen);
                play.Run.Run(1);
            }
        }
    }

    /// <summary>The wagon closes by itself when it has sold what the well asked for: who closes it just then keeps the well.</summary>
    [Fact]
    public void ItClosesOneWindowAtATime()
    {
        using var play = new Playing();
        play.Enter(isTaught: true);
        var popups = play.Presentation.PopupManager;
        var (below, above) = (popups.Open<SettingsPopupBehaviour>(), popups.Open<GiftRedeemPopupBehaviour>());
        play.Run.Run(1);
        above.OnClosePopup();
        play.Run.RunUntil(() => !above.IsVisible);
        // The upper window has only just gone and no time passes before the key, so this press
        // must not reach the window below.
        play.Run.Press(Key.Escape);
        play.Run.Run(1);
        Assert.True(below.IsVisible);
        popups.Open<GiftRedeemPopupBehaviour>();
        play.Run.Run(1);
        for (int i = 0; i < 2; i++)
        {
            play.Run.Press(Key.Escape);
            // Two windows are open: one is left after the first press and none after the second.
            play.Run.RunUntil(() => popups.GetVisibleInstances().Count == 1 - i);
        }
        play.Run.Press(Key.Escape); // once too often
        play.Run.Run(1);
        // Pressed straight after the last window went, the key does not open the settings either.
        Assert.False(popups.IsAnyVisibleInstance());
    }
}
