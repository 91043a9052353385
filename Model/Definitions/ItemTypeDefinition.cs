/*
 * Pairs the number of an item kind with its name, as plain columns with nothing derived from them.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>The name of an item kind.</summary>
[Table("item_type")]
public sealed class ItemTypeDefinition : SQLiteTable
{
    [Column("id", Key = true)]
    public int Id { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";
}
