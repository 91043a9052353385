/*
 * Lets a pickup tile react to the player and, on initialization, swaps its "CanNot" component for
 * one that can.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Pickup)]
public sealed class LocationTilePickupBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized() => PickUp = new LocationTileComponentPickUpCan(this);
}
