/*
 * Takes a count of what a running game holds, from scene objects and listeners to memory and saved
 * files, and compares two such counts. A first snapshot serves as the yardstick: asked with a
 * later one, it yields a sentence for each figure that has grown past its allowance. Taking a
 * snapshot steps the game, so it belongs at a moment of rest.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Light;

namespace Quarrymoor.Scenes.Endurance;

/// <summary>What the game holds at a moment at which it stands still. Sizes are in MB.</summary>
internal sealed record Holdings(
    int Objects,
    int Listeners,
    int Drawn,
    int Lamps,
    int Textures,
    int Files,
    double Memory,
    double Process,
    double Saved
)
{
    public static Holdings Of(Playing play)
    {
        // Two rounds, because an object with a finalizer is only marked in the first collection
        // and its memory goes in a later one, after the step has freed what it left to the
        // renderer.
        for (int i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            play.Run.Step(); // only who draws may free what belonged to the finalized
        }
        var (host, saved) = (play.Host, new DirectoryInfo(play.Host.Get<Application>().DataFolder.Path));
        // The order must be that of the record's parameters: neighbouring ints could be swapped
        // without an error. Away from Linux the open files count as 0, which never exceeds the
        // allowance.
        return new(
            host.Root.Descendants().Count(),
            play.Main.EventAggregator.CountHandlers(),
            host.Get<Renderers>().All.Count,
            host.Get<FakeLights>().All.Count,
            host.Get<Globals>().Textures.Count,
            OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : 0,
            GC.GetTotalMemory(forceFullCollection: true) / 1e6,
            Environment.WorkingSet / 1e6,
            saved.EnumerateFiles("*", SearchOption.AllDirectories).Sum(static f => f.Length) / 1e6
        );
    }

    /// <param name="counts">how many times as many things there may be</param>
    public IEnumerable<string> GrownTo(Holdings now, double counts)
    {
        (string What, double Most, double Now)[] all =
        [
            ("objects", Objects * counts, now.Objects),
            ("listeners", Listeners * counts, now.Listeners),
            ("things drawn", Drawn * counts, now.Drawn),
            ("lamps", Lamps * counts, now.Lamps),
            ("common textures", Textures + (counts > 1 ? 2 : 0), now.Textures),
            ("open files", Files + 20, now.Files),
            ("MB", Memory * counts + 1.5, now.Memory),
            ("MB with pictures and shaders", Process * 1.5, now.Process),
            ("MB saved", Saved + 5, now.Saved), // a log of the database is 4 before it begins anew
        ];
        // Reaching the limit is still fine: 100 lamps with counts 1 allow 100, and 101 bring a
        // complaint. The query runs when it is enumerated, and yields nothing if all is well.
        return all.Where(static h => h.Now > h.Most)
            .Select(static h => $"There are {h.Now:0.#} {h.What}, at most {h.Most:0.#} were expected.");
    }

    public override string ToString() =>
        $"{Objects} objects, {Listeners} listeners, {Drawn} drawn, {Lamps} lamps, {Textures} common textures, {Files} files open, "
        + $"{Memory:0.0} MB, {Process:0} MB with pictures and shaders, {Saved:0.0} MB saved";
}
