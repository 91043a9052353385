using Quarrymoor.Model.Definitions;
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
    private const string InitCommand = "Location:Init";
    private readonly Dictionary<LocationId, string> _saved = [];
    private readonly HashSet<LocationId> _changed = [];

    private LocationsModel Models => player.Model.LocationsModel;

    /// <summary>Whoever went where nothing is would never come back from there.</summary>
    public bool Exists(LocationId id) => Files.OfLocation(contentFolder, id.Id) != null;

    public bool LeadsSomewhere(LocationId id, TileId entrance)
    {
        Touch(id);
        return Models.GetLocationModel(id)?.LocationDefinitions?.GetLocationTileDefinition(entrance)?.TargetLocationId is { } target && Exists(target);
    }

    /// <summary>The player comes in: the game gets the location as the backend has it.</summary>
    /// <param name="entrance">none: where the location begins</param>
    public void Enter(LocationId id, TileId? entrance)
    {
        var definitions = Open(id);
        var state = GetState(id, definitions, entrance);
        if (LocationFirstState.StartOf(definitions, entrance) is { } start && state.GetPlayerActor(definitions) is { } actor) actor.CurrentActiveTileDefinitionId = start;
        player.Push(InitCommand, new InitLocationData(id, state.Actors ?? [], state.Tiles ?? [], state.Actions));
        Attach(id, definitions);
        new ScriptPlayer(Models.GetLocationModel(id)!).Happens(TriggerEventTypeEnum.LocationWasVisited);   // as the game does when the location appears
        _changed.Add(id);
    }

    /// <summary>Something is done in a location: after a restart of the backend it has to be brought back first.</summary>
    public void Touch(LocationId id)
    {
        _changed.Add(id);
        if (Models.ContainsLocationModel(id) || Saved(id) is not { } json) return;
        var definitions = Open(id);
        Models.CreateLocationModel(id, Read(json, definitions), forceOverwrite: false);
        Attach(id, definitions);
    }

    /// <summary>For a look from outside; it changes nothing.</summary>
    public LocationSessionData Look(LocationId id)
    {
        using var definitions = Open(id);
        return GetState(id, definitions, null);
    }

    public void Forget(LocationId id)
    {
        Models.RemoveLocation(id);
        _changed.Remove(id);
        _saved.Remove(id);
        store.Run("DELETE FROM location WHERE player = $0 AND id = $1", player.Id, id.Id);
    }

    public void Save()
    {
        foreach (var id in _changed)
        {
            if (Models.GetLocationModel(id) is not { } model) continue;
            string json = Json.Write(model.SessionData);
            if (_saved.GetValueOrDefault(id) == json) continue;
            store.Run("INSERT OR REPLACE INTO location VALUES ($0, $1, $2)", player.Id, id.Id, json);
            _saved[id] = json;
        }
        _changed.Clear();
    }

    private LocationSessionData GetState(LocationId id, LocationDefinitions definitions, TileId? entrance) =>
        Models.GetLocationModel(id)?.SessionData ?? (Saved(id) is { } json ? Read(json, definitions) : LocationFirstState.Create(definitions, entrance));

    private string? Saved(LocationId id) => store.Text("SELECT json FROM location WHERE player = $0 AND id = $1", player.Id, id.Id);
    private static LocationSessionData Read(string json, LocationDefinitions definitions) => LocationFirstState.Renew(Json.Read<LocationSessionData>(json)!, definitions);

    private void Attach(LocationId id, LocationDefinitions definitions)
    {
        var model = Models.GetLocationModel(id)!;
        model.SetupDefinitions(definitions, createIndexationStructures: true);
        model.InitModel();
    }

    private LocationDefinitionsSQLite Open(LocationId id)
    {
        var definitions = new LocationDefinitionsSQLite(new SQLiteDataService(Files.OfLocation(contentFolder, id.Id) ?? throw new Refusal(Refusal.Unknown, "There is no such location.")));
        definitions.InitAll();
        return definitions;
    }
}
