using Quarrymoor.Client.Backend;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Start;

/// <summary>
/// Chooses how this device logs in: as a device that a file names, as a player whom a link names, by the token of the last time, or
/// by its own id. The first two only look at a game: they store nothing here.
/// </summary>
public sealed class LoginContext(BackendFacade backend, ITokenStorage rememberMeTokenStorage)
{
    private const string ImpersonatePath = "/impersonate/";
    private const int TokenRefused = 2;

    private bool _forceDeviceId;

    public bool FakeLogin { get; private set; }
    internal string? ImpersonateToken { get; private set; }

    public void ForceDeviceId(string deviceId)
    {
        backend.SetDeviceId(deviceId);
        FakeLogin = _forceDeviceId = true;
    }

    public void TryProcessImpersonateLink(string urlString)
    {
        if (!Uri.TryCreate(urlString, UriKind.Absolute, out var url))
        {
            Log.Warning("The address that opened the game cannot be read.");
            return;
        }
        if (
            !url.AbsolutePath.StartsWith(ImpersonatePath, StringComparison.Ordinal)
            || url.Segments.Length < 3
            || url.Segments[2].TrimEnd('/') is not { Length: > 0 } token
        )
            return;
        ImpersonateToken = token;
        FakeLogin = true;
    }

    /// <summary>An address as it may be logged.</summary>
    public static string WithoutToken(string urlString) =>
        urlString.IndexOf(ImpersonatePath, StringComparison.Ordinal) is >= 0 and var at
            ? urlString[..(at + ImpersonatePath.Length)] + "…"
            : urlString;

    /// <param name="ownerKey">by which our own backend knows us when it does not know the device; a device that a file names has
    /// none</param>
    public async Task<LoginResponse> Login(string? ownerKey = null)
    {
        var answer = await LoginInternal(ownerKey);
        if (!answer.Success || FakeLogin)
            return answer;
        rememberMeTokenStorage.SaveToken(answer.Data?.RememberMeToken);
        UpdateDeviceId().Forget();
        return answer;
    }

    private async Task<LoginResponse> LoginInternal(string? ownerKey)
    {
        if (_forceDeviceId)
            return await LoginByDeviceId(null);
        if (!string.IsNullOrEmpty(ImpersonateToken))
            return await backend.LoginAsync(new(LoginType.Impersonate, ImpersonateToken));
        if (rememberMeTokenStorage.GetToken() is not { } token)
            return await LoginByDeviceId(ownerKey);
        var answer = await backend.LoginAsync(new(LoginType.RememberMeToken, token));
        return !answer.Success && answer.Error.Code == TokenRefused ? await LoginByDeviceId(ownerKey) : answer;
    }

    private Task<LoginResponse> LoginByDeviceId(string? ownerKey) =>
        backend.LoginAsync(new(LoginType.DeviceId, backend.DeviceId, ownerKey));

    /// <summary>Tells the backend where the player plays. The game does not depend on it.</summary>
    private async Task UpdateDeviceId()
    {
        var answer = await backend.UpdateDeviceId();
        if (!answer.Success && !backend.IsDisposed)
            Log.Error($"DeviceId update failed! responseData={answer.Error}");
    }
}
