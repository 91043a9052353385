/*
 * Lets the player view and collect the recipe of a laboratory slot, and takes in the slots that
 * the backend sends. Each player command looks its slot up in LaboratorySlotModel and answers null
 * when the slot does not qualify. Both backend commands pass their slot to SetSlot, and that is
 * how a collected slot gets a new recipe and can be collected again.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

/// <summary>The player has seen what the kettle can make.</summary>
public sealed record LaboratoryPresentRecipeInput(LaboratorySlotId LaboratorySlotDefinitionId) : ICommandInputData;

[Command("LaboratorySlot:PresentRecipe")]
internal sealed class LaboratoryPresentRecipeCommand : CommandBase<GameModelContext, LaboratoryPresentRecipeInput>
{
    /// <summary>
    /// GetSlot gives null for an unknown id, so the one pattern turns away a missing slot as well
    /// as a collected one.
    /// </summary>
    protected override ICommandOutputData? Execute(LaboratoryPresentRecipeInput data)
    {
        // the next one is still on its way
        if (Context.LaboratorySlotModel.GetSlot(data.LaboratorySlotDefinitionId) is not { IsRecipeCollected: false })
            return null;
        Context.LaboratorySlotModel.SetAsPresented(data.LaboratorySlotDefinitionId);
        return CommandOutput.Ok;
    }
}

/// <summary>Makes the recipe of a kettle, once. The next one comes with the answer of the backend.</summary>
public sealed record LaboratoryCollectRecipeInput(LaboratorySlotId LaboratorySlotDefinitionId) : ICommandInputData;

[Command("Laboratory:CollectRecipe")]
internal sealed class LaboratoryCollectRecipeCommand : CommandBase<GameModelContext, LaboratoryCollectRecipeInput>
{
    protected override ICommandOutputData? Execute(LaboratoryCollectRecipeInput data)
    {
        var kettles = Context.LaboratorySlotModel;
        // The pattern has to come first, because it sets the kettle that both lock checks read.
        if (
            kettles.GetSlot(data.LaboratorySlotDefinitionId) is not { IsRecipeCollected: false } kettle
            || kettles.IsLockedByLevel(kettle)
            || kettles.IsLockedByTime(kettle)
        )
            return null;
        // Paying is the last condition. When it fails, the method leaves before the reward is
        // added and the slot is marked.
        if (!Context.TryPay(kettle.Resources, MaterialsSourceTypeEnum.LABORATORY))
            return null;
        Context.MaterialsModel.AddMaterialsFromReward(kettle.Rewards, MaterialsSourceTypeEnum.LABORATORY);
        // From here on the pattern above refuses this slot, until SetSlot puts another object in
        // its place.
        kettles.SetAsCollected(kettle.DefinitionId);
        return CommandOutput.Ok;
    }
}

public sealed record LaboratorySlotGenerateRecipeData(LaboratorySlotData Slot) : ICommandData;

[BackendCommand("LaboratorySlot:GenerateRecipe")]
internal sealed class LaboratorySlotGenerateRecipeCommand : BackendCommandBase<GameModelContext, LaboratorySlotGenerateRecipeData>
{
    /// <summary>
    /// Replaces the slot with the same id, or adds it when there is none.
    /// </summary>
    protected override void Execute(LaboratorySlotGenerateRecipeData data) => Context.LaboratorySlotModel.SetSlot(data.Slot);
}

public sealed record LaboratoryUnlockSlotData(LaboratorySlotData Slot) : ICommandData;

[BackendCommand("Laboratory:UnlockSlot")]
internal sealed class LaboratoryUnlockSlotCommand : BackendCommandBase<GameModelContext, LaboratoryUnlockSlotData>
{
    protected override void Execute(LaboratoryUnlockSlotData data) => Context.LaboratorySlotModel.SetSlot(data.Slot);
}
