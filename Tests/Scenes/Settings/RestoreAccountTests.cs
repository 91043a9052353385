using Quarrymoor.Client.Accounts;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Settings;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Settings;

public sealed class RestoreAccountTests
{
    private sealed class Nobody : IGameServices
    {
        public Task<string?> Authenticate(bool silent) => Task.FromResult<string?>("nobody there");
        public string? GetServerAuthCode() => null;
        public void SignOut() { }
    }

    [Fact]
    public void AnAccountIsLinkedOnceAndForGood()
    {
        using var game = new Playing();
        game.Enter();
        bool isLinked = false;
        Assert.False(RestoreAccountController.IsAccountConnected(game.Main.ThornBackend));
        new RestoreAccountController(game.Application).Init(silent: false, () => isLinked = true);
        game.Run.RunUntil(() => isLinked);
        Assert.True(RestoreAccountController.IsAccountConnected(game.Main.ThornBackend));
        using var next = game.Reopen();
        next.Enter();
        Assert.True(RestoreAccountController.IsAccountConnected(next.Main.ThornBackend));
    }

    /// <summary>Only whoever has asked for it is told.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void WhoCannotSignInStaysWhoTheyAre(bool silent)
    {
        using var game = new Playing(expectsErrors: true);
        game.Enter();
        new RestoreAccountController(game.Application, new Nobody()).Init(silent, null);
        game.Run.Run(1);
        Assert.Equal(!silent, game.Has<ServerErrorPopupBehaviour>());
        Assert.False(RestoreAccountController.IsAccountConnected(game.Main.ThornBackend));
    }
}
