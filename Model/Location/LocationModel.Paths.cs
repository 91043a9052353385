/*
 * Answers whether an actor can reach a cell and which walkable tiles the way there crosses. Routes
 * are searched from the actor's current tile by the private FindPath, which returns the cells and
 * a cost that Pathfinder.IsPathWalkable then judges. The cells become tile ids through the
 * location's definitions, where a cell without a matching tile is logged and left out.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel
{
    bool IsPath(ActorId actor, GridPosition target, bool ignoreLastCostOfLastTile);

    /// <summary>The ground that an actor walks over to a cell, without the one they stand on.</summary>
    List<TileId> GetPathTileDefinitionIds(ActorId actor, GridPosition target, bool teleport);
    List<TileId> TransformPositionPathToDefinitionPath(IEnumerable<GridPosition> cells);
}

public sealed partial class LocationModel
{
    /// <summary>
    /// FindPath hands this to each search, so IsPath and GetPathTileDefinitionIds work under the
    /// same setting.
    /// </summary>
    private const long BeforeObstacles = PathfindingTile.POTENTIALLY_WALKABLE_COST - 1;

    public bool IsPath(ActorId actor, GridPosition target, bool ignoreLastCostOfLastTile)
    {
        var start = PositionOf(actor);
        // Standing on the target counts as reachable without a search.
        if (start == target)
            return true;
        FindPath(actor, start, target, ignoreLastCostOfLastTile, out long cost);
        return Pathfinder.IsPathWalkable(cost);
    }

    public List<TileId> GetPathTileDefinitionIds(ActorId actor, GridPosition target, bool teleport)
    {
        var start = PositionOf(actor);
        if (start == target)
            return [];
        if (teleport)
            return TransformPositionPathToDefinitionPath([target]);
        var path = FindPath(actor, start, target, ignoreCostOfLastTile: false, out long cost);
        // An unwalkable cost is only logged; the list below depends on the cells that the search
        // returned.
        if (!Pathfinder.IsPathWalkable(cost))
            Log.Error($"Path from {GridPositionToWorld(start)} to {GridPositionToWorld(target)} not found! Actor: {actor.Id}");
        // The first cell is the start and is skipped: (2,3), (3,3), (4,3) gives the tiles of (3,3)
        // and (4,3). A null path or a single cell gives an empty list.
        return path is { Count: > 1 } ? TransformPositionPathToDefinitionPath(path.Skip(1)) : [];
    }

    /// <summary>
    /// OfType drops the nulls of cells without a walkable tile, so the result can be shorter than
    /// the input; order and duplicates stay.
    /// </summary>
    public List<TileId> TransformPositionPathToDefinitionPath(IEnumerable<GridPosition> cells) =>
        [.. cells.Select(c => GetTileDefinitionIdFromTilePosition(c, TileTypeEnum.Walkable)).OfType<TileId>()];

    /// <summary>The tile of a kind on a cell; its height does not matter.</summary>
    public TileId? GetTileDefinitionIdFromTilePosition(GridPosition cell, TileTypeEnum kind)
    {
        var found =
            kind == TileTypeEnum.Walkable
                ? Definitions.GetLocationWalkableTileByPosition(cell.X, cell.Z)
                : Definitions.GetLocationTileDefinitions().Find(t => t.PositionX == cell.X && t.PositionZ == cell.Z && t.TileType == kind);
        if (found == null)
            Log.Error($"Can't find TileDefinitionId on tile x:{cell.X}, y:{cell.Z}");
        return found?.Id;
    }

    private GridPosition PositionOf(ActorId actor) => GetPositionGrid(SessionData.GetActor(actor)!.CurrentActiveTileDefinitionId);

    private List<GridPosition>? FindPath(
        ActorId actor,
        GridPosition start,
        GridPosition target,
        bool ignoreCostOfLastTile,
        out long cost
    ) =>
        Pathfinder.FindPath(
            start,
            target,
            PathfindingTile.ActorTypeEnumToFlag(this.GetActorType(actor)),
            out cost,
            ignoreCostOfLastTile,
            Pathfinder.MaxWalkableDeltaHeight,
            BeforeObstacles
        );
}
