/*
 * Animates the shop: bought items flash up and rise away, pictures drift past a special offer, and
 * the video button's icon nods. Item events work on the run's own object, while Drift builds its
 * pictures under the target that comes with the event. The motions are functions of a time running
 * from 0 to 1 or plain tweens, and run.For ties them to the run.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Art.Animations;

/// <summary>What was bought, as it is handed over; and the sheet with a special offer.</summary>
internal static class ShopAnimations
{
    /// <summary>One thing of a pack.</summary>
    public static readonly Graph Item = new Graph("Animations/ShopItem")
        .On("OnFlashEvent", static run => Flash(run, "glow"))
        .On("OnFlashWithSunEvent", static run => Flash(run, "rays"))
        .On("OnCollectEvent", GoUp);

    /// <summary>A few of the offer's own pictures sink past its sheet, once.</summary>
    public static readonly Graph SpecialOffer = new Graph("Animations/SpecialOffer")
        .Uses("particle_sprite")
        .On("OpenSpecialOfferPopupEvent", Drift);

    /// <summary>The button that pays with a show: its lamp nods once when it comes.</summary>
    public static readonly Graph Show = new Graph("Animations/VideoButton").On("DoubleIconAnimationInput", Nod);

    private static IEnumerator<Wait> Nod(GraphRun run)
    {
        // Without an IconText below, or an icon in it, nothing nods.
        if (run.Object.GetBelow<IconText>()?.Icon is not { } icon)
            yield break;
        yield return Wait.For(.4);
        yield return run.For(
            run.Host.Animate(0, 1, .5f, t => icon.Transform.LocalScale = new(1 + .18f * MathF.Sin(MathF.PI * t)), icon).Ease(Ease.Linear)
        );
    }

    private static IEnumerator<Wait> Flash(GraphRun run, string light)
    {
        // The named light is optional; it brightens to .8 alpha beside the growth, and an item
        // without it just grows.
        if (run.Object.Find(light)?.Get<Image>() is { } shine)
            run.For(run.Host.Animate(0, 1, .6f, t => shine.Alpha = .8f * t, shine));
        run.Object.Transform.LocalScale = new(.3f);
        yield return run.For(run.Object.Transform.ScaleTo(1, .35f).Ease(Ease.OutBack));
    }

    private static IEnumerator<Wait> GoUp(GraphRun run)
    {
        var (rect, group) = ((RectTransform)run.Object.Transform, run.Object.Get<Group>() ?? run.Object.Add<Group>());
        // Remembered once, so each step is counted from the start and not from the step before.
        // With InQuad the item has risen 65 of its 260 units at half time.
        var from = rect.AnchoredPosition;
        run.For(group.FadeTo(0, .7f));
        yield return run.For(
            run.Host.Animate(0, 1, .7f, t => rect.AnchoredPosition = from + new Vector2(0, 260 * t), rect).Ease(Ease.InQuad)
        );
    }

    private static IEnumerator<Wait> Drift(GraphRun run)
    {
        // Needs both the picture and a target to build under; if either is missing, nothing is
        // made.
        if (run.Get<Picture?>("particle_sprite", null) is not { } picture || run.Data.Target?.Object is not { } holder)
            yield break;
        for (int i = 0; i < 9; i++)
        {
            // Nine columns, 140 apart, from -560 to 560.
            float x = -560 + 140 * i;
            var leaf = new UiBuilder(holder).Part<Image>("Particle", Place.Center(40, 40, x, 420), p =>
                (p.Picture, p.KeepAspect, p.Catches) = (picture, true, false)
            );
            // A random phase for the sideways sway, so that the leaves do not swing in step.
            float turn = run.Host.Random.NextSingle() * 6;
            // Not awaited, so the leaves overlap. Each sinks from 420 to -420 in 4 seconds and
            // sways up to 30 aside; its alpha is 0 at both ends and 1 in the middle.
            run.For(
                run.Host.Animate(
                        0,
                        1,
                        4,
                        t =>
                            (leaf.Rect.AnchoredPosition, leaf.Alpha) = (
                                new(x + 30 * MathF.Sin(turn + 5 * t), 420 - 840 * t),
                                MathF.Sin(MathF.PI * t)
                            ),
                        leaf
                    )
                    .Ease(Ease.Linear)
            );
            yield return Wait.For(.2);
        }
        // The last leaf starts after 1.6 seconds and ends at 5.6; the run lasts 9 × .2 + 4 = 5.8,
        // so it outlives them all.
        yield return Wait.For(4);
    }
}
