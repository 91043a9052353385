using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location;

// What happens while the location is on the screen.
public sealed partial class LocationInitializerManagerBehaviour
{
    /// <summary>What is gone is no longer found by anybody. The things themselves end with their own effects.</summary>
    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed)
    {
        if (!changed.Tile.IsDestroyed || _locationModel?.LocationDefinitions == null)
            return;
        var objects = _locationModel.LocationPresentationModel.LocationBehavioursMapper;
        foreach (var row in Definitions.GetLocationAssetDefinitionsByTileId(changed.Tile.TileDefinitionId))
        {
            if (objects.Get(row.Id) is { } thing)
                Tell(new PresentationRemoveLiftableLocationObjectsByPositionHashInput(_locationId, HashOf(row), thing));
            objects.Clear(row.Id);
            if (row.TileId is { } tile)
                Tell(new PresentationRemoveLocationObjectByTileIdInput(_locationId, tile));
            if (row.DecorationTileId is { } decoration)
                Tell(new PresentationRemoveLocationObjectByDecorationIdInput(_locationId, decoration));
        }
        Tell(new PresentationRemoveLocationObjectByTileIdInput(_locationId, changed.Tile.TileDefinitionId));
    }

    /// <summary>
    /// The player goes straight back to where they are. What scripts had begun is done while its place is still known: the backend has done
    /// it, too, and the bag must hold the same.
    /// </summary>
    private void OnLocationComesAnew(LocationModel.LocationModelIsAboutToBeCreatedEvent coming)
    {
        if (_locationModel != null && coming.LocationDefinitionId == _locationId)
            Guarded("the rest of its scripts", QueueManager.Leave);
    }

    internal void ChangeSound(ActionSoundPayload change)
    {
        if (change.IsMusic && _music.Alive())
            _music.Change(change);
        if (!change.IsSound)
            return;
        foreach (var id in change.GetSoundAssetIds() ?? [])
            (_locationModel.LocationPresentationModel.GetLocationSoundBySoundAssetId(id) as LocationSoundBehaviour)?.Change(change);
    }

    private void OnAssetActionProcessed(LocationDecorationModel.AssetActionProcessed changed)
    {
        if (
            _locationModel?.LocationPresentationModel.GetLocationObjectByDecorationId(changed.DecorationTileId)
            is not LocationObjectBaseBehaviour thing
        )
            return;
        if (changed.ActionAssetType == ActionAssetTypeEnum.SetAssetParts)
            thing.RefreshAssetParts();
        else if (changed.ActionAssetType == ActionAssetTypeEnum.SetAnimatorHelperParameters)
            thing.RefreshAnimatorHelperParameters();
        else
            thing.RefreshInteractiveVisual();
    }
}
