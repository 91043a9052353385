using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Scenes.Location;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The first location, built from its rows and the state of a new player.</summary>
public sealed class GatehouseYardDemonstration : Demonstration
{
    private SceneObject _root = null!;
    private LocationPlay _play = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        _play = new(_root, "gatehouseyard");
        Run.RunUntil(() => _play.View.IsLocationInitialized());
        _play.View.Camera.FieldOfView = 20;
        (_play.View.Camera.Near, _play.View.Camera.Far) = (20, 80);
        _play.View.Camera.Transform.LocalEuler = new(52, 0, 0);
        _play.View.Camera.Transform.LocalPosition = new System.Numerics.Vector3(5.5f, 0, 6.55f) - _play.View.Camera.Transform.Forward * 42;
        Run.Run(.2);
        yield return "yard";
    }
}
