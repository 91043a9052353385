using System.Diagnostics;
using System.Numerics;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Engine;

/// <summary>Drives a host with stepped time, without window, sound card or display: for tests and for runs in the background.</summary>
public sealed class HeadlessHost : IDisposable
{
    private const double FrameTime = 1.0 / 60;

    /// <summary>
    /// Work on other threads gets this much real time, however fast the frames are: the machine may be busy, or everything runs for the
    /// first time.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    public HeadlessHost(TimeProvider? wall = null, int seed = 1)
    {
        Host = new Host(wall, seed);
        var input = Host.Get<InputState>();
        (input.Pointer, input.Keyboard) = (Devices, Devices);
        Host.Get<InterfaceInput>();
        Host.Log.Written += entry =>
        {
            if (entry.Kind is LogKind.Error or LogKind.Assert or LogKind.Exception)
                Errors.Add($"{entry.Text}\n{entry.Stack}");
        };
    }

    public Host Host { get; }

    /// <summary>The pointer and keyboard of this run. Taps and keys by name go through the same hit test as those of a person.</summary>
    public ScriptedDevices Devices { get; } = new();

    /// <summary>What was logged as an error: fails the run at its end, unless it expects errors and looks at them itself.</summary>
    public List<string> Errors { get; } = [];
    public bool ExpectsErrors { get; init; }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            Host.RunFrame(FrameTime);
    }

    public void Run(double seconds) => Step((int)Math.Ceiling(seconds / FrameTime - 1e-6));

    /// <summary>
    /// What so many frames take from the heap, in the best of some rounds: what the runtime takes once for itself, or somebody who
    /// stretches, does not count.
    /// </summary>
    public long BytesOf(int frames, int rounds = 3)
    {
        long least = long.MaxValue;
        for (int round = 0; round < rounds; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Step(frames);
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    /// <summary>Steps until it holds; fails when that takes more than so many seconds of game time.</summary>
    public void RunUntil(Func<bool> condition, double seconds = 10)
    {
        long began = Stopwatch.GetTimestamp();
        for (double until = Host.Clock.RealTime + seconds; !condition(); )
        {
            if (Host.Clock.RealTime > until && Stopwatch.GetElapsedTime(began) > Patience)
                throw new TimeoutException($"Not reached within {seconds} s. {string.Join('\n', Errors)}");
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

    // ---- a person's hand

    /// <summary>Taps what has that name or shows that text, once it has been seen. Fails with the name of what lies over it.</summary>
    public void Tap(string name)
    {
        var target = Shown(name);
        var input = Host.Get<InterfaceInput>();
        for (int i = 0; i < 120 && input.IsNotMeant(target, ((RectTransform)target.Transform).Center); i++)
            Step();
        var point = ((RectTransform)target.Transform).Center;
        var top = input.HitsAt(point) is [var first, ..] ? first : null;
        for (var at = top; at != target; at = at.Parent)
            if (at == null && !IsAbove(top, target))
                throw new InvalidOperationException($"{name} cannot be tapped: {top?.Path ?? "nothing"} lies over it.");
            else if (at == null)
                break;
        Tap(point);
    }

    public void Tap(Vector2 point, PointerButton button = PointerButton.Left)
    {
        Devices.Position = point;
        Devices.Hold(button, true);
        Step();
        Devices.Hold(button, false);
        Step();
    }

    public void Drag(Vector2 from, Vector2 to, int frames = 8)
    {
        Devices.Position = from;
        Devices.Hold(PointerButton.Left, true);
        Step();
        for (int i = 1; i <= frames; i++)
        {
            Devices.Position = Vector2.Lerp(from, to, (float)i / frames);
            Step();
        }
        Devices.Hold(PointerButton.Left, false);
        Step();
    }

    public void Type(string text)
    {
        Devices.Typed = text;
        Step();
        Devices.Typed = "";
    }

    public void Press(Key key)
    {
        Devices.Hold(key, true);
        Step();
        Devices.Hold(key, false);
        Step();
    }

    /// <summary>What is shown in the interface under that name, or with that text.</summary>
    public SceneObject Shown(string name)
    {
        foreach (var canvas in Host.Get<Canvases>().All.Reverse())
            if (
                canvas.Object.Descendants().FirstOrDefault(o => o.ActiveInTree && (o.Name == name || o.Get<Label>()?.Text == name)) is
                { } found
            )
                return found;
        throw new InvalidOperationException($"Nothing named \"{name}\" is shown.");
    }

    /// <summary>A label that does not catch is tapped through what carries it.</summary>
    private static bool IsAbove(SceneObject? above, SceneObject below)
    {
        for (var at = below; at != null; at = at.Parent)
            if (at == above)
                return true;
        return false;
    }

    public void Dispose()
    {
        Host.Dispose();
        if (!ExpectsErrors && Errors.Count > 0)
            throw new InvalidOperationException("Logged errors:\n" + string.Join("\n", Errors));
    }
}
