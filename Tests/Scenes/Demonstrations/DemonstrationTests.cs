using Quarrymoor.Art;
using Quarrymoor.Client.Errors;
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Evening;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Popups;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>
/// Walks every demonstration without a window: nothing may be logged as an error, the assertions in its steps hold, and whatever is written
/// in a popup can be read.
/// </summary>
public sealed class DemonstrationTests
{
    internal const string Covered = "What was made up is refused, and that covers the pictures: it wants Pretend()";

    public static IEnumerable<Type> All =>
        typeof(Demonstration)
            .Assembly.GetTypes()
            .Where(t => t.IsSubclassOf(typeof(Demonstration)) && !t.IsAbstract)
            .OrderBy(t => t.Name, StringComparer.Ordinal);

    /// <summary>The places of the game are long; they are played when their pictures are drawn.</summary>
    public static TheoryData<string> Names =>
        [
            .. All.Where(static t => !t.IsSubclassOf(typeof(PlaceDemonstration)) && !t.IsAssignableTo(typeof(EveningDemonstration)))
                .Select(t => t.Name),
        ];

    [Theory, MemberData(nameof(Names))]
    public void Plays(string name)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var demonstration = Make(name, run);
        run.Host.Create(name, null, demonstration.Build);
        run.Step();
        int shots = 0;
        foreach (var shot in demonstration.Walk())
        {
            shots++;
            foreach (
                var popup in run.Host.Root.AllBelow<PopupBehaviour>().Where(static p => p is { IsPlayingOpen: false, IsClosing: false })
            )
            foreach (string fault in Writing.FaultsBelow(popup.Object))
                run.Host.Log.Error($"{shot.Name}: {fault}");
        }
        Assert.True(shots > 0);
        Assert.False(run.Host.Get<Refusals>().WasTold, Covered);
    }

    internal static Demonstration Make(string name, HeadlessHost run)
    {
        var demonstration = (Demonstration)Activator.CreateInstance(All.First(t => t.Name == name))!;
        demonstration.Run = run;
        run.Host.Get<Application>().Resize(demonstration.Size, false);
        return demonstration;
    }
}
