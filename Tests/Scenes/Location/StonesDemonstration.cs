/*
 * Plays two short scenes by taps and hands out a picture at each point worth seeing. Build only
 * keeps the root, so it has to be called before Walk is run through. Walk is an iterator: it
 * stands still at each yield until the next picture is asked for, and the game moves only by the
 * Run calls in between.
 */
using Quarrymoor.Engine;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Demonstrations;

namespace Quarrymoor.Scenes.Location;

/// <summary>A stone is held, pushed, and another one turned.</summary>
public sealed class StonesDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, TestContent.StoneRoom);
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(1);
        yield return "a room with stones";
        // Set before the stone is taken, so the next pictures show it from above.
        play.Context.SettingsManager.SetCameraTiltOnDrag(true);
        Run.Tap(play.OnScreen(2, 3, .6f));
        Run.Run(3);
        yield return new Shot("held").Differs();
        Run.Tap(play.OnScreen(2, 4));
        // Shorter than the push takes, to catch the stone on its way.
        Run.Run(.7);
        yield return new Shot("pushed").Differs();
        // Long enough for the view to come down again after the stone was let go.
        Run.Run(5);
        Run.Tap(play.OnScreen(4, 1, .4f));
        Run.Run(3);
        yield return new Shot("held to be turned").Differs();
    }
}

/// <summary>Two lights: one is turned into its lamp, the other loses its glass.</summary>
public sealed class LightDemonstration : Demonstration
{
    private SceneObject _root = null!;

    protected internal override void Build(SceneObject root) => _root = root;

    protected internal override IEnumerable<Shot> Walk()
    {
        var play = new LocationPlay(_root, TestContent.LightRoom);
        Run.RunUntil(() => play.View.IsLocationInitialized());
        Run.Run(1);
        yield return "light";
        Run.Tap(play.OnScreen(5, 2, .5f));
        // A picture in the middle of the turn; the 4 that follow let it end and the light arrive.
        Run.Run(.9);
        yield return new Shot("the mirror turns").Differs();
        Run.Run(4);
        yield return new Shot("both lamps burn").Differs();
        // Takes the glass out of the red light's column; the next tap gives it a cell in column 4.
        Run.Tap(play.OnScreen(2, 3, .5f));
        Run.Run(3);
        Run.Tap(play.OnScreen(4, 3));
        Run.Run(4);
        yield return new Shot("the glass is elsewhere").Differs();
        Run.Tap(play.OnScreen(6, 1, .5f));
        Run.Run(3);
        yield return new Shot("a lock").Differs();
    }
}
