using System.Text.Json;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Cloud;

/// <summary>
/// Stands for the cloud services that a desktop does not have. The account is remembered in "cloud.json" of the data folder; remote
/// values are read from "remote.json" there, which anybody may write; events go into the log.
/// </summary>
public sealed class LocalCloud : IHostPart
{
    private const string UserKey = "User";

    private readonly Preferences _account = new();
    private DataFolder _folder = null!;
    private Dictionary<string, string> _remoteValues = [];

    public event Action? StateChanged;

    public void Attach(Host host)
    {
        _folder = host.Get<Application>().DataFolder;
        _account.Attach(host);
        _account.Open(_folder.File("cloud.json"));
    }

    public string? CurrentUser => _account.Has(UserKey) ? _account.Text(UserKey) : null;

    /// <summary>The backend of the desktop gives the player's id as the token.</summary>
    public void SignIn(string token)
    {
        _account.Set(UserKey, token);
        StateChanged?.Invoke();
    }

    public void SignOut()
    {
        _account.Delete(UserKey);
        StateChanged?.Invoke();
    }

    /// <returns>whether there were values that could be read</returns>
    public bool FetchRemoteValues()
    {
        try
        {
            if (!File.Exists(_folder.File("remote.json")))
                return false;
            _remoteValues = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(_folder.File("remote.json"))) ?? [];
            return true;
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            Log.Warning($"The remote values cannot be read: {e.Message}", "Cloud");
            return false;
        }
    }

    public string? GetRemoteValue(string key) => _remoteValues.GetValueOrDefault(key);

    public void LogEvent(string name, IEnumerable<(string Name, object Value)> parameters) =>
        Log.Debug(string.Join(' ', parameters.Select(p => $"{p.Name}={p.Value}").Prepend(name)), "Analytics");
}
