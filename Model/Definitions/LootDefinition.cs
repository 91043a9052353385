/*
 * Turns a row of loot into a reward that is parsed from JSON at first use and kept with the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What a tile may hold.</summary>
[Table("loot")]
public sealed class LootDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("rewards", Holds = typeof(LevelRewardVO))]
    public string? RewardsJson { get; internal set; }

    [Column("Description")]
    public string Description { get; internal set; } = "";

    /// <summary>
    /// A row without text gives null before any JSON is read.
    /// </summary>
    public LevelRewardVO? Reward => string.IsNullOrEmpty(RewardsJson) ? null : field ??= Json.Read<LevelRewardVO>(RewardsJson);
}
