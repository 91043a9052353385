/*
 * Performs a single HTTP exchange and turns its outcome into a RequestResult; trying again is left
 * to the caller. SendAsync gets its message from the virtual CreateRequest, waits for the headers
 * under the client's timeout, then reads the body under a second limit that starts anew with each
 * part. The subclass for the game's backend overrides CreateRequest to add headers that are
 * computed for each try. An instance keeps one HttpClient, which by default ends in a socket
 * handler that unpacks answers and asks SystemProxy for the way.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Backend;

/// <summary>One exchange with a server. A failure comes back as a result.</summary>
public interface ISendBehaviour
{
    Task<RequestResult> SendAsync(RequestData requestData, CancellationToken cancellationToken = default);
}

/// <summary>The exchange over HTTP with JSON bodies.</summary>
public class HttpClientSendBehaviour(DelegatingHandler? messageHandler = null) : ISendBehaviour, IDisposable
{
    /// <summary>
    /// Because SendAsync asks for the headers only, this timeout ends once they have arrived; the
    /// body is watched by ReadBody.
    /// </summary>
    private readonly HttpClient _httpClient = new(WithNetwork(messageHandler)) { Timeout = TimeSpan.FromSeconds(30) };

    private volatile bool _disposed;

    public bool RequestGzipCompression { get; init; }

    /// <summary>How long an answer that has begun may stand still. A slow one may take its time.</summary>
    public TimeSpan LongestSilence { get; init; } = TimeSpan.FromSeconds(30);

    public async Task<RequestResult> SendAsync(RequestData requestData, CancellationToken cancellationToken = default)
    {
        // Stands outside the try: data that cannot be serialized throws to the caller and does not
        // become a result.
        using var request = CreateRequest(requestData);
        try
        {
            // Without ResponseHeadersRead the whole body would have to arrive within the client's
            // 30 seconds, and a slow but steady download would be cut off.
            using var response = await _httpClient
                .SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancellationToken)
                .ConfigureAwait(false);
            if (!response.IsSuccessStatusCode)
                return RequestResult.Fail(response.ReasonPhrase ?? "", (int)response.StatusCode);
            var body = await ReadBody(response.Content, cancellationToken).ConfigureAwait(false);
            return requestData.IsBinary
                ? RequestResult.Ok(
                    body.ToArray(),
                    response.Headers.TryGetValues(ThornEndpoints.ChecksumHeader, out var sums) ? sums.First() : null
                )
                : RequestResult.Ok(await new StreamReader(body).ReadToEndAsync(cancellationToken).ConfigureAwait(false));
        }
        catch (Exception e)
        {
            // The order of the cases matters. Disposing the client also breaks off requests, so
            // _disposed is asked first; otherwise that could pass for a timeout, which
            // RequestSender tries again. A cancellation that the caller's token did not ask for
            // comes from one of the two time limits.
            return RequestResult.Fail(
                e.ToString(),
                e switch
                {
                    _ when _disposed => TransportCode.Cancelled,
                    OperationCanceledException => cancellationToken.IsCancellationRequested
                        ? TransportCode.Cancelled
                        : TransportCode.TimeOut,
                    HttpRequestException => TransportCode.RequestFailed,
                    _ => TransportCode.Other,
                }
            );
        }
    }

    private async Task<MemoryStream> ReadBody(HttpContent content, CancellationToken cancellationToken)
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(cancellationToken);
        // This first span covers opening the stream and waiting for the first part.
        silence.CancelAfter(LongestSilence);
        await using var stream = await content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
        var (body, part) = (new MemoryStream(), new byte[1 << 15]);
        while (await stream.ReadAsync(part, silence.Token).ConfigureAwait(false) is > 0 and var length)
        {
            body.Write(part, 0, length);
            // Each part restarts the span. With 30 seconds, parts that come every 20 seconds may
            // go on without end, while a gap of 31 seconds cancels the read and ends as TimeOut.
            silence.CancelAfter(LongestSilence);
        }
        // The text reader starts at the current position; without the rewind it would find
        // nothing.
        body.Position = 0;
        return body;
    }

    protected virtual HttpRequestMessage CreateRequest(RequestData requestData)
    {
        var request = new HttpRequestMessage(requestData.RequestMethod, requestData.Url) { Content = CreateHttpContent(requestData.Data) };
        // A name that the request headers do not accept, such as Content-Type, is left out
        // silently, since the returned bool is ignored.
        foreach (var (name, value) in requestData.Headers)
            request.Headers.TryAddWithoutValidation(name, value);
        return request;
    }

    /// <summary>A text goes as it is, anything else as JSON.</summary>
    private ByteArrayContent? CreateHttpContent(object? content)
    {
        if (content == null)
            return null;
        // Text is sent unpacked even when compression is requested.
        bool compress = RequestGzipCompression && content is not string;
        byte[] bytes = content is string text
            ? Encoding.UTF8.GetBytes(text)
            : JsonSerializer.SerializeToUtf8Bytes(content, content.GetType(), Json.Options);
        var body = new ByteArrayContent(compress ? Compress(bytes) : bytes);
        body.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        if (compress)
            body.Headers.ContentEncoding.Add("gzip");
        return body;
    }

    private static byte[] Compress(byte[] bytes)
    {
        var packed = new MemoryStream();
        // The gzip stream must be closed before the bytes are taken, as closing writes the end of
        // the packed data. ToArray still works on the memory stream that is closed along with it.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(bytes);
        return packed.ToArray();
    }

    private static HttpMessageHandler WithNetwork(DelegatingHandler? handler)
    {
        var network = new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate,
            Proxy = new SystemProxy(),
        };
        if (handler == null)
            return network;
        // A handler that already has an inner one keeps it, and the network handler made here is
        // then not used.
        handler.InnerHandler ??= network;
        return handler;
    }

    /// <summary>What is on its way is cancelled.</summary>
    public void Dispose()
    {
        // Set before the client is disposed, so that the exceptions this causes in running
        // requests are already reported as Cancelled.
        _disposed = true;
        _httpClient.Dispose();
    }
}

/// <summary>What the system goes through to reach others. A backend on this machine is reached directly: no proxy could find it.</summary>
internal sealed class SystemProxy : IWebProxy
{
    public ICredentials? Credentials
    {
        get => HttpClient.DefaultProxy.Credentials;
        // DefaultProxy is static, so this changes the credentials for the whole process.
        set => HttpClient.DefaultProxy.Credentials = value;
    }

    /// <summary>
    /// Null tells the socket handler to connect directly.
    /// </summary>
    public Uri? GetProxy(Uri destination) => IsBypassed(destination) ? null : HttpClient.DefaultProxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
}

/// <summary>The same for the game's own backend, which wants to know each try.</summary>
public sealed class ThornHttpClientSendBehaviour(BackendTime backendTime, DelegatingHandler messageHandler)
    : HttpClientSendBehaviour(messageHandler)
{
    /// <summary>
    /// Runs once per try: the id stays the same while the retry number goes 0, 1, 2.
    /// </summary>
    protected override HttpRequestMessage CreateRequest(RequestData requestData)
    {
        var request = base.CreateRequest(requestData);
        request.Headers.Add("THQL-Request-Id", requestData.RequestId);
        request.Headers.Add("THQL-Retry-No", $"{requestData.RetryNo}");
        // The quoted separators are literal; a bare colon would be replaced by the time separator
        // of the current culture.
        request.Headers.Add("THQL-Sent-At", $"{backendTime.GetLastTime():yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fffK}");
        return request;
    }
}
