/*
 * Builds and arranges what is seen of a talk: portrait, name plate, and a bubble with text, page
 * count and two buttons. OnCreate makes the parts and Fill the inside of the bubble; Show then
 * says on which side the speaker stands, if anybody does. Arrange works out every position from
 * that side and the shape of the window, so it runs after each Show and whenever WindowShape
 * reports a change. The words themselves are put in from outside, through Dialog, NpcName and
 * NpcImage.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Speech;

/// <summary>
/// The look of a talk: who speaks stands at one side, the bubble beside them with its tail at the mouth. In a tall window the bubble lies
/// below, and they stand behind it. A tap anywhere shows the whole line, the next one turns the page.
/// </summary>
internal sealed class SpeechBubbleLayout : Component
{
    /// <summary>
    /// The clips in Movement find what they move by these names, so the objects made in OnCreate
    /// have to bear them.
    /// </summary>
    private const string Speaker = "Speaker",
        Bubble = "Bubble";

    /// <summary>The speaker comes in from the side, the bubble grows from its tail.</summary>
    public static readonly IReadOnlyList<State> Movement =
    [
        new("Close", new Clip("hidden", 0, [new("", Moved.Alpha, new Curve((0, 0)))])),
        new(
            "PopupOpen",
            new Clip(
                "open",
                .25f,
                [
                    new("", Moved.Alpha, new Curve((0, 0), (.12f, 1), (.25f, 1))),
                    new(Speaker, Moved.X, new Curve((0, -40), (.2f, 0), (.25f, 0))),
                    new(Bubble, Moved.Scale, new Curve((0, .7f), (.15f, 1.02f), (.2f, 1), (.25f, 1))),
                ]
            ),
            "Open"
        ),
        new("Open", new Clip("shown", 0, [new("", Moved.Alpha, new Curve((0, 1)))]), Tag: "Idle"),
        new("PopupClose", new Clip("close", .15f, [new("", Moved.Alpha, new Curve((0, 1), (.15f, 0)))]), "Close"),
    ];

    private PortraitAlignment? _alignment = PortraitAlignment.Left;
    private RectTransform _side = null!,
        _bubble = null!,
        _sign = null!;
    private Image _tail = null!;

    public DialogHolderBehaviour Dialog { get; private set; } = null!;
    public Image NpcImage { get; private set; } = null!;
    public Label NpcName { get; private set; } = null!;

    protected override void OnCreate() =>
        Object.With(ui =>
        {
            // Transparent, but it covers the whole area, so that the TapArea added below has
            // something to be hit. Portrait and tail have Catches off and let taps through to it.
            Object.Add<Image>(i => i.Color = Vector4.Zero);
            _side = ui.Box("Side", Place.Fill(), s =>
                s.Box(Speaker, Place.Fill(), p =>
                    NpcImage = p.Part<Image>("Portrait", Place.BottomLeft(20, -8, 400, 480), i => (i.KeepAspect, i.Catches) = (true, false))
                        .Tall(Place.BottomLeft(16, 390, 400, 480))
                )
            );
            _bubble = ui.Piece("bubble", Place.Fill(), Fill).Rect;
            _bubble.Object.Name = Bubble;
            // Dialog is read at this moment, not at the tap, so the bubble has to be filled first.
            Object.Add<TapArea>(t => t.Tapped = Dialog.GoOn);
            ui.Box("Shape", Place.Fill())
                .Object.Add<WindowShape>(s => (s.Wide, s.Tall, s.Changed) = (Place.Fill(), Place.Fill(), _ => Arrange()));
        });

    private void Fill(UiBuilder ui)
    {
        _tail = ui.Image("kit/bubble-tail-left", Place.Fill());
        _tail.Catches = false;
        Dialog = ui.Object.Add<DialogHolderBehaviour>();
        Dialog.DialogText = ui.Label("", Styles.Story, Place.At(40, 44, 744, 104)).Tall(Place.At(32, 48, 624, 112));
        Dialog.ProgressText = ui.Label("", Styles.Small, Place.BottomLeft(40, 38, 120, 28)).Tall(Place.BottomLeft(32, 56, 120, 28));
        Dialog.PreviousButton = ui.Slate("", Place.BottomRight(332, 20, 72, 72), () => { }, "icons/back")
            .Tall(Place.BottomRight(296, 28, 80, 80));
        Dialog.NextButton = ui.Brass("SPEECH_NEXT", Place.BottomRight(92, 20, 224, 72), () => { }, "icons/next")
            .Tall(Place.BottomRight(28, 28, 252, 80));
        Dialog.NextButton.Object.AllBelow<IconText>()[0].IconLast = true;
        NpcName = ui.Sign("", Vector2.Zero, 420, Styles.Name);
        // The plate around the name: it is hidden and moved as a whole, not the label alone.
        _sign = (RectTransform)NpcName.Transform.Parent!;
    }

    /// <param name="alignment">null: nobody is seen</param>
    public void Show(PortraitAlignment? alignment)
    {
        _alignment = alignment;
        NpcImage.Object.Active = _sign.Object.Active = alignment != null;
        Arrange();
    }

    private void Arrange()
    {
        bool tall = WindowShape.IsTall(Host),
            right = _alignment == PortraitAlignment.Right;
        float edge = right ? 1 : 0,
            inward = right ? -1 : 1;
        // The tail needs a mouth to point at, and in a tall window the speaker stands behind the
        // bubble, not beside it.
        _tail.Object.Active = !tall && _alignment != null;
        // Mirroring the full-size box brings the portrait to the other side and turns it round;
        // the clip that slides Speaker in lies inside the box and is mirrored too.
        _side.LocalScale = new(inward, 1, 1);
        // Beside a speaker at the left, the bubble begins at 440 and is 464 narrower than the
        // window, which leaves 24 at the right. Its pivot is at .68 of the height, 174 of 256,
        // just where the tail sits (256 - 82), so the opening clip scales it from there. The
        // pivot's height is added to 28 to keep the lower edge at 28.
        _bubble.Set(
            tall || _alignment == null
                ? new(Vector2.Zero, Vector2.UnitX, new(.5f, 0), new(0, tall ? 120 : 24), tall ? new(-32, 304) : new(-464, 256))
                : new(Vector2.Zero, Vector2.UnitX, new(edge, .68f), new(inward * 440, 28 + 256 * .68f), new(-464, 256))
        );
        _tail.Rect.Set(new(new(edge, 1), new(edge, 1), new(.5f), new(inward * -20, -82), new(72)));
        _tail.Rect.LocalScale = new(inward, 1, 1);
        // in a tall window the name stands clear of the face
        float corner = tall ? 1 - edge : edge;
        _sign.Set(
            new(new(corner, 1), new(corner, 1), new(corner, .5f), new((corner == 0 ? 1 : -1) * (tall ? 30 : 42), 0), _sign.SizeDelta)
        );
    }
}
