namespace Quarrymoor.Server;

/// <summary>
/// The clock of the machine, but when that is set back, this one goes on from where it was: every answer and every timer relies on it.
/// Once the machine's is right again, so is this one.
/// </summary>
internal sealed class SteadyClock(TimeProvider machine) : TimeProvider
{
    /// <summary>More than that at once has not passed: somebody has set the clock, or the machine has slept.</summary>
    private static readonly TimeSpan Leap = TimeSpan.FromMinutes(1);

    /// <summary>Below zero while leaps are not believed.</summary>
    private TimeSpan _ahead;
    private bool _believes = true;
    private DateTimeOffset _shown;
    private DateTimeOffset _last;
    private long _lastTick = machine.GetTimestamp();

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

    public override DateTimeOffset GetUtcNow()
    {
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
