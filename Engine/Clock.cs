using System.Diagnostics;

namespace Quarrymoor.Engine;

/// <summary>All time of one host. Game time advances by the clamped delta; the wall clock is handed in, so tests can step it.</summary>
public sealed class Clock(TimeProvider wall)
{
    /// <summary>A hitch longer than this slows the game down instead of making it jump.</summary>
    public const float LongestDelta = 1f / 15;

    private readonly long[] _begins = new long[Enum.GetValues<Phase>().Length + 1];

    public TimeProvider Wall { get; } = wall;
    public float Delta { get; private set; } = 1f / 60;
    public double Time { get; private set; }
    public double RealDelta { get; private set; } = 1.0 / 60;
    public double RealTime { get; private set; }
    public float SmoothDelta { get; private set; } = 1f / 60;
    public int Frame { get; private set; }
    public Phase Phase { get; private set; }

    /// <summary>How much of a step meant for one frame at 60 frames a second belongs to the present delta.</summary>
    public float Share(float perFrame) => 1 - MathF.Pow(1 - perFrame, Delta * 60);

    /// <summary>Milliseconds that a phase took in the last frame.</summary>
    public double Cost(Phase phase) => Stopwatch.GetElapsedTime(_begins[(int)phase], _begins[(int)phase + 1]).TotalMilliseconds;

    internal void Advance(double realDelta)
    {
        RealDelta = Math.Max(0, realDelta);
        RealTime += RealDelta;
        Delta = (float)Math.Min(RealDelta, LongestDelta);
        Time += Delta;
        SmoothDelta += (Delta - SmoothDelta) * .2f;
        Frame++;
    }

    internal void Enter(Phase phase)
    {
        Phase = phase;
        _begins[(int)phase] = Stopwatch.GetTimestamp();
        if (phase == Phase.Write)
            _begins[^1] = _begins[(int)phase];
    }
}
