using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>A block to push, pull and turn.</summary>
[Shows(TileTypeEnum.Draggable)]
public sealed class LocationTileDraggableBehaviour : LocationMovableTileBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
}
