using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server.Players;

/// <summary>
/// How much lunch fits, and how fast it comes back: what everybody begins with, what spirits in the kiln add, and what was built. Numbers
/// of the game change, and saved games follow them: else a spirit that moves out would take more with it than it had brought.
/// </summary>
internal static class LunchBox
{
    public static int FirstCapacity(GameDefinitions definitions) =>
        definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.DefaultEnergyCapacity).ValueAsInt;

    public static int FirstRegeneration(GameDefinitions definitions) =>
        definitions.GetGameSettingsDefinition(GameSettingsDefinitionConstants.DefaultEnergyRegeneration).ValueAsInt;

    public static void Reckon(GameModelContext model)
    {
        int capacity = FirstCapacity(model.Definitions),
            regeneration = FirstRegeneration(model.Definitions);
        foreach (var slot in model.EnergyTankModel.Data.Slots)
            if (slot.SpiritDefinitionId is { } id && model.Definitions.GetSpiritDefinition(id) is { } spirit)
            {
                capacity += spirit.EnergyCapacity;
                regeneration += spirit.EnergyRegeneration;
            }
        foreach (var site in model.FacilitySlotsModel.GetAllSlots())
            if (site.FacilityDefinition is { } id && model.Definitions.GetFacilityDefinition(id) is { } facility)
                if (facility.Type == FacilityTypeEnum.Capacity)
                    capacity += facility.Amount;
                else
                    regeneration += facility.Amount;
        var bar = model.EnergyBarModel;
        if (capacity != bar.GetCapacity())
            bar.AddCapacity(capacity - bar.GetCapacity());
        if (regeneration != bar.GetRegenerationRatePerHour())
            bar.AddRegeneration(regeneration - bar.GetRegenerationRatePerHour());
    }
}
