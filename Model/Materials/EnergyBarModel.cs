using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Materials;

public interface IReadOnlyEnergyBarModel : IReadOnlyModel
{
    int GetCapacity();
    int GetRegenerationRatePerHour();
    DateTime GetLastRegenerationCalculatedAt();
}

public sealed class EnergyBarSessionData
{
    public int Capacity { get; internal set; }
    public int RegenerationRatePerHour { get; internal set; }
    public DateTime LastGeneratedAt { get; internal set; }

    /// <summary>The part of a point that has not become a whole one yet; below zero after one that came early.</summary>
    public double Fraction { get; internal set; }
}

/// <summary>How much energy comes back by itself, and how fast. The energy is a material.</summary>
[Model("energy_bar")]
public sealed class EnergyBarModel : ModelBase<EnergyBarSessionData>, IReadOnlyEnergyBarModel
{
    public readonly record struct EnergyCapacityOrRegenerationChangedEvent(FacilityTypeEnum Type) : IEvent;

    public int GetCapacity() => Data.Capacity;

    public int GetRegenerationRatePerHour() => Data.RegenerationRatePerHour;

    public DateTime GetLastRegenerationCalculatedAt() => Data.LastGeneratedAt;

    internal void SetLastRegenerationCalculatedAt(DateTime time) => Data.LastGeneratedAt = time;

    internal void RemoveCapacity(int capacity) => AddCapacity(-capacity);

    internal void RemoveRegeneration(int regeneration) => AddRegeneration(-regeneration);

    internal void AddCapacity(int capacity)
    {
        Context.MaterialsModel.GenerateEnergy(); // what was full until now has stored no time
        Data.Capacity += capacity;
        Events.TriggerAsync(new EnergyCapacityOrRegenerationChangedEvent(FacilityTypeEnum.Capacity));
    }

    internal void AddRegeneration(int regeneration)
    {
        Context.MaterialsModel.GenerateEnergy(); // what has passed until now counts at the old rate
        Data.RegenerationRatePerHour += regeneration;
        Events.TriggerAsync(new EnergyCapacityOrRegenerationChangedEvent(FacilityTypeEnum.Regen));
    }
}
