/*
 * Destroys tiles, brings them back, and takes the price for digging or pushing them. The two dig
 * commands share one base: it refuses a tile that is gone or too dear, then destroys it, adds the
 * loot and takes the price. The script's commands give no loot, and of them just the drag takes a
 * price. Every way of destroying goes through LocationModel.DestroyTile, which counts progress,
 * sets the tile's flag and raises the trigger, in that order.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public abstract record TileDestroyInputBase(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : LocationMoveBaseInput(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record TileDestroyInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : TileDestroyInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record TileDestroyRemoteInput(
    LocationId LocationDefinitionId,
    TileId TileDefinitionId,
    PathData Path,
    ActorId LocationActorDefinitionId
) : TileDestroyInputBase(LocationDefinitionId, TileDefinitionId, Path, LocationActorDefinitionId);

public sealed record ActionTileDestroyInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record ActionTileUnDestroyInput(LocationId LocationDefinitionId, TileId TileDefinitionId)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

public sealed record ActionTileDragInput(LocationId LocationDefinitionId, TileId TileDefinitionId, int TilesDistanceCount)
    : LocationTileBaseInput(LocationDefinitionId, TileDefinitionId);

/// <summary>
/// Somebody digs: the tile goes, the location is one step further, and the loot is there before the price is taken. Energy that is
/// spent becomes experience. A tile that is gone already, or too dear, refuses.
/// </summary>
internal abstract class TileDestroyCommandBase<TInput> : LocationMoveBaseCommand<TInput, DestroyableTile>
    where TInput : TileDestroyInputBase
{
    /// <summary>
    /// The order matters: session data is read without a null check only once the base check has
    /// passed, and the prices are summed last. DestroyTile does not look at IsDestroyed itself, so
    /// this test keeps a second dig from counting progress and giving loot again.
    /// </summary>
    protected override bool CanExecute(LocationModel location, TInput input) =>
        base.CanExecute(location, input)
        && !location.GetTileSessionData(input.TileDefinitionId)!.IsDestroyed
        && Context.MaterialsModel.HasEnough(MaterialsModelExtension.GetAllInteractPricesSum(Context, DefinitionOf(location, input)));

    protected override void Execute_Internal(LocationModel location, TInput input)
    {
        var definition = DefinitionOf(location, input);
        location.DestroyTile(definition);
        // Null when there is no tile object to take a transform from; SourceAt then gives null,
        // and the loot is added without a position.
        var seen = location.GetTileSessionData(definition.Id)!.ReferenceToTile?.Transform;
        Context.MaterialsModel.AddMaterialsFromReward(
            new(location.GetLoot(definition)),
            MaterialsSourceTypeEnum.TILE,
            LocationModel.SourceAt(seen)
        );
        // CanExecute compared the price with the balance before the loot came in, so the loot
        // cannot help to pay. With 10 in hand, a price of 8 and 3 of the same material as loot,
        // the balance goes 10, 13, 5.
        Context.MaterialsModel.RemoveAllInteractPricesForTileDestroy(
            Context,
            definition,
            seen,
            MaterialsSourceTypeEnum.INTERACTION_PRICE_DESTROY_TILE
        );
    }
}

[Command("Location:DestroyTile")]
internal sealed class TileDestroyCommand : TileDestroyCommandBase<TileDestroyInput>;

[Command("Location:DestroyRemoteTile")]
internal sealed class TileDestroyRemoteCommand : TileDestroyCommandBase<TileDestroyRemoteInput>;

/// <summary>The script removes a tile: it counts, and nobody gains or pays.</summary>
[Command("Client:ActionDestroyTile")]
internal sealed class ActionTileDestroyCommand : LocationTileBaseCommand<ActionTileDestroyInput>
{
    /// <summary>
    /// The same DestroyTile as for a dig, so the TileWasDestroyed trigger follows here too.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ActionTileDestroyInput input) =>
        location.DestroyTile(location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!);
}

/// <summary>The script brings a tile back; what was counted stays counted.</summary>
[Command("Client:ActionUnDestroyTile")]
internal sealed class ActionTileUnDestroyCommand : LocationTileBaseCommand<ActionTileUnDestroyInput>
{
    /// <summary>
    /// Only the flag is cleared: no trigger is raised here, and the IsDestroyed test of the dig
    /// commands lets the tile through again.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ActionTileUnDestroyInput input) =>
        location.ModifyTile(input.TileDefinitionId, static t => t.IsDestroyed = false);
}

/// <summary>What it costs to push something so many cells.</summary>
[Command("Client:ActionDragTile")]
internal sealed class ActionTileDragCommand : LocationTileBaseCommand<ActionTileDragInput>
{
    /// <summary>
    /// Takes the price only; the tile itself is not moved here.
    /// </summary>
    protected override void Execute_Internal(LocationModel location, ActionTileDragInput input) =>
        Context.MaterialsModel.RemoveAllInteractPricesForTileDrag(
            Context,
            location.LocationDefinitions!.GetLocationTileDefinition(input.TileDefinitionId)!,
            input.TilesDistanceCount,
            MaterialsSourceTypeEnum.INTERACTION_PRICE_DRAG
        );
}

public sealed partial class LocationModel
{
    internal void DestroyTile(LocationTileDefinition definition)
    {
        // Tiles that are left out of the progress are still marked and still raise the trigger;
        // they just add no step.
        if (definition.IsIncludedInProgress)
            AddDestroyableTileProgress();
        ModifyTile(definition.Id, static t => t.IsDestroyed = true);
        // Comes after the flag, so whatever the trigger starts finds the tile destroyed already.
        HappensToTile(TriggerEventTypeEnum.TileWasDestroyed, definition.Id);
    }

    /// <summary>One step for the island that the location lies on, and for the daily puzzle that it belongs to.</summary>
    internal void AddDestroyableTileProgress()
    {
        // Either may be missing: a location with an island and a puzzle adds one step to each, one
        // with just an island adds one, and one with neither adds none.
        _modelContext.MapModel.GetIslandOf(LocationDefinitionId)?.AddDestroyableTileProgress();
        _modelContext.DailyPuzzleChallengesModel.GetDailyPuzzleChallengeByLocationId(LocationDefinitionId)?.AddDestroyableTileProgress();
    }

    /// <summary>The same for a chest. Parts of artifacts are counted by themselves, so that players know where to look.</summary>
    internal void AddChestProgress(RewardsTypeEnum holds)
    {
        var island = _modelContext.MapModel.GetIslandOf(LocationDefinitionId);
        var puzzle = _modelContext.DailyPuzzleChallengesModel.GetDailyPuzzleChallengeByLocationId(LocationDefinitionId);
        // A chest raises just one of the two counts: with ArtifactPart the artifact count goes up
        // by one and the chest count stays as it was.
        if (holds == RewardsTypeEnum.ArtifactPart)
        {
            island?.AddArtifactPartProgress();
            puzzle?.AddArtifactPartProgress();
        }
        else
        {
            island?.AddChestProgress();
            puzzle?.AddChestProgress();
        }
    }

    internal static MaterialSourceData? SourceAt(ISceneTransform? seen) => seen == null ? null : new(seen, isWorldPosition: true);
}
