using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Workshop;
using Xunit;
using static Quarrymoor.World.Workshop.DebugToolsManager;

namespace Quarrymoor.Scenes.Workshop;

public sealed class WorkshopTests : IDisposable
{
    private readonly HeadlessHost _run = new();

    public void Dispose() => _run.Dispose();

    private LocationPlay Play(params string[] arguments)
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _run.Host.Get<Application>().Arguments = arguments;
        var play = new LocationPlay(_run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(_run);
        return play;
    }

    [Fact]
    public void APlayerHasNoTools()
    {
        var play = Play();
        _run.Run(1);
        Assert.Null(_run.Host.Root.GetBelow<DebugPanel>(inactive: true));
        Assert.Empty(play.Context.DebugToolsManager.ActionsLog);
    }

    [Fact]
    public void AllIsDugAndEachActionSeenToItsEnd()
    {
        var play = Play("--workshop");
        var log = play.Context.DebugToolsManager;
        log.Clear();
        _run.Tap("debug");
        _run.Tap("dig all");
        _run.Tap("dig all");
        var panel = _run.Host.Root.GetBelow<DebugPanel>()!;
        Assert.Single(panel.Object.Components.OfType<DigAllHandlerComponent>());
        _run.Step();
        Assert.Equal("ActorActionDig", log.ActionsLog[0].Name);
        _run.RunUntil(() => panel.Object.Get<DigAllHandlerComponent>() == null, 60);
        Assert.All(play.Location.LocationDefinitions!.GetLocationTileDefinitions().Where(static t => t.IdRaw.StartsWith("stone")), t => Assert.True(play.Location.GetTileSessionData(t.Id)!.IsDestroyed, t.IdRaw));
        Assert.All(log.ActionsLog, static a => Assert.Equal(ActionState.Completed, a.State));

        _run.Tap("energy costs");
        Assert.NotNull(_run.Shown("Destroy Tile: 23\nAll: 23\n"));
        _run.Tap("action log");
        _run.Tap("copy");
        Assert.Equal(log.ActionsLog.Count, _run.Devices.Clipboard.Count(static c => c == '\n'));
        _run.Tap("clear");
        Assert.Empty(log.ActionsLog);
    }
}
