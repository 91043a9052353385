namespace Quarrymoor.Model.Framework;

public enum LogLevel
{
    None,
    Fatal,
    Error,
    Warning,
    Debug,
}

/// <summary>
/// Base of what ships log lines elsewhere. It is told every line, on whatever thread logged it, lets through what its level
/// allows, and splits "[Tag] text". A line that begins with "nolog" never leaves.
/// </summary>
public abstract class Writer(LogLevel logLevel)
{
    public LogLevel LogLevel { get; set; } = logLevel;

    public void OnLogMessageReceived(string condition, string stacktrace, LogType type)
    {
        if (LogLevel == LogLevel.None || Rank(type) > (int)LogLevel)
            return;
        if (condition.Length == 0 || condition.StartsWith("nolog", StringComparison.Ordinal))
            return;
        var (tag, text) = Split(condition);
        WriteLogMessage(tag, text, stacktrace, type);
    }

    protected abstract void WriteLogMessage(string tag, string description, string stacktrace, LogType type);

    private static int Rank(LogType type) =>
        type switch
        {
            LogType.Exception => 0,
            LogType.Assert => 1,
            LogType.Error => 2,
            LogType.Warning => 3,
            _ => 4,
        };

    private static (string Tag, string Text) Split(string message)
    {
        int end = message.IndexOf("] ", StringComparison.Ordinal);
        return message[0] == '[' && end > 1 && end + 2 < message.Length ? (message[1..end], message[(end + 2)..]) : ("", message);
    }
}
