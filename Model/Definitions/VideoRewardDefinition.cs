/*
 * Maps one video reward row, with its list of error numbers stored as text.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A show that can be watched for a reward.</summary>
[Table("video_reward")]
public sealed class VideoRewardDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("placement")]
    public string Placement { get; internal set; } = "";

    [Column("allowed_errors")]
    public string? AllowedErrorsRaw { get; internal set; }

    /// <summary>
    /// Parsed on first read, then the same list is returned to each caller.
    /// </summary>
    public IReadOnlyList<int> AllowedErrors => field ??= DefinitionUtils.ParseInts(AllowedErrorsRaw);
}
