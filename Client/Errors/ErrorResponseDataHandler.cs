using Quarrymoor.Client.Backend;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Errors;

/// <summary>
/// The first link of the chain that every answer passes. A failed one ends here: the player is told, in the game's words where it
/// has some, and begins anew.
/// </summary>
public sealed class ErrorResponseDataHandler(MainContext context, ITokenStorage rememberMeToken) : ResponseDataHandler
{
    private const int LoginInvalid = 2,
        TooOld = 4;

    /// <summary>No answer has it: the game says so to itself.</summary>
    private const int Refused = -1;
    private const int LongestHash = 8;

    public override void HandleResponseData(ResponseData responseData)
    {
        if (!responseData.Success)
        {
            ProcessError(responseData.Error, responseData.RequestId ?? "");
            return;
        }
        PassOn(responseData);
        if (responseData is CommandResponseData { Data.Refused: [_, ..] refused })
            Reconcile(string.Join(", ", refused));
    }

    /// <summary>
    /// The backend has not done what the player has seen, which is a fault of ours. So the game begins anew from what is stored; once only,
    /// since whoever meets it again and again wants to play all the same.
    /// </summary>
    private void Reconcile(string refused)
    {
        var earlier = Host.Current.Get<Refusals>();
        if (earlier.AreExpected)
            return;
        if (earlier.WasTold)
        {
            Log.Error($"The backend has refused again: {refused}", "ServerError");
            return;
        }
        earlier.WasTold = true;
        Log.Warning($"The backend has refused: {refused}", "ServerError");
        context.ThornBackend.StopSending();
        ShowInfo("ERROR_REFUSED", Refused);
    }

    private void ProcessError(ErrorData error, string requestId)
    {
        switch (error.Code)
        {
            case LoginInvalid:
                if (!context.IsFakeLogin)
                    rememberMeToken.DeleteToken(); // a look at somebody else's game leaves ours alone
                context.EventAggregator.Trigger(new MainContext.OnLoginInvalidOrExpiredEvent());
                break;
            case ThornRequestSender.RequestFailed:
                Log.Error($"Request timeouted! requestId={requestId} statusCode={error.StatusCode}", "ServerTimeout");
                break;
            case ThornRequestSender.UnreadableAnswer:
                Log.Error($"Server sent wrong data! error={error.ErrorMessage}", "ServerParseError");
                break;
        }
        if (MessageOf(error.Code) is { } key)
            ShowInfo(key, error.Code);
        else
            ShowError(error, requestId[..Math.Min(requestId.Length, LongestHash)]);
    }

    private string? MessageOf(long code) =>
        code switch
        {
            LoginInvalid or 3 => "GUI026",
            TooOld => "GUI027",
            5 => "GUI028",
            10 or 11 => "GUI031",
            12 => "GUI032",
            BackendErrorCode.NotProven => "ERROR_NOT_PROVEN",
            BackendErrorCode.DiskFull => context.GameModelInitalized ? "ERROR_DISK_FULL_PLAYING" : "ERROR_DISK_FULL",
            BackendErrorCode.FolderClosed => "ERROR_FOLDER_CLOSED",
            BackendErrorCode.AlreadyOpen => "ERROR_ALREADY_OPEN",
            BackendErrorCode.SavesRestored => "ERROR_SAVES_RESTORED",
            BackendErrorCode.SavesLost => "ERROR_SAVES_LOST",
            BackendErrorCode.SavesOlder => "ERROR_SAVES_OLDER",
            ThornRequestSender.RequestFailed => "GUI029",
            ThornRequestSender.UnreadableAnswer => "GUI030",
            _ => null,
        };

    private void ShowInfo(string key, long code)
    {
        bool inStore = code == TooOld,
            isMended = code is Refused or BackendErrorCode.SavesRestored or BackendErrorCode.SavesLost or BackendErrorCode.SavesOlder,
            hasNotBegun = isMended || code is BackendErrorCode.FolderClosed or BackendErrorCode.AlreadyOpen;
        context
            .ErrorScreen?.Invoke()
            .ShowInfo(
                LocalizationProvider.Translate(key, Host.Current.Get<Application>().DataFolder.ShortPath),
                LocalizationProvider.Translate(
                    inStore ? "GUI003"
                    : isMended ? "SPEECH_NEXT"
                    : "GUI004"
                ),
                inStore ? () => ShowStore(key) : context.Application.Restart,
                showRestartGameText: !hasNotBegun
            );
    }

    /// <summary>Whoever comes back from the store still reads why the game does not go on.</summary>
    private void ShowStore(string key)
    {
        context.OpenStorePage();
        ShowInfo(key, TooOld);
    }

    private void ShowError(ErrorData error, string hash)
    {
        string message = error.Code is BackendErrorCode.Internal or BackendErrorCode.Unreadable or BackendErrorCode.Unknown
            ? LocalizationProvider.Translate("ERROR_BACKEND")
            : error.Message ?? "";
        context.ErrorScreen?.Invoke().ShowError(message, hash, LocalizationProvider.Translate("GUI004"), context.Application.Restart);
        Log.Error($"Hash:{hash}  Error:{error.ErrorMessage}", "ServerError");
    }
}
