/*
 * An openable tile that takes input only while its session data says it is not opened; without
 * data it takes none.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Chest), Shows(TileTypeEnum.PremiumChest)]
public sealed class LocationTileChestBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsOpened == false;

    protected override void OnInitialized()
    {
        Openable = new LocationTileComponentOpenableCan(this);
    }
}
