/*
 * Changes the player's map islands through commands: unlocking one, noting the location being
 * played, and claiming star rewards. Each command takes its input record and works on MapModel or
 * the MapIslandData found there. The two claim commands share one static method and differ only in
 * the video ad flag. A claim that is not possible returns null instead of an output.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Map;

/// <summary>The player comes to an island for the first time.</summary>
public sealed record MapIslandUnlockInput(MapIslandId MapIslandDefinitionId) : ICommandInputData;

[Command("MapIsland:Unlock")]
internal sealed class MapIslandUnlockCommand : CommandBase<GameModelContext, MapIslandUnlockInput>
{
    protected override ICommandOutputData Execute(MapIslandUnlockInput data)
    {
        Context.MapModel.CreateMapIslandData(data.MapIslandDefinitionId);
        // Triggered after the data is created, so that listeners can already find the island in
        // MapModel.
        Context.EventAggregator.Trigger(new MapModel.MapIslandUnlockedEvent(data.MapIslandDefinitionId));
        return CommandOutput.Ok;
    }
}

/// <summary>The player is in that location now: what is done there counts for its island.</summary>
public sealed record MapIslandDataUpdateInput(LocationId LocationDefinitionId) : ICommandInputData;

[Command("Client:MapIslandDataUpdate")]
internal sealed class MapIslandDataUpdateCommand : CommandBase<GameModelContext, MapIslandDataUpdateInput>
{
    protected override ICommandOutputData Execute(MapIslandDataUpdateInput data)
    {
        var location = Context.Definitions.GetMapIslandLocationDefinitionByLocationId(
            data.LocationDefinitionId,
            findReplacedLocation: true
        );
        // The definition is needed first, as it names the island. The location is noted only if
        // that island is also unlocked; otherwise a warning is logged and the command still
        // returns Ok.
        if (location == null)
            Log.Warning("You are trying to play level which is not in definition on map!");
        else if (Context.MapModel.GetMapIslandData(location.MapIslandId) is not { } island)
            Log.Warning("You are trying to play level which was not unlocked yet!");
        else
            island.LocationDefinitionId = data.LocationDefinitionId;
        return CommandOutput.Ok;
    }
}

/// <summary>Takes the reward of a star that has been reached, once.</summary>
public sealed record MapIslandClaimCompletionStarRewardsInput(MapCompletionStarId MapCompletionStarDefinitionId) : ICommandInputData;

[Command("MapIsland:ClaimCompletionStarRewards")]
internal sealed class MapIslandClaimCompletionStarRewardsCommand : CommandBase<GameModelContext, MapIslandClaimCompletionStarRewardsInput>
{
    protected override ICommandOutputData? Execute(MapIslandClaimCompletionStarRewardsInput data) =>
        Claim(Context, data.MapCompletionStarDefinitionId, withVideoAd: false);

    /// <summary>
    /// CanClaim must be asked here, because ClaimStarReward does not check again. With a milestone
    /// of 50 and a total of 60, progress 30 gives 50 percent and passes, while 29 gives about 48.3
    /// and returns null. A claimed star is remembered, so a second claim returns null too.
    /// </summary>
    internal static ICommandOutputData? Claim(GameModelContext context, MapCompletionStarId id, bool withVideoAd)
    {
        var star = context.Definitions.GetMapCompletionStarDefinition(id);
        if (context.MapModel.GetMapIslandData(star.MapId) is not { } island || !island.CanClaim(star))
            return null;
        island.ClaimStarReward(star, withVideoAd);
        return CommandOutput.Ok;
    }
}

public sealed record MapIslandClaimCompletionStarRewardsWithVideoAdInput(MapCompletionStarId MapCompletionStarDefinitionId)
    : ICommandInputData;

[Command("MapIsland:ClaimCompletionStarRewardsWithVideoAd")]
internal sealed class MapIslandClaimCompletionStarRewardsWithVideoAdCommand
    : CommandBase<GameModelContext, MapIslandClaimCompletionStarRewardsWithVideoAdInput>
{
    /// <summary>
    /// Takes the same path and checks as the plain claim; the flag is handed on to the rewards
    /// helper.
    /// </summary>
    protected override ICommandOutputData? Execute(MapIslandClaimCompletionStarRewardsWithVideoAdInput data) =>
        MapIslandClaimCompletionStarRewardsCommand.Claim(Context, data.MapCompletionStarDefinitionId, withVideoAd: true);
}
