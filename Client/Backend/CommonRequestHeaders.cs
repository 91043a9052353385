using System.Collections.Concurrent;

namespace Quarrymoor.Client.Backend;

/// <summary>
/// Headers of every request to the backend: who asks, with what. They change with the log-in, while requests are on their way.
/// </summary>
public sealed class CommonRequestHeaders
{
    private readonly ConcurrentDictionary<string, string> _headers = new();

    public void Add(string name, string value) => _headers[name] = value;

    public bool TryGetValue(string name, out string? value) => _headers.TryGetValue(name, out value);

    internal void AddTo(HttpRequestMessage request)
    {
        foreach (var (name, value) in _headers)
            request.Headers.TryAddWithoutValidation(name, value);
    }
}

public sealed class CommonHeadersHandler(CommonRequestHeaders commonHeaders) : DelegatingHandler
{
    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        commonHeaders.AddTo(request);
        return base.SendAsync(request, cancellationToken);
    }
}
