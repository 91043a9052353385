/*
 * Animates counters: Gain fades and bounces a fame counter, Swell pulses the medal of a counter
 * that receives something, and Drop lets a plate with the amount taken fall from it. Each finds
 * its counter through the run's target and ends quietly without one. Their finally blocks restore
 * the scale or remove the plate even when the run is ended early.
 */
using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Art.Animations;

/// <summary>What a counter does when something arrives in it, and when something is taken.</summary>
internal static class CounterAnimations
{
    public static readonly Graph Graph = new Graph("Animations/Counter").On("HighlightInput", Swell).On("DecrementValueInput", Drop);

    /// <summary>The good word. The new number comes with the bounce.</summary>
    public static readonly Graph Fame = new Graph("Animations/Fame")
        .On("Bounce", run => Gain(run, fades: false))
        .On("BounceAndFade", run => Gain(run, fades: true));

    private static IEnumerator<Wait> Gain(GraphRun run, bool fades)
    {
        // Searches below the target, whereas Swell expects the Counter on the target itself.
        if (run.Data.Target?.Object.GetBelow<Counter>() is not { } counter)
            yield break;
        var group = counter.Object.Get<Group>() ?? counter.Object.Add<Group>();
        if (fades)
        {
            group.Alpha = 0;
            yield return run.For(group.FadeTo(1, .3f));
        }
        // Raised once the counter is visible and before it bounces; with fading that is after .3
        // seconds, without it at once.
        run.Raise("Showed");
        try
        {
            // Peaks at 1.15 halfway through and comes back to 1.
            yield return run.For(
                run.Host.Animate(0, 1, .35f, t => counter.Transform.LocalScale = new(1 + .15f * MathF.Sin(MathF.PI * t)), counter)
                    .Ease(Ease.Linear)
            );
        }
        finally
        {
            counter.Transform.LocalScale = new(1);
        }
    }

    private static IEnumerator<Wait> Swell(GraphRun run)
    {
        if (run.Data.Target?.Object.Get<Counter>() is not { } counter)
            yield break;
        var medal = counter.Medal.Transform;
        try
        {
            yield return run.For(
                run.Host.Animate(0, 1, .2f, t => medal.LocalScale = new(1 + .2f * MathF.Sin(MathF.PI * t)), medal).Ease(Ease.Linear)
            );
        }
        finally
        {
            medal.LocalScale = new(1);
        } // also when a popup covers it in between
    }

    /// <summary>What was taken falls out of it on a small plate.</summary>
    private static IEnumerator<Wait> Drop(GraphRun run)
    {
        if (run.Data.Target?.Object is not { } counter)
            yield break;
        // Both values come with the event; without them the text is empty and the colour white.
        string text = run.Get("ResourceDecrementValue", "");
        var style = Styles.Number with { Size = 26, Color = run.Get("ResourceTextColor", Vector4.One) };
        Group plate = null!;
        // The plate follows its text: a measured width of 40 gives 40 + 28 = 68, at a fixed height
        // of 38.
        var place = new Place(Vector2.Zero, Vector2.Zero, new(0, 1), new(64, 2), new(TextLayout.Measure(text, style).X + 28, 38));
        new UiBuilder(counter).Part<Group>("Taken", place, null, g =>
        {
            // Keeps the plate for the steps below, which rely on Part having run this callback by
            // the time it returns.
            plate = g.Object.Get<Group>()!;
            g.Piece("tip", Place.Fill(), t => t.Label(text, style, Place.Fill(0, 0, 0, 1), Align.Center)).Catches = false;
        });
        try
        {
            var rect = (RectTransform)plate.Transform;
            yield return run.For(rect.AnchorTo(new(64, -14), .25f).Ease(Ease.OutBack));
            yield return Wait.For(.4);
            // Started beside the fade and equally long, so waiting for the fade is enough. Fall,
            // rest and fade take .25 + .4 + .3 = .95 seconds.
            rect.AnchorTo(new(64, -34), .3f).Ease(Ease.InQuad);
            yield return run.For(plate.FadeTo(0, .3f));
        }
        finally
        {
            // The plate was made for this one run, so it goes with it, even if the run is cut
            // short.
            plate.Object.Destroy();
        }
    }
}
