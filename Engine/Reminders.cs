namespace Quarrymoor.Engine;

/// <summary>One message that the desktop shall show outside the game.</summary>
/// <param name="Clicked">the player came back through it</param>
public sealed record Reminder(int Id, string Title, string Text, DateTime At, TimeSpan? RepeatEvery = null, Action? Clicked = null);

/// <summary>
/// Messages for a later moment, while the program is in the background. Whoever shows them asks each frame for those whose time has come.
/// </summary>
public sealed class Reminders : IHostPart
{
    private readonly List<Reminder> _waiting = [];
    private Host _host = null!;

    /// <summary>Shows one, where the machine can.</summary>
    public Action<Reminder>? Show { get; set; }
    public IReadOnlyList<Reminder> Waiting => _waiting;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Tick, ShowWhatIsDue);
    }

    public void Schedule(Reminder reminder) => _waiting.Add(reminder);

    public void CancelAll() => _waiting.Clear();

    private void ShowWhatIsDue()
    {
        if (_waiting.Count == 0)
            return;
        var now = _host.Clock.Wall.GetLocalNow().DateTime;
        for (int i = _waiting.Count - 1; i >= 0; i--)
        {
            var due = _waiting[i];
            if (due.At > now)
                continue;
            if (due.RepeatEvery is { } later)
                _waiting[i] = due with { At = now + later };
            else
                _waiting.RemoveAt(i);
            Show?.Invoke(due);
        }
    }
}
