/*
 * Turns the pet round for a new skin, bounces parts of the den when something is bought, selected
 * or activated, and shakes an error text.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>The delver's den: it turns round for another coat, and a name that is none shakes its head.</summary>
internal static class PetAnimations
{
    public static readonly Graph Graph = new Graph("Animations/Pet")
        .On("OnPetSkinChanged", TurnRound)
        .On("OnPetSkinBoughtEvent", static run => Bounce(run, "Avatar", .12f))
        .On("OnSelectedEvent", static run => Bounce(run, "Picture", .08f))
        .On("OnActivatedEvent", static run => Bounce(run, "Picture", .18f))
        .On("ShakeErrorText", Shake);

    private static IEnumerator<Wait> TurnRound(GraphRun run)
    {
        // Squeezes the width alone, to .02, so the pet looks edge-on.
        if (run.Object.Find("Avatar")?.Transform is { } pet)
            yield return run.For(run.Host.Animate(1, .02f, .14f, x => pet.LocalScale = new(x, 1, 1), pet).Ease(Ease.InQuad));
        // Raised at the narrowest moment to hide the exchange, and also when there is no Avatar.
        run.Raise("OnPetSkinAnimatedChange");
        // Looked up again, since a listener to the event may have put another Avatar in place.
        if (run.Object.Find("Avatar")?.Transform is { } other)
            yield return run.For(run.Host.Animate(.02f, 1, .22f, x => other.LocalScale = new(x, 1, 1), other).Ease(Ease.OutBack));
    }

    /// <summary>
    /// The scale rises to 1 + much at half time and returns: .12 gives 1.12 after .15 seconds.
    /// </summary>
    private static IEnumerator<Wait> Bounce(GraphRun run, string name, float much)
    {
        if (run.Object.Find(name)?.Transform is { } part)
            yield return run.For(
                run.Host.Animate(0, 1, .3f, t => part.LocalScale = new(1 + much * MathF.Sin(MathF.PI * t)), part).Ease(Ease.Linear)
            );
    }

    private static IEnumerator<Wait> Shake(GraphRun run)
    {
        var text = run.Object.Transform;
        // Four swings in .4 seconds, damped by 1 - t: the first reaches about 2.8 of the 3
        // degrees, and the last ends upright.
        yield return run.For(
            run.Host.Animate(0, 1, .4f, t => text.LocalRotation = Space.Turn(0, 0, 3 * MathF.Sin(t * 8 * MathF.PI) * (1 - t)), text)
                .Ease(Ease.Linear)
        );
    }
}
