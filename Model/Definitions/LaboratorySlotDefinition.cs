using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A kettle of the laboratory, open between two levels.</summary>
[Table("laboratory_slot")]
public sealed class LaboratorySlotDefinition : DefinitionBase
{
    /// <summary>So many stand beside each other in their house.</summary>
    public const int Most = 3;

    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("min_level", Refers = typeof(PlayerLevelDefinition))]
    public int MinLevel { get; internal set; }

    [Column("max_level")]
    public int MaxLevel { get; internal set; }

    public LaboratorySlotId Id => field ??= new(IdRaw);
}
