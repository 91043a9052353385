using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;
using static Quarrymoor.Model.Location.Pathfinding.Pathfinder;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// Where somebody can push and pull a block that they hold. Both go in one line: who pushes comes after the block, who pulls goes
/// before it and needs one cell more. Neither the block nor whoever moves it climbs steps on the way.
/// </summary>
/// <param name="at">the cell of the block</param>
/// <param name="from">the cell of whoever holds it</param>
internal readonly struct DragReach(IReadOnlyLocationModel location, LocationTileDefinition tile, GridPosition at, GridPosition from)
{
    private const PathfindingTile.ActorTypeFlag Player = PathfindingTile.ActorTypeFlag.Player;

    private readonly GridPosition _away = new(at.X - from.X, 0, at.Z - from.Z),
        _back = new(from.X - at.X, 0, from.Z - at.Z);

    private Pathfinder Ground => location.Pathfinder;
    private PathfindingModel Grid => location.PathfindingModel;

    private static int Step(GridPosition a, GridPosition b) => Math.Abs(a.Y - b.Y);

    private List<GridPosition> Line(GridPosition first, GridPosition direction) =>
        Ground.FindStraightPath(
            first,
            direction,
            Ground.MaxDragDeltaHeight,
            Ground.MaxDragDeltaHeight,
            0,
            0,
            setFromYByPathfindingGrid: true,
            StraightPathType.Draggable,
            tile
        );

    public bool Contains(GridPosition cell) => Push().Exists(c => c.IsSameCell(cell)) || Pull().Exists(c => c.IsSameCell(cell));

    /// <summary>In order of their distance.</summary>
    public List<GridPosition> Push()
    {
        if (
            !Ground.IsEdgeWalkableFromPosition(at, _away, StraightPathType.Draggable, tile)
            || !Ground.IsEdgeWalkableFromPositionForActor(from, _away, Player)
            || IsHeldByBlocker()
        )
            return [];
        var cells = Line(at + _away, _away);
        if (cells.Count == 0 || Step(cells[0], at) > Ground.MaxDragDeltaHeight)
            return [];
        if (cells.Count > 1 && !Ground.IsEdgeWalkableFromPositionForActor(at, _away, Player))
            Keep(cells, 1);
        // the block may still enter the first cell that nobody can walk on
        if (Ground.FindFirstNotWalkablePositionOnPathForActor(cells, Player, 0) is >= 0 and var closed)
            Keep(cells, closed + 1);
        return cells;
    }

    private bool IsHeldByBlocker() =>
        location.LocationDefinitions!.GetTile(at).BlockerTileId is { } blocker
        && location.LocationDefinitions.GetLocationTileDefinition(blocker) is { IsWalkableForPlayer: false }
        && location.GetTileSessionData(blocker)?.IsActivated == true;

    /// <summary>The first one is where the player stands now.</summary>
    public List<GridPosition> Pull()
    {
        if (!Ground.IsEdgeWalkableFromPosition(at, _back, StraightPathType.Draggable, tile) || Step(from, at) > Ground.MaxDragDeltaHeight)
            return [];
        var cells = Line(from + _back, _back);
        if (cells.Count == 0 || Step(from, cells[0]) > Ground.MaxWalkableDeltaHeight)
            return [];
        if (
            Step(from, cells[0]) > Ground.MaxDragDeltaHeight
            || !Ground.IsEdgeWalkableFromPosition(from, _back, StraightPathType.Draggable, tile)
        )
            cells.Clear();
        cells.Insert(0, from);
        if (Ground.FindFirstNotWalkablePositionOnPathForActor(cells, Player, 1) is >= 0 and var closed)
            Keep(cells, closed - 1);
        if (cells.Count > 0 && !CanStandBehind(cells[^1]))
            cells.RemoveAt(cells.Count - 1);
        return cells;
    }

    private bool CanStandBehind(GridPosition last)
    {
        var behind = last + _back;
        return Grid.IsPositionInsideBoundaries(behind)
            && Grid[behind.X, behind.Z].MovementCost == PathfindingTile.WALKABLE_COST
            && Math.Abs(Grid.GetGridHeight(behind) - last.Y) <= Ground.MaxInteractWithDraggableDeltaHeight;
    }

    private static void Keep(List<GridPosition> cells, int count) =>
        cells.RemoveRange(Math.Max(0, count), cells.Count - Math.Max(0, count));
}
