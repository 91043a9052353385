/*
 * Checks what characters, tiles, markers, the camera and loose parts do, by calling them directly
 * and comparing their state after a measured stretch of simulated time. The constructor builds a
 * fresh headless host and a ready location for each test, and Dispose ends that host, so the tests
 * share no state. They reach the scene through _play, often by a tile id, and time passes only
 * when _run is advanced. An effect with a duration must therefore be given its time before it is
 * checked.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.World.Character;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Components;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Location.Tiles;
using Quarrymoor.World.Location.Visuals;
using Quarrymoor.World.Markers;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>What people and things of a location can do, each tried on the first yard.</summary>
public sealed class AbilityTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    /// <summary>
    /// The art is registered before the location is made, and the tests begin only once the view
    /// reports that it is initialized and 1.2 more seconds have run.
    /// </summary>
    public AbilityTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new(_run.Host.Create("Test"), TestContent.Yard);
        _run.RunUntil(() => _play.View.IsLocationInitialized(), 5);
        _run.Run(1.2);
    }

    public void Dispose() => _run.Dispose();

    private LocationTileBaseBehaviour Tile(string id) => (LocationTileBaseBehaviour)_play.Tile(id);

    /// <summary>
    /// The longer of the two axes decides the side and its sign the direction: (2, 1) gives 90 and
    /// (-2, 1) gives 270. The tie (1, 1) goes to z and gives 0.
    /// </summary>
    [Theory, InlineData(0, -1, 180), InlineData(1, 1, 0), InlineData(2, 1, 90), InlineData(-2, 1, 270)]
    public void SomebodyTurnsSoftlyToTheNearerOfFourSides(float x, float z, float yaw)
    {
        var feet = _play.View.Player!.LocationObjectComponentMovable;
        // Ten degrees is none of the four results, so each row needs a real turn, and halfway
        // through it the yaw must still be more than .1 away from the goal.
        feet.SetRotationEuler(new(0, 10, 0));
        feet.SmoothRotate(x, z, .1f);
        _run.Run(.05);
        Assert.NotEqual(yaw, feet.GetRotationEuler().Y, .1f);
        // Together with the .05 before, this makes .15 seconds, which is past the .1 that the turn
        // was given.
        _run.Run(.1);
        Assert.Equal(yaw, feet.GetRotationEuler().Y, .01f);
        feet.SmoothRotate(0, 1, 0); // no time at all is no reason to vanish
        _run.Step(2);
        Assert.Equal(0, feet.GetRotationEuler().Y, .01f);
    }

    [Fact]
    public void WhatCanBeTouchedShinesUntilItIsDone()
    {
        var chest = Tile("chestsign");
        (bool, string) Look() => (chest.Object.GetBelow<Halo>(inactive: true)!.Enabled, chest.Object.GetBelow<MeshRenderer>()!.Mesh!.Name);
        Assert.Equal((true, "chest"), Look());
        // The comparison asks for the exact type: a chest has a digging component that refuses,
        // not a null.
        Assert.Same(chest.GetLevelComponentDiggable().GetType(), typeof(LocationTileComponentDiggableCanNot));
        chest.GetLevelComponentDiggable().Dig(); // nothing happens, and nobody has to ask first
        chest.GetLevelComponentOpenable().Open();
        _run.Run(1);
        Assert.Equal((false, "chest, dull"), Look());
        Assert.True(chest.Object.Active);
        // A cost of 5 is written with its minus sign, while a cost of 0 makes no marker, so Spent
        // returns null for it.
        Assert.Equal("-5", Spent(() => Tile("lever").GetLevelComponentInteractable().ShowSpendEnergyMarker(5)));
        Assert.Null(Spent(() => Tile("lever").GetLevelComponentInteractable().ShowSpendEnergyMarker(0)));
    }

    /// <summary>
    /// Reads the marker's text at once, while it is still there, and then lets 2 seconds pass and
    /// insists that it has gone. Without that wait a second call could find the marker of the
    /// first.
    /// </summary>
    private string? Spent(Action show)
    {
        show();
        string? text = _run.Host.Root.GetBelow<TextMarkerBehaviour>()?.Object.GetBelow<Label>()!.Text;
        _run.Run(2);
        Assert.Null(_run.Host.Root.GetBelow<TextMarkerBehaviour>());
        return text;
    }

    [Fact]
    public void PricesPaleWithTheWayToThePlayerAndVanishUnlessTheyAreForced()
    {
        var (stone, player) = (Tile("stone5x1"), _play.View.Player!);
        // The search includes inactive objects because a hidden price has to be found as well.
        WorldText Price() => stone.Object.GetBelow<WorldText>(inactive: true)!;
        ((LocationTileBreakableBehaviour)stone).IsInReach = false; // nobody can dig it yet
        player.Transform.Position = stone.Transform.Position - new Vector3(6, 0, 0);
        // No time runs in this test, so the price is recalculated by hand after each move of the
        // player. At a distance of 6 it is hidden.
        stone.Get<LocationTilePriceController>()!.UpdateEnergyPrice();
        Assert.False(Price().Enabled);
        ((IInteractEnergyPriceTile)stone).ForceShowEnergy(true);
        Assert.Equal(("1", 1f, true), (Price().Text, Price().Color.W, Price().Enabled));
        ((IInteractEnergyPriceTile)stone).ForceShowEnergy(false);
        // The force has been released just before, or the opacity would stay at 1 and tell nothing
        // about the distance.
        player.Transform.Position = stone.Transform.Position - new Vector3(5.9f, 0, 0);
        stone.Get<LocationTilePriceController>()!.UpdateEnergyPrice();
        Assert.Equal(("1", true), (Price().Text, Price().Enabled));
        // At 5.9, a tenth inside the distance that hides the price, it shows with a sixth of its
        // full opacity.
        Assert.Equal(1 / 6f, Price().Color.W, .001f);
    }

    [Fact]
    public void TheCameraFliesAndComesBackAndNobodyWaitsForItInVain()
    {
        var (rig, told) = (_play.View.LocationCamera, new List<string>());
        Vector3 Place() => rig.Camera.Transform.LocalPosition;
        // Sends a focus request through the event aggregator. Each request carries the same target
        // and rail data, and its name lands in told when it completes, so told also records the
        // order.
        void Ask(string name, ActionPayloadCameraFocus.CameraFocusTypeEnum type, float time) =>
            _play.Context.EventAggregator.Trigger(
                new LocationCameraFocusController.OnLocationCameraFocusEvent
                {
                    FocusType = type,
                    Time = time,
                    FocusTargetPosition = new(5, 0, 5),
                    RailData = new(null, new(5, 6, -4)),
                    OnComplete = () => told.Add(name),
                }
            );
        // The resting place is noted before the first flight, in local coordinates, and the later
        // distances are measured against it.
        var rest = Place();
        Ask("flown", ActionPayloadCameraFocus.CameraFocusTypeEnum.RAIL, 1);
        _run.Run(1.1);
        Assert.Equal(["flown"], told);
        Assert.Equal(0, Vector3.Distance(new(5, 6, -4), rig.Camera.Transform.Position), .01f);
        Ask("back", ActionPayloadCameraFocus.CameraFocusTypeEnum.NORMAL, 3);
        _run.Step();
        Assert.True(Vector3.Distance(rest, Place()) > 5); // no jump
        // The camera is home after about .6 seconds although the request asked for 3, so the
        // flight back is shorter than the time of its request.
        _run.Run(.6);
        Assert.Equal(0, Vector3.Distance(rest, Place()), .01f);
        Ask("again", ActionPayloadCameraFocus.CameraFocusTypeEnum.NORMAL, .1f); // takes the place of the one that still glides
        // No step runs after the last request, so by now "back" must have been told and "again"
        // must not.
        Assert.Equal(["flown", "back"], told);
    }

    [Fact]
    public void HintsOfABlockPointAwayFromIt()
    {
        var drag = new LocationTileComponentDraggableCan(Tile("stone5x1"));
        drag.CreateVisiblePath(
            [new(5, 0, 2), new(5, 0, 3), new(5, 0, 0), new(6, 0, 1), new(4, 0, 1)],
            interactEnergyPrice: 2,
            playerEnergy: 5
        );
        var hints = _play.View.AssetsHolder.AllBelow<DraggablePathBehaviour>();
        // The yaw follows the side of the block at (5, 0, 1) on which a cell lies: (5, 0, 0) gives
        // 180 and (4, 0, 1) gives -90. The price follows the place in the list, not the distance:
        // the third cell costs 3 * 2 = 6 though it is adjacent. Hints dearer than the player's 5
        // are made too.
        Assert.Equal([(0f, 2), (0, 4), (180, 6), (90, 8), (-90, 10)], hints.Select(h => (h.Yaw, h.PriceValue)));
        drag.VisionPathStep(new(5, 0, 2), []);
        Assert.False(hints[0].Object.Active);
        drag.ClearVisiblePaths();
        Assert.Empty(_play.View.AssetsHolder.AllBelow<DraggablePathBehaviour>());
    }

    [Fact]
    public void PartsAndKindsThatDoNotExistMeanNothing()
    {
        var thing = _run.Host.Create("thing");
        SceneObject first = thing.Add("first"),
            second = thing.Add("second");
        var parts = thing.Add<AssetPartHandler>(p => p.PartList = [new("first", first), new("second", second)]);
        // With two parts the valid indices are 0 and 1, so these lie just below, just above and
        // far above the range, and must change nothing.
        foreach (int part in new[] { -1, 2, 99 })
            parts.Set_AssetPart(part, false);
        Assert.True(first.Active && second.Active);
        parts.Set_AssetPart(1, false);
        Assert.False(second.Active);
        // For a type that is not known the collider becomes a cube of one unit.
        var card = thing.Add<Editor_AssetKeyword>(k => k.TypeID = 500);
        thing.Add<Collider>();
        card.Resolve_Collider();
        Assert.Equal(Vector3.One, card.MainCollider!.Size);
        (card.TypeID, card.TileDimension) = ((int)AssetKind.Door, new(1, 3, 1));
        // A door takes its size from TileDimension, and its centre sits at half the height, 3 / 2
        // = 1.5, so that the box begins at the ground.
        card.Resolve_Collider();
        Assert.Equal((new Vector3(1, 3, 1), new Vector3(0, 1.5f, 0)), (card.MainCollider.Size, card.MainCollider.Center));
    }

    [Fact]
    public void SomebodyIsDressedWhileTheyWalk()
    {
        var mixer = _run.Host.Get<Assets>().Make<CharacterMixer>(CharacterMixer.Address, _run.Host.Root);
        var (renderer, states) = (mixer.Get<MeshRenderer>()!, mixer.Get<States>()!);
        states["Speed"] = 1;
        states.Play("Walk");
        _run.Run(.2);
        var (before, progress) = (renderer.Mesh, states.Progress);
        // HeadCount is one past the last valid index, so the rebuild has to leave the mesh as it
        // was.
        mixer.HeadID = mixer.HeadCount;
        mixer.Rebuild_Character();
        Assert.Same(before, renderer.Mesh);
        mixer.HeadID = 1;
        mixer.HatID = -1;
        mixer.CustomColor = new(.2f, .4f, .9f, 1);
        mixer.Rebuild_Character();
        Assert.NotSame(before, renderer.Mesh);
        // No time has passed since progress was read, so a rebuild that restarted the walk would
        // show here as a different value.
        Assert.Equal(("Walk", progress), (states.CurrentName, states.Progress));
    }

    [Fact]
    public void TheNextPlaceIsKnown() =>
        Assert.Equal([new LocationId(TestContent.Moor)], LevelPreloaderBehaviour.NextLocations(_play.Model, new(TestContent.Yard)));
}
