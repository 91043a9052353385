using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Engine.Motion;

/// <summary>What a run of a graph was given: a target and values by name. It travels with the run.</summary>
public sealed class GraphData(Transform? target = null)
{
    private readonly Dictionary<string, object> _values = [];

    public Transform? Target { get; } = target;
    public object? this[string name] { get => _values.GetValueOrDefault(name); set => _values[name] = value!; }
    public T Get<T>(string name, T otherwise) => _values.TryGetValue(name, out var value) && value is T t ? t : otherwise;
}

/// <summary>One branch on its way: what its steps speak to.</summary>
public sealed class GraphRun(GraphController controller, GraphData data)
{
    internal readonly List<(string Output, Action Done)> Waiting = [];

    public GraphController Controller { get; } = controller;
    public GraphData Data { get; } = data;
    public Host Host => Controller.Host;
    public SceneObject Object => Controller.Object;

    /// <summary>An output comes in the next frame at the earliest.</summary>
    public void Raise(string output) => Controller.Raise(output, this);

    /// <summary>A variable of the graph, or what the run was given under that name.</summary>
    public T Get<T>(string name, T otherwise) => Data.Get(name, Controller.Variable(name, otherwise));

    /// <summary>Waits for a tween; a killed one counts as ended.</summary>
    public static Wait For(Tween tween) => Wait.Until(() => tween.Ended);
}

/// <summary>An animation of the interface: short timelines in C#, each under the name of the input or event that begins it.</summary>
public sealed class Graph(string address)
{
    internal readonly Dictionary<string, Func<GraphRun, IEnumerator<Wait>>> Branches = [];
    internal readonly HashSet<string> Variables = [];

    public string Address { get; } = address;

    public Graph On(string input, Func<GraphRun, IEnumerator<Wait>> steps) { Branches[input] = steps; return this; }
    public Graph Uses(params ReadOnlySpan<string> variables) { foreach (string name in variables) Variables.Add(name); return this; }
}

/// <summary>
/// Runs the branches of a graph for an object. Who waits names the output in the call: with no graph or no such branch it is
/// raised one frame later, so nothing waits for ever. Closing a popup does not stop a graph, deactivating its object does.
/// </summary>
public sealed class GraphController : Component
{
    private readonly Dictionary<string, Action<GraphData>> _listeners = [];
    private readonly Dictionary<string, object> _variables = [];
    private readonly List<Routine> _running = [];
    private readonly List<(string Output, GraphRun Run, int Frame)> _raised = [];

    /// <summary>Where the graph is found in the catalogue.</summary>
    public string Address { get; set; } = "";
    public Graph? Graph { get; set; }

    protected override void OnCreate() => Graph ??= Address == "" ? null : Host.Get<Assets>().Find<Graph>(Address);

    /// <summary>Starts the branch of an input; several may run at once, the same one again too.</summary>
    public void Run(string input, GraphData? data = null, params ReadOnlySpan<string> waitsFor) => Begin(input, new GraphRun(this, data ?? new GraphData()), waitsFor, mustExist: true);

    /// <summary>The same for branches that begin with an event; unknown ones are ignored.</summary>
    public void Send(string name, GraphData? data = null)
    {
        if (Graph?.Branches.ContainsKey(name) == true) Begin(name, new GraphRun(this, data ?? new GraphData()), [], mustExist: false);
    }

    /// <summary>The callback belongs to this run alone; without an output it never comes.</summary>
    public void Play(GraphData? data, string input, string output, Action done)
    {
        var run = new GraphRun(this, data ?? new GraphData());
        run.Waiting.Add((output, done));
        Begin(input, run, [output], mustExist: true);
    }

    /// <summary>Ends all branches and raises nothing; harmless when nothing runs.</summary>
    public void Stop()
    {
        foreach (var routine in _running) routine.End();
        _running.Clear();
        _raised.Clear();
    }

    /// <summary>Replaces the earlier listener of that name: reused popups would else hear twice.</summary>
    public void On(string output, Action<GraphData> listener) => _listeners[output] = listener;
    public void Off(string output) => _listeners.Remove(output);

    /// <summary>Also while it runs; an unknown variable is logged.</summary>
    public void Set(string variable, object value)
    {
        if (Graph != null && !Graph.Variables.Contains(variable)) Host.Log.Warning($"The graph {Graph.Address} has no variable {variable}.");
        _variables[variable] = value;
    }

    internal T Variable<T>(string name, T otherwise) => _variables.TryGetValue(name, out var value) && value is T t ? t : otherwise;

    private void Begin(string input, GraphRun run, ReadOnlySpan<string> waitsFor, bool mustExist)
    {
        if (Graph?.Branches.TryGetValue(input, out var branch) == true)
        {
            _running.RemoveAll(static r => r.Ended);
            var routine = Start(branch(run));
            if (!routine.Ended) _running.Add(routine);
            return;
        }
        string address = Graph?.Address ?? Address;
        if (mustExist) Host.Get<Assets>().Miss("Animation", $"{(address == "" ? Object.Name : address)}/{input}");
        foreach (string output in waitsFor) Raise(output, run);
    }

    internal void Raise(string output, GraphRun run)
    {
        _raised.Add((output, run, Host.Clock.Frame));
        Host.Get<GraphHub>().Ask(this);
    }

    /// <summary>Hands on what was raised before this frame.</summary>
    internal bool Deliver()
    {
        for (int i = 0; i < _raised.Count; i++)
        {
            var (output, run, frame) = _raised[i];
            if (frame >= Host.Clock.Frame) continue;
            _raised.RemoveAt(i--);
            for (int w = run.Waiting.Count - 1; w >= 0; w--)
            {
                if (run.Waiting[w].Output != output) continue;
                var done = run.Waiting[w].Done;
                run.Waiting.RemoveAt(w);
                done();
            }
            if (_listeners.TryGetValue(output, out var listener)) listener(run.Data);
        }
        return _raised.Count > 0;
    }
}

/// <summary>Events of all graphs of a host, and the delivery of their outputs.</summary>
public sealed class GraphHub : IHostPart
{
    private readonly List<GraphController> _waiting = [];
    private Host _host = null!;

    public event Action<string, GraphData?>? Heard;

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Motion, Run);
    }

    public void Raise(string name, GraphData? data = null) => Heard?.Invoke(name, data);
    internal void Ask(GraphController controller) { if (!_waiting.Contains(controller)) _waiting.Add(controller); }

    private void Run()
    {
        int count = _waiting.Count;
        for (int i = 0; i < count; i++)
        {
            var controller = _waiting[i];
            bool more = false;
            try { more = controller.Alive() && controller.Deliver(); }
            catch (Exception e) { _host.Log.Exception(e, controller.ToString()); }
            if (more) _waiting.Add(controller);
        }
        _waiting.RemoveRange(0, count);
    }
}
