using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Engine.Motion;

/// <summary>What a run of a graph was given: a target and values by name. It travels with the run.</summary>
public sealed class GraphData(Transform? target = null)
{
    private readonly Dictionary<string, object> _values = [];

    public Transform? Target { get; } = target;
    public object? this[string name]
    {
        get => _values.GetValueOrDefault(name);
        set => _values[name] = value!;
    }

    public T Get<T>(string name, T otherwise) => _values.TryGetValue(name, out var value) && value is T t ? t : otherwise;

    public static implicit operator GraphData(Transform? target) => new(target);
}

/// <summary>An animation of the interface: short timelines in C#, each under the name of the input or event that begins it.</summary>
public sealed class Graph(string address)
{
    internal readonly Dictionary<string, Func<GraphRun, IEnumerator<Wait>>> Branches = [];
    internal readonly HashSet<string> Variables = [];

    public string Address { get; } = address;

    public Graph On(string input, Func<GraphRun, IEnumerator<Wait>> steps)
    {
        Branches[input] = steps;
        return this;
    }

    public Graph Uses(params ReadOnlySpan<string> variables)
    {
        foreach (string name in variables)
            Variables.Add(name);
        return this;
    }
}

/// <summary>One branch on its way: what its steps speak to.</summary>
public sealed class GraphRun
{
    private readonly List<Tween> _tweens = [];
    private readonly List<string> _owed;
    private readonly Action? _done;
    private readonly string? _output;
    private bool _answered;

    internal GraphRun(GraphController controller, GraphData data, ReadOnlySpan<string> waitsFor, string? output = null, Action? done = null)
    {
        Controller = controller;
        Data = data;
        _owed = [.. waitsFor];
        _output = output;
        _done = done;
    }

    public GraphController Controller { get; }
    public GraphData Data { get; }
    public Host Host => Controller.Host;
    public SceneObject Object => Controller.Object;

    /// <summary>An output comes in the next frame at the earliest.</summary>
    public void Raise(string output)
    {
        _owed.Remove(output);
        Controller.Raise(output, this);
    }

    /// <summary>What the run was given under that name, or else a variable of the graph.</summary>
    public T Get<T>(string name, T otherwise) => Data.Get(name, Controller.Variable(name, otherwise));

    /// <summary>Waits for a tween. A killed one counts as ended, and it is killed when the run is stopped.</summary>
    public Wait For(Tween tween)
    {
        _tweens.Add(tween);
        return Wait.Until(() => tween.Ended);
    }

    /// <summary>Starts steps that go on beside this branch: wait for what it returns, or don't.</summary>
    public Routine Beside(IEnumerator<Wait> steps) => Controller.Start(steps);

    /// <summary>Plays the branch to its end. Whoever waits gets an answer even when it failed, but not when it was stopped.</summary>
    internal IEnumerator<Wait> Play(Func<GraphRun, IEnumerator<Wait>> branch)
    {
        bool over = false;
        var steps = branch(this);
        try
        {
            while (true)
            {
                try
                {
                    if (!steps.MoveNext())
                        break;
                }
                catch (Exception e)
                {
                    Host.Log.Exception(e, Controller.ToString());
                    break;
                }
                yield return steps.Current;
            }
            over = true;
            Answer();
        }
        finally
        {
            steps.Dispose();
            if (!over)
                foreach (var tween in _tweens)
                    tween.Kill();
        }
    }

    /// <summary>Raises the outputs that somebody waits for and that the branch has not raised itself.</summary>
    internal void Answer()
    {
        while (_owed.Count > 0)
            Raise(_owed[0]);
    }

    internal void Hear(string output)
    {
        if (output != _output || _answered)
            return;
        _answered = true;
        _done!();
    }
}
