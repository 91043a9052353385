/*
 * Holds the building sites that the player has unlocked, each empty or with one building, and
 * works out what could be done with them next. A locked site has no entry at all, so a null from
 * FindFacilitySlot means locked, and a site must be unlocked before anything is placed on it or
 * removed. The queries set these entries against the definitions, the player's level and
 * materials, and the store in FacilitiesModel. Unlocking raises an event here; placing and
 * removing raise none, but the commands change the store in the same run, and that does.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

public interface IReadOnlyFacilitySlotsModel : IReadOnlyModel
{
    FacilitySlotSessionData? FindFacilitySlot(FacilityBuildingSlotId id);
    IReadOnlyList<FacilitySlotSessionData> GetAllSlots();

    /// <summary>Adds what is built up to a count of all that the player owns.</summary>
    void AddFacilitiesCounts(Dictionary<FacilityId, int> counts);
    int CountFacilitiesOfType(FacilityTypeEnum type);
    FacilitySlotSessionData? FindFacilitySlotByFacilityId(FacilityId id);

    /// <summary>What the next building site of a kind costs in finds; null where none is to be had.</summary>
    RewardVO? GetNextMaterialPrice(FacilityTypeEnum facilityType);

    /// <summary>What the player could do now for buildings of a kind.</summary>
    void CheckFacilitySlots(
        FacilityTypeEnum facilityType,
        out bool slotAvailableToBuy,
        out bool slotCanBeBoughtForMaterials,
        out bool facilityCanBePlacedToEmptySlot,
        out bool facilityCanBeReplaced
    );
}

public sealed class FacilitySlotsSessionData
{
    public List<FacilitySlotSessionData> FacilitySlots { get; internal set; } = [];
}

public sealed class FacilitySlotSessionData
{
    public FacilityBuildingSlotId DefinitionId { get; internal set; } = null!;
    public DateTime UnlockedAt { get; internal set; }

    /// <summary>What stands there, or null.</summary>
    public FacilityId? FacilityDefinition { get; internal set; }
}

/// <summary>The building sites of the camp that the player has, and what stands on them.</summary>
[Model("facility_slot")]
public sealed class FacilitySlotsModel : ModelBase<FacilitySlotsSessionData>, IReadOnlyFacilitySlotsModel
{
    public readonly record struct FacilitySlotUnlocked(FacilityBuildingSlotId SlotId, FacilityTypeEnum FacilityType) : IEvent;

    public FacilitySlotSessionData? FindFacilitySlot(FacilityBuildingSlotId id) => Data.FacilitySlots.Find(s => s.DefinitionId == id);

    public IReadOnlyList<FacilitySlotSessionData> GetAllSlots() => Data.FacilitySlots;

    /// <summary>
    /// Empty sites and buildings without a definition give null, which matches no type.
    /// </summary>
    public int CountFacilitiesOfType(FacilityTypeEnum type) => Data.FacilitySlots.Count(s => FacilityIn(s)?.Type == type);

    /// <summary>
    /// Returns the first match in the order of unlocking; the same building may stand on several
    /// sites.
    /// </summary>
    public FacilitySlotSessionData? FindFacilitySlotByFacilityId(FacilityId id) => Data.FacilitySlots.Find(s => s.FacilityDefinition == id);

    public void AddFacilitiesCounts(Dictionary<FacilityId, int> counts)
    {
        foreach (var slot in Data.FacilitySlots)
            if (slot.FacilityDefinition is { } id)
                counts[id] = counts.GetValueOrDefault(id) + 1;
    }

    /// <summary>
    /// Relies on the list being sorted by level: the first match is the site of this kind that
    /// opens earliest and is still locked. Null when the player has all that the level allows.
    /// </summary>
    private FacilityBuildingSlotDefinition? NextSite(FacilityTypeEnum facilityType) =>
        Context
            .Definitions.FacilitySlotsSortedByMinLevel.FirstOrDefault(s =>
                s.Definition.Type == facilityType
                && s.MinLevel <= Context.PlayerModelReadOnly.Level
                && FindFacilitySlot(s.Definition.Id) == null
            )
            ?.Definition;

    /// <summary>
    /// Looks at the next site only. If that one has no material price the result is null, even
    /// where a later site has one.
    /// </summary>
    public RewardVO? GetNextMaterialPrice(FacilityTypeEnum facilityType) =>
        NextSite(facilityType) is { } next
        && Context.Definitions.GetFacilityBuildingSlotPrice(next.Id, Context.PlayerModelReadOnly.Level) is { IsMaterialPrice: true } price
            ? price.MaterialPrice
            : null;

    public void CheckFacilitySlots(
        FacilityTypeEnum facilityType,
        out bool slotAvailableToBuy,
        out bool slotCanBeBoughtForMaterials,
        out bool facilityCanBePlacedToEmptySlot,
        out bool facilityCanBeReplaced
    )
    {
        // Says that a site is open to the player's level, whatever its price and whether or not it
        // can be paid.
        slotAvailableToBuy = NextSite(facilityType) != null;
        slotCanBeBoughtForMaterials = GetNextMaterialPrice(facilityType) is { } price && Context.MaterialsModelReadOnly.HasEnough(price);

        // The smallest Amount on the unlocked sites of this kind, where an empty site counts as 0:
        // a building of 5 beside an empty site gives 0. Without any site it is int.MaxValue, which
        // makes both results below false.
        int weakestPlaced = Data
            .FacilitySlots.Where(s => TypeOf(s.DefinitionId) == facilityType)
            .Select(s => FacilityIn(s)?.Amount ?? 0)
            .DefaultIfEmpty(int.MaxValue)
            .Min();
        // The largest Amount in the store for this kind, or 0 when nothing of it is stored.
        int bestStored = Context
            .FacilitiesModelReadOnly.GetAllFacilities()
            .Select(f => Context.Definitions.GetFacilityDefinition(f.DefinitionId))
            .Where(f => f?.Type == facilityType)
            .Select(f => f!.Amount)
            .DefaultIfEmpty(0)
            .Max();
        // With 3 in store and an empty site this is true and the next is false; the two exclude
        // each other, since one needs a weakest of 0 and the other more than 0.
        facilityCanBePlacedToEmptySlot = bestStored > 0 && weakestPlaced == 0;
        // Only a real gain counts: 5 in store against a weakest of 3 is true, 3 against 3 is not.
        facilityCanBeReplaced = weakestPlaced > 0 && bestStored > weakestPlaced;
    }

    /// <summary>
    /// Overwrites whatever stands there, so the caller has to make sure that the site is empty and
    /// take the building out of the store.
    /// </summary>
    internal void PlaceFacility(FacilityBuildingSlotId slotId, FacilityId facilityId) => Unlocked(slotId).FacilityDefinition = facilityId;

    internal void RemoveFacility(FacilityBuildingSlotId slotId) => Unlocked(slotId).FacilityDefinition = null;

    /// <summary>
    /// Adds an entry without looking for an old one. The caller checks first, because with two
    /// entries FindFacilitySlot would only return the earlier.
    /// </summary>
    internal void UnlockSlot(FacilityBuildingSlotId slotId, DateTime time)
    {
        Data.FacilitySlots.Add(new FacilitySlotSessionData { DefinitionId = slotId, UnlockedAt = time });
        Events.Trigger(new FacilitySlotUnlocked(slotId, TypeOf(slotId)));
    }

    /// <summary>
    /// Placing and removing go through here, so a caller that skipped the check for a locked site
    /// fails with an exception instead of changing nothing unnoticed.
    /// </summary>
    private FacilitySlotSessionData Unlocked(FacilityBuildingSlotId id) =>
        FindFacilitySlot(id) ?? throw new InvalidOperationException($"The player does not have building site {id.Id}.");

    private FacilityDefinition? FacilityIn(FacilitySlotSessionData slot) =>
        slot.FacilityDefinition is { } id ? Context.Definitions.GetFacilityDefinition(id) : null;

    private FacilityTypeEnum TypeOf(FacilityBuildingSlotId id) =>
        Context.Definitions.GetFacilityBuildingSlotDefinition(id)?.Type ?? FacilityTypeEnum.Uninitialized;
}
