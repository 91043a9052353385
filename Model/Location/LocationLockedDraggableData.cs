/*
 * Keeps the facts of one grab as they were handed in; only Active changes, and while it is off
 * both Can methods answer no. The grabbed cell and the two position lists are not worked out again
 * here when the tile moves.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

/// <summary>What somebody holds and where it may go, from the grab to the release.</summary>
public sealed class LocationLockedDraggableData(
    TileId draggedTileId,
    ILocationTileComponentDraggable draggable,
    ILocationTileBase draggableTile,
    ILocationObjectComponentRotatable rotatable,
    ILocationObjectComponentMovable movable,
    GridPosition draggablePosition,
    List<GridPosition> pushPositions,
    List<GridPosition> pullPositions,
    bool isGhostWalk
)
{
    public TileId DraggedTileId => draggedTileId;
    public ILocationTileBase DraggableTile => draggableTile;
    public ILocationTileComponentDraggable Draggable => draggable;
    public ILocationObjectComponentRotatable Rotatable => rotatable;
    public ILocationObjectComponentMovable Movable => movable;
    public GridPosition DraggablePosition => draggablePosition;
    public List<GridPosition> PushPositions => pushPositions;
    public List<GridPosition> PullPositions => pullPositions;
    public bool IsGhostWalk => isGhostWalk;

    /// <summary>Off while the tile is on its way.</summary>
    public bool Active { get; private set; } = true;

    public void SetActive(bool active) => Active = active;

    /// <summary>
    /// Compares with the cell given at the grab, not with where the tile stands by now.
    /// </summary>
    public bool CanRotate(GridPosition position) => Active && draggableTile.IsRotatable() && position == draggablePosition;

    /// <summary>
    /// One list is enough, and the answer does not tell a push from a pull.
    /// </summary>
    public bool CanPushOrPullToPosition(GridPosition position) =>
        Active && draggableTile.IsDraggable() && (pushPositions.Contains(position) || pullPositions.Contains(position));
}
