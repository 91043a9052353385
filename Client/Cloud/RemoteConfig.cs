using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Cloud;

/// <summary>Values that can be changed without a new version of the game. Each environment has its own, told apart by a prefix.</summary>
public sealed class RemoteConfig(ModuleContext context, LocalCloud cloud, string environmentPrefix)
{
    public const string MINIMAL_SUPPORTED_APP_VERSION_KEY = "minimal_supported_app_version";

    public readonly record struct RemoteConfigUpdated : IEvent;

    public string MinimalSupportedVersion => GetString(MINIMAL_SUPPORTED_APP_VERSION_KEY, "0.0");

    /// <summary>When it fails, everything stays as it was.</summary>
    public void Fetch()
    {
        if (cloud.FetchRemoteValues()) context.EventAggregator.Trigger(new RemoteConfigUpdated());
    }

    private string GetString(string key, string otherwise) => cloud.GetRemoteValue(environmentPrefix + key) ?? otherwise;
}
