using Quarrymoor.Ui.Popups;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class PopupTests
{
    /// <summary>Each popup opens, says something, gives back what it put away, and is gone when it has closed; and all of that once more.</summary>
    [Fact]
    public void EveryPopupOpensAndClosesTwice()
    {
        using var game = new Playing();
        game.Enter();
        game.Run.Run(1);
        var popups = game.Presentation.PopupManager;
        var types = new[] { typeof(ComingPopupBehaviour), typeof(PopupBehaviour) }.SelectMany(t => t.Assembly.GetTypes()).Where(t => t.IsSubclassOf(typeof(PopupBehaviour)) && !t.IsAbstract)
            .Except([typeof(IntroPopupBehaviour), typeof(LoadingPopupBehaviour)]).ToList();   // one accepts something, the other belongs to a journey
        Assert.True(types.Count > 45, $"{types.Count}");
        int handlers = -1;
        for (int round = 0; round < 2; round++)
        {
            foreach (var type in types)
            {
                var popup = popups.Open(type);
                Assert.Equal(popup, popups.GetActualInstance());
                game.Run.Run(.4);
                Assert.False(popup.IsPlayingOpen, type.Name);
                popup.OnClosePopup();
                game.Run.Run(.3);
                Assert.False(popup.IsVisible, type.Name);
                Assert.True(game.Presentation.IngameManager.IsUIVisible(), type.Name);
            }
            int now = game.Main.EventAggregator.CountHandlers();
            Assert.True(handlers < 0 || handlers == now, "somebody still listens");
            handlers = now;
        }
    }
}
