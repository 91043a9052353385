/*
 * Builds whole locations in a headless host and checks what a player would see and hit there:
 * broken rows, gates, taps, earlier changes, the light, the camera and an idle scene. A test takes
 * a host and a root object from Stage and hands the root to a LocationPlay, which loads the rules
 * and adds the view. The view needs several frames to build, so the test steps the host until
 * IsLocationInitialized holds before it looks at the result. Changes passed as a delegate run
 * before the view exists, so the view has to show them from the state alone.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Light;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Location;

public sealed class LocationBuildTests
{
    /// <summary>
    /// The caller owns the returned host and disposes it. Tests that provoke errors on purpose pass
    /// expectsErrors and can then look for the messages in run.Errors.
    /// </summary>
    private static (HeadlessHost Run, SceneObject Root) Stage(bool expectsErrors = false)
    {
        var run = new HeadlessHost { ExpectsErrors = expectsErrors };
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        return (run, run.Host.Create("Test"));
    }

    /// <summary>
    /// Fills in a plain row on cell 3, 3 at scale one, so that a test has to spoil just the one
    /// field it is about.
    /// </summary>
    private static LocationAssetDefinition Row(string id, int asset = 11) =>
        new()
        {
            IdRaw = id,
            AssetThemeId = 1,
            AssetDefId = asset,
            x = 3,
            z = 3,
            ScaleX = 1,
            ScaleY = 1,
            ScaleZ = 1,
        };

    [Fact]
    public void BrokenRowsAreNamedAndTheLocationBeginsWithoutThem()
    {
        var (run, root) = Stage(expectsErrors: true);
        using var _ = run;
        // The delegate runs after the definitions are set up and before the view is added, so the
        // view meets these rows as if they had come from the database.
        var play = new LocationPlay(root, TestContent.Yard, location =>
            location
                .LocationDefinitions!.GetLocationAssetDefinitions()
                .AddRange([
                    Row("nobody drew it", 9999),
                    Row("unreadable").With(r => r.CustomColliderRaw = "{"),
                    Row("hangs on nothing").With(r => r.ParentGroupIdRaw = "nothing"),
                    Row("part of minus one").With(r => r.HiddenPartsRaw = """{"Parts":[-1,99]}"""),
                    Row("a valve that nobody sees").With(r => r.TileIdRaw = "valve"),
                ])
        );
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        // The cast and the null-forgiving operator make an asset that was dropped altogether fail
        // the test as soon as it is used.
        LocationObjectBaseBehaviour Thing(string id) =>
            (LocationObjectBaseBehaviour)play.Location.LocationPresentationModel.GetLocationObjectByAssetId(new(id))!;
        // Faults end differently. Asset 9999 still gets an object, with a placeholder in it; the
        // collider text that breaks off after its first brace has to be named in the errors; the
        // row with an unknown parent hangs on the common holder.
        Assert.NotNull(Thing("nobody drew it").Object.Find("Placeholder"));
        Assert.Contains(run.Errors, e => e.Contains("unreadable", StringComparison.Ordinal));
        Assert.Equal(play.View.AssetsHolder, Thing("hangs on nothing").Object.Parent);
        // The rest of the yard must not suffer from its bad neighbours: each destroyable tile of
        // the definitions still has its tile object.
        Assert.All(
            play.Location.LocationDefinitions!.GetLocationTileDefinitions().Where(t => t.TileType == TileTypeEnum.DestroyableTile),
            t => Assert.NotNull(play.Tile(t.IdRaw))
        );
    }

    /// <summary>The next place is not written yet: its gate says so, and nobody waits for a journey that does not come.</summary>
    [Fact]
    public void AWayToNowhereSaysSo()
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Moor, location =>
        {
            // Opening the gate and teleporting the player beforehand leaves a single tap for the
            // test itself.
            location.ProcessDoorSwitchCommand(GameModelContext.CommandProcessorType.Client, new("gate"));
            location.ProcessMoveToPositionCommand(
                GameModelContext.CommandProcessorType.Client,
                new(2, 0, 1),
                new("player"),
                teleport: true
            );
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        run.Run(1);
        run.Tap(play.OnScreen("out"));
        run.RunUntil(() => play.Context.PopupManager.IsVisible<SignPopupBehaviour>(), 5);
        // The sign has come up in place of a journey, so the current location is unchanged and no
        // loading popup is showing.
        Assert.Equal(TestContent.Moor, play.Model.GetCurrentLocation()!.LocationDefinitionId.Id);
        Assert.False(play.Context.PopupManager.IsVisible<LoadingPopupBehaviour>());
    }

    /// <summary>Whether the finger meets the ground under the arch or what hangs above it.</summary>
    [Theory, InlineData(0), InlineData(.5f), InlineData(1)]
    public void ATapOnAnOpenGateGoesThroughIt(float height)
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Yard, location =>
        {
            location.ProcessDoorSwitchCommand(GameModelContext.CommandProcessorType.Client, new("gate"));
            location.ProcessMoveToPositionCommand(
                GameModelContext.CommandProcessorType.Client,
                new(5, 2, 9),
                new("player"),
                teleport: true
            );
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        // Waits for the greeting and closes it, so that no popup is open when the gate is tapped.
        play.HearOut(run);
        // The height is added to the tile's own world height: 0 aims at its foot, 1 at one unit
        // above it.
        run.Tap(play.OnScreen("gate", height));
        // LocationPlay notes the names of commands in Sent, so going through the gate shows there
        // without any backend.
        run.RunUntil(() => play.Sent.Contains("Location:UseEntrance"), 15);
    }

    /// <summary>
    /// A light that never reports that it is ready, for testing how long the location waits.
    /// </summary>
    private sealed class SilentLight : UnlitController
    {
        /// <summary>
        /// Ignores the camera and the bounds and adds only the light system with its presets read.
        /// </summary>
        protected override UnlitLightSystem Surround(Camera camera, Vector2 low, Vector2 high) =>
            Object.Add<UnlitLightSystem>(s => s.PresetManager.Read(Host));

        /// <summary>
        /// Passes an empty callback on in place of the caller's, so whoever waits for
        /// callbackOnUnlitReady is not told.
        /// </summary>
        public override void Init(Camera camera, Vector2 low, Vector2 high, Action callbackOnUnlitReady) =>
            base.Init(camera, low, high, static () => { });
    }

    [Fact]
    public void NobodyIsWaitedForWithoutEnd()
    {
        var (run, root) = Stage(expectsErrors: true);
        using var _ = run;
        // Has to be registered before LocationPlay adds the view, which takes its light from this
        // entry.
        run.Host.Get<Assets>().Add(new Template<SilentLight>("places/light", o => o.Add<SilentLight>()));
        var play = new LocationPlay(root, TestContent.Yard);
        // Brackets the moment of giving up: at 25 the location still waits, and within 10 more, by
        // 35 at the latest, it has begun without the light.
        run.Run(25);
        Assert.False(play.View.IsLocationInitialized());
        run.RunUntil(() => play.View.IsLocationInitialized(), 10);
        Assert.Contains(run.Errors, e => e.Contains("begins without its light", StringComparison.Ordinal));
    }

    [Fact]
    public void WhatWasDoneBeforeIsSeen()
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Yard, location =>
        {
            // The flags are set directly in the session data, with no command and no view to watch
            // them change. The tiles stone4x1 and chestpocket are left alone to compare with.
            location.GetTileSessionData(new("stone5x1"))!.IsDestroyed = true;
            location.GetTileSessionData(new("chestsign"))!.IsOpened = true;
            location.GetTileSessionData(new("lever"))!.IsEnabled = true;
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        var (chest, other) = ((LocationTileBaseBehaviour)play.Tile("chestsign"), (LocationTileBaseBehaviour)play.Tile("chestpocket"));
        Assert.False(((Component)play.Tile("stone5x1")).Object.Active);
        Assert.True(((Component)play.Tile("stone4x1")).Object.Active);
        Assert.True(chest.GetAssetAnimationBase()!.IsOpen);
        Assert.False(chest.IsReactingToPlayerInput());
        // Measures how far the moving part is turned from its unrotated pose: a closed chest stays
        // near 0, an opened one reaches 90 to 120, and a switched lever 60 to 80.
        static float Lid(LocationTileBaseBehaviour tile) =>
            Space.Angle(tile.Object.Find("Part")!.Transform.LocalRotation, Quaternion.Identity);
        Assert.InRange(Lid(chest), 90, 120);
        Assert.InRange(Lid(other), 0, 1);
        Assert.InRange(Lid((LocationTileBaseBehaviour)play.Tile("lever")), 60, 80);
    }

    [Fact]
    public void LostDefinitionsAreAskedForAgain()
    {
        var (run, root) = Stage(expectsErrors: true);
        using var _ = run;
        // Without definitions the view has to call LoadDefinitions. The first call fails and
        // brings up the error popup, the tap on its button asks again, and the second call
        // delivers, hence two downloads.
        var play = new LocationPlay(root, TestContent.Yard, hasDefinitions: false);
        run.RunUntil(() => play.Context.PopupManager.IsVisible<LocationErrorPopupBehaviour>(), 5);
        run.Run(.5);
        run.Tap(LocalizationProvider.Translate("GUI004"));
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        Assert.Equal(2, play.Downloads);
    }

    [Theory, InlineData(0), InlineData(90), InlineData(180), InlineData(250)]
    public void ATapHitsTheCellThatIsSeenThere(float heading)
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Yard);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.View.LocationCamera.Heading = heading;
        // The screen points below must be taken with the new heading, so the host is stepped
        // first.
        run.Step(2);
        var hits = new List<RayHit>();
        foreach (var (x, z) in new[] { (5, 4), (3, 2), (6, 8), (9, 8) })
        {
            // Aims at the real surface of the cell. On a slanted view, a point at height zero
            // under a raised cell would appear somewhere else on the screen.
            float height = LocationModel.GridYToWorld(play.Location.PathfindingModel.GetGridHeight(x, z));
            var (from, direction) = play.View.Camera.Ray(play.OnScreen(x, z, height));
            run.Host.Get<Colliders>().Ray(from, direction, hits);
            // One matching hit is enough, since the ray may pass through other things too. It must
            // lie in the cell and belong to the tile named after it, such as g5x4 for cell 5, 4.
            Assert.Contains(hits, h =>
                Space.Cell(h.Point) == (x, z)
                && h.Collider.Object.GetAbove<LocationTileBaseBehaviour>() is { } tile
                && tile.GetTileId().Id == $"g{x}x{z}"
            );
        }
    }

    [Theory, InlineData(1280, 720), InlineData(1920, 1080), InlineData(540, 1100), InlineData(2500, 1000)]
    public void TheWholeYardIsSeenInEveryWindowAndFillsIt(int width, int height)
    {
        var (run, root) = Stage();
        using var _ = run;
        // The window gets its size before the location is built, so the camera has to frame the
        // yard for that shape from the start.
        run.Host.Get<Application>().Resize(new(width, height), fullScreen: false);
        var play = new LocationPlay(root, TestContent.Yard);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        var (left, right) = (play.OnScreen(0, 3), play.OnScreen(11, 3));
        Assert.InRange(left.X, 0, width);
        Assert.InRange(right.X, 0, width);
        // The shorter side sets the measure: in a window of 540 by 1100 the yard must span more
        // than 324 pixels, in one of 1920 by 1080 more than 648.
        Assert.True(right.X - left.X > .6f * Math.Min(width, height));
    }

    [Fact]
    public void TheCameraCanBeMovedALittleGivesWayAtTheBorderAndSpringsBack()
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Yard);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.HearOut(run);
        run.Run(1);
        // Taken after the greeting is over and a further second has passed, so that a later
        // difference comes from the drag.
        var (rest, sent) = (play.View.LocationCamera.Position, play.Sent.Count);
        run.Devices.Position = new(500, 300);
        run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        run.Step();
        // Twenty steps of 15 pixels drag the pointer 300 pixels to the right, which moves the
        // camera to the left.
        for (int i = 0; i < 20; i++)
        {
            run.Devices.Position += new Vector2(15, 0);
            run.Step();
        }
        // While the button is held the camera may go past its border, here by more than 0.3. After
        // the release it settles at the border itself, 2 units from rest.
        Assert.True(play.View.LocationCamera.Position.X < rest.X - 2.3f);
        run.Devices.Hold(Engine.Input.PointerButton.Left, false);
        run.Run(2);
        Assert.Equal(rest.X - 2, play.View.LocationCamera.Position.X, .02f);
        Assert.Equal(sent, play.Sent.Count); // it was no tap
    }

    [Fact]
    public void ALocationAppearsOverSeveralFramesAndAQuietOneTakesNothingFromTheHeap()
    {
        var (run, root) = Stage();
        using var _ = run;
        var play = new LocationPlay(root, TestContent.Moor);
        int frames = 0;
        while (!play.View.IsLocationInitialized() && frames++ < 1000)
            run.Step();
        // At least 2 proves that the work is spread over frames. If the location never begins, the
        // last check of the loop still raises the counter to 1001, which falls outside the range.
        Assert.InRange(frames, 2, 1000);
        run.Run(12); // everybody has looked around once
        // Zero leaves no allowance: anything in the idle scene that allocates during the measured
        // frames breaks this.
        Assert.Equal(0, run.BytesOf(20, rounds: 60));
    }
}

internal static class Changing
{
    /// <summary>
    /// Changes the object in place and returns the same one, so a row can be altered inside a
    /// collection expression. With a struct the delegate would change only a copy.
    /// </summary>
    public static T With<T>(this T thing, Action<T> change)
    {
        change(thing);
        return thing;
    }
}
