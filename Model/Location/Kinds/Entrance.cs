using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>The way into another location: whoever stops on it leaves. Other ways go round it, and nothing is pushed onto it.</summary>
internal sealed class Entrance : TileKind
{
    public override int CostToCross(LocationTileDefinition tile, TileSessionData? state) =>
        state?.IsActivated == false ? Free : PathfindingTile.ENTRANCE_WALKABLE_COST;

    internal override bool Restrict(ref PathfindingTileWalkability cell, LocationTileDefinition tile, TileSessionData? state)
    {
        cell.IsWalkableForDraggables = false;
        return false;
    }
}
