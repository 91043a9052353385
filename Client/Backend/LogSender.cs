/*
 * Collects log lines in a concurrent queue and posts them as compressed JSON. Send only enqueues;
 * Update starts a batch when none is in flight, so it has to be called again and again; Dispose
 * sends the rest.
 */
using System.Collections.Concurrent;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Backend;

/// <summary>Uploads log lines in packed batches, one at a time. A batch that fails is lost: logs are not worth a second try.</summary>
public sealed class LogSender(string url) : IDisposable
{
    public const int MaxLogsToSendInOneRequest = 100;

    private readonly ConcurrentQueue<BackendLogData> _sendQueue = new();
    private readonly HttpClientSendBehaviour _sendBehaviour = new() { RequestGzipCompression = true };
    private volatile bool _inFlight,
        _disposed;

    public string Url { get; set; } = url;
    public bool IsIdle => _sendQueue.IsEmpty && !_inFlight;

    /// <summary>From any thread.</summary>
    public void Send(BackendLogData data)
    {
        if (!_disposed)
            _sendQueue.Enqueue(data);
    }

    public void Update()
    {
        // While Url is empty the lines stay queued until an address is set.
        if (!_disposed && !_inFlight && !_sendQueue.IsEmpty && Url.Length > 0)
            SendMultiple().Forget();
    }

    private async Task SendMultiple(bool ignoreLimit = false)
    {
        var batch = new List<BackendLogData>();
        // The limit is checked before dequeuing, so no line is taken out and then dropped. 250
        // waiting lines make batches of 100, 100 and 50.
        while ((ignoreLimit || batch.Count < MaxLogsToSendInOneRequest) && _sendQueue.TryDequeue(out var data))
            batch.Add(data);
        if (batch.Count == 0 || Url.Length == 0)
            return;
        // Set before the first await, so the caller's next Update already sees it.
        _inFlight = true;
        RequestResult result;
        try
        {
            result = await Task.Run(() => _sendBehaviour.SendAsync(RequestData.Post(Url, batch))).ConfigureAwait(false);
        }
        finally
        {
            _inFlight = false;
        }
        if (!result.Success)
            Log.Debug($"nolog Send to {Url} failed! statusCode={result.StatusCode} error={result.Error}");
    }

    /// <summary>What is left goes in one batch, however much it is.</summary>
    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        // The client is disposed only after this send has ended, since disposing it earlier would
        // cancel the batch.
        SendMultiple(ignoreLimit: true).ContinueWith(_ => _sendBehaviour.Dispose(), TaskScheduler.Default);
    }
}
