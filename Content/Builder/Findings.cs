using System.Collections.Concurrent;

namespace Quarrymoor.Content.Builder;

/// <summary>Something wrong in the content, with the place where to mend it.</summary>
public readonly record struct Finding(string File, int Line, string Text, bool IsWarning = false)
{
    public override string ToString() => $"{File}:{Line}: {(IsWarning ? "warning: " : "")}{Text}";
}

/// <summary>All findings of a run: the check goes on after each, so that everything is mended at once.</summary>
public sealed class Findings
{
    private readonly List<Finding> _all = [];
    private readonly ConcurrentQueue<string> _notes = new();

    public IEnumerable<Finding> All => _all.Distinct().OrderBy(f => f.File, StringComparer.Ordinal).ThenBy(f => f.Line);

    /// <summary>What is good to know: nothing is wrong with it.</summary>
    public IEnumerable<string> Notes => _notes.Order(StringComparer.Ordinal);
    public bool HasErrors => HasErrorsIn(null);

    /// <param name="file">null: anywhere</param>
    public bool HasErrorsIn(string? file)
    {
        lock (_all)
            return _all.Exists(f => !f.IsWarning && (file == null || f.File == file));
    }

    public void Error(string file, int line, string text)
    {
        lock (_all)
            _all.Add(new(file, line, text));
    }

    public void Warning(string file, int line, string text)
    {
        lock (_all)
            _all.Add(new(file, line, text, IsWarning: true));
    }

    public void Note(string text) => _notes.Enqueue(text);

    /// <summary>Something was written that cannot be, such as a number with too many digits.</summary>
    public static bool IsSlip(Exception e) => e is FormatException or OverflowException;

    /// <summary>Reads one thing. What is wrong with it becomes a finding, and the next thing is read all the same.</summary>
    public void Try(string file, int line, Action read)
    {
        try
        {
            read();
        }
        catch (Exception e) when (IsSlip(e))
        {
            Error(file, (e as UnreadableException)?.Line ?? line, e.Message);
        }
    }
}
