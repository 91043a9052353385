/*
 * Trades XP for one player level and its reward. Both conditions are tested and the reward is read
 * before the first change, so a refusal leaves XP and level as they were. A refusal here is logged
 * and thrown, not returned as null.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Player;

/// <summary>One level up, for the experience that it costs; what is left over counts for the next one.</summary>
public sealed record PlayerLevelUpInput : ICommandInputData;

[Command("Player:LevelUp")]
internal sealed class PlayerLevelUpCommand : CommandBase<GameModelContext, PlayerLevelUpInput>
{
    protected override ICommandOutputData Execute(PlayerLevelUpInput data)
    {
        if (Context.Definitions.GetNextPlayerLevelDefinition(Context.PlayerModel.Level) is not { } next)
            throw Refusal("Cannot levelup, max level!");
        // XP is spent, not kept as a total: with 130 and a price of 100, 30 remain. Exactly 100 is
        // enough.
        if (Context.MaterialsModel.GetMaterialAmount(MaterialIdEnum.XP) < next.Xp)
            throw Refusal("Cannot levelup, not enough XP!");
        var reward = next.RewardsJson == null ? default : next.Reward!.Value; // read first: a broken row must not cost anything

        Context.MaterialsModel.RemoveMaterial(MaterialIdEnum.XP, next.Xp, MaterialsSourceTypeEnum.LEVEL_UP);
        Context.PlayerModel.IncrementLevel();
        Context.AddReward(reward, MaterialsSourceTypeEnum.LEVEL_UP);
        // IncrementLevel has raised its own event before the reward; listeners that need the
        // reward in place wait for this one.
        Context.EventAggregator.Trigger(new PlayerModel.PlayerModelLevelChangedEvent());
        Context.Analytics.SendLevelUp(Context.PlayerModel.Level, null);
        return CommandOutput.Ok;
    }

    private static InvalidOperationException Refusal(string why)
    {
        Log.Error(why);
        return new InvalidOperationException(why);
    }
}
