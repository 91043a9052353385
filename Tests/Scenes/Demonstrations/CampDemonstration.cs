using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The camp around its cold lamp tower, from afar and from close by.</summary>
public sealed class CampDemonstration : Demonstration
{
    private CampPlace _camp = null!;

    protected internal override void Build(SceneObject root) => _camp = root.Add<CampPlace>();

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Run(.3);
        var drawn = Host.Get<Quarrymoor.Engine.Rendering.Renderers>().All;
        Console.WriteLine($"{drawn.Count} {drawn.Sum(r => r.Mesh!.Triangles.Length / 3)}");
        foreach (var g in drawn.GroupBy(r => r.Object.Name).OrderByDescending(g => g.Sum(r => r.Mesh!.Triangles.Length)).Take(14)) Console.WriteLine($"{g.Key} {g.Count()} {g.Sum(r => r.Mesh!.Triangles.Length / 3)}");
        yield return "camp";
        _camp.Surroundings.Aim(17, 36, new(4, .9f, 9));
        Run.Run(.1);
        yield return new Shot("left").Differs();
        _camp.Surroundings.Aim(17, 36, new(13, .9f, 9));
        Run.Run(.1);
        yield return new Shot("right").Differs();
        _camp.Surroundings.Aim(17, 42, new(8.5f, .6f, 3.2f));
        Run.Run(.1);
        yield return new Shot("front").Differs();
    }
}
