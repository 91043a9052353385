/*
 * Maps one building site of the camp; its prices stand in rows of their own that point back to its
 * id.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A building site of the camp.</summary>
[Table("facility_building_slot")]
public sealed class FacilityBuildingSlotDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("type")]
    public string? TypeRaw { get; internal set; }

    [Column("sort")]
    public bool Sort { get; internal set; }

    [Column("shop_removable_from_act")]
    public int ShopRemovableFromAct { get; internal set; }

    public FacilityBuildingSlotId Id => field ??= new(IdRaw);
    /// <summary>
    /// Parsed anew at each read; a null or unknown text raises ArgumentException instead of giving
    /// Uninitialized.
    /// </summary>
    public FacilityTypeEnum Type => DefinitionUtils.ParseEnum<FacilityTypeEnum>(TypeRaw, ignoreCase: true);
}
