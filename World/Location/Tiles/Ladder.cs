using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

[Shows(TileTypeEnum.Ladder)]
public sealed class LocationTileLadderBehaviour : LocationTileBaseBehaviour
{
    public override bool IsReactingToPlayerInput() => true;
    protected override void OnInitialized() => Climbable = new LocationTileComponentClimbableCan(this);
}
