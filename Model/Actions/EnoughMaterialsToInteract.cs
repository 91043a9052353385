using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Whether the player can pay for the use of a tile, and how they learn that they cannot. The command itself takes the price.
/// </summary>
public sealed class EnoughMaterialsToInteract(TileId tileId, IReadOnlyLocationModel locationModel, IGameModelContext gameModelContext)
{
    private bool? _hasEnough;

    public RewardVO GetPrice() =>
        MaterialsModelExtension.GetAllInteractPricesSum(
            gameModelContext,
            locationModel.LocationDefinitions!.GetLocationTileDefinition(tileId)!
        );

    /// <summary>Answered once: after the price has been taken, what could be paid before still counts.</summary>
    public bool HasEnoughMaterials(int multiplier) => _hasEnough ??= HasEnoughFor(multiplier);

    public void ShowInfoCantInteract(ILocationStage context, ISceneTransform transform)
    {
        var price = GetPrice();
        if (price.HasMaterial((int)MaterialIdEnum.ENERGY))
            context.Popups.OpenOutOfEnergy(locationModel.LocationDefinitionId);
        else
            context.Markers.ShowRequirement(transform, price);
    }

    /// <summary>How far the player gets who pays for each cell; null when not even to the first.</summary>
    public GridPosition? GetLastPossiblePositionByPrice(IReadOnlyList<GridPosition> path)
    {
        for (int cells = path.Count; cells > 0; cells--)
            if (HasEnoughFor(cells))
                return path[cells - 1];
        return null;
    }

    private bool HasEnoughFor(int times) => gameModelContext.MaterialsModelReadOnly.HasEnough(GetPrice().Multiply(times));
}

internal static class Reach
{
    /// <summary>Nobody works on what is too far above or below them.</summary>
    public static bool IsOutOfRange(this IReadOnlyLocationModel location, ILocationActorComponent actor, GridPosition target) =>
        Math.Abs(actor.GetTilePosition().Y - target.Y) > location.Pathfinder.MaxInteractableDeltaHeight;

    public static bool IsOutOfRange(this IReadOnlyLocationModel location, ILocationActorComponent actor, TileId tile) =>
        location.IsOutOfRange(actor, location.GetPositionGrid(tile));
}
