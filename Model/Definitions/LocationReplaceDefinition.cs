/*
 * Leads from a location to the one played in its place, with both ids built from their text at
 * first use.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>A location that is now played as another one.</summary>
[Table("location_replace")]
public sealed class LocationReplaceDefinition : DefinitionBase
{
    /// <summary>
    /// The old location is the key, so the table is read from old to new.
    /// </summary>
    [Column("location_id", Key = true)]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("replaced_by_location_id")]
    public string ReplacedByLocationIdRaw { get; internal set; } = "";

    public LocationId LocationId => field ??= new(LocationIdRaw);
    public LocationId ReplacedByLocationId => field ??= new(ReplacedByLocationIdRaw);
}
