/*
 * Plays one room in which a script moves the furniture, and hands out a picture at each stage.
 * Build only keeps the root. Walk is an iterator, so the room is loaded and time moves on only as
 * the shots are asked for in turn, with positions checked in between.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>What a script does to furniture. Whoever designs a movement writes it into the plan of the room and looks at it here.</summary>
public sealed class DecorationDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, TestContent.MovingRoom);
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(1);
        var crates = play.Location.LocationPresentationModel.GetLocationObjectByDecorationId(new TileId("crates"))!.Transform;
        yield return "before";
        Run.Tap(play.OnScreen(4, 2, .5f));
        // Stops while the slide is still going on: the crates are past 2 here and must rest at 3
        // after another second and a half.
        Run.RunUntil(() => crates.Position.X > 2);
        yield return new Shot("the crates slide").Differs();
        Run.Run(1.5);
        Assert.Equal(3, crates.Position.X, .01f);
        yield return new Shot("the bench turns").Differs();
        Run.Run(2);
        yield return new Shot("the bench is gone, the stool hops, and it is dusk").Differs();
        Run.Run(2);
        var stool = play.Location.LocationPresentationModel.GetLocationObjectByDecorationId(new TileId("stool"))!.Transform;
        Assert.Equal(new(2, 0, 3), stool.Position);
        yield return "at rest";
    }
}
