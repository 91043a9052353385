/*
 * Maps one row of the weight table, whose own id serves as its key, and wraps the raw box number
 * in a typed id.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>How likely a spirit comes out of a box.</summary>
[Table("spirit_probability_weight")]
public sealed class SpiritProbabilityWeight : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("spirit_id", Refers = typeof(SpiritDefinition))]
    public int SpiritId { get; internal set; }

    [Column("weight")]
    public int Weight { get; internal set; }

    [Column("spirit_box_id")]
    public int SpiritBoxIdRaw { get; internal set; }

    /// <summary>
    /// Built on first read and kept, so a later change to SpiritBoxIdRaw would not show here.
    /// </summary>
    public SpiritBoxId SpiritBoxId => field ??= new(SpiritBoxIdRaw);
    public int Key => Id;
}
