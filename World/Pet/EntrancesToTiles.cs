using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Pet;

/// <summary>Which ways out of a location lead to the nearest one where something is left.</summary>
internal static class EntrancesToTiles
{
    private const int MostLocationsAway = 10;

    /// <summary>Level by level. Of a place that is not open now the map knows what is left; its own ways out are not known.</summary>
    public static List<TileSessionData> Find(GameModelContext model, IReadOnlyLocationModel start)
    {
        var seen = new HashSet<LocationId> { start.LocationDefinitionId };
        var frontier = new List<(IReadOnlyLocationModel Location, TileSessionData? Via)> { (start, null) };
        for (int level = 0; level < MostLocationsAway && frontier.Count > 0; level++)
        {
            var (found, next) = (new List<TileSessionData>(), new List<(IReadOnlyLocationModel, TileSessionData?)>());
            foreach (var (location, via) in frontier)
                foreach (var entrance in location.GetActiveEntrancesTileSessionData())
                {
                    if (location.LocationDefinitions?.GetLocationTileDefinition(
                        entrance.TileDefinitionId)?.TargetLocationId is not { } target
                        || !seen.Add(target)) continue;
                    var there = model.GetLocation(target);
                    if (there == null ? IsSomethingLeft(model, target) : there.GetAvailableIncludedInProgressTileSessionData().Count > 0)
                        found.Add(via ?? entrance);
                    else if (there != null) next.Add((there, via ?? entrance));
                }
            if (found.Count > 0) return found;
            frontier = next;
        }
        return [];
    }

    /// <summary>Nobody knows what waits where nobody was.</summary>
    private static bool IsSomethingLeft(GameModelContext model, LocationId location) =>
        model.MapModelReadOnly.GetMapIslandReadOnlyData(location) is not { } island || island.TotalProgress > island.CurrentProgress;
}
