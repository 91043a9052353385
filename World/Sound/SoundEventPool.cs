using Quarrymoor.Engine;

namespace Quarrymoor.World.Sound;

/// <summary>The instances of one event: each is either lent or free.</summary>
internal sealed class SoundEventPool(SceneObject home)
{
    private readonly List<SoundEventInstance> _used = [],
        _free = [];

    public SceneObject Home { get; } = home;
    public int CountUsed => _used.Count;
    public int CountFree => _free.Count;
    public int CountAll => _used.Count + _free.Count;

    public string GetCountState() => $"all/avail/taken {CountAll} {CountFree} {CountUsed}";

    public void AddNew(SoundEventInstance instance) => _free.Add(instance);

    public bool IsFree(SoundEventInstance instance) => _free.Contains(instance);

    public SoundEventInstance GetAndUseFree()
    {
        var instance = _free[0];
        _free.RemoveAt(0);
        _used.Add(instance);
        return instance;
    }

    public void Release(SoundEventInstance instance)
    {
        if (!_used.Remove(instance))
            return;
        _free.Add(instance);
        instance.Object.SetParent(Home, keepWorld: false);
        instance.Transform.LocalPosition = default;
    }

    public void KillAll()
    {
        foreach (var instance in _used)
            instance.StopImmediate();
    }

    /// <summary>Forgets those that went with the thing they were heard at, and takes back what has fallen silent by itself.</summary>
    public void Step()
    {
        _free.RemoveAll(static i => !i.Alive());
        _used.RemoveAll(static i => !i.Alive());
        for (int i = _used.Count - 1; i >= 0; i--)
            _used[i].ReturnWhenSilent();
    }
}
