/*
 * Hands out the daily reward, plain or doubled for a video ad, and takes in the next one from the
 * backend. Both player commands run the same Collect method, which marks the reward in
 * DailyRewardsModel and then adds it to what the player owns. They share one collected flag, so a
 * reward can be taken in one of the two ways but not in both.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;

namespace Quarrymoor.Model.Daily;

/// <summary>Takes the card of the day.</summary>
public sealed record DailyRewardCollectInputData : ICommandInputData;

[Command("DailyReward:Collect")]
internal sealed class DailyRewardCollectCommand : CommandBase<GameModelContext, DailyRewardCollectInputData>
{
    protected override ICommandOutputData? Execute(DailyRewardCollectInputData data) => Collect(Context, withVideoAd: false);

    /// <summary>A card that was taken already is an error before anything is given.</summary>
    internal static ICommandOutputData? Collect(GameModelContext context, bool withVideoAd)
    {
        var rewards = context.DailyRewardsModel;
        // With nothing on offer the command answers null; a reward that is already collected gets
        // past this and makes CollectCurrent throw.
        if (rewards.GetCurrentDefinitionId() is not { } today)
            return null;
        // The definition is read before the mark is set, so a failing lookup leaves the reward
        // uncollected.
        var reward = context.Definitions.Get<DailyRewardDefinition>(today.Id).Reward!.Value;
        // Has to stay ahead of AddReward, because its exception is what stops a second payout.
        rewards.CollectCurrent();
        context.AddReward(withVideoAd ? reward.DoubleWithVideoAd() : reward, MaterialsSourceTypeEnum.DAILY_REWARD);
        return CommandOutput.Ok;
    }
}

public sealed record DailyRewardCollectWithVideoAdInputData : ICommandInputData;

[Command("DailyReward:CollectWithVideoAd")]
internal sealed class DailyRewardCollectWithVideoAdCommand : CommandBase<GameModelContext, DailyRewardCollectWithVideoAdInputData>
{
    protected override ICommandOutputData? Execute(DailyRewardCollectWithVideoAdInputData data) =>
        DailyRewardCollectCommand.Collect(Context, withVideoAd: true);
}

public sealed record DailyRewardGenerateData(DailyRewardSessionData DailyRewardData) : ICommandData;

[BackendCommand("DailyReward:Generate")]
internal sealed class DailyRewardGenerateCommand : BackendCommandBase<GameModelContext, DailyRewardGenerateData>
{
    protected override void Execute(DailyRewardGenerateData data) => Context.DailyRewardsModel.DailyRewardGenerate(data.DailyRewardData);
}
