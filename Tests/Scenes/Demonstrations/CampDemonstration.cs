/*
 * Shows the camp from several sides, first with three houses waiting, then with five others, and
 * at last in a tall window. Build keeps the place in a field; Walk sets the houses' state, aims
 * the view and lets a moment pass before each picture. Early on it also holds the amount of
 * triangles and renderers within bounds.
 */
using Quarrymoor.Art.Models.Camp;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>The camp around its cold lamp tower, from afar and from close by.</summary>
public sealed class CampDemonstration : Demonstration
{
    private CampPlace _camp = null!;

    protected internal override void Build(SceneObject root) => _camp = root.Add<CampPlace>();

    protected internal override IEnumerable<Shot> Walk()
    {
        Wait("kettlehouse", "wagon", "kiln");
        Run.Run(.3);
        var drawn = Host.Get<Renderers>().All;
        Assert.InRange(drawn.Sum(r => r.Mesh!.Triangles.Length / 3), 30_000, 45_000);
        Assert.InRange(drawn.Count, 30, 80);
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
        Wait("cabinet", "lanternring", "well", "woodpile", "board");
        foreach (string house in new[] { "kettlehouse", "cabinet", "board" })
            _camp[house].IsCovered = true;
        _camp.Surroundings.Aim(43, 50, new(8.4f, 0, 6.4f));
        Run.Run(.1);
        yield return new Shot("others wait").Differs();
        // Comes last, as the window stays tall. Differs is not asked here: it reads both pictures
        // at the same coordinates and needs equal sizes.
        Host.Get<Application>().Resize(new(720, 1280), false);
        Run.Run(.1);
        yield return "tall";
    }

    /// <summary>
    /// Replaces the whole set: houses not named stop waiting.
    /// </summary>
    private void Wait(params string[] houses)
    {
        foreach (string name in House.Names)
            _camp[name].Waits = houses.Contains(name);
    }
}
