namespace Quarrymoor.Engine;

public enum LogKind
{
    Error,
    Assert,
    Warning,
    Log,
    Exception,
}

public readonly record struct LogEntry(LogKind Kind, string Text, string Stack);

/// <summary>Everything that is logged passes here, on the thread that logged. A listener that logs is not called again for it.</summary>
public sealed class LogStream
{
    [ThreadStatic]
    private static bool _delivering;

    public event Action<LogEntry>? Written;

    public void Write(LogKind kind, string text, string stack = "")
    {
        if (_delivering || Written is not { } listeners)
            return;
        _delivering = true;
        try
        {
            listeners(new(kind, text, stack));
        }
        finally
        {
            _delivering = false;
        }
    }

    public void Error(string text) => Write(LogKind.Error, text, Environment.StackTrace);

    public void Warning(string text) => Write(LogKind.Warning, text);

    public void Info(string text) => Write(LogKind.Log, text);

    /// <param name="place">the path of the object, or the phase, in which it happened</param>
    public void Exception(Exception e, string place) => Write(LogKind.Exception, $"{place}: {e.GetType().Name}: {e.Message}", e.ToString());
}
