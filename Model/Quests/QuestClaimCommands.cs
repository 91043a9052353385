/*
 * Pays out a completed quest, with or without a video. Both commands go through the static Claim,
 * which differs for them only in withVideoAd, so either one uses up the single claim of a quest.
 * Claim tests the quest, marks it as claimed and then hands the reward to the materials and
 * spirits models.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Quests;

/// <summary>Takes the reward of a completed quest, once.</summary>
public sealed record QuestClaimCompletedRewardsInput(QuestId QuestDefinitionId) : ICommandInputData;

[Command("Quest:ClaimCompletedRewards")]
internal sealed class QuestClaimCompletedRewardsCommand : CommandBase<GameModelContext, QuestClaimCompletedRewardsInput>
{
    protected override ICommandOutputData? Execute(QuestClaimCompletedRewardsInput data) =>
        Claim(Context, data.QuestDefinitionId, withVideoAd: false);

    /// <summary>Quests give materials and spirits, nothing else; a video doubles the materials.</summary>
    internal static ICommandOutputData? Claim(GameModelContext context, QuestId id, bool withVideoAd)
    {
        // Refuses a quest that the player does not have, one already claimed and one not
        // completed, in that order. The stored flag comes before IsCompleted, which may have to go
        // through the steps.
        if (context.QuestsModel.GetQuestModel(id) is not { SessionData.IsClaimed: false } quest || !quest.IsCompleted())
            return null;
        quest.SessionData.IsClaimed = true; // before the reward: whoever hears of that asks what is left to thank for
        // A quest without a reward is still marked as claimed and answers Ok.
        if (quest.GetDefinition() is { RewardsJsonRaw: not null } definition)
        {
            // Read after the test of the raw text, since Reward is empty without it. The doubled
            // copy goes to the materials alone; spirits are given from the plain reward.
            var reward = definition.Reward!.Value;
            context.MaterialsModel.AddMaterialsFromReward(withVideoAd ? reward.DoubleWithVideoAd() : reward, MaterialsSourceTypeEnum.QUEST);
            context.SpiritsModel.AddSpiritsFromReward(reward);
        }
        return CommandOutput.Ok;
    }
}

public sealed record QuestClaimCompletedRewardsWithVideoAdInput(QuestId QuestDefinitionId) : ICommandInputData;

[Command("Quest:ClaimCompletedRewardsWithVideoAd")]
internal sealed class QuestClaimCompletedRewardsWithVideoAdCommand
    : CommandBase<GameModelContext, QuestClaimCompletedRewardsWithVideoAdInput>
{
    protected override ICommandOutputData? Execute(QuestClaimCompletedRewardsWithVideoAdInput data) =>
        QuestClaimCompletedRewardsCommand.Claim(Context, data.QuestDefinitionId, withVideoAd: true);
}
