/*
 * Keeps a count of stored buildings for each building id. An entry appears with the first building
 * of its id and goes with the last, so commands take a null from FindFacility to mean that none is
 * stored. They change the counts through the internal methods, which raise events once the data
 * has changed, while readers go through the interface.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

public interface IReadOnlyFacilitiesModel : IReadOnlyModel
{
    IReadOnlyList<FacilitySessionData> GetAllFacilities();
    int CountFacilitiesOfType(FacilityTypeEnum type);

    /// <summary>Adds what is stored to a count of all that the player owns.</summary>
    void AddFacilitiesCounts(Dictionary<FacilityId, int> counts);
}

public sealed class FacilitiesSessionData
{
    public List<FacilitySessionData> Facilities { get; internal set; } = [];
}

public sealed class FacilitySessionData
{
    public FacilityId DefinitionId { get; internal set; } = null!;
    public int Amount { get; internal set; }
}

/// <summary>The buildings of the camp that are stored and not built up.</summary>
[Model("facility")]
public sealed class FacilitiesModel : ModelBase<FacilitiesSessionData>, IReadOnlyFacilitiesModel
{
    public readonly record struct OnFacilityAmountChangedEvent(FacilityId FacilityId, FacilityTypeEnum FacilityType) : IEvent;

    public readonly record struct OnFacilityAddedEvent(FacilityId FacilityId) : IEvent;

    public IReadOnlyList<FacilitySessionData> GetAllFacilities() => Data.Facilities;

    /// <summary>
    /// Sums amounts and not entries: two ids of the type with 2 and 3 stored give 5.
    /// </summary>
    public int CountFacilitiesOfType(FacilityTypeEnum type) =>
        Data.Facilities.Where(f => TypeOf(f.DefinitionId) == type).Sum(f => f.Amount);

    /// <summary>
    /// Adds to what the dictionary already holds, so one dictionary can go through
    /// FacilitySlotsModel as well: 2 stored and 1 built up give 3.
    /// </summary>
    public void AddFacilitiesCounts(Dictionary<FacilityId, int> counts)
    {
        foreach (var facility in Data.Facilities)
            counts[facility.DefinitionId] = counts.GetValueOrDefault(facility.DefinitionId) + facility.Amount;
    }

    internal FacilitySessionData? FindFacility(FacilityId id) => Data.Facilities.Find(f => f.DefinitionId == id);

    internal void AddFacility(FacilityId id)
    {
        var facility = FindFacility(id);
        if (facility == null)
            Data.Facilities.Add(facility = new FacilitySessionData { DefinitionId = id });
        // A new entry starts at 0, so this step makes it 1, just as it makes 3 out of 2.
        facility.Amount++;
        Events.Trigger(new OnFacilityAmountChangedEvent(id, TypeOf(id)));
        Events.Trigger(new OnFacilityAddedEvent(id));
    }

    internal void RemoveFacility(FacilityId id)
    {
        if (FindFacility(id) is not { } facility)
        {
            Log.Error("Trying to remove non existing facility!");
            return;
        }
        // An entry left at 0 would still be found, and a building that is gone could be sold or
        // placed.
        if (--facility.Amount <= 0)
            Data.Facilities.Remove(facility);
        Events.Trigger(new OnFacilityAmountChangedEvent(id, TypeOf(id)));
    }

    /// <summary>
    /// An id without a definition counts as Uninitialized instead of failing.
    /// </summary>
    private FacilityTypeEnum TypeOf(FacilityId id) => Context.Definitions.GetFacilityDefinition(id)?.Type ?? FacilityTypeEnum.Uninitialized;
}
