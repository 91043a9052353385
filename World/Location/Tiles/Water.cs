/*
 * Sets the height of a water tile from the saved position of its valve, then brings rafts in its
 * cell to the same height whenever that height has changed.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>Stands as high as its valve lets it, and carries the raft of its cell.</summary>
[Shows(TileTypeEnum.Water)]
public sealed class LocationTileWaterBehaviour : LocationTileBaseBehaviour
{
    /// <summary>
    /// NaN equals nothing, itself included, so the first pass through LateUpdate counts as a
    /// change.
    /// </summary>
    private float _height = float.NaN;

    protected override void OnInitialized()
    {
        if (GetLocationTileDefinition().WaterValveTileId is not { } valve || LocationModel.GetTileSessionData(valve) is not { } record)
            return;
        var heights = LocationModel.LocationDefinitions!.GetLocationTileDefinition(valve)!.WaterHeights;
        // Valve positions count from 1: with three heights, 1 to 3 are valid and 3 reads index 2.
        // Others leave the tile as it stands.
        if (record.WaterValvePosition < 1 || record.WaterValvePosition > heights?.Count)
            return;
        Transform.Position = Transform.Position with { Y = heights![record.WaterValvePosition - 1] };
    }

    protected override void LateUpdate()
    {
        // The height is not noted before the location is initialized, so the first carrying waits
        // until then.
        if (_height == Transform.Position.Y || Context.LocationInitializerManagerBehaviour?.IsLocationInitialized() != true)
            return;
        _height = Transform.Position.Y;
        var tile = GetLocationTileDefinition();
        foreach (var thing in LocationModel.LocationPresentationModel.GetLiftableLocationObjectBases(tile.PositionX, tile.PositionZ) ?? [])
            if (thing is LocationTileBaseBehaviour raft && raft.GetAssetKeyword()?.TypeID == (int)AssetKind.DraggablePlatform)
                raft.Transform.Position = raft.Transform.Position with { Y = _height };
    }
}
