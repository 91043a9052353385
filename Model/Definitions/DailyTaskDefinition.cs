/*
 * Maps one daily task: what is counted, how much of it is needed and what it pays, with the typed
 * id and the reward built at first use.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A task for one day.</summary>
[Table("daily_task")]
public sealed class DailyTaskDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    /// <summary>
    /// Declared against the words of Deeds, so a new kind of task needs its constant there as well.
    /// </summary>
    [Column("type_name", Words = typeof(Deeds))]
    public string TypeName { get; internal set; } = "";

    [Column("type_value")]
    public string TypeValue { get; internal set; } = "";

    [Column("progress_amount", Least = 1)]
    public int ProgressAmount { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    [Column("achievement_sprite")]
    public string AchievementSprite { get; internal set; } = "";

    public DailyTaskId Id => field ??= new(IdRaw);
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
    /// <summary>
    /// GetDailyTaskDefinition searches with the plain number inside the typed id, which this
    /// matches.
    /// </summary>
    public int Key => IdRaw;
}
