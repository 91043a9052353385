/*
 * Sends the requests for restoring an account, reporting the device id and fetching cloud tokens
 * and definitions. Those that need the player's remember-me token get it through Session, so a
 * login must have come first; addresses come from GetUrl, which GetEndpointsAsync must have
 * filled.
 */
using Quarrymoor.Model.Backend;

namespace Quarrymoor.Client.Backend;

// Requests about the account, and for files. Failures are the caller's business.
public sealed partial class BackendFacade
{
    /// <summary>
    /// The request is built by hand because it carries a header of its own. The cast holds as long
    /// as the constructor assigns a ThornRequestSender.
    /// </summary>
    public Task<RestoreResponse> RestoreAccountAsync(LoginRequestData loginData, bool silent)
    {
        var request = RequestData.Post(
            GetUrl(ThornEndpoints.RestoreUrl),
            new RestoreRequestData(Session("restore account").RememberMeToken, loginData)
        );
        request.Headers.Add("THQL-Silent", $"{silent}");
        return ((ThornRequestSender)RequestSender).SendAsync<RestoreResponse>(request);
    }

    public Task<RestoreActionResponse> RestoreActionAsync(string action, string restoredRememberMeToken) =>
        RequestSender.SendDataAsync<RestoreActionResponse>(
            GetUrl(ThornEndpoints.RestoreActionUrl),
            new RestoreActionRequestData(Session("send restore action").RememberMeToken, restoredRememberMeToken, action)
        );

    /// <summary>
    /// Sends the current DeviceId, so SetDeviceId has to run first if a new one is to be reported.
    /// </summary>
    public Task<ResponseData> UpdateDeviceId() =>
        RequestSender.SendDataAsync<ResponseData>(
            GetUrl(ThornEndpoints.UpdateDeviceId),
            new UpdateDeviceIdRequestData(Session("send update device id").RememberMeToken, DeviceId)
        );

    public Task<CloudAuthTokenResponse> GetCloudAuthTokenAsync() =>
        RequestSender.SendGetAsync<CloudAuthTokenResponse>(GetUrl(ThornEndpoints.CloudAuthToken));

    public Task<DefinitionsResponse> GetDefinitionsAsync() =>
        RequestSender.SendGetAsync<DefinitionsResponse>(GetUrl(ThornEndpoints.Definitions));

    public Task<RequestResult> DownloadDefinitionsAsync(string url) => RequestSender.SendRawAsync(RequestData.GetBinary(url));

    /// <summary>
    /// Throws straight from the calling method, before a task exists or anything is sent.
    /// </summary>
    private LoginResponseData Session(string purpose) =>
        _sessionData ?? throw new InvalidOperationException($"Missing session data! Player must be logged in to {purpose}.");
}
