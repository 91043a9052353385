using System.Globalization;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Cloud;

/// <summary>Values that can be changed without a new version of the game. Each environment has its own, told apart by a prefix.</summary>
public sealed class RemoteConfig
{
    public const string MINIMAL_SUPPORTED_APP_VERSION_KEY = "minimal_supported_app_version";

    public readonly record struct RemoteConfigUpdated : IEvent;

    private readonly ModuleContext _context;
    private readonly LocalCloud _cloud;
    private readonly string _environmentPrefix;
    private IReadOnlyDictionary<string, string> _defaults = new Dictionary<string, string>();

    public RemoteConfig(ModuleContext context, LocalCloud cloud, string environmentPrefix)
    {
        _context = context;
        _cloud = cloud;
        _environmentPrefix = environmentPrefix;
        SetDefaultValues(new Dictionary<string, string> { [MINIMAL_SUPPORTED_APP_VERSION_KEY] = "0.0" });
    }

    public string MinimalSupportedVersion => GetString(MINIMAL_SUPPORTED_APP_VERSION_KEY);

    /// <summary>When it fails, everything stays as it was.</summary>
    public void Fetch()
    {
        if (_cloud.FetchRemoteValues())
            _context.EventAggregator.Trigger(new RemoteConfigUpdated());
    }

    /// <summary>What holds as long as the cloud says nothing else.</summary>
    public void SetDefaultValues(IReadOnlyDictionary<string, string> defaults) => _defaults = defaults;

    public string GetString(string key) => _cloud.GetRemoteValue(_environmentPrefix + key) ?? _defaults.GetValueOrDefault(key, "");

    /// <summary>0 for what is no number.</summary>
    public long GetLong(string key) =>
        long.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>The lower half of a number that is too large.</summary>
    public int GetInt(string key) => unchecked((int)GetLong(key));

    public bool GetBool(string key) => bool.TryParse(GetString(key), out bool truth) && truth;
}
