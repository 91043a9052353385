/*
 * Keeps the ladder's animation in step with IsActivated in its session data. The first state is
 * shown instantly on initialisation; later ones arrive by event, or are caught up with in
 * OnEnable, because no events are heard while disabled.
 */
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
        // Show and not Follow: _hangs starts as false, so Follow would skip a ladder that is
        // rolled up and leave its pose unset.
        if (GetTileSessionData() is { } record)
            Show(record.IsActivated, isInstant: true);
    }

    /// <summary>It may have been let down in the dark.</summary>
    protected override void OnEnable()
    {
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        if (Graphics != null && GetTileSessionData() is { } record)
            Follow(record);
    }

    protected override void OnDisable() => UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed)
    {
        if (IsMine(changed.Tile))
            Follow(changed.Tile);
    }

    private void Follow(TileSessionData record)
    {
        // Changes to other data of the tile raise the same event and must not replay the movement.
        if (record.IsActivated != _hangs)
            Show(record.IsActivated, isInstant: false);
    }

    private void Show(bool hangs, bool isInstant)
    {
        _hangs = hangs;
        if (hangs)
            GetAssetAnimationBase()?.Pull(isInstant);
        else
            GetAssetAnimationBase()?.Push(isInstant);
    }
}
