using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Storage;

namespace Quarrymoor.Server.Location;

/// <summary>
/// The locations of one player: their saved states in the store, and the models of those that are being played. A location that was
/// never visited begins as it is written; from then on only commands change it.
/// </summary>
internal sealed class PlayerLocations(PlayerSession player, Store store, string contentFolder)
{
    private const string InitCommand = "Location:Init",
        ScriptsRecord = "scripts";
    private readonly Dictionary<LocationId, string> _saved = [];
    private readonly HashSet<LocationId> _changed = [];
    private LocationScripts? _scripts;
    private string? _savedScripts;

    private LocationsModel Models => player.Model.LocationsModel;

    /// <summary>Whoever went where nothing is would never come back from there.</summary>
    public bool Exists(LocationId id) => Files.OfLocation(contentFolder, id.Id) != null;

    public bool LeadsSomewhere(LocationId id, TileId entrance)
    {
        Touch(id);
        return Models.GetLocationModel(id)?.LocationDefinitions?.GetLocationTileDefinition(entrance)?.TargetLocationId is { } target
            && Exists(target);
    }

    /// <summary>The player comes in: the game gets the location as the backend has it.</summary>
    /// <param name="entrance">null: where the location begins</param>
    public void Enter(LocationId id, TileId? entrance)
    {
        FinishScripts();
        var definitions = Open(id);
        var state = GetState(id, definitions, entrance);
        if (
            state.GetPlayerActor(definitions) is { } actor
            && LocationFirstState.StartOf(definitions, entrance ?? DoorAt(definitions, actor.CurrentActiveTileDefinitionId)) is { } start
        )
            actor.CurrentActiveTileDefinitionId = start;
        player.Push(InitCommand, new InitLocationData(id, state.Actors ?? [], state.Tiles ?? [], state.Actions));
        Attach(id, definitions);
        _scripts = new(player.Model, Models.GetLocationModel(id)!, []);
        _changed.Add(id);
    }

    /// <summary>Whoever has left through a door, and comes back some other way, does not stand in it.</summary>
    private static TileId? DoorAt(LocationDefinitions definitions, TileId cell) =>
        definitions.GetLocationTileDefinition(cell) is not { } ground
            ? null
            : definitions
                .GetLocationTileDefinitions()
                .Find(t => t.TileType == TileTypeEnum.Entrance && (t.PositionX, t.PositionZ) == (ground.PositionX, ground.PositionZ))
                ?.Id;

    /// <summary>Something is done in a location: after a restart of the backend it has to be brought back first.</summary>
    public void Touch(LocationId id)
    {
        _changed.Add(id);
        if (Models.ContainsLocationModel(id) || !Exists(id) || Saved(id) is not { } json)
            return;
        var definitions = Open(id);
        Models.CreateLocationModel(id, Read(json, definitions), forceOverwrite: false);
        Attach(id, definitions);
    }

    // ---- scripts

    /// <summary>Those of the location where the player is; null before they were anywhere.</summary>
    private LocationScripts? Scripts
    {
        get
        {
            if (_scripts != null || ReadWaiting() is not { } left)
                return _scripts;
            Touch(left.Location);
            return Models.GetLocationModel(left.Location) is { IsInitialized: true } location
                ? _scripts = new(player.Model, location, left.GetLeft())
                : null;
        }
    }

    /// <summary>What scripts have done in the game since the last command.</summary>
    public void Follow(IReadOnlyList<IEventLog> steps)
    {
        var scripts = Scripts;
        foreach (var step in steps.OfType<ScriptStep>())
        {
            // of a location that was left nothing is waiting any more
            if (scripts == null || step.Location != scripts.Location)
                continue;
            _changed.Add(scripts.Location);
            if (!scripts.Follow(step))
                Log.Warning(
                    $"{player.Id}: {step.Action ?? $"{step.Happening?.What}"} was refused, since nothing like it is waiting.",
                    nameof(PlayerLocations)
                );
        }
    }

    public void After(ICommandInputData input)
    {
        if (
            input is not ILocationInput there
            || Models.GetLocationModel(there.LocationDefinitionId) is not { IsInitialized: true } location
        )
            return;
        if (Scripts?.Location == location.LocationDefinitionId)
            Scripts.After(input);
        else
            new NullStage(player.Model).QueueManager.Hear(location, location.TakeHappenings());
    }

    /// <summary>The game has ended, perhaps in the middle of something.</summary>
    public void EndScripts()
    {
        if (ReadWaiting() is { Left.Count: > 0 } or { Scripts.Count: > 0 })
            FinishScripts();
    }

    private void FinishScripts()
    {
        if (Scripts is not { } scripts)
            return;
        _changed.Add(scripts.Location);
        scripts.End();
    }

    /// <param name="Scripts">as older games have saved them</param>
    private sealed record Waiting(LocationId Location, List<WaitingScript>? Left, List<OlderWaitingScript>? Scripts = null)
    {
        public List<WaitingScript> GetLeft() => Left ?? Scripts?.ConvertAll(static s => s.Renew()) ?? [];
    }

    private Waiting? ReadWaiting() =>
        (_savedScripts ??= store.Games.Read(player.Id, Games.Record, ScriptsRecord) ?? "") is { Length: > 0 } json
            ? Json.Read<Waiting>(json)
            : null;

    private void SaveWaiting()
    {
        if (_scripts == null)
            return;
        string json = Json.Write(new Waiting(_scripts.Location, _scripts.Waiting));
        if (json == _savedScripts)
            return;
        store.Games.Write(player.Id, Games.Record, ScriptsRecord, json);
        _savedScripts = json;
    }

    // ---- the store

    /// <summary>For a look from outside; it changes nothing.</summary>
    public LocationSessionData Look(LocationId id)
    {
        using var definitions = Open(id);
        return GetState(id, definitions, null);
    }

    /// <summary>Something that a script of a place does once, seen while the player is there.</summary>
    public bool HasHappened(LocationId id, string script) =>
        Models.GetLocationModel(id)?.GetActionModel(script) is { SessionData.CalledCount: > 0 };

    public void Forget(LocationId id)
    {
        if (_scripts?.Location == id)
            _scripts = null;
        Models.RemoveLocation(id);
        _changed.Remove(id);
        _saved.Remove(id);
        store.Games.Delete(player.Id, Games.Place, id.Id);
    }

    public void Save()
    {
        SaveWaiting();
        foreach (var id in _changed)
        {
            if (Models.GetLocationModel(id) is not { } model)
                continue;
            string json = Json.Write(model.SessionData);
            if (_saved.GetValueOrDefault(id) == json)
                continue;
            store.Games.Write(player.Id, Games.Place, id.Id, json);
            _saved[id] = json;
        }
        _changed.Clear();
    }

    private LocationSessionData GetState(LocationId id, LocationDefinitions definitions, TileId? entrance) =>
        Models.GetLocationModel(id)?.SessionData
        ?? (Saved(id) is { } json ? Read(json, definitions) : LocationFirstState.Create(definitions, entrance));

    private string? Saved(LocationId id) => store.Games.Read(player.Id, Games.Place, id.Id);

    private static LocationSessionData Read(string json, LocationDefinitions definitions) =>
        LocationFirstState.Renew(Json.Read<LocationSessionData>(json)!, definitions);

    private void Attach(LocationId id, LocationDefinitions definitions)
    {
        var model = Models.GetLocationModel(id)!;
        model.SetupDefinitions(definitions, createIndexationStructures: true);
        model.InitModel();
    }

    private LocationDefinitionsSQLite Open(LocationId id)
    {
        var definitions = new LocationDefinitionsSQLite(
            new SQLiteDataService(
                Files.OfLocation(contentFolder, id.Id) ?? throw new Refusal(BackendErrorCode.Unknown, "There is no such location.")
            )
        );
        definitions.InitAll();
        return definitions;
    }
}
