using Quarrymoor.Content.Builder;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Light;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Benchmarks.Start;

/// <summary>
/// A thousand journeys in stepped time, with a picture of each place where there is a screen. What the game holds must be the same
/// after the last as after the first ones.
/// </summary>
internal static class Visits
{
    private const int Journeys = 1000;
    private static readonly string[] Places = ["heathersteps", "showsluice", "gatehouseyard", "showkilns", "showheather"];

    public static void Run()
    {
        using var game = new Playing(content: ContentSources.Built);
        game.Enter();
        using var window = Screen.Available ? DesktopWindow.Open(game.Host, "Benchmark", hidden: true) : null;
        for (int i = 1; i <= Journeys; i++)
        {
            game.Presentation.VisitLocation(new(Places[i % Places.Length]));
            game.Run.Run(1);
            game.Run.RunUntil(() => game.Stands && !game.Has<LoadingPopupBehaviour>(), 30);
            window?.Picture();
            if (i % 100 == 0 || i == 2 * Places.Length) Report(i, game.Host);
        }
    }

    private static void Report(int journeys, Host host)
    {
        double managed = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        Console.WriteLine($"after {journeys} journeys: {managed:0} MB, {Environment.WorkingSet / 1e6:0} MB with pictures and shaders; "
            + $"{host.Get<Renderers>().All.Count} things drawn, {host.Get<FakeLights>().All.Count} lamps, "
            + $"{host.Get<Globals>().Textures.Count} common textures");
    }
}
