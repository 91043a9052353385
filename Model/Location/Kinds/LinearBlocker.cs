/*
 * Writes what a fence lets through into one side of its cell. The state decides
 * IsWalkableByBlocker; the other permissions come from the definition's flags for that side.
 */
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Kinds;

/// <summary>A fence between two cells.</summary>
internal sealed class LinearBlocker : SidedKind
{
    internal override void Write(
        ref PathfindingTileWalkability side,
        LinearBlockerAndLadderTypeEnum which,
        LocationTileDefinition tile,
        TileSessionData state
    )
    {
        var flags = tile.GetSide(which);
        // Copies the side with these fields replaced, so others, such as the IsWalkableByLadder
        // that a ladder writes, survive. Player true and Ghosts false gives the Player flag alone.
        side = side with
        {
            IsWalkableByBlocker = state.IsLinearBlockerAndLadderWalkable(which, tile),
            WalkableForActors =
                (flags.Player ? PathfindingTile.ActorTypeFlag.Player : 0) | (flags.Ghosts ? PathfindingTile.ActorTypeFlag.Ghost : 0),
            IsWalkableForLasers = flags.Lasers,
            IsWalkableForDraggables = flags.Draggables,
            IsWalkableForDraggableWithTags = flags.Tags,
            IsWalkableForDraggableTiles = flags.Tiles,
        };
    }
}
