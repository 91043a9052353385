/*
 * Places a level within a museum. Lookups by key go by the row's own id, not by the level number,
 * which needs the museum beside it.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A level of a museum.</summary>
[Table("museum_level")]
public sealed class MuseumLevelDefinition : DefinitionBase, ISingleKeyDefinition
{
    [Column("id", Key = true)]
    public int IdRaw { get; internal set; }

    [Column("museum_id")]
    public int MuseumIdRaw { get; internal set; }

    [Column("level")]
    public int Level { get; internal set; }

    public MuseumLevelId Id => field ??= new(IdRaw);
    public int Key => IdRaw;
}
