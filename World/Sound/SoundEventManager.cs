using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Sound;

/// <summary>
/// Lends instances of sound events, as many of each as it allows at a time, and takes them back. One for the whole host: what
/// it lends may sound on while scenes change.
/// </summary>
public sealed class SoundEventManager : IHostPart
{
    private readonly Dictionary<SoundEvent, SoundEventPool> _pools = new(ReferenceEqualityComparer.Instance);
    private readonly List<SoundEventPool> _inOrder = [];
    private readonly Dictionary<SoundEvent, SoundEventEmitter> _steps = new(ReferenceEqualityComparer.Instance);
    private SceneObject _object = null!;

    public SoundLog Log { get; private set; } = null!;

    /// <summary>Holds the sounds that belong to no thing, or to one that may disappear before they end.</summary>
    internal SceneObject DetachedPlayingPool { get; private set; } = null!;

    public void Attach(Host host)
    {
        Log = new(host.Log);
        _object = host.Create("SoundEventManager");
        DetachedPlayingPool = _object.Add("DetachedPlayingInstances");
        host.On(Phase.Update, () =>
        {
            for (int i = 0; i < _inOrder.Count; i++)
                _inOrder[i].Step();
        });
    }

    // ---- lending

    /// <summary>Null when all of them sound, or when the host ends.</summary>
    public SoundEventInstance? GetFromPool(SoundEvent soundEvent)
    {
        if (!_object.Alive())
            return null;
        var pool = _pools.GetValueOrDefault(soundEvent);
        if (pool is not { CountFree: > 0 })
            pool = LoadToPool(soundEvent); // some went with the things they were heard at
        if (pool.CountFree == 0)
        {
            Log.Write(
                $"Ran out of instances for event {soundEvent.Name}! If this is not intended, increase their pooling count and restart "
                    + $"the game."
            );
            return null;
        }
        string before = pool.GetCountState();
        var instance = pool.GetAndUseFree();
        Log.Write($"BEGIN: {before}; END: {pool.GetCountState()}");
        return instance;
    }

    public SoundEventInstance? GetFromPool(SoundEvent soundEvent, SceneObject attach)
    {
        var instance = GetFromPool(soundEvent);
        if (instance != null)
            Place(instance, attach);
        return instance;
    }

    public void ReturnToAvailable(SoundEventInstance instance)
    {
        instance.StopImmediate();
        _pools[instance.SoundEvent].Release(instance);
    }

    /// <summary>Silence at once, whoever holds them.</summary>
    public void KillAllSounds()
    {
        foreach (var pool in _inOrder)
            pool.KillAll();
    }

    internal bool IsFree(SoundEventInstance instance) => _pools[instance.SoundEvent].IsFree(instance);

    /// <summary>As many as it allows, so that the first time it is heard costs nothing.</summary>
    internal SoundEventPool LoadToPool(SoundEvent soundEvent)
    {
        if (!_pools.TryGetValue(soundEvent, out var pool))
            _inOrder.Add(pool = _pools[soundEvent] = new(_object.Add("pool: " + soundEvent.Name)));
        while (pool.CountAll < soundEvent.MaxCount)
            pool.Home.Add(soundEvent.Name + " instance", o => pool.AddNew(o.Add<SoundEventInstance>(i => i.SoundEvent = soundEvent)));
        return pool;
    }

    private static void Place(SoundEventInstance instance, SceneObject parent)
    {
        instance.Object.SetParent(parent, keepWorld: false);
        (instance.Transform.LocalPosition, instance.Transform.LocalRotation) = (default, Quaternion.Identity);
    }

    // ---- once

    /// <summary>From nowhere, or from a place in the world. It returns by itself when it is over.</summary>
    public SoundEventInstance? PlayOneShot(SoundEvent soundEvent, float volume = 1, float delay = 0, Vector3 position = default) =>
        PlayOneShot(soundEvent, DetachedPlayingPool, position, volume, delay);

    /// <summary>Goes along with what it is attached to, and is the caller's to return.</summary>
    public SoundEventInstance? PlayOneShot(SoundEvent soundEvent, SceneObject attach, float volume, float delay) =>
        PlayOneShot(soundEvent, attach, attach.Transform.Position, volume, delay);

    /// <summary>As loud as some value of a range, after some time of another one.</summary>
    public SoundEventInstance? PlayOneShot(
        SoundEvent soundEvent,
        (float From, float To) volumeRange,
        (float From, float To) delayRange,
        Vector3 position = default
    ) => PlayOneShot(soundEvent, Between(volumeRange), Between(delayRange), position);

    public SoundEventInstance? PlayOneShot(
        SoundEvent soundEvent,
        SceneObject attach,
        (float From, float To) volumeRange,
        (float From, float To) delayRange
    ) => PlayOneShot(soundEvent, attach, Between(volumeRange), Between(delayRange));

    /// <summary>For whoever keeps no emitter: of a sequence, each call plays the sound after the last one.</summary>
    public SoundEventInstance? PlayNext(SoundEvent soundEvent, Vector3 position)
    {
        if (soundEvent is not { EventType: SoundEventType.oneShot, ChoiceMode: ChoiceMode.sequence })
            return PlayOneShot(soundEvent, position: position);
        if (!_steps.TryGetValue(soundEvent, out var steps))
            _steps[soundEvent] = steps = _object.Add<SoundEventEmitter>();
        var instance = Begin(soundEvent, DetachedPlayingPool, position, 1, 0, steps);
        if (instance != null)
            steps.SequencePlayedTimes++;
        return instance;
    }

    private float Between((float From, float To) range) => SoundEvent.Between(range, _object.Host.Random);

    private SoundEventInstance? PlayOneShot(SoundEvent soundEvent, SceneObject parent, Vector3 position, float volume, float delay) =>
        Refuses(soundEvent) ? null : Begin(soundEvent, parent, position, volume, delay, null);

    private SoundEventInstance? Begin(
        SoundEvent soundEvent,
        SceneObject parent,
        Vector3 position,
        float volume,
        float delay,
        SoundEventEmitter? steps
    )
    {
        if (GetFromPool(soundEvent, parent) is not { } instance)
            return null;
        instance.Transform.Position = position;
        instance.InstanceVolume = volume;
        instance.Play(steps, delay, EmitterPlayMode.InheritFromEvent);
        return instance;
    }

    /// <summary>Who plays a loop must be able to stop it, and who plays a sequence must count.</summary>
    private bool Refuses(SoundEvent soundEvent)
    {
        if (soundEvent.EventType == SoundEventType.loop)
            Log.LogImplementationWarning(
                "This kind of event (Loop) should not be played via PlayOneShot! Discarting PLAY event. Play them via proper function "
                    + "with returned reference to make sure you can stop the loop later."
            );
        else if (soundEvent.ChoiceMode == ChoiceMode.sequence)
            Log.LogImplementationWarning(
                "This kind of event (either OneShot-Sequence or Loop) should not be played via PlayOneShot without being attached to "
                    + "transform! Discarting PLAY event."
            );
        else
            return false;
        return true;
    }
}
