using Quarrymoor.Model.Location.Definitions;

namespace Quarrymoor.Model.Location;

/// <summary>A location with its state, from elsewhere than the backend.</summary>
public sealed record LocationModelInputData(
    string Id,
    LocationDefinitionsList LocationDefinitionsList,
    LocationSessionData LocationSessionData
);
