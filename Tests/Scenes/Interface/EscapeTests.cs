using Quarrymoor.Engine.Input;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Settings;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

public sealed class EscapeTests
{
    [Fact]
    public void ItLeadsOneStepBackFromWhereverThePlayerIs()
    {
        using var play = new Playing();
        play.Enter(isTaught: true);
        foreach (bool isOpen in new[] { true, false })
        {
            play.Run.Press(Key.Escape);
            play.Run.RunUntil(() => play.Has<SettingsPopupBehaviour>() == isOpen);
            play.Run.Run(1);
        }
        play.Presentation.LoadMap();
        play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Map, 10);
        play.Run.Run(3);
        play.Run.Press(Key.Escape);
        play.Run.RunUntil(() => play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.InGame, 10);
    }
}
