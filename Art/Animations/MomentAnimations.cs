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
