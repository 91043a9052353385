/*
 * Maps one lock row, whose name and condition are stored as text and read as enums.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A part of the interface that waits for a condition.</summary>
[Table("ui_lock")]
public sealed class UiLockDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public string? IdRaw { get; internal set; }

    [Column("name")]
    public string? NameRaw { get; internal set; }

    [Column("condition")]
    public string? ConditionRaw { get; internal set; }

    [Column("value")]
    public string Value { get; internal set; } = "";

    /// <summary>
    /// Parsed again on each read, unlike ids kept in a field, so it follows the raw text.
    /// </summary>
    public UiLockNameEnum Name => DefinitionUtils.ParseEnum<UiLockNameEnum>(NameRaw);
    public UiLockConditionEnum Condition => DefinitionUtils.ParseEnum<UiLockConditionEnum>(ConditionRaw);
}
