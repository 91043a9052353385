/*
 * Plays the first two places up to the arrival in the third and yields named shots on the way.
 * Walk is an iterator, so the game goes on only when the next shot is asked for, and the order of
 * its steps is the way through each place. Until taps a thing until its session data shows the
 * wanted result, and Go taps a cell until the player stands on it. Both rely on TapUntil, which
 * clears rewards away, while Tap touches once and waits a fixed time.
 */
using System.Numerics;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Location;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// The first two places from their ways in to their ends, by somebody who also taps walls and fog; with the moments between.
/// </summary>
public sealed class CuriousPlayerDemonstration : Demonstration
{
    /// <summary>
    /// Set when Walk begins and disposed when it ends; View and the helpers can be used only in
    /// between.
    /// </summary>
    private Playing _play = null!;

    private LocationInitializerManagerBehaviour View => _play.Presentation.LocationInitializerManagerBehaviour!;

    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var play = _play = new Playing(Run, content: ContentSources.Built);
        play.Enter();
        Run.Run(1);
        Tap("b3x0", .42f, .2);
        yield return "a wall";
        Run.Tap(OnScreen(18, -2, 6));
        Run.Run(.3);
        yield return new Shot("fog").Differs();
        Tap("stone4x1", .5f, .45);
        yield return new Shot("a swing").Differs();
        Run.Run(.35);
        yield return "finds hop";
        Run.Run(.45);
        yield return "finds fly";
        Tap("g3x8", 0, .8);
        yield return "on the way";
        Until("stone7x2", t => t.IsDestroyed);
        Until("stone9x1", t => t.IsDestroyed);
        Until("chestsign", t => t.IsOpened);
        yield return "a chest";
        Until("lever", t => t.IsEnabled);
        Run.Run(2);
        yield return "the gate is open";
        _play.TakeRewards();
        Tap("out", 0, 1);
        // The id must be asked for as well: right after the tap the old place still stands and is
        // initialized. Between the two View is null in spite of its type, hence the pattern.
        Run.RunUntil(() => View is { } v && v.IsLocationInitialized() && v.GetLocationId().Id == "heathersteps", 30);
        Run.Run(2.5);
        yield return "the steps";
        Until("stone10x1", t => t.IsDestroyed);
        Until("lowerlever", t => t.IsEnabled);
        Until("stone2x5", t => t.IsDestroyed);
        Go("g5x7");
        Until("turnlever", t => t.IsEnabled);
        yield return "locked in";
        Until("stone11x9", t => t.IsDestroyed);
        Until("chestkey", t => t.IsOpened);
        Go("g5x7");
        Until("turnlever", t => !t.IsEnabled);
        Go("g3x7");
        Until("turnlever", t => t.IsEnabled);
        Until("stone5x10", t => t.IsDestroyed);
        Until("gate", t => t.IsOpened);
        yield return "the last gate";
        _play.TakeRewards();
        Tap("out", 0, .5);
        Run.RunUntil(() => View is { } v && v.IsLocationInitialized() && v.GetLocationId().Id == "countinghouse", 30);
        Run.Run(2.5);
        yield return "the counting house";
    }

    private Vector2 OnScreen(float x, float y, float z) => View.Camera.ToScreen(new(x, y, z)) is var at ? new(at.X, at.Y) : default;

    /// <param name="name">of a thing, or of the cell on which one stands: the map may grow</param>
    private void Tap(string name, float height, double wait)
    {
        // The height is counted from the ground of that cell, so the same value fits high and low
        // ones.
        var at = View.Model!.GetPositionGrid(new TileId(name));
        Run.Tap(OnScreen(at.X, height + LocationModel.GridYToWorld(at.Y), at.Z));
        Run.Run(wait);
    }

    private void Go(string cell)
    {
        var to = View.Model!.GetPositionGrid(new TileId(cell));
        bool IsThere() => Space.Cell(View.Player!.Transform.Position) == (to.X, to.Z);
        TapUntil(IsThere, cell, 0);
        Run.Run(.4);
    }

    /// <summary>Once is enough, unless a reward opens just when the finger comes down.</summary>
    private void TapUntil(Func<bool> isDone, string name, float height)
    {
        // Rewards are taken before each look at isDone, and so before each tap, which they would
        // otherwise catch. A reward also ends the waiting early; if the goal is not reached by
        // then, the loop taps again.
        for (_play.TakeRewards(); !isDone(); _play.TakeRewards())
        {
            Tap(name, height, 0);
            Run.RunUntil(() => isDone() || _play.HasReward, 15);
        }
    }

    /// <summary>Taps once, and waits for what a person expects then.</summary>
    private void Until(string tile, Func<TileSessionData, bool> isDone)
    {
        // Fetched once and asked again after every tap, so isDone sees what the game writes into
        // this same record.
        var record = View.Model!.GetTileSessionData(new(tile))!;
        TapUntil(() => isDone(record), tile, tile.StartsWith("stone", StringComparison.Ordinal) ? .7f : .3f);
        Run.Run(1);
        Assert.True(View.IsLocationInitialized());
    }
}
