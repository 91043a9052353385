/*
 * Buys buildings into the store and sells them out of it. Each command makes its checks first and
 * changes the models last, so that nothing is given or taken for a request that is turned down. A
 * building that stands on a site has to come back into the store before it can be sold.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Tutorial;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

public sealed record FacilityPurchaseInput(FacilityId FacilityDefinitionId) : ICommandInputData;

/// <summary>A building for the store. So many of a kind may be owned, stored and built up together.</summary>
[Command("Facility:Purchase")]
internal sealed class FacilityPurchaseCommand : CommandBase<GameModelContext, FacilityPurchaseInput>
{
    protected override ICommandOutputData? Execute(FacilityPurchaseInput data)
    {
        var id = data.FacilityDefinitionId;
        // The level must reach FromLevel, and the count must be below MaxAmount: with a limit of
        // 2, a player who owns 1 may buy and one who owns 2 may not.
        if (
            Context.Definitions.GetFacilityDefinition(id) is not { } facility
            || Context.PlayerModel.Level < facility.FromLevel
            || Owned(id) >= facility.MaxAmount
        )
            return null;
        if (string.IsNullOrEmpty(facility.PurchasePriceJson))
            return Refuse("Cannot buy facility: undefined price!");
        // Comes after all other checks because it pays when it succeeds; a refusal further down
        // would cost the player the materials.
        if (!Context.TryPay(facility.PurchasePrice, MaterialsSourceTypeEnum.FACILITY))
            return Refuse("Cannot buy facility: not enough materials!");
        Context.TutorialModel.CompleteTutorialStepIfNotYetCompleted(TutorialModel.PurchaseFacility);
        Context.FacilitiesModel.AddFacility(id);
        return CommandOutput.Ok;
    }

    /// <summary>
    /// Counts the store and the sites in one dictionary. With the store alone, placing a building
    /// would make room for another purchase beyond the limit.
    /// </summary>
    private int Owned(FacilityId id)
    {
        var counts = new Dictionary<FacilityId, int>();
        Context.FacilitiesModel.AddFacilitiesCounts(counts);
        Context.FacilitySlotsModel.AddFacilitiesCounts(counts);
        return counts.GetValueOrDefault(id);
    }
}

public sealed record FacilitySellInput(FacilityId FacilityDefinitionId) : ICommandInputData;

/// <summary>Every building brings the same, whatever it has cost.</summary>
[Command("Facility:Sell")]
internal sealed class FacilitySellCommand : CommandBase<GameModelContext, FacilitySellInput>
{
    protected override ICommandOutputData? Execute(FacilitySellInput data)
    {
        var id = data.FacilityDefinitionId;
        // Finding an entry proves that one is stored. Without this, the coins would be paid
        // although RemoveFacility finds nothing to take.
        if (Context.FacilitiesModel.FindFacility(id) == null || Context.Definitions.GetFacilityDefinition(id) is not { } facility)
            return null;
        // The price only decides whether a building can be sold at all; the coins come from a game
        // setting.
        if (string.IsNullOrEmpty(facility.PurchasePriceJson))
            return Refuse("Cannot sell facility: undefined price!");
        Context.MaterialsModel.AddMaterial(
            MaterialIdEnum.COINS,
            Context.Definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.FacilitySellCoinAmount).ValueAsInt,
            MaterialsSourceTypeEnum.FACILITY
        );
        Context.FacilitiesModel.RemoveFacility(id);
        return CommandOutput.Ok;
    }
}
