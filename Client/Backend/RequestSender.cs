/*
 * Repeats a request until it succeeds, is refused or cancelled, or its tries are used up, and
 * returns the last result. The count of failed tries is kept in the RequestData itself, where the
 * send behaviour can read it.
 */
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>Tries a request again after longer and longer waits. A refusal (403) is final.</summary>
public sealed class RequestSender(ISendBehaviour sendBehaviour, TimeProvider clock)
{
    public const int MAX_RETRY_COUNT = 5;
    public const double MAX_WAIT_INTERVAL = 10;
    private const int Forbidden = 403;
    private const string LogTag = BackendFacade.LOG_TAG;

    public async Task<RequestResult> SendRetryAsync(RequestData request, int maxRetryCount)
    {
        maxRetryCount = Math.Min(maxRetryCount, MAX_RETRY_COUNT);
        Log.Debug($"HttpRequest {request.RequestMethod} {request.Url} requestId={request.RequestId}", LogTag);
        while (true)
        {
            if (request.RetryNo > 0)
                Log.Debug($"HttpRequest requestId={request.RequestId} retry={request.RetryNo}", LogTag);
            var result = await sendBehaviour.SendAsync(request).ConfigureAwait(false);
            // Nobody waits for a cancelled request any more, so it ends without delay or error
            // log.
            if (result.StatusCode == TransportCode.Cancelled)
                return result;
            if (!result.Success && result.StatusCode != Forbidden)
            {
                // The wait doubles: RetryNo 0 to 4 gives 0.5, 1, 2, 4 and 8 seconds.
                await Task.Delay(TimeSpan.FromSeconds(Math.Min(MAX_WAIT_INTERVAL, .5 * Math.Pow(2, request.RetryNo))), clock)
                    .ConfigureAwait(false);
                // The count includes the first try: 3 means three sends in all, and 1 or less
                // still sends once.
                if (++request.RetryNo < maxRetryCount)
                    continue;
            }
            if (result.Success)
                Log.Debug($"HttpResponse requestId={request.RequestId}", LogTag);
            else
                Log.Error(
                    $"HttpResponse {request.RequestMethod} {request.Url} requestId={request.RequestId} statusCode={result.StatusCode} "
                        + $"error={result.Error}",
                    LogTag
                );
            return result;
        }
    }
}
