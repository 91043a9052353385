/*
 * Keeps the visited locations as a list in the model's session data, where IsVisited searches by
 * id and AddVisitedLocation adds new ones.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public interface IReadOnlyVisitedLocationsModel : IReadOnlyModel
{
    bool IsVisited(LocationId locationId);
}

public sealed class VisitedLocationsSessionData
{
    public List<VisitedLocationSessionData> Locations { get; internal set; } = [];
}

public sealed record VisitedLocationSessionData(LocationId LocationDefinitionId);

/// <summary>Where the player has ever been.</summary>
[Model("visited_locations")]
public sealed class VisitedLocationsModel : ModelBase<VisitedLocationsSessionData>, IReadOnlyVisitedLocationsModel
{
    public bool IsVisited(LocationId locationId) => Data.Locations.Exists(l => l.LocationDefinitionId == locationId);

    /// <summary>
    /// A location that is already listed is skipped, so coming back any number of times leaves a
    /// single entry.
    /// </summary>
    internal void AddVisitedLocation(VisitedLocationSessionData location)
    {
        if (!IsVisited(location.LocationDefinitionId))
            Data.Locations.Add(location);
    }
}
