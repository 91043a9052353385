/*
 * Runs the commands that hand out gifts and the out-of-energy reward. A claim checks first and
 * returns null before it has touched anything; otherwise it adds the materials, then records the
 * claim in the model and returns Ok. Gifts come in through GiftCreateCommand, a backend command,
 * and leave through GiftClaimCommand.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Gifts;

public sealed record GiftClaimInput(GiftId Id) : ICommandInputData;

[Command("Gift:ClaimRewards")]
internal sealed class GiftClaimCommand : CommandBase<GameModelContext, GiftClaimInput>
{
    protected override ICommandOutputData? Execute(GiftClaimInput data)
    {
        // A claimed gift is gone from the model, so a second claim with the same id ends here and
        // pays nothing.
        if (Context.GiftModel.GetGift(data.Id) is not { } gift)
            return null;
        Context.AddReward(gift.Rewards, MaterialsSourceTypeEnum.GIFT);
        Context.GiftModel.Claim(data.Id);
        return CommandOutput.Ok;
    }
}

/// <summary>Goes to the backend by itself, and its answer brings the gift: only the backend knows the codes.</summary>
[AsyncCommand("GiftCode:Redeem")]
public sealed record GiftRedeemInput(string Code) : ICommandInputData;

[Command("GiftCode:Redeem")]
internal sealed class GiftRedeemCommand : EmptyCommand<GameModelContext, GiftRedeemInput>;

public sealed record GiftCreateData(GiftData Gift) : ICommandData;

[BackendCommand("Gift:Create")]
internal sealed class GiftCreateCommand : BackendCommandBase<GameModelContext, GiftCreateData>
{
    protected override void Execute(GiftCreateData data) => Context.GiftModel.AddGift(data.Gift);
}

/// <summary>The lunch for a show: a few times a day, with a pause in between.</summary>
public sealed record OutOfEnergyClaimRewardsInput(int OutOfEnergyRewardDefinitionId) : ICommandInputData;

[Command("OutOfEnergy:ClaimRewards")]
internal sealed class OutOfEnergyClaimRewardsCommand : CommandBase<GameModelContext, OutOfEnergyClaimRewardsInput>
{
    protected override ICommandOutputData? Execute(OutOfEnergyClaimRewardsInput data)
    {
        var now = Context.ServerTime;
        // A moment equal to NextRewardAvailableAt passes, as the comparison is strict. The
        // definition needs its RewardsJson, because Reward is read below without a null check.
        if (
            Context.Definitions.GetOutOfEnergyRewardDefinition(data.OutOfEnergyRewardDefinitionId)
                is not { RewardsJson: not null } definition
            || Context.OutOfEnergyModel.NextRewardAvailableAt() > now
        )
            return null;
        Context.MaterialsModel.AddMaterialsFromReward(definition.Reward!.Value, MaterialsSourceTypeEnum.OUT_OF_ENERGY);
        // Stores the moment that was checked above, from which the next pause and the day's count
        // are reckoned.
        Context.OutOfEnergyModel.ClaimReward(now);
        return CommandOutput.Ok;
    }
}
