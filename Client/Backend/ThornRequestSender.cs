using System.Text.Json;
using System.Text.RegularExpressions;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Backend;

/// <summary>Sends records and gives back answers. What went wrong on the way is an answer too, with a code of the client's own.</summary>
public interface IRequestSender
{
    Task<T> SendDataAsync<T>(string url, object? data, int maxRetryCount = ThornRequestSender.MAX_RETRY_COUNT)
        where T : ResponseData, new();
    Task<T> SendGetAsync<T>(string url, int maxRetryCount = ThornRequestSender.MAX_RETRY_COUNT)
        where T : ResponseData, new();
    Task<RequestResult> SendRawAsync(RequestData requestData, int maxRetryCount = ThornRequestSender.MAX_RETRY_COUNT);
}

/// <summary>Sends and reads away from the main thread; the caller goes on where it was.</summary>
public sealed partial class ThornRequestSender(ISendBehaviour sendBehaviour, BackendTime backendTime, TimeProvider clock) : IRequestSender
{
    public const int MAX_RETRY_COUNT = 3;

    /// <summary>No answer; an answer that cannot be read.</summary>
    public const int RequestFailed = 3001,
        UnreadableAnswer = 3002;

    private readonly RequestSender _requestSender = new(sendBehaviour, clock);

    public Task<T> SendDataAsync<T>(string url, object? data, int maxRetryCount = MAX_RETRY_COUNT)
        where T : ResponseData, new() => SendAsync<T>(RequestData.Post(url, data), maxRetryCount);

    public Task<T> SendGetAsync<T>(string url, int maxRetryCount = MAX_RETRY_COUNT)
        where T : ResponseData, new() => SendAsync<T>(new RequestData(url, HttpMethod.Get), maxRetryCount);

    public Task<RequestResult> SendRawAsync(RequestData requestData, int maxRetryCount = MAX_RETRY_COUNT) =>
        _requestSender.SendRetryAsync(requestData, maxRetryCount);

    public Task<T> SendAsync<T>(RequestData requestData, int maxRetryCount = MAX_RETRY_COUNT)
        where T : ResponseData, new() =>
        Task.Run(async () => ProcessResult<T>(await _requestSender.SendRetryAsync(requestData, maxRetryCount).ConfigureAwait(false)));

    private T ProcessResult<T>(RequestResult result)
        where T : ResponseData, new()
    {
        if (!result.Success)
            return Failed<T>(new(result.Error, result.Error, RequestFailed, null, result.StatusCode));
        try
        {
            return (result.Data.Length == 0 ? null : Json.Read<T>(result.Data)) ?? throw new JsonException("Empty response received!");
        }
        catch (Exception e) // also what a converter of ours makes of nonsense
        {
            return Failed<T>(new(e.Message, $"{e.Message} data={Describe<T>(result.Data)}", UnreadableAnswer, e.StackTrace, 0));
        }
    }

    private T Failed<T>(ErrorData error)
        where T : ResponseData, new() => new() { Time = backendTime.GetLastTime(), Error = error };

    /// <summary>This goes into logs that are uploaded: nothing long, and nothing that opens an account.</summary>
    private static string Describe<T>(string answer) =>
        typeof(T).IsAssignableTo(typeof(ISecretResponse))
            ? "(secret)"
            : $"({answer.Length} characters) {LongText().Replace(answer[..Math.Min(answer.Length, 100)], "…")}";

    [GeneratedRegex("[A-Za-z0-9+/=_.-]{16,}")]
    private static partial Regex LongText();
}
