/*
 * Maps the events of facility cards, overlays, the kettle and found parts to routines that tween
 * scale, alpha, rotation and position. Card routines look up children by name through Parts, and a
 * missing child is skipped, so cards with different contents share one graph. A tween passed to
 * run.For without a yield runs beside the next step, while a yielded one holds the routine until
 * it is over. Several routines start from whatever state the card is in, so PrepareForFadeIn has
 * to come before FadeIn.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>
/// How things come, go and make room in the houses of the camp. A card names what can move: its picture, its number, its buttons.
/// </summary>
internal static class CampAnimations
{
    /// <summary>
    /// The scale that stands for hidden; it lies below 1, so Set also turns the buttons transparent
    /// when given it.
    /// </summary>
    private const float Gone = .01f;

    /// <summary>
    /// Short one-part moves share Grow and differ in target scale, time and ease; ReplaceCanceled
    /// brings back the picture that ReplaceStart shrank.
    /// </summary>
    public static readonly Graph Facility = new Graph("Animations/Facility")
        .On("Reset", static run => Set(run, 1))
        .On("PrepareForFadeIn", static run => Set(run, Gone))
        .On("FadeIn", FadeIn)
        .On("CardFadeIn", CardFadeIn)
        .On("Buy", GoAway)
        .On("StatBounce", StatBounce)
        .On("ShowConfirmation", static run => Grow(run, "Picture", 1.12f, .15f))
        .On("HideConfirmation", static run => Grow(run, "Picture", 1, .12f))
        .On("ReplaceStart", static run => Grow(run, "Picture", Gone, .2f, Ease.InQuad))
        .On("ReplaceCanceled", static run => Grow(run, "Picture", 1, .3f, Ease.OutBack))
        .On("StoreStart", static run => Grow(run, "Picture", 1.2f, .15f));

    /// <summary>What lies over a page: a question fades in and out, a second page slides up from below.</summary>
    public static readonly Graph Layer = new Graph("Animations/Layer")
        .On("Show", static run => Fade(run, 0, 1, .2f))
        .On("Hide", static run => Fade(run, 1, 0, .15f))
        .On("PageIn", PageIn)
        .On("PageOut", PageOut);

    /// <summary>It shakes, whistles, and has made something.</summary>
    public static readonly Graph Kettle = new Graph("Animations/Kettle").On("StartAnimation", Brew);

    private static IEnumerator<Wait> Brew(GraphRun run)
    {
        // Either child may be missing; the other still moves.
        var (steam, kettle) = (run.Object.Find("Steam")?.Transform, run.Object.Find("Picture")?.Transform);
        try
        {
            // Not awaited, so the steam swells to 1.5 at half time and returns to 1 while the
            // kettle shakes for the same 1.6 seconds.
            if (steam != null)
                run.For(
                    run.Host.Animate(0, 1, 1.6f, t => steam.LocalScale = new(1 + .5f * MathF.Sin(MathF.PI * t)), steam).Ease(Ease.Linear)
                );
            // The sine makes eight full swings of up to 7 degrees, and the factor 1 - t damps
            // them, so the kettle ends upright without a jump.
            if (kettle != null)
                yield return run.For(
                    run.Host.Animate(
                            0,
                            1,
                            1.6f,
                            t => kettle.LocalRotation = Space.Turn(0, 0, 7 * MathF.Sin(t * 16 * MathF.PI) * (1 - t)),
                            kettle
                        )
                        .Ease(Ease.Linear)
                );
        }
        finally // also when somebody leaves meanwhile
        {
            steam?.LocalScale = Vector3.One;
            kettle?.LocalRotation = Quaternion.Identity;
        }
    }

    /// <summary>A sheet waits until the lid is open and the camera has come, and goes when its part was taken.</summary>
    public static readonly Graph FoundPart = new Graph("Animations/FoundPart").On("In", ComeWithTheCamera).On("Out", LeaveForTheCabinet);

    private static IEnumerator<Wait> ComeWithTheCamera(GraphRun run)
    {
        // Shrunk before the wait, or the sheet would stand there at full size for .9 seconds.
        run.Object.Transform.LocalScale = new(Gone);
        yield return Wait.For(.9);
        yield return run.For(run.Object.Transform.ScaleTo(1, .3f).Ease(Ease.OutBack));
    }

    private static IEnumerator<Wait> LeaveForTheCabinet(GraphRun run)
    {
        yield return run.For(run.Object.Transform.ScaleTo(1.06f, .12f));
        yield return run.For(run.Object.Transform.ScaleTo(Gone, .25f).Ease(Ease.InQuad));
    }

    /// <summary>
    /// OfType drops the nulls of names that were not found. The query is lazy, so the children are
    /// looked up anew whenever it is enumerated.
    /// </summary>
    private static IEnumerable<Transform> Parts(GraphRun run, params string[] names) =>
        names.Select(name => run.Object.Find(name)?.Transform).OfType<Transform>();

    private static IEnumerator<Wait> Set(GraphRun run, float scale)
    {
        foreach (var part in Parts(run, "Picture", "Stat"))
            part.LocalScale = new(scale);
        // Buttons are hidden by alpha, not scale: Gone gives 0, and 1 gives 1.
        if (run.Object.Find("Buttons")?.Get<Group>() is { } buttons)
            buttons.Alpha = scale < 1 ? 0 : 1;
        // Nothing is waited for; this statement is what makes the method an iterator, as the event
        // table expects.
        yield break;
    }

    private static IEnumerator<Wait> FadeIn(GraphRun run)
    {
        if (run.Object.Find("Buttons")?.Get<Group>() is { } buttons)
            run.For(buttons.FadeTo(1, .3f));
        foreach (var part in Parts(run, "Picture", "Stat"))
            run.For(part.ScaleTo(1, .35f).Ease(Ease.OutBack));
        // As long as the longest tween above: the parts take .35 seconds, the buttons .3.
        yield return Wait.For(.35);
    }

    private static IEnumerator<Wait> CardFadeIn(GraphRun run)
    {
        // Scale and alpha are set first so that the card starts alike each time. It needs a Group
        // of its own, and is opaque halfway through its growth.
        run.Object.Transform.LocalScale = new(.6f);
        run.Object.Get<Group>()!.Alpha = 0;
        run.For(run.Object.Get<Group>()!.FadeTo(1, .15f));
        yield return run.For(run.Object.Transform.ScaleTo(1, .3f).Ease(Ease.OutBack));
    }

    private static IEnumerator<Wait> GoAway(GraphRun run)
    {
        if (run.Object.Find("Buttons")?.Get<Group>() is { } buttons)
            run.For(buttons.FadeTo(0, .2f));
        // Awaited, so the picture swells to 1.2 before the second loop shrinks it; together they
        // take .35 seconds.
        foreach (var part in Parts(run, "Picture"))
            yield return run.For(part.ScaleTo(1.2f, .15f));
        foreach (var part in Parts(run, "Picture"))
            yield return run.For(part.ScaleTo(Gone, .2f).Ease(Ease.InQuad));
    }

    private static IEnumerator<Wait> StatBounce(GraphRun run)
    {
        // Half a sine wave: 1 at the start, 1.22 after .15 seconds, 1 again at the end, so no
        // reset is needed after a full run.
        foreach (var part in Parts(run, "Stat"))
            yield return run.For(
                run.Host.Animate(0, 1, .3f, t => part.LocalScale = new(1 + .22f * MathF.Sin(MathF.PI * t)), part).Ease(Ease.Linear)
            );
    }

    private static IEnumerator<Wait> Grow(GraphRun run, string name, float to, float seconds, Func<float, float>? ease = null)
    {
        foreach (var part in Parts(run, name))
            yield return run.For(part.ScaleTo(to, seconds).Ease(ease ?? Ease.OutQuad));
    }

    /// <summary>
    /// Sets the starting alpha itself, so an earlier fade that was cut short does not matter. The
    /// object must have a Group.
    /// </summary>
    private static IEnumerator<Wait> Fade(GraphRun run, float from, float to, float seconds)
    {
        var group = run.Object.Get<Group>()!;
        group.Alpha = from;
        yield return run.For(group.FadeTo(to, seconds));
    }

    /// <summary>
    /// Not an iterator itself: the page is placed and its slide started at the call, and the
    /// returned Fade routine then does the waiting.
    /// </summary>
    private static IEnumerator<Wait> PageIn(GraphRun run)
    {
        var page = (RectTransform)run.Object.Transform;
        page.AnchoredPosition = new(0, -80);
        run.For(page.AnchorTo(default, .25f));
        return Fade(run, 0, 1, .2f);
    }

    /// <summary>
    /// Slide and fade both last .15 seconds, so waiting for the fade covers the slide too.
    /// </summary>
    private static IEnumerator<Wait> PageOut(GraphRun run)
    {
        run.For(((RectTransform)run.Object.Transform).AnchorTo(new(0, -80), .15f).Ease(Ease.InQuad));
        return Fade(run, 1, 0, .15f);
    }
}
