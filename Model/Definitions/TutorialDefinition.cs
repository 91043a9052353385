/*
 * Maps one tutorial row, whose integer key is wrapped in a typed id on first read and then reused.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A tutorial.</summary>
[Table("tutorial")]
public sealed class TutorialDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("description")]
    public string Description { get; internal set; } = "";

    public TutorialId Id => field ??= new(IdRaw);
}
