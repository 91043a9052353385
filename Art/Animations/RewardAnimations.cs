using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Art.Animations;

/// <summary>
/// Cards pop up one after the other, perhaps on their way to the middle, stand for a moment, let go of what they show, and fade. What was
/// doubled has time to count up.
/// </summary>
internal static class RewardAnimations
{
    public static readonly Graph Graph = new Graph("Animations/Rewards").On("StartAnimation", Show);

    private static IEnumerator<Wait> Show(GraphRun run)
    {
        if (run.Data.Target?.Object is not { } row)
            yield break;
        var cards = row.Children.ToArray();
        foreach (var card in cards)
            (card.Get<Group>() ?? card.Add<Group>()).Alpha = 0;
        yield return Wait.Frame; // they have found their places
        if (run.Data.Get("EndPosition", row.Transform.Position) is var middle && middle != row.Transform.Position)
            run.For(row.Transform.MoveTo(middle, .45f).Ease(Ease.OutQuad));
        foreach (var card in cards)
        {
            card.Get<Group>()!.Alpha = 1;
            card.Transform.LocalScale = new(.3f);
            run.For(card.Transform.ScaleTo(1, .3f).Ease(Ease.OutBack));
            yield return Wait.For(.12);
        }
        if (run.Get("DoubledReward", false))
        {
            yield return Wait.For(.4);
            run.Raise("OnResourceAnimationComplete");
            yield return Wait.For(.5);
        }
        yield return Wait.For(.7);
        run.Raise("OnInitComplete");
        foreach (var card in cards)
            run.For(card.Get<Group>()!.FadeTo(0, .25f));
        yield return Wait.For(.3);
        run.Raise("OnComplete");
    }
}
