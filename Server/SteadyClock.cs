namespace Quarrymoor.Server;

/// <summary>
/// The clock of the machine, but when that is set back, this one goes on from where it was: every answer and every timer relies on it.
/// Once the machine's is right again, so is this one. Where the machine says how long it has been running, that can be held on to: then
/// it does not matter any more what its clock is set to.
/// </summary>
internal sealed class SteadyClock(TimeProvider machine) : TimeProvider
{
    /// <summary>A machine whose battery is empty begins in a year in which there was no such game.</summary>
    public const int FirstYear = 2026;

    /// <summary>More than that at once has not passed: somebody has set the clock, or the machine has slept.</summary>
    public static readonly TimeSpan Leap = TimeSpan.FromMinutes(1);

    /// <summary>Below zero while leaps are not believed.</summary>
    private TimeSpan _ahead;
    private bool _believes = true;
    private DateTimeOffset _shown;
    private DateTimeOffset _last;
    private long _lastTick = machine.GetTimestamp();

    private DateTimeOffset? _began;

    /// <summary>Empty where the machine does not say how long it has been running.</summary>
    public string Run => (machine as MachineClock)?.Run ?? "";

    private TimeSpan Age => machine.GetElapsedTime(0);

    public override long TimestampFrequency => machine.TimestampFrequency;

    public override long GetTimestamp() => machine.GetTimestamp();

    /// <summary>
    /// Whoever has gained a day by setting the clock gains nothing more by doing so while the game runs. Each start believes the machine.
    /// </summary>
    public void Believe(bool leaps)
    {
        _believes = leaps;
        if (leaps && _ahead < TimeSpan.Zero)
            _ahead = TimeSpan.Zero;
    }

    /// <summary>When the machine was started, by its clock of now.</summary>
    public DateTime Began => (GetUtcNow() - Age).UtcDateTime;

    /// <summary>From here on only time that really passes counts, until the machine is started anew.</summary>
    /// <param name="began">what <see cref="Began"/> was in the same run of the machine</param>
    public void Hold(DateTime began) => _began = began;

    /// <summary>
    /// Until somebody has told such a machine the time, the game goes on from when its player was last here: nothing is set back, and nothing
    /// comes anew when the clock is right.
    /// </summary>
    /// <param name="ahead">what this has returned the last time</param>
    /// <returns>how much the machine's clock lacks</returns>
    public TimeSpan GoOnFrom(DateTime lastSeen, TimeSpan ahead)
    {
        var now = machine.GetUtcNow().UtcDateTime;
        if (now.Year >= FirstYear)
            return default;
        GetUtcNow(); // what is added below is no leap
        if (now + ahead < lastSeen)
            ahead = lastSeen - now;
        if (_ahead < ahead)
            _ahead = ahead;
        return ahead;
    }

    public override DateTimeOffset GetUtcNow()
    {
        if (_began is { } began)
            return began + Age;
        var (shown, tick) = (machine.GetUtcNow(), machine.GetTimestamp());
        var leap = shown - _shown - machine.GetElapsedTime(_lastTick, tick);
        (_shown, _lastTick) = (shown, tick);
        if (leap > Leap)
            _ahead = !_believes || leap < _ahead ? _ahead - leap : TimeSpan.Zero;
        if (shown + _ahead < _last)
            _ahead = _last - shown;
        return _last = shown + _ahead;
    }
}
