using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Pet;

/// <summary>What the search for the last tiles has to know of a location.</summary>
/// <param name="WaysOut">its open entrances, and where each one leads</param>
public sealed record SearchedLocation(bool IsSomethingLeft, IReadOnlyList<(TileSessionData Entrance, LocationId Target)> WaysOut)
{
    public static SearchedLocation Of(IReadOnlyLocationModel location) =>
        new(
            location.GetAvailableIncludedInProgressTileSessionData().Count > 0,
            [
                .. from entrance in location.GetActiveEntrancesTileSessionData()
                let target = location.LocationDefinitions!.GetLocationTileDefinition(entrance.TileDefinitionId)?.TargetLocationId
                where target is not null
                select (entrance, target),
            ]
        );
}

/// <summary>
/// Which ways out of a location lead to the nearest one where something is left. It goes from place to place, and asks about one only
/// when it stands before it.
/// </summary>
/// <param name="look">null: nobody can say, so something may be left there</param>
public sealed class EntrancesToTiles(Func<LocationId, Task<SearchedLocation?>> look)
{
    private const int MostLocationsAway = 10;

    public async Task<List<TileSessionData>> Find(LocationId startId, SearchedLocation start)
    {
        if (start.WaysOut.Select(static w => w.Target).Distinct().Count() <= 1)
            return [.. start.WaysOut.Select(static w => w.Entrance)];
        var isSomethingLeft = new Dictionary<LocationId, bool> { [startId] = false };
        var frontier = new List<(SearchedLocation Location, TileSessionData? Via)> { (start, null) };
        for (int level = 0; level < MostLocationsAway && frontier.Count > 0; level++)
        {
            if (frontier is [(_, { } onlyWay)])
                return [onlyWay];
            var next = new List<(SearchedLocation, TileSessionData?)>();
            foreach (var (location, via) in frontier)
            {
                var found = new List<TileSessionData>();
                foreach (var (entrance, target) in location.WaysOut)
                {
                    if (!isSomethingLeft.ContainsKey(target))
                    {
                        var there = await look(target);
                        isSomethingLeft[target] = there?.IsSomethingLeft ?? true;
                        if (there is { IsSomethingLeft: false })
                            next.Add((there, via ?? entrance));
                    }
                    if (isSomethingLeft[target])
                        found.Add(via ?? entrance);
                }
                if (found.Count > 0)
                    return found;
            }
            frontier = next;
        }
        return [];
    }
}
