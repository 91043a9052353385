/*
 * Holds the one daily reward on offer and whether it has been collected. The backend replaces the
 * whole state through DailyRewardGenerate, and CollectCurrent then marks it once. Paying the
 * reward out is left to the caller.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Daily;

public interface IReadOnlyDailyRewardsModel : IReadOnlyModel
{
    DailyRewardId? GetCurrentDefinitionId();
    bool IsCurrent(DailyRewardId? id);
    bool IsCurrentCollected();
    bool HasWaitingReward();

    /// <summary>From then on the next one can come.</summary>
    DateTime GetCurrentExpireAt();
}

public sealed class DailyRewardSessionData
{
    /// <summary>Null when nothing is on offer.</summary>
    public DailyRewardId? DefinitionId { get; internal set; }
    public DateTime ExpireAt { get; internal set; }
    public bool IsCollected { get; internal set; }
}

/// <summary>The reward for coming back today.</summary>
[Model("daily_reward")]
public sealed class DailyRewardsModel : ModelBase<DailyRewardSessionData>, IReadOnlyDailyRewardsModel
{
    public readonly record struct OnDailyRewardGeneratedEvent(
        DailyRewardId? OriginalDailyRewardDefinitionId,
        DailyRewardId? NewDailyRewardDefinitionId
    ) : IEvent;

    public readonly record struct OnDailyRewardCollectedEvent(DailyRewardId DailyRewardDefinitionId) : IEvent;

    public DailyRewardId? GetCurrentDefinitionId() => Data.DefinitionId;

    /// <summary>
    /// Null equals null, so with nothing on offer a null id counts as current.
    /// </summary>
    public bool IsCurrent(DailyRewardId? id) => Data.DefinitionId == id;

    public bool IsCurrentCollected() => Data.IsCollected;

    /// <summary>
    /// Both parts are needed, since IsCollected is also false when there is no reward at all.
    /// </summary>
    public bool HasWaitingReward() => Data is { DefinitionId: not null, IsCollected: false };

    public DateTime GetCurrentExpireAt() => Data.ExpireAt;

    internal void CollectCurrent()
    {
        // Throws when nothing is on offer as well as when the reward was collected. Past this
        // point DefinitionId is not null, which the event below relies on.
        if (!HasWaitingReward())
            throw new InvalidOperationException("Cant' collect collected daily reward.");
        Data.IsCollected = true;
        Events.TriggerAsync(new OnDailyRewardCollectedEvent(Data.DefinitionId!));
    }

    internal void DailyRewardGenerate(DailyRewardSessionData next)
    {
        // Read before Data is replaced, because the event carries the old id next to the new one.
        // Either can be null.
        var previous = Data.DefinitionId;
        Data = next;
        Events.TriggerAsync(new OnDailyRewardGeneratedEvent(previous, next.DefinitionId));
    }
}
