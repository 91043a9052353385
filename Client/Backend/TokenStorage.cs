using Quarrymoor.Engine;

namespace Quarrymoor.Client.Backend;

public interface ITokenStorage
{
    /// <summary>Null when no token is stored.</summary>
    string? GetToken();
    void SaveToken(string? token);
    void DeleteToken();
}

/// <summary>What logs the player in next time, in a file that only this user can read.</summary>
public sealed class RememberMeTokenPrefsStorage(Preferences secrets) : ITokenStorage
{
    private const string PrefsKey = "RememberMeToken";

    public string? GetToken() => secrets.Has(PrefsKey) ? secrets.Text(PrefsKey) : null;

    public void SaveToken(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return;
        secrets.Set(PrefsKey, token);
        secrets.Flush();
    }

    public void DeleteToken()
    {
        secrets.Delete(PrefsKey);
        secrets.Flush();
    }
}
