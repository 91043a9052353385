/*
 * Maps one row of possible chest contents, keeping the raw column values and building the typed
 * ids and the reward from them at first use.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What the chest of a daily puzzle may hold.</summary>
[Table("daily_puzzle_challenge_chest_reward")]
public sealed class DailyPuzzleChallengeChestRewardDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("min_act_id")]
    public int MinActIdRaw { get; internal set; }

    [Column("max_act_id")]
    public int MaxActIdRaw { get; internal set; }

    [Column("category")]
    public string? CategoryRaw { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJson { get; internal set; }

    public DailyPuzzleChallengeChestRewardId Id => field ??= new(IdRaw);
    public QuestActId MinActId => field ??= new(MinActIdRaw);
    public QuestActId MaxActId => field ??= new(MaxActIdRaw);
    /// <summary>
    /// Parsed at the first read and then kept; a null result is not kept, so the next read parses
    /// the text again.
    /// </summary>
    public RewardVO? Reward => field ??= Json.Read<RewardVO>(RewardsJson!);
}
