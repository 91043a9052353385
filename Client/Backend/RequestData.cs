namespace Quarrymoor.Client.Backend;

/// <summary>One request, through all its tries.</summary>
public sealed class RequestData(string url, HttpMethod method, object? data = null, bool isBinary = false)
{
    public string Url { get; } = url;
    public HttpMethod RequestMethod { get; } = method;

    /// <summary>The same for every try: the backend does nothing twice.</summary>
    public string RequestId { get; } = Guid.NewGuid().ToString("D");
    public bool IsBinary { get; } = isBinary;
    public object? Data { get; } = data;

    /// <summary>How many tries have failed so far.</summary>
    public int RetryNo { get; internal set; }
    public Dictionary<string, string> Headers { get; } = [];

    public static RequestData GetBinary(string url) => new(url, HttpMethod.Get, isBinary: true);

    public static RequestData Post(string url, object? data = null) => new(url, HttpMethod.Post, data);
}

/// <summary>What came back, or why nothing did.</summary>
/// <param name="StatusCode">of HTTP, or one of <see cref="TransportCode"/></param>
/// <param name="Sha1">of the bytes, where the backend says it</param>
public sealed record RequestResult(
    bool Success,
    string Data = "",
    byte[]? Bytes = null,
    string Error = "",
    int StatusCode = 0,
    string? Sha1 = null
)
{
    public static RequestResult Ok(string text) => new(true, text);

    public static RequestResult Ok(byte[] bytes, string? sha1 = null) => new(true, Bytes: bytes, Sha1: sha1);

    public static RequestResult Fail(string error, int statusCode) => new(false, Error: error, StatusCode: statusCode);
}

/// <summary>Codes of requests that got no answer at all.</summary>
public static class TransportCode
{
    public const int TimeOut = 5000,
        Cancelled = 5001,
        RequestFailed = 5002,
        Other = 5003;
}
