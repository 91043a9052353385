/*
 * Checks the interface from the geometry of a single rectangle up to keyboard and pointer. A test
 * usually builds a canvas in a HeadlessHost, keeps references to what the building callbacks made,
 * calls Step so that the layout settles, then changes something or plays taps, drags and keys and
 * compares. Places made by Place.At count down from the top left, while screen points count up
 * from the bottom left of a screen 720 high, so a control at the top is tapped near Y 700. Page
 * and Diary serve the pointer tests, NoPainter the allocation test.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Xunit;

namespace Quarrymoor.Rules.Engine;

public sealed class InterfaceTests
{
    private static readonly TextStyle Plain = new(Face.Medium, 24, new(0, 0, 0, 1));

    [Theory]
    // anchors, pivot, position, size delta → lower left and upper right corner in a parent of 200 × 100
    [InlineData(
        0,
        0,
        0,
        0,
        .5,
        .5,
        10,
        20,
        40,
        30, /**/
        -10,
        5,
        30,
        35
    )]
    [InlineData(
        1,
        1,
        1,
        1,
        1,
        1,
        -10,
        -20,
        40,
        30, /**/
        150,
        50,
        190,
        80
    )]
    [InlineData(
        0,
        0,
        1,
        1,
        .5,
        .5,
        0,
        0,
        -20,
        -10, /**/
        10,
        5,
        190,
        95
    )]
    [InlineData(
        0,
        .5,
        1,
        .5,
        0,
        0,
        5,
        0,
        0,
        30, /**/
        5,
        50,
        205,
        80
    )]
    [InlineData(
        .25,
        .5,
        .75,
        1,
        0,
        1,
        0,
        0,
        0,
        0, /**/
        50,
        50,
        150,
        100
    )]
    public void RectanglesFollowTheirAnchors(
        float ax,
        float ay,
        float bx,
        float by,
        float px,
        float py,
        float qx,
        float qy,
        float sx,
        float sy,
        float left,
        float bottom,
        float right,
        float top
    )
    {
        using var run = new HeadlessHost();
        var parent = new RectTransform(new Place(default, default, default, default, new(200, 100)));
        run.Host.Root.Add("parent", parent);
        // Size is the anchor span times the parent's size plus the size delta, and the pivot is
        // put at the position counted from the anchors. In the fourth row the anchors span 1 × 0
        // of 200 × 100, so the size is 200 × 30, and pivot 0, 0 at 5, 0 from the line at half
        // height gives 5, 50 to 205, 80.
        var rect = new RectTransform(new Place(new(ax, ay), new(bx, by), new(px, py), new(qx, qy), new(sx, sy)));
        parent.Object.Add("child", rect);
        Span<Vector2> corners = stackalloc Vector2[4];
        rect.GetCorners(corners);
        Assert.Equal((new(left, bottom), new(right, top)), (corners[0], corners[2]));
        Assert.Equal(new Vector2(right - left, top - bottom), rect.Size);

        // The way back is tried twice: first a rectangle with zero position and size delta regains
        // its shape through the offsets alone, then the local position alone must restore the
        // anchored one.
        var (low, high, place) = (rect.OffsetMin, rect.OffsetMax, rect.LocalPosition); // and back
        rect.Set(new Place(new(ax, ay), new(bx, by), new(px, py), default, default));
        (rect.OffsetMin, rect.OffsetMax) = (low, high);
        Assert.Equal(place, rect.LocalPosition);
        rect.AnchoredPosition = default;
        rect.LocalPosition = place;
        Assert.Equal(new Vector2(qx, qy), rect.AnchoredPosition);

        // The parent grows by 200, and the child takes the share its anchors span: row three goes
        // from 180 to 380, row one, with both anchors at one point, stays at 40. No frame runs in
        // between, so a size read earlier must not be handed out again.
        parent.Size = new(400, 100); // what was read before follows its parent
        Assert.Equal((right - left) + (bx - ax) * 200, rect.Size.X, .01f);
    }

    [Fact]
    public void ACanvasCountsInPixelsOfTheScreen()
    {
        using var run = new HeadlessHost();
        RectTransform box = null!;
        var canvas = run.Host.Root.AddCanvas("canvas", 0, ui => box = ui.Box("box", Place.TopRight(10, 10, 100, 50)));
        // The scales fit the smaller of width / 1280 and height / 720: 1024 × 768 gives .8 and not
        // 1.07. For the upright screen they fit the same rule with the two reference lengths
        // exchanged, hence 1 and not .56.
        foreach (
            var (width, height, scale) in new[] { (1280, 720, 1f), (1920, 1080, 1.5f), (1680, 720, 1f), (1024, 768, .8f), (720, 1280, 1f) }
        )
        {
            run.Host.Get<Application>().Resize(new(width, height), false);
            Assert.Equal(scale, canvas.Scale, 1e-4f);
            // Out takes a point counted from the pivot, so this is the upper right corner on the
            // screen. Its distance of 10 to both edges grows with the scale: at 1920 × 1080 the
            // corner must lie at 1905, 1065.
            var corner = box.Out(box.Size * (Vector2.One - box.Pivot));
            Assert.True(
                Vector2.Distance(new Vector2(width, height) - new Vector2(10 * scale), corner) < .01f,
                $"{width} × {height}: {corner}"
            );
        }
    }

    [Fact]
    public void RowsColumnsAndGridsMakeRoom()
    {
        using var run = new HeadlessHost();
        Stack column = null!,
            row = null!;
        Label text = null!;
        RectTransform a = null!,
            b = null!,
            c = null!;
        run.Host.Root.AddCanvas("canvas", 0, ui => column = ui.Column(
                Place.At(0, 0, 300, 10),
                10,
                list =>
                {
                    a = list.Box("a", Place.At(0, 0, 50, 40));
                    row = list.Row(
                        Place.At(0, 0, 0, 0),
                        5,
                        r =>
                        {
                            b = r.Box("b", Place.At(0, 0, 30, 20));
                            text = r.Label("two words", Plain, Place.At(0, 0, 100, 24));
                            text.Object.Add<LayoutItem>();
                        },
                        s => s.FitsWidth = s.FitsHeight = true
                    );
                    c = list.Box("c", Place.At(0, 0, 50, 30));
                },
                s => s.FitsHeight = true
            ));
        run.Step();
        float TopOf(RectTransform r) => 720 - r.Out(r.Size * (Vector2.One - r.Pivot)).Y;
        Assert.Equal((0, 40 + 10 + 24 + 10), (TopOf(a), TopOf(c)));
        Assert.Equal(40 + 24 + 30 + 20, column.Rect.Size.Y);
        float width = row.Rect.Size.X;
        Assert.Equal(35 + text.Wanted(1000).X, width, .01f);

        text.Text = "two words more"; // a change deep inside reaches the outermost
        // What is inactive or destroyed takes neither room nor gap: the row shrinks to the text
        // alone, and the last box moves up from 40 + 10 + 24 + 10 = 84 to 34. One step has to
        // carry the change from label to row to column.
        b.Object.Active = false;
        a.Object.Destroy();
        run.Step();
        Assert.Equal(text.Wanted(1000).X, row.Rect.Size.X, .01f);
        Assert.Equal(24 + 10, TopOf(c));

        Grid grid = null!;
        // Two cells of 40 and a gap of 10 fill 90 of the 100; a third would need 140. Five boxes
        // thus take three rows, 3 × 30 + 2 × 5 = 100 high, and the fifth starts 2 × 35 = 70 below
        // the top.
        run.Host.Root.AddCanvas("grid", 1, ui => grid = ui.Grid(
                Place.At(0, 0, 100, 0),
                new(40, 30),
                new(10, 5),
                g =>
                {
                    for (int i = 0; i < 5; i++)
                        g.Box($"{i}", default);
                },
                g => g.FitsHeight = true
            ));
        run.Step();
        Assert.Equal((100, 3 * 30 + 2 * 5), (grid.Rect.Size.X, grid.Rect.Size.Y));
        Assert.Equal(2 * 35, TopOf((RectTransform)grid.Object.Children[4].Transform));
        // The count has to stand still while nothing changes; a layout that asked for itself again
        // would raise it during the ten frames.
        int layouts = grid.Rect.Layouts;
        run.Step(10);
        Assert.Equal(layouts, grid.Rect.Layouts);
    }

    [Fact]
    public void WhatLiesDeepInsideIsAsBroadAsTheOutermostAtOnce()
    {
        using var run = new HeadlessHost();
        Stack outer = null!,
            inner = null!;
        Label text = null!;
        RectTransform below = null!;
        run.Host.Root.AddCanvas("canvas", 0, ui => outer = ui.Column(
                Place.At(0, 0, 600, 400),
                0,
                o =>
                {
                    inner = o.Column(
                        Place.At(0, 0, 100, 0),
                        0,
                        i =>
                        {
                            text = i.Label("some words that need a line or two", Plain with { Wraps = true }, Place.At(0, 0, 100, 0));
                            text.Object.Add<LayoutItem>();
                        },
                        static s => s.FitsHeight = s.Stretches = true
                    );
                    below = o.Box("below", Place.At(0, 0, 10, 10));
                },
                static s => s.Stretches = true
            ));
        // The width has to travel down through both columns before the wrapped height travels up,
        // all within one Step. Narrowing to 120 and widening to 300 would reveal a height left
        // over from the width before, whichever way it changed.
        foreach (int width in (int[])[600, 120, 300])
        {
            outer.Rect.Width = width;
            outer.Ask();
            run.Step();
            Assert.Equal((width, text.Wanted(width).Y), (text.Rect.Width, inner.Rect.Height));
            Assert.Equal(text.Wanted(width).Y, -below.Place.Position.Y, .01f);
        }
    }

    [Fact]
    public void TextWrapsFitsAndCounts()
    {
        TextLayout Lay(string text, TextStyle style, float width, float height)
        {
            var layout = new TextLayout();
            layout.Set(text, style, new(width, height), Align.TopLeft);
            return layout;
        }
        int Lines(TextLayout l) => l.Letters.Select(x => x.Position.Y).Distinct().Count();

        // Blanks around the equals sign are accepted, known tags are taken out of the letters, and
        // an unknown one stays as text. Blanks count as letters, so in the remaining sentence
        // index 4 is the r of red, 12 the l of large and 18 the b of bold.
        var marked = Lay("One <color=#FF0000>r</color>ed and <size = 40>large</size> <b>b</b>old <what>", Plain, 1000, 100);
        Assert.Equal("One red and large bold <what>", string.Concat(marked.Letters.Select(l => l.Character)));
        Assert.Equal((new Vector4(1, 0, 0, 1), 40, Face.Bold), (marked.Letters[4].Color, marked.Letters[12].Size, marked.Letters[18].Face));
        Assert.Equal(1, Lines(marked)); // letters of all sizes stand on one line

        Assert.Equal([1, 2, 3], new[] { 400, 160, 90 }.Select(w => Lines(Lay("three words here", Plain, w, 100))));
        Assert.Equal(1, Lines(Lay("onelongwordwithoutablank", Plain, 50, 100)));
        Assert.Equal(1, Lines(Lay("1\u00A0240", Plain, 20, 100))); // a no-break space keeps a number together
        Assert.Equal(2, Lines(Lay("a\nb", Plain, 400, 100)));

        // Least allows the size to sink from 24 until the text fits. One size larger must be too
        // wide, so the result is the largest whole step that fits. When even Least is too big, as
        // with 20 in a box 50 wide, the size stops there and the text runs over.
        var fitted = Lay("A title that is too long", Plain with { Wraps = false, Least = 10 }, 150, 30);
        Assert.InRange(fitted.Size, 10, 23);
        Assert.True(fitted.Extent.X <= 150.5f);
        Assert.True(Lay("A title that is too long", Plain with { Wraps = false, Size = fitted.Size + 1 }, 150, 30).Extent.X > 150);
        Assert.Equal(20, Lay("A title that is much too long for anything", Plain with { Wraps = false, Least = 20 }, 50, 30).Size);
        Assert.True(Font.Of(Face.Bold).Has('ж') && Font.Of(Face.Bold).Has('Ω') && !Font.Of(Face.Bold).Has('漢'));
        Assert.True(Lay("漢 stays", Plain, 400, 30).Count == 7);
    }

    /// <summary>
    /// Writes down which pointer events reached its object, in order and under the object's name,
    /// so that a test can compare a whole sequence as one string. Notes starts as null and must be
    /// set when the component is added.
    /// </summary>
    private sealed class Diary : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public List<string> Notes = null!;

        public void OnPointerDown(PointerEvent e) => Notes.Add($"{Object.Name} down");

        public void OnPointerUp(PointerEvent e) => Notes.Add($"{Object.Name} up");

        public void OnPointerClick(PointerEvent e) => Notes.Add($"{Object.Name} click{(e.Clicks > 1 ? " twice" : "")}");
    }

    /// <summary>A list with a button in it, one beside it, and one that is half covered.</summary>
    private static (List<string> Notes, ScrollView Scroll) Page(HeadlessHost run)
    {
        var notes = new List<string>();
        ScrollView scroll = null!;
        run.Host.Root.AddCanvas("page", 0, ui =>
        {
            scroll = ui.Scroll(Place.At(0, 0, 200, 200), list =>
            {
                ((RectTransform)list.Object.Transform).Size = new(200, 600);
                list.Part<Image>("inner", Place.At(0, 0, 200, 50)).Object.Add<Diary>(d => d.Notes = notes);
            });
            ui.Part<Image>("beside", Place.At(300, 0, 100, 100)).Object.Add<Diary>(d => d.Notes = notes);
            // Added last, it lies above the strip from 380 to 400 of the image beside it. Its
            // colour is fully transparent, yet it still takes the taps there.
            ui.Part<Image>("cover", Place.At(380, 0, 100, 100), i => i.Color = Vector4.Zero);
        });
        run.Step();
        return (notes, scroll);
    }

    [Fact]
    public void ClicksBelongToWhereTheyBegan()
    {
        using var run = new HeadlessHost();
        var (notes, scroll) = Page(run);
        Vector2 inner = new(100, 700),
            beside = new(320, 700),
            covered = new(390, 700),
            nothing = new(900, 100);
        string Play(Action act)
        {
            notes.Clear();
            act();
            return string.Join(", ", notes);
        }

        Assert.Equal("beside down, beside up, beside click", Play(() => run.Tap(beside)));
        Assert.Equal("beside down, beside up, beside click twice", Play(() => run.Tap(beside)));
        Assert.Equal("", Play(() => run.Tap(covered)));
        Assert.Equal("", Play(() => run.Tap(nothing)));
        // The target of the press still hears the release, though it happens elsewhere, but a
        // click needs both ends on it.
        Assert.Equal("beside down, beside up", Play(() => run.Drag(beside, nothing)));
        Assert.Equal("", Play(() => run.Drag(nothing, beside)));
        Assert.Equal("inner down, inner up", Play(() => run.Drag(inner, inner + new Vector2(0, 60)))); // it became a drag of the list
        Assert.True(scroll.Content.AnchoredPosition.Y > 30);
        // At Y 715, five below the upper edge of the view, a tap would meet the 50 high image as
        // long as the list had moved by less than 45.
        run.Run(3);
        // it has moved out under the mask
        Assert.Equal("", Play(() => run.Tap(inner with { Y = 715 })));
        Assert.Equal(
            "nothing",
            Assert.Throws<InvalidOperationException>(() => run.Tap("inner")).Message is var m && m.Contains("lies over it") ? "nothing" : m
        );
    }

    [Fact]
    public void AFilterLetsOnlyOneThingThrough()
    {
        using var run = new HeadlessHost();
        var (notes, scroll) = Page(run);
        int reactions = 0;
        var input = run.Host.Get<InterfaceInput>();
        // The filter lets through what lies inside the given object and calls the reaction once
        // for the whole tap, not for down, up and click separately: three notes, one reaction.
        // Filter(null) lifts it, so the outer image adds three more notes and the reaction stays
        // silent.
        input.Filter(scroll.Object, () => reactions++);
        run.Tap(new Vector2(320, 700));
        Assert.Empty(notes);
        run.Tap(new Vector2(100, 700));
        Assert.Equal((3, 1), (notes.Count, reactions));
        input.Filter(null);
        run.Tap(new Vector2(320, 700));
        Assert.Equal((6, 1), (notes.Count, reactions));
    }

    /// <summary>Enter presses what was selected only where a tap would reach it, too.</summary>
    [Theory]
    [InlineData("nothing", true, true), InlineData("the only one", true, true)]
    [
        InlineData("deactivated", false, false),
        InlineData("faded out", false, true),
        InlineData("covered", false, true),
        InlineData("filtered out", false, true),
        InlineData("switched off", false, true)
    ]
    public void EnterPressesWhatATapWouldReach(string happened, bool isPressed, bool staysSelected)
    {
        using var run = new HeadlessHost();
        int clicks = 0,
            reactions = 0;
        Button button = null!;
        Group group = null!;
        run.Host.Root.AddCanvas("page", 0, ui =>
            group = ui.Part<Group>("group", Place.Fill(), null, g =>
                g.Part<Image>("Go", Place.Center(100, 100), null, b => (button = b.Object.Add<Button>()).SetClick(() => clicks++))
            )
        );
        run.Step();
        // The tap is the first click and also selects the button, so Enter has a target; the
        // obstacles come after it. An expected 2 means that Enter got through, 1 that it did not.
        run.Tap("Go");
        switch (happened)
        {
            case "deactivated":
                group.Object.Active = false;
                break;
            case "faded out":
                group.Alpha = 0;
                break;
            case "covered":
                run.Host.Root.AddCanvas("above", 1, ui => ui.Fill(Vector4.One, Place.Fill()));
                break;
            case "filtered out":
                run.Host.Get<InterfaceInput>().Filter(run.Host.Root.Add("other"), () => reactions++);
                break;
            case "the only one":
                // The button lies inside the group and so passes the filter; pressing it by Enter
                // sets off the reaction, just as a tap does.
                run.Host.Get<InterfaceInput>().Filter(group.Object, () => reactions++);
                break;
            case "switched off":
                button.Interactable = false;
                break;
        }
        run.Press(Key.Enter);
        Assert.Equal((isPressed ? 2 : 1, staysSelected), (clicks, run.Host.Get<InterfaceInput>().Selected == button.Object));
        Assert.Equal(happened == "the only one" ? 1 : 0, reactions);
    }

    /// <summary>
    /// Four buttons at the corners of a square, one below them: the arrow keys go to the nearest one that way, and round what is covered.
    /// </summary>
    [Fact]
    public void ArrowKeysLeadFromControlToControl()
    {
        using var run = new HeadlessHost();
        string pressed = "";
        run.Host.Root.AddCanvas("page", 0, ui =>
        {
            foreach (var (name, x, y) in new[] { ("a", 0, 0), ("b", 200, 0), ("c", 0, 200), ("d", 200, 200), ("e", 10, 400) })
                ui.Part<Image>(name, Place.At(x, y, 100, 100), null, b => b.Object.Add<Button>().SetClick(() => pressed += name));
        });
        run.Step();
        run.Tap("a");
        foreach (var key in new[] { Key.Right, Key.Down, Key.Left, Key.Down, Key.Down, Key.Up })
        {
            run.Press(key);
            run.Press(Key.Enter);
        }
        // One letter for the tap and one for each Enter. The second Down finds nothing below e and
        // leaves the selection, so e is pressed twice; Up then prefers c, 10 to the side, to d,
        // 190 to the side.
        Assert.Equal("abdceec", pressed);
        // Covers a and b, which end at 100. Up from c finds nothing it can reach, so c keeps the
        // selection and is pressed again.
        run.Host.Root.AddCanvas("above", 1, ui => ui.Fill(Vector4.One, Place.At(0, 0, 400, 120)));
        run.Press(Key.Up);
        run.Press(Key.Enter);
        Assert.Equal("abdceecc", pressed);
        run.Devices.Hold(Key.Down, true);
        run.Run(.3);
        Assert.Equal("e", run.Host.Get<InterfaceInput>().Selected!.Name);
    }

    /// <summary>However wide the bar becomes after it was filled.</summary>
    [Fact]
    public void ABarIsFilledByItsShare()
    {
        using var run = new HeadlessHost();
        Slider bar = null!;
        RectTransform room = null!,
            fill = null!;
        run.Host.Root.AddCanvas("page", 0, ui => room = ui.Box("room", Place.At(0, 0, 10, 10), r =>
            {
                fill = r.Box("fill", new Place(Vector2.Zero, Vector2.One, new(0, .5f), Vector2.Zero, Vector2.Zero));
                bar = r.Object.Add<Slider>(s => (s.Fill, s.LeastFill, s.Value) = (fill, 10, .01f));
            }));
        // The value was set while the room was 10 wide, and no frame runs before the width is
        // read, so the fill has to follow the room by itself. Its width is 10 + 200 × value: .01
        // gives 12, and 1 gives the full 210.
        room.Width = 210;
        Assert.Equal(10 + 2, fill.Width, .1f);
        bar.Value = .5f;
        Assert.Equal(10 + 100, fill.Width, .1f);
        bar.Value = 1;
        Assert.Equal(210, fill.Width, .1f);
    }

    [Fact]
    public void ATargetThatIsDestroyedWhilePressedHearsNoMore()
    {
        using var run = new HeadlessHost();
        int clicks = 0;
        Button button = null!;
        run.Host.Root.AddCanvas("page", 0, ui => ui.Part<Image>("Go", Place.Center(100, 100), null, b =>
            {
                button = b.Object.Add<Button>();
                button.SetClick(() => clicks++);
            }));
        run.Step();
        // Proves that the button works, which accounts for the one click expected at the end, and
        // leaves the pointer over it for the press that follows.
        run.Tap("Go");
        run.Devices.Hold(PointerButton.Left, true);
        run.Step();
        button.Object.Destroy();
        run.Devices.Hold(PointerButton.Left, false);
        run.Step();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ControlsKeepTheirValues()
    {
        using var run = new HeadlessHost();
        Slider slider = null!;
        Toggle toggle = null!;
        TextField field = null!;
        Group group = null!;
        Choice choice = null!;
        var heard = new List<string>();
        run.Host.Root.AddCanvas("page", 0, ui =>
        {
            group = ui.Part<Group>("group", Place.Fill(), null, g =>
            {
                g.Part<Image>("slider", Place.At(0, 0, 100, 20), null, s => slider = s.Object.Add<Slider>(x =>
                    {
                        (x.Max, x.Whole) = (10, true);
                        x.Handle = s.Box("handle", Place.Left(0, 10, 10));
                        x.Changed = v => heard.Add($"{v}");
                    }));
                g.Part<Image>("toggle", Place.At(0, 40, 100, 20), null, t =>
                    toggle = t.Object.Add<Toggle>(x => x.Changed = on => heard.Add($"{on}"))
                );
                g.Part<Image>("field", Place.At(0, 80, 200, 30), null, f =>
                {
                    var l = f.Label("", Plain, Place.Fill());
                    field = f.Object.Add<TextField>(x =>
                    {
                        x.Label = l;
                        x.Submitted = t => heard.Add(t);
                    });
                });
                g.Part<Image>("choice", Place.At(0, 120, 100, 20), null, c => choice = c.Object.Add<Choice>(x =>
                    {
                        x.Options = [("a", null), ("b", null)];
                        x.Changed = i => heard.Add($"choice {i}");
                    }));
            });
        });
        run.Step();
        run.Tap(new Vector2(42, 710));
        run.Drag(new(42, 710), new(300, 710));
        // A value set by code raises no Changed: "True" is missing from the expected list, and the
        // tap after it reports False.
        toggle.On = true;
        run.Tap("toggle");
        run.Tap("field");
        // Markup typed into a field is plain text. Backspace takes the y, Home and Delete take the
        // first sign, and the exclamation mark typed in the same frame as Enter still belongs to
        // what is submitted.
        run.Type("<b>Barnaby");
        run.Press(Key.Backspace);
        run.Press(Key.Home);
        run.Press(Key.Delete);
        run.Press(Key.End);
        run.Devices.Hold(Key.Enter, true);
        run.Type("!"); // Enter and the last letter come in one frame
        run.Devices.Hold(Key.Enter, false);
        run.Tap("choice");
        run.Tap("choice");
        run.Tap("field");
        // The marking covers the whole text and outlasts the next tap, so typing replaces
        // everything with Wilma. When it is tried again below, a second tap removes the marking,
        // and the new letter is added at the end.
        field.Mark();
        run.Tap("field");
        run.Type("Wilma");
        Assert.Equal("Wilma", field.Text);
        field.Mark();
        run.Tap("field");
        run.Tap("field"); // now the caret stands where it was pressed
        run.Press(Key.End);
        run.Type("!");
        Assert.Equal("Wilma!", field.Text);
        // The drag may report whole numbers on its way to 10, so numbers other than 4 and 10 are
        // dropped. Past the right end the value stays at Max. Wilma is absent because that text
        // was never submitted.
        Assert.Equal(
            ["4", "10", "False", "b>Barnab!", "choice 1", "choice 0"],
            heard.Where(h => h is "4" or "10" || !int.TryParse(h, out _))
        );
        // The group switches off what lies in it; otherwise the tap at 42 would set the slider
        // back to 4.
        group.Interactable = false;
        heard.Clear();
        run.Tap("toggle");
        run.Tap(new Vector2(42, 710));
        Assert.Empty(heard);
        Assert.Equal(10, slider.Value);
    }

    /// <summary>
    /// It just counts the calls, so that drawing adds no allocations of its own to the measured
    /// bytes.
    /// </summary>
    private sealed class NoPainter : IPainter
    {
        public int Letters,
            Quads;

        public void Draw(Texture texture, in Region source, in Quad quad, Vector4 color) => Quads++;

        public void Draw(
            char letter,
            Face face,
            int pixels,
            Vector2 position,
            Vector2 right,
            Vector2 up,
            Vector4 color,
            in ClipArea clip
        ) => Letters++;
    }

    [Fact]
    public void AQuietInterfaceAllocatesNothing()
    {
        using var run = new HeadlessHost();
        var painter = new NoPainter();
        run.Host.Root.AddCanvas("page", 0, ui =>
        {
            for (int i = 0; i < 100; i++)
                ui.Fill(Vector4.One, Place.At(i, 0, 200, 30), b => b.Label("A hundred labels", Plain, Place.Fill()));
        });
        run.Host.On(Phase.Draw, () => run.Host.Get<Canvases>().Draw(painter));
        run.Step(60);
        Assert.Equal(0, run.BytesOf(200));
        // The text has 14 letters without its two blanks, so 100 labels give 1400 a frame, and 100
        // fills give 100 quads. The 660 frames are the 60 of Step and 600 from BytesOf, which fits
        // three rounds of 200.
        Assert.Equal((660 * 1400, 660 * 100), (painter.Letters, painter.Quads));
    }
}
