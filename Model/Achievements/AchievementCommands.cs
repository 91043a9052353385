/*
 * Changes achievements on behalf of the player and of the backend. Both level-up commands go
 * through LevelUp, which checks, pays the reward and then raises the level, and differ only in
 * whether the reward is doubled. The two backend commands hand what they receive to
 * AchievementsModel, which does the bookkeeping.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Achievements;

/// <summary>Takes the reward of the next level, once enough has been done for it.</summary>
public sealed record AchievementLevelUpInputData(AchievementId AchievementDefinitionId) : ICommandInputData;

[Command("Achievement:LevelUp")]
internal sealed class AchievementLevelUpCommand : CommandBase<GameModelContext, AchievementLevelUpInputData>
{
    protected override ICommandOutputData? Execute(AchievementLevelUpInputData data) =>
        LevelUp(Context, data.AchievementDefinitionId, withVideoAd: false);

    internal static ICommandOutputData? LevelUp(GameModelContext context, AchievementId id, bool withVideoAd)
    {
        var achievements = context.AchievementsModel;
        // Also false for an unknown id and after the last level, so the lookups below find
        // something. Nothing has been changed yet.
        if (!achievements.CanCollectReward(id))
            return null;
        // Read before the level goes up, because the lookup takes the level after the current one:
        // at Level 2 it finds the reward of level 3.
        var reward = achievements.GetAchievementLevelDefinition(achievements.GetAchievement(id)!)!.Reward!.Value;
        context.AddReward(withVideoAd ? reward.DoubleWithVideoAd() : reward, MaterialsSourceTypeEnum.ACHIEVEMENT);
        achievements.AchievementLevelUp(id, withVideoAd);
        return CommandOutput.Ok;
    }
}

public sealed record AchievementLevelUpWithVideoAdInputData(AchievementId AchievementDefinitionId) : ICommandInputData;

[Command("Achievement:LevelUpWithVideoAd")]
internal sealed class AchievementLevelUpWithVideoAdCommand : CommandBase<GameModelContext, AchievementLevelUpWithVideoAdInputData>
{
    protected override ICommandOutputData? Execute(AchievementLevelUpWithVideoAdInputData data) =>
        AchievementLevelUpCommand.LevelUp(Context, data.AchievementDefinitionId, withVideoAd: true);
}

/// <summary>
/// The record sent here becomes the player's own entry, with the level and progress it carries.
/// </summary>
public sealed record AchievementGenerateData(AchievementSessionData Achievement) : ICommandData;

[BackendCommand("Achievement:Generate")]
internal sealed class AchievementGenerateCommand : BackendCommandBase<GameModelContext, AchievementGenerateData>
{
    protected override void Execute(AchievementGenerateData data)
    {
        Context.AchievementsModel.AchievementGenerate(data.Achievement);
        Context.Analytics.SendUnlockAchievement($"Id: {data.Achievement.AchievementDefinitionId.Id}");
    }
}

/// <summary>
/// Only the id and IncreasedProgressAmount of the record are used; it is an addition, not a new
/// total.
/// </summary>
public sealed record AchievementIncreaseProgressData(AchievementSessionData Achievement) : ICommandData;

[BackendCommand("Achievement:IncreaseProgress")]
internal sealed class AchievementIncreaseProgressCommand : BackendCommandBase<GameModelContext, AchievementIncreaseProgressData>
{
    protected override void Execute(AchievementIncreaseProgressData data) =>
        Context.AchievementsModel.AchievementIncreaseProgress(data.Achievement);
}
