namespace Quarrymoor.Engine;

/// <summary>Drives a host with stepped time, without window, sound card or display: for tests and for runs in the background.</summary>
public sealed class HeadlessHost : IDisposable
{
    private const double FrameTime = 1.0 / 60;

    public HeadlessHost(TimeProvider? wall = null, int seed = 1)
    {
        Host = new Host(wall, seed);
        Host.Log.Written += entry => { if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception) Errors.Add($"{entry.Text}\n{entry.Stack}"); };
    }

    public Host Host { get; }

    /// <summary>What was logged as an error: fails the run at its end, unless it expects errors and looks at them itself.</summary>
    public List<string> Errors { get; } = [];
    public bool ExpectsErrors { get; init; }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++) Host.RunFrame(FrameTime);
    }

    public void Run(double seconds) => Step((int)Math.Ceiling(seconds / FrameTime - 1e-6));

    /// <summary>Steps until it holds; fails when that takes more than so many seconds of game time.</summary>
    public void RunUntil(Func<bool> condition, double seconds = 10)
    {
        for (double until = Host.Clock.RealTime + seconds; !condition();)
        {
            if (Host.Clock.RealTime > until) throw new TimeoutException($"Not reached within {seconds} s. {string.Join('\n', Errors)}");
            Host.Continuations.Await();
            Step();
        }
    }

    public void RunUntil(Task task, double seconds = 10)
    {
        RunUntil(() => task.IsCompleted, seconds);
        task.GetAwaiter().GetResult();
    }

    public T RunUntil<T>(Task<T> task, double seconds = 10)
    {
        RunUntil((Task)task, seconds);
        return task.GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        Host.Dispose();
        if (!ExpectsErrors && Errors.Count > 0) throw new InvalidOperationException("Logged errors:\n" + string.Join("\n", Errors));
    }
}
