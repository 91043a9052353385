/*
 * Maps the loot of a daily puzzle, which GameDefinitions looks up by the puzzle's id and not by
 * the row's own.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What can be found in a daily puzzle.</summary>
[Table("daily_puzzle_challenge_loot")]
public sealed class DailyPuzzleChallengeLootDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("daily_puzzle_challenge_id")]
    public int DailyPuzzleChallengeIdRaw { get; internal set; }

    [Column("payload", Holds = typeof(List<LootPayloadData>))]
    public string? PayloadRaw { get; internal set; }

    public DailyPuzzleChallengeId DailyPuzzleChallengeId => field ??= new(DailyPuzzleChallengeIdRaw);
    /// <summary>
    /// The parsed list is kept, so all readers of this row share one instance and see each other's
    /// changes.
    /// </summary>
    public List<LootPayloadData> Payload => field ??= Json.Read<List<LootPayloadData>>(PayloadRaw!)!;
}
