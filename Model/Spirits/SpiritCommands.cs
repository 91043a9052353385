/*
 * Carries out the spirit commands of the player and of the backend on the game model. A box
 * purchase runs in two halves: the player's command takes the price and marks the box as waiting,
 * and a later command of the backend names the spirit, adds it and ends the wait. The other
 * commands turn a copy into dust or change the marks and choices of the collection that
 * SpiritsModel keeps. A player's command that is refused returns null instead of a result.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Spirits;

/// <summary>Pays for a box. Which spirit was in it comes with the answer of the backend.</summary>
public sealed record SpiritBoxPurchaseSpiritInput(SpiritBoxId SpiritBoxDefinitionId) : ICommandInputData;

[Command("SpiritBox:PurchaseSpirit")]
internal sealed class SpiritBoxPurchaseSpiritCommand : CommandBase<GameModelContext, SpiritBoxPurchaseSpiritInput>
{
    protected override ICommandOutputData? Execute(SpiritBoxPurchaseSpiritInput data)
    {
        // The box must have a definition with prices, and its act must be active. The pattern
        // binds box first, so the act is asked about only for a box that was found.
        if (
            Context.Definitions.Find<Definitions.SpiritBoxDefinition>(data.SpiritBoxDefinitionId.Id) is not { PricesJsonRaw: not null } box
            || !Context.QuestsModel.IsQuestActActive(box.ActId)
        )
            return null;
        // Payment stands before the tutorial step and the waiting mark, so a purchase that cannot
        // be paid leaves neither behind.
        if (!Context.TryPay(box.Prices, MaterialsSourceTypeEnum.SPIRIT))
            return null;
        Context.TutorialModel.CompleteTutorialStepIfNotYetCompleted(TutorialModel.PurchaseSpirit);
        Context.SpiritsModel.SummoningSpiritStart(box.Id);
        return CommandOutput.Ok;
    }
}

public sealed record SpiritBoxAddSpiritData(SpiritId SpiritDefinitionId, SpiritBoxId SpiritBoxDefinitionId) : ICommandData;

[BackendCommand("SpiritBox:AddSpirit")]
internal sealed class SpiritBoxAddSpiritCommand : BackendCommandBase<GameModelContext, SpiritBoxAddSpiritData>
{
    protected override void Execute(SpiritBoxAddSpiritData data)
    {
        var spirits = Context.SpiritsModel;
        // This must come before SummoningSpiritDone, which adds the record that makes
        // IsSpiritUnlocked true; the other way round, no page would be marked as new. A spirit
        // that was dusted down to 0 still has its record, so winning it again marks nothing.
        if (
            !spirits.IsSpiritUnlocked(data.SpiritDefinitionId)
            && Context.Definitions.GetSpiritDefinition(data.SpiritDefinitionId)?.SpiritCollectionSlotId is { } page
        )
            spirits.SetCollectionNewToSee(page);
        spirits.SummoningSpiritDone(data.SpiritBoxDefinitionId, data.SpiritDefinitionId);
    }
}

/// <summary>Turns one copy of a spirit into dust.</summary>
public sealed record SpiritDustInput(SpiritId SpiritDefinitionId) : ICommandInputData;

[Command("Spirit:Dust")]
internal sealed class SpiritDustCommand : CommandBase<GameModelContext, SpiritDustInput>
{
    protected override ICommandOutputData? Execute(SpiritDustInput data)
    {
        var id = data.SpiritDefinitionId;
        // A spirit that was never held or stands at 0 is refused here, so RemoveSpirit below finds
        // the one copy it needs and does not throw.
        if (Context.SpiritsModel.Get(id) is not { Amount: > 0 } || Context.Definitions.GetSpiritDefinition(id) is not { } spirit)
            return null;
        // A spirit without dusting data gives no materials, but its copy is still removed.
        if (spirit.DustingJsonRaw != null)
            Context.MaterialsModel.AddMaterialsFromReward(spirit.DustingRewards!.Value, MaterialsSourceTypeEnum.SPIRIT_DUST);
        Context.SpiritsModel.RemoveSpirit(id, 1);
        return CommandOutput.Ok;
    }
}

public sealed record SetCollectionAsSeenInput(SpiritCollectionSlotId CollectionSlotId) : ICommandInputData;

[Command("Client:SetCollectionNewToSeeCommand")]
internal sealed class SetCollectionAsSeenCommand : CommandBase<GameModelContext, SetCollectionAsSeenInput>
{
    protected override ICommandOutputData Execute(SetCollectionAsSeenInput data)
    {
        Context.SpiritsModel.SetCollectionAsSeen(data.CollectionSlotId);
        return CommandOutput.Ok;
    }
}

public sealed record SetCollectionSpiritSelectionInput(SpiritCollectionSlotId CollectionSlotId, SpiritRarityId RarityId)
    : ICommandInputData;

[Command("Client:SetCollectionSpiritSelectionCommand")]
internal sealed class SetCollectionSpiritSelectionCommand : CommandBase<GameModelContext, SetCollectionSpiritSelectionInput>
{
    protected override ICommandOutputData Execute(SetCollectionSpiritSelectionInput data)
    {
        Context.SpiritsModel.SetCollectionSpiritSelection(data.CollectionSlotId, data.RarityId);
        return CommandOutput.Ok;
    }
}
