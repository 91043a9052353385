using Quarrymoor.Engine;

namespace Quarrymoor.Scenes.Evening;

/// <summary>The backend's clock goes with the game's: a minute of play is a minute there, too, however fast the machine is.</summary>
internal sealed class EveningClock : TimeProvider
{
    private long _now;

    public EveningClock(DateTime begins) => _now = begins.Ticks;

    /// <summary>Each game that begins has a clock of its own.</summary>
    public void Follow(Host host)
    {
        double last = host.Clock.RealTime;
        host.On(Phase.Start, () =>
        {
            Interlocked.Add(ref _now, TimeSpan.FromSeconds(host.Clock.RealTime - last).Ticks);
            last = host.Clock.RealTime;
        });
    }

    public override DateTimeOffset GetUtcNow() => new(Interlocked.Read(ref _now), TimeSpan.Zero);

    /// <summary>Nobody plays until the next evening.</summary>
    public void Sleep() => Interlocked.Exchange(ref _now, GetUtcNow().Date.AddDays(1).AddHours(18).Ticks);
}
