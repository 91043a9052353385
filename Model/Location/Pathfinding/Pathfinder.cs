/*
 * Searches the grid of a PathfindingModel in two ways. FindPath spreads from the start through a
 * priority queue, lets Visit price each neighbour and note in the cell where it was entered from,
 * and has TracePathBack follow these notes from the goal. FindStraightPath goes cell by cell in
 * one direction until a cell, a side or a height stops it. The remaining checks ask about single
 * steps and sides, where both neighbouring cells have a say. The notes of a search lie in the
 * shared cells, so searches over one grid have to run one after another.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Pathfinding;

/// <summary>
/// Finds the cheapest way over the ground. Every cell can be entered at some cost, so a cell inside the grid is always reached: the
/// cost tells whether the way is free, goes through something that can be removed, or through a wall. A search allocates its result only.
/// </summary>
public sealed class Pathfinder
{
    public enum StraightPathType
    {
        Universal,
        Laser,
        Draggable,
        /// <summary>
        /// LetsThrough and IsEdgeOpen throw for this one. Sides for actors are asked with an actor
        /// flag, through IsBlocked.
        /// </summary>
        Actor,
    }

    private readonly PathfindingModel _grid;
    private readonly PathfindingPriorityQueue _queue;
    /// <summary>
    /// The number of the current search. A cell with another mark holds notes of an earlier search,
    /// which count as absent; so the grid need not be cleared each time.
    /// </summary>
    private uint _visitedMark;

    public Pathfinder(GameDefinitions definitions, PathfindingModel pathfindingModel)
    {
        int Limit((string, string) setting) => definitions.GetGameSettingsDefinition(setting).ValueAsInt;
        _grid = pathfindingModel;
        _queue = new(pathfindingModel.SizeX + pathfindingModel.SizeZ);
        MaxWalkableDeltaHeight = Limit(GameSettingsDefinitionConstants.ActorAltitudeThreshold);
        MaxInteractableDeltaHeight = Limit(GameSettingsDefinitionConstants.InteractionAltitudeThreshold);
        MaxLaserDeltaHeight = Limit(GameSettingsDefinitionConstants.LaserAltitudeThreshold);
        MaxDragDeltaHeight = Limit(GameSettingsDefinitionConstants.DraggableAltitudeThreshold);
    }

    // Hundredths of a cell.
    public int MaxWalkableDeltaHeight { get; }
    public int MaxInteractableDeltaHeight { get; }
    public int MaxInteractWithDraggableDeltaHeight => MaxInteractableDeltaHeight;
    public int MaxLaserDeltaHeight { get; }
    public int MaxDragDeltaHeight { get; }

    /// <summary>More than 200 free steps do not count as a way.</summary>
    public static bool IsPathWalkable(long pathCost) => pathCost <= PathfindingTile.HIGHEST_WALKABLE_COST;

    public bool IsPointInGrid(GridPosition point) => _grid.IsPositionInsideBoundaries(point);

    /// <summary>
    /// The bounds come first because the grid's indexer does not check them.
    /// </summary>
    public bool IsPointWalkable(GridPosition point, ActorTypeEnum actorType) =>
        IsPointInGrid(point) && _grid[point.X, point.Z].IsWalkableForActor(PathfindingTile.ActorTypeEnumToFlag(actorType));

    // ---- the cheapest way

    /// <summary>
    /// The cells from the start to the goal, both included; null when one of them lies outside. It ends before the first cell that costs
    /// more than allowed.
    /// </summary>
    /// <param name="ignoreCostOfLastTile">what stands on the goal does not count: somebody wants to stand before it</param>
    /// <param name="customLastTileHeightDifference">how high the last step may be; -1: as high as any</param>
    public List<GridPosition>? FindPath(
        GridPosition from,
        GridPosition to,
        PathfindingTile.ActorTypeFlag actorTypeFlag,
        out long pathCost,
        bool ignoreCostOfLastTile = false,
        int customLastTileHeightDifference = -1,
        long maxAllowedCostPerTile = long.MaxValue
    )
    {
        pathCost = 0;
        // Equal positions give an empty list at cost 0, not a list with the start in it. This
        // holds outside the grid too, as the bounds are checked later.
        if (from == to)
            return [];
        // Stands until the goal is reached, so somebody who reads the cost alone also sees that a
        // null result is no way.
        pathCost = PathfindingTile.NOT_WALKABLE_COST;
        if (!IsPointInGrid(from) || !IsPointInGrid(to))
            return null;
        // After the highest uint the counter wraps to 0, which is what ForgetVisits writes into
        // the cells. They are all reset and counting goes on from 1, or old notes would pass for
        // new ones.
        if (++_visitedMark == 0)
        {
            ForgetVisits();
            _visitedMark = 1;
        }
        // Here -1 stands for the ordinary walking limit, not for no limit.
        int lastStep = customLastTileHeightDifference == -1 ? MaxWalkableDeltaHeight : customLastTileHeightDifference;
        _queue.Clear();
        // The first step is measured from the height that the caller gives, later ones from the
        // height of the cell in the grid.
        _queue.Enqueue(new(from.X, from.Y, from.Z, 0));
        var start = _grid[from.X, from.Z];
        // The start is marked at cost 0, so no neighbour can enter it again at a cost of 0 or
        // more, and the way back has a fixed end.
        start.VisitedMark = _visitedMark;
        start.VisitedFromX = from.X;
        start.VisitedFromZ = from.Z;
        start.PathCost = 0;
        while (_queue.Count > 0)
        {
            var next = _queue.Dequeue();
            // The search ends when the goal is taken out of the queue, not when it is first put
            // in: a cheaper way to it may turn up while it waits.
            if (next.PositionX == to.X && next.PositionZ == to.Z)
            {
                pathCost = next.Cost;
                // Takes off just what Visit added for entering the goal. A surcharge for the side
                // or height of the last step stays in. With the goal in the start's own cell
                // nothing was added, so nothing is taken off. The cost noted in the cell is left
                // alone, and TracePathBack compares that one with the limit.
                if (ignoreCostOfLastTile && !from.IsSameCell(to))
                    pathCost -= StepCost(_grid[to.X, to.Z], actorTypeFlag);
                return TracePathBack(from, to, maxAllowedCostPerTile);
            }
            var cell = _grid[next.PositionX, next.PositionZ];
            if (next.Cost > cell.PathCost)
                continue; // a cheaper way has been found meanwhile
            Visit(next, cell, 1, 0, to, actorTypeFlag, lastStep);
            Visit(next, cell, -1, 0, to, actorTypeFlag, lastStep);
            Visit(next, cell, 0, 1, to, actorTypeFlag, lastStep);
            Visit(next, cell, 0, -1, to, actorTypeFlag, lastStep);
        }
        return null;
    }

    /// <summary>
    /// The flags for this actor come before the general cost: a cell that is dear in general is
    /// still one plain step for an actor that it lets in.
    /// </summary>
    private static int StepCost(PathfindingTile cell, PathfindingTile.ActorTypeFlag actor) =>
        cell.IsWalkableForActor(actor) ? PathfindingTile.WALKABLE_COST : cell.MovementCost;

    private void Visit(
        in PathfindingPriorityQueue.QueueElement from,
        PathfindingTile fromCell,
        int dx,
        int dz,
        GridPosition goal,
        PathfindingTile.ActorTypeFlag actor,
        int lastStep
    )
    {
        int x = from.PositionX + dx,
            z = from.PositionZ + dz;
        if (!_grid.IsPositionInsideBoundaries(x, z))
            return;
        var cell = _grid[x, z];
        long cost = from.Cost + StepCost(cell, actor);
        // A first test without the sides, which can only add to the cost. A cell that is no
        // cheaper now will not be so later, and the lookups below are saved.
        if (cell.VisitedMark == _visitedMark && cost >= cell.PathCost)
            return;
        var (there, back) = (fromCell.CanActorWalkToDirection(dx, dz, actor), cell.CanActorWalkToDirection(-dx, -dz, actor));
        // Blocked from either cell wins and becomes a step one above the walking limit. Otherwise
        // Walkable from either cell makes the step 0, whatever the heights are. If neither has a
        // say, the difference in height counts: from 120 down to 50 is a step of 70.
        int step =
            there == PathfindingTile.DirectionalWalkability.Blocked || back == PathfindingTile.DirectionalWalkability.Blocked
                ? MaxWalkableDeltaHeight + 1
            : there == PathfindingTile.DirectionalWalkability.Walkable || back == PathfindingTile.DirectionalWalkability.Walkable ? 0
            : from.PositionY - cell.Height;
        // Too high a step is not refused, only made as dear as a wall. That keeps the neighbours
        // connected, so the goal is still reached and the cost tells what the way is worth.
        if (Math.Abs(step) > (x == goal.X && z == goal.Z ? lastStep : MaxWalkableDeltaHeight))
            cost += PathfindingTile.NOT_WALKABLE_COST;
        // The same test again, as the surcharge may have made this way dearer than the one already
        // noted.
        if (cell.VisitedMark == _visitedMark && cost >= cell.PathCost)
            return;
        cell.VisitedMark = _visitedMark;
        cell.VisitedFromX = from.PositionX;
        cell.VisitedFromZ = from.PositionZ;
        cell.PathCost = cost;
        // An older, dearer entry for the same cell stays in the queue; FindPath passes over it
        // when it comes out.
        _queue.Enqueue(new(x, cell.Height, z, cost));
    }

    /// <summary>
    /// Follows the notes from the goal to the start twice: once to count, once to collect, so that
    /// the list is allocated at its final size. Both cells must carry notes of the current search.
    /// </summary>
    private List<GridPosition> TracePathBack(GridPosition from, GridPosition to, long maxAllowedCostPerTile)
    {
        int length = 1,
            tooDear = 0;
        for (var (x, z) = (to.X, to.Z); x != from.X || z != from.Z; length++)
        {
            var cell = _grid[x, z];
            // The limit is held against the whole cost from the start up to this cell, not the
            // cost of this cell alone. With costs 0, 1, 2, 500, 501 and a limit of 10, length
            // becomes 5 and tooDear 2, and three cells stay. The start is not compared, so it
            // stays in any case.
            if (cell.PathCost > maxAllowedCostPerTile)
                tooDear++;
            (x, z) = (cell.VisitedFromX, cell.VisitedFromZ);
        }
        var path = new List<GridPosition>(length - tooDear);
        // Here at is the place of the cell on the path, counted from 1 at the start. The dear
        // cells are cut from the far end, because the cost adds up along the way.
        for (var (x, z, at) = (to.X, to.Z, length); at > 0; at--)
        {
            var cell = _grid[x, z];
            if (at <= length - tooDear)
                path.Add(new(x, cell.Height, z));
            (x, z) = (cell.VisitedFromX, cell.VisitedFromZ);
        }
        // The cells were collected from the goal backwards.
        path.Reverse();
        return path;
    }

    private void ForgetVisits()
    {
        for (int x = 0; x < _grid.SizeX; x++)
        for (int z = 0; z < _grid.SizeZ; z++)
            _grid[x, z].VisitedMark = 0;
    }

    // ---- straight ways: beams and dragged things

    /// <summary>How far something gets in one direction, its own cell included.</summary>
    public List<GridPosition> FindStraightPath(
        GridPosition from,
        GridPosition direction,
        int maxRelativeDeltaUp,
        int maxRelativeDeltaDown,
        int maxAbsoluteDeltaUp,
        int maxAbsoluteDeltaDown,
        bool setFromYByPathfindingGrid,
        StraightPathType pathType,
        LocationTileDefinition? draggableTileDefinition = null
    )
    {
        var path = new List<GridPosition>();
        // A direction that is no single step gives an empty path. The zero direction has to be
        // kept out, since the loop below would stay on one cell.
        if (!IsPointInGrid(from) || !IsUnit(direction))
            return path;
        // Without this the caller's own height is the base, and the start cell itself can fail the
        // height limits against it.
        if (setFromYByPathfindingGrid)
            from = new(from.X, _grid.GetGridHeight(from), from.Z);
        for (GridPosition current = from, previous = from; IsPointInGrid(current); current += direction)
        {
            // In the first round both positions are the same, so the start cell is checked but no
            // side.
            if (!LetsThrough(previous, current, direction, pathType, draggableTileDefinition))
                break;
            // The new position still carries the height of the cell before it, because adding the
            // direction changes X and Z. So previous.Y is the old height when the step is worked
            // out below.
            previous = current;
            current = current with { Y = _grid[current.X, current.Z].Height };
            int step = current.Y - previous.Y,
                whole = current.Y - from.Y;
            // The step is held against the relative limits, the difference to the start against
            // the absolute ones. With heights 0, 20, 40, a relative limit of 25 and an absolute
            // one of 30 upwards, the second cell passes; the third rises by 20 only, but is 40
            // above the start and ends the path.
            if (whole > maxAbsoluteDeltaUp || whole < -maxAbsoluteDeltaDown || step > maxRelativeDeltaUp || step < -maxRelativeDeltaDown)
                break;
            path.Add(current);
        }
        return path;
    }

    private bool LetsThrough(
        GridPosition previous,
        GridPosition current,
        GridPosition direction,
        StraightPathType pathType,
        LocationTileDefinition? draggable
    )
    {
        var cell = _grid[current.X, current.Z];
        // Universal goes by the general cost, the others by what the cell allows that kind of
        // thing. For Draggable the definition must be given.
        bool inside = pathType switch
        {
            StraightPathType.Universal => cell.MovementCost <= PathfindingTile.WALKABLE_COST,
            StraightPathType.Laser => cell.IsWalkableForLaser(),
            StraightPathType.Draggable => cell.IsWalkableForDraggable(draggable!),
            _ => throw new ArgumentOutOfRangeException(nameof(pathType)),
        };
        return inside
            && (previous == current || pathType == StraightPathType.Universal || IsEdgeOpen(previous, direction, pathType, draggable));
    }

    /// <summary>Both cells let it pass the side between them.</summary>
    private bool IsEdgeOpen(GridPosition from, GridPosition direction, StraightPathType pathType, LocationTileDefinition? draggable)
    {
        // Reads both cells without a bounds check; callers make sure that they lie inside the
        // grid.
        var (a, b) = (_grid[from.X, from.Z], _grid[from.X + direction.X, from.Z + direction.Z]);
        return pathType switch
        {
            StraightPathType.Universal => true,
            StraightPathType.Laser => a.CanLaserWalkToDirection(direction.X, direction.Z)
                && b.CanLaserWalkToDirection(-direction.X, -direction.Z),
            StraightPathType.Draggable => a.CanDraggableWalkToDirection(direction.X, direction.Z, draggable!)
                && b.CanDraggableWalkToDirection(-direction.X, -direction.Z, draggable!),
            _ => throw new ArgumentOutOfRangeException(nameof(pathType)),
        };
    }

    /// <summary>The cells after one up to another in the same row or column; nobody asks whether they are free.</summary>
    public List<GridPosition>? FindStraightPathFromTo(GridPosition from, GridPosition to)
    {
        if (from.X != to.X && from.Z != to.Z)
        {
            Log.Error($"Invalid draggable path - only straight paths are supported! {from} -> {to}");
            return null;
        }
        // Sign turns the distance into -1, 0 or 1 per axis. From (2, 5) to (2, 3) the step is (0,
        // -1) and the path (2, 4), (2, 3). For the same cell the loop does not run and the path is
        // empty.
        var step = new GridPosition(Math.Sign(to.X - from.X), 0, Math.Sign(to.Z - from.Z));
        var path = new List<GridPosition>();
        for (var at = from; !at.IsSameCell(to); )
        {
            at += step;
            path.Add(at with { Y = _grid.GetGridHeight(at) });
        }
        return path;
    }

    /// <summary>
    /// Looks at each cell by itself, row by row. Whether the thing could be dragged there from
    /// where it stands is not asked.
    /// </summary>
    public List<GridPosition> FindAllWalkableTiles(LocationTileDefinition draggableDefinition)
    {
        var found = new List<GridPosition>();
        for (int z = 0; z < _grid.SizeZ; z++)
        for (int x = 0; x < _grid.SizeX; x++)
            if (_grid[x, z].IsWalkableForDraggable(draggableDefinition))
                found.Add(new(x, _grid[x, z].Height, z));
        return found;
    }

    /// <summary>
    /// Asks about the side, not whether the cell behind it is free. The height counts for dragged
    /// things only; a beam is not held to MaxLaserDeltaHeight here.
    /// </summary>
    public bool IsEdgeWalkableFromPosition(
        GridPosition from,
        GridPosition direction,
        StraightPathType pathType,
        LocationTileDefinition? draggableTileDefinition = null
    ) =>
        IsPointInGrid(from)
        && IsPointInGrid(from + direction)
        && IsUnit(direction)
        && IsEdgeOpen(from, direction, pathType, draggableTileDefinition)
        && (pathType != StraightPathType.Draggable || HeightStep(from, direction) <= MaxDragDeltaHeight);

    /// <summary>
    /// Stricter than IsStepOpen about heights, since a ladder does not lift the limit here, but it
    /// does not ask whether the cell behind the side is free.
    /// </summary>
    public bool IsEdgeWalkableFromPositionForActor(
        GridPosition from,
        GridPosition direction,
        PathfindingTile.ActorTypeFlag actorTypeFlag
    ) =>
        IsPointInGrid(from)
        && IsPointInGrid(from + direction)
        && IsUnit(direction)
        && !IsBlocked(from, direction, actorTypeFlag)
        && HeightStep(from, direction) <= MaxWalkableDeltaHeight;

    /// <summary>Somebody can go from one cell to the one beside it. Only a ladder leads over a height.</summary>
    public bool IsStepOpen(GridPosition from, GridPosition to, PathfindingTile.ActorTypeFlag actorTypeFlag) =>
        IsPointInGrid(to) && _grid[to.X, to.Z].IsWalkableForActor(actorTypeFlag) && IsSideOpen(from, to, actorTypeFlag);

    /// <summary>
    /// The same for somebody who went there since the last time that they were heard of: doors fall shut behind them, and others step into
    /// their way.
    /// </summary>
    public bool WasStepOpen(GridPosition from, GridPosition to, PathfindingTile.ActorTypeFlag actorTypeFlag) =>
        IsPointInGrid(from) && IsPointInGrid(to) && _grid.WasOpen(to.X, to.Z) && IsSideOpen(from, to, actorTypeFlag);

    /// <summary>
    /// Takes for granted that both cells lie inside the grid. The same cell, a diagonal or a
    /// distance of two or more is not a step and gives false.
    /// </summary>
    private bool IsSideOpen(GridPosition from, GridPosition to, PathfindingTile.ActorTypeFlag actor)
    {
        var way = new GridPosition(to.X - from.X, 0, to.Z - from.Z);
        if (!IsUnit(way) || IsBlocked(from, way, actor))
            return false;
        // A side that is Walkable from either cell stands in for the height limit. Blocked has
        // been ruled out above, so it wins here as it does in Visit.
        return HeightStep(from, way) <= MaxWalkableDeltaHeight
            || _grid[from.X, from.Z].CanActorWalkToDirection(way.X, way.Z, actor) == PathfindingTile.DirectionalWalkability.Walkable
            || _grid[to.X, to.Z].CanActorWalkToDirection(-way.X, -way.Z, actor) == PathfindingTile.DirectionalWalkability.Walkable;
    }

    /// <summary>The first place of a path that has been closed since it was found, or -1.</summary>
    public int FindFirstNotWalkablePositionOnPathForActor(
        IReadOnlyList<GridPosition> path,
        PathfindingTile.ActorTypeFlag actorTypeFlag,
        int startAtIndex
    )
    {
        for (int i = startAtIndex; i < path.Count; i++)
        {
            // The path must lie inside the grid, as the indexer does not check. Heights are not
            // asked again.
            if (!_grid[path[i].X, path[i].Z].IsWalkableForActor(actorTypeFlag))
                return i;
            // The side into the first cell looked at is left out, so a start index of 0 needs no
            // cell before it.
            if (i > startAtIndex && IsBlocked(path[i - 1], new(path[i].X - path[i - 1].X, 0, path[i].Z - path[i - 1].Z), actorTypeFlag))
                return i;
        }
        return -1;
    }

    /// <summary>
    /// Up and down count alike. Outside the grid the height is 0, so callers check the bounds
    /// first.
    /// </summary>
    private int HeightStep(GridPosition from, GridPosition direction) =>
        Math.Abs(_grid.GetGridHeight(from) - _grid.GetGridHeight(from + direction));

    /// <summary>
    /// The sum of squares is 1 only for the four straight neighbours: (1, 1) gives 2 and (0, 0)
    /// gives 0. Y is not looked at.
    /// </summary>
    private static bool IsUnit(GridPosition direction) => direction.X * direction.X + direction.Z * direction.Z == 1;

    private bool IsBlocked(GridPosition from, GridPosition direction, PathfindingTile.ActorTypeFlag actor) =>
        _grid[from.X, from.Z].CanActorWalkToDirection(direction.X, direction.Z, actor) == PathfindingTile.DirectionalWalkability.Blocked
        || _grid[from.X + direction.X, from.Z + direction.Z].CanActorWalkToDirection(-direction.X, -direction.Z, actor)
            == PathfindingTile.DirectionalWalkability.Blocked;

    /// <summary>
    /// Null gives [null] and an empty path [], so the two can be told apart in a log.
    /// </summary>
    public static string PathToString(IEnumerable<GridPosition>? positions) =>
        $"[{(positions == null ? "null" : string.Concat(positions))}]";

    public static string PathToString(IEnumerable<TileId>? tiles) =>
        $"[{(tiles == null ? "null" : string.Concat(tiles.Select(t => t + ", ")))}]";
}

public static class PathfindingUtils
{
    /// <summary>Takes the way up to a cell off a path and gives it; a cell that is not on it takes nothing.</summary>
    public static List<GridPosition> GetHorizontalPathToPositionAndCutPath(List<GridPosition> path, GridPosition toPosition)
    {
        // The index is -1 for a cell that is not on the path, which makes both counts below 0.
        // Found at index 2 in a path of five, the first three cells are cut off and two stay in
        // the caller's list.
        int at = path.FindIndex(p => p.IsSameCell(toPosition));
        var cut = path.GetRange(0, at + 1);
        path.RemoveRange(0, at + 1);
        return cut;
    }
}
