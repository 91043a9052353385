using System.Diagnostics;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Engine;

/// <summary>The parts of a frame, in the order in which they run.</summary>
public enum Phase
{
    Devices,
    Scenes,
    Continuations,
    Tick,
    Start,
    Update,
    Routines,
    Motion,
    LateUpdate,
    Layout,
    Draw,
    EndOfFrame,
    Destroy,
    Write,
}

/// <summary>A service that belongs to one host: made when first asked for, hooked into the frame by <see cref="Attach"/>.</summary>
public interface IHostPart
{
    void Attach(Host host);
}

/// <summary>
/// One running engine: everything hangs on it, nothing on statics, so several live side by side in one process.
/// <see cref="RunFrame"/> is the whole life of the program: it walks the phases in order. What a phase does beyond
/// the life of components is hooked in by host parts (<see cref="Get{T}"/>, <see cref="On"/>), so the core knows neither
/// interface nor sound nor window.
/// </summary>
public sealed class Host : IDisposable
{
    [ThreadStatic]
    private static Host? _current;

    private Host? _outer;
    private readonly List<Action>[] _hooks = [.. Enum.GetValues<Phase>().Select(_ => new List<Action>())];
    private object?[] _parts = new object?[16];

    public Host(TimeProvider? wall = null, int seed = 1)
    {
        Clock = new Clock(wall ?? TimeProvider.System);
        Random = new Random(seed);
        Log = new LogStream();
        Life = new Life(this);
        Routines = new RoutineRunner(this);
        Continuations = new Continuations(this);
        Root = new SceneObject(this, "Host", new Transform());
        _outer = _current;
        _current = this;
    }

    /// <summary>The host whose frame runs on this thread: what the static faces of the game's services read.</summary>
    public static Host Current => _current ?? throw new InvalidOperationException("No host runs on this thread.");
    public static Host? CurrentOrNone => _current;

    public Clock Clock { get; }
    public Random Random { get; }
    public LogStream Log { get; }
    public Continuations Continuations { get; }
    public RoutineRunner Routines { get; }

    /// <summary>Above everything: scenes and kept objects are its children.</summary>
    public SceneObject Root { get; }
    public bool Ended { get; private set; }
    internal Life Life { get; }

    /// <summary>The part of that type, made and attached at the first call.</summary>
    public T Get<T>()
        where T : class, IHostPart, new()
    {
        int slot = Slot<T>.Index;
        if (slot >= _parts.Length)
            Array.Resize(ref _parts, slot * 2);
        if (_parts[slot] is T part)
            return part;
        var made = new T();
        _parts[slot] = made;
        made.Attach(this);
        return made;
    }

    /// <summary>Puts a part in the place of the one that would be made, for example a scripted pointer.</summary>
    public void Set<T>(T part)
        where T : class, IHostPart, new()
    {
        int slot = Slot<T>.Index;
        if (slot >= _parts.Length)
            Array.Resize(ref _parts, slot * 2);
        _parts[slot] = part;
        part.Attach(this);
    }

    /// <summary>Runs an action in that phase of every frame, after the engine's own work of the phase.</summary>
    public void On(Phase phase, Action work) => _hooks[(int)phase].Add(work);

    public void Off(Phase phase, Action work) => _hooks[(int)phase].Remove(work);

    /// <summary>Creates an object; its tree wakes when <paramref name="build"/> has completed it.</summary>
    public SceneObject Create(string name, SceneObject? parent = null, Action<SceneObject>? build = null) =>
        (parent ?? Root).Add(name, build);

    /// <summary>One frame after <paramref name="realDelta"/> real seconds.</summary>
    public void RunFrame(double realDelta)
    {
        var before = _current;
        var context = SynchronizationContext.Current;
        _current = this;
        SynchronizationContext.SetSynchronizationContext(Continuations);
        try
        {
            Clock.Advance(realDelta);
            var numbers = Get<FrameNumbers>();
            numbers.Begin();
            for (var phase = Phase.Devices; phase <= Phase.Write; phase++)
            {
                long began = Stopwatch.GetTimestamp();
                Run(phase);
                numbers.Note(phase, began);
            }
            numbers.End();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(context);
            _current = before;
        }
    }

    private void Run(Phase phase)
    {
        Clock.Enter(phase);
        switch (phase)
        {
            case Phase.Continuations:
                Continuations.Drain();
                break;
            case Phase.Tick:
                Life.Ticks.Walk();
                break;
            case Phase.Start:
                Life.RunStarts();
                break;
            case Phase.Update:
                Life.Updates.Walk();
                break;
            case Phase.Routines:
                Routines.Run();
                break;
            case Phase.LateUpdate:
                Life.LateUpdates.Walk();
                break;
            case Phase.EndOfFrame:
                Routines.RunEndOfFrame();
                break;
            case Phase.Destroy:
                Life.RunDestructions();
                break;
        }
        var hooks = _hooks[(int)phase];
        for (int i = 0; i < hooks.Count; i++)
        {
            try
            {
                hooks[i]();
            }
            catch (Exception e)
            {
                Log.Exception(e, phase.ToString());
            }
        }
    }

    /// <summary>Destroys everything with its callbacks; the host is not used again.</summary>
    public void Dispose()
    {
        if (Ended)
            return;
        var before = _current;
        _current = this;
        // what came last stands on what came first
        foreach (var child in Root.Children.Reverse().ToArray())
            child.DestroyNow();
        Life.RunDestructions();
        foreach (var part in _parts)
            (part as IDisposable)?.Dispose();
        Ended = true;
        // whoever began after this one runs on, and does not keep it
        for (var later = before; later != null; later = later._outer)
            if (later._outer == this)
                later._outer = _outer;
        _current =
            before is { Ended: false } ? before
            : _outer is { Ended: false } ? _outer
            : null;
    }

    private static int _slots;

    private static class Slot<T>
    {
        public static readonly int Index = Interlocked.Increment(ref _slots) - 1;
    }
}
