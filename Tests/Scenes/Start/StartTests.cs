using Quarrymoor.Client;
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class StartTests
{
    /// <summary>As often as anybody likes: each run ends whole, and leaves nothing to the next.</summary>
    [Fact]
    public void BeginsAnewInTheSameWindow()
    {
        using var game = new Playing();
        game.Enter();
        var first = new WeakReference(game.Main);
        var handlers = new List<int>();
        for (int i = 0; i < 3; i++)
        {
            var old = game.Main;
            string player = old.ThornBackend.GetSessionData()!.PlayerId;
            game.Application.Restart();
            game.Application.Restart();                                    // a second tap on the button
            game.Run.RunUntil(() => old.Life.IsCancellationRequested);
            game.Enter();
            Assert.Equal(player, game.Main.ThornBackend.GetSessionData()!.PlayerId);
            Assert.Single(game.Host.Root.Children, c => c.Name == "Application");
            Assert.Equal(0, old.EventAggregator.CountHandlers() - 0);
            handlers.Add(game.Main.EventAggregator.CountHandlers());
        }
        Assert.Single(handlers.Distinct());
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(first.IsAlive, "The first run is still held by something.");
    }
}
