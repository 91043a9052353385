/*
 * Gives a loot row other rewards for a range of acts, with loot_id naming the row it replaces and
 * the two act ids bounding the range; choosing among rows is left to the caller.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Stands in for a loot row between two acts.</summary>
[Table("loot_segmented")]
public sealed class SegmentedLootDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("loot_id", Refers = typeof(LootDefinition))]
    public int LootId { get; internal set; }

    [Column("min_act_id")]
    public int MinActIdRaw { get; internal set; }

    [Column("max_act_id")]
    public int MaxActIdRaw { get; internal set; }

    [Column("rewards", Holds = typeof(LevelRewardVO))]
    public string? RewardsJson { get; internal set; }

    public QuestActId MinActId => field ??= new(MinActIdRaw);
    public QuestActId MaxActId => field ??= new(MaxActIdRaw);
    /// <summary>
    /// Null without text, so the JSON reader never gets an empty one.
    /// </summary>
    public LevelRewardVO? Reward => string.IsNullOrEmpty(RewardsJson) ? null : field ??= Json.Read<LevelRewardVO>(RewardsJson);
}
