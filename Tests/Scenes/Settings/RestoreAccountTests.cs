using Quarrymoor.Client.Accounts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Game;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Screens;
using Quarrymoor.Ui.Settings;
using Quarrymoor.World.Interface.Kit;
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

    /// <summary>Linked by its button; on a new machine, where the account is known, the same button brings the old player back.</summary>
    [Fact]
    public void AnAccountIsLinkedOnceAndBringsItsPlayerBack()
    {
        using var game = new Playing();
        game.Enter();
        string player = PlayerOf(game);
        var mark = Connect(game);
        game.Run.RunUntil(() => mark.ActiveInTree);
        game.Run.Tap("Restore"); // nothing more to do
        game.Run.Run(1);
        Assert.Equal(player, PlayerOf(game));

        using var next = OnANewMachine(game);
        next.Enter();
        Assert.NotEqual(player, PlayerOf(next));
        Connect(next);
        next.Run.RunUntil(() => next.Stands && PlayerOf(next) == player, 60);
        Assert.True(RestoreAccountController.IsAccountConnected(next.Main.ThornBackend));
    }

    /// <summary>Somebody has begun anew there; the account is that of its owner.</summary>
    private static Playing OnANewMachine(Playing game)
    {
        GameRun.End(game.Host).GetAwaiter().GetResult();
        File.WriteAllText(game.Host.Get<Application>().DataFolder.File("secrets.json"), """{"DeviceId":"new machine"}""");
        game.Change("INSERT INTO player VALUES ('somebody', 0); INSERT INTO device VALUES ('new machine', 'somebody')");
        game.Change("INSERT INTO seal VALUES ('somebody', 0)");
        return game.Reopen();
    }

    private static string PlayerOf(Playing game) => game.Presentation.GameModelContext.PlayerModelReadOnly.PlayerId;

    /// <summary>Presses a button of its own; the mark beside it is seen once the account is linked.</summary>
    private static SceneObject Connect(Playing game)
    {
        SceneObject mark = null!;
        game.Host.Root.AddCanvas("Account", UIScene.Tools, ui => ui.Object.Add<RestoreAccountBehaviour>(account =>
            {
                account.RestoreButton = ui.Brass("Restore", Place.Center(200, 80), static () => { });
                mark = account.RestoreIndicator = ui.Box("Mark", Place.Center(20, 20)).Object;
            }));
        game.Run.Step(2);
        Assert.False(mark.Active);
        game.Run.Tap("Restore");
        return mark;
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
