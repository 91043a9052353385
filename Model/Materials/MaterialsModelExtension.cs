/*
 * Adds up what a tile costs and takes its interaction price from the player's materials. Each sum
 * picks a pair of lists from the tile, one of defined and one of dynamic ids, and passes them
 * through Sum to All, which turns ids into prices. The removing methods for destroying, dragging
 * and the plain case differ only in multiplier, transform and whether experience is given; they
 * end in one private method, which reads its prices through the same All.
 */
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Materials;

/// <summary>
/// The prices of a tile. "Defined" ones stand in the game's database, "dynamic" ones in that of the location; they count together.
/// </summary>
public static class MaterialsModelExtension
{
    /// <summary>
    /// Ids for which the definitions give null drop out at OfType, so the result can be shorter
    /// than the list of ids.
    /// </summary>
    public static List<RewardVO> GetDefinedInteractionPrices(IGameModelContext context, LocationId locationId, List<PriceDefinedId> prices)
    {
        // Asked once, as the answer hangs on the location and holds for each id.
        bool segmented = context.UseSegmentedPricesOrLoot(locationId, out var act);
        return [.. prices.Select(id => context.Definitions.GetInteractionPrice(id, segmented, act)).OfType<RewardVO>()];
    }

    /// <summary>
    /// An empty list is answered before the location is looked up; with any id in it, the location
    /// and its definitions must be there, or the call throws.
    /// </summary>
    public static List<RewardVO> GetDynamicInteractionPrices(
        IGameModelContext context,
        LocationId locationId,
        List<PriceDynamicId> prices
    ) =>
        prices.Count == 0
            ? []
            :
            [
                .. prices
                    .Select(id =>
                        context
                            .GetLocation(locationId)!
                            .LocationDefinitions!.GetLocationInteractionPriceDefinition(id, canBeNull: false)!
                            .Price
                    )
                    .OfType<RewardVO>(),
            ];

    public static RewardVO GetAllInteractPricesSum(IGameModelContext context, LocationTileDefinition tile) =>
        Sum(context, tile, tile.DefinedInteractionPrices, tile.DynamicInteractionPrices);

    /// <summary>
    /// Builds the whole sum anew for one material; a caller that needs several does better to keep
    /// the sum and ask that.
    /// </summary>
    public static int GetAllInteractionPriceAmount(IGameModelContext context, LocationTileDefinition tile, MaterialIdEnum material) =>
        GetAllInteractPricesSum(context, tile).GetMaterialAmount((int)material);

    public static RewardVO GetAllUnlockRequirementSum(IGameModelContext context, LocationTileDefinition tile) =>
        Sum(context, tile, tile.DefinedUnlockRequirement, tile.DynamicUnlockRequirement);

    public static RewardVO GetAllUnlockPricesSum(IGameModelContext context, LocationTileDefinition tile) =>
        Sum(context, tile, tile.DefinedUnlockPricePrices, tile.DynamicUnlockPricePrices);

    public static RewardVO GetAllPricesSum(IGameModelContext context, LocationTileDefinition tile) =>
        Sum(context, tile, tile.DefinedPrices, tile.DynamicPrices);

    /// <summary>
    /// Of the three ways in, the one that gives experience; the transform goes along as the source
    /// of that experience, not of the removal.
    /// </summary>
    internal static void RemoveAllInteractPricesForTileDestroy(
        this MaterialsModel materials,
        IGameModelContext context,
        LocationTileDefinition tile,
        ISceneTransform? transform,
        MaterialsSourceTypeEnum reason
    ) => materials.RemoveAllInteractPricesForTile(context, tile, 1, transform, addXp: true, reason);

    internal static void RemoveAllInteractPricesForTileDrag(
        this MaterialsModel materials,
        IGameModelContext context,
        LocationTileDefinition tile,
        int multiplier,
        MaterialsSourceTypeEnum reason
    ) => materials.RemoveAllInteractPricesForTile(context, tile, multiplier, null, addXp: false, reason);

    internal static void RemoveAllInteractPricesForTile(
        this MaterialsModel materials,
        IGameModelContext context,
        LocationTileDefinition tile,
        MaterialsSourceTypeEnum reason
    ) => materials.RemoveAllInteractPricesForTile(context, tile, 1, null, addXp: false, reason);

    /// <param name="addXp">energy that is spent becomes experience</param>
    private static void RemoveAllInteractPricesForTile(
        this MaterialsModel materials,
        IGameModelContext context,
        LocationTileDefinition tile,
        int multiplier,
        ISceneTransform? transform,
        bool addXp,
        MaterialsSourceTypeEnum reason
    )
    {
        // All fills both lists before the first price is removed, so the removal can't affect
        // which prices are found.
        foreach (var price in All(context, tile, tile.DefinedInteractionPrices, tile.DynamicInteractionPrices))
        {
            // Multiplied before both steps, so that experience matches what is taken: 5 energy
            // with a multiplier of 1 removes 5 and, with addXp, adds 5 experience.
            var whole = price.Multiply(multiplier);
            materials.RemoveMaterialsFromReward(whole, reason);
            if (!addXp)
                continue;
            foreach (var item in whole.All)
                if (item.IsEnergy)
                    materials.AddMaterial(
                        MaterialIdEnum.XP,
                        item.Amount,
                        reason,
                        transform == null ? null : new(transform, isWorldPosition: true)
                    );
        }
    }

    private static RewardVO Sum(
        IGameModelContext context,
        LocationTileDefinition tile,
        List<PriceDefinedId> defined,
        List<PriceDynamicId> dynamic
    ) => RewardVO.SumRewards(All(context, tile, defined, dynamic));

    private static IEnumerable<RewardVO> All(
        IGameModelContext context,
        LocationTileDefinition tile,
        List<PriceDefinedId> defined,
        List<PriceDynamicId> dynamic
    ) =>
        GetDefinedInteractionPrices(context, tile.LocationId, defined)
            .Concat(GetDynamicInteractionPrices(context, tile.LocationId, dynamic));
}
