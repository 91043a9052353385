/*
 * Lays marks along the cells a held tile can be moved to, hides them as it gets there, and plays
 * the loop sound of the dragging. CreateVisiblePath builds one DraggablePathBehaviour for each
 * cell of the path, VisionPathStep looks them up by cell, and ClearVisiblePaths destroys them. The
 * second class answers the same calls by doing nothing, so callers need not ask which of the two a
 * tile has.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Components;

/// <summary>Can be pushed and pulled; the cells that it may go to are marked while somebody holds it.</summary>
public sealed class LocationTileComponentDraggableCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentDraggable
{
    /// <summary>
    /// The same marks are held twice: here by cell for VisionPathStep, and below in a list for
    /// ClearVisiblePaths. Both are filled and emptied together.
    /// </summary>
    private readonly Dictionary<GridPosition, DraggablePathBehaviour> _vectorPath = [];
    private readonly List<SceneObject> _visiblePath = [];
    private readonly LoopSound _sound = new(locationTile, locationTile.GetAssetKeyword()?.TileDragSoundID ?? 0);

    public void Drag() { }

    public void CreateVisiblePath(IReadOnlyList<GridPosition> path, int interactEnergyPrice, int playerEnergy)
    {
        var tile = GetTilePosition();
        for (int i = 0; i < path.Count; i++)
        {
            var (cell, index) = (path[i], i);
            // across only where the cell lies beside the tile: else the arrows of a block that moves away from us would point left
            bool isHorizontal = cell.X != tile.X;
            _visiblePath.Add(LocationTile.Object.Parent!.Add($"Way {i}", o =>
                {
                    // The position has to be set before Init, which compares it with tile.X and
                    // tile.Z to choose where the arrow points.
                    o.Transform.Position = LocationModel.GridPositionToWorld(cell);
                    var hint = o.Add<DraggablePathBehaviour>();
                    hint.Init(index, tile.X, tile.Z, isHorizontal, interactEnergyPrice, playerEnergy);
                    // If a cell came twice, the first mark would keep the entry; the list holds
                    // both, so both are still destroyed.
                    _vectorPath.TryAdd(cell, hint);
                }));
        }
    }

    public void ClearVisiblePaths()
    {
        foreach (var hint in _visiblePath)
            hint.Destroy();
        _visiblePath.Clear();
        _vectorPath.Clear();
    }

    /// <summary>
    /// The mark is hidden, not destroyed, and stays in both collections until ClearVisiblePaths. A
    /// position without a mark is passed over, and of the price just the first entry is shown.
    /// </summary>
    public void VisionPathStep(GridPosition position, IReadOnlyList<ItemVO> price)
    {
        if (_vectorPath.TryGetValue(position, out var hint))
            hint.Object.Active = false;
        if (price.Count > 0)
            SpentEnergy.Show(LocationTile, price[0].Amount);
    }

    public void SoundStartPullDrag() => _sound.Play();

    public void SoundStartPushDrag() => _sound.Play();

    public void SoundStopDrag() => _sound.Stop();
}

public sealed class LocationTileComponentDraggableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentDraggable
{
    public void Drag() { }

    public void CreateVisiblePath(IReadOnlyList<GridPosition> path, int interactEnergyPrice, int playerEnergy) { }

    public void ClearVisiblePaths() { }

    public void VisionPathStep(GridPosition position, IReadOnlyList<ItemVO> price) { }

    public void SoundStartPullDrag() { }

    public void SoundStartPushDrag() { }

    public void SoundStopDrag() { }
}
