/*
 * Keeps the locations in a plain list and finds them by a search over their ids. AddLocationModel
 * and CreateLocationModel both go through TryAdd, which turns a known id away or clears it out
 * before a new model is built; CreateLocationModel then also calls CreateModel on what was added.
 * Removing a location disposes its model first, and Dispose does the same for the whole list.
 */
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public interface IReadOnlyLocationsModel : IReadOnlyModel
{
    /// <summary>An existing one stays, unless it is to be replaced.</summary>
    void AddLocationModel(LocationId locationId, LocationSessionData sessionData, bool forceOverwrite);

    /// <summary>The same for a location that will be played.</summary>
    void CreateLocationModel(LocationId locationId, LocationSessionData sessionData, bool forceOverwrite);
    bool ContainsLocationModel(LocationId locationId);
    IReadOnlyLocationModel? GetLocationModelReadOnly(LocationId locationId);
}

/// <summary>
/// The locations in memory, at most one of each id. They come with the backend's answers, never with the player's records.
/// </summary>
[Model("locations")]
public sealed class LocationsModel : ModelBase, IReadOnlyLocationsModel
{
    private readonly List<LocationModel> _locationModels = [];

    public bool ContainsLocationModel(LocationId locationId) => GetLocationModel(locationId) != null;

    public IReadOnlyLocationModel? GetLocationModelReadOnly(LocationId locationId) => GetLocationModel(locationId);

    internal LocationModel? GetLocationModel(LocationId locationId) => _locationModels.Find(l => l.LocationDefinitionId == locationId);

    public void AddLocationModel(LocationId locationId, LocationSessionData sessionData, bool forceOverwrite) =>
        TryAdd(locationId, sessionData, forceOverwrite);

    /// <summary>
    /// Null from TryAdd means that the existing model stays, so CreateModel is not run a second
    /// time on it.
    /// </summary>
    public void CreateLocationModel(LocationId locationId, LocationSessionData sessionData, bool forceOverwrite) =>
        TryAdd(locationId, sessionData, forceOverwrite)?.CreateModel();

    private LocationModel? TryAdd(LocationId locationId, LocationSessionData sessionData, bool forceOverwrite)
    {
        if (ContainsLocationModel(locationId))
        {
            if (!forceOverwrite)
                return null;
            // The old model goes first, because GetLocationModel gives the first match in the list
            // and would keep finding it.
            RemoveLocation(locationId);
        }
        return AddLocation(locationId, sessionData);
    }

    /// <summary>
    /// Does not look whether the id is taken; TryAdd clears it before it calls this.
    /// </summary>
    internal LocationModel AddLocation(LocationId locationId, LocationSessionData sessionData)
    {
        var model = new LocationModel(Context, locationId, sessionData);
        _locationModels.Add(model);
        return model;
    }

    /// <summary>
    /// Disposes before it takes out of the list, since afterwards nothing here leads to the model.
    /// An unknown id changes nothing.
    /// </summary>
    internal void RemoveLocation(LocationId locationId)
    {
        foreach (var model in _locationModels)
            if (model.LocationDefinitionId == locationId)
                model.Dispose();
        _locationModels.RemoveAll(l => l.LocationDefinitionId == locationId);
    }

    internal void Dispose()
    {
        foreach (var model in _locationModels)
            model.Dispose();
        _locationModels.Clear();
    }
}
