/*
 * A tile that can be both opened, with isFar set, and interacted with, taking input until its
 * session data says it is opened.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Door)]
public sealed class LocationTileDoorBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsOpened == false;

    protected override void OnInitialized()
    {
        Openable = new LocationTileComponentOpenableCan(this, isFar: true);
        Interactable = new LocationTileComponentInteractableCan(this);
    }
}
