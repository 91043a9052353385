using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>
/// Popups that thank come one after the other. All have their button at the same place, where the thumb is, and a show that they offer
/// below it; so each sheet stands around its button, as high as it needs.
/// </summary>
internal static class ThanksSheet
{
    private const float ButtonHeight = 84,
        OfferHeight = 64,
        Margin = 24,
        Gap = 8;

    /// <summary>The middle of the button, from the middle of the screen.</summary>
    private const float Thumb = -206,
        ThumbWhenTall = -350;

    public static Button TakeIt(this UiBuilder paper, Action take) =>
        paper.Brass("TAKE_IT", Place.Bottom(Margin, 320, ButtonHeight), take, main: true);

    /// <summary>It says what is shown: who expects an advertisement never taps it.</summary>
    public static VideoButtonBehaviour DoubleIt(this UiBuilder paper)
    {
        var button = paper.VideoButton(Place.Bottom(Margin - 4, 350, OfferHeight), "DOUBLE_BY_SHOW", isOffer: true);
        button.DoubleKey = "DOUBLE_BY_SHOW";
        return button;
    }

    /// <param name="above">how much room the sheet needs above its button, in wide windows and in tall ones</param>
    public static void StandAround(this Image sheet, Button takeIt, (float Wide, float Tall) above, bool hasOffer)
    {
        float below = hasOffer ? Margin + OfferHeight + Gap : Margin;
        takeIt.Rect.Set(Place.Bottom(below, 320, ButtonHeight));
        var shape = sheet.Object.Get<WindowShape>()!;
        shape.Wide = Around(shape.Wide.SizeDelta.X, above.Wide, below, Thumb);
        shape.Tall = Around(shape.Tall.SizeDelta.X, above.Tall, below, ThumbWhenTall);
        shape.Arrange();
    }

    private static Place Around(float width, float above, float below, float thumb) =>
        Place.Center(width, above + ButtonHeight + below, 0, thumb + (above - below) / 2);
}
