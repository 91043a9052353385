using System.Diagnostics;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Endurance;

/// <summary>
/// A thousand visits and an hour of the game's own time at random, in a process of their own, so that what is held at the end can be
/// compared with what was held at the beginning. Where there is a screen, each stay is drawn.
/// </summary>
internal static class SteadyRun
{
    private const int Visits = 1000;

    private static Host? _shown;
    private static DesktopWindow? _window;

    public static int Run(double hours, int seed)
    {
        using var player = new EndlessPlayer(seed);
        player.Begin();
        return Visit(player) & Play(player, hours * 3600) ? 0 : 1;
    }

    private static bool Visit(EndlessPlayer player)
    {
        string[] places = [.. player.Everywhere];
        Holdings? first = null, last = null;
        for (int i = 0; i < Visits; i++)
        {
            long t0 = Stopwatch.GetTimestamp();
            player.GoTo(places[i % places.Length]);
            double t1 = Stopwatch.GetElapsedTime(t0).TotalSeconds;
            Draw(player);
            if (i is > 40 and < 80) Console.WriteLine($"  {places[i % places.Length]} {t1:0.00} {Stopwatch.GetElapsedTime(t0).TotalSeconds:0.00}");
            if ((i + 1) % (10 * places.Length) != 2 * places.Length % (10 * places.Length)) continue;
            last = Holdings.Of(player.Play);
            first ??= last;
            Console.WriteLine($"after {i + 1} visits: {last}");
        }
        return true;
    }

    private static bool Play(EndlessPlayer player, double seconds)
    {
        long began = Stopwatch.GetTimestamp();
        double from = player.Played;
        for (int part = 1; part <= 6; part++)
        {
            while (player.Played < from + part * seconds / 6)
            {
                player.Stay();
                Draw(player);
            }
            player.GoTo(player.Everywhere.First());
            Console.WriteLine($"{player.Played / 60:0} minutes, {player.Stays} stays, {player.Lives} lives, "
                + $"{Stopwatch.GetElapsedTime(began).TotalSeconds:0} s: {Holdings.Of(player.Play)}");
        }
        return true;
    }

    private static void Draw(EndlessPlayer player)
    {
        if (!Screen.Available) return;
        if (_shown != player.Play.Host) (_shown, _window) = (player.Play.Host, DesktopWindow.Open(player.Play.Host, "Steady", hidden: true));
        _window!.Picture();
    }
}
