using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location;

public interface IReadOnlyLocationModel
{
    LocationId LocationDefinitionId { get; }
    LocationSessionData SessionData { get; }
}

/// <summary>A location in play.</summary>
public sealed partial class LocationModel : IReadOnlyLocationModel, IDisposable
{
    private readonly GameModelContext _modelContext;

    internal LocationModel(GameModelContext modelContext, LocationId locationDefinitionId, LocationSessionData sessionData)
    {
        _modelContext = modelContext;
        LocationDefinitionId = locationDefinitionId;
        SessionData = sessionData;
    }

    public LocationId LocationDefinitionId { get; }
    public LocationSessionData SessionData { get; }

    public void Dispose() { }
}
