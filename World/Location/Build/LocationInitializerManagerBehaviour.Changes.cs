using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location;

// What happens while the location is on the screen.
public sealed partial class LocationInitializerManagerBehaviour
{
    /// <summary>What is gone is no longer found by anybody. The things themselves end with their own effects.</summary>
    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed)
    {
        if (!changed.Tile.IsDestroyed || _locationModel?.LocationDefinitions == null) return;
        var objects = _locationModel.LocationPresentationModel.LocationBehavioursMapper;
        foreach (var row in Definitions.GetLocationAssetDefinitionsByTileId(changed.Tile.TileDefinitionId))
        {
            if (objects.Get(row.Id) is { } thing)
                Tell(new PresentationRemoveLiftableLocationObjectsByPositionHashInput(_locationId, HashOf(row), thing));
            objects.Clear(row.Id);
            if (row.TileId is { } tile) Tell(new PresentationRemoveLocationObjectByTileIdInput(_locationId, tile));
            if (row.DecorationTileId is { } decoration)
                Tell(new PresentationRemoveLocationObjectByDecorationIdInput(_locationId, decoration));
        }
        Tell(new PresentationRemoveLocationObjectByTileIdInput(_locationId, changed.Tile.TileDefinitionId));
    }
}
