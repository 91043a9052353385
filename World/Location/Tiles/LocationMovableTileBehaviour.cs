using Quarrymoor.Model.Location;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>
/// Stands and is turned as it was left, with a price of its own. A script may take away, or give, what can be done with it.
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
    }

    protected override void OnDisable()
    {
        UnregisterEvent<LocationModel.LocationModelTileRotatabilityChangedEvent>(OnRotatabilityChanged);
        UnregisterEvent<LocationModel.LocationModelTileDraggabilityChangedEvent>(OnDraggabilityChanged);
    }

    private void OnDraggabilityChanged(LocationModel.LocationModelTileDraggabilityChangedEvent changed)
    {
        if (IsMine(changed.Tile)) RefreshInteractiveVisual();
    }

    private void OnRotatabilityChanged(LocationModel.LocationModelTileRotatabilityChangedEvent changed)
    {
        if (!IsMine(changed.Tile)) return;
        if (changed.Tile.IsRotatable) LocationObjectComponentRotatable.CreatePermanentRotationMarker();
        else LocationObjectComponentRotatable.DestroyPermanentRotationMarker();
        RefreshInteractiveVisual();
    }
}
