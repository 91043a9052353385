namespace Quarrymoor.Model.Framework;

/// <summary>The kinds of log lines, numbered as the engine's log stream reports them.</summary>
public enum LogType
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

/// <summary>Where log lines go: the log stream of a running engine, or a server's own.</summary>
public interface ILogSink
{
    void Write(LogType type, string text);
}

/// <summary>
/// The front end through which all game code logs. Client and server share one process, so the lines go to the sink of the
/// current flow: each side sets its own, and everything it starts inherits it.
/// </summary>
public static class Log
{
    private static readonly AsyncLocal<ILogSink?> Sink = new();

    /// <summary>Whether anybody reads: saves building a text that goes nowhere.</summary>
    public static bool Writes => Sink.Value != null;

    /// <summary>Sets where the current thread or task writes its log lines.</summary>
    public static void Use(ILogSink? sink) => Sink.Value = sink;

    public static void Debug(object message) => Write(LogType.Log, message);

    public static void Debug(object message, object tag) => Write(LogType.Log, message, tag);

    public static void Warning(object message) => Write(LogType.Warning, message);

    public static void Warning(object message, object tag) => Write(LogType.Warning, message, tag);

    public static void Error(object message) => Write(LogType.Error, message);

    public static void Error(object message, object tag) => Write(LogType.Error, message, tag);

    public static string FormatMessage(object message, object tag) => $"[{tag}] {message}";

    private static void Write(LogType type, object message) => Sink.Value?.Write(type, message.ToString() ?? "");

    private static void Write(LogType type, object message, object tag) => Sink.Value?.Write(type, FormatMessage(message, tag));
}
