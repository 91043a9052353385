namespace Quarrymoor.Engine;

/// <summary>
/// A named thing in the tree: a transform, components, children. Built asleep: nothing below it gets a callback until the
/// function that builds it has returned, so components find their whole tree in OnCreate.
/// </summary>
public sealed class SceneObject
{
    internal const int InterfaceLayer = 5;

    /// <summary>What throws shadows, and is not seen itself.</summary>
    public const int ShadowLayer = 31;

    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _active = true,
        _asleep;
    internal bool Dead,
        Falling;
    internal Motion.Rest? Rest; // while clips move it

    internal SceneObject(Host host, string name, Transform transform)
    {
        Host = host;
        Name = name;
        Transform = transform;
        transform.Object = this;
    }

    public Host Host { get; }
    public string Name { get; set; }
    public Transform Transform { get; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => _children;
    public IReadOnlyList<Component> Components => _components;

    /// <summary>0 to 31; cameras and rays choose by it. New children take it over; 5 is the interface.</summary>
    public int Layer { get; set; }

    /// <summary>Its own switch; <see cref="ActiveInTree"/> also asks those above.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || Dead)
                return;
            if (value)
            {
                _active = true;
                Host.Life.Wake(this);
            }
            else
            {
                bool shown = ActiveInTree;
                _active = false;
                if (shown)
                    Host.Life.Sleep(this);
            }
            Parent?.Transform.OnChildren();
        }
    }

    public bool ActiveInTree
    {
        get
        {
            for (var o = this; o != null; o = o.Parent)
                if (!o._active || o._asleep || o.Dead)
                    return false;
            return true;
        }
    }

    public string Path => Parent == null || Parent == Host.Root ? Name : $"{Parent.Path}/{Name}";

    // ---- making and taking apart

    /// <summary>A new child. With <paramref name="build"/> its tree is completed first and wakes before this returns.</summary>
    public SceneObject Add(string name, Action<SceneObject>? build = null) => Add(name, new Transform(), build);

    /// <summary>The same with a transform of another kind, such as a rectangle.</summary>
    public SceneObject Add(string name, Transform transform, Action<SceneObject>? build = null)
    {
        var child = new SceneObject(Host, name, transform)
        {
            Layer = Layer,
            Parent = this,
            _asleep = build != null,
        };
        _children.Add(child);
        transform.OnAttached();
        if (build == null)
            return child;
        try
        {
            build(child);
        }
        finally
        {
            child._asleep = false;
        }
        Host.Life.Wake(child);
        return child;
    }

    /// <summary>A new component; <paramref name="values"/> are set before its first callback.</summary>
    public T Add<T>(Action<T>? values = null)
        where T : Component, new() => Add(new T(), values);

    public T Add<T>(T component, Action<T>? values = null)
        where T : Component
    {
        if (Dead)
            throw new InvalidOperationException($"{Path} is destroyed.");
        component.Object = this;
        _components.Add(component);
        values?.Invoke(component);
        if (ActiveInTree)
            Host.Life.Wake(component);
        return component;
    }

    /// <summary>Gone for everybody at once; OnDisable and OnDestroy run at the end of the frame.</summary>
    public void Destroy() => Host.Life.Destroy(this);

    public void Destroy(double seconds) => Host.Life.Destroy(this, seconds);

    /// <summary>Does all of it inside the call.</summary>
    public void DestroyNow() => Host.Life.DestroyNow(this);

    /// <summary>It stays, and is empty.</summary>
    public void DestroyChildren()
    {
        foreach (var child in _children.ToArray())
            child.Destroy();
    }

    // ---- place in the tree

    public int Index
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null || Index == value)
                return;
            Parent._children.Remove(this);
            Parent._children.Insert(Math.Clamp(value, 0, Parent._children.Count), this);
            Parent.Transform.OnChildren();
        }
    }

    /// <summary>Another parent (null: the host's root), keeping either the place in the world or the local values.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        parent ??= Host.Root;
        if (Dead || parent.Dead || parent == Parent)
            return;
        for (var o = parent; o != null; o = o.Parent)
            if (o == this)
                throw new InvalidOperationException($"{Path} cannot stand below itself.");
        bool shown = ActiveInTree;
        var (position, rotation, scale) = (Transform.Position, Transform.Rotation, Transform.WorldScale);
        Detach();
        Parent = parent;
        parent._children.Add(this);
        Transform.OnAttached();
        if (keepWorld)
            Transform.SetWorld(position, rotation, scale);
        if (shown && !ActiveInTree)
            Host.Life.Sleep(this);
        else if (!shown)
            Host.Life.Wake(this);
    }

    /// <summary>Survives the loading of other scenes.</summary>
    public void Keep() => SetParent(null);

    internal void Detach()
    {
        if (Parent == null)
            return;
        Parent._children.Remove(this);
        Parent.Transform.OnChildren();
    }

    internal void Forget(Component component) => _components.Remove(component);

    // ---- finding

    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
            if (component is T wanted)
                return wanted;
        return null;
    }

    /// <summary>The first on this object or below, parents before children.</summary>
    public T? GetBelow<T>(bool inactive = false)
        where T : class
    {
        if (!inactive && !_active)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactive) is { } found)
                return found;
        return null;
    }

    public T? GetAbove<T>(bool inactive = true)
        where T : class
    {
        for (var o = this; o != null; o = o.Parent)
            if ((inactive || o.ActiveInTree) && o.Get<T>() is { } found)
                return found;
        return null;
    }

    public void AllBelow<T>(List<T> into, bool inactive = false)
        where T : class
    {
        if (!inactive && !_active)
            return;
        foreach (var component in _components)
            if (component is T wanted)
                into.Add(wanted);
        foreach (var child in _children)
            child.AllBelow(into, inactive);
    }

    public List<T> AllBelow<T>(bool inactive = false)
        where T : class
    {
        var found = new List<T>();
        AllBelow(found, inactive);
        return found;
    }

    public SceneObject? Child(string name)
    {
        foreach (var child in _children)
            if (child.Name == name)
                return child;
        return null;
    }

    /// <summary>Everything below, nearest levels first.</summary>
    public IEnumerable<SceneObject> Descendants()
    {
        var waiting = new Queue<SceneObject>(_children);
        while (waiting.TryDequeue(out var next))
        {
            yield return next;
            foreach (var child in next._children)
                waiting.Enqueue(child);
        }
    }

    /// <summary>The nearest descendant of that name, or null.</summary>
    public SceneObject? Find(string name) => Descendants().FirstOrDefault(o => o.Name == name);

    public override string ToString() => Path;
}
