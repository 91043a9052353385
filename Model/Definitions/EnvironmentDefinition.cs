namespace Quarrymoor.Model.Definitions;

/// <summary>What differs from one place where the game runs to another. Comes from a settings file, never from code.</summary>
public sealed class EnvironmentDefinition
{
    public bool IsProduction { get; set; }
    public string RemoteConfigParameterNamePrefix { get; set; } = "";
    public string CloudDatabaseUrl { get; set; } = "";
    public string CloudEnvironmentNode { get; set; } = "";
    public Framework.LogLevel Logging { get; set; }
    public string DefaultLogEndpointUrl { get; set; } = "";
    public string ApiUrl { get; set; } = "";
    public bool DevelopmentMode { get; set; }
    public string ApplicationIdentifier { get; set; } = "";
    public string ProductName { get; set; } = "";
    public string TrackingUrl { get; set; } = "";
    public string DbUrl { get; set; } = "";
    public string AttributionKey { get; set; } = "";
}
