/*
 * Lays the kit's widgets out on one canvas and then works them with pointer and keys. Build gives
 * most of the callbacks a word to add to a shared list, and keeps the widgets that Walk needs
 * later in fields. Walk turns one button off, taps, holds, drags and types, then compares the list
 * and the slider with what those steps must have caused. The order of the input matters, since the
 * list is checked by position.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Every widget of the kit: resting, under the pointer, pressed and off.</summary>
public sealed class ControlsDemonstration : Demonstration
{
    /// <summary>
    /// What the callbacks reported, oldest first.
    /// </summary>
    private readonly List<string> _heard = [];
    private Button _off = null!,
        _pressed = null!;
    private Slider _dragger = null!;
    private Toggle _toggle = null!;

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Tint.Of(0xB9C7BE), Place.Fill());
            ui.Brass(Words.Literal("Open"), Place.At(24, 24, 200, 72), () => _heard.Add("Open"));
            _pressed = ui.Brass(Words.Literal("Double it"), Place.At(240, 24, 260, 72), () => _heard.Add("Double"), "icons/show");
            // Its word would land between Open and Map if the button still answered after Walk has
            // turned it off.
            _off = ui.Brass(Words.Literal("Too early"), Place.At(516, 24, 200, 72), () => _heard.Add("never"));
            ui.Slate(Words.Literal("Leave"), Place.At(732, 24, 200, 72), () => _heard.Add("Leave"));
            ui.Close(Place.At(948, 28, 64, 64), () => _heard.Add("Close"));
            ui.Brass(Words.Literal("Ask the delver first"), Place.At(1028, 24, 228, 72), () => { });

            ui.Token(Words.Literal("Map"), "icons/map", Place.At(24, 120, 96, 96), () => _heard.Add("Map"));
            ui.Token(Words.Literal("Camp"), "icons/camp", Place.At(136, 120, 96, 96), () => { }).Object.With(t => t.Mark("2"));
            ui.Counter(Resource.Survey, Place.At(260, 140, 0, 0), "Level 7", bar: true).Bar!.Value = .45f;
            ui.Counter(Resource.Lunch, Place.At(460, 140, 0, 0), "34/60", bar: true, more: () => _heard.Add("More")).Bar!.Value = .57f;
            ui.Counter(Resource.Tallies, Place.At(690, 140, 0, 0), Styles.Thousands(1240));
            ui.Counter(Resource.Lampstones, Place.At(860, 140, 0, 0), "86", more: () => { });

            float x = 24;
            foreach (
                string piece in new[]
                {
                    "panel-plain",
                    "card",
                    "inset",
                    "slot",
                    "niche",
                    "rare-spark",
                    "rare-glow",
                    "rare-flame",
                    "rare-star",
                }
            )
            {
                // Nine pieces, 122 wide and 138 apart, leave gaps of 16; the last runs from 1128
                // to 1250 and so fits the width of 1280. Another piece would need a second row.
                ui.Piece(piece, Place.At(x, 250, 122, 140), c =>
                    c.Label(
                        piece,
                        Styles.Small with
                        {
                            Color = piece == "niche" ? Inks.Cream : Inks.Ink,
                            Least = 14,
                        },
                        Place.Fill(12),
                        Align.Center
                    )
                );
                x += 138;
            }
            float y = 420;
            foreach (
                var (resource, value) in new[]
                {
                    (Resource.Lunch, .2f),
                    (Resource.Tallies, .38f),
                    (Resource.Lampstones, .54f),
                    (Resource.Survey, .7f),
                    (Resource.Word, 1f),
                }
            )
            {
                // Five bars, 40 apart, each with a different filling from .2 to a full 1.
                ui.Bar(resource.Bar, Place.At(24, y, 300, 28)).Value = value;
                y += 40;
            }
            // Reports with one decimal, and may do so many times during a drag, so the number of
            // entries is not fixed.
            _dragger = ui.Dragger(Place.At(360, 410, 280, 56), .6f, v => _heard.Add($"{v:0.0}"));
            _toggle = ui.Toggle(Place.At(360, 480, 100, 56), true, on => _heard.Add($"{on}"));
            ui.Toggle(Place.At(480, 480, 100, 56), false, _ => { });
            ui.Field(Place.At(680, 412, 280, 60), "Name of the delver", t => _heard.Add(t));
            ui.Ribbon("Surveyor's breakfast", Place.At(680, 500, 280, 54));
            ui.Tip("The delver finds the last stone nobody can find.", Place.At(1000, 412, 256, 84));
            ui.Image("kit/stamp", Place.At(1050, 540, 120, 120));
            ui.Piece("bubble", Place.At(360, 570, 400, 110), b =>
                b.Label("Count the steps.\nThen count again.", Styles.Body, Place.Fill(24, 10, 24, 10))
            );
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        _off.Interactable = false;
        Run.Step(2);
        Run.Tap("Open");
        Run.Tap("Too early");
        Run.Tap("Map");
        // Pressed by hand instead of with Tap, which would leave no moment to take the picture
        // while the button is down.
        Run.Devices.Position = _pressed.Rect.Center;
        Run.Devices.Hold(PointerButton.Left, true);
        Run.Step(2);
        yield return "one pressed, one off";
        // Letting go over the button completes the click, and only then is Double heard. That
        // makes it third, after Open and Map.
        Run.Devices.Hold(PointerButton.Left, false);
        Run.Step();
        // The slider starts at .6; 130 to the left should leave it near .12, which is checked
        // below with .03 to spare.
        Run.Drag(_dragger.Handle!.Center, _dragger.Handle.Center + new Vector2(-130, 0));
        // It was built switched on, so one tap reports False.
        Run.Tap(_toggle.Rect.Center);
        // The empty field is found by its hint, and the tap makes it take the typing that follows.
        Run.Tap("Name of the delver");
        Run.Type("Barnaby");
        // Only the first three are compared, because the entries of slider and field come after
        // them in varying number.
        Assert.Equal(["Open", "Map", "Double"], _heard.Take(3));
        Assert.Contains("False", _heard);
        Assert.Equal(.12f, _dragger.Value, .03f);
        yield return new Shot("moved and typed").Differs();
    }
}
