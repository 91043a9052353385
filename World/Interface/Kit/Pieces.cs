using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>
/// The words in which the game writes down its interface, on top of the engine's own. A place is always that of what is seen;
/// shadows stand outside it.
/// </summary>
public static class Pieces
{
    private const float ShadowRoom = 12,
        WidestInTall = 656;

    /// <summary>A piece of the kit under its name: card, inset, slot, niche, panel-plain …</summary>
    public static Image Piece(this UiBuilder ui, string name, in Place place, Action<UiBuilder>? content = null)
    {
        var picture = ui.Picture("kit/" + name);
        return ui.Part<Image>(name, place, i => (i.Picture, i.Outset) = (picture, ShadowRoom), content);
    }

    /// <summary>A text of the game, kept in the player's language.</summary>
    public static Label Text(this UiBuilder ui, string key, TextStyle style, in Place place, Align? align = null)
    {
        var label = ui.Label("", style, place, align);
        LocalizationBehaviour.Handle(label, key);
        return label;
    }

    public static Image Icon(this UiBuilder ui, string address, in Place place)
    {
        var picture = ui.Picture(address);
        return ui.Part<Image>(address, place, i => (i.Picture, i.KeepAspect, i.Catches) = (picture, true, false));
    }

    /// <summary>Enamel that carries a name, hung half over an edge: as wide as its text needs, and no wider than it may be.</summary>
    public static Label Sign(this UiBuilder ui, Words text, Vector2 middle, float most = 900, TextStyle? style = null)
    {
        Label label = null!;
        ui.Piece("sign", new Place(new(.5f, 1), new(.5f, 1), new(.5f), middle, new(0, 60)), s =>
        {
            label = s.Label("", style ?? Styles.Title, Place.Fill(34, 4, 34, 6), Align.Center);
            text.PutInto(label);
            s.Object.Add<SignWidth>(w => (w.Label, w.Most) = (label, most));
        });
        return label;
    }

    /// <summary>A sheet for rewards, messages and questions: contour paper, brass corners, its sign half over the upper edge.</summary>
    public static Image Paper(this UiBuilder ui, float width, float height, Words? title, Action<UiBuilder> content, Action? close = null)
    {
        return ui.Piece("panel", Place.Center(width, height), paper =>
            {
                var contour = paper.Picture("kit/contour");
                paper.Part<Image>("contour", Place.Fill(16), i =>
                {
                    i.Picture = contour;
                    i.Mode = ImageMode.Tiled;
                    i.Alpha = .7f;
                    i.Catches = false;
                });
                foreach (var (x, y) in new[] { (0, 0), (0, 1), (1, 0), (1, 1) })
                    paper.Corner(x, y);
                content(paper);
                if (title is { } name)
                    paper.Sign(name, Vector2.Zero, width - 136);
                if (close != null)
                    paper.Close(Place.Corner(Vector2.One, new(32, 32), new(64, 64)), close);
            })
            .Tall(Place.Center(MathF.Min(width, WidestInTall), height));
    }

    /// <summary>The brass corner, over the contour lines.</summary>
    private static void Corner(this UiBuilder ui, int x, int y)
    {
        var corner = ui.Picture("kit/corner");
        var image = ui.Part<Image>("corner", new Place(new(x, y), new(x, y), new(0, 1), Vector2.Zero, new(46, 46)), i =>
            (i.Picture, i.Catches) = (corner, false)
        );
        image.Rect.LocalScale = new(x == 0 ? 1 : -1, y == 1 ? 1 : -1, 1);
    }

    /// <summary>A dark veil that catches every tap under a popup.</summary>
    public static Image Dim(this UiBuilder ui, bool speech = false) => ui.Fill(speech ? Inks.DimSpeech : Inks.Dim, Place.Fill(-2));

    public static Image Ribbon(this UiBuilder ui, string text, in Place place) =>
        ui.Piece("ribbon", place, r =>
            r.Label(text, Styles.Strong with { Color = Inks.White, Wraps = false }, Place.Fill(20, 2, 20, 10), Align.Center)
        );

    public static Image Tip(this UiBuilder ui, string text, in Place place) => ui.Piece("tip", place, t =>
        {
            t.Label(text, Styles.Tip, Place.Fill(20, 10, 20, 10));
            t.Image("kit/tip-tail", Place.Bottom(-26, 48, 38));
        });

    /// <summary>The name of a thing in the world, small and dark; a tap on it is a tap on the thing.</summary>
    public static Button NamePlate(this UiBuilder ui, Words text, in Place place, Action click)
    {
        Button button = null!;
        ui.Piece("tip", place, plate =>
        {
            var label = plate.Label("", Styles.Tip with { Size = 20, Wraps = false }, Place.Fill(0, 0, 0, 2), Align.Center);
            text.PutInto(label);
            plate.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (label, 360, 32));
            button = plate.Object.Add<Button>(b => (b.Sound, b.Bounces) = ("press", true));
            button.SetClick(click);
        });
        return button;
    }

    /// <summary>A bubble whose tail points at the middle of the parent, or so far above it.</summary>
    public static Image Bubble(
        this UiBuilder ui,
        string name,
        Vector2 size,
        Action<UiBuilder> content,
        Action? click = null,
        float above = 0
    )
    {
        var bubble = ui.Piece("bubble", new Place(new(.5f), new(.5f), new(.5f, 0), new(0, above + 17), size), b =>
        {
            content(b);
            var tail = b.Image("kit/bubble-tail", Place.Bottom(-27, 48, 40));
            tail.Catches = false;
            b.Object.Add<InSight>(i => i.Tail = tail.Rect);
            if (click != null)
                b.Object.Add<Button>(x => x.SetClick(click));
        });
        (bubble.Object.Name, bubble.Catches) = (name, click != null);
        return bubble;
    }

    /// <summary>How many things wait: a red seal over an upper right corner.</summary>
    public static Image Mark(this UiBuilder ui, string text) =>
        ui.Piece("mark-count", Place.Corner(Vector2.One, new(11, 14), new(36, 36)), m =>
            m.Label(text, Styles.Small with { Color = Inks.White, Face = Face.Bold, Least = 14 }, Place.Fill(2, 0, 2, 2), Align.Center)
        );

    // ---- bars and counters

    /// <summary>How far something has come. The fill lies inside the trough and is never narrower than high.</summary>
    public static Slider Bar(this UiBuilder ui, Vector4 color, in Place place, bool small = false)
    {
        string size = small ? "-s" : "";
        float room = small ? 2 : 4;
        Slider bar = null!;
        ui.Piece("trough" + size, place, t =>
        {
            RectTransform fill = null!;
            t.Box("Room", Place.Fill(room), inner =>
                fill = inner.Piece("fill" + size, new Place(Vector2.Zero, Vector2.One, new(0, .5f), Vector2.Zero, Vector2.Zero)).Rect
            );
            fill.Object.Get<Image>()!.Color = color;
            bar = t.Object.Add<Slider>(s => (s.Fill, s.LeastFill) = (fill, small ? 10 : 20));
        });
        return bar;
    }

    /// <summary>What somebody has of a thing: a medal with its icon, the number, perhaps a bar and a plus. As wide as it needs.</summary>
    public static Counter Counter(
        this UiBuilder ui,
        Resource resource,
        in Place place,
        string text,
        bool bar = false,
        Action? more = null,
        string sign = "icons/plus"
    )
    {
        Counter counter = null!;
        ui.Piece("counter", place with { SizeDelta = new(0, 56) }, c =>
        {
            counter = c.Object.Add<Counter>();
            counter.Medal = c.Piece("medal", new Place(new(0, 1), new(0, 1), new(.5f), new(30, -28), new(60)), m =>
                counter.Icon = m.Icon(resource.Icon, Place.Center(40, 40))
            );
            counter.Medal.Color = resource.Medal;
            counter.Number = c.Label(text, Styles.Number, Place.Fill());
            if (bar)
                counter.Bar = c.Bar(resource.Bar, Place.Fill(), small: true);
            if (more != null)
                c.Piece("brass-plus", Place.Right(8, 40, 40), p =>
                {
                    p.Icon(sign, Place.Center(24, 24, 0, 1));
                    counter.Plus = p.Object.Add<Button>(b =>
                    {
                        b.SetClick(more);
                        (b.Sound, b.Bounces) = ("press", true);
                    });
                });
            counter.Arrange();
        });
        return counter;
    }
}

/// <summary>Keeps a sign as wide as its name, whatever the language.</summary>
public sealed class SignWidth : Component
{
    private string? _text;

    public Label Label { get; set; } = null!;
    public float Least { get; set; }
    public float Most { get; set; }

    /// <summary>Left and right of the name together.</summary>
    public float Margin { get; set; } = 84;

    protected override void OnEnable() => LateUpdate();

    protected override void LateUpdate()
    {
        if (!ReferenceEquals(_text, Label.Text))
            Fit();
    }

    public void Fit()
    {
        _text = Label.Text;
        ((RectTransform)Transform).Width = Math.Clamp(TextLayout.Measure(_text, Label.Style, tags: Label.Tags).X + Margin, Least, Most);
    }
}

/// <summary>The parts of a counter that change.</summary>
public sealed class Counter : Component
{
    private const float TextFrom = 68;

    public Image Medal { get; set; } = null!;
    public Image Icon { get; set; } = null!;
    public Label Number { get; set; } = null!;
    public Slider? Bar { get; set; }
    public Button? Plus { get; set; }

    /// <summary>Sets the number and makes room for it.</summary>
    public string Text
    {
        get => Number.Text;
        set
        {
            Number.Text = value;
            Arrange();
        }
    }

    /// <summary>Where there is little room it does without its plus.</summary>
    public void ShowPlus(bool shown)
    {
        if (Plus != null)
            Plus.Object.Active = shown;
        Arrange();
    }

    internal void Arrange()
    {
        bool plus = Plus is { Object.Active: true };
        float right = plus ? 58 : 22;
        ((RectTransform)Transform).Width = TextFrom + TextLayout.Measure(Even(Number.Text), Number.Style).X + right;
        Number.Rect.Set(Place.Fill(TextFrom, Bar != null ? 4 : 0, right - 6, Bar != null ? 22 : 2));
        float left = TextFrom - 2,
            end = right - 4;
        Bar?.Rect.Set(new Place(Vector2.Zero, new(1, 0), new(.5f, 0), new((left - end) / 2, 7), new(-left - end, 14)));
        Object.Parent?.Get<LayoutGroup>()?.Ask();
    }

    /// <summary>Every digit as wide as the widest, so that nothing trembles while it counts.</summary>
    private static string Even(string text) => string.Create(text.Length, text, static (into, from) =>
        {
            for (int i = 0; i < from.Length; i++)
                into[i] = char.IsAsciiDigit(from[i]) ? '0' : from[i];
        });
}

public static class More
{
    /// <summary>Adds to something that stands already.</summary>
    public static void With(this SceneObject at, Action<UiBuilder> content) => content(new UiBuilder(at));
}
