using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Configuration;

public enum StoreType
{
    ios_store,
    android_store,
    third_store,
    alternative_store,
    portal,
    social_1,
    none,
}

/// <summary>What the build knows: written into the program as "RuntimeData.json".</summary>
public sealed class RuntimeDataAsset
{
    public string ConfigKey { get; set; } = "";
    public string BuildNumber { get; set; } = "";
    public bool IsDevelopment { get; set; }
    public string IosAppId { get; set; } = "";

    /// <summary>For a service that has shows to offer; empty: the game has its own.</summary>
    public string AdAppKey { get; set; } = "";
    public EnvironmentDefinition CustomDataObject { get; set; } = new();
}

/// <summary>The settings of this build. Whoever starts a backend of its own writes its address into the environment.</summary>
public sealed class AppConfig : IHostPart
{
    public RuntimeDataAsset RuntimeData { get; private set; } = null!;

    public void Attach(Host host)
    {
        using var resource = typeof(AppConfig).Assembly.GetManifestResourceStream("RuntimeData.json")
            ?? throw new InvalidOperationException("Resource \"RuntimeData\" is missing!");
        using var reader = new StreamReader(resource);
        RuntimeData = Json.Read<RuntimeDataAsset>(reader.ReadToEnd())!;
        ClientVersion = host.Get<Application>().Version;
    }

    /// <summary>By it a backend in this very program knows its own game. Empty: the address in the environment leads elsewhere.</summary>
    public string OwnerKey { get; set; } = "";

    public bool IsBackendEmbedded => OwnerKey.Length > 0;

    public EnvironmentDefinition GetCurrentEnv() => RuntimeData.CustomDataObject;

    public string ClientVersion { get; private set; } = "";
    public StoreType ClientStore => StoreType.android_store;
    public string IosAppId => RuntimeData.IosAppId;
}

/// <summary>What the backend has said at the start of this run.</summary>
public sealed class SessionInfo
{
    public LoginResponseData? LoginData { get; set; }
    public DefinitionsResponseData? DefinitionsData { get; set; }
}
