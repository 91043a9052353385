/*
 * Ties a level to its xp and to a reward stored as JSON, which is parsed when first read and then
 * kept in the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What reaching a level costs and gives.</summary>
[Table("player_level")]
public sealed class PlayerLevelDefinition : SQLiteTable
{
    [Column("level", Key = true)]
    public int Level { get; internal set; }

    [Column("xp")]
    public int Xp { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
}
