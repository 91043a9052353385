using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Location;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>The first two places from their ways in to their ends, by somebody who also taps walls and fog; with the moments between.</summary>
public sealed class CuriousPlayerDemonstration : Demonstration
{
    private Playing _play = null!;

    private LocationInitializerManagerBehaviour View => _play.Presentation.LocationInitializerManagerBehaviour!;

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var play = _play = new Playing(Run);
        play.Enter();
        Run.Run(1);
        Tap(3, 0, .42f, .2);
        yield return "a wall";
        Tap(18, 6, -2, .3);
        yield return new Shot("fog").Differs();
        Tap(4, 1, .5f, .45);
        yield return new Shot("a swing").Differs();
        Run.Run(.35);
        yield return "finds hop";
        Run.Run(.45);
        yield return "finds fly";
        Tap(3, 8, 0, .8);
        yield return "on the way";
        Until("stone7x2", 7, 2, t => t.IsDestroyed);
        Until("stone9x1", 9, 1, t => t.IsDestroyed);
        Until("chestsign", 9, 0, t => t.IsOpened);
        yield return "a chest";
        Until("lever", 10, 1, t => t.IsEnabled);
        Run.Run(2);
        yield return "the gate is open";
        _play.TakeRewards();
        Tap(5, 11, 0, 1);
        Run.RunUntil(() => View is { } v && v.IsLocationInitialized() && v.GetLocationId().Id == "heathersteps", 30);
        Run.Run(2.5);
        yield return "the steps";
        Until("stone10x1", 10, 1, t => t.IsDestroyed);
        Until("lowerlever", 11, 1, t => t.IsEnabled);
        Until("stone2x5", 2, 5, t => t.IsDestroyed);
        Go(5, 7);
        Until("turnlever", 4, 7, t => t.IsEnabled);
        yield return "locked in";
        Until("stone11x9", 11, 9, t => t.IsDestroyed);
        Until("chestkey", 11, 10, t => t.IsOpened);
        Go(5, 7);
        Until("turnlever", 4, 7, t => !t.IsEnabled);
        Go(3, 7);
        Until("turnlever", 4, 7, t => t.IsEnabled);
        Until("stone5x10", 5, 10, t => t.IsDestroyed);
        Until("gate", 5, 11, t => t.IsOpened);
        yield return "the last gate";
        _play.TakeRewards();
        Tap(5, 12, 0, .5);
        Run.RunUntil(play.Has<SignPopupBehaviour>, 10);
        Run.Run(.5);
        yield return "no farther yet";
        Run.Errors.Clear();                                            // what comes next was looked for, and is not written yet
    }

    private void Tap(int x, int z, float height, double wait)
    {
        bool isInside = View.Model!.PathfindingModel.IsPositionInsideBoundaries(x, z);
        var at = View.Camera.ToScreen(new(x, height + (isInside ? LocationModel.GridYToWorld(View.Model.PathfindingModel.GetGridHeight(x, z)) : 0), z));
        Run.Tap(new Vector2(at.X, at.Y));
        Run.Run(wait);
    }

    private void Go(int x, int z)
    {
        Tap(x, z, 0, 0);
        Run.RunUntil(() => Space.Cell(View.Player!.Transform.Position) == (x, z), 15);
        Run.Run(.4);
    }

    /// <summary>Taps once, and waits for what a person expects then.</summary>
    private void Until(string tile, int x, int z, Func<TileSessionData, bool> isDone)
    {
        _play.TakeRewards();
        var record = View.Model!.GetTileSessionData(new(tile))!;
        Tap(x, z, tile.StartsWith("stone", StringComparison.Ordinal) ? .7f : .3f, 0);
        Run.RunUntil(() => isDone(record), 15);
        Run.Run(1);
        Assert.True(View.IsLocationInitialized());
    }
}
