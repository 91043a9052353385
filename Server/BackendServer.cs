/*
 * Answers the game's HTTP requests on the loopback address. StartAsync builds the server, starts
 * Kestrel and then learns the address it got. For each request, Handle checks where it comes from,
 * lets Routes serve a file or find a route, reads the body and passes a Call to the worker. There
 * Answer looks for a kept answer or runs the route and turns its result or exception into JSON.
 * Everything that touches the backend or the kept answers goes through that one worker, so neither
 * has a lock here.
 */
using System.Net;
using System.Text.Json;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server;

/// <summary>
/// The backend on a port of this machine. <see cref="Routes"/> says what stands where. Every answer says whether it went well; HTTP
/// itself only reports what never reached the game: no such address, too much data.
/// </summary>
public sealed class BackendServer : IAsyncDisposable
{
    /// <summary>
    /// 1 &lt;&lt; 20 is 1,048,576 bytes. Kestrel enforces it while the body is read, and Handle
    /// passes on the status of that failure.
    /// </summary>
    private const int LargestBody = 1 << 20,
        MostAnswersKept = 1000;

    private readonly WebApplication _web;
    private readonly Backend _backend;
    private readonly Worker _worker;
    private readonly Routes _routes;
    private readonly BackendOptions _options;
    /// <summary>
    /// Kept in the order of adding, so index 0 is the oldest. It may only be used inside work that
    /// _worker runs.
    /// </summary>
    private readonly OrderedDictionary<string, string> _lastAnswers = [];

    /// <summary>Where something has failed before: one such line in the log is enough.</summary>
    private readonly HashSet<string> _knownFailures = [];

    private BackendServer(BackendOptions options)
    {
        // Both the parameter and the field get the wrapped clock, before anything is built from
        // them, so that the backend, the routes and the times in answers share one clock.
        _options = options = options with { Clock = new SteadyClock(options.Clock) };
        _worker = new Worker(options.Log);
        _backend = new Backend(options);
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder
            .WebHost.UseKestrelCore()
            .ConfigureKestrel(k =>
            {
                // Port 0 lets the system choose, so the real address is unknown until the server
                // has started.
                k.Listen(IPAddress.Loopback, options.Port);
                k.Limits.MaxRequestBodySize = LargestBody;
                k.AddServerHeader = false;
            });
        // The later registration wins over the host's console lifetime, so a backend that is not
        // shared does not listen for Ctrl+C itself.
        if (!options.IsShared)
            builder.Services.AddSingleton<IHostLifetime, SilentLifetime>();
        _web = builder.Build();
        // ApiUrl is still empty here. Routes gets a function, so that it reads the address when it
        // needs it.
        _routes = new Routes(_backend, () => ApiUrl, options);
        _web.Run(Handle);
    }

    public string ApiUrl { get; private set; } = "";

    public static async Task<BackendServer> StartAsync(BackendOptions options)
    {
        Log.Use(options.Log);
        var server = new BackendServer(options);
        await server._web.StartAsync().ConfigureAwait(false);
        // Kestrel lists the bound address, with the chosen port, only once StartAsync has
        // finished.
        server.ApiUrl = server._web.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
        return server;
    }

    public Task WaitForShutdownAsync() => _web.WaitForShutdownAsync();

    private async Task Handle(HttpContext http)
    {
        if (!IsOfThisMachine(http.Request))
        {
            http.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        // Slashes at both ends go, so "/a/b/" is looked up as "a/b".
        string path = http.Request.Path.Value?.Trim('/') ?? "";
        if (await _routes.TryServeFile(http, path))
            return;
        if (_routes.Find(http.Request.Method, path) is not { } route)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        byte[] body;
        try
        {
            body = await ReadBody(http.Request);
        }
        catch (BadHttpRequestException e)
        {
            http.Response.StatusCode = e.StatusCode;
            return;
        }
        // A route that fails still yields a text here, so the HTTP status stays 200 and the
        // failure stands in the JSON.
        string answer = await _worker.Run(() => Answer(route, new Call(http, body), path));
        http.Response.ContentType = "application/json";
        _ = _worker.Run(CopyWhenDue); // between two requests, so that no answer waits for it
        await http.Response.WriteAsync(answer);
    }

    private bool CopyWhenDue()
    {
        bool isDue = _backend.IsCopyDue;
        if (isDue)
            _backend.Copy();
        return isDue;
    }

    /// <summary>A page in a browser names itself, or reaches us under a name of its own. The game does neither.</summary>
    private static bool IsOfThisMachine(HttpRequest request) =>
        request.Headers.Origin.Count == 0
        && (request.Host.Host == "localhost" || IPAddress.TryParse(request.Host.Host, out var address) && IPAddress.IsLoopback(address));

    private static async Task<byte[]> ReadBody(HttpRequest request)
    {
        var body = new MemoryStream();
        await request.Body.CopyToAsync(body);
        return body.ToArray();
    }

    /// <summary>A request that comes again, because its answer was lost, gets that answer and changes nothing.</summary>
    private string Answer(Func<Call, object?> route, Call call, string path)
    {
        // the store keeps those of collections, which are long; and nobody gets another's answer
        string again =
            call.RequestId.Length == 0 || !call.Changes || path == ThornEndpoints.CommandProcessingCollection
                ? ""
                : $"{call.RequestId} {path} {call.Device} {call.PlayerId} {call.Token}";
        // A hit returns the kept text without running the route. Failed answers are kept as well,
        // so a repeated request gets the same failure.
        if (again.Length > 0 && _lastAnswers.TryGetValue(again, out var known))
            return known;
        string answer = Answer(route, call);
        if (again.Length > 0)
        {
            // Room is made before adding, so there are never more than 1000. A hit does not move
            // an entry: the one added first goes first.
            if (_lastAnswers.Count >= MostAnswersKept)
                _lastAnswers.RemoveAt(0);
            _lastAnswers.Add(again, answer);
        }
        return answer;
    }

    /// <summary>
    /// A route that returns a string has written its whole answer, which goes out as it is;
    /// anything else, null included, is wrapped as Data. Exceptions from the route end here as an
    /// answer with Success = false.
    /// </summary>
    private string Answer(Func<Call, object?> route, Call call)
    {
        var time = _options.Clock.GetUtcNow().UtcDateTime;
        try
        {
            object? data = route(call);
            return data as string
                ?? Json.Write(
                    new
                    {
                        Success = true,
                        Time = time,
                        call.RequestId,
                        Data = data,
                    }
                );
        }
        catch (Exception e)
        {
            // Refusals and known failures are expected and not logged. Any other error is logged
            // in full the first time its stack trace appears, and later by its message alone.
            if (e is not (Refusal or BackendFailure))
                Log.Error($"A request failed: {(_knownFailures.Add(e.StackTrace ?? "") ? e : e.Message)}", nameof(BackendServer));
            // The order matters: a refusal keeps its own code, then BackendFailure.Of picks out
            // disk and folder trouble, and the rest shows only a general sentence and the
            // exception's type.
            var error =
                e is Refusal refusal ? new ErrorData(e.Message, e.Message, refusal.Code, null, 0)
                : BackendFailure.Of(e, _options.DataFolder) is { } failure
                    ? new ErrorData(failure.Message, failure.Message, failure.Code, null, 0)
                : new ErrorData("Something went wrong on our side.", e.GetType().Name, BackendErrorCode.Internal, null, 0);
            return Json.Write(
                new
                {
                    Success = false,
                    Time = time,
                    call.RequestId,
                    Error = error,
                }
            );
        }
    }

    public async ValueTask DisposeAsync()
    {
        // The web server goes first, so that no request arrives for a backend that is already
        // disposed.
        await _web.DisposeAsync();
        await _worker.Run(() =>
        {
            _backend.Dispose();
            return 0;
        });
    }

    private sealed class SilentLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
