/*
 * Decides whether a tile may be touched again yet, and hands out what animates it. CanInteract
 * compares the clock with the time that Interact last noted; Interact does not check this itself,
 * so asking first is up to the caller. The second class refuses every touch and has no handlers.
 */
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Components;

public sealed class LocationTileComponentInteractableCan(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentInteractable
{
    /// <summary>
    /// Minus infinity makes the first difference infinite, so a tile that was not touched yet
    /// passes whatever its cooldown is.
    /// </summary>
    private double _lastInteractionAt = double.NegativeInfinity;

    private double Now => LocationTile.Host.Clock.RealTime;
    /// <summary>
    /// The constant steps in where the payload or its CooldownPayload is null. With a cooldown of 2
    /// and a touch at 10, a touch at 12 is still refused, as the comparison is strict.
    /// </summary>
    private float Cooldown =>
        LocationTile.GetLocationTileDefinition().GetPayload<LocationTilePayloadBase>()?.CooldownPayload?.Cooldown
        ?? Constants.INTERACTION_COOLDOWN;

    public bool CanInteract() => Now - _lastInteractionAt > Cooldown;

    public void Interact()
    {
        LocationTile.RefreshInteractiveVisual();
        _lastInteractionAt = Now;
    }

    /// <summary>
    /// This and the next two give out the tile's animation under different interfaces, or null when
    /// it has none.
    /// </summary>
    public ILocationComponentInteractHandlerButton? GetInteractHandlerButton() => LocationTile.GetAssetAnimationBase();

    public ILocationComponentInteractHandlerLever? GetInteractHandlerLever() => LocationTile.GetAssetAnimationBase();

    public ILocationComponentInteractHandlerDoor? GetInteractHandlerDoor() => LocationTile.GetAssetAnimationBase();

    public void ShowSpendEnergyMarker(int priceEnergyAmount) => SpentEnergy.Show(LocationTile, priceEnergyAmount);
}

public sealed class LocationTileComponentInteractableCanNot(LocationTileBaseBehaviour locationTile)
    : LocationTileComponentBase(locationTile),
        ILocationTileComponentInteractable
{
    public bool CanInteract() => false;

    public void Interact() { }

    public ILocationComponentInteractHandlerButton? GetInteractHandlerButton() => null;

    public ILocationComponentInteractHandlerLever? GetInteractHandlerLever() => null;

    public ILocationComponentInteractHandlerDoor? GetInteractHandlerDoor() => null;

    public void ShowSpendEnergyMarker(int priceEnergyAmount) { }
}
