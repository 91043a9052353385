/*
 * Gives the totals of destroyable tiles, chests and artifact parts for a location. Typed ids and
 * totals are built from the raw columns at first use and then kept with the row.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>What there is to do in a location; the content builder counts it.</summary>
[Table("location_progress")]
public sealed class LocationProgress : DefinitionBase
{
    public sealed record ProgressData(int TotalDestroyableTiles = 0, int TotalChests = 0, int TotalArtifactParts = 0);

    [Column("id", Key = true)]
    public string IdRaw { get; internal set; } = "";

    [Column("location_id")]
    public string LocationIdRaw { get; internal set; } = "";

    [Column("progress", Holds = typeof(ProgressData))]
    public string? ProgressJsonRaw { get; internal set; }

    public LocationProgressId Id => field ??= new(IdRaw);
    public LocationId LocationId => field ??= new(LocationIdRaw);
    /// <summary>
    /// Expects JSON in the row: the ! only quiets the compiler and checks nothing.
    /// </summary>
    public ProgressData Progress => field ??= Json.Read<ProgressData>(ProgressJsonRaw!)!;
}
