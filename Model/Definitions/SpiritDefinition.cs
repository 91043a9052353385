/*
 * Holds the energy values, rarity, collection slot and dusting rewards of a spirit, and shows it
 * as an item of type Spirit, with the id column serving as Id, Key and ItemVoId alike.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A small light that warms the energy tank.</summary>
[Table("spirit")]
public sealed class SpiritDefinition : DefinitionBase, ISingleKeyDefinition, IItemVoDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    /// <summary>
    /// Also answers the Name of IItemVoDefinition, so an item shows this text and not the one
    /// behind NameLocaKey.
    /// </summary>
    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("rarity")]
    public int RarityRaw { get; internal set; }

    [Column("energy_regeneration")]
    public int EnergyRegeneration { get; internal set; }

    [Column("energy_capacity")]
    public int EnergyCapacity { get; internal set; }

    [Column("spirit_collection_slot_id")]
    public int SpiritCollectionSlotIdRaw { get; internal set; }

    [Column("spirit_sprite")]
    public string SpiritSprite { get; internal set; } = "";

    [Column("dusting_rewards", Holds = typeof(RewardVO))]
    public string? DustingJsonRaw { get; internal set; }

    public SpiritId Id => field ??= new(IdRaw);
    public SpiritRarityId Rarity => field ??= new(RarityRaw);
    /// <summary>
    /// A 0 means that the spirit has no slot and gives null, so callers must test for it; 5 gives
    /// an id that is made once and kept.
    /// </summary>
    public SpiritCollectionSlotId? SpiritCollectionSlotId =>
        SpiritCollectionSlotIdRaw == 0 ? null : field ??= new(SpiritCollectionSlotIdRaw);
    /// <summary>
    /// Read from JSON at first use, then kept in the row.
    /// </summary>
    public RewardVO? DustingRewards => field ??= Json.Read<RewardVO>(DustingJsonRaw!);
    public int Key => IdRaw;
    public int ItemVoId => IdRaw;
    public string Sprite => SpiritSprite;
    public ItemType ItemType => ItemType.Spirit;
}
