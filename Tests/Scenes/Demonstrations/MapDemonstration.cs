using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The map of the moor: islands rise out of their clouds as they are found.</summary>
public sealed class MapDemonstration : Demonstration
{
    private MapPlace _map = null!;

    protected internal override void Build(SceneObject root) => _map = root.Add<MapPlace>();

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Run(.2);
        _map["steps"].HasPlayer = true;
        var drawn = Host.Get<Renderers>().All;
        Assert.InRange(drawn.Sum(r => r.Mesh!.Triangles.Length / 3), 8_000, 45_000);
        Assert.InRange(drawn.Count, 15, 80);
        yield return "new";
        foreach (string asset in new[] { "gatehouse", "steps" }) _map[asset].Known = true;
        Run.Run(2);
        yield return new Shot("three known").Differs();
        foreach (string asset in new[] { "countinghouse", "mirrors", "lift", "sluice" }) _map[asset].Known = true;
        Run.Run(2);
        yield return new Shot("all known").Differs();
        _map.Surroundings.Aim(13, 40, new(4.5f, .3f, 2.6f));
        Run.Run(.1);
        yield return new Shot("left").Differs();
        _map.Surroundings.Aim(13, 40, new(10.6f, .3f, 2.6f));
        Run.Run(.1);
        yield return new Shot("right").Differs();
        Host.Get<Application>().Resize(new(720, 1280), false);
        Run.Run(.1);
        yield return "tall";
    }
}
