using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Pathfinding;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public partial interface IReadOnlyLocationModel : IDisposable
{
    /// <summary>None until they have been attached.</summary>
    LocationDefinitions? LocationDefinitions { get; }
    LocationSessionData SessionData { get; }
    PathfindingModel PathfindingModel { get; }
    Pathfinder Pathfinder { get; }
    LocationId LocationDefinitionId { get; }
    bool IsEmpty { get; }
    bool IsInitialized { get; }
    ILocationPresentationModel LocationPresentationModel { get; }
}

public enum RotationType
{
    START = 1,
    END,
}

/// <summary>
/// A location in play: what is written about it, what this player has made of it, and the ground that both add up to. It is made
/// around a saved state, gets its definitions, and is then initialised: the loading is done by others. Everything changes through the
/// commands beside this file; <c>Process…</c> builds them for views and scripts.
/// </summary>
public sealed partial class LocationModel : IReadOnlyLocationModel
{
    public readonly record struct LocationModelIsAboutToBeCreatedEvent(LocationId LocationDefinitionId) : IEvent;

    public readonly record struct LocationModelCreatedEvent(LocationId LocationDefinitionId) : IEvent;

    public readonly record struct LocationModelInitializedEvent(LocationId LocationDefinitionId) : IEvent;

    public readonly record struct LocationModelActorChangedEvent(ActorSessionData Actor) : IEvent;

    public readonly record struct LocationModelTileChangedEvent(TileSessionData Tile) : IEvent;

    public readonly record struct LocationModelTileRotationChangedEvent(TileSessionData Tile, RotationType RotType) : IEvent;

    public readonly record struct PremiumChestOpenedEvent(IReadOnlyPremiumChestTileModel PremiumChestTileModel) : IEvent;

    public readonly record struct ArtifactPartChestOpenedEvent(IReadOnlyTileModel TileModel) : IEvent;

    private readonly GameModelContext _modelContext;
    private readonly List<ActorModel> _actors = [];
    private readonly List<ActionModel> _actions = [];
    private readonly List<TileModel> _tiles = [];
    private LocationPresentationModel _locationPresentationModel;

    internal LocationModel(GameModelContext modelContext, LocationId locationDefinitionId, LocationSessionData sessionData)
    {
        _modelContext = modelContext;
        LocationDefinitionId = locationDefinitionId;
        SessionData = sessionData;
        _locationPresentationModel = new(this);
    }

    public LocationId LocationDefinitionId { get; }
    public LocationSessionData SessionData { get; }
    public LocationDefinitions? LocationDefinitions { get; private set; }
    public PathfindingModel PathfindingModel { get; private set; } = null!;
    public Pathfinder Pathfinder { get; private set; } = null!;
    public bool IsEmpty => LocationDefinitions == null;
    public bool IsInitialized { get; private set; }
    public ILocationPresentationModel LocationPresentationModel => _locationPresentationModel;
    internal LocationPresentationModel Presentation => _locationPresentationModel;

    private LocationDefinitions Definitions => LocationDefinitions!;

    internal void CreateModel()
    {
        ResetPresentationModel();
        _modelContext.EventAggregator.Trigger(new LocationModelCreatedEvent(LocationDefinitionId));
    }

    /// <summary>Forgets everything that was on the screen.</summary>
    internal void ResetPresentationModel() => _locationPresentationModel = new(this);

    /// <param name="createIndexationStructures">off where somebody only wants to know what is left to do there</param>
    public void SetupDefinitions(LocationDefinitions definitions, bool createIndexationStructures)
    {
        LocationDefinitions = definitions;
        definitions.RemoveTileDefinitionsWithoutSessionData(id => SessionData.GetTile(id) != null);
        if (!createIndexationStructures)
            return;
        definitions.InitializeIndexation();
        definitions.InitializeTileGrid();
    }

    public void InitModel()
    {
        PathfindingModel = new(Definitions, SessionData);
        Pathfinder = new(_modelContext.Definitions, PathfindingModel);
        foreach (var record in SessionData.Actors ?? [])
        {
            var actor = new ActorModel(_modelContext, record);
            _actors.Add(actor);
            actor.EnterTriggerAreas(Definitions.GetTile(GetPositionGrid(record.CurrentActiveTileDefinitionId)).TriggerAreaIds);
        }
        InitActions();
        foreach (var record in SessionData.Tiles ?? [])
            if (DefinitionOf(record) is { } definition && definition.Kind.CreateModel(_modelContext, this, definition, record) is { } tile)
                _tiles.Add(tile);
        IsInitialized = true;
        _modelContext.EventAggregator.Trigger(new LocationModelInitializedEvent(LocationDefinitionId));
    }

    /// <summary>Every action of the script has a record from now on.</summary>
    private void InitActions()
    {
        var records = SessionData.Actions ??= [];
        var known = new HashSet<string>();
        records.RemoveAll(r =>
        {
            if (known.Add(r.ActionDefinitionId))
                return false;
            Log.Error($"The action {r.ActionDefinitionId} of {LocationDefinitionId.Id} has two records; the first one counts.");
            return true;
        });
        foreach (var definition in Definitions.GetLocationActionsDefinitions())
            if (known.Add(definition.Id))
                records.Add(new(definition.Id));
        foreach (var record in records)
            _actions.Add(new(record));
    }

    /// <summary>The player has entered the place again. The backend has finished this visit, so nothing more of it is sent.</summary>
    internal bool IsReplaced { private get; set; }

    /// <summary>A newer visit of the same place is loaded. What is left of this one, such as an open talk, must not change that.</summary>
    private bool _isOver;

    public void Dispose()
    {
        _isOver = true;
        LocationDefinitions?.Dispose();
        _tiles.Clear();
    }
}

public static class LocationModelExtension
{
    public static ActorTypeEnum GetActorType(this IReadOnlyLocationModel model, ActorId actorId) =>
        model.LocationDefinitions!.GetLocationActorDefinition(actorId).Type;

    public static bool IsActorPlayer(this IReadOnlyLocationModel model, ActorId? actorId) =>
        actorId is not null && model.GetActorType(actorId) == ActorTypeEnum.Player;
}
