/*
 * Builds the kit's buttons, switches, draggers and text fields on a UiBuilder. The plate kinds and
 * the cross share Plate, while the others put their own pieces together. Each of these builders
 * makes its pictures and children in a callback, adds the component that answers the player, and
 * hands it out through a local, so the callback has to run before the method returns. The words of
 * a plate lie in a box with an IconText, which sets icon and label anew whenever its rect or its
 * text has changed.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>What is pressed. Brass acts, slate closes, ends or goes back, tickets offer, tokens lead to another screen.</summary>
public static class Buttons
{
    /// <summary>
    /// What is main differs only in its larger letters. The first "brass" picks the pictures, the
    /// last one the sound.
    /// </summary>
    public static Button Brass(this UiBuilder ui, Words text, in Place place, Action click, string? icon = null, bool main = false) =>
        ui.Plate("brass", text, place, click, icon, main ? Styles.Button with { Size = 32 } : Styles.Button, "brass");

    public static Button Slate(this UiBuilder ui, Words text, in Place place, Action click, string? icon = null) =>
        ui.Plate("slate", text, place, click, icon, Styles.Button with { Color = Inks.White }, "press");

    /// <summary>Lets somebody in who likes to come: an offer, never what leads on.</summary>
    public static Button Ticket(this UiBuilder ui, Words text, in Place place, Action click, string? icon = null) =>
        ui.Plate("ticket", text, place, click, icon, Styles.Button with { Size = 24 }, "brass");

    /// <summary>The slate square with a cross.</summary>
    public static Button Close(this UiBuilder ui, in Place place, Action click) =>
        ui.Plate("slate", "", place, click, "icons/close", Styles.Button, "press");

    /// <summary>Changes the words on a button.</summary>
    public static Button Says(this Button button, Words text)
    {
        // Looks among inactive objects too, so a hidden button can be reworded. Plate and Token
        // both make a label even where the words are empty, so there is one to find.
        text.PutInto(button.Object.GetBelow<Label>(inactive: true)!);
        return button;
    }

    /// <summary>
    /// The kind names the piece and its pictures alike: "brass" asks for kit/brass and for the same
    /// name with -hover, -pressed and -off. A new kind needs all four.
    /// </summary>
    private static Button Plate(
        this UiBuilder ui,
        string kind,
        Words text,
        in Place place,
        Action click,
        string? icon,
        TextStyle style,
        string sound
    )
    {
        Button button = null!;
        ui.Piece(kind, place, b =>
        {
            // Piece puts an Image on the very object that the callback builds on, so this lookup
            // finds it.
            var face = b.Object.Get<Image>()!;
            RectTransform content = null!;
            // The box ends 8 above the lower edge, which centres icon and words 4 higher than the
            // plate itself.
            content = b.Box("Content", Place.Fill(0, 0, 0, 8), c => c.IconAndText(icon, text, style));
            var looks = new Looks(
                b.Picture($"kit/{kind}"),
                b.Picture($"kit/{kind}-hover"),
                b.Picture($"kit/{kind}-pressed"),
                b.Picture($"kit/{kind}-off"),
                3
            );
            button = b.Object.Add<Button>(x =>
            {
                x.Face = face;
                x.Content = content;
                x.Looks = looks;
                x.Sound = sound;
                x.Bounces = true;
            });
            button.SetClick(click);
        });
        return button;
    }

    /// <summary>Takes the player to another screen.</summary>
    /// <param name="hasName">false: the picture has all the room</param>
    public static Button Token(this UiBuilder ui, Words text, string icon, in Place place, Action click, bool hasName = true)
    {
        Button button = null!;
        ui.Piece("token", place, b =>
        {
            var face = b.Object.Get<Image>()!;
            var content = b.Box("Content", Place.Fill(), c =>
            {
                // With a name the picture moves to the top, 38 large in a wide window and 64 in a
                // tall one. Without one it is 54 large and centred, and has no second place for
                // tall windows.
                var picture = c.Icon(icon, hasName ? Place.Top(8, 38, 38) : Place.Center(54, 54));
                if (hasName)
                    picture.Tall(Place.Top(10, 64, 64));
                // Stretches along the lower edge: 12 free at the left, at the right and below, and
                // 26 high.
                var name = c.Label(
                    "",
                    Styles.Small with
                    {
                        Size = 20,
                        Color = Inks.Ink,
                    },
                    new Place(Vector2.Zero, new(1, 0), new(.5f, 0), new(0, 12), new(-24, 26)),
                    Align.Center
                );
                text.PutInto(name);
            });
            // A token has no picture for being off, hence the null.
            var looks = new Looks(b.Picture("kit/token"), b.Picture("kit/token-hover"), b.Picture("kit/token-pressed"), null, 3);
            button = b.Object.Add<Button>(x =>
            {
                x.Face = face;
                x.Content = content;
                x.Looks = looks;
                x.Sound = "press";
                x.Bounces = true;
            });
            button.SetClick(click);
        });
        return button;
    }

    /// <summary>An icon and a text, centred as one; the text gives way when there is too little room.</summary>
    public static IconText IconAndText(this UiBuilder ui, string? icon, Words text, TextStyle style)
    {
        var image = icon == null ? null : ui.Icon(icon, Place.Left(0, 40, 40));
        var label = ui.Label("", style, Place.Fill(), Align.Center);
        text.PutInto(label);
        // Both are set while the component is being added, because OnEnable arranges at once and
        // reads the label. The places given above only hold until then.
        return ui.Object.Add<IconText>(i => (i.Icon, i.Label) = (image, label));
    }

    /// <summary>
    /// The invisible Image fills the whole place and takes the taps; the mark inside is 88 by 48
    /// and lets them through.
    /// </summary>
    public static Toggle Toggle(this UiBuilder ui, in Place place, bool on, Action<bool> changed)
    {
        Toggle toggle = null!;
        ui.Part<Image>(
            "Toggle",
            place,
            t => t.Color = Vector4.Zero,
            t =>
            {
                var pictures = (t.Picture("kit/toggle-on"), t.Picture("kit/toggle-off"));
                var mark = t.Part<Image>("Mark", Place.Center(88, 48), i => (i.Outset, i.Catches) = (12, false));
                toggle = t.Object.Add<Toggle>(x =>
                {
                    x.Mark = mark;
                    x.Pictures = pictures;
                    x.Changed = changed;
                    x.Sound = "press";
                });
                toggle.On = on;
            }
        );
        return toggle;
    }

    /// <summary>A value that is chosen by dragging; higher than it looks, so that a finger finds it.</summary>
    public static Slider Dragger(this UiBuilder ui, in Place place, float value, Action<float> changed)
    {
        Slider slider = null!;
        ui.Part<Image>(
            "Dragger",
            place,
            i => i.Color = Vector4.Zero,
            d =>
            {
                RectTransform fill = null!,
                    handle = null!;
                // The trough is 28 high and its room lies 4 inside, which leaves 28 - 2 * 4 = 20
                // for the fill. LeastFill below is the same 20, so the fill never gets narrower
                // than high.
                d.Piece("trough", new Place(new(0, .5f), new(1, .5f), new(.5f), Vector2.Zero, new(0, 28)), t =>
                    t.Box("Room", Place.Fill(4), r =>
                        fill = r.Piece("fill", new Place(Vector2.Zero, Vector2.One, new(0, .5f), Vector2.Zero, Vector2.Zero)).Rect
                    )
                ).Catches = false;
                fill.Object.Get<Image>()!.Color = Tint.Of(0xE6AE4B);
                d.Box("Way", Place.Fill(16, 0, 16, 0), w => handle = w.Piece("knob", Place.Center(40, 44)).Rect);
                slider = d.Object.Add<Slider>(s => (s.Fill, s.LeastFill, s.Handle) = (fill, 20, handle));
                // The value comes before Changed, so that setting the start is not reported as if
                // the player had dragged.
                slider.Value = value;
                slider.Changed = changed;
            }
        );
        return slider;
    }

    public static TextField Field(this UiBuilder ui, in Place place, string hint, Action<string>? submitted = null)
    {
        TextField field = null!;
        ui.Piece("field", place, f =>
        {
            var face = f.Object.Get<Image>()!;
            // Text and hint have the same place and differ only in colour, so both begin at the
            // same point. Neither wraps: the field has one line.
            var label = f.Label("", Styles.Body with { Wraps = false }, Place.Fill(20, 0, 20, 2));
            var empty = f.Label(hint, Styles.Body with { Wraps = false, Color = Inks.SoftInk }, Place.Fill(20, 0, 20, 2));
            Image caret = null!;
            // The line has the same 20 at its sides as the label, so the caret's zero is where the
            // text begins.
            f.Box("Line", Place.Fill(20, 0, 20, 0), l =>
                caret = l.Fill(Inks.Ink, new Place(new(0, .5f), new(0, .5f), new(.5f), Vector2.Zero, new(3, 28)))
            );
            var looks = new Looks(f.Picture("kit/field"));
            var focused = f.Picture("kit/field-focus");
            field = f.Object.Add<TextField>(x =>
            {
                x.Face = face;
                x.Looks = looks;
                x.FocusedPicture = focused;
                x.Label = label;
                x.Hint = empty;
                x.Caret = caret;
                x.Submitted = submitted;
            });
        });
        return field;
    }
}

/// <summary>Keeps an icon and its text together in the middle.</summary>
public sealed class IconText : Component
{
    private const float Margin = 20,
        Gap = 10,
        Narrow = 100; // there the text stands alone
    /// <summary>
    /// What the last pass worked from. The text starts as null, which no label with a string
    /// matches, so the first pass is not skipped.
    /// </summary>
    private int _layouts = -1;
    private string? _text;
    private bool _isIconAway;

    public Image? Icon { get; set; }
    public Label Label { get; set; } = null!;

    /// <summary>The icon stands behind the text: it points on.</summary>
    public bool IconLast { get; set; }

    /// <summary>
    /// Setting it moves nothing yet; the next LateUpdate sees the new string and arranges.
    /// </summary>
    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    protected override void OnEnable() => Arrange();

    protected override void LateUpdate() => Arrange();

    private void Arrange()
    {
        var rect = (RectTransform)Transform;
        // Only the layout count and the string are compared. A change of IconLast or of the
        // label's style alone waits for the next new layout or text. An equal text in another
        // string object merely costs one more pass.
        if (rect.Layouts == _layouts && ReferenceEquals(_text, Label.Text))
            return;
        (_layouts, _text) = (rect.Layouts, Label.Text);
        // Only an icon with words beside it can give way: at a width of 99 it is switched off, at
        // 100 it stays.
        bool isNarrow = Icon != null && Label.Text != "" && rect.Width < Narrow;
        if (isNarrow != _isIconAway)
            Icon!.Object.Active = !(_isIconAway = isNarrow);
        if (Icon == null || isNarrow)
        {
            // The margin shrinks with the width: 20 from 250 upwards, but 6.4 at 80.
            float side = MathF.Min(Margin, rect.Width * .08f);
            Label.Rect.Set(Place.Fill(side, 0, side, 0));
            return;
        }
        if (Label.Text == "")
        {
            // Alone, the icon is at most 40 and keeps 8 free at each side and 6 above and below; a
            // width of 48 leaves it 32.
            Icon.Rect.Set(Place.Center(MathF.Min(40, rect.Width - 16), MathF.Min(40, rect.Height - 12)));
            return;
        }
        // In a rect of 240 by 60, a text that measures 100 gives size 40 and left (240 - 40 - 10 -
        // 100) / 2 = 45. One that measures 200 is held to 150, and left is then just the margin of
        // 20.
        float size = MathF.Min(40, rect.Height - 16),
            text = MathF.Min(TextLayout.Measure(Label.Text, Label.Style).X, rect.Width - 2 * Margin - size - Gap),
            left = (rect.Width - size - Gap - text) / 2;
        // In the first case the icon stands at 45, or with IconLast at 45 + 100 + 10 = 155.
        Icon.Rect.Set(Place.Left(IconLast ? left + text + Gap : left, size, size));
        // The words start at 95, or at 45 with IconLast. The label is one wider than the text,
        // which leaves room for rounding.
        Label.Rect.Set(new Place(new(0, 0), new(0, 1), new(0, .5f), new(IconLast ? left : left + size + Gap, 0), new(text + 1, 0)));
    }
}
