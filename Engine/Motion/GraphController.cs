namespace Quarrymoor.Engine.Motion;

/// <summary>
/// Runs the branches of a graph for an object. Who waits names the output in the call: with no graph or no such branch it is
/// raised one frame later, so nothing waits for ever. Closing a popup does not stop a graph, deactivating its object does.
/// </summary>
public sealed class GraphController : Component
{
    private readonly Dictionary<string, Action<GraphData>> _listeners = [];
    private readonly Dictionary<string, object> _variables = [];
    private readonly List<(string Output, GraphRun Run, int Frame)> _raised = [];

    /// <summary>Where the graph is found in the catalogue.</summary>
    public string Address { get; set; } = "";
    public Graph? Graph
    {
        get => field ??= Address == "" ? null : Host.Get<Assets>().Find<Graph>(Address);
        set;
    }

    private string Name => Graph?.Address ?? (Address == "" ? Object.Name : Address);

    /// <summary>Starts the branch of an input; several may run at once, the same one again too.</summary>
    public void Run(string input, GraphData? data = null, params ReadOnlySpan<string> waitsFor) =>
        Begin(input, new GraphRun(this, data ?? new(), waitsFor));

    /// <summary>The same for branches that begin with an event; unknown ones are ignored.</summary>
    public void Send(string name, GraphData? data = null)
    {
        if (Graph?.Branches.ContainsKey(name) == true)
            Begin(name, new GraphRun(this, data ?? new(), []));
    }

    /// <summary>The callback belongs to this run alone; without an output it never comes.</summary>
    public void Play(GraphData? data, string input, string? output, Action done) =>
        Begin(
            input,
            string.IsNullOrEmpty(output) ? new GraphRun(this, data ?? new(), []) : new GraphRun(this, data ?? new(), [output], output, done)
        );

    /// <summary>Ends all branches and raises nothing; harmless when nothing runs.</summary>
    public void Stop()
    {
        EndRoutines();
        _raised.Clear();
    }

    /// <summary>Replaces the earlier listener of that name: reused popups would else hear twice.</summary>
    public void On(string output, Action<GraphData> listener) => _listeners[output] = listener;

    public void Off(string output) => _listeners.Remove(output);

    /// <summary>Also while it runs; an unknown variable is logged.</summary>
    public void Set(string variable, object value)
    {
        if (Graph != null && !Graph.Variables.Contains(variable))
            Host.Log.Warning($"The graph {Name} has no variable {variable}.");
        _variables[variable] = value;
    }

    internal T Variable<T>(string name, T otherwise) => _variables.TryGetValue(name, out var value) && value is T t ? t : otherwise;

    protected override void OnDisable()
    {
        if (!Object.ActiveInTree)
            _raised.Clear(); // its routines have ended already
    }

    private void Begin(string input, GraphRun run)
    {
        if (Graph?.Branches.TryGetValue(input, out var branch) != true)
            Host.Get<Assets>().Miss("Animation", $"{Name}/{input}");
        else if (Object.ActiveInTree)
        {
            Start(run.Play(branch!));
            return;
        }
        run.Answer();
    }

    internal void Raise(string output, GraphRun run)
    {
        _raised.Add((output, run, Host.Clock.Frame));
        Host.Get<GraphHub>().Ask(this);
    }

    /// <summary>Hands on what was raised before this frame; says whether something is left.</summary>
    internal bool Deliver()
    {
        while (_raised.Count > 0 && _raised[0].Frame < Host.Clock.Frame)
        {
            var (output, run, _) = _raised[0];
            _raised.RemoveAt(0);
            Tell(() => run.Hear(output));
            if (_listeners.TryGetValue(output, out var listener))
                Tell(() => listener(run.Data));
        }
        return _raised.Count > 0;
    }

    private void Tell(Action listener)
    {
        try
        {
            listener();
        }
        catch (Exception e)
        {
            Host.Log.Exception(e, ToString());
        }
    }
}

/// <summary>Events of all graphs of a host, and the delivery of their outputs.</summary>
public sealed class GraphHub : IHostPart
{
    private readonly List<GraphController> _waiting = [];

    public event Action<string, GraphData?>? Heard;

    public void Attach(Host host) => host.On(Phase.Motion, Run);

    public void Raise(string name, GraphData? data = null) => Heard?.Invoke(name, data);

    internal void Ask(GraphController controller)
    {
        if (!_waiting.Contains(controller))
            _waiting.Add(controller);
    }

    private void Run()
    {
        for (int i = 0; i < _waiting.Count; )
            if (_waiting[i].Alive() && _waiting[i].Deliver())
                i++;
            else
                _waiting.RemoveAt(i);
    }
}
