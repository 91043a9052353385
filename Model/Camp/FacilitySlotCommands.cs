/*
 * Moves buildings between the store and the building sites, and opens new sites. Placing puts a
 * building on a site, takes it out of the store and adds its effect to the energy bar; removing
 * undoes all three, so the number owned stays the same. The commands look the site up before they
 * change it, because FacilitySlotsModel throws for a site that the player does not have. Unlocking
 * for gems and for materials shares one base and differs in the input read and the price picked.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

/// <summary>Builds up what is stored, on an empty site for that kind.</summary>
public sealed record FacilitySlotPlaceFacilityInput(FacilityBuildingSlotId FacilitySlotDefinitionId, FacilityId FacilityDefinitionId)
    : ICommandInputData;

[Command("FacilitySlot:PlaceFacility")]
internal sealed class FacilitySlotPlaceFacilityCommand : CommandBase<GameModelContext, FacilitySlotPlaceFacilityInput>
{
    protected override ICommandOutputData? Execute(FacilitySlotPlaceFacilityInput data)
    {
        var (slot, id) = (data.FacilitySlotDefinitionId, data.FacilityDefinitionId);
        if (Context.FacilitySlotsModel.FindFacilitySlot(slot) is not { } site || Context.FacilitiesModel.FindFacility(id) == null)
            return null;
        // Site and building must be of the same type. A site without a definition gives null here,
        // which equals no type, so it is turned down as well.
        if (
            Context.Definitions.GetFacilityDefinition(id) is not { } facility
            || Context.Definitions.GetFacilityBuildingSlotDefinition(slot)?.Type != facility.Type
        )
            return null;
        // A full site is not swapped: its building has to be removed by a command of its own
        // first, or it would be overwritten and lost to the player.
        if (site.FacilityDefinition != null)
            return Refuse("Cannot place facility, slot is already full.");
        Context.FacilitySlotsModel.PlaceFacility(slot, id);
        Context.FacilitiesModel.RemoveFacility(id);
        Context.EnergyBarModel.Add(facility, 1);
        return CommandOutput.Ok;
    }
}

public sealed record FacilitySlotRemoveFacilityInput(FacilityBuildingSlotId FacilitySlotDefinitionId) : ICommandInputData;

[Command("FacilitySlot:RemoveFacility")]
internal sealed class FacilitySlotRemoveFacilityCommand : CommandBase<GameModelContext, FacilitySlotRemoveFacilityInput>
{
    protected override ICommandOutputData? Execute(FacilitySlotRemoveFacilityInput data)
    {
        // Ends here when the site is not unlocked, when it is empty, or when its building has no
        // definition, since the energy to take back could not be worked out.
        if (
            Context.FacilitySlotsModel.FindFacilitySlot(data.FacilitySlotDefinitionId)?.FacilityDefinition is not { } id
            || Context.Definitions.GetFacilityDefinition(id) is not { } facility
        )
            return null;
        Context.FacilitySlotsModel.RemoveFacility(data.FacilitySlotDefinitionId);
        // Raises the same events as a purchase, so a handler of OnFacilityAddedEvent also hears of
        // buildings that come back from a site.
        Context.FacilitiesModel.AddFacility(id);
        Context.EnergyBarModel.Add(facility, -1);
        return CommandOutput.Ok;
    }
}

internal static class FacilityEnergy
{
    /// <param name="times">1 when it is built up, -1 when it goes</param>
    public static void Add(this EnergyBarModel bar, FacilityDefinition facility, int times)
    {
        // Every type other than Capacity goes to regeneration, a newly added one too. An Amount of
        // 5 with -1 changes the bar by -5.
        if (facility.Type == FacilityTypeEnum.Capacity)
            bar.AddCapacity(facility.Amount * times);
        else
            bar.AddRegeneration(facility.Amount * times);
    }
}

public sealed record FacilitySlotUnlockByGemsInput(FacilityBuildingSlotId FacilitySlotDefinitionId) : ICommandInputData;

public sealed record FacilitySlotUnlockByMaterialsInput(FacilityBuildingSlotId FacilitySlotDefinitionId) : ICommandInputData;

/// <summary>Buys a building site for what it costs at the player's level.</summary>
internal abstract class FacilitySlotUnlockCommandBase<TInput>(
    Func<TInput, FacilityBuildingSlotId> which,
    Func<FacilityBuildingSlotPriceDefinition, RewardVO?> price
) : CommandBase<GameModelContext, TInput>
    where TInput : ICommandInputData
{
    protected override ICommandOutputData? Execute(TInput data)
    {
        var id = which(data);
        // Must come before the payment: UnlockSlot does not look for duplicates, so a second
        // request would be charged and add a second entry.
        if (Context.FacilitySlotsModel.FindFacilitySlot(id) != null)
            return null;
        // The row depends on the site and the player's present level. The price function gives
        // null when the row is not sold for this command's currency, which is refused like a
        // missing row.
        if (Context.Definitions.GetFacilityBuildingSlotPrice(id, Context.PlayerModel.Level) is not { } row || price(row) is not { } asked)
            return Refuse("Invalid facility slot price. Cannot buy.");
        if (!Context.TryPay(asked, MaterialsSourceTypeEnum.FACILITY))
            return Refuse("Cannot buy slot, not enough materials.");
        Context.FacilitySlotsModel.UnlockSlot(id, Context.ServerTime);
        return CommandOutput.Ok;
    }
}

/// <summary>
/// A row without a gem price yields null, and the base refuses it before anything is paid.
/// </summary>
[Command("FacilitySlot:UnlockByGems")]
internal sealed class FacilitySlotUnlockByGemsCommand()
    : FacilitySlotUnlockCommandBase<FacilitySlotUnlockByGemsInput>(
        static i => i.FacilitySlotDefinitionId,
        static p => p.IsGemPrice ? p.GemPrice : null
    );

/// <summary>
/// The counterpart for materials: a row that has only a gem price is refused here.
/// </summary>
[Command("FacilitySlot:UnlockByMaterials")]
internal sealed class FacilitySlotUnlockByMaterialsCommand()
    : FacilitySlotUnlockCommandBase<FacilitySlotUnlockByMaterialsInput>(
        static i => i.FacilitySlotDefinitionId,
        static p => p.IsMaterialPrice ? p.MaterialPrice : null
    );
