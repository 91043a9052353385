/*
 * Describes a language by text columns alone; as its id is text, the lookups by int key don't take
 * this type.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A language of the game.</summary>
[Table("language")]
public sealed class LanguageDefinition : SQLiteTable
{
    [Column("id")]
    public string Id { get; internal set; } = "";

    [Column("loca_key")]
    public string LocaKey { get; internal set; } = "";

    [Column("flag")]
    public string Flag { get; internal set; } = "";
}
