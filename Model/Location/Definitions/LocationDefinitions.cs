/*
 * Answers questions about one location from its rows, through dictionaries by id, a grid by cell
 * and an index of walkable ground. A subclass calls SetCore first and SetAll once the remaining
 * rows are there; until then only the tiles can be looked up by id. InitializeIndexation and
 * InitializeTileGrid then build the structures by position. They are snapshots: removing tiles
 * later does not update them, so RemoveTileDefinitionsWithoutSessionData belongs before both.
 * Other searches scan the row lists at each call.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Definitions;

/// <summary>
/// Everything that is written about one location: its rows, a grid of cells that knows the trigger areas, lifters and blockers on
/// each, and an index of the ground. Held lists are handed out as they are and never changed; filtered ones are new at each call.
/// </summary>
public abstract class LocationDefinitions : IDisposable
{
    /// <summary>
    /// Null until InitializeTileGrid has run; indexed by x, then z.
    /// </summary>
    private LocationDefinitionGridTile[,]? _grid;
    /// <summary>
    /// Null until InitializeIndexation has run. Only x and z make the key, so height plays no part.
    /// </summary>
    private Dictionary<(int, int), LocationTileDefinition>? _walkable;
    /// <summary>
    /// Set by SetCore and rebuilt when tiles are removed. The dictionaries below are set by SetAll
    /// and are null before it.
    /// </summary>
    private Dictionary<string, LocationTileDefinition> _tiles = null!;
    private Dictionary<string, LocationAssetDefinition> _assets = null!;
    private Dictionary<int, LocationActionConditionDefinition> _conditions = null!;
    private Dictionary<string, LocationActionDefinition> _actions = null!;
    private Dictionary<string, LocationDecorationStateDefinition> _decorationStates = null!;
    private Dictionary<string, LocationActorDefinition> _actors = null!;
    private Dictionary<string, LocationActorStateDefinition> _actorStates = null!;
    private Dictionary<string, LocationLootDefinition> _loot = null!;
    private Dictionary<string, LocationInteractionPriceDefinition> _prices = null!;

    protected LocationRows Rows { get; private set; } = null!;

    /// <summary>The location and its tiles are there; enough for questions about what is left to do.</summary>
    protected void SetCore(LocationRows rows)
    {
        Rows = rows;
        // ToDictionary throws on a duplicate id, here and in SetAll, so a location with two equal
        // ids in a table does not load.
        _tiles = rows.Tiles.ToDictionary(t => t.IdRaw);
    }

    protected void SetAll()
    {
        // Reads the lists that Rows holds at this moment. When rows are read again, this must run
        // again, or the lookups by id keep giving the old ones.
        _assets = Rows.Assets.ToDictionary(r => r.IdRaw);
        _conditions = Rows.Conditions.ToDictionary(r => r.Id);
        _actions = Rows.Actions.ToDictionary(r => r.Id);
        _decorationStates = Rows.DecorationStates.ToDictionary(r => r.Id);
        _actors = Rows.Actors.ToDictionary(r => r.IdRaw);
        _actorStates = Rows.ActorStates.ToDictionary(r => r.IdRaw);
        _loot = Rows.Loot.ToDictionary(r => r.IdRaw);
        _prices = Rows.Prices.ToDictionary(r => r.Id);
    }

    // ---- cells

    public bool IsPositionInGrid(int x, int z) => x >= 0 && z >= 0 && x < Rows.Location.SizeX && z < Rows.Location.SizeZ;

    /// <summary>
    /// Does not check the bounds: a position outside the grid throws IndexOutOfRangeException, so
    /// ask IsPositionInGrid first when it may lie outside.
    /// </summary>
    public LocationDefinitionGridTile GetTile(int x, int z) =>
        (_grid ?? throw new InvalidOperationException("The grid has not been built."))[x, z];

    public LocationDefinitionGridTile GetTile(GridPosition position) => GetTile(position.X, position.Z);

    /// <summary>
    /// Null where no walkable tile stands, which includes positions outside the grid. Throws when
    /// the index has not been built.
    /// </summary>
    public LocationTileDefinition? GetLocationWalkableTileByPosition(int x, int z) => _walkable!.GetValueOrDefault((x, z));

    public void InitializeIndexation()
    {
        // Starts empty, so a second call rebuilds the index. Tiles at x 4, z 7 with heights 0 and
        // 200 share the key (4, 7) and therefore raise the error below.
        _walkable = [];
        foreach (var tile in Rows.Tiles)
            if (tile.TileType == TileTypeEnum.Walkable && !_walkable.TryAdd((tile.PositionX, tile.PositionZ), tile))
                throw new InvalidDataException(
                    $"Two walkable tiles stand at {tile.PositionX}, {tile.PositionZ}: "
                        + $"{_walkable[(tile.PositionX, tile.PositionZ)].IdRaw} and {tile.IdRaw}."
                );
    }

    /// <summary>
    /// Needs the trigger area members and conditions to be loaded. Built too early it raises no
    /// error, but the cells then lack their trigger areas.
    /// </summary>
    public void InitializeTileGrid()
    {
        _grid = new LocationDefinitionGridTile[Rows.Location.SizeX, Rows.Location.SizeZ];
        for (int x = 0; x < Rows.Location.SizeX; x++)
        for (int z = 0; z < Rows.Location.SizeZ; z++)
            _grid[x, z] = new();
        // Groups the conditions by the area they ask about, so that each area's list is made once
        // and shared by all its cells. An area that nobody asks about has no entry and yields null
        // below.
        var asking = Rows
            .Conditions.Where(c => c.TargetAreaId != null)
            .GroupBy(c => c.TargetAreaIdRaw!)
            .ToDictionary(g => g.Key, g => g.ToList());
        // Members whose tile is gone, for instance removed for lack of session data, are skipped.
        // A cell may collect several areas.
        foreach (var member in Rows.TriggerAreaTiles)
            if (GetLocationTileDefinition(member.TileId) is { } tile)
                _grid[tile.PositionX, tile.PositionZ]
                    .AddTriggerArea(new(member.TileId, member.TriggerAreaId, asking.GetValueOrDefault(member.TriggerAreaIdRaw)));
        foreach (var tile in Rows.Tiles)
        {
            // When several lifters stand on one cell, the last in row order wins; the same goes
            // for blockers.
            if (tile.TileType == TileTypeEnum.Lifter)
                _grid[tile.PositionX, tile.PositionZ].LifterTileId = tile.Id;
            if (tile.TileType == TileTypeEnum.Blocker)
                _grid[tile.PositionX, tile.PositionZ].BlockerTileId = tile.Id;
        }
    }

    // ---- tiles

    /// <summary>Tiles that need a saved state and have none do not exist for this player.</summary>
    public void RemoveTileDefinitionsWithoutSessionData(Predicate<TileId> hasSessionData)
    {
        // Removes from the list itself, which GetLocationTileDefinitions hands out, so whoever
        // holds it sees it shrink. The dictionary is a copy and has to be rebuilt.
        Rows.Tiles.RemoveAll(t => t.NeedSessionData() && !hasSessionData(t.Id));
        _tiles = Rows.Tiles.ToDictionary(t => t.IdRaw);
    }

    public LocationDefinition GetLocationDefinition() => Rows.Location;

    public List<LocationTileDefinition> GetLocationTileDefinitions() => Rows.Tiles;

    /// <summary>
    /// Null for an unknown or removed tile.
    /// </summary>
    public LocationTileDefinition? GetLocationTileDefinition(TileId tileId) => _tiles.GetValueOrDefault(tileId.Id);

    public List<LocationTileDefinition> GetWaterTilesControlledByValve(TileId valveTileId) =>
        Rows.Tiles.FindAll(t => t.WaterValveTileIdRaw == valveTileId.Id);

    public LocationLootDefinition? GetLocationLootDefinition(TileId lootTileId, bool canBeNull) => Get(_loot, lootTileId.Id, canBeNull);

    public LocationInteractionPriceDefinition? GetLocationInteractionPriceDefinition(
        PriceDynamicId interactionPriceDefinitionId,
        bool canBeNull
    ) => Get(_prices, interactionPriceDefinitionId.Id, canBeNull);

    // ---- things and sounds

    public List<LocationAssetDefinition> GetLocationAssetDefinitions() => Rows.Assets;

    /// <summary>
    /// Throws KeyNotFoundException for an unknown id, whereas the search by actor below gives null.
    /// </summary>
    public LocationAssetDefinition GetLocationAssetDefinition(AssetId id) => _assets[id.Id];

    /// <summary>
    /// The first match in row order, should several things name the same actor.
    /// </summary>
    public LocationAssetDefinition? GetLocationAssetDefinitionByActorId(ActorId actorId) =>
        Rows.Assets.Find(a => a.ActorIdRaw == actorId.Id);

    public List<LocationAssetDefinition> GetLocationAssetDefinitionsByTileId(TileId tileId) =>
        Rows.Assets.FindAll(a => a.TileIdRaw == tileId.Id);

    public List<LocationSoundDefinition> GetLocationSoundDefinitions() => Rows.Sounds;

    public LocationSoundDefinition? GetLocationSoundDefinition(SoundAssetId soundId) => Rows.Sounds.Find(s => s.IdRaw == soundId.Id);

    // ---- actors

    public LocationActorDefinition GetLocationActorDefinition(ActorId actorId) => _actors[actorId.Id];

    public LocationActorStateDefinition? GetLocationActorStateDefinition(ActorStateId stateId) =>
        _actorStates.GetValueOrDefault(stateId.Id);

    public IReadOnlyList<LocationActorDefinition> GetLocationActorDefinitions() => Rows.Actors;

    // ---- scripts

    public List<LocationActionDefinition> GetLocationActionsDefinitions() => Rows.Actions;

    public LocationActionDefinition GetLocationActionDefinition(string actionId) => _actions[actionId];

    /// <summary>
    /// Despite the plural it gives exactly one row, and throws when the name is unknown.
    /// </summary>
    public LocationDecorationStateDefinition GetLocationDecorationActionDefinitions(string locationDecorationActionId) =>
        _decorationStates[locationDecorationActionId];

    public LocationDecorationStateDefinition GetLocationDecorationStateDefinition(string locationDecorationActionId) =>
        GetLocationDecorationActionDefinitions(locationDecorationActionId);

    public List<LocationActionConditionDefinition> GetLocationActionConditionDefinitions() => Rows.Conditions;

    public LocationActionConditionDefinition GetLocationActionConditionDefinition(int conditionId) => _conditions[conditionId];

    public List<LocationActionConditionDefinition> GetLocationActionConditionDefinitions(
        TileId tileId,
        LocationActionConditionTypeEnum conditionType
    ) => Rows.Conditions.FindAll(c => c.TileIdRaw == tileId.Id && c.ConditionType == conditionType);

    /// <summary>
    /// Finds the rows that carry this number themselves; conditions nested deeper need a further
    /// call.
    /// </summary>
    public List<LocationActionConditionDefinition> GetAllLocationActionConditionsByCompositeConditionId(int compositeConditionId) =>
        Rows.Conditions.FindAll(c => c.CompositeConditionId == compositeConditionId);

    public List<LocationActionTriggerDefinition> GetLocationActionTriggerDefinitions() => Rows.LocationTriggers;

    public List<LocationActionTriggerDefinition> GetLocationActionTriggerDefinitions(TriggerEventTypeEnum eventType) =>
        Rows.LocationTriggers.FindAll(t => t.Event == eventType);

    public List<LocationTileActionTriggerDefinition> GetLocationTileActionTriggerDefinitions() => Rows.TileTriggers;

    public List<LocationTriggerAreaActionTriggerDefinition> GetLocationTriggerAreaActionTriggerDefinitions() => Rows.AreaTriggers;

    public List<LocationTileActionTriggerDefinition> GetLocationTileActionTriggerDefinitions(TileId tileId) =>
        Rows.TileTriggers.FindAll(t => t.TileIdRaw == tileId.Id);

    public List<LocationTileActionTriggerDefinition> GetLocationTileActionTriggerDefinitions(
        TileId tileId,
        TriggerEventTypeEnum eventType
    ) => Rows.TileTriggers.FindAll(t => t.TileIdRaw == tileId.Id && t.Event == eventType);

    public List<LocationActorActionTriggerDefinition> GetLocationActorActionTriggerDefinitions(
        ActorId actorId,
        TriggerEventTypeEnum eventType
    ) => Rows.ActorTriggers.FindAll(t => t.ActorIdRaw == actorId.Id && t.Event == eventType);

    public List<LocationTriggerAreaActionTriggerDefinition> GetLocationTriggerAreaActionTriggerDefinitions(
        TriggerAreaId triggerAreaId,
        TriggerEventTypeEnum eventType
    ) => Rows.AreaTriggers.FindAll(t => t.TriggerAreaIdRaw == triggerAreaId.Id && t.Event == eventType);

    public List<LocationTriggerAreaXTileDefinition> GetLocationTriggerAreaXTileDefinitions() => Rows.TriggerAreaTiles;

    /// <summary>
    /// Gives the link rows, not bare ids. They stay when tiles are removed, so a member's tile may
    /// no longer be found.
    /// </summary>
    public List<LocationTriggerAreaXTileDefinition> GetAllTileIdsForTriggerArea(TriggerAreaId triggerAreaId) =>
        Rows.TriggerAreaTiles.FindAll(t => t.TriggerAreaId == triggerAreaId);

    /// <summary>
    /// Nothing to release for rows in memory; LocationDefinitionsSQLite overrides this to close its
    /// database service.
    /// </summary>
    public virtual void Dispose() { }

    /// <summary>
    /// The flag decides how a missing row shows: null when it is allowed, otherwise a
    /// KeyNotFoundException.
    /// </summary>
    private static T? Get<T>(Dictionary<string, T> rows, string id, bool canBeNull)
        where T : class => canBeNull ? rows.GetValueOrDefault(id) : rows[id];
}
