/*
 * Holds which slots the player owns and which spirit sits in each. Owning a slot means having an
 * entry in Data.Slots, and an entry without a spirit is an empty slot. Queries search that list,
 * while the internal methods change it and then raise an event with the slot's id. Prices, spirit
 * counts and the energy bar are left to the EnergyTank commands, which check and settle them
 * around the calls made here.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Spirits;

public interface IReadOnlyEnergyTankModel : IReadOnlyModel
{
    SpiritId? GetSpiritDefinitionId(int slotDefinitionId);
    bool HasSlot(int slotDefinitionId);

    /// <summary>No spirit is in it; true for a slot that is not owned, too.</summary>
    bool HasFreeSlot(int slotDefinitionId);
    /// <summary>
    /// Looks at owned slots only, unlike HasFreeSlot.
    /// </summary>
    bool HasAnyFreeSlot();

    bool HasAnyUsedSlot();
    int GetSlotsCount();

    /// <summary>The next one that the player can pay now, or null.</summary>
    EnergyTankSlotDefinition? GetBuyableSpiritSlot();
}

public sealed class EnergyTankSessionData
{
    public List<SlotSessionData> Slots { get; internal set; } = [];
}

public sealed class SlotSessionData
{
    public int DefinitionId { get; internal set; }
    /// <summary>
    /// Null while the slot is empty.
    /// </summary>
    public SpiritId? SpiritDefinitionId { get; internal set; }
}

/// <summary>The slots of the energy tank, and the spirits in them.</summary>
[Model("energy_tank")]
public sealed class EnergyTankModel : ModelBase<EnergyTankSessionData>, IReadOnlyEnergyTankModel
{
    /// <summary>
    /// Gives the slot's id whichever of the three changes has happened.
    /// </summary>
    public interface ISlotChangedEvent : IEvent
    {
        int SlotDefinitionId { get; }
    }

    public readonly record struct OnSlotPurchasedEvent(int SlotDefinitionId) : ISlotChangedEvent;

    public readonly record struct OnSlotSpiritPlacedEvent(int SlotDefinitionId) : ISlotChangedEvent;

    public readonly record struct OnSlotSpiritRemovedEvent(int SlotDefinitionId) : ISlotChangedEvent;

    /// <summary>
    /// Null has two meanings, an empty slot or one not owned; HasSlot tells them apart.
    /// </summary>
    public SpiritId? GetSpiritDefinitionId(int slotDefinitionId) => GetSlot(slotDefinitionId)?.SpiritDefinitionId;

    public bool HasSlot(int slotDefinitionId) => GetSlot(slotDefinitionId) != null;

    /// <summary>
    /// With slot 1 empty, slot 2 filled and slot 3 not owned, this is true for 1 and 3 and false
    /// for 2.
    /// </summary>
    public bool HasFreeSlot(int slotDefinitionId) => GetSpiritDefinitionId(slotDefinitionId) == null;

    public bool HasAnyFreeSlot() => Data.Slots.Exists(s => s.SpiritDefinitionId == null);

    public bool HasAnyUsedSlot() => Data.Slots.Exists(s => s.SpiritDefinitionId != null);

    public int GetSlotsCount() => Data.Slots.Count;

    public EnergyTankSlotDefinition? GetBuyableSpiritSlot()
    {
        int fame = Context.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME),
            coins = Context.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        // Takes the first match in the order of the definitions, which need not be the cheapest.
        // Fame equal to UnlockFame is enough: with 5 fame, a slot that unlocks at 5 passes and one
        // at 6 does not.
        return Context
            .Definitions.Get<EnergyTankSlotDefinition>()
            .FirstOrDefault(s => !HasSlot(s.Id) && s.UnlockFame <= fame && s.CanBuyAndHasEnoughCoinsForPurchase(coins));
    }

    internal SlotSessionData? GetSlot(int slotDefinitionId) => Data.Slots.Find(s => s.DefinitionId == slotDefinitionId);

    internal void BuySlot(int slotDefinitionId)
    {
        // GetSlot returns the first entry with an id, so a second one would never be found. The
        // purchase command checks beforehand and does not get here with an owned slot.
        if (HasSlot(slotDefinitionId))
            throw new InvalidOperationException($"Slot already have can't buy! slotDefinitionId:{slotDefinitionId}");
        Data.Slots.Add(new SlotSessionData { DefinitionId = slotDefinitionId });
        Events.TriggerAsync(new OnSlotPurchasedEvent(slotDefinitionId));
    }

    internal void AddSpiritToSlot(int slotDefinitionId, SpiritId spiritId)
    {
        var slot = GetSlot(slotDefinitionId);
        // A missing slot is created here without a purchase event.
        // EnergyTankAddSpiritToSlotCommand requires an existing slot and so does not use this
        // branch.
        if (slot == null)
            Data.Slots.Add(slot = new SlotSessionData { DefinitionId = slotDefinitionId });
        // Overwrites a spirit already in the slot without returning it to the collection, so the
        // caller must make sure that the slot is empty.
        slot.SpiritDefinitionId = spiritId;
        Events.TriggerAsync(new OnSlotSpiritPlacedEvent(slotDefinitionId));
    }

    internal void RemoveSpiritFromSlot(int slotDefinitionId)
    {
        // Only a missing slot throws. An empty one passes and still raises the event, and giving
        // the spirit back is up to the caller.
        var slot = GetSlot(slotDefinitionId) ?? throw new InvalidOperationException($"Slot not exist! definitionId:{slotDefinitionId}");
        slot.SpiritDefinitionId = null;
        Events.TriggerAsync(new OnSlotSpiritRemovedEvent(slotDefinitionId));
    }
}
