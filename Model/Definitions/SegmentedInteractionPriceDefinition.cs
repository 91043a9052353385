/*
 * Gives an interaction price another value for a range of acts: the row names the price it
 * replaces, the lowest and highest act and the price itself, and whoever looks a price up has to
 * pick the fitting row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Stands in for an interaction price between two acts.</summary>
[Table("segmented_interaction_price")]
public sealed class SegmentedInteractionPriceDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("min_act_id", Key = true)]
    public int MinActIdRaw { get; internal set; }

    [Column("max_act_id", Key = true)]
    public int MaxActIdRaw { get; internal set; }

    [Column("interaction_price_id")]
    public int InteractionPriceIdRaw { get; internal set; }

    [Column("prices", Holds = typeof(RewardVO))]
    public string? PricesJson { get; internal set; }

    public QuestActId MinActId => field ??= new(MinActIdRaw);
    public QuestActId MaxActId => field ??= new(MaxActIdRaw);
    public PriceDefinedId InteractionPriceId => field ??= new(InteractionPriceIdRaw);
    /// <summary>
    /// Without text this is null and nothing is parsed; otherwise the price is read once and kept.
    /// </summary>
    public RewardVO? Price => string.IsNullOrEmpty(PricesJson) ? null : field ??= Json.Read<RewardVO>(PricesJson);
}
