/*
 * A priced tile to interact with, which takes input in either position.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Lever)]
public sealed class LocationTileLeverBehaviour : LocationPricedTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized()
    {
        Interactable = new LocationTileComponentInteractableCan(this);
        // Takes its recorded position instantly, without a swing; with no session data it counts
        // as not enabled.
        if (GetTileSessionData()?.IsEnabled == true)
            GetAssetAnimationBase()?.Pull(true);
        else
            GetAssetAnimationBase()?.Push(true);
        AddPrice(hidePriceValue: true);
    }
}
