/*
 * Each graph ties state names to coroutines, and a coroutine finds the children it moves by name
 * under the object of its run. Where such a child is missing, its part is skipped or the whole
 * routine ends. Tweens go through run.For: a yielded one holds the routine until it is over, the
 * others play beside what follows. Breathe, Shake and ComeOut have no end of their own; DropIn,
 * PressPlus and TurnOver play once.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>How spirits move in, and how lanterns open.</summary>
internal static class SpiritAnimations
{
    /// <summary>A place of the kiln.</summary>
    public static readonly Graph Card = new Graph("Animations/SpiritCard")
        .On("PlaceSpiritInput", DropIn)
        .On("AutoStartInput", Breathe)
        .On("OpenSpiritPlacementInput", PressPlus);

    /// <summary>One lantern on its hook.</summary>
    public static readonly Graph Lantern = new Graph("Animations/Lantern").On("Idle", TurnOver).On("Open", Shake);

    /// <summary>An open lantern with somebody in it, and a sheet that tells who.</summary>
    public static readonly Graph Claim = new Graph("Animations/SpiritClaim").On("Input", ComeOut);

    private static IEnumerator<Wait> DropIn(GraphRun run)
    {
        if (run.Object.Find("Spirit") is not { } face)
            yield break;
        if (face.Find("Glow")?.Get<Image>() is { } glow)
        {
            // The preset runs before the first frame of the glow, and its counterpart only when
            // the tween is done. The glow follows half a sine: 0 at the start, .85 after .45 s, 0
            // again at .9 s. It is not yielded, since it outlasts the .35 s in which the face
            // settles.
            MaskableDisableAnimGraphPreset.Execute(glow.Transform);
            run.For(
                run.Host.Animate(0, 1, .9f, t => glow.Alpha = .85f * MathF.Sin(MathF.PI * t), glow)
                    .Ease(Ease.Linear)
                    .Done(() => MaskableEnableAnimGraphPreset.Execute(glow.Transform))
            );
        }
        face.Transform.LocalScale = new(1.25f);
        yield return run.For(face.Transform.ScaleTo(1, .35f).Ease(Ease.OutBack));
    }

    private static IEnumerator<Wait> Breathe(GraphRun run)
    {
        if (run.Object.Find("Plus")?.Transform is not { } plus)
            yield break;
        // A whole turn of the sine begins and ends at scale 1, so the endless loop shows no seam;
        // between, the plus goes from .96 to 1.04.
        yield return run.For(
            run.Host.Animate(0, MathF.Tau, 2.4f, t => plus.LocalScale = new(1 + .04f * MathF.Sin(t)), plus).Ease(Ease.Linear).Loops(-1)
        );
    }

    private static IEnumerator<Wait> PressPlus(GraphRun run)
    {
        // Half a sine: it shrinks to .86 in the middle and is back at 1 at the end.
        if (run.Object.Find("Plus")?.Transform is { } plus)
            yield return run.For(run.Host.Animate(0, 1, .15f, t => plus.LocalScale = new(1 - .14f * MathF.Sin(MathF.PI * t)), plus));
    }

    private static IEnumerator<Wait> TurnOver(GraphRun run)
    {
        if (run.Object.Find("Picture")?.Transform is { } lantern)
            yield return run.For(Sway(run, lantern, 3, 2, .9f));
    }

    /// <summary>Louder and brighter, for as long as it takes.</summary>
    private static IEnumerator<Wait> Shake(GraphRun run)
    {
        if (run.Object.Find("Picture")?.Transform is not { } lantern)
            yield break;
        if (run.Object.Find("Glow")?.Get<Image>() is { } glow)
        {
            run.For(glow.FadeTo(1, 1.4f));
            run.For(glow.Transform.ScaleTo(1.5f, 1.4f));
        }
        // The swing grows by 3, 4.5, 6 and then stays at 7 degrees; nothing in the loop ends it.
        for (float degrees = 3; ; degrees = MathF.Min(7, degrees + 1.5f))
        {
            yield return run.For(Sway(run, lantern, degrees, 5, .5f));
            yield return Wait.For(.12);
        }
    }

    /// <summary>
    /// The factor 1 - t lets the swing die away, so the object ends upright whatever the number of
    /// swings.
    /// </summary>
    private static Tween Sway(GraphRun run, Transform what, float degrees, int times, float seconds) =>
        run
            .Host.Animate(
                0,
                1,
                seconds,
                t => what.LocalRotation = Space.Turn(0, 0, degrees * MathF.Sin(t * times * MathF.Tau) * (1 - t)),
                what
            )
            .Ease(Ease.Linear);

    private static IEnumerator<Wait> ComeOut(GraphRun run)
    {
        var (spirit, sheet, rays) = (run.Object.Find("Spirit"), run.Object.Find("Sheet"), run.Object.Find("Rays"));
        if (spirit == null || sheet == null || rays == null)
            yield break;
        run.For(run.Host.Animate(0, 360, 60, t => rays.Transform.LocalRotation = Space.Turn(0, 0, t), rays).Ease(Ease.Linear).Loops(-1));
        var (place, image) = ((RectTransform)spirit.Transform, spirit.Get<Image>()!);
        var (rest, group) = (new Vector2(0, -40), sheet.Get<Group>() ?? sheet.Add<Group>());
        // The hidden first pose, 24 under its rest, is set before the pause, or the spirit would
        // stand there finished for .25 s.
        place.AnchoredPosition = rest - new Vector2(0, 24);
        place.LocalScale = new(.6f);
        image.Alpha = 0;
        group.Alpha = 0;
        yield return Wait.For(.25);
        run.For(image.FadeTo(1, .15f));
        run.For(place.AnchorTo(rest, .4f).Ease(Ease.OutBack));
        yield return run.For(place.ScaleTo(1, .4f).Ease(Ease.OutBack));
        yield return run.For(group.FadeTo(1, .2f));
        yield return Wait.Until(static () => false); // the rays turn on
    }
}
