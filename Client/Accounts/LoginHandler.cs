/*
 * Gets login data for the backend in one of two ways. LoginAsync awaits the platform's answer and
 * then polls for an auth code, while LoginIOSIdentity works through callbacks: authenticate first,
 * then ask for a signed identity, whose arrival completes the task. Both start with Begin, which
 * refuses a second sign-in while _tcs is set, and both set it back to null when they end.
 */
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Accounts;

/// <summary>
/// Signs the player in to the account of their platform and turns that into something the backend can check. One sign-in at a time; a
/// failed one throws with the reason.
/// </summary>
public sealed class LoginHandler(IGameServices services, TimeProvider clock) : IDisposable
{
    private const string LOG_TAG = "LoginHandler";
    /// <summary>
    /// These come after the first request for a code: at most eleven requests with ten pauses of
    /// half a second, so about five seconds of waiting.
    /// </summary>
    private const int Retries = 10;
    private static readonly TimeSpan BetweenRetries = TimeSpan.FromSeconds(.5);

    /// <summary>
    /// Null means that no sign-in is running. LoginAsync uses it only as that mark;
    /// LoginIOSIdentity also hands out its task.
    /// </summary>
    private TaskCompletionSource<LoginRequestData>? _tcs;
    private bool _silent;

    public static bool IsAccountConnected(IReadOnlyCollection<string>? loginTypes) =>
        loginTypes?.Contains(LoginTypeEnum.PlatformAccount) == true || PlatformIdentity.CheckLoginType(loginTypes);

    public Task<LoginRequestData> LoginAsync(bool silent) => LoginGameServices(silent);

    private async Task<LoginRequestData> LoginGameServices(bool silent)
    {
        // Has to stay outside the try: a refused second call would otherwise reach the finally and
        // clear the mark of the sign-in still running.
        Begin();
        _silent = silent;
        try
        {
            Log.Debug($"PLATFORM start authenticate silent?={_silent}", LOG_TAG);
            string? error = await services.Authenticate(_silent);
            Log.Debug($"PLATFORM Authenticate success={error == null}, error={error}", LOG_TAG);
            if (error != null)
                throw Failed($"Platform Login failed! error={error}");
            if (await WaitForAuthCode() is { Length: > 0 } code)
                return new(LoginType.PlatformAuthCode, code);
            Tell("PLATFORM No authCode => login failed.");
            throw new InvalidOperationException("No authCode => login failed.");
        }
        finally
        {
            _tcs = null;
        }
    }

    private async Task<string?> WaitForAuthCode()
    {
        string? code = services.GetServerAuthCode();
        // Counts from 9 down to 0 and stops early at the first non-empty code. The result may
        // still be null or empty, which the caller checks.
        for (int left = Retries - 1; string.IsNullOrEmpty(code) && left >= 0; left--)
        {
            Log.Debug($"No authCode yet. Retry={left}", LOG_TAG);
            await Task.Delay(BetweenRetries, clock);
            code = services.GetServerAuthCode();
        }
        return code;
    }

    /// <summary>For platforms that know their players by a signed identity.</summary>
    public Task<LoginRequestData> LoginIOSIdentity()
    {
        Log.Debug("LoginIOSIdentity started", LOG_TAG);
        // Kept in a local because the callback may run inside Authenticate, as it does on a
        // desktop, and End has then already set _tcs to null.
        var pending = Begin();
        PlatformIdentityBehaviour.Instance.Authenticate(_silent, PlatformIdentityAuthCallback);
        return pending.Task;
    }

    private void PlatformIdentityAuthCallback(bool success, string data, int errorCode)
    {
        Log.Debug($"PlatformIdentityAuthCallback {success} data={data} errorCode={errorCode}", LOG_TAG);
        if (success)
            PlatformIdentityBehaviour.Instance.GenerateIdentity(PlatformIdentityCallback);
        else
            End(Failed($"PlatformIdentity Login failed! error={data} code={errorCode}"));
    }

    private void PlatformIdentityCallback(bool success, string data, int errorCode)
    {
        Log.Debug($"PlatformIdentityCallback {success} errorCode={errorCode}", LOG_TAG);
        if (!success)
            End(Failed($"PlatformIdentity identity failed: {data} code={errorCode}"));
        else
        {
            // Cleared before the task completes, so that whoever continues after it can begin
            // another sign-in.
            var pending = _tcs;
            _tcs = null;
            pending?.TrySetResult(new(LoginType.IosIdentitySignature, data));
        }
    }

    private TaskCompletionSource<LoginRequestData> Begin() =>
        _tcs == null
            ? _tcs = new(TaskCreationOptions.RunContinuationsAsynchronously)
            : throw new InvalidOperationException("Login already running!");

    private void End(Exception failure)
    {
        var pending = _tcs;
        _tcs = null;
        pending?.TrySetException(failure);
    }

    private InvalidOperationException Failed(string message)
    {
        Tell(message);
        return new(message);
    }

    private void Tell(string message)
    {
        if (_silent)
            Log.Warning(message, LOG_TAG);
        else
            Log.Error(message, LOG_TAG);
    }

    public void Dispose() => services.SignOut();
}
