using System.Diagnostics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.Benchmarks.Start;

/// <summary>
/// How long a player waits, in real time but without a window: from the start to a place (budget: 3 s), and from place to place (2 s, of
/// which the curtain's second is wanted). Beside it stands how much of that the program itself was at work.
/// </summary>
internal static class Waits
{
    public static void Run()
    {
        var first = new Playing(content: ContentSources.Built);
        first.Enter();
        long began = Stopwatch.GetTimestamp();
        using var game = first.Reopen();
        Measure("from the start to the first place", game, () => { }, began);
        using var player = game.Reopen();
        player.OpenEveryPlace();
        player.Enter();
        foreach (string place in ContentSources.Locations().Keys.Order(StringComparer.Ordinal))
            Measure($"to {place}", player, () => player.Presentation.VisitLocation(new(place)));
        Measure("to the camp", player, player.Presentation.LoadCamp, scene: SceneLoader.SceneName.CampScene);
        Measure("to the map", player, player.Presentation.LoadMap, scene: SceneLoader.SceneName.MapScene);
    }

    private static void Measure(string what, Playing game, Action begin, long began = 0, string? scene = null)
    {
        var host = game.Host;
        while (began == 0 && game.Has<LoadingPopupBehaviour>())
            host.RunFrame(1 / 60.0); // nobody sets out from behind a curtain
        if (began == 0)
            began = Stopwatch.GetTimestamp();
        double work = 0;
        long before = Stopwatch.GetTimestamp();
        LocationInitializerManagerBehaviour? Place() =>
            game.Stands && game.Presentation.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view : null;
        var left = Place();
        begin();
        while (scene != null ? !host.Get<SceneList>().IsLoaded(scene) : Place() is not { } place || place == left)
        {
            while (Stopwatch.GetElapsedTime(before).TotalSeconds < 1 / 60.0)
                host.Continuations.Await();
            long now = Stopwatch.GetTimestamp();
            host.RunFrame(Stopwatch.GetElapsedTime(before, now).TotalSeconds);
            work += Stopwatch.GetElapsedTime(now).TotalSeconds;
            before = now;
        }
        Console.WriteLine($"{what}: {Stopwatch.GetElapsedTime(began).TotalSeconds:0.0} s, of which {work:0.0} s at work");
    }
}
