/*
 * Lets a sign react to the player and, on initialization, swaps its "CanNot" component for one
 * that can.
 */
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Sign)]
public sealed class LocationTileSignBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;

    protected override void OnInitialized() => Readable = new LocationTileComponentReadableCan(this);
}
