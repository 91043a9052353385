namespace Quarrymoor.Server;

/// <summary>
/// The clock of the machine, but when that is set back, this one goes on from where it was: every answer and every timer relies on it.
/// </summary>
internal sealed class SteadyClock(TimeProvider machine) : TimeProvider
{
    private TimeSpan _ahead;
    private DateTimeOffset _last;

    public override long TimestampFrequency => machine.TimestampFrequency;

    public override long GetTimestamp() => machine.GetTimestamp();

    public override DateTimeOffset GetUtcNow()
    {
        var now = machine.GetUtcNow() + _ahead;
        if (now < _last)
            (now, _ahead) = (_last, _ahead + (_last - now));
        return _last = now;
    }
}
