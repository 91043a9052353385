/*
 * Maps one sequence row, keyed by text, and turns its raw columns into typed ids and a reward.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A sequence of a tutorial, perhaps with a reward.</summary>
[Table("tutorial_sequence")]
public sealed class TutorialSequenceDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string? IdRaw { get; internal set; }

    [Column("tutorial_id")]
    public int TutorialIdRaw { get; internal set; }

    [Column("rewards", Holds = typeof(RewardVO))]
    public string? RewardsJsonRaw { get; internal set; }

    public TutorialSequenceId Id => field ??= new(IdRaw!);
    /// <summary>
    /// A raw value of 0 means no tutorial and gives null.
    /// </summary>
    public TutorialId? TutorialId => TutorialIdRaw == 0 ? null : field ??= new(TutorialIdRaw);
    /// <summary>
    /// Missing JSON gives an empty reward, so callers need no null check.
    /// </summary>
    public RewardVO Reward => _reward ??= RewardsJsonRaw == null ? new RewardVO([]) : Json.Read<RewardVO>(RewardsJsonRaw);
    private RewardVO? _reward;
}
