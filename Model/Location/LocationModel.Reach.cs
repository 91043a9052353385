using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel
{
    /// <summary>All cells that the player can walk to as things stand.</summary>
    HashSet<GridPosition> GetCellsInReach();

    /// <summary>Those among them from which a hand gets to a tile.</summary>
    IEnumerable<GridPosition> GetCellsBeside(TileId tile, IReadOnlySet<GridPosition> reach);
}

// Where the player gets to, and what they can put a hand on there.
public sealed partial class LocationModel
{
    private static readonly GridPosition[] Steps = [new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1)];

    public HashSet<GridPosition> GetCellsInReach()
    {
        var start = GetPositionGrid(GetCurrentActiveTile()!);
        var reach = new HashSet<GridPosition> { start };
        var edge = new Queue<GridPosition>(reach);
        while (edge.TryDequeue(out var at))
            foreach (var step in Steps)
                if (
                    Pathfinder.IsStepOpen(at, at + step, PathfindingTile.ActorTypeFlag.Player)
                    && at + step is var next
                    && reach.Add(next = next with { Y = PathfindingModel.GetGridHeight(next) })
                )
                    edge.Enqueue(next);
        return reach;
    }

    public IEnumerable<GridPosition> GetCellsBeside(TileId tile, IReadOnlySet<GridPosition> reach)
    {
        var at = GetPositionGrid(tile);
        return Steps
            .Select(s => at + s)
            .Select(c => c with { Y = PathfindingModel.GetGridHeight(c) })
            .Where(c => reach.Contains(c) && Math.Abs(c.Y - at.Y) <= Pathfinder.MaxInteractableDeltaHeight);
    }

    // ---- what the backend asks before it believes the game

    /// <summary>
    /// The way begins where the player stands, and can be walked, or could be at some time since they were last heard of.
    /// </summary>
    internal bool CanWalk(ActorId player, PathData way)
    {
        var at = PositionOf(player);
        foreach (var tile in way.TileDefinitionIds ?? [])
        {
            var next = GetPositionGrid(tile);
            if (!Pathfinder.WasStepOpen(at, next, PathfindingTile.ActorTypeFlag.Player))
                return IsPath(player, GetPositionGrid(way.Last!), ignoreLastCostOfLastTile: false);
            at = next;
        }
        return true;
    }

    /// <summary>The player and what they hold can go these ways, one behind the other, and neither has left out a cell.</summary>
    internal bool CanDrag(ActorId player, PathData way, TileId tile, PathData tileWay)
    {
        if (way.Last is not { } end || tileWay.Last is not { } tileEnd)
            return way.Last is null && tileWay.Last is null;
        GridPosition from = PositionOf(player),
            at = GetPositionGrid(tile),
            goal = GetPositionGrid(tileEnd);
        int cells = Math.Abs(goal.X - at.X) + Math.Abs(goal.Z - at.Z);
        return way.TileDefinitionIds.Count == cells
            && tileWay.TileDefinitionIds.Count == cells
            && GetPositionGrid(end).IsSameCell(new(goal.X + from.X - at.X, 0, goal.Z + from.Z - at.Z))
            && new DragReach(this, Definitions.GetLocationTileDefinition(tile)!, at, from).Contains(goal);
    }

    /// <summary>
    /// Whoever stands there can put a hand on the tile: it is on their cell or beside it, and neither too high nor too low.
    /// </summary>
    internal bool IsInReach(TileId standing, TileId tile)
    {
        var (from, at) = (GetPositionGrid(standing), GetPositionGrid(tile));
        if (Math.Abs(from.Y - at.Y) > Pathfinder.MaxInteractableDeltaHeight)
            return false;
        return IsBeside(at)
            || Definitions
                .GetLocationAssetDefinitionsByTileId(tile)
                .Exists(a =>
                    a.GetCustomCollider() is { UseSpecificPivot: true, SpecificPivot: var pivot }
                    && IsBeside(at + new GridPosition((int)pivot.X, 0, (int)pivot.Z))
                );

        bool IsBeside(GridPosition cell) => Math.Abs(from.X - cell.X) + Math.Abs(from.Z - cell.Z) <= 1;
    }
}
