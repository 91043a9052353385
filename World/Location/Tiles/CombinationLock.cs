/*
 * A tile to interact with that takes input only while it has session data and IsLocked there is
 * false.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.CombinationLock)]
public sealed class LocationTileCombinationLockBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsLocked == false;

    protected override void OnInitialized() => Interactable = new LocationTileComponentInteractableCan(this);
}
