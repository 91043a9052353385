/*
 * Holds the pet's level, name, coats and finder use in one PetSessionData, and works out cooldown,
 * price and earned level from it with the definitions, the quests and the server time. Level 0
 * stands for no pet, so code that needs the level's row asks IsActive first. Conditions are mostly
 * left to the callers: the changing methods write at once. Nearly all of them then raise an event,
 * after the write, so that listeners read the new state.
 */
using System.Globalization;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Pet;

public interface IReadOnlyPetModel : IReadOnlyModel
{
    bool IsActive { get; }
    int Level { get; }
    string? PetName { get; }
    PetSkinId? PetSkinId { get; }
    bool LtfWasNeverUsed { get; }
    int LtfActivations { get; }
    DateTime LtfActivatedAt { get; }

    /// <summary>How long the finder rests still.</summary>
    int GetCooldownSecondsLeft();

    /// <summary>What it costs to let the finder rest no longer.</summary>
    RewardVO CalculateCooldownSpeedupPrice();
    bool IsPetSkinActive(PetSkinId id);
    bool HasPetSkin(PetSkinId id);
}

public sealed class PetSessionData
{
    /// <summary>0: the player has no pet yet.</summary>
    public int Level { get; internal set; }
    public string? PetName { get; internal set; }
    /// <summary>
    /// Goes up with a start that is no reactivation and down with DeactivateLtf.
    /// PetActivateLtfCommand compares it with the limit of the pet's level.
    /// </summary>
    public int LtfActivations { get; internal set; }
    /// <summary>
    /// The cooldown is counted from here. The default value lies so far back that no rest is left.
    /// </summary>
    public DateTime LtfActivatedAt { get; internal set; }
    public PetSkinId? ActivePetSkinDefinitionId { get; internal set; }
    public List<PetSkinSessionData> Skins { get; internal set; } = [];
}

public sealed record PetSkinSessionData(PetSkinId DefinitionId);

/// <summary>The player's pet. Its finder of last tiles (Ltf) runs on an island for some tiles, and then rests.</summary>
[Model("pet")]
public sealed class PetModel : ModelBase<PetSessionData>, IReadOnlyPetModel
{
    /// <summary>
    /// Counted in UTF-16 units, as string.Length does, so an emoji may take two or more of the ten.
    /// </summary>
    public const int MaxPetNameLength = 10;

    public readonly record struct PetActivatedEvent : IEvent;

    public readonly record struct PetActiveSkinChangedEvent : IEvent;

    public readonly record struct PetLevelChangedEvent : IEvent;

    public readonly record struct PetNameChangedEvent : IEvent;

    public readonly record struct PetSkinBoughtEvent : IEvent;

    /// <summary>
    /// Comes with a reactivation too, when the count has stayed the same but the start time has
    /// moved.
    /// </summary>
    public readonly record struct LtfActivationsChangedEvent : IEvent;

    public bool IsActive => Data.Level > 0;
    public int Level => Data.Level;
    public string? PetName => Data.PetName;
    public PetSkinId? PetSkinId => Data.ActivePetSkinDefinitionId;
    /// <summary>
    /// Kept in the model and not in the session data. Activate sets it to true whatever the stored
    /// count says, and the next ActivateLtf clears it, so it speaks of the time since Activate.
    /// </summary>
    public bool LtfWasNeverUsed { get; private set; }
    public int LtfActivations => Data.LtfActivations;
    public DateTime LtfActivatedAt => Data.LtfActivatedAt;

    public bool IsPetSkinActive(PetSkinId id) => Data.ActivePetSkinDefinitionId == id;

    public bool HasPetSkin(PetSkinId id) => Data.Skins.Exists(s => s.DefinitionId == id);

    /// <summary>
    /// The ! promises a row for the current level without testing for it; the callers make sure of
    /// IsActive before they read this.
    /// </summary>
    internal PetLevelDefinition LevelDefinition => Context.Definitions.GetPetLevelDefinition(Level)!;
    /// <summary>
    /// Looks for the row one level higher, so levels must be numbered without a gap: a missing row
    /// 4 would make 3 the last level.
    /// </summary>
    internal bool IsLastLevel => Context.Definitions.Find<PetLevelDefinition>(Level + 1) == null;

    /// <summary>One level more for each of its quests that is done.</summary>
    internal int EarnedLevel =>
        Context.Definitions.Get<PetLevelDefinition>().Count(l => l.QuestId is not { } quest || Context.QuestsModel.IsQuestCompleted(quest));

    /// <summary>Letters that can be seen, and not many.</summary>
    public static bool IsName(string name) =>
        !string.IsNullOrWhiteSpace(name)
        && name.Length <= MaxPetNameLength
        && !name.Any(static c => char.IsControl(c) || char.GetUnicodeCategory(c) == UnicodeCategory.Format);

    /// <summary>By whole seconds, as times are sent: both sides ask the same price.</summary>
    public int GetCooldownSecondsLeft() =>
        !IsActive
            ? 0
            : (int)
                Math.Clamp(
                    LevelDefinition.LtfCooldown
                        - (Context.ServerTime.TruncateToSeconds() - LtfActivatedAt.TruncateToSeconds()).TotalSeconds,
                    0,
                    LevelDefinition.LtfCooldown
                );

    /// <summary>
    /// The price follows the seconds left. With a cooldown of 600, a start at 12:00:00.9 and a
    /// server time of 12:03:20.1, both are cut to whole seconds, 200 have passed and 400 are
    /// priced. A start later than the server time counts as the full cooldown, never more.
    /// </summary>
    public RewardVO CalculateCooldownSpeedupPrice() =>
        !IsActive ? default : LevelDefinition.GetPriceForLtfCooldownSpeedup(GetCooldownSecondsLeft());

    /// <summary>
    /// Coats are merged before Data is replaced, since the old list goes with the old object. If
    /// the model has coats A and B and the backend sends B and C, the result is B, C, A. Level,
    /// name and finder use are taken from the backend's data as they are.
    /// </summary>
    internal void Activate(PetSessionData pet)
    {
        LtfWasNeverUsed = true;
        // a coat may have been won while the backend was still thinking
        pet.Skins.AddRange(Data.Skins.Where(won => !pet.Skins.Exists(s => s.DefinitionId == won.DefinitionId)).ToArray());
        Data = pet;
        Events.TriggerAsync(new PetActivatedEvent());
    }

    internal void RenamePet(string name)
    {
        Data.PetName = name;
        Events.Trigger(new PetNameChangedEvent());
    }

    /// <summary>
    /// Tests no limit: PetLevelUpCommand compares Level with EarnedLevel beforehand.
    /// </summary>
    internal void IncrementLevel()
    {
        Data.Level++;
        Events.Trigger(new PetLevelChangedEvent());
    }

    /// <param name="isReactivation">it was still running on that island</param>
    internal void ActivateLtf(bool isReactivation)
    {
        LtfWasNeverUsed = false;
        if (!isReactivation)
            Data.LtfActivations++;
        // Set for a reactivation as well, so the cooldown runs from the latest start.
        Data.LtfActivatedAt = Context.ServerTime;
        Events.Trigger(new LtfActivationsChangedEvent());
    }

    /// <summary>
    /// Gives one activation back, so it belongs to a start that was counted. The start time stays,
    /// and with it any rest that is left.
    /// </summary>
    internal void DeactivateLtf()
    {
        Data.LtfActivations--;
        Events.Trigger(new LtfActivationsChangedEvent());
    }

    /// <summary>
    /// Ends the rest by moving the start to the default date; the elapsed time then exceeds the
    /// cooldown and the seconds left clamp to 0. The activation count stays, and no event is
    /// raised, so a display has to ask for the cooldown again.
    /// </summary>
    internal void ResetActivatedAt() => Data.LtfActivatedAt = default;

    internal void ActivatePetSkin(PetSkinId id)
    {
        Data.ActivePetSkinDefinitionId = id;
        Events.Trigger(new PetActiveSkinChangedEvent());
    }

    /// <summary>
    /// A coat that is there already is passed over without an event, so this method adds no id
    /// twice.
    /// </summary>
    internal void AddPetSkin(PetSkinId id)
    {
        if (HasPetSkin(id))
            return;
        Data.Skins.Add(new(id));
        Events.Trigger(new PetSkinBoughtEvent());
    }
}
