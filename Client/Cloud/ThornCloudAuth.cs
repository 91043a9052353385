/*
 * Keeps Uid equal to the cloud's current user by reading it again on each state change, and raises
 * CloudAuthenticatedEvent when somebody new appears. SignIn and SignOut only ask the cloud; Uid
 * itself changes in AuthStateChanged alone.
 */
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Cloud;

/// <summary>Who is signed in to the cloud. Somebody who still is from an earlier run is announced at once.</summary>
public sealed class ThornCloudAuth : IDisposable
{
    public readonly record struct CloudAuthenticatedEvent : IEvent;

    private readonly ModuleContext _context;
    private readonly LocalCloud _cloud;

    public ThornCloudAuth(ModuleContext context, LocalCloud cloud)
    {
        (_context, _cloud) = (context, cloud);
        _cloud.StateChanged += AuthStateChanged;
        AuthStateChanged();
    }

    public bool IsSignedIn => Uid != null;
    public string? Uid { get; private set; }

    public void SignIn(string token)
    {
        _cloud.SignIn(token);
        Log.Debug($"Cloud signed in. Uid={Uid}", "Cloud");
    }

    public void SignOut() => _cloud.SignOut();

    private void AuthStateChanged()
    {
        // A state change without a change of user ends here, including the constructor's own call
        // while nobody is signed in, so one sign-in is announced once.
        if (_cloud.CurrentUser == Uid)
            return;
        if (_cloud.CurrentUser == null)
            Log.Debug($"Signed out {Uid}", "Cloud");
        Uid = _cloud.CurrentUser;
        if (Uid == null)
            return;
        Log.Debug($"Signed in {Uid}", "Cloud");
        _context.EventAggregator.TriggerAsync(new CloudAuthenticatedEvent());
    }

    public void Dispose() => _cloud.StateChanged -= AuthStateChanged;
}
