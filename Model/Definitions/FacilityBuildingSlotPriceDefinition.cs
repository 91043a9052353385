/*
 * Maps the price of a building site for a range of levels, in gems, in materials or in both;
 * GameDefinitions picks the row whose range holds the asked level.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What a building site costs between two levels.</summary>
[Table("facility_building_slot_price")]
public sealed class FacilityBuildingSlotPriceDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("facility_building_slot_id")]
    public int FacilityBuildingSlotIdRaw { get; internal set; }

    [Column("min_level", Refers = typeof(PlayerLevelDefinition))]
    public int MinLevel { get; internal set; }

    /// <summary>
    /// Inclusive like MinLevel: a row from 1 to 5 still holds at 5, and the next one starts at 6.
    /// </summary>
    [Column("max_level")]
    public int MaxLevel { get; internal set; }

    [Column("gem_price", Holds = typeof(RewardVO))]
    public string? GemPriceJson { get; internal set; }

    [Column("material_price", Holds = typeof(RewardVO))]
    public string? MaterialPriceJson { get; internal set; }

    public FacilityBuildingSlotId FacilityBuildingSlotId => field ??= new(FacilityBuildingSlotIdRaw);
    public RewardVO? GemPrice => field ??= Json.Read<RewardVO>(GemPriceJson!);
    public RewardVO? MaterialPrice => field ??= Json.Read<RewardVO>(MaterialPriceJson!);
    /// <summary>
    /// Looks only at whether the column has text, so it can be asked before GemPrice without
    /// parsing anything.
    /// </summary>
    public bool IsGemPrice => !string.IsNullOrEmpty(GemPriceJson);
    public bool IsMaterialPrice => !string.IsNullOrEmpty(MaterialPriceJson);
}
