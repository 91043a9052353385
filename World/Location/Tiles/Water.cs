using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>Stands as high as its valve lets it.</summary>
[Shows(TileTypeEnum.Water)]
public sealed class LocationTileWaterBehaviour : LocationTileBaseBehaviour
{
    protected override void OnInitialized()
    {
        if (GetLocationTileDefinition().WaterValveTileId is not { } valve || LocationModel.GetTileSessionData(valve) is not { } record) return;
        var heights = LocationModel.LocationDefinitions!.GetLocationTileDefinition(valve)!.WaterHeights;
        if (record.WaterValvePosition < 1 || record.WaterValvePosition > heights?.Count) return;
        Transform.Position = Transform.Position with { Y = heights![record.WaterValvePosition - 1] };
    }
}
