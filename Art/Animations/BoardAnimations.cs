/*
 * Binds three event names to routines that animate the target carried in the run's data, and a run
 * without a target ends without moving anything.
 */
using System.Numerics;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>What moves on the board: what waits breathes, light turns behind today, stars and stamps fall into place.</summary>
internal static class BoardAnimations
{
    /// <summary>
    /// Breathe takes 1.6 seconds each way, so a full breath lasts 3.2.
    /// </summary>
    private const float BreathSeconds = 1.6f,
        TurnSeconds = 40;

    public static readonly Graph Graph = new Graph("Animations/Board")
        .On("ToCollectIdle", Breathe)
        .On("StartRotation", Turn)
        .On("CollectAnimation", Fall);

    private static IEnumerator<Wait> Breathe(GraphRun run)
    {
        if (run.Data.Target is { } picture)
            yield return run.For(picture.ScaleTo(1.08f, BreathSeconds).Ease(Ease.InOutQuad).Loops(-1, thereAndBack: true));
    }

    private static IEnumerator<Wait> Turn(GraphRun run)
    {
        // Linear easing keeps 9 degrees a second, so the seam between two rounds does not show.
        if (run.Data.Target is { } light)
            yield return run.For(light.TurnBy(new Vector3(0, 0, 360), TurnSeconds).Ease(Ease.Linear).Loops(-1));
    }

    /// <summary>The slip feels it.</summary>
    private static IEnumerator<Wait> Fall(GraphRun run)
    {
        if (run.Data.Target is not { } mark)
            yield break;
        // The mark starts oversized and speeds up as it lands; the shake is awaited after that and
        // moves the run's own object, not the mark.
        mark.LocalScale = new(1.8f);
        yield return run.For(mark.ScaleTo(1, .16f).Ease(Ease.InQuad));
        yield return run.For(run.Object.Transform.Shake(3, .2f));
    }
}
