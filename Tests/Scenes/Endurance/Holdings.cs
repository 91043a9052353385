using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Light;

namespace Quarrymoor.Scenes.Endurance;

/// <summary>What the game holds at a moment at which it stands still. Sizes are in MB.</summary>
internal sealed record Holdings(int Objects, int Listeners, int Drawn, int Lamps, int Textures, int Files, double Memory, double Process,
    double Saved)
{
    public static Holdings Of(Playing play)
    {
        for (int i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            play.Run.Step();                                     // only who draws may free what belonged to the finalized
        }
        var (host, saved) = (play.Host, new DirectoryInfo(play.Host.Get<Application>().DataFolder.Path));
        return new(host.Root.Descendants().Count(), play.Main.EventAggregator.CountHandlers(), host.Get<Renderers>().All.Count,
            host.Get<FakeLights>().All.Count, host.Get<Globals>().Textures.Count,
            OperatingSystem.IsLinux() ? Directory.GetFiles("/proc/self/fd").Length : 0,
            GC.GetTotalMemory(forceFullCollection: true) / 1e6, Environment.WorkingSet / 1e6,
            saved.EnumerateFiles("*", SearchOption.AllDirectories).Sum(static f => f.Length) / 1e6);
    }

    public override string ToString() =>
        $"{Objects} objects, {Listeners} listeners, {Drawn} drawn, {Lamps} lamps, {Textures} common textures, {Files} files open, "
        + $"{Memory:0.0} MB, {Process:0} MB with pictures and shaders, {Saved:0.0} MB saved";
}
