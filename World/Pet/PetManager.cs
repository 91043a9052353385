/*
 * Turns game events into orders for the pet's follower. ActivatePet checks that the pet may be
 * here and remembers location and island; RefreshLocation then counts what is left, spawns the
 * follower if needed and switches the finder. While the finder is active, RefreshTiles collects
 * the targets of this location or, if there are none but the island has some, starts a search
 * through neighbouring locations. RefreshClosestTile picks the nearest target, and UpdatePetTarget
 * passes it on when it changes. The search's cancellation source doubles as the sign that a search
 * is running.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Map;
using Quarrymoor.Model.Pet;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location;
using Quarrymoor.World.Location.Actors;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Pet;

/// <summary>
/// Decides what the delver does: it walks beside the surveyor, and while its finder runs it leads to the nearest thing that is left on the
/// island, or to the way out that leads there.
/// </summary>
public sealed class PetManager(PresentationContext context) : IStartsWithModel, IDisposable
{
    private static readonly (int X, int Z)[] Sides = [(-1, 0), (1, 0), (0, 1), (0, -1)];

    /// <summary>
    /// Holds the tiles left in this location or, after a search elsewhere, the entrances that lead
    /// to some. Both are treated alike when the nearest is chosen.
    /// </summary>
    private readonly List<TileSessionData> _discoverableTilesInLocation = [];
    /// <summary>
    /// The target chosen last. It is set to null wherever the follower needs a new order even if
    /// the same tile is chosen again.
    /// </summary>
    private TileSessionData? _closestTile;
    private int _discoverableTilesTotal;
    /// <summary>
    /// Enabled means that there is something left to find, active that the finder is really
    /// running; RefreshLocation derives both from the island's data.
    /// </summary>
    private bool _isPetActivated,
        _isPetHidden,
        _isLastTileFinderEnabled,
        _isLastTileFinderActive;
    private IReadOnlyLocationModel? _currentLocationModel;
    private MapIslandId? _currentMapIslandId;
    private PlayerGhostFollower? _playerGhostFollower;

    /// <summary>There exactly while it looks in other locations.</summary>
    private CancellationTokenSource? _entrancesSearchCancellationTokenSource;
    private event Action? LtfStateChangedEvent;

    public PetManagerBehaviour? ActiveBehaviour { get; private set; }

    public bool IsLastTileFinderActive() => _isLastTileFinderActive;

    public bool IsLastTileFinderEnabled() => _isLastTileFinderEnabled;

    public bool IsSearchingForTiles() => _entrancesSearchCancellationTokenSource != null;

    public IMapIslandDataReadOnly? GetMapIslandData() =>
        _currentMapIslandId is { } island ? context.GameModelContext.MapModelReadOnly.GetMapIslandReadOnlyData(island) : null;

    public SceneObject? GetPetSceneObject => _playerGhostFollower?.Object;

    public void AddLtsStateChangedListener(Action listener) => LtfStateChangedEvent += listener;

    public void RemoveLtsStateChangedListener(Action listener) => LtfStateChangedEvent -= listener;

    public void SendLtsStateChangedEvent() => LtfStateChangedEvent?.Invoke();

    public void Init(PresentationContext _)
    {
        var events = context.EventAggregator;
        events.Register<PetModel.PetActivatedEvent>(OnPetActivated);
        events.Register<PetModel.PetActiveSkinChangedEvent>(OnSkinChanged);
        events.Register<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnLocationInitialized);
        events.Register<LocationModel.LocationModelIsAboutToBeCreatedEvent>(OnLocationAboutToBeCreated);
        events.Register<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        events.Register<PetModel.LtfActivationsChangedEvent>(OnActivationsChanged);
    }

    public void Dispose()
    {
        // Mirrors Init: an event registered there has to be unregistered here too, or it would
        // still reach this manager after disposal.
        var events = context.EventAggregator;
        events.Unregister<PetModel.PetActivatedEvent>(OnPetActivated);
        events.Unregister<PetModel.PetActiveSkinChangedEvent>(OnSkinChanged);
        events.Unregister<LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent>(OnLocationInitialized);
        events.Unregister<LocationModel.LocationModelIsAboutToBeCreatedEvent>(OnLocationAboutToBeCreated);
        events.Unregister<LocationModel.LocationModelTileChangedEvent>(OnTileChanged);
        events.Unregister<PetModel.LtfActivationsChangedEvent>(OnActivationsChanged);
        DeactivatePet();
    }

    private void OnPetActivated(PetModel.PetActivatedEvent _) => ActivatePet();

    private void OnSkinChanged(PetModel.PetActiveSkinChangedEvent _) => ActiveBehaviour?.UpdatePetSkin();

    private void OnLocationInitialized(LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent _) => ActivatePet();

    private void OnLocationAboutToBeCreated(LocationModel.LocationModelIsAboutToBeCreatedEvent _) => DeactivatePet();

    private void OnActivationsChanged(PetModel.LtfActivationsChangedEvent _) => RefreshLocation();

    private void OnTileChanged(LocationModel.LocationModelTileChangedEvent e)
    {
        // Other changes to a tile do not alter what is left to find, so only a destroyed or opened
        // one leads to a new count and choice.
        if (!_isPetActivated || e.Tile is not ({ IsDestroyed: true } or { IsOpened: true }))
            return;
        RefreshTiles();
        SendLtsStateChangedEvent();
    }

    // ---- the scene

    public void RegisterBehaviour(PetManagerBehaviour behaviour) => ActiveBehaviour = behaviour;

    /// <summary>The next scene may have registered already.</summary>
    public void UnregisterBehaviour(PetManagerBehaviour behaviour)
    {
        if (ActiveBehaviour != behaviour)
            return;
        (ActiveBehaviour, _playerGhostFollower) = (null, null);
        DeactivatePet();
    }

    public void HidePet() => SetHidden(true);

    public void ShowPet() => SetHidden(false);

    private void SetHidden(bool isHidden)
    {
        // Kept even when there is no follower yet, because RefreshLocation applies it to a newly
        // spawned one.
        _isPetHidden = isHidden;
        _playerGhostFollower?.Hide(isHidden);
    }

    private void ActivatePet()
    {
        if (!context.GameModelContext.PetModelReadOnly.IsActive)
        {
            DeactivatePet();
            return;
        }
        _isPetActivated = true;
        var model = context.GameModelContext;
        var location = model.GetCurrentLocation();
        var island = location == null ? null : model.MapModelReadOnly.GetMapIslandIdByLocationId(location.LocationDefinitionId);
        _discoverableTilesInLocation.Clear();
        // The location is null only when the island is null too, so the second test is not reached
        // without a location.
        if (island == null || model.GetLocationType(location!.LocationDefinitionId) != LocationType.NORMAL)
            DeactivatePet();
        else
        {
            (_currentLocationModel, _currentMapIslandId) = (location, island);
            RefreshLocation();
        }
    }

    private void DeactivatePet()
    {
        // Clearing the source also makes a search that is still under way drop its result when it
        // returns.
        CancelSearch();
        _closestTile = null;
        (_isLastTileFinderEnabled, _isLastTileFinderActive) = (false, false);
        (_currentLocationModel, _currentMapIslandId) = (null, null);
        _discoverableTilesInLocation.Clear();
        // Sent last, so that listeners who ask back see the finder already off.
        SendLtsStateChangedEvent();
    }

    private void RefreshLocation()
    {
        // Location, player and scene behaviour arrive through different calls. Until all are there
        // nothing happens, and a later event has to lead here again.
        if (!_isPetActivated || _currentLocationModel == null || Player is not { } player || ActiveBehaviour == null)
            return;
        CountTiles();
        if (_playerGhostFollower == null)
        {
            _playerGhostFollower = ActiveBehaviour.SpawnPet(player.Object.Transform, context.SettingsManager.IsShowPetWhenIdleEnabled);
            _playerGhostFollower.Hide(_isPetHidden);
            // BesidePlayer has to be worked out before it is added below. If no side is walkable
            // it is zero and the pet stays where it was spawned.
            StayOnTheGround(player.Object.Transform.Position);
            _playerGhostFollower.Transform.Position += _playerGhostFollower.BesidePlayer;
        }
        if (_discoverableTilesTotal < 1)
            DisableLastTileFinder();
        else
            EnableLastTileFinder();
        SendLtsStateChangedEvent();
    }

    private LocationActorBehaviour? Player => _currentLocationModel?.LocationPresentationModel.GetPlayerActor() as LocationActorBehaviour;

    /// <summary>
    /// Counts the whole island, not just this location: 12 in total with 9 done leaves 3, even if
    /// none of them is here. Without an island it is 0.
    /// </summary>
    private void CountTiles() =>
        _discoverableTilesTotal = GetMapIslandData() is { } island ? island.TotalProgress - island.CurrentProgress : 0;

    // ---- the finder

    public void EnableLastTileFinder()
    {
        _isLastTileFinderEnabled = true;
        // Missing island data compares as not true, so the finder is then switched off.
        if (GetMapIslandData()?.IsLtfActivated == true)
            ActivateLastTileFinder();
        else
            DeactivateLastTileFinder();
    }

    public void DisableLastTileFinder()
    {
        _isLastTileFinderEnabled = false;
        DeactivateLastTileFinder();
    }

    public void ActivateLastTileFinder()
    {
        if (_isLastTileFinderActive)
            return;
        (_isLastTileFinderActive, _closestTile) = (true, null);
        // The finder is marked active before the tiles are refreshed, because RefreshTiles starts
        // a search elsewhere only when it is.
        _playerGhostFollower?.ActivateLtf();
        RefreshTiles();
        SendLtsStateChangedEvent();
    }

    public void DeactivateLastTileFinder()
    {
        if (!_isLastTileFinderActive)
            return;
        _isLastTileFinderActive = false;
        CancelSearch();
        _playerGhostFollower?.DeactivateLtf();
        // With the active flag already false this sends the pet back to the player, even though a
        // closest tile may still be remembered.
        UpdatePetTarget();
        SendLtsStateChangedEvent();
    }

    private void RefreshTiles()
    {
        if (_currentLocationModel == null)
            return;
        // Starting from an empty list also removes entrances that an earlier search added.
        _discoverableTilesInLocation.Clear();
        _discoverableTilesInLocation.AddRange(_currentLocationModel.GetAvailableIncludedInProgressTileSessionData());
        CountTiles();
        if (_discoverableTilesInLocation.Count == 0)
        {
            // Nothing left on the island leads to RefreshLocation, which disables the finder and
            // does not come back here. If something is left elsewhere, an active finder goes
            // looking for it without being awaited.
            if (_discoverableTilesTotal < 1)
                RefreshLocation();
            else if (_isLastTileFinderActive)
                SearchForTilesInNeighbourLocations(_currentLocationModel).Forget();
        }
        else
            CancelSearch();
        RefreshClosestTile();
    }

    /// <summary>It digs where it is until it knows which way out leads to what is left.</summary>
    private async Task SearchForTilesInNeighbourLocations(IReadOnlyLocationModel start)
    {
        CancelSearch();
        _playerGhostFollower?.Search();
        // The local keeps this search's own source while the field may be replaced or cleared
        // during the wait; comparing the two afterwards shows whether the result still counts.
        using var search = _entrancesSearchCancellationTokenSource = new();
        var found = new List<TileSessionData>();
        try
        {
            found = await FindClosestEntrancesWithProgressTiles(start, search.Token);
        }
        catch (OperationCanceledException) { }
        catch (Exception e)
        {
            // A failed search leaves the list empty, so the pet ends up following the player
            // instead of digging on.
            Log.Warning($"The search for what is left elsewhere ended: {e.Message}", "Pet");
        }
        if (_entrancesSearchCancellationTokenSource != search)
            return; // somebody else is looking already
        // Cleared before RefreshClosestTile, which chooses nothing while a search seems to be
        // running.
        _entrancesSearchCancellationTokenSource = null;
        _discoverableTilesInLocation.AddRange(found);
        _closestTile = null;
        RefreshClosestTile();
        // With no target found, RefreshClosestTile sees null equal to null and gives no order, so
        // the digging has to be ended here.
        if (_closestTile == null)
            UpdatePetTarget();
    }

    private Task<List<TileSessionData>> FindClosestEntrancesWithProgressTiles(IReadOnlyLocationModel start, CancellationToken token) =>
        new EntrancesToTiles(async id =>
        {
            // Only locations not yet known are downloaded. If one is still unknown afterwards, the
            // null tells EntrancesToTiles that something may be left there.
            if (Known(id) == null)
                await context.LocationInitializerManagerBehaviour!.DownloadLocationSessionData(id, token);
            return Known(id) is { } known ? SearchedLocation.Of(known) : null;
        }).Find(start.LocationDefinitionId, SearchedLocation.Of(start));

    /// <summary>
    /// An empty model counts as unknown, so it is downloaded before it is searched.
    /// </summary>
    private IReadOnlyLocationModel? Known(LocationId id) =>
        context.GameModelContext.GetLocation(id) is { IsEmpty: false } known ? known : null;

    private void CancelSearch()
    {
        _entrancesSearchCancellationTokenSource?.Cancel();
        _entrancesSearchCancellationTokenSource = null;
    }

    public void RefreshClosestTile()
    {
        _playerGhostFollower?.ShowWhenIdle(context.SettingsManager.IsShowPetWhenIdleEnabled);
        if (_currentLocationModel == null)
            return;
        // Done before the check for a search, so that the pet's place beside the player stays up
        // to date while it digs.
        if (Player is { } surveyor)
            StayOnTheGround(surveyor.Object.Transform.Position);
        // After the last tile here is gone the list is empty during the search. Choosing now would
        // turn the old target into none and call the pet away from its digging.
        if (IsSearchingForTiles())
            return;
        var closest = Player is { } player ? NearestTo(player.Object.Transform.Position) : null;
        // The follower gets an order only when the target changes, so this can be called often
        // without restarting what it does.
        if (closest == _closestTile)
            return;
        _closestTile = closest;
        UpdatePetTarget();
    }

    private TileSessionData? NearestTo(Vector3 place)
    {
        var (nearest, least) = (default(TileSessionData), float.MaxValue);
        foreach (var tile in _discoverableTilesInLocation)
        {
            // Squared distances are enough for comparing. On a tie the tile that comes first in
            // the list stays.
            float distance = Vector3.DistanceSquared(place, PositionOf(tile));
            if (distance < least)
                (nearest, least) = (tile, distance);
        }
        return nearest;
    }

    /// <summary>
    /// An island has edges: it walks on the side of the surveyor where it is now, as long as there is something to stand on.
    /// </summary>
    private void StayOnTheGround(Vector3 player)
    {
        if (_playerGhostFollower is not { } pet || _currentLocationModel is not { LocationDefinitions: { } definitions } location)
            return;
        // If none of the four sides has ground, the offset stays zero and the pet's place is that
        // of the player.
        var (beside, nearest) = (Vector3.Zero, float.MaxValue);
        foreach (var (x, z) in Sides)
        {
            if (
                definitions.GetLocationWalkableTileByPosition((int)MathF.Round(player.X) + x, (int)MathF.Round(player.Z) + z)
                is not { } ground
            )
                continue;
            // The side is chosen by its distance to the pet, not to the player, which keeps the
            // pet from changing sides needlessly. For a player at (4.2, 0, 7.1) the side (-1, 0)
            // looks up tile (3, 7); if that lies at (3, 0, 7), the offset is three quarters of the
            // way, (-0.9, 0, -0.075).
            var at = location.GetPositionWorld(ground.Id);
            float distance = Vector3.DistanceSquared(at, pet.Transform.Position);
            if (distance < nearest)
                (beside, nearest) = ((at - player) * .75f, distance);
        }
        pet.BesidePlayer = beside;
    }

    /// <summary>
    /// A tile's own position, where it has one, goes before the place given by its definition.
    /// </summary>
    private Vector3 PositionOf(TileSessionData tile) => _currentLocationModel!.GetPositionWorld(tile.Position ?? tile.TileDefinitionId);

    private void UpdatePetTarget()
    {
        if (_playerGhostFollower == null)
            return;
        // Without an active finder, a target or a location the pet follows the player. Otherwise
        // it goes to the first object shown for the tile, or just to the tile's position when none
        // is shown.
        if (!_isLastTileFinderActive || _closestTile is not { } tile || _currentLocationModel == null)
            _playerGhostFollower.FollowPlayer();
        else if (_currentLocationModel.LocationPresentationModel.GetLocationObjectsByTileId(tile.TileDefinitionId) is [var seen, ..])
            _playerGhostFollower.DiscoverTile(seen);
        else
            _playerGhostFollower.DiscoverPosition(PositionOf(tile));
    }
}
