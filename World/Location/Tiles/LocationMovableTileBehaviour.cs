using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>
/// Stands and is turned as it was left, with a price of its own. A script may take away, or give, what can be done with it, also while
/// it is not seen.
/// </summary>
public abstract class LocationMovableTileBehaviour : LocationPricedTileBehaviour
{
    protected override void OnInitialized()
    {
        InitializeDraggableRotatableComponentsByDefinition();
        AddPrice(hidePriceValue: true);
    }

    protected override void OnEnable()
    {
        RegisterEvent<LocationModel.LocationModelTileRotatabilityChangedEvent>(OnRotatabilityChanged);
        RegisterEvent<LocationModel.LocationModelTileDraggabilityChangedEvent>(OnDraggabilityChanged);
        if (Graphics != null && GetTileSessionData() is { } record)
            ShowRotatability(record);
    }

    protected override void OnDisable()
    {
        UnregisterEvent<LocationModel.LocationModelTileRotatabilityChangedEvent>(OnRotatabilityChanged);
        UnregisterEvent<LocationModel.LocationModelTileDraggabilityChangedEvent>(OnDraggabilityChanged);
    }

    private void OnDraggabilityChanged(LocationModel.LocationModelTileDraggabilityChangedEvent changed)
    {
        if (IsMine(changed.Tile))
            RefreshInteractiveVisual();
    }

    private void OnRotatabilityChanged(LocationModel.LocationModelTileRotatabilityChangedEvent changed)
    {
        if (IsMine(changed.Tile))
            ShowRotatability(changed.Tile);
    }

    private void ShowRotatability(TileSessionData record)
    {
        if (record.IsRotatable)
            LocationObjectComponentRotatable.CreatePermanentRotationMarker();
        else
            LocationObjectComponentRotatable.DestroyPermanentRotationMarker();
        RefreshInteractiveVisual();
    }
}
