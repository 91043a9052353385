/*
 * Opens chests, hands out what premium chests hold, picks up tiles, and lets scripts give the loot
 * or take the price of a tile. CanExecute looks at the tile's record or model, and
 * Execute_Internal relies on that answer where it uses the same data without a null check. The
 * flags IsOpened and IsPickedUp, set on execution, make a second run be refused. A premium chest
 * takes two commands, open and then claim, and its PremiumChestTileModel decides whether either
 * may run. Happenings for scripts come from MakesHappen or from a direct call of HappensToTile.
 */
using System.Numerics;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public sealed record ChestOpenCommandInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record PremiumChestOpenCommandInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record PickUpTileInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record PremiumChestClaimLootCommandInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record PremiumChestClaimLootWithVideoAdCommandInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <param name="LootPosition">where the loot is seen; null: where the tile stands</param>
public sealed record LootProcessInput(LocationId LocationDefinitionId, TileId TileDefinitionId, Vector3? LootPosition)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record PriceProcessInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>A chest brings its island on like a stone that was dug, and holds anything that somebody can keep.</summary>
[Command("Location:OpenChest")]
internal sealed class ChestOpenCommand : LocationMoveBaseCommand<ChestOpenCommandInput, Chest>
{
    /// <summary>
    /// The base check comes first, since the session data is read without a null check after it.
    /// Refusing an opened chest matters because execution pays the loot without looking at IsOpened
    /// again.
    /// </summary>
    protected override bool CanExecute(LocationModel location, ChestOpenCommandInput input)
    {
        if (!base.CanExecute(location, input))
            return false;
        if (!location.GetTileSessionData(input.TileDefinitionId)!.IsOpened)
            return true;
        Log.Error($"Cannot open already opened chest! id:{input.TileDefinitionId.Id} location:{input.LocationDefinitionId.Id}");
        return false;
    }

    protected override void Execute_Internal(LocationModel location, ChestOpenCommandInput input)
    {
        var definition = DefinitionOf(location, input);
        // Chests left out of the progress still open and pay as usual; they just do not count.
        if (definition.IsIncludedInProgress)
            location.AddChestProgress(location.GetReadOnlyTileModel(definition.Id)!.GetRewardsType());
        // Set before the reward is given, so code reached from AddReward already finds the chest
        // opened.
        location.ModifyTile(definition.Id, static t => t.IsOpened = true);
        var loot = location.GetLoot(definition);
        Context.RewardsHelper.AddReward(
            new(loot),
            withVideoAd: false,
            MaterialsSourceTypeEnum.CHEST,
            LocationModel.SourceAt(location.GetTileSessionData(definition.Id)!.ReferenceToTile?.Transform)
        );
        // An empty chest is reported, not refused: it is opened by now, and the happening below
        // still goes out.
        if (loot.Count == 0)
            Log.Warning($"Chest without loot! id:{definition.IdRaw} location:{input.LocationDefinitionId.Id}");
        if (location.GetReadOnlyTileModel(definition.Id) is { } chest && chest.GetRewardsType() == RewardsTypeEnum.ArtifactPart)
            Context.EventAggregator.Trigger(new LocationModel.ArtifactPartChestOpenedEvent(chest));
        // Comes last, when the flag is set and AddReward has returned, so a script that reacts
        // finds the chest open.
        location.HappensToTile(TriggerEventTypeEnum.ChestWasOpened, definition.Id);
    }
}

[Command("Location:OpenPremiumChest")]
internal sealed class PremiumChestOpenCommand : LocationMoveBaseCommand<PremiumChestOpenCommandInput, PremiumChest>
{
    /// <summary>
    /// A tile without a premium chest model gives null, which ?? turns into a refusal. That is why
    /// Execute_Internal can use the model without asking again.
    /// </summary>
    protected override bool CanExecute(LocationModel location, PremiumChestOpenCommandInput input) =>
        location.GetTileModel<PremiumChestTileModel>(input.TileDefinitionId)?.CanOpen() ?? false;

    protected override void Execute_Internal(LocationModel location, PremiumChestOpenCommandInput input)
    {
        location.GetTileModel<PremiumChestTileModel>(input.TileDefinitionId)!.Open();
        // The same trigger type as for an ordinary chest, so a script waiting for ChestWasOpened
        // is served by both kinds. The loot is left to the claim commands.
        location.HappensToTile(TriggerEventTypeEnum.ChestWasOpened, input.TileDefinitionId);
    }
}

/// <summary>Takes what is in an opened premium chest. In a daily puzzle that is also one of its rewards.</summary>
internal abstract class PremiumChestClaimCommandBase<TInput>(bool withVideoAds) : LocationTileBaseCommand<TInput>
    where TInput : LocationTileBaseInput
{
    protected override bool CanExecute(LocationModel location, TInput input) =>
        location.GetTileModel<PremiumChestTileModel>(input.TileDefinitionId)?.CanClaim() ?? false;

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        // In other location types the chest's own Claim below is the whole effect. Here the
        // puzzle's reward is claimed first, by location and not by tile.
        if (Context.GetLocationType(input.LocationDefinitionId) == LocationType.DAILY_PUZZLE_CHALLENGE)
            Context.DailyPuzzleChallengesModel.ClaimReward(input.LocationDefinitionId);
        location.GetTileModel<PremiumChestTileModel>(input.TileDefinitionId)!.Claim(withVideoAds);
    }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, TInput input) =>
        [new(TriggerEventTypeEnum.PremiumChestWasClaimed, input.TileDefinitionId)];
}

[Command("Location:ClaimPremiumChestLoot")]
internal sealed class PremiumChestClaimLootCommand() : PremiumChestClaimCommandBase<PremiumChestClaimLootCommandInput>(withVideoAds: false);

/// <summary>
/// Differs from the plain claim in the flag passed to Claim; the check, the puzzle reward and the
/// happening are shared.
/// </summary>
[Command("Location:ClaimPremiumChestLootWithVideoAd")]
internal sealed class PremiumChestClaimLootWithVideoAdCommand()
    : PremiumChestClaimCommandBase<PremiumChestClaimLootWithVideoAdCommandInput>(withVideoAds: true);

[Command("Location:PickUpTile")]
internal sealed class PickUpTileCommand : LocationMoveBaseCommand<PickUpTileInput, Pickup>
{
    /// <summary>
    /// The &amp;&amp; stops at a failed base check, so the session data is read only after it
    /// passed. A tile picked up before is refused, which keeps its loot from being paid twice.
    /// </summary>
    protected override bool CanExecute(LocationModel location, PickUpTileInput input) =>
        base.CanExecute(location, input) && !location.GetTileSessionData(input.TileDefinitionId)!.IsPickedUp;

    protected override void Execute_Internal(LocationModel location, PickUpTileInput input)
    {
        Context.MaterialsModel.AddMaterialsFromReward(
            new(location.GetLoot(DefinitionOf(location, input))),
            MaterialsSourceTypeEnum.PICKUP,
            LocationModel.SourceAt(location.GetTileSessionData(input.TileDefinitionId)!.ReferenceToTile?.Transform)
        );
        // CanExecute reads this flag. It is set after the loot was handed over, the other way
        // round than in ChestOpenCommand.
        location.ModifyTile(input.TileDefinitionId, static t => t.IsPickedUp = true);
    }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, PickUpTileInput input) =>
        [new(TriggerEventTypeEnum.TileWasPickedUp, input.TileDefinitionId)];
}

/// <summary>The script gives the loot of a tile, as often as it likes.</summary>
[Command("Client:LootProcess")]
internal sealed class LootProcessCommand : LocationTileBaseCommand<LootProcessInput>
{
    protected override void Execute_Internal(LocationModel location, LootProcessInput input)
    {
        // Null and zero differ: a LootPosition of (0, 0, 0) is a world position and is used as
        // given, while null falls back to the tile's Transform, which may itself be missing.
        var source = input.LootPosition is { } point
            ? new MaterialSourceData(point, isWorldPosition: true)
            : LocationModel.SourceAt(location.GetTileSessionData(input.TileDefinitionId)!.ReferenceToTile?.Transform);
        // No flag is read or written around this call, which is what lets the script repeat it.
        Context.MaterialsModel.AddMaterialsFromReward(
            new(location.GetLoot(location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!)),
            MaterialsSourceTypeEnum.LOOT_PROCESS,
            source
        );
    }

    protected override IEnumerable<Happening> MakesHappen(LocationModel location, LootProcessInput input) =>
        [new(TriggerEventTypeEnum.LootWasProcessed, input.TileDefinitionId)];
}

/// <summary>The script takes the price of a tile, or what there is of it.</summary>
[Command("Client:PriceProcess")]
internal sealed class PriceProcessCommand : LocationTileBaseCommand<PriceProcessInput>
{
    /// <summary>
    /// The prices of the tile are added up first, then removed in one call under one source type.
    /// Like the loot script it marks nothing on the tile, so running it twice asks for the price
    /// twice.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, PriceProcessInput input) =>
        Context.MaterialsModel.RemoveMaterialsFromReward(
            MaterialsModelExtension.GetAllPricesSum(
                Context,
                location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!
            ),
            MaterialsSourceTypeEnum.PRICE_PROCESS,
            LocationModel.SourceAt(location.GetTileSessionData(input.TileDefinitionId)!.ReferenceToTile?.Transform)
        );
}
