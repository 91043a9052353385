/*
 * Describes a summoning box by its price, its unlock condition, the rarities to show and its place
 * and color on screen, turning the stored texts into typed values on demand.
 */
using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A box that a spirit is summoned from.</summary>
[Table("spirit_box")]
public sealed class SpiritBoxDefinition : DefinitionBase, ISingleKeyDefinition
{
    /// <summary>So many find room on the sheet that tells who may be in it.</summary>
    public const int MostShown = 21;

    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    [Column("act_id")]
    public int ActIdRaw { get; internal set; }

    [Column("unlock_type")]
    public string UnlockType { get; internal set; } = "";

    /// <summary>
    /// Kept as text, and nothing here turns it into a number; a reader has to interpret it together
    /// with UnlockType.
    /// </summary>
    [Column("unlock_amount")]
    public string UnlockAmount { get; internal set; } = "";

    [Column("priority")]
    public int Priority { get; internal set; }

    [Column("prices", Holds = typeof(RewardVO))]
    public string? PricesJsonRaw { get; internal set; }

    [Column("show_rarity_items")]
    public string? ShowRarityItemsRaw { get; internal set; }

    [Column("slot_position")]
    public string? SlotPositionRaw { get; internal set; }

    [Column("ui_color")]
    public string? UiColorRaw { get; internal set; }

    public SpiritBoxId Id => field ??= new(IdRaw);
    /// <summary>
    /// A 0 isn't turned into null here, as it is for a required quest, but gives an id made from 0.
    /// </summary>
    public QuestActId ActId => field ??= new(ActIdRaw);
    public RewardVO? Prices => field ??= Json.Read<RewardVO>(PricesJsonRaw!);
    public int Key => IdRaw;
    /// <summary>
    /// Converted once and kept, in the stored order: numbers 2, 3 give two ids, made from 2 and 3.
    /// </summary>
    public IReadOnlyList<SpiritRarityId> ShowRarityItems =>
        field ??= Array.ConvertAll(DefinitionUtils.ParseInts(ShowRarityItemsRaw), i => new SpiritRarityId(i));
    /// <summary>
    /// Parsed at each read, as is Color; Center is handed to the parser next to the text.
    /// </summary>
    public SpiritSlotPositionEnum SlotPosition => DefinitionUtils.ParseEnum(SlotPositionRaw, SpiritSlotPositionEnum.Center);
    public Vector4 Color => DefinitionUtils.ParseColor(UiColorRaw);
}
