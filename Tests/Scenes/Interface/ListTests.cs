/*
 * Plays lists and snapping scroll views on a headless host and checks where cards and pages end
 * up. xUnit makes a new instance for each test case, so the host, the view and the content belong
 * to one case and go with Dispose. A test first builds a canvas, through MakeList or by itself,
 * which fills _view; a list or a snap behaviour can be attached after that. Then it changes the
 * data or moves the content, lets frames pass with Step or seconds with Run, and compares order,
 * index or position.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Lists;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

/// <summary>Lists that animate and snap, on cards that show a word.</summary>
public sealed class ListTests : IDisposable
{
    /// <summary>
    /// The list hands its data to a card through Init. A card that is used again gets another word
    /// that way, so Word tells which entry it shows now, not which one it was made for.
    /// </summary>
    private sealed class Card : Component, ILayoutElementInitiator<string>
    {
        public string Word { get; private set; } = "";

        public void Init(string word) => Word = word;
    }

    private static readonly Vector2 Size = new(100);

    private readonly HeadlessHost _run = new();
    /// <summary>
    /// Both stay null until the canvas is built, because the builder callbacks assign them; the
    /// tests that need no stack leave _content unset.
    /// </summary>
    private ScrollView _view = null!;
    private Stack _content = null!;

    public void Dispose() => _run.Dispose();

    /// <summary>A window of four cards, one below the other.</summary>
    private LayoutAnimatorPooled<Card, string> MakeList(float tolerance = 1)
    {
        // The view is 100 by 400 and a card 100 by 100, so four fit. The stack takes its size from
        // its entries, which is what gives the view something to scroll.
        _run.Host.Root.AddCanvas("page", 0, ui =>
            _view = ui.Scroll(Place.At(0, 0, 100, 400), list =>
                _content = list.Object.Add<Stack>(s => (s.Vertical, s.FitsWidth, s.FitsHeight) = (true, true, true))
            )
        );
        return new(
            _content,
            Size,
            ui =>
            {
                // Group and States are put on the object before the card, so an element has them
                // by the time the list receives it.
                ui.Object.Add<Group>();
                ui.Object.Add<States>(s => s.Set = StateSets.Card);
                return ui.Object.Add<Card>();
            },
            stopAtAnimations: true,
            tolerance
        );
    }

    /// <summary>
    /// Reads the order from where the cards stand, not from the list's data, so a card that went to
    /// the wrong place is noticed. Y grows upwards, hence the descending order; rounding keeps
    /// remains of a motion below one unit from mattering. Inactive cards are left out, since the
    /// list keeps them for later use.
    /// </summary>
    private string Seen(LayoutAnimatorPooled<Card, string> list) =>
        string.Join(
            ' ',
            list.VisualParent.AllBelow<Card>()
                .Where(c => c.Object.Active)
                .OrderByDescending(c => MathF.Round(c.Transform.Position.Y))
                .Select(c => c.Word)
        );

    [Fact]
    public void ElementsComeGlideAndGo()
    {
        var list = MakeList();
        list.SetInstances(["a", "b", "c"], playFadeInAnimation: true);
        Assert.False(list.IsEmpty());
        // Three frames are too few for the fade to end, so the list still reports an animation and
        // the view's group takes no input. A second later both have changed back.
        _run.Step(3);
        Assert.True(list.IsAnyAnimationActive());
        Assert.False(_view.Object.Get<Group>()!.Interactable);
        _run.Run(1);
        Assert.Equal("a b c", Seen(list));
        Assert.True(_view.Object.Get<Group>()!.Interactable);

        // Traced from a b c: d in front gives d a b c, and a sent to the back gives d b c a. The
        // entry e is added and removed before a frame runs, so it leaves no trace.
        list.AddInstance("d", LayoutPlacement.Front);
        list.AddInstance("a", LayoutPlacement.Back); // is there: only moves
        list.AddInstance("e", LayoutPlacement.Back);
        list.RemoveInstance("e"); // never seen
        _run.Run(2);
        Assert.Equal("d b c a", Seen(list));
        // Counts inactive children too. Going from d b c a to c a f frees two cards and needs one,
        // so at most one more may be made.
        int made = list.VisualParent.Children.Count;
        list.SetInstances(["c", "a", "f"], playFadeInAnimation: false);
        _run.Run(2);
        Assert.Equal("c a f", Seen(list));
        Assert.InRange(list.VisualParent.Children.Count, made, made + 1); // whoever left is used again
        list.RemoveAllInstances();
        _run.Step(2);
        Assert.True(list.IsEmpty());
    }

    /// <summary>Of many only those in the window are made, and while it is dragged each sits exactly on its place.</summary>
    [Fact]
    public void AThousandItemsNeedAFewElements()
    {
        var list = MakeList();
        list.SetInstances(Enumerable.Range(0, 1000).Select(i => $"{i}"), playFadeInAnimation: false);
        _run.Step(4);
        // A thousand entries of 100 are 100000 high, but the window shows 400 of it: four cards at
        // least, and a few spare ones are allowed.
        Assert.InRange(list.VisualParent.Children.Count, 4, 7);
        // Half way down, 49800 of the 99600 that can be scrolled lie above the window, which then
        // shows 498 to 501.
        _view.Position = new(0, .5f);
        _run.Run(1);
        Assert.Contains("500", Seen(list));
        // With spaces around it the 3 is looked for as a word of its own; a plain 3 could also be
        // found inside a longer number.
        Assert.DoesNotContain(" 3 ", Seen(list));
        Assert.InRange(list.VisualParent.Children.Count, 4, 14);
        _run.Devices.Position = new(50, 600);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        _run.Step();
        _run.Devices.Position = new(50, 640);
        _run.Step(3);
        var card = list.VisualParent.AllBelow<Card>().First(c => c.Word == "500");
        // DataMap holds the place that the layout gives to an entry, and the card normally glides
        // towards it. The comparison has no tolerance: under the finger a card may not trail by
        // even a fraction.
        Assert.Equal(list.DataMap["500"].Transform.Position, card.Transform.Position);
    }

    /// <summary>
    /// Pages are 200 long, so 100 is the turning point: 130 goes on to page 1, 30 falls back to 0,
    /// and 900 is far beyond the end and stops at the last page, 2.
    /// </summary>
    [Theory]
    [
        InlineData(ScrollDirection.LeftToRight, -130, 1),
        InlineData(ScrollDirection.LeftToRight, -30, 0),
        InlineData(ScrollDirection.LeftToRight, -900, 2)
    ]
    [InlineData(ScrollDirection.TopToBottom, 120, 1)]
    public void AListComesToRestAtTheNearestPage(ScrollDirection direction, float draggedTo, int page)
    {
        var heard = new List<int>();
        SnapPageToScroll snap = null!;
        bool across = direction == ScrollDirection.LeftToRight;
        _run.Host.Root.AddCanvas("page", 0, ui =>
        {
            _view = ui.Scroll(
                Place.At(0, 0, 200, 200),
                list =>
                {
                    for (int i = 0; i < 3; i++)
                        list.Box($"{i}", Place.At(across ? i * 200 : 0, across ? 0 : i * 200, 200, 200));
                },
                horizontal: across
            );
            snap = _view.Object.Add<SnapPageToScroll>(s => s.ScrollDirection = direction);
        });
        _run.Step(2);
        Assert.Equal((3, across ? new Vector2(600, 200) : new(200, 600)), (snap.PagesCount, _view.Content.Size));
        snap.SetOnPositionChangedHandler(heard.Add);
        // The pointer starts over the view, as the drag has to hit it to move the content.
        var from = new Vector2(100, 620);
        _run.Drag(from, from + (across ? new Vector2(draggedTo * 1.12f, 0) : new(0, draggedTo * 1.12f)));
        _run.Run(2);
        Assert.Equal(page, snap.GetTargetIndex());
        // Content moves to negative X when one goes right, but to positive Y when one goes down.
        // Turning the sign of X lets both directions be compared with page times 200.
        float at = across ? -_view.Content.AnchoredPosition.X : _view.Content.AnchoredPosition.Y;
        Assert.Equal(page * 200, at, .2f);
        Assert.Equal(page, heard[^1]);
        // Three calls are more than the way from any of the expected pages to the last one, so the
        // index has to stop at 2.
        snap.MoveToNext();
        snap.MoveToNext();
        snap.MoveToNext();
        Assert.Equal(2, snap.GetTargetIndex());
    }

    /// <summary>Units of 350: let go there, it rests at that one.</summary>
    [Theory]
    [InlineData(ScrollDirection.LeftToRight, -520, 1, -350), InlineData(ScrollDirection.LeftToRight, -530, 2, -700)]
    [InlineData(ScrollDirection.RightToLeft, 700, 2, 700), InlineData(ScrollDirection.RightToLeft, -700, 2, 700)]
    [InlineData(ScrollDirection.LeftToRight, -9000, 4, -1400)]
    public void AListComesToRestAtTheNearestUnit(ScrollDirection direction, float letGoAt, int unit, float restsAt)
    {
        // The halfway point between units 1 and 2 is 525: 520 stays at 1 and 530 goes to 2. From
        // right to left the content rests at positive X, and 700 on either side gives unit 2.
        // Although the view has no content here, 9000 ends at unit 4, which is 1400.
        SnapToScroll snap = null!;
        _run.Host.Root.AddCanvas("page", 0, ui => _view = ui.Scroll(Place.At(0, 0, 350, 200), static _ => { }, horizontal: true));
        snap = _view.Object.Add<SnapToScroll>(s => s.ScrollDirection = direction);
        var hand = new Engine.Input.PointerEvent(Engine.Input.PointerButton.Left);
        // The drag is begun and ended by direct calls, without a pointer on the screen, so that
        // the content can be put at an exact position in between.
        _view.OnDragBegin(hand);
        _view.Content.AnchoredPosition = new(letGoAt, 0);
        _run.Step(3);
        Assert.Equal(letGoAt, _view.Content.AnchoredPosition.X); // as long as it is held
        _view.OnDragEnd(hand);
        // The target is known as soon as the drag ends; the content needs time to get there and is
        // looked at two seconds later.
        Assert.Equal(unit, snap.GetTargetIndex());
        _run.Run(2);
        Assert.Equal(restsAt, _view.Content.AnchoredPosition.X, .11f);
    }

    /// <summary>A flick turns the page, however short it is; whoever thinks again before letting go stays.</summary>
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void AFlickTurnsThePage(bool isHeldStill, int page)
    {
        _run.Host.Root.AddCanvas("page", 0, ui => _view = ui.Scroll(
                Place.At(0, 0, 800, 200),
                list =>
                {
                    for (int i = 0; i < 3; i++)
                        list.Box($"{i}", Place.At(0, 0, 800, 200));
                },
                horizontal: true
            ));
        var snap = _view.Object.Add<SnapPageToScroll>();
        _run.Step();
        _run.Devices.Position = new(400, 620);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        _run.Step();
        // Eight frames of 15 make 120, far less than half of the 800 wide page. By distance alone
        // the view would fall back to page 0, so page 1 can come only from the speed.
        for (int i = 1; i <= 8; i++)
        {
            _run.Devices.Position = new(400 - 15 * i, 620);
            _run.Step();
        }
        // After .3 seconds without movement the speed no longer counts, and the distance decides
        // again.
        if (isHeldStill)
            _run.Run(.3);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, false);
        _run.Run(1);
        Assert.Equal(page, snap.GetTargetIndex());
    }

    /// <summary>Let go slowly it rests at the nearest card; flung, it coasts to the end and comes back to the last one.</summary>
    [Theory, InlineData(0, 1, -175), InlineData(-40, 4, -1225)]
    public void ARowOfCardsCoastsAndRestsInTheMiddle(float perFrame, int unit, float restsAt)
    {
        _run.Host.Root.AddCanvas("page", 0, ui => _view = ui.Scroll(Place.At(0, 0, 700, 200), static _ => { }, horizontal: true));
        // Five cards of 350 in a view of 700. Card i has its middle at 350 * i + 175 and the view
        // has its own at 350, so the content rests at 175 - 350 * i: 175 for the first card, -175
        // for card 1 and -1225 for card 4.
        _view.Content.Size = new(5 * 350, 200);
        // -1 is no index, so a snap that reports nothing cannot pass for one that rested at card
        // 0.
        int rested = -1;
        var snap = _view.Object.Add<SnapScrollHorizontalBehaviour>(s => s.OnSnapPositionChanged = i => rested = i);
        _run.Run(2);
        Assert.Equal(175, _view.Content.AnchoredPosition.X, .51f);
        var hand = new Engine.Input.PointerEvent(Engine.Input.PointerButton.Left);
        _view.OnDragBegin(hand);
        _view.Content.AnchoredPosition = new(-100, 0);
        // Without a push the content stays at -100, nearest to card 1. With -40 a frame it is let
        // go at -260, where card 1 is still the nearest; that it ends at 4 shows the coasting.
        for (int i = 0; i < 4; i++)
        {
            _view.Content.AnchoredPosition += new Vector2(perFrame, 0);
            _run.Step();
        }
        _view.OnDragEnd(hand);
        _run.Run(4);
        Assert.Equal((unit, unit), (rested, snap.TargetIndex));
        Assert.Equal(restsAt, _view.Content.AnchoredPosition.X, .51f);
        // An index past the end is brought back to the last card.
        snap.ScrollToTargetIndex(9);
        Assert.Equal(4, snap.TargetIndex);
    }

    [Fact]
    public void TheWheelTurnsPagesAndAPageThatIsGoneIsLeft()
    {
        _run.Host.Root.AddCanvas("page", 0, ui => _view = ui.Scroll(
                Place.At(0, 0, 200, 200),
                list =>
                {
                    for (int i = 0; i < 3; i++)
                        list.Box($"{i}", Place.At(0, 0, 200, 200));
                },
                horizontal: true
            ));
        var snap = _view.Object.Add<SnapPageToScroll>();
        _run.Step();
        _run.Devices.Position = new(100, 620);
        // The third turn finds no further page and stays at 2. The wheel is set back to 0 after
        // its frame, so that each round is one turn.
        foreach (int page in new[] { 1, 2, 2 })
        {
            _run.Devices.Wheel = -1;
            _run.Step();
            _run.Devices.Wheel = 0;
            Assert.Equal(page, snap.GetTargetIndex());
        }
        // Page 2 is the one shown when it goes, so the index has to move to the last that is left.
        // With no pages at all it ends at 0.
        _view.Content.Object.Children[2].Destroy();
        _run.Run(1);
        Assert.Equal((1, 2), (snap.GetTargetIndex(), snap.PagesCount));
        _view.Content.Object.DestroyChildren();
        _run.Run(1);
        Assert.Equal(0, snap.GetTargetIndex());
    }

    /// <summary>Flung and let go, the cards keep their distances: none is left behind while others come in.</summary>
    [Fact]
    public void CardsGoAlongWithAListThatIsFlung()
    {
        var list = MakeList();
        list.SetInstances(Enumerable.Range(0, 500).Select(i => $"{i}"), playFadeInAnimation: false);
        _run.Run(1);
        _run.Devices.Position = new(50, 350);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        for (int i = 0; i < 6; i++)
        {
            _run.Devices.Position += new Vector2(0, 50);
            _run.Step();
        }
        _run.Devices.Hold(Engine.Input.PointerButton.Left, false);
        // Taken after the button is up but before the next frame, so that the comparison at the
        // end measures just the coasting. The value falls as the list goes on, from 1 at the top
        // towards 0.
        float before = _view.Position.Y;
        for (int i = 0; i < 40; i++)
        {
            _run.Step();
            // Checked in each of the 40 frames, not just at the end, because a card that lags and
            // catches up would otherwise go unnoticed. The distance of 1 is also the tolerance
            // that MakeList passes on.
            foreach (var card in list.VisualParent.AllBelow<Card>())
                Assert.InRange(Vector3.Distance(card.Transform.Position, list.DataMap[card.Word].Transform.Position), 0, 1);
        }
        Assert.True(_view.Position.Y < before - .01f);
    }

    [Fact]
    public void TheShortListKeepsItsElements()
    {
        _run.Host.Root.AddCanvas("page", 0, ui =>
            _view = ui.Scroll(Place.At(0, 0, 100, 400), list =>
                _content = list.Object.Add<Stack>(s => (s.Vertical, s.FitsWidth, s.FitsHeight) = (true, true, true))
            )
        );
        // Unlike the pooled list, this one returns the card from AddInstance, so the test can
        // follow the same object through the whole life of its entry.
        var list = new LayoutAnimator<Card, string>(_content, Size, static ui => ui.Object.Add<Card>());
        var first = list.AddInstance("a");
        list.AddInstance("b");
        _run.Run(2);
        Assert.Same(first, list.AddInstance("a")); // moves to the end
        _run.Run(2);
        Assert.Equal(2, list.VisualParent.Children.Count);
        // By now b stands above a. Adding b again sends it to the end, but its position is read
        // before a frame has run, so it is still 100 higher.
        Assert.Equal(100, list.AddInstance("b")!.Transform.Position.Y - first!.Transform.Position.Y, 2f);
        // A removed card is switched off and kept: when a comes back, even after the list was
        // emptied, it is the same object that becomes active again.
        list.RemoveInstance("a");
        Assert.False(first.Object.Active);
        list.RemoveAllInstances();
        list.AddInstance("a");
        Assert.True(first.Object.Active);
    }
}
