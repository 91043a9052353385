using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Scenes.Location;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The first location, built from its rows and the state of a new player, and played with taps.</summary>
public sealed class GatehouseYardDemonstration : Demonstration
{
    private SceneObject _root = null!;
    private LocationPlay _play = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        _play = new(_root, "gatehouseyard");
        Run.RunUntil(() => _play.View.IsLocationInitialized());
        _play.HearOut(Run);
        yield return "yard";
        var stone = _play.Location.GetTileSessionData(new("stone5x1"))!;
        Run.Tap(_play.OnScreen("stone5x1", .6f));
        Run.Run(.3);
        yield return new Shot("walking").Differs();
        Run.RunUntil(() => stone.IsDestroyed, 5);
        Run.RunUntil(() => !((Component)stone.ReferenceToTile!).Object.Active, 1);
        Run.Run(.05);
        yield return new Shot("dug").Differs();
        Run.Run(1.2);
        yield return new Shot("gone").Differs();
        Assert.False(((Component)stone.ReferenceToTile!).Object.Active);
        Run.Tap(_play.OnScreen("chesttower"));
        Run.Run(1);
        yield return new Shot("on the way").Differs();
    }
}

/// <summary>The second location in a tall window: what is near lies larger under the thumb, and the sides are fog.</summary>
public sealed class TallWindowDemonstration : Demonstration
{
    private SceneObject _root = null!;

    public override System.Numerics.Vector2 Size => new(720, 1280);

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, "heathersteps", entrance: "in");
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(2);
        yield return "steps";
    }
}

/// <summary>The second location from its way in.</summary>
public sealed class HeatherStepsDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, "heathersteps", entrance: "in");
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(2);
        yield return "steps";
    }
}

/// <summary>
/// What the light of each act can do, in a small place of its own: gold over heather, a hall in the mist that a lever lifts, embers.
/// </summary>
public class ShowPlacesDemonstration : Demonstration
{
    protected virtual string Language => "EN";
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (string place in new[] { "showheather", "showkilns", "showsluice" })
        {
            var here = _root.Add(place);
            var play = new LocationPlay(here, place);
            play.Context.SettingsManager.SetLanguage(Language, save: false);
            Run.RunUntil(() => play.View.IsLocationInitialized());
            Run.Run(3);
            yield return new Shot(place).Differs();
            if (place == "showsluice")
            {
                Run.Tap(play.OnScreen(11, 2));
                Run.RunUntil(() => play.Location.GetTileSessionData(new("lever"))!.IsEnabled, 10);
                Run.Run(.7);
                yield return new Shot("the mist lifts").Differs();
                Run.Run(1.5);
                yield return new Shot("the hall").Differs();
            }
            here.DestroyNow();
        }
    }
}

/// <summary>The same in a tall window and in German.</summary>
public sealed class TallShowPlacesDemonstration : ShowPlacesDemonstration
{
    protected override string Language => "DE";
    public override System.Numerics.Vector2 Size => new(720, 1280);
}
