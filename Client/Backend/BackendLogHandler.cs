/*
 * Forwards engine log entries to the backend's log sender. The constructor subscribes to the log
 * stream; each entry goes through the base class, which was given the level, and WriteLogMessage
 * adds client, device and player details before passing it to the facade. Dispose ends the
 * subscription.
 */
using System.Runtime.InteropServices;
using System.Text.Json.Serialization;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Backend;

/// <summary>A log line on its way to the backend. No token ever stands in it.</summary>
public sealed record BackendLogData(
    [property: JsonPropertyName("logType")] string LogType,
    [property: JsonPropertyName("tag")] string Tag,
    [property: JsonPropertyName("message")] string Message,
    [property: JsonPropertyName("stack")] string Stack,
    [property: JsonPropertyName("clientStore")] string ClientStore,
    [property: JsonPropertyName("clientVersion")] string ClientVersion,
    [property: JsonPropertyName("clientTime")] string ClientTime,
    [property: JsonPropertyName("deviceId")] string DeviceId,
    [property: JsonPropertyName("deviceInfo")] string DeviceInfo,
    [property: JsonPropertyName("operatingSystem")] string OperatingSystem,
    [property: JsonPropertyName("playerId")] string PlayerId
);

/// <summary>Listens to the engine's log and hands to the backend what its level lets through.</summary>
public sealed class BackendLogHandler : Writer, IDisposable
{
    private const int LongestStack = 4000;
    private readonly LogStream _log;
    private readonly TimeProvider _clock;
    private readonly BackendFacade _backend;
    private readonly string _deviceId;

    public BackendLogHandler(LogLevel logLevel, BackendFacade backend, Host host)
        : base(logLevel)
    {
        _log = host.Log;
        _clock = host.Clock.Wall;
        _backend = backend;
        // Read once, so the lines carry the id that the facade had at construction.
        _deviceId = backend.DeviceId;
        _log.Written += Receive;
    }

    /// <summary>
    /// The cast goes by number, so the values of Kind have to agree with those of LogType.
    /// </summary>
    private void Receive(LogEntry entry) => OnLogMessageReceived(entry.Text, entry.Stack, (LogType)entry.Kind);

    /// <summary>
    /// The time is this device's local time with its offset, not the backend's. The player is
    /// looked up for each line, since login may come later than the first entries.
    /// </summary>
    protected override void WriteLogMessage(string tag, string description, string stacktrace, LogType type) =>
        _backend.SendLogAsync(
            new(
                type.ToString(),
                tag,
                description,
                Shorten(stacktrace),
                _backend.ClientInformation.Store,
                _backend.ClientInformation.Version,
                $"{_clock.GetLocalNow():yyyy-MM-ddTHH:mm:ss.fffzzz}",
                _deviceId,
                $"{RuntimeInformation.OSArchitecture}",
                Environment.OSVersion.VersionString,
                _backend.GetSessionData()?.PlayerId ?? "As-yet-unknown"
            )
        );

    /// <summary>Begins with whoever logged, not with the way through the log.</summary>
    private static string Shorten(string stacktrace)
    {
        // Only leading lines are skipped: of "get_StackTrace", "Log.Debug", "Game.Run",
        // "Log.Flush" the last two remain. The cut to 4000 characters comes afterwards, so skipped
        // lines use up none of it.
        string own = string.Join('\n', stacktrace.Split('\n').SkipWhile(l => l.Contains("StackTrace") || l.Contains("Log.")));
        return own[..Math.Min(own.Length, LongestStack)];
    }

    /// <summary>
    /// Until this runs the log stream holds a reference to the handler and goes on calling it.
    /// </summary>
    public void Dispose() => _log.Written -= Receive;
}
