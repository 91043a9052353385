using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Tracking;

/// <param name="Error">empty when there is an answer</param>
public readonly record struct AdvertisingIdentifier(string Id, bool IsTrackingEnabled, string Error = "");

/// <summary>
/// Asks the device under which number advertisers know it. A desktop has none, which reads as on a phone whose owner has switched it off.
/// </summary>
public static class AdvertisingIdentifierManager
{
    public static Task<AdvertisingIdentifier> GetAdvertisingIdentifier() =>
        Task.FromResult(new AdvertisingIdentifier($"{Guid.Empty}", IsTrackingEnabled: false));
}

/// <summary>The service that finds out which advertisement has brought a player.</summary>
public interface IAttributionBridge
{
    void Init(string playerId);
}

/// <summary>Nobody advertises on a desktop: the player is only noted in the log.</summary>
public sealed class LocalAttributionBridge : IAttributionBridge
{
    public void Init(string playerId) => Log.Debug($"Player {playerId}", "Attribution");
}
