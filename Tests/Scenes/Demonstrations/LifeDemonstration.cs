using Quarrymoor.Engine;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The callbacks of a small tree as they came, beside the expected list.</summary>
public sealed class LifeDemonstration : Demonstration
{
    private static readonly string[] Expected = ["tower create", "lamp create", "tower enable", "lamp enable", "tower start", "lamp start", "tower update", "lamp update", "tower late", "lamp late"];
    private readonly List<string> _came = [];

    private sealed class Witness : Component
    {
        public List<string> Came = null!;
        protected override void OnCreate() => Came.Add($"{Object.Name} create");
        protected override void OnEnable() => Came.Add($"{Object.Name} enable");
        protected override void OnStart() => Came.Add($"{Object.Name} start");
        protected override void Update() => Came.Add($"{Object.Name} update");
        protected override void LateUpdate() => Came.Add($"{Object.Name} late");
    }

    protected internal override void Build(SceneObject root) => root.Add("tower", tower =>
    {
        tower.Add<Witness>(w => w.Came = _came);
        tower.Add("lamp").Add<Witness>(w => w.Came = _came);
    });

    protected internal override IEnumerable<Shot> Walk()
    {
        Assert.Equal(Expected, _came);
        yield return "after one frame";
    }
}
