/*
 * Runs the demonstrations whose names contain a given part, one after the other, and turns the
 * outcome into an exit code. Run picks them and hands each to Play, which builds the scene in a
 * headless host of its own behind a hidden window and steps through its Walk. What goes wrong
 * there, from a fact that does not hold to an exception, ends as an entry in one list of
 * complaints, and a demonstration passes only with that list empty.
 */
using Quarrymoor.Art;
using Quarrymoor.Client.Errors;
using Quarrymoor.Desktop;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Popups;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Walks the demonstrations in one hidden window, saves a picture at each step and asks it for its facts.</summary>
internal static class PictureRun
{
    private sealed class Shown(Screenshot picture) : IPicture
    {
        public Screenshot Picture => picture;
        public int Width => picture.Width;
        public int Height => picture.Height;
        public (byte R, byte G, byte B) this[int x, int y] => picture[x, y];
    }

    /// <param name="only">a part of the name of a demonstration or of a popup</param>
    public static int Run(string folder, string? only)
    {
        int failed = 0,
            passed = 0;
        string popup = "";
        var wanted = DemonstrationTests.All.Where(t => Is(NameOf(t), only)).ToList();
        // The demonstrations come first; only when none matches is the filter tried on the popups.
        // The popup demonstration then runs alone, and Play passes the filter on to it through
        // Only.
        if (wanted.Count == 0 && EveryPopup.Types.Any(t => Is(EveryPopupDemonstration.NameOf(t), only)))
            (popup, wanted) = (only!, [.. DemonstrationTests.All.Where(typeof(EveryPopupDemonstration).IsAssignableFrom)]);
        if (wanted.Count == 0)
        {
            Console.Error.WriteLine($"There is nothing called \"{only}\".");
            Console.Error.WriteLine($"Scenes: {string.Join(", ", DemonstrationTests.All.Select(NameOf))}");
            Console.Error.WriteLine(
                $"Popups: {string.Join(", ", EveryPopup.Types.Select(EveryPopupDemonstration.NameOf).Order(StringComparer.Ordinal))}"
            );
            // 2 tells a filter that matched nothing apart from 1, which stands for complaints.
            return 2;
        }
        foreach (var type in wanted)
        {
            string name = NameOf(type);
            var complaints = Play(type.Name, Path.Combine(folder, name), popup);
            foreach (string complaint in complaints)
                Console.Error.WriteLine($"{name}: {complaint}");
            if (complaints.Count > 0)
                failed++;
            else
                passed++;
        }
        DesktopWindow.Close();
        Console.WriteLine($"{passed} demonstrations drawn, {failed} with complaints");
        return failed == 0 ? 0 : 1;
    }

    private static string NameOf(Type demonstration) => demonstration.Name.Replace("Demonstration", "");

    /// <summary>
    /// A null filter becomes the empty string, which is part of every name, so without a filter
    /// everything runs.
    /// </summary>
    private static bool Is(string name, string? wanted) => name.Contains(wanted ?? "", StringComparison.OrdinalIgnoreCase);

    private static List<string> Play(string type, string file, string popup)
    {
        var complaints = new List<string>();
        using var run = new HeadlessHost { ExpectsErrors = true };
        try
        {
            ArtCatalogue.AddTo(run.Host, TestContent.Folder);
            var demonstration = DemonstrationTests.Make(type, run);
            if (demonstration is EveryPopupDemonstration popups)
                popups.Only = popup;
            using var window = DesktopWindow.Open(run.Host, type, hidden: true);
            if (demonstration.IsDrawnThroughout)
                run.Host.On(Phase.Draw, new EveryFrame(window, file, complaints).Draw);
            run.Host.Create(type, null, demonstration.Build);
            run.Step();
            Shown? before = null;
            int number = 0;
            void Take(Shot shot)
            {
                var picture = window.Picture();
                // The first of a pair is not saved by itself: it waits in before and is saved next
                // to the second, so a pair needs a shot ahead of it. The number rises only on
                // saving and therefore counts files, not shots.
                if (!shot.IsFirstOfPair)
                    (shot.IsPair ? before!.Picture.Beside(picture) : picture).Save($"{file}-{++number} {shot.Name}.png");
                var shown = new Shown(picture);
                // Facts are tested for the first of a pair, too. AddRange goes through them at
                // once, while before still holds the previous shot; it is null for the first one.
                complaints.AddRange(shot.Facts.Where(f => !f.Holds(shown, before)).Select(f => $"{shot.Name}: {f.Text} does not hold"));
                before = shown;
            }
            demonstration.Show = Take;
            try
            {
                foreach (var shot in demonstration.Walk())
                    Take(shot);
            }
            catch
            {
                // An assertion inside Walk ends up here. The last state is still drawn, then the
                // exception goes on to the outer catch and becomes a complaint.
                Take("broken off");
                throw;
            }
            finally
            {
                if (demonstration.Account.Count > 0)
                    File.WriteAllLines($"{file}.txt", demonstration.Account);
            }
        }
        catch (Exception e)
        {
            complaints.Add(e.ToString());
        }
        // The outer catch lets nothing through, so the host's errors are collected even after a
        // walk that broke off.
        complaints.AddRange(run.Errors);
        if (run.Host.Get<Refusals>().WasTold)
            complaints.Add(DemonstrationTests.Covered);
        return complaints;
    }
}
