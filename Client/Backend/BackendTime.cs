using Quarrymoor.Engine;

namespace Quarrymoor.Client.Backend;

/// <summary>
/// The backend's clock as the game sees it: its time at the last answer, and what has passed here since. It stands still within a
/// frame and never runs backwards: when the backend is behind our estimate, ours goes on from where it was.
/// </summary>
public sealed class BackendTime(Clock clock) : TimeProvider
{
    private DateTime _timeFromBackend = new(0, DateTimeKind.Utc);
    private double _lastSyncTime;
    private long _lastTime; // read by other threads, too

    /// <summary>By how many seconds our estimate was ahead at the last synchronisation.</summary>
    public double CorrectionDelta { get; private set; }

    public DateTime GetTime()
    {
        var time = _timeFromBackend.AddSeconds(clock.RealTime - _lastSyncTime);
        Volatile.Write(ref _lastTime, time.Ticks);
        return time;
    }

    public override DateTimeOffset GetUtcNow() => GetTime();

    /// <summary>The time that somebody last asked for.</summary>
    public DateTime GetLastTime() => new(Volatile.Read(ref _lastTime), DateTimeKind.Utc);

    public void SyncTime(DateTime time)
    {
        if (time == _timeFromBackend)
            return;
        CorrectionDelta = _timeFromBackend.Ticks == 0 ? 0 : (GetTime() - time).TotalSeconds;
        _timeFromBackend = time;
        _lastSyncTime = clock.RealTime - Math.Max(0, CorrectionDelta);
        Volatile.Write(ref _lastTime, time.Ticks);
    }
}
