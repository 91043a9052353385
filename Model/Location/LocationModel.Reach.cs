using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

// What the backend asks before it believes that the player was there, and did that.
public sealed partial class LocationModel
{
    /// <summary>The way begins where the player stands, and can be walked, or could be at some time since they were last heard of.</summary>
    internal bool CanWalk(ActorId player, PathData way)
    {
        var at = PositionOf(player);
        foreach (var tile in way.TileDefinitionIds ?? [])
        {
            var next = GetPositionGrid(tile);
            if (!Pathfinder.WasStepOpen(at, next, PathfindingTile.ActorTypeFlag.Player)) return IsPath(player, GetPositionGrid(way.Last!), ignoreLastCostOfLastTile: false);
            at = next;
        }
        return true;
    }

    /// <summary>Whoever stands there can put a hand on the tile: it is on their cell or beside it, and neither too high nor too low.</summary>
    internal bool IsInReach(TileId standing, TileId tile)
    {
        var (from, at) = (GetPositionGrid(standing), GetPositionGrid(tile));
        if (Math.Abs(from.Y - at.Y) > Pathfinder.MaxInteractableDeltaHeight) return false;
        return IsBeside(at) || Definitions.GetLocationAssetDefinitionsByTileId(tile).Exists(a => a.GetCustomCollider() is { UseSpecificPivot: true, SpecificPivot: var pivot } && IsBeside(at + new GridPosition((int)pivot.X, 0, (int)pivot.Z)));

        bool IsBeside(GridPosition cell) => Math.Abs(from.X - cell.X) + Math.Abs(from.Z - cell.Z) <= 1;
    }
}
