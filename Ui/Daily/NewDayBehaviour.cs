using Quarrymoor.Client.Framework;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Daily;

/// <summary>
/// Calls the backend the moment something of the day is over, so that the next card, tasks and puzzle are there before the eye has left
/// the clock. The two clocks may differ a little: it calls again until they have come, but not for ever.
/// </summary>
public sealed class NewDayBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const double CallsEvery = 4;
    private static readonly TimeSpan CallsFor = TimeSpan.FromMinutes(1);

    private double _calledAt = double.MinValue;

    private static GameModelContext Model => Context.GameModelContext;

    protected override void Update()
    {
        if (
            !UpdateState.LowPriorityPrimeUpdate
            || Host.Clock.Time < _calledAt + CallsEvery
            || Model.DailyTaskModelReadOnly == null
            || !IsAwaited()
        )
            return;
        _calledAt = Host.Clock.Time;
        Context.MainContext.ThornBackend.ForceHeartbeat();
    }

    /// <summary>What still waits to be taken is not replaced, so nothing is awaited for it.</summary>
    private static bool IsAwaited()
    {
        var (tasks, rewards) = (Model.DailyTaskModelReadOnly, Model.DailyRewardsModelReadOnly);
        return tasks.GetCurrentTasks().Count > 0 && IsJustOver(tasks.GetCurrentExpireAt()) && !tasks.HasRewardsToCollect(Model.Definitions)
            || rewards.IsCurrentCollected() && IsJustOver(rewards.GetCurrentExpireAt())
            || IsJustOver(Model.DailyPuzzleChallengesModelReadOnly.GetCurrentExpireAt());
    }

    private static bool IsJustOver(DateTime end) => Context.ServerTime >= end && Context.ServerTime < end + CallsFor;
}
