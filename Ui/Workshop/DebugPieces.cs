/*
 * Builds the flat controls that the developer tools share. Sheet, DebugButton, DebugField and
 * DebugText each add a coloured image to a UiBuilder and fill it in a callback. They rely on that
 * callback having run when Part returns, because it sets the control that they give back.
 * SetButtonOn later colours such a button through its Face.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Ui.Workshop;

/// <summary>Plain pieces for tools: small, flat, in English.</summary>
internal static class DebugPieces
{
    public static readonly Vector4 Back = new(.1f, .11f, .14f, .88f),
        On = new(0, 1, 0, 1),
        Off = new(.5f, .5f, .5f, 1);
    /// <summary>
    /// Line is made from Text, so it follows changes there, and Text has to stand before it because
    /// static fields are set in the order they are written. Dark is independent of both.
    /// </summary>
    public static readonly TextStyle Text = new(Face.Medium, 20, Vector4.One),
        Line = Text with { Wraps = false, Least = 13 },
        Dark = new(Face.SemiBold, 20, new(.05f, .05f, .08f, 1), Wraps: false, Least: 13);

    public static Image Sheet(this UiBuilder ui, string name, in Place place, Action<UiBuilder> content) =>
        ui.Part<Image>(name, place, i => i.Color = Back, content);

    public static Button DebugButton(this UiBuilder ui, string text, in Place place, Action click)
    {
        Button button = null!;
        ui.Part<Image>(
            text,
            place,
            i => i.Color = Vector4.One with { W = .9f },
            b =>
            {
                b.Label(text, Dark, Place.Fill(6, 0, 6, 0), Align.Center);
                // The face is the image that Part has just made. SetButtonOn colours the button
                // through it and would fail without one.
                button = b.Object.Add<Button>(x => x.Face = b.Object.Get<Image>());
                button.SetClick(click);
            }
        );
        return button;
    }

    public static TextField DebugField(this UiBuilder ui, string hint, in Place place, Action<string>? submitted = null)
    {
        TextField field = null!;
        ui.Part<Image>(
            hint,
            place,
            i => i.Color = Vector4.One,
            f =>
            {
                // Typed text and hint share the same margins, so the hint lies exactly where the
                // typing will begin.
                var (label, empty) = (
                    f.Label("", Dark, Place.Fill(8, 0, 8, 0)),
                    f.Label(hint, Dark with { Color = Off }, Place.Fill(8, 0, 8, 0))
                );
                Image caret = null!;
                f.Box("Line", Place.Fill(8, 0, 8, 0), l =>
                    caret = l.Fill(Dark.Color, new Place(new(0, .5f), new(0, .5f), new(.5f), Vector2.Zero, new(2, 22)))
                );
                field = f.Object.Add<TextField>(x =>
                {
                    x.Label = label;
                    x.Hint = empty;
                    x.Caret = caret;
                    x.Submitted = submitted;
                });
            }
        );
        return field;
    }

    /// <summary>Several lines, to be pasted into.</summary>
    public static TextField DebugText(this UiBuilder ui, string hint, in Place place)
    {
        TextField field = null!;
        ui.Part<Image>(
            hint,
            place,
            i => i.Color = Vector4.One,
            f =>
            {
                var style = Dark with { Size = 15, Wraps = true };
                var (label, empty) = (
                    f.Label("", style, Place.Fill(8, 4, 8, 4), Align.TopLeft),
                    f.Label(hint, style with { Color = Off }, Place.Fill(8, 4, 8, 4), Align.TopLeft)
                );
                // No submit action is set here, unlike in DebugField, so callers read Text when
                // they need it, as MovementPreviewBehaviour does.
                field = f.Object.Add<TextField>(x => (x.Label, x.Hint) = (label, empty));
            }
        );
        return field;
    }
}

/// <summary>
/// Expects a button whose Face is set, as DebugButton leaves it.
/// </summary>
public static class DebugButtonsExtension
{
    /// <summary>Green when it is on, grey when it is off.</summary>
    public static void SetButtonOn(this Button button, bool isOn) => button.Face!.Color = isOn ? DebugPieces.On : DebugPieces.Off;
}
