/*
 * Keeps the laboratory slots of the player and answers whether their recipes can be collected. A
 * slot is open when the level of the player lies in the range of its definition and the server
 * time has reached its start. The commands change slots through the internal setters, which
 * trigger LaboratorySlotChangedEvent so that listeners can read the state again. The backend
 * replaces whole slots, while presenting and collecting set a flag on the slot in place.
 */
using System.Text.Json.Serialization;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Camp;

public interface IReadOnlyLaboratorySlotModel : IReadOnlyModel
{
    IReadOnlyList<LaboratorySlotData> GetSlots();
    LaboratorySlotData? GetSlot(LaboratorySlotId id);
    bool IsLockedByLevel(LaboratorySlotId id);
    bool IsLockedByLevel(LaboratorySlotData slot);
    bool IsLockedByTime(LaboratorySlotId id);
    bool IsLockedByTime(LaboratorySlotData slot);
    bool CanBeAnyCollected();
}

public sealed class LaboratorySlotSessionData
{
    public List<LaboratorySlotData> Slots { get; internal set; } = [];
}

/// <summary>A kettle with the recipe that the backend has put on.</summary>
public sealed class LaboratorySlotData
{
    public LaboratorySlotId DefinitionId { get; internal set; } = null!;
    public RecipeDefinitionId? RecipeDefinitionId { get; internal set; }
    public RewardVO Rewards { get; internal set; }
    public RewardVO Resources { get; internal set; }
    public DateTime RecipeAvailableFrom { get; internal set; }
    public bool IsRecipePresented { get; internal set; }

    /// <summary>Only until the next recipe comes, or the game ends.</summary>
    [JsonIgnore]
    public bool IsRecipeCollected { get; internal set; }
}

/// <summary>The laboratory: resources in, reward out.</summary>
[Model("laboratory_slot")]
public sealed class LaboratorySlotModel : ModelBase<LaboratorySlotSessionData>, IReadOnlyLaboratorySlotModel
{
    public readonly record struct LaboratorySlotChangedEvent : IEvent;

    /// <summary>
    /// Hands out the list itself and not a copy, so a later SetSlot shows in it.
    /// </summary>
    public IReadOnlyList<LaboratorySlotData> GetSlots() => Data.Slots;

    public LaboratorySlotData? GetSlot(LaboratorySlotId id) => Data.Slots.Find(s => s.DefinitionId == id);

    /// <summary>
    /// An id without a slot counts as locked; the same holds for the time lock below.
    /// </summary>
    public bool IsLockedByLevel(LaboratorySlotId id) => GetSlot(id) is not { } slot || IsLockedByLevel(slot);

    public bool IsLockedByTime(LaboratorySlotId id) => GetSlot(id) is not { } slot || IsLockedByTime(slot);

    /// <summary>
    /// The start itself is already open: with a start at 12:00, 11:59 is locked and 12:00 is not.
    /// </summary>
    public bool IsLockedByTime(LaboratorySlotData slot) => Context.ServerTime < slot.RecipeAvailableFrom;

    /// <summary>
    /// Asks for the same as the collect command, but checks the resources without paying them. One
    /// slot that passes is enough.
    /// </summary>
    public bool CanBeAnyCollected() =>
        Data.Slots.Exists(s =>
            !s.IsRecipeCollected && !IsLockedByLevel(s) && !IsLockedByTime(s) && Context.MaterialsModelReadOnly.HasEnough(s.Resources)
        );

    public bool IsLockedByLevel(LaboratorySlotData slot)
    {
        var definition = Context.Definitions.GetLaboratorySlotDefinition(slot.DefinitionId);
        int level = Context.PlayerModelReadOnly.Level;
        // Both ends belong to the range. With levels 5 to 10, a player of level 4 or 11 is locked
        // out, and 5 and 10 may enter.
        return level < definition.MinLevel || level > definition.MaxLevel;
    }

    internal void SetSlot(LaboratorySlotData slot)
    {
        // The old slot has to go first, since GetSlot returns the first match and would keep
        // finding it. The new one lands at the end, so the order of the list can change.
        if (GetSlot(slot.DefinitionId) is { } old)
            Data.Slots.Remove(old);
        Data.Slots.Add(slot);
        Events.Trigger(new LaboratorySlotChangedEvent());
    }

    internal void SetAsPresented(LaboratorySlotId id)
    {
        if (GetSlot(id) is not { } slot)
            return;
        slot.IsRecipePresented = true;
        Events.Trigger(new LaboratorySlotChangedEvent());
    }

    internal void SetAsCollected(LaboratorySlotId id)
    {
        if (GetSlot(id) is { } slot)
            slot.IsRecipeCollected = true;
        Events.Trigger(new LaboratorySlotChangedEvent());
    }
}
