using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Speech;
using Quarrymoor.World.Location.Input;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>
/// Hands in a hurry. Two taps where one is enough do what one does, and never turn a success into a refusal; what was seen when the finger
/// came down is meant, however the ground moves below it.
/// </summary>
public sealed class HurriedTapTests
{
    /// <summary>Somebody who stands beside what they want to use.</summary>
    private sealed class Hands : IDisposable
    {
        private readonly HeadlessHost _run = new();
        private string _seen = "";

        public Hands(string place, string standsOn, Action<IReadOnlyLocationModel>? change = null)
        {
            ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
            Play = new(_run.Host.Create("Test"), place, change: l =>
            {
                l.GetPlayerActorModelReadOnly()!.SessionData.CurrentActiveTileDefinitionId = new(standsOn);
                change?.Invoke(l);
            });
            _run.RunUntil(() => Play.View.IsLocationInitialized(), 5);
            if (place == TestContent.Yard)
                Play.HearOut(_run);
            _run.Run(1);
        }

        public LocationPlay Play { get; }
        public HeadlessHost Run => _run;
        public LocationLockedDraggableData? Held => Play.View.Player!.LocationActorComponent.DraggableData;

        public void Tap(float x, float z, float height = 0) => _run.Tap(Play.OnScreen(x, z, height));

        public void Watch(double seconds)
        {
            for (double t = 0; t < seconds; t += .05)
            {
                _run.Run(.05);
                if (Play.View.Object.Find("No way") != null)
                    _seen = "refused, ";
            }
        }

        /// <summary>What has come of it.</summary>
        public string Outcome(string thing)
        {
            var tile = Play.Location.GetTileSessionData(new(thing))!;
            int lunch = Play.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.ENERGY);
            return $"{_seen}{Space.Cell(Play.View.Player!.Transform.Position)} holds {Held?.DraggedTileId.Id}, {lunch} lunch, "
                + $"{tile.IsOpened} {tile.IsEnabled} {tile.IsDestroyed} {tile.Rotation} {Play.Location.GetPositionGrid(tile.TileDefinitionId)}, "
                + $"{Play.Context.PopupManager.GetActualInstance()?.GetType().Name}";
        }

        public void Dispose() => _run.Dispose();
    }

    private const string Yard = TestContent.Yard,
        Stones = TestContent.StoneRoom;

    [Theory]
    [InlineData(Yard, "g10x4", "chestpocket", 10, 5)]
    [InlineData(Yard, "g10x2", "lever", 10, 1)]
    [InlineData(Yard, "g8x1", "sign", 8, 0)]
    [InlineData(Stones, "g2x2", "moves", 2, 3)]
    [InlineData(Stones, "g2x2", "moves", 2, 4, true)]
    [InlineData(Stones, "g4x2", "both", 4, 1)]
    public void TwoTapsDoWhatOneDoes(string place, string standsOn, string thing, int x, int z, bool isHeld = false)
    {
        string? expected = null;
        foreach (double pause in new[] { 0, .03, .15, .28, .45, .65, .85 })
        {
            using var hands = new Hands(place, standsOn);
            if (isHeld)
            {
                hands.Tap(2, 3, .5f);
                hands.Run.Run(1.5);
                Assert.NotNull(hands.Held);
            }
            var at = hands.Play.OnScreen(x, z, isHeld ? 0 : .3f);
            hands.Run.Tap(at);
            if (pause > 0)
            {
                hands.Watch(pause - .03);
                hands.Run.Tap(at);
            }
            hands.Watch(4 - pause);
            expected ??= hands.Outcome(thing);
            Assert.Equal((pause, expected), (pause, hands.Outcome(thing)));
        }
    }

    /// <summary>A double tap digs; whoever sees the stone gone and taps again goes there.</summary>
    [Theory, InlineData(.03, 8), InlineData(.15, 8), InlineData(.28, 8), InlineData(.45, 9), InlineData(.65, 9), InlineData(.85, 9)]
    public void WhereAStoneWasOneCanGoAtOnce(double pause, int x)
    {
        using var hands = new Hands(Yard, "g8x1");
        var at = hands.Play.OnScreen(9, 1, .3f);
        hands.Run.Tap(at);
        hands.Watch(pause);
        hands.Run.Tap(at);
        hands.Watch(3);
        Assert.StartsWith($"({x}, 1) holds , 58 lunch, False False True", hands.Outcome("stone9x1"));
    }

    /// <summary>A double tap is one turn; whoever waits until it has turned turns on.</summary>
    [Theory, InlineData(.15, "right"), InlineData(.4, "right"), InlineData(.6, "back")]
    public void WhatTurnsTurnsOnceForADoubleTap(double pause, string side)
    {
        using var hands = new Hands(Stones, "g2x1");
        hands.Tap(1, 1, .4f);
        hands.Run.Run(pause);
        hands.Tap(1, 1, .4f);
        hands.Run.Run(3);
        Assert.Equal(side, hands.Play.Location.GetTileSessionData(new("turns"))!.Rotation);
    }

    /// <summary>
    /// A double tap is one knock; three are three, however quickly they come, and nobody is refused who knocks once too often.
    /// </summary>
    [Theory, InlineData(.15, 2, 1), InlineData(.4, 2, 1), InlineData(.65, 4, 3)]
    [InlineData(.12, 3, 3), InlineData(.2, 3, 3), InlineData(.3, 3, 3), InlineData(.4, 3, 3), InlineData(.5, 3, 3), InlineData(.2, 5, 3)]
    public void KnocksAreCounted(double pause, int knocks, int heard)
    {
        using var hands = new Hands(TestContent.KnockRoom, "g2x1");
        for (int i = 0; i < knocks; i++)
        {
            hands.Tap(1, 1, .4f);
            hands.Watch(pause);
        }
        hands.Watch(3);
        Assert.StartsWith("(2, 1)", hands.Outcome("knocker"));
        Assert.Equal(heard, hands.Play.Location.GetTileSessionData(new("knocks"))!.Value);
    }

    /// <summary>The sign closes with the first tap, and what lies behind its button stays as it is.</summary>
    [Theory, InlineData(.2), InlineData(.5), InlineData(.8)]
    public void WhoClosesAPopupTwiceMeansNothingBehindIt(double pause)
    {
        using var hands = new Hands(Yard, "g8x1");
        hands.Tap(8, 0, .3f);
        hands.Run.Run(2);
        var button = hands
            .Run.Host.Get<Canvases>()
            .All.SelectMany(static c => c.Object.AllBelow<Label>())
            .First(static l => l.Text == "Good");
        var at = button.Rect.Center;
        hands.Run.Tap(at);
        hands.Watch(pause);
        hands.Run.Tap(at);
        hands.Watch(3);
        Assert.StartsWith("(8, 1) holds", hands.Outcome("sign"));
        Assert.Null(hands.Play.Context.PopupManager.GetActualInstance());
    }

    /// <summary>It still turns when the next wish comes, twice.</summary>
    [Fact]
    public void WhatIsTurnedAndPushedAtOnceIsPushed()
    {
        using var hands = new Hands(Stones, "g4x2");
        for (int i = 0; i < 2; i++)
        {
            hands.Tap(4, 1, .4f);
            hands.Run.Run(1.5);
        }
        hands.Tap(4, 1, .4f);
        foreach (double pause in new[] { .1, .15 })
        {
            hands.Run.Run(pause);
            hands.Tap(4, 3);
        }
        hands.Watch(4);
        Assert.StartsWith("(4, 4) holds ,", hands.Outcome("both"));
        Assert.EndsWith("back (4, 0, 3), ", hands.Outcome("both"));
    }

    /// <summary>The way of the finger counts, not its two ends.</summary>
    [Fact]
    public void WhoDragsTheGroundAwayAndBackTapsNothing()
    {
        using var hands = new Hands(Yard, "g8x1");
        var (at, devices) = (hands.Play.OnScreen(9, 1, .3f), hands.Run.Devices);
        devices.Position = at;
        devices.Hold(PointerButton.Left, true);
        hands.Run.Step();
        foreach (float away in new[] { 30f, 60, 30, 0 })
        {
            devices.Position = at + new Vector2(away, 0);
            hands.Run.Step();
        }
        devices.Hold(PointerButton.Left, false);
        hands.Run.Run(2);
        Assert.False(hands.Play.Location.GetTileSessionData(new("stone9x1"))!.IsDestroyed);
    }

    /// <summary>The ground springs back until the finger leaves: what lay under it when it came down is meant.</summary>
    [Fact]
    public void ATapAfterADragMeansWhatLayUnderTheFinger()
    {
        using var hands = new Hands(Yard, "g6x3");
        var far = hands.Play.OnScreen(6, 3);
        hands.Run.Drag(far, far + new Vector2(500, 0));
        hands.Run.Step(2);
        var (at, devices) = (hands.Play.OnScreen(6, 4), hands.Run.Devices);
        devices.Position = at;
        devices.Hold(PointerButton.Left, true);
        hands.Run.Run(.15);
        Assert.True(Vector2.Distance(at, hands.Play.OnScreen(6, 4)) > 30);
        devices.Hold(PointerButton.Left, false);
        hands.Run.Run(3);
        Assert.Equal((6, 4), Space.Cell(hands.Play.View.Player!.Transform.Position));
    }

    /// <summary>The corners of the cell are floor that nobody can stand on.</summary>
    [Theory]
    [InlineData("g8x1", "sign", 8, 0)]
    [InlineData("g10x2", "lever", 10, 1)]
    [InlineData("g10x4", "chestpocket", 10, 5)]
    [InlineData("g1x4", "maud", 1, 5)]
    public void TheFloorAtTheFootOfSomethingMeansIt(string standsOn, string thing, int x, int z)
    {
        foreach (var (right, up) in new[] { (-.45f, -.45f), (.45f, -.45f), (.45f, .45f) })
        {
            using var hands = new Hands(Yard, standsOn);
            hands.Tap(x + right, z + up);
            hands.Run.Run(1.5);
            Assert.True(hands.Play.View.Object.Find("No way") == null, $"refused at {right} {up}");
            bool isUsed = thing switch
            {
                "sign" => hands.Play.Context.PopupManager.IsVisible<SignPopupBehaviour>(),
                "maud" => hands.Play.Context.PopupManager.IsVisible<SpeechPopupBehaviour>(),
                _ => hands.Play.Location.GetTileSessionData(new(thing)) is { IsOpened: true } or { IsEnabled: true },
            };
            Assert.True(isUsed, $"{right} {up}");
        }
    }

    /// <summary>A block at the foot of a ladder is pulled away again, though the rungs hang before it.</summary>
    [Theory, InlineData(.3f), InlineData(1)]
    public void ABlockUnderALadderCanBeTaken(float height)
    {
        using var hands = new Hands("oldlift", "g3x4", static place => place.GetTileSessionData(new("stone"))!.Position = new("g3x5"));
        hands.Tap(3, 5, height);
        hands.Run.Run(2);
        Assert.Equal("stone", hands.Held?.DraggedTileId.Id);
        hands.Tap(3, 4);
        hands.Run.Run(3);
        Assert.Equal((3, 4), Space.Cell(((Component)hands.Play.Tile("stone")).Transform.Position));
    }

    /// <summary>Taps on the ground, on a bubble and on the same ground again are three wishes, however quickly they come.</summary>
    [Fact]
    public void WhoTapsABubbleInBetweenHasChangedTheirMindTwice()
    {
        using var hands = new Hands(Yard, "g6x3");
        var at = hands.Play.OnScreen(6, 5);
        hands.Run.Tap(at);
        hands.Run.Run(.1);
        var maud = hands.Play.View.QueueManager.GetActor(hands.Play.Location.GetActorModelReadOnly(new("maud"))!);
        hands.Play.Context.EventAggregator.Trigger(new InputControllerBehaviour.ClickOnActorEvent(maud));
        hands.Run.Run(.35);
        hands.Run.Tap(at);
        hands.Run.Run(4);
        Assert.Equal((6, 5), Space.Cell(hands.Play.View.Player!.Transform.Position));
    }

    /// <summary>A gate that a lever opens: it rattles, and says no more, until the next tap.</summary>
    [Fact]
    public void APadlockedGateSaysSoAndGivesNothingAway()
    {
        using var hands = new Hands(Yard, "g5x9");
        hands.Tap(5, 10, 1.2f);
        hands.Run.Run(.5);
        string Marks() =>
            string.Join(
                ' ',
                hands
                    .Play.View.Object.Children.Where(static c => c.Name is "No way" or "Moved")
                    .Select(static c => $"{c.Name} {Space.Cell(c.Transform.Position)}")
            );
        Assert.Equal("No way (5, 10)", Marks());
        Assert.Single(hands.Play.Context.MarkerManager.GetMarkers<RequirementMarkerBehaviour>());
        hands.Tap(4, 9, .8f);
        hands.Run.Run(.5);
        Assert.Equal("", Marks());
        Assert.Empty(hands.Play.Context.MarkerManager.GetMarkers<RequirementMarkerBehaviour>());
    }

    /// <summary>
    /// Whoever taps what lies in the way of something shakes it; the mirror that they turn then must look where it sends its light.
    /// </summary>
    [Fact]
    public void WhatShakesTurnsAllTheSame()
    {
        using var hands = new Hands(Stones, "g2x1");
        var mirror = hands.Play.Tile("turns");
        hands.Play.View.ActionParameters.Context.Markers.ShowInTheWay(mirror);
        hands.Tap(1, 1, .4f);
        hands.Run.Run(2);
        Assert.Equal(90, ((Component)mirror).Transform.Euler.Y, .1f);
    }
}
