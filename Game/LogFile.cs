using System.Text.RegularExpressions;
using Quarrymoor.Engine;

namespace Quarrymoor.Game;

/// <summary>
/// What was logged, in "game.log" beside the saved game; "game.log.old" is the file before it. Errors are also said in the terminal, all
/// else isn't: whoever plays has other things to look at. A second window leaves the file to the first, and has its own when that is closed.
/// </summary>
public sealed partial class LogFile : IDisposable
{
    private const long Longest = 5_000_000;
    private readonly string _path;
    private readonly Lock _writing = new();
    private StreamWriter? _writer;
    private bool _isOver;

    public LogFile(LogStream log, DataFolder folder)
    {
        _path = folder.File("game.log");
        Begin();
        log.Written += Write;
    }

    private void Write(LogEntry entry)
    {
        string text = Tags().Replace(entry.Text, "");
        if (entry.Kind is not (LogKind.Log or LogKind.Warning))
            Console.Error.WriteLine($"{entry.Kind}: {text}");
        if (entry.Kind == LogKind.Log)
            return;
        lock (_writing)
        {
            try
            {
                if (_writer == null ? !_isOver : _writer.BaseStream.Length > Longest)
                    Begin();
                _writer?.WriteLine($"{TimeProvider.System.GetLocalNow():yyyy-MM-dd HH:mm:ss} {entry.Kind}: {text}");
            }
            catch (IOException)
            {
                (_writer, _isOver) = (null, true); // the disk is full, or has gone: the game plays on
            }
        }
    }

    private void Begin()
    {
        _writer?.Dispose();
        _writer = null;
        try
        {
            if (File.Exists(_path))
            {
                File.Open(_path, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose(); // fails where a game writes there
                File.Move(_path, _path + ".old", overwrite: true);
            }
            _writer = new StreamWriter(_path) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // a folder that nobody may write to is told in the window
        }
    }

    /// <summary>Meant for others: that a line stays on this machine, and colours for the tools of developers.</summary>
    [GeneratedRegex("^nolog |</?color[^>]*>")]
    private static partial Regex Tags();

    public void Dispose()
    {
        lock (_writing)
        {
            _writer?.Dispose();
            (_writer, _isOver) = (null, true);
        }
    }
}
