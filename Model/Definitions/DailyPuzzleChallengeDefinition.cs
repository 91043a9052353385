/*
 * Maps the row of one daily puzzle, which holds keys for its name and description, and wraps the
 * raw id in its typed form at first use.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A puzzle against the clock.</summary>
[Table("daily_puzzle_challenge")]
public sealed class DailyPuzzleChallengeDefinition : DefinitionBase
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name_loca_key")]
    public string NameLocaKey { get; internal set; } = "";

    [Column("desc_loca_key")]
    public string DescLocaKey { get; internal set; } = "";

    public DailyPuzzleChallengeId Id => field ??= new(IdRaw);
}
