/*
 * Gives a museum its number, both as a typed id and as the int key for lookups.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A museum.</summary>
[Table("museum")]
public sealed class MuseumDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    public MuseumId Id => field ??= new(IdRaw);
    public int Key => IdRaw;
}
