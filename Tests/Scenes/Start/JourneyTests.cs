/*
 * Breaks off journeys, drags and stories at awkward moments and checks that the player can go on
 * afterwards. Some tests run the whole game through Playing and travel with Visit or
 * VisitLocation; others put a single place into a HeadlessHost through LocationPlay and destroy
 * its view to cut something short. Both move time by hand with Run, RunUntil and Step, so the
 * order of these calls decides at which moment an interruption falls.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Bag;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;
using Xunit;

namespace Quarrymoor.Scenes.Start;

/// <summary>Whatever a place has begun when the player leaves it, the next screen is whole.</summary>
public sealed class JourneyTests
{
    private const string Camp = "icons/camp",
        Map = "icons/map";
    /// <summary>
    /// Points in the world, turned into taps by the camera of the current place.
    /// </summary>
    private static readonly Vector3 Exit = new(4, 0, 0),
        Pell = new(2, .6f, 3);

    /// <summary>
    /// Waits until the place is ready and no popup covers it. The id is compared because the view
    /// of the place being left may still be there and initialized; the condition also guarantees
    /// that the returned view is not null.
    /// </summary>
    private static LocationInitializerManagerBehaviour Visit(Playing play, string place)
    {
        var game = play.Presentation;
        game.VisitLocation(new(place));
        play.Run.RunUntil(
            () =>
                game.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == place
                && !game.PopupManager.IsAnyVisibleInstance(),
            30
        );
        return game.LocationInitializerManagerBehaviour!;
    }

    /// <summary>Two taps in the real game: one on the world, a moment later one on a button.</summary>
    [Fact]
    public void TwoTapsLeaveNothingBehind()
    {
        using var play = new Playing();
        play.Enter();
        var (run, game) = (play.Run, play.Presentation);
        // The pattern always matches and only gives the result a name, so the default is never
        // used.
        void TapWorld(Vector3 at) =>
            run.Tap(game.LocationInitializerManagerBehaviour!.Camera.ToScreen(at) is var p ? new Vector2(p.X, p.Y) : default);
        // also through a curtain, in vain
        void TapButton(string icon) => run.Tap(((RectTransform)run.Shown(icon).Transform).Center);
        bool IsFree() => !game.PopupManager.IsAnyVisibleInstance();

        // Makes the camp and map buttons independent of the player's progress. The events tell
        // listeners that the conditions have changed, since setting a flag alone need not reach
        // them.
        game.UiLockManager.DEBUG_IS_ALL_UI_UNLOCKED = true;
        foreach (var kind in Enum.GetValues<UiLockConditionEnum>())
            game.EventAggregator.Trigger(new UiLockConditionChangedEvent(kind));

        // Starts from the moor, makes an optional first tap, waits, taps the button for camp or
        // map, and describes the state on arrival. The text holds locks, visibility and the number
        // of listeners, so a leftover of the first tap shows as a difference from a quiet journey.
        string Travel(Vector3? first, double pause, string then)
        {
            Visit(play, TestContent.Moor);
            if (first is { } at)
                TapWorld(at);
            run.Run(pause);
            TapButton(then);
            run.Run(1.5);
            // The first tap may have made Pell speak, and his popup would keep IsFree false.
            if (game.PopupManager.IsVisible<SpeechPopupBehaviour>())
                game.PopupManager.Close<SpeechPopupBehaviour>();
            var screen = then == Camp ? ScreenEnum.Camp : ScreenEnum.Map;
            // A tap on the exit may start a journey whose curtain swallows the button. Each round
            // waits for a free screen and taps again, but only while still in a place, so a change
            // that is already done is not disturbed.
            for (int again = 0; again < 20 && game.ScreenManager.ActiveScreen != screen; again++) // where the first tap was faster
            {
                run.RunUntil(IsFree, 20);
                if (game.ScreenManager.ActiveScreen == ScreenEnum.InGame)
                    TapButton(then);
                run.Run(.5);
            }
            run.RunUntil(IsFree, 20);
            run.Run(.5);
            Assert.Equal(screen, game.ScreenManager.ActiveScreen);
            // Two things can lock the player: the manager's own flag, and an active child below a
            // cinematics lock control.
            bool isLocked =
                game.IngameManager.IsLockUI
                || run.Host.Root.AllBelow<CinematicsLockControlBehaviour>().Exists(l => l.Object.Children.Any(c => c.Active));
            return $"locked {isLocked}, seen {game.IngameManager.IsUIVisible()}, {game.EventAggregator.CountHandlers()} listeners";
        }

        Visit(play, TestContent.Moor);
        TapWorld(Pell); // he answers when the bag is closed
        game.PopupManager.Open<BagPopupBehaviour>();
        // Three seconds give the speech time to push in; the assertion then proves that it waits
        // for the bag.
        run.Run(3);
        Assert.IsType<BagPopupBehaviour>(Assert.Single(game.PopupManager.GetVisibleInstances()));
        game.PopupManager.Close<BagPopupBehaviour>();
        run.RunUntil(game.PopupManager.IsVisible<SpeechPopupBehaviour>);
        game.PopupManager.Close<SpeechPopupBehaviour>();

        Travel(null, 0, Map); // a screen that nobody has seen does not listen yet
        // The yardstick is a journey without a first tap. Each target has its own, because the
        // compared text may differ between camp and map.
        var quiet = new Dictionary<string, string> { [Camp] = Travel(null, 0, Camp), [Map] = Travel(null, 0, Map) };
        // The tap and the pause stand on both sides of the comparison only so that a failure names
        // its case.
        foreach (
            var (first, pause, then) in new[]
            {
                (Exit, 0, Camp),
                (Exit, .1, Map),
                (Exit, .2, Camp),
                (Exit, .3, Map),
                (Pell, 0, Camp),
                (Pell, .1, Map),
            }
        )
            Assert.Equal((first, pause, quiet[then]), (first, pause, Travel(first, pause, then)));
    }

    /// <summary>Who holds a block looks where it can go, and the interface makes room: also that ends with the place.</summary>
    [Fact]
    public void ADragThatIsCutOffGivesTheInterfaceBack()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.StoneRoom);
        run.RunUntil(play.View.IsLocationInitialized, 5);
        run.Tap(play.OnScreen(2, 3, .4f));
        // Proves that the drag has really hidden the interface; otherwise the last assertion would
        // hold even if nothing had been picked up.
        run.RunUntil(() => !play.Context.IngameManager.IsUIVisible());
        play.View.Object.Destroy();
        run.Step();
        Assert.True(play.Context.IngameManager.IsUIVisible());
    }

    /// <summary>Who takes a step out of the gate walks away from the camera, and would be only a hat.</summary>
    [Fact]
    public void WhoeverComesInIsMetFaceToFace()
    {
        using var play = new Playing();
        play.Enter();
        var before = Visit(play, TestContent.HearingRoom);
        var gate = before.Camera.ToScreen(Exit); // it leads back into the room
        play.Run.Tap(new Vector2(gate.X, gate.Y));
        var popups = play.Presentation.PopupManager;
        // The gate leads back into the same room, so the id cannot tell arrival from departure. A
        // different view object can, once the curtain is gone.
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } v && v != before && !popups.IsVisible<LoadingPopupBehaviour>(),
            30
        );
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        var figure = view.Player!.Object.AllBelow<MeshRenderer>().First(static r => r.Parts != null).Transform;
        for (int i = 0; i < 15; i++)
        {
            // For unit vectors -1 means exactly opposite directions, and -.3 an angle of about 107
            // degrees, so the figure must look towards the camera. Fifteen checks at .1 second
            // cover the first second and a half.
            Assert.InRange(Vector3.Dot(figure.Forward, view.Camera.Transform.Forward), -1, -.3f);
            play.Run.Run(.1);
        }
    }

    /// <summary>A story on the screen takes back only what it took, and all of that when it is cut off.</summary>
    [Fact]
    public void AStoryNeverLeavesThePlayerLocked()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.StoneRoom);
        run.RunUntil(play.View.IsLocationInitialized, 5);
        var screen = play.Context.IngameManager;
        void Tell(LocationDecorationActionPayloadBase state) =>
            play.View.ActionParameters.Context.Camera.Show(play.Location, state, static () => { });
        // This lock belongs to somebody else. The story asks only for a hidden interface, so its
        // end must leave the lock in place.
        screen.LockUI(); // somebody is on their way into the place
        Tell(new ActionPayloadCinematicStart { HideUI = true });
        Tell(new ActionPayloadCinematicEnd());
        Assert.True(screen.IsLockUI);
        screen.UnlockUI(forceReset: false);
        // This story takes all three: controls, interface and one count of stripes. It gets no end
        // of its own; destroying the view has to give everything back.
        Tell(new ActionPayloadCinematicStart { ControlsLocked = true, CinematicStrips = true });
        Assert.Equal((true, false, 1), (screen.IsLockUI, screen.IsUIVisible(), screen.GetCinematicsUIStripesCount()));
        play.View.Object.Destroy();
        run.Step();
        Assert.Equal((false, true, 0), (screen.IsLockUI, screen.IsUIVisible(), screen.GetCinematicsUIStripesCount()));
    }

    [Fact]
    public void AJourneyThatBeginsWhileTheCurtainLiftsIsCovered()
    {
        using var play = new Playing();
        play.Enter();
        var (run, game) = (play.Run, play.Presentation);
        bool IsCovered() => play.Has<LoadingPopupBehaviour>();
        game.VisitLocation(new(TestContent.Moor));
        run.RunUntil(IsCovered);
        run.RunUntil(() => !IsCovered(), 20);
        // The moment in question: the curtain no longer counts as covering, yet the popup manager
        // still holds it as visible. The second journey has to begin right here.
        Assert.True(game.PopupManager.IsVisible<LoadingPopupBehaviour>());
        game.VisitLocation(new(TestContent.Yard));
        // Checked before each step rather than at the end, so that even one uncovered step fails.
        // The id may still be null while the new view is being set up.
        while (
            game.LocationInitializerManagerBehaviour is not { } view
            || view.GetLocationId()?.Id != TestContent.Yard
            || !view.IsLocationInitialized()
        )
        {
            Assert.True(IsCovered());
            run.Host.Continuations.Await();
            run.Step();
        }
    }

    /// <summary>The place that the old game was on its way to never comes.</summary>
    [Fact]
    public void ANewGameBeginsInTheMiddleOfAJourney()
    {
        using var play = new Playing(); // a logged error fails it
        play.Enter();
        // The restart waits until the old game has nothing left to send.
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        var (before, scenes) = (play.Application, play.Host.Get<SceneList>());
        before.Restart();
        play.Run.RunUntil(() => scenes.IsLoaded(Game.GameScenes.GameRestarter));
        // Loads the old journey's scene only once the restarter is loaded, so it arrives between
        // the two games.
        play.Host.Continuations.Post(_ => scenes.Load(SceneLoader.SceneName.LocationScene), null);
        // The holder may still show the old application, so only a different instance counts as
        // the new game.
        play.Run.RunUntil(() => play.Host.Get<ApplicationHolder>().Application is { } now && now != before, 30);
        play.Enter();
    }

    /// <summary>What was fetched for the next place lies on the disk, and disks fail.</summary>
    [Fact]
    public void ADamagedFileIsFetchedAnew()
    {
        using var play = new Playing();
        play.Enter();
        string file = Path.Combine(play.Host.Get<Application>().DataFolder.Path, "cache", $"location-{TestContent.Moor}.sqlite");
        // The game fetches this file without a visit. Damaging it before it exists would be undone
        // by the fetch, so the test waits for it first.
        play.Run.RunUntil(() => File.Exists(file));
        File.WriteAllText(file, "no database at all");
        play.Presentation.VisitLocation(new(TestContent.Moor));
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor,
            20
        );
    }
}
