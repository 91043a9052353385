/*
 * Offers two commands that pass straight on to MaterialsModel and return Ok: one works out
 * regenerated energy, the other empties the debug tally of energy spent.
 */
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Materials;

/// <summary>Brings the energy up to date now and then, so that the bar moves while nobody asks.</summary>
public sealed record RecalculateEnergyInput : ICommandInputData;

[Command("Client:RecalculateEnergy")]
internal sealed class RecalculateEnergyCommand : CommandBase<GameModelContext, RecalculateEnergyInput>
{
    protected override ICommandOutputData Execute(RecalculateEnergyInput data)
    {
        // Calling this often gains nothing extra: below a full bar, time worth one point or less
        // is left to add up.
        Context.MaterialsModel.GenerateEnergy();
        return CommandOutput.Ok;
    }
}

public sealed record DEBUG_ResetEnergyCostInput : ICommandInputData;

[Command("Client:DEBUG_ResetEnergyCostCommand")]
internal sealed class DEBUG_ResetEnergyCostCommand : CommandBase<GameModelContext, DEBUG_ResetEnergyCostInput>
{
    protected override ICommandOutputData Execute(DEBUG_ResetEnergyCostInput data)
    {
        // Clears only the tally; the energy amount stays the same.
        Context.MaterialsModel.DEBUG_ResetEnergyCost();
        return CommandOutput.Ok;
    }
}
