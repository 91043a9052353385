using Quarrymoor.Model.Backend;

namespace Quarrymoor.Model;

/// <summary>The player's records by the names of their models, gathered from the answers of the backend.</summary>
public sealed class InitialData : Dictionary<string, object>, IDataParser
{
    /// <summary>A record that comes again replaces the earlier one.</summary>
    public void ParseData(InitialDataResponse responseData)
    {
        foreach (var envelope in responseData.Data)
            if (envelope.InitialData != null)
                this[envelope.Type] = envelope.InitialData;
    }
}
