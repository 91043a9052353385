/*
 * Pulses an objective while its count changes, and brings banners in and out by scale and alpha.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>An objective that has come further, and the notices that come down from the upper edge.</summary>
internal static class QuestAnimations
{
    public static readonly Graph Objective = new Graph("Animations/QuestObjective").On("Input", Pulse),
        Banner = new Graph("Animations/Banner").On("In", ComeIn).On("Out", GoOut);

    /// <summary>The new count is there when it is largest.</summary>
    private static IEnumerator<Wait> Pulse(GraphRun run)
    {
        try
        {
            yield return run.For(run.Object.Transform.ScaleTo(1.12f, .14f));
            // Raised between growing and shrinking, so listeners change the number at scale 1.12.
            run.Raise("ChangeValue");
            yield return run.For(run.Object.Transform.ScaleTo(1, .2f).Ease(Ease.OutBack));
        }
        finally
        {
            // A run ended halfway would otherwise leave the objective enlarged.
            run.Object.Transform.LocalScale = new(1);
        }
    }

    private static IEnumerator<Wait> ComeIn(GraphRun run)
    {
        // Sets its own starting scale, so the .92 left by GoOut does not matter. The growth is
        // awaited because it outlasts the fade.
        run.Object.Transform.LocalScale = new(.8f);
        run.Object.Get<Group>()!.FadeTo(1, .2f);
        yield return run.For(run.Object.Transform.ScaleTo(1, .3f).Ease(Ease.OutBack));
    }

    private static IEnumerator<Wait> GoOut(GraphRun run)
    {
        // Shrinks beside the awaited fade, in the same .25 seconds.
        run.Object.Transform.ScaleTo(.92f, .25f);
        yield return run.For(run.Object.Get<Group>()!.FadeTo(0, .25f));
    }
}
