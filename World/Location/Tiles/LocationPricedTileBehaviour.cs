/*
 * Ties a tile's price display to its interactive look. Subclasses call AddPrice when they
 * initialise; before that there is no controller, and requests to show or hide the price do
 * nothing.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>Has a price over itself.</summary>
public abstract class LocationPricedTileBehaviour : LocationTileBaseBehaviour, IInteractEnergyPriceTile
{
    private LocationTilePriceController? _priceController;

    protected void AddPrice(bool hidePriceValue) => _priceController = LocationTilePriceController.Create(this, hidePriceValue);

    public void ForceShowEnergy(bool show) => _priceController?.SetForceShowEnergy(show);

    /// <summary>What cannot be used has no price.</summary>
    protected override void OnRefreshInteractiveVisual(InteractiveVisualEnum interactiveVisual)
    {
        // Only Enabled shows the price and the rotation holder; any other value hides both.
        bool enabled = interactiveVisual == InteractiveVisualEnum.Enabled;
        _priceController?.SetVisible(enabled);
        GetAssetKeyword()?.GetTextHandler(false)?.ShowRotationHolder(enabled);
    }
}
