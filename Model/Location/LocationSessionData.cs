using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>The saved state of a location.</summary>
public sealed partial class LocationSessionData
{
    public LocationId? LocationDefinitionId { get; internal set; }
}
