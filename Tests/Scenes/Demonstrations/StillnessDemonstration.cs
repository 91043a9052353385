using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Scenes.Location;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>
/// While nothing happens, only what moves is drawn, and nobody sees it: not while somebody walks, a stone breaks, a lamp is lit, the view
/// moves, the window gets another shape, or the mist lifts.
/// </summary>
public sealed class StillnessDemonstration : Demonstration
{
    private SceneObject _root = null!;

    public override bool IsDrawnThroughout => true;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var yard = _root.Add("Yard");
        var play = new LocationPlay(yard, "gatehouseyard");
        Run.RunUntil(() => play.View.IsLocationInitialized());
        play.HearOut(Run);
        Run.Run(5); // doors and chests have come to rest, too
        yield return "nothing happens";
        var numbers = Host.Get<FrameNumbers>();
        Assert.True(numbers.Average(Measure.Triangles) <= numbers.Most(Measure.Triangles) / 2);

        Run.Tap(play.OnScreen("stone5x1", .6f));
        Run.RunUntil(() => play.Location.GetTileSessionData(new("stone5x1"))!.IsDestroyed, 5);
        Run.Run(3);
        yield return "a stone is gone";
        Mood.SetLamp(Host, 0, new(5, 1, 3), 4, new(1, .6f, .2f));
        Run.Run(1);
        yield return "a lamp is lit";
        Run.Tap(play.OnScreen("chesttower"));
        Run.Run(4);
        yield return "on the other side";
        Host.Get<Application>().Resize(new(720, 1280), false);
        Run.Run(1.5);
        yield return "in a tall window";
        Host.Get<Application>().Resize(Size, false);
        yard.DestroyNow();

        play = new(_root, "showsluice");
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(3);
        yield return "mist and water";
        Run.Tap(play.OnScreen(11, 2));
        Run.RunUntil(() => play.Location.GetTileSessionData(new("lever"))!.IsEnabled, 10);
        Run.Run(3);
        yield return "the mist has lifted";
    }
}
