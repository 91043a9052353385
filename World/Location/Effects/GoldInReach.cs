/*
 * Keeps the set of cells that the player can reach and tells the tiles when it may have changed.
 * The event handlers only raise a flag, and LateUpdate searches at most once a frame, however many
 * events came before it. The cells it finds stay in _reach, where OnActorMoved compares the
 * player's new cell with them: a step inside the set needs no new search.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Effects;

/// <summary>Gold shows what can be touched. Whatever opens a way or fills the bag makes it appear elsewhere, with the next frame.</summary>
internal sealed class GoldInReach : ThornEngineBehavior<PresentationContext>
{
    private HashSet<GridPosition> _reach = [];
    /// <summary>
    /// Starts raised, so the first frame with an initialised location searches without waiting for
    /// an event.
    /// </summary>
    private bool _isStale = true;

    private static IReadOnlyLocationModel? Location =>
        Context.LocationInitializerManagerBehaviour is { } view && view.IsLocationInitialized() ? view.Model : null;

    protected override void OnEnable()
    {
        RegisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        RegisterEvent<ActorModel.ActorMovedEvent>(OnActorMoved);
    }

    protected override void OnDisable()
    {
        if (Context == null)
            return;
        UnregisterEvent<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        UnregisterEvent<ActorModel.ActorMovedEvent>(OnActorMoved);
    }

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent changed) => _isStale = true;

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent changed) => _isStale = true;

    /// <summary>Others step aside, and a script may have taken the player elsewhere.</summary>
    private void OnActorMoved(ActorModel.ActorMovedEvent moved) =>
        _isStale |=
            Location?.IsActorPlayer(moved.Actor.LocationActorDefinitionId) != true
            || !_reach.Contains(Location.GetPositionGrid(moved.Actor.CurrentActiveTileDefinitionId));

    protected override void LateUpdate()
    {
        // The flag stays up while no location is ready, so an early change is not lost.
        if (!_isStale || Location is not { } location)
            return;
        // Lowered before the work: an event raised during the refresh below raises it again for
        // the next frame.
        _isStale = false;
        _reach = location.GetCellsInReach();
        // A breakable stone counts as in reach when at least one cell beside it is in the set, and
        // it skips the check for locked tiles.
        foreach (var thing in Context.LocationInitializerManagerBehaviour!.AssetsHolder.AllBelow<LocationTileBaseBehaviour>())
            if (thing is LocationTileBreakableBehaviour stone)
                stone.IsInReach = location.GetCellsBeside(stone.GetTileId(), _reach).Any();
            else if (thing.GetTileSessionData()?.IsLocked == true)
                thing.RefreshInteractiveVisual();
    }
}
