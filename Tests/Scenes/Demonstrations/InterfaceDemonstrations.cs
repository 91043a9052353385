/*
 * Builds small interface pages and walks through them as a series of shots, so that anchors,
 * layout, scrolling, input filters, popups and window sizes are checked by assertions as well as
 * by picture. Build fills a canvas and leaves in fields whatever pieces the walk needs later, so
 * it has to run before Walk. Walk changes the page, lets frames pass through Run, asserts on the
 * state and yields a shot. As Walk is an iterator, the code after a yield runs only when the next
 * shot is asked for.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Nine anchors with three pivots each, in two windows.</summary>
public sealed class RectanglesDemonstration : Demonstration
{
    /// <summary>
    /// The boxes in the order of the loops in Build: index = ax * 9 + ay * 3 + p. Walk relies on
    /// this, since its index 13 is ax 1, ay 1, p 1, the middle pivot on the middle anchor. Changing
    /// the order or the bounds of the loops moves that box to another index.
    /// </summary>
    private readonly List<RectTransform> _all = [];

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            ui.Piece("panel-plain", Place.Fill(60), panel =>
            {
                uint[] colors = [0xE0503C, 0x5C9FCB, 0x86AE4E];
                for (int ax = 0; ax <= 2; ax++)
                for (int ay = 0; ay <= 2; ay++)
                for (int p = 0; p <= 2; p++)
                {
                    // Dividing by 2 turns 0, 1, 2 into the anchors 0, .5 and 1 on each axis.
                    var anchor = new Vector2(ax, ay) / 2;
                    // Both anchors are the same point, so the box keeps its own size whatever the
                    // panel measures. The three boxes of an anchor shrink from 90 × 60 over 66 ×
                    // 44 to 42 × 28, which keeps the later ones from hiding the earlier ones where
                    // they overlap.
                    var box = panel.Fill(
                        Tint.Of(colors[p], .7f),
                        new Place(anchor, anchor, new(p / 2f), Vector2.Zero, new(90 - 24 * p, 60 - 16 * p))
                    );
                    _all.Add(box.Rect);
                }
            });
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (var size in new Vector2[] { new(1280, 720), new(1024, 768) })
        {
            Host.Get<Application>().Resize(size, false);
            // The frame between the resize and the assertion lets the check read rectangles that
            // belong to the new window.
            Run.Step();
            // a middle pivot on a middle anchor stands in the middle of the window, whatever its size
            Assert.True(Vector2.Distance(size / 2, _all[13].Center) < 1);
            yield return $"{size.X} × {size.Y}";
        }
    }
}

/// <summary>Row, column and grid; then one child is hidden and one has grown.</summary>
public sealed class LayoutDemonstration : Demonstration
{
    private Label _grows = null!;
    private RectTransform _hides = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            // Places its card at 0, 0 on purpose: the row or the grid that holds it decides where
            // it goes, and only the size matters here.
            void Item(UiBuilder to, string text, float width = 120) =>
                to.Piece("card", Place.At(0, 0, width, 60), c => c.Label(text, Styles.Strong, Place.Fill(8), Align.Center));
            ui.Row(Place.At(40, 40, 1200, 60), 16, r =>
            {
                Item(r, "one");
                _hides = r.Piece("card", Place.At(0, 0, 200, 60), c => c.Label("hides", Styles.Strong, Place.Fill(8), Align.Center)).Rect;
                Item(r, "three", 160);
                Item(r, "four");
            });
            ui.Piece("panel-plain", Place.At(40, 140, 400, 100), p => p.Object.Add<Stack>(s =>
                    {
                        // The stack takes its height from its children, so the 100 given to the
                        // panel is only a start. With a padding of 24 on both sides, a width of
                        // 400 leaves 352 for the children.
                        s.Vertical = true;
                        s.Spacing = 12;
                        s.FitsHeight = true;
                        s.Stretches = true;
                        s.Padding = new(24, 24, 24, 24);
                    })
                    .Object.With(c =>
                    {
                        c.Label("A heading", Styles.Heading, Place.At(0, 0, 100, 32)).Object.Add<LayoutItem>();
                        _grows = c.Label("A text.", Styles.Body, Place.At(0, 0, 100, 24));
                        // The two labels get a LayoutItem so that they take part in the stack. The
                        // text starts 24 high, and the walk depends on its height following its
                        // words.
                        _grows.Object.Add<LayoutItem>();
                        c.Brass(Words.Literal("At the end"), Place.At(0, 0, 100, 72), () => { });
                    }));
            // Three cells and two gaps take 3 * 120 + 2 * 16 = 392 of the 400, and a fourth would
            // need 528. Seven items therefore stand in rows of three, three and one. The height is
            // given as 0 because the number of rows settles it.
            ui.Grid(Place.At(500, 140, 400, 0), new(120, 60), new(16, 12), g =>
            {
                for (int i = 1; i <= 7; i++)
                    Item(g, $"{i}");
            });
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Step();
        yield return "before";
        // Both changes are made before one single step, so that frame has to cope with a missing
        // child in the row and a taller one in the stack together.
        _hides.Object.Active = false;
        _grows.Text = "A text that has grown by some words, so that it needs three lines and pushes down what stands below it.";
        Run.Step();
        // The label was 24 high when built. More than 60 proves that the text was wrapped and
        // measured again, not just replaced.
        Assert.True(_grows.Rect.Size.Y > 60);
        yield return new Shot("after").Differs();
    }
}

/// <summary>A list that is cut at its start, middle and end; a mask in a mask, and one picture that leaves it.</summary>
public sealed class ScrollingDemonstration : Demonstration
{
    /// <summary>
    /// Set while the canvas is built. Its vertical position counts down: 1 is the start of the list
    /// and 0 the end.
    /// </summary>
    private ScrollView _list = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            ui.Piece("panel-plain", Place.At(40, 40, 420, 600), p => _list = p.Scroll(Place.Fill(20), list =>
                {
                    list.Object.Add<Stack>(s =>
                    {
                        s.Vertical = true;
                        s.Spacing = 12;
                        s.FitsHeight = true;
                        // The content sizes itself from its cards: 20 * 72 + 19 * 12 + 2 * 6 =
                        // 1680 high, against the 560 that the panel leaves after its margins of
                        // 20. Without the fitted height there would be no such length to scroll.
                        s.FitsWidth = true;
                        s.Padding = new(6, 6, 6, 6);
                    });
                    for (int i = 1; i <= 20; i++)
                        list.Piece("card", Place.At(0, 0, 350, 72), c =>
                        {
                            // The remainder picks the icon, so card 1 shows the key and card 4
                            // comes round to lunch.
                            c.Icon("icons/" + new[] { "lunch", "key", "lampstone", "chest" }[i % 4], Place.Left(16, 48, 48));
                            c.Label($"Find {i}", Styles.Strong, Place.Fill(80, 8, 8, 8));
                        });
                }));
            ui.Part<Mask>("outer", Place.At(540, 80, 400, 300), null, outer =>
            {
                outer.Fill(Tint.Of(0xE9D6AE), Place.Fill());
                // Inner reaches beyond outer to the right and below. Outer covers 540 to 940
                // across and 80 to 380 down, inner starts at 740 and 230, so only the shared 200 ×
                // 150 may show what obeys both masks.
                outer.Part<Mask>("inner", Place.At(200, 150, 400, 300), null, inner =>
                {
                    inner.Fill(Tint.Of(0xDD8750), Place.Fill());
                    inner.Icon("icons/map", Place.At(120, 60, 192, 192));
                    // This icon starts 60 to the left of its parent, so the inner mask would cut
                    // it there. LeavesMasks exempts it, while the map beside it stays cut.
                    inner.Icon("icons/delver", Place.At(-60, 20, 128, 128)).LeavesMasks = true;
                });
            });
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        Run.Step(2);
        Assert.Equal(1, _list.Position.Y);
        yield return "start";
        Run.Drag(new(240, 300), new(240, 600));
        Run.Run(2);
        yield return new Shot("middle").Differs();
        Run.Drag(new(240, 200), new(240, 650), 3);
        Run.Drag(new(240, 200), new(240, 650), 3);
        Run.Run(3);
        // Sets the end outright, so the last picture does not depend on how far the drags carried
        // the list.
        _list.Position = Vector2.Zero;
        yield return new Shot("end").Differs();
    }
}

/// <summary>A dimmed page with a hole: only the button in it reacts.</summary>
public sealed class FilterDemonstration : Demonstration
{
    /// <summary>
    /// The one button that the filter lets through. The three counters below tell apart a click on
    /// it, a click on another button and a call of the filter's own callback.
    /// </summary>
    private Button _allowed = null!;
    private int _clicks,
        _others,
        _reactions;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            // Index 2 is left out because 60 + 2 * 240 = 540 is just where the allowed button
            // stands.
            for (int i = 0; i < 5; i++)
                if (i != 2)
                    ui.Brass(Words.Literal($"Other {i}"), Place.At(60 + i * 240, 320, 200, 72), () => _others++);
            _allowed = ui.Brass(Words.Literal("This one"), Place.At(540, 320, 200, 72), () => _clicks++);
            // the dimmer is four dark pictures around a hole
            ui.Fill(Inks.Dim, Place.At(0, 0, 1280, 300));
            // The four pieces leave open 520 to 760 across and 300 to 412 down, a margin of 20
            // around the button. Whoever moves the button has to move these edges too.
            ui.Fill(Inks.Dim, Place.At(0, 300, 520, 112));
            ui.Fill(Inks.Dim, Place.At(760, 300, 520, 112));
            ui.Fill(Inks.Dim, Place.At(0, 412, 1280, 308));
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        Host.Get<InterfaceInput>().Filter(_allowed.Object, () => _reactions++);
        Run.Step();
        // This point lies inside "Other 0", which spans 60 to 260 and 320 to 392. The tap would
        // raise _others if the filter let it pass.
        Run.Tap(new Vector2(160, 360));
        Run.Tap("This one");
        // Of the two taps only the second counts as a click, and the filter's callback has run
        // once in all.
        Assert.Equal((1, 0, 1), (_clicks, _others, _reactions));
        yield return new Shot("one hole").Shows(20, 20, 0x5C5D5A, 12);
    }
}

/// <summary>A popup half open, open, a second one on top of it, and both gone.</summary>
public sealed class PopupsDemonstration : Demonstration
{
    /// <summary>
    /// Builds a popup on a canvas of its own and returns its state machine, which the caller plays
    /// by name. The variable is filled inside the callback of AddCanvas, so this works only because
    /// that callback has run before the return. The closing action reads the same variable later,
    /// when it is long set.
    /// </summary>
    private States Popup(string title, float width, float height, int order, Action<UiBuilder> content)
    {
        States states = null!;
        Host.Root.AddCanvas(title, order, ui =>
        {
            ui.Part<Group>("Popup", Place.Fill(), null, p =>
            {
                states = p.Object.Add<States>(s => s.Set = StateSets.Popup);
                p.Dim();
                p.Paper(width, height, Words.Literal(title), content, () => states.Play("PopupClose"));
            });
        });
        return states;
    }

    protected internal override void Build(SceneObject root) => root.AddCanvas("Page", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            ui.Token(Words.Literal("Map"), "icons/map", Place.BottomRight(16, 16, 96, 96), () => { });
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        var quest = Popup("Quest completed", 768, 520, 10, paper =>
        {
            paper.Label("Open the gate", Styles.Heading with { Size = 38 }, Place.Top(52, 600, 46), Align.Center);
            float x = 40;
            foreach (var (icon, text) in new[] { ("survey", "+40"), ("tallies", "+30"), ("lampstone", "+1"), ("word", "+5") })
            {
                paper.Piece("card", Place.At(x + 92, 140, 120, 128), c =>
                {
                    c.Icon($"icons/{icon}", Place.Top(14, 64, 64));
                    c.Label(text, Styles.Number, Place.Bottom(12, 100, 34), Align.Center);
                });
                // A card is 120 wide, so a step of 136 leaves a gap of 16.
                x += 136;
            }
            paper.Brass(Words.Literal("Take it"), Place.Bottom(40, 320, 84), () => { }, main: true);
        });
        quest.Play("PopupOpen");
        // Five frames are few enough to catch the popup on its way; the assertion further down
        // waits for the named state "Open".
        Run.Step(5);
        yield return "opening";
        Run.Run(.4);
        Assert.Equal("Open", quest.CurrentName);
        yield return new Shot("open").Differs();
        // Order 20 against 10 puts this canvas above the first popup, and both lie above the page
        // with 0.
        var second = Popup("Are you sure", 560, 300, 20, paper =>
            paper.Label("The moor does not give anything twice.", Styles.Body with { Size = 28 }, Place.Fill(60), Align.Center)
        );
        second.Play("PopupOpen");
        Run.Run(.5);
        yield return new Shot("a second one").Differs();
        second.Play("PopupClose");
        quest.Play("PopupClose");
        Run.Run(.5);
        Assert.Equal(("Close", "Close"), (quest.CurrentName, second.CurrentName));
        // The middle of the window must show the bare page colour again, so neither a sheet nor a
        // dimmer may remain.
        yield return new Shot("closed").Shows(640, 360, 0xB9C7BE);
    }
}

/// <summary>One sheet in windows of three shapes, with nothing cut off.</summary>
public sealed class ScreenSizesDemonstration : Demonstration
{
    /// <summary>
    /// Kept for its corners, which are compared with the window after each resize.
    /// </summary>
    private Image _paper = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0x8496BE), Place.Fill());
            ui.Counter(Resource.Lunch, Place.At(16, 16, 0, 0), "34/60", bar: true);
            ui.Token(Words.Literal("Shop"), "icons/wagon", Place.BottomRight(16, 16, 96, 96), () => { });
            _paper = ui.Paper(
                672,
                480,
                Words.Literal("A letter from Pell"),
                p =>
                {
                    p.Label(
                        "One wheel short, one offer long. Come by before I leave, which I cannot.",
                        Styles.Story,
                        Place.Fill(60, 70, 60, 150),
                        Align.Center
                    );
                    p.Brass(Words.Literal("Good"), Place.Bottom(40, 280, 84), () => { }, main: true);
                },
                () => { }
            );
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        foreach (
            var (name, size) in new[]
            {
                ("4 to 3", new Vector2(960, 720)),
                ("16 to 9", new(1280, 720)),
                ("21 to 9", new(1680, 720)),
                ("tall", new(720, 1280)),
            }
        )
        {
            Host.Get<Application>().Resize(size, false);
            Run.Step();
            var corners = new Vector2[4];
            _paper.Rect.GetCorners(corners);
            // A corner exactly on the edge still passes. The message names the window, since the
            // same check runs for four of them.
            Assert.All(corners, c =>
                Assert.True(c.X >= 0 && c.Y >= 0 && c.X <= size.X && c.Y <= size.Y, $"{name}: {c} lies outside {size}")
            );
            yield return name;
        }
    }
}
