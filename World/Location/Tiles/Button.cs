/*
 * A tile that takes the player's input in any state, with an interaction component and a price
 * whose value is hidden.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Button)]
public sealed class LocationTileButtonBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized()
    {
        Interactable = new LocationTileComponentInteractableCan(this);
        AddPrice(hidePriceValue: true);
    }
}
