using Quarrymoor.Engine;

namespace Quarrymoor.Client.Accounts;

/// <summary>The account that somebody has with their platform, whatever device they play on.</summary>
public interface IGameServices
{
    /// <param name="silent">without asking the player anything</param>
    /// <returns>why it failed, or null</returns>
    Task<string?> Authenticate(bool silent);

    /// <summary>What the backend asks the platform about. It may come a moment after the player was recognised.</summary>
    string? GetServerAuthCode();

    void SignOut();
}

/// <summary>
/// A desktop has no such platform. The account is a file of this user; on another machine it is the same account when that file is
/// brought there.
/// </summary>
public sealed class LocalGameServices(Host host) : IGameServices
{
    private const string AccountKey = "Account";

    private readonly Preferences _account = new();
    private bool _isSignedIn;

    public Task<string?> Authenticate(bool silent)
    {
        _account.Attach(host);
        _account.Open(host.Get<Application>().DataFolder.File("account.json"), secret: true);
        _isSignedIn = true;
        return Task.FromResult<string?>(null);
    }

    public string? GetServerAuthCode()
    {
        if (!_isSignedIn)
            return null;
        if (!_account.Has(AccountKey))
        {
            _account.Set(AccountKey, $"{Guid.NewGuid():N}");
            _account.Flush();
        }
        return _account.Text(AccountKey);
    }

    public void SignOut() => _isSignedIn = false;
}
