/*
 * Changes the energy tank on behalf of the player: buying a slot, placing a spirit and taking it
 * out again. Each command does its checks first and returns null on refusal, before its first
 * change to the tank or the spirits. Placing and removing are mirror images across three models,
 * the spirit collection, the tank and the energy bar, so a change to one command needs its
 * counterpart in the other.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Spirits;

public sealed record EnergyTankPurchaseSlotInput(int EnergyTankSlotDefinitionId) : ICommandInputData;

[Command("EnergyTank:PurchaseSlot")]
internal sealed class EnergyTankPurchaseSlotCommand : CommandBase<GameModelContext, EnergyTankPurchaseSlotInput>
{
    protected override ICommandOutputData? Execute(EnergyTankPurchaseSlotInput data)
    {
        int id = data.EnergyTankSlotDefinitionId;
        // A slot without price data cannot be bought. Refusing an owned slot here also keeps
        // BuySlot from throwing.
        if (
            Context.EnergyTankModel.HasSlot(id)
            || Context.Definitions.Find<EnergyTankSlotDefinition>(id) is not { PricesJsonRaw: not null } slot
        )
            return null;
        // Fame is only a threshold and is compared, not spent. TryPay stands last, so nobody pays
        // for a slot that is still locked.
        if (
            Context.MaterialsModel.GetMaterialAmount(MaterialIdEnum.FAME) < slot.UnlockFame
            || !Context.TryPay(slot.Prices, MaterialsSourceTypeEnum.SPIRIT_SLOT)
        )
            return null;
        Context.EnergyTankModel.BuySlot(id);
        return CommandOutput.Ok;
    }
}

/// <summary>A spirit moves into an empty slot and warms the lunch from there.</summary>
public sealed record EnergyTankAddSpiritToSlotInput(SpiritId SpiritDefinitionId, int EnergyTankSlotDefinitionId) : ICommandInputData;

[Command("EnergyTank:AddSpiritToSlot")]
internal sealed class EnergyTankAddSpiritToSlotCommand : CommandBase<GameModelContext, EnergyTankAddSpiritToSlotInput>
{
    protected override ICommandOutputData? Execute(EnergyTankAddSpiritToSlotInput data)
    {
        var (id, tank) = (data.SpiritDefinitionId, Context.EnergyTankModel);
        // The pattern needs a slot that exists and is empty. HasFreeSlot would not do, as it is
        // also true for a slot that is not owned.
        if (
            tank.GetSlot(data.EnergyTankSlotDefinitionId) is not { SpiritDefinitionId: null }
            || Context.SpiritsModel.Get(id) is not { Amount: > 0 }
            || Context.Definitions.GetSpiritDefinition(id) is not { } spirit
        )
            return null;
        Context.SpiritsModel.RemoveSpirit(id, 1);
        tank.AddSpiritToSlot(data.EnergyTankSlotDefinitionId, id);
        // Capacity and regeneration come from the spirit's definition, and removal subtracts the
        // same two values.
        Context.EnergyBarModel.AddCapacity(spirit.EnergyCapacity);
        Context.EnergyBarModel.AddRegeneration(spirit.EnergyRegeneration);
        Context.TutorialModel.CompleteTutorialStepIfNotYetCompleted(TutorialModel.PlaceSpirit);
        return CommandOutput.Ok;
    }
}

public sealed record EnergyTankRemoveSpiritFromSlotInput(SpiritId SpiritDefinitionId, int EnergyTankSlotDefinitionId) : ICommandInputData;

[Command("EnergyTank:RemoveSpiritFromSlot")]
internal sealed class EnergyTankRemoveSpiritFromSlotCommand : CommandBase<GameModelContext, EnergyTankRemoveSpiritFromSlotInput>
{
    protected override ICommandOutputData? Execute(EnergyTankRemoveSpiritFromSlotInput data)
    {
        var (id, tank) = (data.SpiritDefinitionId, Context.EnergyTankModel);
        // An empty slot, one not owned, or one holding another spirit does not match the id and is
        // refused.
        if (
            tank.GetSpiritDefinitionId(data.EnergyTankSlotDefinitionId) != id
            || Context.Definitions.GetSpiritDefinition(id) is not { } spirit
        )
            return null;
        tank.RemoveSpiritFromSlot(data.EnergyTankSlotDefinitionId);
        Context.SpiritsModel.AddSpirit(id, 1);
        Context.EnergyBarModel.RemoveCapacity(spirit.EnergyCapacity);
        Context.EnergyBarModel.RemoveRegeneration(spirit.EnergyRegeneration);
        return CommandOutput.Ok;
    }
}
