/*
 * Ties a location to a daily puzzle, with typed ids built from the raw columns at first use.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>The location of a daily puzzle.</summary>
[Table("daily_puzzle_challenge_location")]
public sealed class DailyPuzzleChallengeLocationDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    /// <summary>
    /// Not the key: several rows may name the same puzzle, so the lookup by puzzle gives a list.
    /// </summary>
    [Column("daily_puzzle_challenge_id")]
    public int DailyPuzzleChallengeIdRaw { get; internal set; }

    [Column("location_id")]
    public string? LocationIdRaw { get; internal set; }

    public DailyPuzzleChallengeLocationId Id => field ??= new(IdRaw);
    public DailyPuzzleChallengeId DailyPuzzleChallengeId => field ??= new(DailyPuzzleChallengeIdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw!);
}
