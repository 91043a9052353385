namespace Quarrymoor.World.Popups;

/// <summary>Asks for leave to follow the player for advertising, where a platform wants that question; a desktop does not.</summary>
public sealed class TrackingAuthorizationManager
{
    public void CheckTrackingAuthorization(Action? callback) => callback?.Invoke();
}
