/*
 * Works out when the next out-of-energy reward may be taken, from the time of the last claim and
 * the number of claims on that day; ClaimReward keeps both up to date.
 */
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Model.Gifts;

public interface IReadOnlyOutOfEnergyModel : IReadOnlyModel
{
    DateTime NextRewardAvailableAt();
}

public sealed class OutOfEnergySessionData
{
    public int DailyClaimedCounter { get; internal set; }
    public DateTime ClaimedAt { get; internal set; }
}

/// <summary>The reward for watching a video when the energy has run out: a few times a day, with a pause in between.</summary>
[Model("out_of_energy")]
public sealed class OutOfEnergyModel : ModelBase<OutOfEnergySessionData>, IReadOnlyOutOfEnergyModel
{
    public DateTime NextRewardAvailableAt()
    {
        var today = Context.ServerTime.Date;
        // The counter belongs to the day of ClaimedAt, so on a later day it counts as 0 without
        // being rewritten.
        int count = Data.ClaimedAt.Date == today ? Data.DailyClaimedCounter : 0;
        var day = count < Setting(GameSettingsDefinitionConstants.OutOfEnergyVideoDailyRewardsMaxCount) ? today : today.AddDays(1);
        var pauseEnd = Data.ClaimedAt.AddSeconds(Setting(GameSettingsDefinitionConstants.OutOfEnergyVideoCooldown));
        // The later of the two wins. With a limit of 3 and a pause of 600 seconds, a second claim
        // at 10:00 gives 10:10, a third gives the coming midnight; without a recent claim the
        // result is the start of today, already past.
        return pauseEnd > day ? pauseEnd : day;
    }

    internal void ClaimReward(DateTime claimedAt)
    {
        if (Data.ClaimedAt.Date != claimedAt.Date)
            Data.DailyClaimedCounter = 0;
        Data.ClaimedAt = claimedAt;
        Data.DailyClaimedCounter++;
    }

    private int Setting((string, string) key) => Context.Definitions.GetGameSettingsDefinition(key).ValueAsInt;
}
