using System.Diagnostics;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Endurance;

/// <summary>
/// Many visits and hours of play at random, or each place while nobody plays, in a process of their own, so that what is held at the end can
/// be compared with what was held at the beginning. Where there is a screen, each stay is drawn.
/// </summary>
internal static class SteadyRun
{
    private const int VisitsPerHour = 200;
    private const double QuietFrame = 1;

    private static readonly List<string> Complaints = [];
    private static Host? _shown;
    private static DesktopWindow? _window;

    /// <param name="hours">none: only whether it is quiet where nobody plays</param>
    public static int Run(double? hours, int seed)
    {
        using (var player = new EndlessPlayer(seed))
        {
            player.Begin();
            if (hours is not { } played)
                StandStill(player);
            else
            {
                Visit(player, (int)(played * VisitsPerHour));
                Play(player, played * 3600);
            }
        }
        foreach (string complaint in Complaints)
            Console.Error.WriteLine(complaint);
        Console.WriteLine(Complaints.Count == 0 ? "Everything stayed as it was." : $"{Complaints.Count} complaints");
        return Complaints.Count == 0 ? 0 : 1;
    }

    /// <summary>The calmest of some seconds, since the machine may be busy.</summary>
    private static void StandStill(EndlessPlayer player)
    {
        var slow = (Place: "", Time: 0.0);
        foreach (string place in player.Everywhere)
        {
            player.GoTo(place);
            player.Play.Run.Run(6);
            double least = double.MaxValue;
            for (int i = 0; i < 5; i++)
            {
                player.Play.Run.Step(FrameNumbers.Kept);
                least = Math.Min(least, player.Play.Host.Get<FrameNumbers>().Average(Measure.Whole));
            }
            if (least > slow.Time)
                slow = (place, least);
            if (least > QuietFrame)
                Complaints.Add($"A quiet frame of {place} takes {least:0.00} ms.");
        }
        Console.WriteLine($"the slowest quiet frame: {slow.Time:0.00} ms, in {slow.Place}");
    }

    private static void Visit(EndlessPlayer player, int visits)
    {
        string[] places = [.. player.Everywhere];
        Holdings? first = null;
        for (int i = 1; i <= visits / places.Length; i++)
        {
            foreach (string place in places)
            {
                player.GoTo(place);
                Draw(player);
            }
            if (i != 2 && i % 10 != 0)
                continue;
            var now = Holdings.Of(player.Play);
            Console.WriteLine($"after {i * places.Length} visits: {now}");
            Complaints.AddRange((first ??= now).GrownTo(now, counts: 1));
        }
    }

    /// <summary>Who has played longer has more to see, so a few more things may be there.</summary>
    private static void Play(EndlessPlayer player, double seconds)
    {
        player.GrowRich();
        long began = Stopwatch.GetTimestamp();
        double from = player.Played;
        Holdings? first = null;
        for (int part = 1; part <= 6; part++)
        {
            while (player.Played < from + part * seconds / 6)
            {
                player.Stay();
                Draw(player);
            }
            player.StartAgainIn(player.Everywhere.First());
            Draw(player);
            var now = Holdings.Of(player.Play);
            Console.WriteLine(
                $"after {(player.Played - from) / 60:0} minutes, {player.Stays} stays and {player.Lives} lives, in "
                    + $"{Stopwatch.GetElapsedTime(began).TotalSeconds:0} s: {now}"
            );
            Complaints.AddRange((first ??= now).GrownTo(now, counts: 1.1));
        }
    }

    private static void Draw(EndlessPlayer player)
    {
        if (!Screen.Available)
            return;
        if (_shown != player.Play.Host)
            (_shown, _window) = (player.Play.Host, DesktopWindow.Open(player.Play.Host, "Steady", hidden: true));
        _window!.Picture();
    }
}
