/*
 * Plays the opening of the game in whole sessions: digging, leaving, getting lost, quitting in the
 * middle of a speech and coming back. Arrive brings a session to a given place and returns its
 * view; Use taps one tile there and waits for its record to change. Reopen starts a further
 * session from what the one before has left, so what a test finds after it has been remembered and
 * not just kept on the screen.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>The first locations as a new player taps through them, with the real backend behind them.</summary>
public sealed class FirstPlayTests
{
    /// <summary>
    /// While places change there may be no view, one that is not ready, or still the view of the
    /// place before; so the wait asks for all three, the id last. The view is read again after the
    /// extra time rather than taken from the wait.
    /// </summary>
    private static LocationInitializerManagerBehaviour Arrive(Playing play, string location)
    {
        play.Enter();
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == location,
            20
        );
        play.Run.Run(1.5);
        return play.Presentation.LocationInitializerManagerBehaviour!;
    }

    /// <summary>
    /// The record is fetched before the tap, and isDone looks at that same object, so a tap that
    /// leads out of the place can still be waited for. The point lies .3 above the ground of the
    /// cell, whose height comes from the grid; a flat guess would miss on raised ground.
    /// </summary>
    private static TileSessionData Use(Playing play, int x, int z, string tile, Func<TileSessionData, bool> isDone)
    {
        play.TakeRewards();
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var record = view.Model!.GetTileSessionData(new(tile))!;
        var at = view.Camera.ToScreen(new(x, LocationModel.GridYToWorld(view.Model.PathfindingModel.GetGridHeight(x, z)) + .3f, z));
        play.Run.Tap(new System.Numerics.Vector2(at.X, at.Y));
        play.Run.RunUntil(() => isDone(record), 15);
        play.Run.Run(1);
        return record;
    }

    [Fact]
    public void TheFirstPlaceIsDugOpenedLeftAndRemembered()
    {
        using var play = new Playing();
        Arrive(play, TestContent.Yard);
        int energy = play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);
        Use(play, 5, 1, "stone5x1", t => t.IsDestroyed);
        Use(play, 7, 2, "stone7x2", t => t.IsDestroyed);
        // Two stones have cost 4 together. The third is dug only after this check and is not in
        // the sum.
        Assert.Equal(energy - 4, play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY));
        Use(play, 9, 1, "stone9x1", t => t.IsDestroyed);
        Use(play, 9, 0, "chestsign", t => t.IsOpened);

        using var again = play.Reopen();
        var view = Arrive(again, TestContent.Yard);
        // The view must agree with the record: the dug stone is not merely marked as destroyed,
        // its object is switched off as well.
        Assert.False(((Component)view.Model!.GetTileSessionData(new("stone5x1"))!.ReferenceToTile!).Object.Active);
        Assert.True(view.Model.GetTileSessionData(new("chestsign"))!.IsOpened);
        // This is the cell of the third stone, where the player stood to open the chest at (9, 0).
        Assert.Equal((9, 1), Space.Cell(view.Player!.Transform.Position));
        Use(again, 10, 1, "lever", t => t.IsEnabled);
        // Nobody taps the gate. The lever opens it, and that takes a while, so it is waited for
        // before the way out is used.
        again.Run.RunUntil(() => view.Model.GetTileSessionData(new("gate"))!.IsOpened, 5);
        // The way out has no state to wait for, so the condition holds at once and Arrive does the
        // waiting.
        Use(again, 5, 11, "out", _ => true);
        var steps = Arrive(again, TestContent.Moor);
        again.Run.RunUntil(() => Space.Cell(steps.Player!.Transform.Position) == (4, 1), 5);
    }

    [Fact]
    public void APlaceThatComesAfterAllIsNotLost()
    {
        using var play = new Playing();
        Arrive(play, TestContent.Yard);
        // The loss is announced first and the visit succeeds afterwards; by the time the place
        // stands, the error must not be up.
        play.Presentation.ShowLocationLost(static () => { });
        play.Presentation.VisitLocation(new(TestContent.Moor));
        Arrive(play, TestContent.Moor);
        Assert.False(play.Has<LocationErrorPopupBehaviour>());
    }

    [Fact]
    public void AWayIntoNowhereEndsInTheCampAndIsForgotten()
    {
        using var play = new Playing();
        Arrive(play, TestContent.Yard);
        play.Presentation.VisitLocation(new("nowhere"));
        play.Run.RunUntil(play.Has<LocationErrorPopupBehaviour>, 40);
        play.Run.Run(.5);
        play.Run.Tap(LocalizationProvider.Translate("LOCATION_BACK"));
        play.Run.RunUntil(() =>
            play.Presentation.ScreenManager.ActiveScreen == ScreenEnum.Camp && !play.Presentation.PopupManager.IsAnyVisibleInstance()
        );
        // Had the unknown place been kept as the current one, the new session would not come to
        // the yard.
        using var again = play.Reopen();
        Arrive(again, TestContent.Yard);
    }

    [Fact]
    public void WhoQuitsInTheMiddleOfAWordHearsTheRest()
    {
        using var play = new Playing();
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        play.Run.Run(.5);
        play.AgreeAndSkipTheStory();
        play.Run.RunUntil(play.Has<SpeechPopupBehaviour>, 60);
        play.Run.Run(1);
        // One step on and no further: the session ends with the speech begun but not agreed to.
        play.Presentation.PopupManager.GetVisibleInstances().OfType<SpeechPopupBehaviour>().Single().OnNextButtonClicked();
        play.Run.Run(.5);

        using var again = play.Reopen();
        again.Run.RunUntil(again.Has<SpeechPopupBehaviour>, 60);
        again.Run.Run(2);
        Assert.NotNull(again.Run.Shown(LocalizationProvider.Translate("YARD_MAUD_1")));
        // Only this ends the speech for good, which the third session checks.
        again.Presentation.PopupManager.GetVisibleInstances().OfType<SpeechPopupBehaviour>().Single().OnOkButtonClicked();
        again.Run.Run(1);

        using var once = again.Reopen();
        // The place has to stand before anybody looks for the speech; earlier its absence would
        // prove nothing.
        once.Run.RunUntil(() => once.Stands && once.Presentation.LocationInitializerManagerBehaviour!.IsLocationInitialized(), 60);
        once.Run.Run(2);
        Assert.False(once.Has<SpeechPopupBehaviour>());
    }

    /// <summary>The yard has never been played, so its gate is shut: whoever comes from the steps is behind it at once.</summary>
    [Fact]
    public void NobodyWalksInThroughAShutGate()
    {
        using var play = new Playing(content: GamePlace.Folder("heathersteps"));
        play.Run.RunUntil(play.Has<IntroPopupBehaviour>, 60);
        play.Run.Run(.5);
        play.AgreeAndSkipTheStory();
        var steps = Arrive(play, "heathersteps");
        var door = steps.Model!.GetPositionGrid(new TileId("in"));
        Use(play, door.X, door.Z, "in", static _ => true);
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == "gatehouseyard",
            20
        );
        // Looks at each of 120 frames, since a player who came in on the far side and then walked
        // through the gate would look right at the end.
        for (int i = 0; i < 120; i++)
        {
            Assert.Equal((5, 9), Space.Cell(play.Presentation.LocationInitializerManagerBehaviour!.Player!.Transform.Position));
            play.Run.Step();
        }
    }
}
