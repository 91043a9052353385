using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Components;

namespace Quarrymoor.World.Location.Tiles;

/// <summary>Hangs down, or is rolled up until a script lets it down.</summary>
[Shows(TileTypeEnum.Ladder)]
public sealed class LocationTileLadderBehaviour : LocationTileBaseBehaviour
{
    private bool _hangs;

    public override bool IsReactingToPlayerInput() => GetTileSessionData()?.IsActivated == true;

    protected override void OnInitialized()
    {
        Climbable = new LocationTileComponentClimbableCan(this);
        if (GetTileSessionData() is { } record) Show(record.IsActivated, isInstant: true);
    }

    protected override void OnEnable() => RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
    protected override void OnDisable() => UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed)
    {
        if (IsMine(changed.Tile) && changed.Tile.IsActivated != _hangs) Show(changed.Tile.IsActivated, isInstant: false);
    }

    private void Show(bool hangs, bool isInstant)
    {
        _hangs = hangs;
        if (hangs) GetAssetAnimationBase()?.Pull(isInstant);
        else GetAssetAnimationBase()?.Push(isInstant);
    }
}
