using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.World.Settings;

/// <summary>
/// The player's small values on this device. Each key carries the player's id, so two players on one device keep their own.
/// </summary>
public sealed class PrefsManager(PresentationContext context)
{
    public const string DisclaimerKey = "DISCLAIMER_KEY",
        MaxEnergyValueKey = "MAX_ENERGY_VALUE";

    public readonly record struct OnPrefsChangedEvent(string Key) : IEvent;

    private readonly Preferences _store = Host.Current.Get<Preferences>();

    public string SaltWithPid(string rawKey) => $"{rawKey}, Pid: {context.GameModelContext.PlayerModelReadOnly?.PlayerId}";

    public bool GetBool(string rawKey) => GetInt(rawKey, 0) == 1;

    public bool GetBoolOrDefault(string rawKey, bool otherwise) => _store.Has(SaltWithPid(rawKey)) ? GetBool(rawKey) : otherwise;

    public void SetBool(string rawKey, bool value) => SetInt(rawKey, value ? 1 : 0);

    public int GetInt(string rawKey, int otherwise) => _store.Int(SaltWithPid(rawKey), otherwise);

    public void SetInt(string rawKey, int value) => _store.Set(SaltWithPid(rawKey), value);

    public string GetString(string rawKey) => GetStringOrDefault(rawKey, "");

    public string GetStringOrDefault(string rawKey, string otherwise) => _store.Text(SaltWithPid(rawKey), otherwise);

    public void SetString(string rawKey, string value) => _store.Set(SaltWithPid(rawKey), value);

    public bool IsDisclaimerAccepted() => GetBool(DisclaimerKey);

    public void AcceptDisclaimer() => SetBool(DisclaimerKey, true);

    /// <summary>Storing a value tells nobody: whoever wants others to look again says so.</summary>
    public void DispatchPrefsChangedEvent(string rawKey) => context.EventAggregator.Trigger(new OnPrefsChangedEvent(rawKey));

    /// <summary>This player is shown everything for the first time again; other players, settings and log-ins stay.</summary>
    public void ForgetWhatWasSeen()
    {
        string own = SaltWithPid("");
        _store.DeleteAll(key => key.Contains("_SEEN_", StringComparison.Ordinal) && key.EndsWith(own, StringComparison.Ordinal));
    }
}
