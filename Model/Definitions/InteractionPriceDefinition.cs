/*
 * Maps a row of interaction prices to a typed id and to a price that is parsed from JSON at first
 * use and then kept.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What it costs to do something to a tile.</summary>
[Table("interaction_price")]
public sealed class InteractionPriceDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("prices", Holds = typeof(RewardVO), CanBeFree = true)]
    public string? PricesJson { get; internal set; }

    public PriceDefinedId Id => field ??= new(IdRaw);
    /// <summary>
    /// Empty or null text means free and gives null, so a caller must expect null.
    /// </summary>
    public RewardVO? Price => string.IsNullOrEmpty(PricesJson) ? null : field ??= Json.Read<RewardVO>(PricesJson);
}
