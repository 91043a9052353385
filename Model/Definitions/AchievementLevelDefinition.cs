/*
 * Describes one level of an achievement, with the progress it asks for and the reward it gives.
 * Several rows can share an achievement id, so Key is the id of the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A level of an achievement with its goal.</summary>
[Table("achievement_level")]
public sealed class AchievementLevelDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("achievement_id")]
    public int AchievementIdRaw { get; internal set; }

    [Column("level")]
    public int Level { get; internal set; }

    /// <summary>
    /// The column declares 1 as its least value, so a level has a goal above zero.
    /// </summary>
    [Column("progress_amount", Least = 1)]
    public int ProgressAmount { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public AchievementLevelId Id => field ??= new(IdRaw);
    public AchievementId AchievementId => field ??= new(AchievementIdRaw);
    /// <summary>
    /// Parsed from the JSON on first read and then kept. RewardsJson can be null, so check it
    /// before reading this.
    /// </summary>
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
    public int Key => IdRaw;
}
