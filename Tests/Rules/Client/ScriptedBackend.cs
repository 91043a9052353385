/*
 * A small HTTP server on the local machine that gives the client scripted answers. The constructor
 * opens a port, registers default answers for the whole start and then lets Listen run in the
 * background, one request after another. Tests replace entries with Answer or AnswerFile, wrap
 * them with Refuse, and read the recorded requests with BodiesOf. Paths are kept without outer
 * slashes, so the empty path is the root, which lists the endpoints.
 */
using System.Net;
using System.Text;
using Quarrymoor.Engine;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Rules.Client;

/// <summary>Answers as the test has written down, and keeps what it was asked.</summary>
internal sealed class ScriptedBackend : IDisposable
{
    private readonly HttpListener _listener;
    /// <summary>
    /// From path to a function that turns the request body into the answer; it runs anew for each
    /// request.
    /// </summary>
    private readonly Dictionary<string, Func<string, object?>> _answers = [];

    public ScriptedBackend()
    {
        (_listener, Url) = Open(20000 + Environment.ProcessId % 20000);
        string[] names = ["login", "update_device_id", "cloud_auth_token", "definitions", "start_game"];
        Answer(
            "",
            new
            {
                Endpoints = names
                    .Select(n => new { Name = n, Url = $"{Url}/{n}" })
                    .Append(new { Name = "dwh_events", Url = $"{Url}/event/:event_name:" }),
                InitialDataUrls = new[] { new[] { $"{Url}/player" } },
            }
        );
        // Each endpoint first succeeds without data. Login gets its data after this loop, since a
        // later Answer replaces the earlier one.
        foreach (string name in names)
            Answer(name, null);
        Answer(
            "login",
            new
            {
                PlayerId = "p1",
                AuthenticationToken = "access",
                RememberMeToken = "new token",
                DeviceId = "",
                LoginTypes = Array.Empty<string>(),
            }
        );
        Answer("player", Array.Empty<int>());
        Task.Run(Listen).Forget();
    }

    public string Url { get; }
    public List<(string Path, string Body)> Asked { get; } = [];

    public IEnumerable<string> BodiesOf(string path)
    {
        // Listen adds from another thread, so the bodies are copied under the lock and the caller
        // goes through a list that no longer changes.
        lock (Asked)
            return [.. Asked.Where(a => a.Path == path).Select(a => a.Body)];
    }

    public void Answer(string path, object? data) =>
        _answers[path] = _ => new
        {
            Success = true,
            Time = new DateTime(2030, 5, 1, 0, 0, 0, DateTimeKind.Utc),
            Data = data,
        };

    public void AnswerFile(string path, byte[] bytes) => _answers[path] = _ => bytes;

    /// <param name="only">the body must hold that text; others are answered as before</param>
    public void Refuse(string path, long code, string only = "")
    {
        // Wraps the answer present now, so the path must already have one, or the lookup throws.
        // An Answer given afterwards removes the refusal. An empty text is contained in every
        // body, so by default all requests are refused.
        var before = _answers[path];
        _answers[path] = body =>
            body.Contains(only)
                ? new
                {
                    Success = false,
                    RequestId = "0123456789",
                    Error = new
                    {
                        Message = "Sorry.",
                        ErrorMessage = "why",
                        Code = code,
                    },
                }
                : before(body);
    }

    /// <summary>The first port from there on that is free.</summary>
    private static (HttpListener, string) Open(int port)
    {
        var listener = new HttpListener { Prefixes = { $"http://127.0.0.1:{port}/" } };
        try
        {
            listener.Start();
        }
        catch (HttpListenerException)
        {
            // A taken port makes Start throw; the next number is then tried with a new listener.
            return Open(port + 1);
        }
        return (listener, $"http://127.0.0.1:{port}");
    }

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext call;
            try
            {
                // Close makes this pending wait throw, which is how the loop normally ends.
                call = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            string path = call.Request.Url!.AbsolutePath.Trim('/'),
                body = await new StreamReader(call.Request.InputStream).ReadToEndAsync();
            // Recorded before the answer goes out, so a client that has its answer finds its
            // request in the list.
            lock (Asked)
                Asked.Add((path, body));
            if (_answers.TryGetValue(path, out var answer))
                await call.Response.OutputStream.WriteAsync(
                    answer(body) is var data && data is byte[] file ? file : Encoding.UTF8.GetBytes(Json.Write(data))
                );
            else
                call.Response.StatusCode = 404;
            call.Response.Close();
        }
    }

    public void Dispose() => _listener.Close();
}
