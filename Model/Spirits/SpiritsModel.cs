/*
 * Keeps the player's spirits and tells listeners when something about them changes. The session
 * data holds a record with an amount for each spirit, while waiting boxes, new collection pages
 * and chosen rarities live only in private fields of the model. Changes of an amount pass through
 * AddSpiritAmount, which triggers the general event before its caller triggers the specific one. A
 * summoning begins with a mark on the box and ends with one more copy and the mark removed.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Spirits;

public interface IReadOnlySpiritsModel : IReadOnlyModel
{
    /// <summary>
    /// Null means that the spirit was never added; a record with Amount 0 means that the copies are
    /// gone.
    /// </summary>
    SpiritItemSessionData? Get(SpiritId definitionId);

    /// <summary>The player has ever had one.</summary>
    bool IsSpiritUnlocked(SpiritId definitionId);
    IReadOnlyList<SpiritItemSessionData> GetAll();
    bool IsWaitingForSummoning(SpiritBoxId spiritBoxId);
    SpiritRarityId? GetCollectionSpiritSelection(SpiritCollectionSlotId slotId);
    bool IsAnyCollectionNewToSee();
    bool IsCollectionNewToSee(SpiritCollectionSlotId slotId);
}

public sealed class SpiritsSessionData
{
    public List<SpiritItemSessionData> Spirits { get; internal set; } = [];
}

public sealed class SpiritItemSessionData
{
    public SpiritId DefinitionId { get; internal set; } = null!;

    /// <summary>May fall to 0; the record stays.</summary>
    public int Amount { get; internal set; }
}

/// <summary>The spirits that the player has. A box that is paid waits until the backend has said which spirit was in it.</summary>
[Model("spirit")]
public sealed class SpiritsModel : ModelBase<SpiritsSessionData>, IReadOnlySpiritsModel
{
    public interface ISpiritEvent : IEvent
    {
        SpiritId DefinitionId { get; }
        int Amount { get; }
    }

    public interface ISpiritSummoning : IEvent
    {
        SpiritBoxId BoxDefinitionId { get; }
    }

    /// <summary>
    /// It names no spirit, so a listener has to read the amounts from the model again.
    /// </summary>
    public readonly record struct OnSpiritAmountChangedEvent : IEvent;

    public readonly record struct OnSpiritAddedEvent(SpiritId DefinitionId, int Amount) : ISpiritEvent;

    /// <summary>
    /// Amount is how many were taken away, given without a minus sign, not how many are left.
    /// </summary>
    public readonly record struct OnSpiritRemovedEvent(SpiritId DefinitionId, int Amount) : ISpiritEvent;

    public readonly record struct OnSpiritSummoningStartEvent(int Amount, SpiritBoxId BoxDefinitionId) : ISpiritSummoning;

    public readonly record struct OnSpiritSummoningDoneEvent(SpiritId DefinitionId, int Amount, SpiritBoxId BoxDefinitionId)
        : ISpiritSummoning;

    /// <summary>
    /// Triggered both when a page is marked as new and when it is seen; a listener asks
    /// IsCollectionNewToSee which of the two holds now.
    /// </summary>
    public readonly record struct OnCollectionSeenChangedEvent(SpiritCollectionSlotId CollectionSlotId) : IEvent;

    public readonly record struct OnCollectionSelectionChangedEvent(SpiritCollectionSlotId CollectionSlotId, SpiritRarityId RarityId)
        : IEvent;

    // What the screens remember until the game ends
    private readonly HashSet<SpiritBoxId> _waiting = [];
    private readonly Dictionary<SpiritCollectionSlotId, SpiritRarityId> _collectionSpiritSelection = [];
    private readonly HashSet<SpiritCollectionSlotId> _collectionNewToSee = [];

    public SpiritItemSessionData? Get(SpiritId definitionId) => Data.Spirits.Find(s => s.DefinitionId == definitionId);

    public bool IsSpiritUnlocked(SpiritId definitionId) => Get(definitionId) != null;

    public IReadOnlyList<SpiritItemSessionData> GetAll() => Data.Spirits;

    public bool IsWaitingForSummoning(SpiritBoxId spiritBoxId) => _waiting.Contains(spiritBoxId);

    public SpiritRarityId? GetCollectionSpiritSelection(SpiritCollectionSlotId slotId) =>
        _collectionSpiritSelection.GetValueOrDefault(slotId);

    public bool IsAnyCollectionNewToSee() => _collectionNewToSee.Count > 0;

    public bool IsCollectionNewToSee(SpiritCollectionSlotId slotId) => _collectionNewToSee.Contains(slotId);

    /// <summary>
    /// Items of other kinds are passed over. Each spirit item becomes its own AddSpirit, so a
    /// reward with two of them triggers OnSpiritAddedEvent twice.
    /// </summary>
    internal void AddSpiritsFromReward(RewardVO reward)
    {
        foreach (var item in reward.All)
            if (item.IsSpirit)
                AddSpirit(new(item.Value), item.Amount);
    }

    internal void AddSpirit(SpiritId id, int amount)
    {
        AddSpiritAmount(id, amount);
        Events.TriggerAsync(new OnSpiritAddedEvent(id, amount));
    }

    /// <summary>
    /// The check stands before the change, so a failure alters no data and triggers no event. With
    /// 2 held, removing 3 throws, while removing 2 leaves the record at 0. A spirit without a
    /// record counts as 0 held.
    /// </summary>
    internal void RemoveSpirit(SpiritId id, int amount)
    {
        int held = Get(id)?.Amount ?? 0;
        if (held < amount)
            throw new InvalidOperationException($"Not enough spirits to remove! definitionId:{id} amount:{amount} spirit.Amount:{held}");
        AddSpiritAmount(id, -amount);
        Events.TriggerAsync(new OnSpiritRemovedEvent(id, amount));
    }

    internal void SummoningSpiritStart(SpiritBoxId boxId)
    {
        _waiting.Add(boxId);
        // The amount is 0 because no spirit has been added yet; the 1 comes with
        // OnSpiritSummoningDoneEvent.
        Events.TriggerAsync(new OnSpiritSummoningStartEvent(0, boxId));
    }

    /// <summary>
    /// It goes past AddSpirit, so OnSpiritAddedEvent is not triggered; whoever follows gained
    /// spirits must listen to OnSpiritSummoningDoneEvent as well. The mark is removed before that
    /// event, so its listeners no longer find the box waiting.
    /// </summary>
    internal void SummoningSpiritDone(SpiritBoxId boxId, SpiritId spiritId)
    {
        AddSpiritAmount(spiritId, 1);
        _waiting.Remove(boxId);
        Events.TriggerAsync(new OnSpiritSummoningDoneEvent(spiritId, 1, boxId));
    }

    internal void SetCollectionAsSeen(SpiritCollectionSlotId slotId)
    {
        _collectionNewToSee.Remove(slotId);
        Events.Trigger(new OnCollectionSeenChangedEvent(slotId));
    }

    internal void SetCollectionNewToSee(SpiritCollectionSlotId slotId)
    {
        _collectionNewToSee.Add(slotId);
        Events.Trigger(new OnCollectionSeenChangedEvent(slotId));
    }

    internal void SetCollectionSpiritSelection(SpiritCollectionSlotId slotId, SpiritRarityId rarityId)
    {
        _collectionSpiritSelection[slotId] = rarityId;
        Events.Trigger(new OnCollectionSelectionChangedEvent(slotId, rarityId));
    }

    /// <summary>
    /// A missing record is made at 0 and then changed, which is what unlocks a spirit. No lower
    /// bound is checked here: a caller with a negative delta must have made sure that enough copies
    /// are held, as RemoveSpirit does.
    /// </summary>
    private void AddSpiritAmount(SpiritId id, int amountDelta)
    {
        var spirit = Get(id);
        if (spirit == null)
            Data.Spirits.Add(spirit = new SpiritItemSessionData { DefinitionId = id });
        spirit.Amount += amountDelta;
        Events.TriggerAsync(new OnSpiritAmountChangedEvent());
    }
}
