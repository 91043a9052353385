/*
 * Maps one row of the daily rewards; the typed id and the parsed reward are built at first use and
 * kept in the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What a day gives for coming back.</summary>
[Table("daily_reward")]
public sealed class DailyRewardDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("segment")]
    public int Segment { get; internal set; }

    [Column("ordering")]
    public int Ordering { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public DailyRewardId Id => field ??= new(IdRaw);
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
    /// <summary>
    /// The same number as IdRaw, unwrapped, so the key and the typed id cannot differ.
    /// </summary>
    public int Key => IdRaw;
}
