/*
 * A tile that takes the player's input whatever its state.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Entrance)]
public sealed class LocationTileEntranceBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
}
