/*
 * Plays a whole place in a real game and yields a shot for each moment that its tour reports. Walk
 * starts the game, gets past the intro, lets a Tour component do the steps and then checks how the
 * place ended. The sealed classes only supply the content folder and whether solving it leads
 * elsewhere.
 */
using Quarrymoor.Engine;
using Quarrymoor.Game;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Scenes.Location;

/// <summary>A place of the game as a new player solves it: each step that is written down for it is tapped, up to the way out.</summary>
/// <param name="leads">whether that ends in another place</param>
public abstract class PlaceDemonstration(string place, bool leads = true) : Demonstration
{
    /// <summary>
    /// Nothing is built here because Walk creates its own game.
    /// </summary>
    protected internal override void Build(SceneObject root) { }

    /// <summary>
    /// Being an iterator, it does its work only while the shots are being read, and the game is
    /// disposed when the reading ends.
    /// </summary>
    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run, content: GamePlace.Folder(place));
        Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        Run.Run(.5);
        game.AgreeAndSkipTheStory();
        Run.RunUntil(() => game.Stands, 60);
        // The tour's callbacks cannot yield for this method, so they leave their moments in a
        // queue that is emptied after each step.
        var moments = new Queue<string>();
        bool isOver = false;
        Host.Create("Tour").Add<Tour>(t => (t.Show, t.Over, t.BeginsInPlace) = (moments.Enqueue, () => isOver = true, true));
        while (!isOver)
        {
            Run.Step();
            // The queue is drained before isOver is looked at again, so moments from the last step
            // are still shown.
            while (moments.TryDequeue(out string? moment))
                yield return moment;
        }
        // A place that leads on is done when the current location id differs from place; a missing
        // manager ends the wait too. Otherwise the tile "secondchest" must be open.
        if (leads)
            Run.RunUntil(() => game.Presentation.LocationInitializerManagerBehaviour?.GetLocationId().Id != place, 20);
        else if (
            game.Presentation.LocationInitializerManagerBehaviour!.Model!.GetTileSessionData(new("secondchest")) is { IsOpened: false }
        )
            Host.Log.Error($"The last chest of {place} is still closed.");
    }
}

public sealed class PlaceGatehouseYardDemonstration() : PlaceDemonstration("gatehouseyard");

public sealed class PlaceHeatherStepsDemonstration() : PlaceDemonstration("heathersteps");

public sealed class PlaceCountingHouseDemonstration() : PlaceDemonstration("countinghouse");

public sealed class PlaceMirrorRowDemonstration() : PlaceDemonstration("mirrorrow");

public sealed class PlaceOldLiftDemonstration() : PlaceDemonstration("oldlift");

public sealed class PlaceSluiceCourtDemonstration() : PlaceDemonstration("sluicecourt");

public sealed class PlaceBarrowLaneDemonstration() : PlaceDemonstration("barrowlane");

public sealed class PlaceDimStairDemonstration() : PlaceDemonstration("dimstair");

public sealed class PlaceFilterHallDemonstration() : PlaceDemonstration("filterhall");

/// <summary>
/// There is no next place to wait for, so the last chest decides.
/// </summary>
public sealed class PlacePumpDemonstration() : PlaceDemonstration("pump", leads: false);

public sealed class PuzzleCellarKeyDemonstration() : PlaceDemonstration("cellarkey", leads: false);

public sealed class PuzzleOddBlockDemonstration() : PlaceDemonstration("oddblock", leads: false);

public sealed class PuzzleOneWayOutDemonstration() : PlaceDemonstration("onewayout", leads: false);

public sealed class PuzzleTinBoxDemonstration() : PlaceDemonstration("tinbox", leads: false);

public sealed class PuzzleTwoMirrorsDemonstration() : PlaceDemonstration("twomirrors", leads: false);
