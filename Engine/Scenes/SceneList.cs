namespace Quarrymoor.Engine;

/// <summary>
/// Scenes are functions under a name. Loading and unloading is asked for and done in order, one operation a frame, never
/// inside the call: so what a scene leaves behind has ended before the next one is built.
/// </summary>
public sealed class SceneList : IHostPart
{
    private readonly List<(string Name, Action<SceneObject> Build)> _known = [];
    private readonly Dictionary<string, SceneObject> _loaded = [];
    private readonly Queue<SceneOperation> _waiting = new();
    private Host _host = null!;

    public event Action<string>? Loaded,
        Unloaded;

    /// <summary>The last one that was loaded alone, or made active.</summary>
    public string? Active { get; private set; }
    public IEnumerable<string> Names => _known.Select(k => k.Name);

    public void Attach(Host host)
    {
        _host = host;
        host.On(Phase.Scenes, RunNext);
    }

    /// <summary>Names a scene; its number is the order of registration.</summary>
    public void Register(string name, Action<SceneObject> build)
    {
        if (_known.Any(k => k.Name == name))
            throw new ArgumentException($"There are two scenes named {name}.");
        _known.Add((name, build));
    }

    public string NameOf(int number) => _known[number].Name;

    public bool IsLoaded(string name) => _loaded.ContainsKey(name);

    public SceneObject? Root(string name) => _loaded.GetValueOrDefault(name);

    public void Activate(string name)
    {
        if (!IsLoaded(name))
            throw new InvalidOperationException($"The scene {name} is not loaded.");
        Active = name;
    }

    /// <param name="alone">unloads all others first; what was kept stays</param>
    public SceneOperation Load(string name, bool alone = false)
    {
        if (_known.All(k => k.Name != name))
            throw new ArgumentException($"There is no scene named {name}.");
        return Ask(new SceneOperation(name, alone ? SceneOperation.Kind.LoadAlone : SceneOperation.Kind.Load));
    }

    /// <summary>Whoever asked for scenes has gone: what has not begun does not come any more.</summary>
    public void ForgetRequests() => _waiting.Clear();

    public SceneOperation Unload(string name) => Ask(new SceneOperation(name, SceneOperation.Kind.Unload));

    private SceneOperation Ask(SceneOperation operation)
    {
        _waiting.Enqueue(operation);
        return operation;
    }

    private void RunNext()
    {
        if (!_waiting.TryPeek(out var next))
            return;
        if (next.What == SceneOperation.Kind.LoadAlone && _loaded.Count > 0)
        {
            foreach (string name in _loaded.Keys.ToArray())
                Remove(name);
            return; // their last callbacks come at the end of this frame
        }
        _waiting.Dequeue();
        try
        {
            if (next.What == SceneOperation.Kind.Unload)
                Remove(next.Name);
            else
                Build(next);
        }
        finally
        {
            next.Finish();
        }
    }

    private void Build(SceneOperation load)
    {
        if (_loaded.ContainsKey(load.Name))
            Remove(load.Name);
        var scene = _known.First(k => k.Name == load.Name);
        _host.Root.Add(load.Name, root =>
        {
            _loaded[load.Name] = root;
            scene.Build(root);
        });
        if (load.What == SceneOperation.Kind.LoadAlone || Active == null)
            Active = load.Name;
        Loaded?.Invoke(load.Name);
    }

    private void Remove(string name)
    {
        if (!_loaded.Remove(name, out var root))
            return;
        root.Destroy();
        if (Active == name)
            Active = _loaded.Keys.FirstOrDefault();
        Unloaded?.Invoke(name);
    }
}

/// <summary>A scene that is being loaded or unloaded; can be waited for in a routine or awaited.</summary>
public sealed class SceneOperation
{
    internal enum Kind
    {
        Load,
        LoadAlone,
        Unload,
    }

    internal readonly Kind What;
    private readonly TaskCompletionSource _end = new(TaskCreationOptions.RunContinuationsAsynchronously);

    internal SceneOperation(string name, Kind what) => (Name, What) = (name, what);

    public string Name { get; }
    public bool Done => _end.Task.IsCompleted;
    public float Progress => Done ? 1 : 0;
    public Task Task => _end.Task;

    /// <summary>Called inside the frame in which it ends, after the scene has been built or taken down.</summary>
    public event Action? Ended;

    internal void Finish()
    {
        _end.TrySetResult();
        Ended?.Invoke();
    }
}
