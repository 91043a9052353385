/*
 * Taps on stones, mirrors, ground and prices in a location without a window, and checks who holds
 * what, where things stand and which commands were sent. Most tests use the stone room that the
 * constructor starts; those that need another place, window size or saved state start a host of
 * their own. Time passes only through Run, RunUntil and Step, so the waits belong to what is
 * tested: too short a wait sees a walk half done, too long a one misses a passing state.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Ui.Settings;
using Quarrymoor.World.Location.Tiles;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>What a tap on a stone that can be moved means, with free hands and with full ones.</summary>
public sealed class TapTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of data, so no test finds a stone
    /// where another left it.
    /// </summary>
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public TapTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.StoneRoom);
        // A tap needs the location's camera and tiles, so nothing is tapped before the location
        // says that it is initialised.
        _run.RunUntil(() => _play.View.IsLocationInitialized(), 5);
        _run.Run(1);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Null means free hands; many assertions rest on that.
    /// </summary>
    private LocationLockedDraggableData? Held => _play.View.Player!.LocationActorComponent.DraggableData;

    private (int, int) Where(string tile) => Space.Cell(((Component)_play.Tile(tile)).Transform.Position);

    private (int, int) At => Space.Cell(_play.View.Player!.Transform.Position);

    /// <summary>
    /// Forgets earlier commands first, so that Sent holds those of this tap alone, and then waits 3
    /// for walking, grabbing or pushing to end. Tests that look at a moment in between use _run.Tap
    /// instead. The fraction in z aims within a cell: 4.4 still means row 4.
    /// </summary>
    private void Tap(int x, float z, float height = 0)
    {
        _play.Sent.Clear();
        _run.Tap(_play.OnScreen(x, z, height));
        _run.Run(3);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AStoneIsHeldPushedAndLetGo(bool seenFromAbove)
    {
        _play.Context.SettingsManager.SetCameraTiltOnDrag(seenFromAbove);
        Tap(2, 3, .6f);
        // The player has walked to (2, 2), below the stone at (2, 3), and from there can push it
        // up the column.
        Assert.Equal(("moves", (2, 2)), (Held?.DraggedTileId.Id, At));
        Assert.Equal(["Location:MoveTo", "Location:GrabDraggable"], _play.Sent);
        // From above the tilt is over 80; the usual one is 52, as another test here shows.
        Assert.Equal(seenFromAbove, _play.View.LocationCamera.GetTilt() > 80);
        Tap(2, seenFromAbove ? 4 : 4.4f); // the stone hides the near part of the cell
        Assert.Null(Held);
        Assert.Equal(["Location:MoveDraggable", "Location:ReleaseDraggable"], _play.Sent);
        // Stone and player have each gone up one cell, and the push ended with a release: it takes
        // a new tap to hold the stone again.
        Assert.Equal(((2, 4), (2, 3)), (Where("moves"), At));
        Tap(1, 3); // free hands only walk
        Assert.Equal(((1, 3), (2, 4)), (At, Where("moves")));
        Assert.Equal(["Location:MoveTo"], _play.Sent);
    }

    /// <summary>Beside the stone, and behind the player where there is no room to pull it to.</summary>
    [Theory, InlineData(1, 3), InlineData(3, 3), InlineData(4, 4)]
    public void AnyOtherCellIsWalkedToWithFreeHands(int x, int z)
    {
        Tap(2, 3, .6f);
        Assert.Equal("moves", Held?.DraggedTileId.Id);
        Tap(x, z);
        // The stone is still at (2, 3): such a tap lets go of it and does not drag it along.
        Assert.Equal((null, (2, 3), (x, z)), (Held, Where("moves"), At));
    }

    /// <summary>A popup opens under the finger: the tap was meant for the ground.</summary>
    [Fact]
    public void WhatOpensLaterTakesNoTap()
    {
        // Press and release are made by hand, since the popup has to open between them.
        _run.Devices.Position = _play.OnScreen(1, 3);
        _run.Devices.Hold(PointerButton.Left, true);
        _run.Step(3);
        _play.Context.PopupManager.Open<SettingsPopupBehaviour>();
        _run.Run(.5);
        _run.Devices.Hold(PointerButton.Left, false);
        _run.Run(3);
        // The walk follows from where the press began, and the popup is still there, so the
        // release did not work on it either.
        Assert.Equal((1, 3), At);
        Assert.True(_play.Context.PopupManager.IsVisible<SettingsPopupBehaviour>());
    }

    /// <summary>There is time to take the next stone before the ground turns away.</summary>
    [Fact]
    public void TheViewFromAboveEndsThreeSecondsAfterAStoneWasLetGo()
    {
        float Tilt() => _play.View.LocationCamera.GetTilt();
        _play.Context.SettingsManager.SetCameraTiltOnDrag(true);
        Tap(2, 3, .6f);
        // Together with the 3 inside Tap this is far more than three seconds: while the stone is
        // held, the view does not come down.
        _run.Run(5);
        Assert.True(Tilt() > 80);
        // Not the helper Tap, whose wait of 3 would already pass the moment looked at next.
        _run.Tap(_play.OnScreen(1, 3)); // lets go of it
        _run.Run(2.8);
        Assert.Equal((null, true), (Held, Tilt() > 80));
        _run.Run(.8);
        // 2.8 and .8 make 3.6 since the tap: the camera is on its way down from above and has not
        // arrived. After one more second it rests at 52.
        Assert.InRange(Tilt(), 55, 83);
        _run.Run(1);
        Assert.Equal(52, Tilt(), .01f);
    }

    /// <summary>Across the hall it has a long way, and in a tall window there is little room beside it.</summary>
    [Theory, InlineData(1280, 720), InlineData(720, 1280)]
    public void AllCellsThatAThingCanGoToAreSeen(int width, int height)
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // The window gets its size before the location exists, so the camera starts with the right
        // proportions.
        run.Host.Get<Application>().Resize(new(width, height), false);
        // Puts the glass at (9, 14) and the player beside it at (10, 14) before the start, so one
        // tap is enough to hold it.
        var play = new LocationPlay(run.Host.Create("Test"), "filterhall", change: static l =>
        {
            l.GetTileSessionData(new("glass"))!.Position = new("g9x14");
            l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new("g10x14");
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        run.Run(2);
        play.Context.SettingsManager.SetCameraTiltOnDrag(true);
        var rig = play.View.LocationCamera;
        float before = rig.GetDistance();
        run.Tap(play.OnScreen(9, 14, .5f));
        run.Run(3);
        var held = play.View.Player!.LocationActorComponent.DraggableData!;
        // Guards the test itself: with only a few cells to push to, it would not show that the
        // camera makes room.
        Assert.True(held.PushPositions.Count > 7);
        // Taken once the camera has had time to settle; the same cell must be at exactly the same
        // point 5 later.
        var seen = play.OnScreen(9, 14);
        run.Run(5);
        Assert.Equal(seen, play.OnScreen(9, 14)); // nothing moves while they think
        GridPosition[] corners = [new(0, 0, 0), new(19, 0, 17)]; // all of the hall
        foreach (var cell in held.PushPositions.Concat(held.PullPositions).Concat(corners))
        {
            var at = play.OnScreen(cell.X, cell.Z);
            // A margin of 15 at each edge: in the 720 wide window x must lie between 15 and 705.
            Assert.True(at.X > 15 && at.X < width - 15 && at.Y > 15 && at.Y < height - 15, $"{cell} at {at}");
        }
        // Neither in the row nor in the column of (9, 14), so it is no push or pull: the glass is
        // let go, and the camera goes back to its old distance.
        run.Tap(play.OnScreen(7, 12));
        run.Run(4);
        Assert.Equal(before, rig.GetDistance(), .01f);
    }

    /// <summary>It has moved on when the player turns to it.</summary>
    [Fact]
    public void AStoneThatIsTappedOnItsWayIsTakenWhereItStops()
    {
        Tap(2, 3, .6f);
        // A pull: the player stands at (2, 2), between the stone and the tapped cell.
        _run.Tap(_play.OnScreen(2, 1));
        _run.Run(.1);
        // The stone must still be in its old cell, or the next tap would hit bare ground and the
        // test would show nothing.
        Assert.Equal((2, 3), Where("moves"));
        Tap(2, 3, .6f);
        Assert.Equal(("moves", (2, 1)), (Held?.DraggedTileId.Id, Where("moves")));
        // Column and row distance add up to 1, so the player stands right beside the stone; on
        // which side is left open.
        Assert.Equal(1, Math.Abs(At.Item1 - 2) + Math.Abs(At.Item2 - 1));
    }

    /// <summary>Whoever taps the foot of a stone on the other shore means the stone.</summary>
    [Fact]
    public void WaterIsTouchedOnItsSurfaceOnly()
    {
        var assets = _run.Host.Get<Assets>();
        var pond = assets.Make<Land>("galleries/land", _run.Host.Create("Pond"));
        assets.Make<GroundCell>("galleries/Floor/water", pond.Object);
        // Far from the stone room, so that nothing of it lies in the way of the two rays.
        var middle = pond.Transform.Position = new(50, 0, 50);
        _run.Step();
        var colliders = _run.Host.Get<Colliders>();
        // Level, .1 above the surface and right through the pond: a collider that stood up over
        // the water would be hit here.
        Assert.Null(colliders.Nearest(middle + new Vector3(0, .1f, -2), Vector3.UnitZ, ~0));
        // Straight down from 2 above, the ray must meet the surface at height 0.
        Assert.Equal(0, colliders.Nearest(middle + new Vector3(0, 2, 0), -Vector3.UnitY, ~0)!.Value.Point.Y, .001f);
    }

    /// <summary>Behind its upper half lies the ground of another cell, or a wall.</summary>
    [Fact]
    public void ThePriceOverAStoneMeansTheStone()
    {
        var (price, camera) = (((Component)_play.Tile("moves")).Object.AllBelow<WorldText>().First(), _play.View.Camera);
        // Goes up along the camera's own up, not the world's, so the point lies higher on the
        // screen however the camera is tilted.
        var upper = camera.ToScreen(price.Transform.Position + camera.Transform.Up * price.Size * .6f);
        _run.Tap(new Vector2(upper.X, upper.Y));
        _run.Run(3);
        Assert.Equal("moves", Held?.DraggedTileId.Id);
    }

    [Fact]
    public void ThePriceMeansItsStoneAlsoBeforeABuriedOne()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.HearOut(run);
        // These two are dug first, and the 8 give the player time for both.
        run.Tap(play.OnScreen("stone4x1", .5f));
        run.Tap(play.OnScreen("stone7x2", .5f));
        run.Run(8);
        ((LocationTileBreakableBehaviour)play.Tile("stone9x2")).IsInReach = false;
        // The price belongs to stone9x1, while the stone in the next row has just been put out of
        // reach. A tap that went through to that one would leave stone9x1 whole.
        var (price, camera) = (((Component)play.Tile("stone9x1")).Object.AllBelow<WorldText>().First(), play.View.Camera);
        var upper = camera.ToScreen(price.Transform.Position + camera.Transform.Up * price.Size * .6f);
        run.Tap(new Vector2(upper.X, upper.Y));
        run.Run(6);
        Assert.True(play.Location.GetTileSessionData(new("stone9x1"))!.IsDestroyed);
    }

    [Fact]
    public void WhoIsInAHurryTapsAheadOfTheSurveyor()
    {
        _run.Tap(_play.OnScreen(2, 3, .6f));
        // Sent at once, without a wait, this tap must be kept until the stone is held; the result
        // is the same as with two patient taps.
        _run.Tap(_play.OnScreen(2, 4.4f)); // before the stone is in their hands
        _run.Run(3);
        Assert.Equal(((2, 4), (2, 3)), (Where("moves"), At));
    }

    [Fact]
    public void WhatLiesBehindAStoneWaitsUntilItIsDug()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.Yard);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        play.HearOut(run);
        var player = play.View.Player!.Transform;
        var start = Space.Cell(player.Position);
        // The way to the lever is still blocked, and no digging has been asked for.
        run.Tap(play.OnScreen("lever", .3f));
        run.Run(4);
        Assert.Equal(start, Space.Cell(player.Position)); // nothing is under way that could open a way
        // Three stones and then the lever, one tap after the other: now the lever's tap has to
        // wait for the digging instead of being dropped.
        run.Tap(play.OnScreen("stone4x1", .5f));
        run.Tap(play.OnScreen("stone7x2", .5f));
        run.Tap(play.OnScreen("stone9x2", .5f));
        run.Tap(play.OnScreen("lever", .3f));
        run.RunUntil(() => play.Location.GetTileSessionData(new("gate"))!.IsOpened, 20);
        Assert.True(play.Location.GetTileSessionData(new("gate"))!.IsOpened);
    }

    [Fact]
    public void WhatOnlyTurnsTurnsWithOneTapWhatAlsoMovesIsHeldFirst()
    {
        // Read from the session data, not from what is seen, so it is the stored side that is
        // checked.
        string Side(string tile) => _play.Location.GetTileSessionData(new(tile))!.GetRotationSide().ToString();
        Tap(1, 1, .4f);
        // One tap does it all for a mirror that cannot be moved: walk, grab, turn and release.
        Assert.Equal(["Location:MoveTo", "Location:GrabDraggable", "Location:RotateDraggable", "Location:ReleaseDraggable"], _play.Sent);
        Assert.Equal("right", Side("turns"));
        Tap(4, 1, .4f);
        Assert.Equal(("both", "front"), (Held?.DraggedTileId.Id, Side("both")));
        // The first tap on this one only took it. Two more turn it from front over right to back,
        // and as Sent is emptied for each tap, only the last turn is listed.
        Tap(4, 1, .4f);
        Tap(4, 1, .4f);
        Assert.Equal(["Location:RotateDraggable"], _play.Sent);
        Assert.Equal(("both", "back"), (Held?.DraggedTileId.Id, Side("both")));
        Tap(3, 3); // elsewhere: let go, and walk
        Assert.Equal((null, (3, 3)), (Held, At));
        Assert.Equal(["Location:ReleaseDraggable", "Location:MoveTo"], _play.Sent);
    }

    /// <summary>A hat would hide the mirror that they have just turned. Who goes on standing there is seen whole again.</summary>
    [Fact]
    public void WhoStandsBeforeAMirrorLetsItBeSeen()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.LightRoom);
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        // Takes the first renderer below the player that has parts and names its shader: thin when
        // seen through, lit when whole.
        string Look() => play.View.Player!.Object.AllBelow<MeshRenderer>().First(static r => r.Parts != null).Material.Shader;
        // The mirror is at (5, 2), so (5, 1) is right before it and (3, 1) is not. The third row
        // goes back, to show that it happens each time they arrive.
        foreach (var (x, look) in new[] { (5, "thin"), (3, "lit"), (5, "thin") })
        {
            run.Tap(play.OnScreen(x, 1));
            // Waits for the arrival itself, because the two looks, 1 and 5 after it, are counted
            // from there.
            run.RunUntil(() => Space.Cell(play.View.Player!.Transform.Position) == (x, 1), 4);
            run.Run(1);
            Assert.Equal(look, Look());
            run.Run(4);
            Assert.Equal(((x, 1), "lit"), (Space.Cell(play.View.Player!.Transform.Position), Look()));
        }
    }

    [Fact]
    public void WhoComesBackStillHoldsWhatTheyHeld()
    {
        using var run = new HeadlessHost();
        ArtCatalogue.AddTo(run.Host, TestContent.Folder);
        // The saved state says that the player holds the stone at (2, 3) and stands below it at
        // (2, 2), as after a grab.
        var play = new LocationPlay(run.Host.Create("Test"), TestContent.StoneRoom, change: l =>
        {
            l.GetTileSessionData(new("moves"))!.GrabbedBy = new("player");
            l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new("g2x2");
        });
        run.RunUntil(() => play.View.IsLocationInitialized(), 5);
        run.Run(1);
        Assert.Equal("moves", play.View.Player!.LocationActorComponent.DraggableData?.DraggedTileId.Id);
        // Nothing was sent: the hold comes from the saved state and not from grabbing the stone
        // again.
        Assert.Empty(play.Sent);
    }
}
