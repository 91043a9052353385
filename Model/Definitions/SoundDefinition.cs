/*
 * Maps a number to the name and path of a sound, with the number offered both as a typed SoundId
 * and as the plain Key.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A sound event by number.</summary>
[Table("sound")]
public sealed class SoundDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("name")]
    public string Name { get; internal set; } = "";

    [Column("path")]
    public string Path { get; internal set; } = "";

    public SoundId Id => field ??= new(IdRaw);
    public int Key => IdRaw;
}
