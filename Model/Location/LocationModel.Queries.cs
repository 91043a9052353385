/*
 * Looks up a location's tiles, actors and actions and changes their saved records in place. The
 * session data holds a tile's state and where it was moved to; the definitions hold the cell and
 * kind that belong to an id. Lookups of models search the lists that InitModel fills, and
 * PathfindingModel is made there too, so changes to the ground need it to have run. A change to a
 * tile fetches the record, writes it, has the touched cells worked out again where walking depends
 * on them, and ends in TileChanged.
 */
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel
{
    EventAggregator GetEventAggregator();
    IReadOnlyTileModel? GetReadOnlyTileModel(TileId tileId);
    TileSessionData? GetTileSessionData(TileId? tileId);
    List<TileSessionData> GetTileSessionDataOnPosition(TileId positionTileId);

    /// <summary>What is still to be done here.</summary>
    List<TileSessionData> GetAvailableIncludedInProgressTileSessionData();
    List<TileSessionData> GetActiveEntrancesTileSessionData();
    List<TileSessionData> GetTileSessionDataOnGridPosition(int x, int z);
    List<TileSessionData> GetTileSessionDataOnSameGridPositionAsTile(TileId tileId);
    IReadOnlyActorModel? GetActorModelReadOnly(ActorId actorId);
    IReadOnlyActorModel? GetPlayerActorModelReadOnly();

    /// <summary>Whom the player is talking to.</summary>
    IReadOnlyActorModel? GetTalkingActorModelReadOnly();
    TileSessionData? GetGrabbedDraggableByActorIdReadOnly(ActorId actorId);
    IReadOnlyActionModel? GetActionModelReadOnly(string actionId);
    List<IReadOnlyActorModel> GetActorModelsOnGridPosition(int x, int z);
    IEnumerable<IReadOnlyPremiumChestTileModel> GetOpenedAndUnclaimedPremiumChests();
    int GetRemainingTilesLevelProgress();

    /// <summary>The player has what its lock asks for.</summary>
    bool HasEnoughToUnlock(TileId tileId);
}

// What stands where, and the few ways in which commands change it. Each change brings the ground up to date before anybody hears of it.
public sealed partial class LocationModel
{
    public EventAggregator GetEventAggregator() => _modelContext.EventAggregator;

    // ---- tiles

    public TileSessionData? GetTileSessionData(TileId? tileId) => SessionData.GetTile(tileId);

    public IReadOnlyTileModel? GetReadOnlyTileModel(TileId tileId) => GetTileModel<TileModel>(tileId);

    /// <summary>
    /// The cast gives null for a tile of another type just as for one that is not there. A tile
    /// whose kind makes no model is missing from the list as well, though it may have a record.
    /// </summary>
    internal T? GetTileModel<T>(TileId tileId)
        where T : TileModel => _tiles.Find(t => t.LocationTileDefinition.Id == tileId) as T;

    /// <summary>
    /// Only the saved Position is compared. A record without one is not found here, not even under
    /// its own id.
    /// </summary>
    public List<TileSessionData> GetTileSessionDataOnPosition(TileId positionTileId) => Tiles(t => t.Position == positionTileId);

    /// <summary>
    /// A tile stands on the cell of its Position or, without one, on that of its own definition.
    /// Defined at (4, 7) with a Position that names a tile at (5, 7), it is found for x 5 and no
    /// longer for x 4. A record whose cell has no definition is left out.
    /// </summary>
    public List<TileSessionData> GetTileSessionDataOnGridPosition(int x, int z) =>
        Tiles(t =>
            Definitions.GetLocationTileDefinition(t.Position ?? t.TileDefinitionId) is { } at && at.PositionX == x && at.PositionZ == z
        );

    /// <summary>
    /// The cell is the one written in the definition of the given id, wherever that tile may have
    /// been moved since. An unknown id gives an empty list.
    /// </summary>
    public List<TileSessionData> GetTileSessionDataOnSameGridPositionAsTile(TileId tileId) =>
        Definitions.GetLocationTileDefinition(tileId) is { } at ? GetTileSessionDataOnGridPosition(at.PositionX, at.PositionZ) : [];

    public List<TileSessionData> GetActiveEntrancesTileSessionData() =>
        Tiles(t => t.IsActivated && DefinitionOf(t)?.TileType == TileTypeEnum.Entrance);

    public TileSessionData? GetGrabbedDraggableByActorIdReadOnly(ActorId actorId) => SessionData.Tiles?.Find(t => t.GrabbedBy == actorId);

    /// <summary>
    /// The flags are read anew at each enumeration, so the answer can change between two passes.
    /// </summary>
    public IEnumerable<IReadOnlyPremiumChestTileModel> GetOpenedAndUnclaimedPremiumChests() =>
        _tiles.OfType<PremiumChestTileModel>().Where(t => t.TileSessionData is { IsOpened: true, IsClaimed: false });

    public List<TileSessionData> GetAvailableIncludedInProgressTileSessionData() =>
        Tiles(t =>
            DefinitionOf(t) is { IsIncludedInProgress: true, Kind: var kind } && kind.Progress != Progress.Nothing && !kind.IsDone(t)
        );

    /// <summary>
    /// Counts from the definitions, not from the records: a tile without a record is not counted as
    /// remaining.
    /// </summary>
    public int GetRemainingTilesLevelProgress() =>
        Definitions
            .GetLocationTileDefinitions()
            .Count(d => d.IsTileIncludedInTilesLevelProgress() && SessionData.GetTile(d.Id) is { } record && !d.Kind.IsDone(record));

    /// <summary>
    /// The list is a new one that the caller may change, but the records in it are the live ones.
    /// Without any saved tiles it is empty, never null.
    /// </summary>
    private List<TileSessionData> Tiles(Predicate<TileSessionData> which) => SessionData.Tiles?.FindAll(which) ?? [];

    private LocationTileDefinition? DefinitionOf(TileSessionData record) => Definitions.GetLocationTileDefinition(record.TileDefinitionId);

    /// <summary>Without any price or requirement only a script unlocks it.</summary>
    public bool HasEnoughToUnlock(TileId tileId)
    {
        // The tile must have a definition. The four counts are added up so that a single entry of
        // any sort is enough to go on; at 0 the materials are not even asked. Requirements and
        // prices are then tested one after the other against the same stock, not as one sum.
        var (tile, materials) = (Definitions.GetLocationTileDefinition(tileId)!, _modelContext.MaterialsModelReadOnly);
        return tile.DynamicUnlockRequirement.Count
                + tile.DefinedUnlockRequirement.Count
                + tile.DynamicUnlockPricePrices.Count
                + tile.DefinedUnlockPricePrices.Count
                > 0
            && materials.HasEnough(MaterialsModelExtension.GetAllUnlockRequirementSum(_modelContext, tile))
            && materials.HasEnough(MaterialsModelExtension.GetAllUnlockPricesSum(_modelContext, tile));
    }

    /// <summary>What this player finds in a tile.</summary>
    internal List<ItemVO> GetLoot(LocationTileDefinition definition) =>
        definition.GetLoot(_modelContext.PlayerModel.PlayerId, _modelContext.Definitions, Definitions, _modelContext);

    // ---- actors and actions

    public IReadOnlyActorModel? GetActorModelReadOnly(ActorId actorId) => GetActorModel(actorId);

    public IReadOnlyActorModel? GetPlayerActorModelReadOnly() => GetPlayerActorModel();

    /// <summary>
    /// Null without a player, without a partner, or when the partner has no model.
    /// </summary>
    public IReadOnlyActorModel? GetTalkingActorModelReadOnly() =>
        GetPlayerActorModel()?.SessionData.TalksTo is { } partner ? GetActorModel(partner) : null;

    public IReadOnlyActionModel? GetActionModelReadOnly(string actionId) => GetActionModel(actionId);

    /// <summary>
    /// Height does not count: actors above one another on the same x and z are all returned.
    /// </summary>
    public List<IReadOnlyActorModel> GetActorModelsOnGridPosition(int x, int z) =>
        [.. _actors.Where(a => GetPositionGrid(a.SessionData.CurrentActiveTileDefinitionId) is var at && at.X == x && at.Z == z)];

    internal ActorModel? GetActorModel(ActorId actorId) => _actors.Find(a => a.SessionData.LocationActorDefinitionId == actorId);

    /// <summary>
    /// The record tells who the player is, and the model is then found by that id, so null can mean
    /// that either of them is missing.
    /// </summary>
    internal ActorModel? GetPlayerActorModel() =>
        SessionData.GetPlayerActor(Definitions) is { } player ? GetActorModel(player.LocationActorDefinitionId) : null;

    internal ActionModel? GetActionModel(string actionId) => _actions.Find(a => a.SessionData.ActionDefinitionId == actionId);

    internal TileId? GetCurrentActiveTile() => SessionData.GetPlayerActor(Definitions)?.CurrentActiveTileDefinitionId;

    // ---- changes

    internal void ModifyTile(TileId tileId, Action<TileSessionData> modification)
    {
        var definition = Definitions.GetLocationTileDefinition(tileId)!;
        var record = SessionData.GetTile(tileId)!;
        // The record is changed first, because UpdateTile is told only the cell and has to find
        // the new state by itself.
        modification(record);
        PathfindingModel.UpdateTile(definition.PositionX, definition.PositionZ);
        TileChanged(record);
    }

    /// <summary>For tiles on which walking does not depend.</summary>
    internal void ModifyVirtualTile(TileId tileId, Action<TileSessionData> modification)
    {
        var record = SessionData.GetTile(tileId)!;
        modification(record);
        TileChanged(record);
    }

    internal void MoveTile(TileId moved, TileId target)
    {
        var record = SessionData.GetTile(moved)!;
        // Both cells are needed, and the old one must be read before Position is overwritten. A
        // tile that was never moved starts from the cell of its own definition.
        var (from, to) = (Definitions.GetLocationTileDefinition(record.Position ?? moved)!, Definitions.GetLocationTileDefinition(target)!);
        record.Position = target;
        PathfindingModel.UpdateTile(from.PositionX, from.PositionZ);
        PathfindingModel.UpdateTile(to.PositionX, to.PositionZ);
        // Sorts out the trigger areas that differ between the cell left and the cell reached.
        TriggerAreaModel.CompareTriggerAreas(
            Definitions.GetTile(from.PositionX, from.PositionZ).TriggerAreaIds,
            Definitions.GetTile(to.PositionX, to.PositionZ),
            out var entered,
            out var left
        );
        // Comes after the record and the ground, so whatever the areas set off finds the tile in
        // its new place.
        ChangeAreas(entered, left, area => new(default, moved, Area: area));
        TileChanged(record);
    }

    internal void RotateTile(TileId tileId, bool rotateToRight)
    {
        var record = SessionData.GetTile(tileId)!;
        // A tile that was moved has to be updated where it stands now, not where it was defined.
        var at = Definitions.GetLocationTileDefinition(record.Position ?? tileId)!;
        record.SetRotationSide(rotateToRight ? record.GetRotationSide().ToRightRotation() : record.GetRotationSide().ToLeftRotation());
        PathfindingModel.UpdateTile(at.PositionX, at.PositionZ);
        TileChanged(record);
    }

    internal void SetNextWaterValvePosition(TileId valve)
    {
        var record = SessionData.GetTile(valve)!;
        record.NextWaterValvePosition(Definitions.GetLocationTileDefinition(valve)!);
        // The valve changes the way over other cells than its own: each water tile that it
        // controls is updated. Their records stay untouched and only the valve is announced, so
        // whoever shows the water must listen for the valve.
        foreach (var water in Definitions.GetWaterTilesControlledByValve(valve))
            PathfindingModel.UpdateTile(water.PositionX, water.PositionZ);
        TileChanged(record);
    }

    internal void ModifyActor(ActorId actorId, Action<ActorSessionData> modification)
    {
        var record = SessionData.GetActor(actorId)!;
        // The cell is read before the modification, and it is the only one updated. A modification
        // must therefore not put the actor on another tile; MoveActor does that for both cells.
        var at = Definitions.GetLocationTileDefinition(record.CurrentActiveTileDefinitionId)!;
        modification(record);
        PathfindingModel.UpdateTile(at.PositionX, at.PositionZ);
        _modelContext.EventAggregator.Trigger(new LocationModelActorChangedEvent(record));
    }

    internal void MoveActor(ActorId actorId, TileId tileId)
    {
        var record = SessionData.GetActor(actorId)!;
        // The old cell is kept before the record forgets it, since both the cell left and the cell
        // reached are updated below.
        var (from, to) = (GetPositionGrid(record.CurrentActiveTileDefinitionId), GetPositionGrid(tileId));
        record.CurrentActiveTileDefinitionId = tileId;
        // An actor without a model is still moved in the record; only the step into the new ground
        // is left out.
        if (GetActorModel(actorId) is { } actor)
            StandIn(actor, Definitions.GetTile(to));
        PathfindingModel.UpdateTile(from.X, from.Z);
        PathfindingModel.UpdateTile(to.X, to.Z);
    }

    /// <summary>The player stands there now. The player blocks nobody, so the ground stays as it is.</summary>
    internal void SetCurrentActiveTile(TileId tileId)
    {
        // Without a player model nothing is changed and nobody is told.
        if (GetPlayerActorModel() is not { } player)
            return;
        var ground = Definitions.GetTile(GetPositionGrid(tileId)); // first: nobody may stand where there is nothing
        player.SessionData.CurrentActiveTileDefinitionId = tileId;
        StandIn(player, ground);
    }

    /// <summary>
    /// Listeners get the live record, not a copy, so it must hold its new values by now.
    /// </summary>
    private void TileChanged(TileSessionData record) => _modelContext.EventAggregator.Trigger(new LocationModelTileChangedEvent(record));
}
