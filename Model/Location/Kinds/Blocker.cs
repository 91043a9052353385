/*
 * Narrows what may pass a cell while the blocker is on. Restrict takes permissions away from the
 * cell it is given and returns whether it applied; a missing state counts as switched on, both
 * there and in CostToCross.
 */
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Stands in the way of those whom it does not let through, until the script switches it off.</summary>
internal sealed class Blocker : TileKind
{
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) => state?.IsActivated == false ? Free : Closed;

    internal override bool Restrict(ref PathfindingTileWalkability cell, LocationTileDefinition tile, TileSessionData? state)
    {
        if (state?.IsActivated == false)
            return false;
        // Flags are only cleared, so what something else on the cell has forbidden stays
        // forbidden.
        if (!tile.IsWalkableForPlayer)
            cell.WalkableForActors &= ~PathfindingTile.ActorTypeFlag.Player;
        if (!tile.IsWalkableForGhosts)
            cell.WalkableForActors &= ~PathfindingTile.ActorTypeFlag.Ghost;
        cell.IsWalkableForLasers &= tile.IsWalkableForLasers;
        cell.IsWalkableForDraggables &= tile.IsWalkableForDraggables;
        // Reads the combined value from the line above, so the order matters: if draggables are
        // barred, both lists become null whatever the tile says.
        cell.IsWalkableForDraggableTiles = cell.IsWalkableForDraggables ? tile.IsWalkableForDraggableTiles : null;
        cell.IsWalkableForDraggableWithTags = cell.IsWalkableForDraggables ? tile.IsWalkableForDraggableWithTags : null;
        return true;
    }
}
