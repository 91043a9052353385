using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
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
            foreach (bool isOpen in new[] { true, false })
            {
                play.Run.Press(Key.Escape);
                play.Run.RunUntil(() => play.Has<SettingsPopupBehaviour>() == isOpen);
                play.Run.Run(1);
            }
        }
    }
}
