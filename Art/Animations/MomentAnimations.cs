using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>The moments that have a popup of their own.</summary>
internal static class MomentAnimations
{
    /// <summary>The reward leaves before the sheet does.</summary>
    public static readonly Graph LevelUp = new Graph("Animations/LevelUp").On("CollectInput", LetGo);

    /// <summary>The story goes on by one quest, and then says so.</summary>
    public static readonly Graph QuestCompleted = new Graph("Animations/QuestCompleted").On("Input", Progress);

    /// <summary>The star that was just won falls into its place; only then the bar below has it, too.</summary>
    public static readonly Graph LocationCompletion = new Graph("Animations/LocationCompletion")
        .On("OpenLocationCompletionEvent", Fall)
        .On("CollectLocationCompletionEvent", LeaveStars);

    /// <summary>The delver finds more, or fewer, or is done.</summary>
    public static readonly Graph LastTiles = new Graph("Animations/LastTiles")
        .On("LtfCountIncreasedEvent", Pulse)
        .On("LtfCountDecreasedEvent", Pulse)
        .On("LtfCountDepletedEvent", Vanish);

    private static IEnumerator<Wait> Fall(GraphRun run)
    {
        if (run.Data.Target is not { } star)
            yield break;
        star.LocalScale = new(.01f);
        yield return Wait.For(.5);
        star.LocalScale = new(2.2f);
        run.For(star.ScaleTo(1, .3f).Ease(Ease.InQuad));
        yield return Wait.For(.3);
        run.Raise("FillLocationCompletionEvent");
    }

    private static IEnumerator<Wait> LeaveStars(GraphRun run)
    {
        yield return Wait.For(.45);
        run.Raise("CollectedLocationCompletionEvent");
    }

    private static IEnumerator<Wait> Pulse(GraphRun run)
    {
        if (run.Data.Target is not { } holder)
            yield break;
        run.For(holder.ScaleTo(1.2f, .12f));
        yield return Wait.For(.12);
        run.For(holder.ScaleTo(1, .2f));
    }

    private static IEnumerator<Wait> Vanish(GraphRun run)
    {
        if (run.Data.Target is not { } holder)
            yield break;
        run.For(holder.ScaleTo(.01f, .3f));
        yield return Wait.For(.3);
        (holder.Object.Active, holder.LocalScale) = (false, System.Numerics.Vector3.One);
    }

    private static IEnumerator<Wait> LetGo(GraphRun run)
    {
        yield return Wait.For(.45);
        run.Raise("ClosePopupEvent");
    }

    private static IEnumerator<Wait> Progress(GraphRun run)
    {
        yield return Wait.For(.5);
        run.Raise("StartProgressAnimation");
        yield return Wait.For(1);
        run.Raise("ChangeProgressText");
    }
}
