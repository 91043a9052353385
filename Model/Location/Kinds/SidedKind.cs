using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Says who may pass the sides of its cell, and nothing about the cell itself. Only while it is switched on.</summary>
internal abstract class SidedKind : TileKind
{
    internal abstract void Write(
        ref PathfindingTileWalkability side,
        LinearBlockerAndLadderTypeEnum which,
        LocationTileDefinition tile,
        TileSessionData state
    );
}
