namespace Quarrymoor.Engine;

/// <summary>A thing that can be made many times: an address, and a function that builds its tree. Nothing clones live objects.</summary>
public abstract class Template(string address, Type main)
{
    public string Address { get; } = address;

    /// <summary>The type of the component that <see cref="Build"/> returns.</summary>
    public Type Main { get; } = main;

    public abstract Component Build(SceneObject parent);
}

public sealed class Template<T>(string address, Func<SceneObject, T> build) : Template(address, typeof(T))
    where T : Component
{
    /// <summary>A new one below the parent; <paramref name="values"/> are set before its first callback.</summary>
    public T Make(SceneObject parent, Action<T>? values = null)
    {
        T main = null!;
        parent.Add(Address[(Address.LastIndexOf('/') + 1)..], o =>
        {
            main = build(o);
            values?.Invoke(main);
        });
        return main;
    }

    public override Component Build(SceneObject parent) => Make(parent);
}
