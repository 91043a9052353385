using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>Leads up and down over one side: heights do not matter there.</summary>
internal sealed class Ladder : SidedKind
{
    internal override void Write(
        ref PathfindingTileWalkability side,
        LinearBlockerAndLadderTypeEnum which,
        LocationTileDefinition tile,
        TileSessionData state
    ) => side.IsWalkableByLadder = state.IsLinearBlockerAndLadderWalkable(which, tile);
}
