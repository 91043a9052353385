/*
 * Keeps the unlocked islands and answers questions about their progress. An island gets its
 * MapIslandData once, through CreateMapIslandData, either by the unlock command or when
 * DiscoverIslandOf finds that the player has entered it. Its totals are summed from the
 * definitions at that moment and stored; for a locked island, the totals per kind are counted anew
 * at each question. Every MapIslandData needs the context before its progress can change, so Init
 * sets it on saved islands and CreateMapIslandData on new ones.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Map;

/// <summary>Questions to an island that the player has not unlocked give its totals, and nothing done.</summary>
public interface IReadOnlyMapModel : IReadOnlyModel
{
    LocationId? GetLastVisitedLocationId(MapIslandId id);
    int GetTotalTileProgressTotal(MapIslandId id);
    int GetCurrentTileProgressTotal(MapIslandId id);
    int GetLtfCount(MapIslandId id);
    int GetDestroyableTileProgressTotal(MapIslandId id);
    int GetDestroyableTileProgressCurrent(MapIslandId id);
    int GetChestTileProgressTotal(MapIslandId id);
    int GetChestTileProgressCurrent(MapIslandId id);
    int GetArtifactPartTileProgressTotal(MapIslandId id);
    int GetArtifactPartTileProgressCurrent(MapIslandId id);
    IMapIslandDataReadOnly? GetMapIslandReadOnlyData(MapIslandId id);
    List<IMapIslandDataReadOnly> GetMapIslandsReadOnlyDatas();

    /// <summary>The island where that location was played last.</summary>
    IMapIslandDataReadOnly? GetMapIslandReadOnlyData(LocationId id);
    MapIslandId? GetMapIslandIdByLocationId(LocationId id);
}

public sealed class MapSessionData
{
    public List<MapIslandData> MapIslands { get; internal set; } = [];
}

/// <summary>The islands of the world map that the player has unlocked.</summary>
[Model("map")]
public sealed class MapModel : ModelBase<MapSessionData>, IReadOnlyMapModel
{
    public readonly record struct MapIslandUnlockedEvent(MapIslandId MapIslandId) : IEvent;

    /// <summary>
    /// The context is not part of the saved data. Without this step a loaded island would fail as
    /// soon as its progress triggers an event.
    /// </summary>
    protected override void Init()
    {
        foreach (var island in Data.MapIslands)
            island.SetContext(Context);
    }

    /// <summary>
    /// Null both for a locked island and for an unlocked one where no location has been noted yet.
    /// </summary>
    public LocationId? GetLastVisitedLocationId(MapIslandId id) => GetMapIslandData(id)?.LocationDefinitionId;

    public int GetTotalTileProgressTotal(MapIslandId id) => GetMapIslandData(id)?.TotalProgress ?? 0;

    public int GetCurrentTileProgressTotal(MapIslandId id) => GetMapIslandData(id)?.CurrentProgress ?? 0;

    /// <summary>
    /// The count means something only while the finder runs, so an inactive one gives 0. With 10
    /// things left on the island and 2 of 5 finds used, the answer is 3.
    /// </summary>
    public int GetLtfCount(MapIslandId id) => GetMapIslandData(id) is { IsLtfActivated: true } island ? island.LtfCount : 0;

    /// <summary>
    /// An unlocked island answers with the total stored at its unlocking, even if that is 0; only a
    /// locked one is counted from the definitions.
    /// </summary>
    public int GetDestroyableTileProgressTotal(MapIslandId id) =>
        GetMapIslandData(id)?.DestroyableTileProgressTotal ?? Count(id).TotalDestroyableTiles;

    public int GetDestroyableTileProgressCurrent(MapIslandId id) => GetMapIslandData(id)?.DestroyableTileProgressCurrent ?? 0;

    public int GetChestTileProgressTotal(MapIslandId id) => GetMapIslandData(id)?.ChestTileProgressTotal ?? Count(id).TotalChests;

    public int GetChestTileProgressCurrent(MapIslandId id) => GetMapIslandData(id)?.ChestTileProgressCurrent ?? 0;

    public int GetArtifactPartTileProgressTotal(MapIslandId id) =>
        GetMapIslandData(id)?.ArtifactPartTileProgressTotal ?? Count(id).TotalArtifactParts;

    public int GetArtifactPartTileProgressCurrent(MapIslandId id) => GetMapIslandData(id)?.ArtifactPartTileProgressCurrent ?? 0;

    public IMapIslandDataReadOnly? GetMapIslandReadOnlyData(MapIslandId id) => GetMapIslandData(id);

    /// <summary>
    /// The list is a new one, but it holds the model's own island objects, so later progress shows
    /// through it.
    /// </summary>
    public List<IMapIslandDataReadOnly> GetMapIslandsReadOnlyDatas() => [.. Data.MapIslands];

    public IMapIslandDataReadOnly? GetMapIslandReadOnlyData(LocationId id) => GetMapIslandDataByLocationId(id);

    /// <summary>
    /// The saved islands are searched first, but they know only the location played last. For any
    /// other place the definitions name the island, whether it is unlocked or not.
    /// </summary>
    public MapIslandId? GetMapIslandIdByLocationId(LocationId id) =>
        GetMapIslandDataByLocationId(id)?.MapIslandDefinitionId
        ?? Context.Definitions.GetMapIslandLocationDefinitionByLocationId(id, findReplacedLocation: true)?.MapIslandId;

    internal MapIslandData? GetMapIslandData(MapIslandId id) => Data.MapIslands.Find(m => m.MapIslandDefinitionId == id);

    /// <summary>
    /// Finds an island only while this is its last played location; GetIslandOf also covers its
    /// other places.
    /// </summary>
    internal MapIslandData? GetMapIslandDataByLocationId(LocationId id) => Data.MapIslands.Find(m => m.LocationDefinitionId == id);

    /// <summary>Where its progress counts, also when the player is in another place of the island by now.</summary>
    internal MapIslandData? GetIslandOf(LocationId id) => GetMapIslandIdByLocationId(id) is { } island ? GetMapIslandData(island) : null;

    /// <summary>Who walks onto an island through a door of its neighbour has found it, too.</summary>
    internal void DiscoverIslandOf(LocationId id)
    {
        // Nothing happens if the location belongs to no island, the island is already unlocked, or
        // it is not visible on the map. A missing definition gives null, which counts as not
        // visible.
        if (
            GetMapIslandIdByLocationId(id) is not { } island
            || GetMapIslandData(island) != null
            || Context.Definitions.GetMapIslandDefinition(island)?.IsVisibleOnMap() != true
        )
            return;
        // The data must exist before the event, so that listeners can ask for the new island.
        CreateMapIslandData(island);
        Events.Trigger(new MapIslandUnlockedEvent(island));
    }

    internal void CreateMapIslandData(MapIslandId id)
    {
        // Leaving an existing island alone keeps its progress and claimed stars when the call is
        // repeated.
        if (Context.Definitions.GetMapIslandDefinition(id) == null || GetMapIslandData(id) != null)
            return;
        // Stored once, so later changes to the definitions do not shift the percentages of an
        // island already unlocked.
        var totals = Count(id);
        var island = new MapIslandData
        {
            MapIslandDefinitionId = id,
            DestroyableTileProgressTotal = totals.TotalDestroyableTiles,
            ChestTileProgressTotal = totals.TotalChests,
            ArtifactPartTileProgressTotal = totals.TotalArtifactParts,
        };
        // Init reaches only the islands present when it runs, so a new one gets its context here.
        island.SetContext(Context);
        Data.MapIslands.Add(island);
    }

    /// <summary>What there is to do in all locations of an island.</summary>
    private LocationProgress.ProgressData Count(MapIslandId id)
    {
        var sum = new LocationProgress.ProgressData();
        foreach (var location in Context.Definitions.GetMapIslandLocationDefinitions(id))
        {
            // Locations with 10, 2, 1 and 5, 0, 1 add up to 15, 2, 2. One without a progress
            // definition is logged and adds nothing, while the others still count.
            if (Context.Definitions.GetLocationProgress(location.LocationId)?.Progress is { } one)
                sum = new(
                    sum.TotalDestroyableTiles + one.TotalDestroyableTiles,
                    sum.TotalChests + one.TotalChests,
                    sum.TotalArtifactParts + one.TotalArtifactParts
                );
            else
                Log.Warning($"Progress definition for {location.LocationIdRaw} not found.");
        }
        return sum;
    }
}
