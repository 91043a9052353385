/*
 * Tests the map from its opening to its camera: which islands and barriers are open, how islands
 * rise, what is sent to the backend, and what survives a restart. Some tests play the whole game
 * through Playing, and OpenMap and Records serve these. Others put a LocationPlay into a headless
 * host, and some of them build the map object by hand to control its quests and definitions. Time
 * passes only when a test runs the host, so the lengths of the runs decide which moment of an
 * animation is checked.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Map;
using Quarrymoor.World.Popups;
using Xunit;
using static Quarrymoor.Ui.Map.MapObjectBaseBehaviour;

namespace Quarrymoor.Scenes.Map;

public sealed class MapTests
{
    [Fact]
    public void AnIslandThatWasReachedThroughItsGateRisesOnceAndNotAgainAfterARestart()
    {
        var play = new Playing();
        play.Enter();
        play.Presentation.VisitLocation(new(TestContent.Moor));
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor
                && !play.Presentation.PopupManager.IsAnyVisibleInstance(),
            30
        );

        // OpenMap lets only .3 pass after loading, so the rise has begun but the island itself is
        // not shown yet.
        var steps = OpenMap(play);
        Assert.Equal((LockStatus.UnlockAnimation, false), (steps.GetLockStatus(), steps.UnlockedStateRoot.Active));
        play.Run.Run(4);
        Assert.Equal(
            (LockStatus.Unlocked, true, false),
            (steps.GetLockStatus(), steps.UnlockedStateRoot.Active, steps.LockedStateRoot.Active)
        );
        play.Run.Tap("Heather Steps");
        play.Run.Run(1.2);
        play.Run.Shown(LocalizationProvider.Translate("LOCATION_GO"));
        // Everything has to be with the backend before the records are noted, since the next game
        // is compared with them.
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        string ours = Records(play);

        using var next = play.Reopen();
        next.Enter();
        Assert.Equal(ours, Records(next));
        steps = OpenMap(next);
        Assert.True(steps.UnlockedStateRoot.Active);
        // The offset is zero soon after opening, so the island stands in its place and does not
        // rise a second time.
        Assert.Equal(Vector3.Zero, steps.UnlockedStateRoot.Transform.LocalPosition);
    }

    /// <summary>The cloud had parted already when the machine went out.</summary>
    [Fact]
    public void AnIslandWhoseRiseWasCutOffRisesAgainAndOnlyOnce()
    {
        using var play = new Playing();
        play.Enter();
        play.Presentation.VisitLocation(new(TestContent.Moor));
        play.Run.RunUntil(
            () =>
                play.Presentation.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor
                && !play.Presentation.PopupManager.IsAnyVisibleInstance(),
            30
        );
        // The visit itself is sent before the map opens, so the kill can only cut off what the map
        // does.
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        var steps = OpenMap(play);
        // Stops as soon as the island becomes visible, which is in the middle of its rise.
        play.Run.RunUntil(() => steps.UnlockedStateRoot.Active, 5);
        using var next = play.ReopenAfterAKill();
        next.Enter();
        steps = OpenMap(next);
        // Hidden again after the restart: the rise begins from the start, as the one before never
        // came to its end.
        Assert.False(steps.UnlockedStateRoot.Active);
        next.Run.Run(4);
        // The rise was completed this time. Leaving for the camp and coming back must show the
        // island at once.
        next.Presentation.LoadCamp();
        next.Run.Run(3);
        Assert.True(OpenMap(next).UnlockedStateRoot.Active);
    }

    /// <summary>A letter may tell about any island. The way there is asked for only when the backend would allow it.</summary>
    [Theory]
    [InlineData(2, ScreenEnum.InGame, "LOCATION_GO", "")]
    [InlineData(1, ScreenEnum.Map, "LOCATION_GO", "Location:Visit")]
    [InlineData(1, ScreenEnum.InGame, "SIGN_READ", "")]
    public void NobodyIsSentToAnIslandThatIsStillClosedOrToWhereTheyStand(int island, ScreenEnum from, string button, string sent)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // Hearing out the opening may send commands too, so the list is emptied and only what the
        // tap causes is compared.
        play.Sent.Clear();
        // The same island gets another button depending on the screen: on the map island 1 offers
        // the way there, while in the game, where the player already stands on it, there is only
        // something to read.
        play.Context.ScreenManager.ShowScreen(from);
        play.Context.PopupManager.Open(new IslandInfo(new(island)));
        run.Run(1);
        run.Tap(LocalizationProvider.Translate(button));
        run.Run(.5);
        Assert.Equal(sent, string.Concat(play.Sent));
    }

    /// <summary>Nobody has been there yet: the backend is told once, and asked whether that may be.</summary>
    [Fact]
    public void AnIslandWhoseQuestHasOpenedIsFoundOnTheMap()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        play.HearOut(run);
        // The location is taken away, so that only the map is left in the host.
        play.View.Object.Destroy();
        // Opens a fresh map, notes the ids of the visible islands and how often an unlock was
        // sent, and removes the map again.
        string Visit()
        {
            play.Sent.Clear();
            var map = run.Host.Create("Map");
            map.Add<MapPlace>();
            map.Add<MapManagerBehaviour>();
            run.Run(7);
            string open = string.Concat(
                play.Context.MapManager.GetMapObjects()
                    .OfType<MapLocationBehaviour>()
                    .Where(static l => l.UnlockedStateRoot.Active)
                    .Select(static l => l.Definition.Id.Id)
            );
            // a lesson finds the signs of these, and of no other
            Assert.Equal(
                open,
                string.Concat(
                    Enumerable
                        .Range(0, 4)
                        .Where(island =>
                            new ReferencableTutorialObject(InteractionFilterType.MapLocationMarker, $"{island}", new()).GetReferencedObject(
                                play.Context
                            ) != null
                        )
                )
            );
            // The step lets the destruction take effect before the next visit builds another map.
            map.Destroy();
            run.Step();
            return $"{open}, told {play.Sent.Count(static c => c == "MapIsland:Unlock")}";
        }

        // Island 1 is unlocked directly in the model, so the first visit has nothing to tell.
        play.Model.Process(new MapIslandUnlockInput(new(1)), GameModelContext.CommandProcessorType.Client);
        string before = Visit();
        play.Model.QuestsModel.CreateQuest(new(1), createFinished: true, addToModel: true);
        // The elements are evaluated from left to right. With quest 1 finished, the second visit
        // finds island 2 and tells it once, and the third still shows it but tells nothing.
        Assert.Equal(["1, told 0", "12, told 1", "12, told 0"], [before, Visit(), Visit()]);
    }

    /// <summary>
    /// Both conditions are needed: 19 fame fails even with the quest done, and 20 fame fails
    /// without it. Only 20 together with the quest starts the opening, and then one seen event is
    /// recorded.
    /// </summary>
    [Theory]
    [InlineData(19, true, "Locked", "")]
    [InlineData(20, false, "Locked", "")]
    [InlineData(20, true, "UnlockAnimation", "UiSeenEvent:Record")]
    public void ABarrierOpensOnceForGoodWordAndItsQuest(int fame, bool isQuestDone, string status, string sent)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(
            run.Host.Create("Game"),
            TestContent.Yard,
            materials: $$"""{"MaterialDefinitionId":3,"Amount":60},{"MaterialDefinitionId":5,"Amount":{{fame}}}"""
        );
        play.HearOut(run);
        play.View.Object.Destroy();
        if (isQuestDone)
            play.Model.QuestsModel.CreateQuest(new(5), createFinished: true, addToModel: true);
        var map = run.Host.Create("Map");
        map.Add<MapPlace>();
        map.Add<MapManagerBehaviour>();
        // Two steps are enough to set the status but not to finish the animation, so the first
        // check still meets UnlockAnimation.
        run.Step(2);
        var shield = play.Context.MapManager.GetMapObjects().OfType<MapActShieldBehaviour>().Single();
        Assert.Equal(status, $"{shield.GetLockStatus()}");
        run.Run(12);
        Assert.Equal(sent, string.Join(", ", play.Sent.Where(static c => c.StartsWith("UiSeen", StringComparison.Ordinal))));
        // An empty expectation means that nothing was sent, and then the barrier must still be
        // closed after the long run.
        Assert.Equal(sent == "" ? LockStatus.Locked : LockStatus.Unlocked, shield.GetLockStatus());
    }

    /// <summary>What is wrong with one island does not stop the others.</summary>
    [Fact]
    public void TheWayFollowsTheStoryWithABarrierBeforeEachAct()
    {
        // The two faulty islands below report errors, which this host has to tolerate so that they
        // can be counted at the end.
        using var run = new HeadlessHost { ExpectsErrors = true };
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Game"), TestContent.Yard);
        // The cast gives access to the list behind the definitions, so islands can be added to it
        // in place.
        var islands = (List<MapIslandDefinition>)play.Model.Definitions.GetMapIslandDefinitions();
        // This one refers to quest 50, the next to an asset called "nowhere". Both stand at the
        // front of the list, so the sound islands are handled in spite of them.
        islands.Insert(
            0,
            new()
            {
                IdRaw = 50,
                QuestIdRaw = 50,
                Asset = "steps",
                IsVisible = "1",
                Ordering = 1,
            }
        );
        islands.Insert(
            0,
            new()
            {
                IdRaw = 51,
                QuestIdRaw = 1,
                Asset = "nowhere",
                IsVisible = "1",
                Ordering = 2,
            }
        );
        // Islands of side quests take no step of their own on the way.
        foreach (int aside in new[] { 2, 3 })
            play.Model.Definitions.GetQuestDefinition(new(aside))!.TypeRaw = "side";
        var map = run.Host.Create("Map");
        map.Add<MapPlace>();
        map.Add<MapManagerBehaviour>(m => m.MapObjectMainOffsetX = 3);
        run.Run(.2);
        // With an offset of 3 the main way runs 0, 3, 6, then the barrier at 9 and the next act at
        // 12, and the camp lies one step before it at -3. The side islands stand between or beside
        // these, so steps is at 1 and two islands share 3.
        Assert.Equal(
            "Camp -3, gatehouse 0, steps 1, countinghouse 3, mirrors 3, lift 6, Act 2 9, sluice 12",
            string.Join(", ", play.Context.MapManager.GetMapObjects().Take(8).Select(static o => $"{o.Object.Name} {o.Spot.X}"))
        );
        // One error for each faulty island, and none for the others.
        Assert.Equal(2, run.Errors.Count);
    }

    [Fact]
    public void AStarThatWasDugForIsTakenOnce()
    {
        var play = new Playing();
        play.Enter();
        play.Run.Run(2);
        var view = play.Presentation.LocationInitializerManagerBehaviour!;
        foreach (string stone in new[] { "stone4x1", "stone5x1", "stone7x2", "stone9x2" })
        {
            // The record is fetched before the tap, so it can still be asked once the stone is
            // gone.
            var (at, record) = (view.Model!.GetPositionGrid(new TileId(stone)), view.Model.GetTileSessionData(new(stone))!);
            // The aim is .6 above the ground of the stone's grid height, projected to window
            // coordinates.
            var point = view.Camera.ToScreen(new(at.X, .6f + LocationModel.GridYToWorld(at.Y), at.Z));
            play.Run.Tap(new Vector2(point.X, point.Y));
            // The stones are dug one after the other: the next tap waits until this one is
            // destroyed.
            play.Run.RunUntil(() => record.IsDestroyed, 15);
        }
        play.Run.RunUntil(play.Has<LocationCompletionPopupBehaviour>);
        play.TakeRewards();
        Assert.Equal(2, play.Presentation.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME));
        play.Run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
        string ours = Records(play);

        using var next = play.Reopen();
        next.Enter();
        next.Run.Run(8);
        // The run before gives the popup time to appear again. It must not, and the records must
        // equal those from before the restart.
        Assert.Equal((ours, false), (Records(next), next.Has<LocationCompletionPopupBehaviour>()));
    }

    /// <summary>Won stars come with a picture of whoever won them, but only where that was; then the camera is put away.</summary>
    [Theory, InlineData(3, true), InlineData(6, false)]
    public void APictureIsTakenWhereAStarWasWon(int star, bool isThere)
    {
        using var play = new Playing().Pretend();
        play.Enter();
        play.Run.Run(1);
        // Counts the cameras that draw into a target of their own, which is how the one for the
        // picture shows up.
        int Cameras() => play.Host.Get<Cameras>().All.Count(static c => c.Target != null);
        int before = Cameras();
        var popup = play.Presentation.PopupManager.Open(new WonStars([new(star)]));
        play.Run.Run(.2);
        // Star 3 was won where the player stands, so there is a photograph and one camera more.
        // Star 6 belongs elsewhere, and the number stays as it was.
        Assert.Equal((isThere, isThere ? before + 1 : before), (popup.Object.GetBelow<Photograph>() != null, Cameras()));
        popup.OnClosePopup();
        play.Run.Run(1);
        Assert.Equal(before, Cameras());
    }

    /// <summary>Whoever has just turned a mirror is glass where it is, but not on the picture of their star.</summary>
    [Fact]
    public void NobodyIsGlassOnTheirPicture()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // The player starts with the tile g4x10 as the active one, which stands for having just
        // turned a mirror.
        var play = new LocationPlay(run.Host.Create("Test"), "mirrorrow", change: static l =>
            l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new("g4x10")
        );
        play.Model.MapModel.DiscoverIslandOf(new("mirrorrow"));
        run.RunUntil(() => play.View.IsLocationInitialized());
        bool IsGlass() => play.View.Player!.Object.AllBelow<MeshRenderer>().Exists(static r => r.Material.Shader == "thin");
        // The player must have been glass first, or the last check would hold without proving
        // anything.
        run.RunUntil(IsGlass, 3);
        play.Context.PopupManager.Open(new WonStars([new(12)]));
        run.Step(2);
        // Two steps after the popup opens are enough for the picture, so the glass has to be gone
        // by then.
        Assert.False(IsGlass());
    }

    /// <summary>Whoever presses and taps while an island rises leaves it as it should be.</summary>
    [Fact]
    public void AnIslandThatIsDisturbedWhileItMovesStandsStraightInTheEnd()
    {
        using var play = new Playing();
        play.Enter();
        OpenMap(play);
        play.Run.Run(2);
        var island = play.Presentation.MapManager.GetMapObject(new(1))!;
        // Every call is followed by only .9, so the next one can cut into a movement that is still
        // going on. Unlocking comes several times, also twice in a row.
        foreach (
            var move in new Action[]
            {
                island.Call_ShakeMe,
                island.Call_UnlockMe,
                island.Call_Leave,
                island.Call_UnlockMe,
                island.Call_UnlockMe,
                island.Call_Arrive,
                island.Call_UnlockMe,
            }
        )
        {
            move();
            play.Run.Run(.9);
        }
        play.Run.Run(5);
        // After a long rest nothing may be left of the movements: the island can be shaken again,
        // and its offsets are back at zero.
        Assert.Equal(
            (true, 1, Vector3.Zero, Vector3.Zero),
            (
                island.CanShakeMe,
                island.FloatTransform.RandomTransportMultiply,
                island.ShakeParams.Computed_RotationOffset,
                island.FloatTransform.InitialLocalPosition
            )
        );
        // The locked form is hidden, and the open one stands unmoved and in full size.
        Assert.Equal(
            (true, false, Vector3.Zero, Vector3.One),
            (
                island.UnlockedStateRoot.Active,
                island.LockedStateRoot.Active,
                island.UnlockedStateRoot.Transform.LocalPosition,
                island.UnlockedStateRoot.Transform.LocalScale
            )
        );
    }

    /// <summary>Twice in a row, on the way elsewhere, while an island rises or the camera glides: the last way leads.</summary>
    [Fact]
    public void TheMapIsOpenedAndLeftAtAnyMoment()
    {
        using var play = new Playing();
        play.Enter();
        var (there, run) = (play.Presentation, play.Run);
        there.VisitLocation(new(TestContent.Moor));
        // Long enough for the visit to begin, but not to end, so the call for the map meets a
        // journey in progress.
        run.Run(.1);
        there.LoadMap(); // on the way already
        run.RunUntil(
            () =>
                there.LocationInitializerManagerBehaviour is { } view
                && view.IsLocationInitialized()
                && view.GetLocationId().Id == TestContent.Moor
                && !there.PopupManager.IsAnyVisibleInstance(),
            30
        );
        // The map is left at once, while the island may still be rising, and when all has come to
        // rest.
        foreach (double at in new[] { 0, 1.3, 5 })
        {
            // Both calls are doubled on purpose: the second meets a change of scene that has only
            // just been asked for.
            there.LoadMap();
            there.LoadMap();
            run.RunUntil(() => there.MapManager.ActiveBehaviour?.Alive() == true && !play.Has<LoadingPopupBehaviour>(), 30);
            run.Run(at);
            there.VisitLastLocation();
            there.VisitLastLocation();
            run.RunUntil(() => play.Stands && !play.Has<LoadingPopupBehaviour>(), 30);
            run.Run(1);
        }
        // After three rounds no sign of the map may be left behind, and the interface of the game
        // must be visible again.
        Assert.Equal((true, 0), (there.IngameManager.IsUIVisible(), there.MarkerManager.GetMarkers<MapLocationMarkerBehaviour>().Count));
        Assert.Equal(TestContent.Moor, there.LocationInitializerManagerBehaviour!.GetLocationId().Id);
        run.RunUntil(() => play.Main.ThornBackend.IsEverythingSent);
    }

    /// <summary>
    /// Opens the map and returns island 2, a moment after the loading popup has gone. The check for
    /// a living behaviour matters when a map was open before, as a destroyed one may still be
    /// referred to.
    /// </summary>
    private static MapLocationBehaviour OpenMap(Playing play)
    {
        play.Presentation.LoadMap();
        play.Run.RunUntil(() => play.Presentation.MapManager.ActiveBehaviour?.Alive() == true && !play.Has<LoadingPopupBehaviour>(), 30);
        play.Run.Run(.3);
        return play.Presentation.MapManager.GetMapObject(new(2))!;
    }

    /// <summary>
    /// Writes the data of the islands as one JSON string, so that two games can be compared as a
    /// whole.
    /// </summary>
    private static string Records(Playing play) =>
        Json.Write(play.Presentation.GameModelContext.MapModelReadOnly.GetMapIslandsReadOnlyDatas().Cast<MapIslandData>());

    /// <summary>
    /// Whoever opens the map at the beginning of the story sees the whole camp, also in a window that is less wide, or was turned.
    /// </summary>
    [Theory, InlineData(1280, 720, false), InlineData(1280, 800, false), InlineData(1024, 768, false), InlineData(1280, 720, true)]
    public void TheMapBeginsWithTheCamp(int width, int height, bool wasTall)
    {
        using var play = new Playing();
        play.Enter();
        // For the turned window the map is opened while it is still tall and stays open during the
        // change. Otherwise the size is set first and the map opens in it.
        if (wasTall)
        {
            play.Host.Get<Application>().Resize(new(720, 1280), false);
            OpenMap(play);
            play.Run.Run(1);
        }
        play.Host.Get<Application>().Resize(new(width, height), false);
        if (wasTall)
            play.Run.Run(1);
        else
            OpenMap(play);
        // The left edge of the camp is taken as 1.6 before the leftmost camera position. It must
        // be at least 20 pixels inside the window and in its left half, so at most at 640 for a
        // width of 1280.
        float edge = play.Presentation.MapManager.ActiveBehaviour!.MapCamera.CameraMinPositionX - 1.6f;
        Assert.InRange(play.Host.Get<Cameras>().Main!.ToScreen(new(edge, 0, 0)).X, 20, width / 2);
    }

    /// <summary>A sheet moves its island out of the way, at the beginning of the story even past the end of the map.</summary>
    [Theory, InlineData(720, 1280), InlineData(1280, 720)]
    public void TheMapComesBackWhenASheetIsClosed(int width, int height)
    {
        using var play = new Playing();
        play.Enter();
        play.Host.Get<Application>().Resize(new(width, height), false);
        OpenMap(play);
        play.Run.Run(4);
        var (popups, camera) = (play.Presentation.PopupManager, play.Presentation.MapManager.ActiveBehaviour!.MapCamera);
        var place = camera.Object.Get<IMapPlace>()!;
        foreach (double open in new[] { .3, 2 }) // also while the map still makes room
        {
            // Taken anew in each round, so the second also starts from where the first has left
            // the map.
            float before = place.LooksAt;
            popups.Open(new IslandInfo(new(1)));
            play.Run.Run(open);
            // The view has to have moved while the sheet is open, or its return would prove
            // nothing.
            Assert.NotEqual(before, place.LooksAt);
            popups.Close<LocationPopupBehaviour>();
            play.Run.Run(3);
            Assert.Equal(camera.CameraPositionX, place.LooksAt, .01f); // within the map: from here a finger drags on
        }
    }

    [Fact]
    public void AFingerDragsTheMapUpToTheFirstClosedAct()
    {
        using var play = new Playing();
        play.Enter();
        OpenMap(play);
        play.Run.Run(4);
        var map = play.Presentation.MapManager;
        var (camera, shield) = (map.ActiveBehaviour!.MapCamera, map.GetMapObjects().OfType<MapActShieldBehaviour>().Single());
        // Drags sideways around the middle of a window 1280 wide: 900 runs from 190 to 1090. A
        // positive way pulls the map to the right and so moves the camera to the left.
        void Drag(float by) => play.Run.Drag(new(640 - by / 2, 90), new(640 + by / 2, 90), 20);

        Drag(900);
        float least = camera.CameraPositionX;
        // A second drag the same way changes nothing, so the first had already reached the end of
        // the map.
        Drag(900);
        Assert.Equal(least, camera.CameraPositionX);
        Drag(-300);
        // 300 pixels move the camera by about 3, which makes 100 pixels to one unit of the map.
        Assert.Equal(least + 3, camera.CameraPositionX, .2f);
        for (int i = 0; i < 3; i++)
            Drag(-1000);
        // The three drags together would lead about 30 further, but the camera stops exactly at
        // the barrier.
        Assert.Equal(shield.Spot.X, camera.CameraPositionX);

        // Aims .8 above the foot of the barrier, so that the tap meets its body.
        var at = play.Host.Get<Cameras>().Main!.ToScreen(shield.Transform.Position + new Vector3(0, .8f, 0));
        play.Run.Tap(new Vector2(at.X, at.Y));
        play.Run.Run(.5);
        Assert.True(play.Has<QuestActLockedPopupBehaviour>());
    }

    /// <summary>Its fire invites long before anybody may go there.</summary>
    [Fact]
    public void TheCampSaysWhatItWaitsFor()
    {
        using var play = new Playing();
        play.Enter();
        OpenMap(play);
        play.Run.Run(4);
        // Pulls the map 900 to the right, so the camp at its beginning is in view before it is
        // tapped.
        play.Run.Drag(new(340, 90), new(1240, 90), 20);
        play.Run.Run(1);
        var camp = play.Presentation.MapManager.GetMapObjects().OfType<MapCampBehaviour>().Single();
        var at = play.Host.Get<Cameras>().Main!.ToScreen(camp.Transform.Position + new Vector3(0, .5f, 0));
        play.Run.Tap(new Vector2(at.X, at.Y));
        play.Run.Run(.5);
        string quest = LocalizationProvider.Translate("QUEST_2");
        // The name of the quest is put into the sentence, so the check covers which quest the camp
        // waits for and not just that it waits.
        play.Run.Shown(LocalizationProvider.Translate("WAITS_FOR_QUEST", quest));
    }
}
