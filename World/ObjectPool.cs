using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World;

/// <summary>Hears when it is taken out of the pool again, and when it goes back.</summary>
public interface IPoolable
{
    void OnRetrieveFromPool();
    void OnReturnToPool();
}

/// <summary>Things that come and go often are put aside and used again. Whoever builds them is what they are known by.</summary>
public sealed class ObjectPool : IHostPart
{
    private readonly Dictionary<Delegate, Stack<Component>> _componentPool = [];
    private Host _host = null!;
    private SceneObject? _poolParent;

    public void Attach(Host host) => _host = host;

    /// <summary>One that lies idle, else a new one.</summary>
    public T RetrieveInstanceFromPool<T>(SceneObject parent, Func<SceneObject, T> template)
        where T : Component
    {
        var idle = Idle(template);
        while (idle.TryPop(out var instance))
        {
            if (!instance.Alive())
                continue; // it went with a scene
            (instance as IPoolable)?.OnRetrieveFromPool();
            instance.Object.SetParent(parent);
            instance.Transform.LocalScale = Vector3.One;
            return (T)instance;
        }
        return template(parent);
    }

    public void ReturnInstanceToPool<T>(T? instance, Func<SceneObject, T> template)
        where T : Component
    {
        if (!instance.Alive() || Idle(template).Contains(instance))
            return;
        (instance as IPoolable)?.OnReturnToPool();
        instance.Object.SetParent(_poolParent);
        Idle(template).Push(instance);
    }

    public void ReturnInstancesToPool<T>(IEnumerable<T?> instances, Func<SceneObject, T> template)
        where T : Component
    {
        foreach (var instance in instances)
            ReturnInstanceToPool(instance, template);
    }

    /// <summary>All that is seen of them there and below.</summary>
    public void ReturnChildrenInstancesToPool<T>(SceneObject parent, Func<SceneObject, T> template)
        where T : Component => ReturnInstancesToPool(parent.AllBelow<T>(), template);

    private Stack<Component> Idle(Delegate template)
    {
        if (!_poolParent.Alive())
        {
            _poolParent = _host.Root.Add("PoolParent");
            _poolParent.Active = false;
        }
        return _componentPool.TryGetValue(template, out var idle) ? idle : _componentPool[template] = [];
    }
}
