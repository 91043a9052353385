/*
 * Plays the passages between the comic's pictures by moving or fading one coloured sheet, and
 * fades the continue button. A passage takes the sheet through Sheet, covers the picture, and
 * raises ComicsOnCompleteTransition through Change while the cover is complete, so that the
 * exchange is not seen. Fall and Darken then uncover through Open, Turn slides the sheet away, and
 * GoIn leaves it closed and raises ComicsOnCompleteComics. Fall and GoIn also zoom the picture in
 * the run's target, using Around from ComicAnimations.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Art.Animations;

/// <summary>
/// The ways from one picture of the opening story to the next, and the button that begins them. A sheet of colour closes the old
/// picture; behind it the pictures change; then it opens the new one.
/// </summary>
internal static class ComicTransitions
{
    private static readonly Vector4 Night = Tint.Of(0x24161C),
        Paper = Tint.Of(0xFBF0D8),
        Window = Tint.Of(0xFFC871),
        Gate = Tint.Of(0xFFE2A0);
    /// <summary>
    /// Points in the drawing, counted from its upper left corner, as Around expects them.
    /// </summary>
    private static readonly Vector2 Skylight = new(822, 634),
        GateAt = new(642, 430);

    public static readonly Graph Between = new Graph("Animations/Comic/Transition")
        .On("ComicsOnStartTransitionIntro", Fall)
        .On("ComicsOnStartTransitionType01", Darken)
        .On("ComicsOnStartTransitionType02", run => Turn(run, fromRight: false))
        .On("ComicsOnStartTransitionType03", run => Turn(run, fromRight: true))
        .On("ComicsOnStartTransitionFinal", GoIn);

    public static readonly Graph Continue = new Graph("Animations/Comic/Continue")
        .On("OnShowContinueButton", run => Fade(run, 1, .25f))
        .On("OnHideContinueButton", run => Fade(run, 0, .25f))
        .On("OnHideContinueButtonInstant", run => Fade(run, 0, 0));

    private static IEnumerator<Wait> Fade(GraphRun run, float to, float seconds)
    {
        var group = run.Object.Get<Group>()!;
        // The instant hide passes 0: alpha is set directly and the routine ends without a wait.
        if (seconds == 0)
            group.Alpha = to;
        else
            yield return run.For(group.FadeTo(to, seconds));
    }

    /// <summary>Through the skylight into the workshop.</summary>
    private static IEnumerator<Wait> Fall(GraphRun run)
    {
        var sheet = Sheet(run, Window with { W = 0 });
        // Delay and fade add up to .9 seconds, the length of the zoom, so the sheet is opaque just
        // when Open announces the change.
        run.For(sheet.FadeTo(1, .3f).Delay(.6f).Ease(Ease.Linear));
        yield return run.For(Grow(run, Skylight, 5, .9f, toMiddle: true).Ease(CurveHelper.EaseInCubic));
        yield return Open(run, sheet);
    }

    private static IEnumerator<Wait> Darken(GraphRun run)
    {
        var sheet = Sheet(run, Night with { W = 0 });
        yield return run.For(sheet.FadeTo(1, .4f).Ease(Ease.Linear));
        yield return Open(run, sheet);
    }

    /// <summary>As a page is turned.</summary>
    private static IEnumerator<Wait> Turn(GraphRun run, bool fromRight)
    {
        var sheet = Sheet(run, Paper);
        // The sign picks the side: from the right the sheet goes from +width over 0 to -width,
        // from the left the other way round.
        float width = sheet.Rect.Width * (fromRight ? 1 : -1);
        sheet.Rect.AnchoredPosition = new(width, 0);
        // InQuad arrives at full speed and OutQuad leaves at full speed, so the sheet does not
        // seem to stop in the middle.
        yield return run.For(sheet.Rect.AnchorTo(Vector2.Zero, .35f).Ease(Ease.InQuad));
        Change(run);
        yield return run.For(sheet.Rect.AnchorTo(new(-width, 0), .35f).Ease(Ease.OutQuad));
    }

    /// <summary>Into the light behind the gate, and into the game.</summary>
    private static IEnumerator<Wait> GoIn(GraphRun run)
    {
        var sheet = Sheet(run, Gate with { W = 0 });
        run.For(sheet.FadeTo(1, 1.2f).Ease(Ease.InQuad));
        yield return run.For(Grow(run, GateAt, 2.4f, 1.2f, toMiddle: false).Ease(Ease.InQuad));
        // The change is announced before the end of the whole story, and the sheet stays opaque
        // over both.
        Change(run);
        run.Host.Get<GraphHub>().Raise("ComicsOnCompleteComics", run.Data);
    }

    /// <summary>
    /// Resets colour and position together, because Turn leaves the sheet pushed aside and the
    /// fades leave it transparent.
    /// </summary>
    private static Image Sheet(GraphRun run, Vector4 color)
    {
        var sheet = run.Object.Get<Image>()!;
        (sheet.Color, sheet.Rect.AnchoredPosition) = (color, Vector2.Zero);
        return sheet;
    }

    private static Tween Grow(GraphRun run, Vector2 around, float to, float seconds, bool toMiddle)
    {
        // The event's data must carry the picture as a target with a RectTransform.
        var picture = (RectTransform)run.Data.Target!;
        // The way from the point to the centre. On a 1280 by 720 canvas the skylight at (822, 634)
        // gives (-182, 274).
        var middle = new Vector2(Canvas.Reference.X / 2 - around.X, around.Y - Canvas.Reference.Y / 2);
        return run.Host.Animate(
            0,
            1,
            seconds,
            t =>
            {
                // Around sets the position afresh at each step, so the addition below does not
                // pile up. At t = 1 the scale equals the wanted one and the point has reached the
                // centre.
                picture.Around(around, 1 + (to - 1) * t);
                if (toMiddle)
                    picture.AnchoredPosition += middle * t;
            },
            picture
        );
    }

    /// <summary>
    /// The sheet must be opaque when this is called, since the change is raised before the fade
    /// begins.
    /// </summary>
    private static Wait Open(GraphRun run, Image sheet)
    {
        Change(run);
        return run.For(sheet.FadeTo(0, .5f).Ease(Ease.Linear));
    }

    private static void Change(GraphRun run) => run.Host.Get<GraphHub>().Raise("ComicsOnCompleteTransition", run.Data);
}
