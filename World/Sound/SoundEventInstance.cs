using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.World.Sound;

/// <summary>
/// One sound event at play: a one-shot, or a loop of intro, bodies and outro. The pieces of a loop are handed to the mixer ahead of
/// time, each for the very sample at which the one before it ends: so no late frame makes a gap.
/// </summary>
public sealed partial class SoundEventInstance : Component
{
    /// <summary>What it plays with, and the chance of this time.</summary>
    private sealed class SoundSourceData(Source source)
    {
        public readonly Source Source = source;
        public float Volume = 1,
            Pitch = 1;
    }

    private readonly List<SoundSourceData> _sources = [];
    private Routine? _delayRoutine;
    private EmitterPlayMode _chosenPlayMode;

    public SoundEvent SoundEvent { get; internal set; } = null!;
    public bool IsInDelayRoutine { get; private set; }
    public bool IsAvailable => Library.IsFree(this);
    public float InstanceVolume
    {
        get;
        set
        {
            field = value;
            RefreshAllAudioSources();
        }
    } = 1;
    public float InstancePitch
    {
        get;
        set
        {
            field = value;
            RefreshAllAudioSources();
        }
    } = 1;

    public bool IsPlaying
    {
        get
        {
            if (_isLooping)
                return true;
            for (int i = 0; i < _sources.Count; i++)
                if (_sources[i].Source.IsPlaying)
                    return true;
            return false;
        }
    }

    private SoundEventManager Library => Host.Get<SoundEventManager>();

    // ---- playing

    /// <param name="emitter">counts the steps of a sequence</param>
    /// <param name="delay">seconds; the event may add some of its own</param>
    public void Play(SoundEventEmitter? emitter, float delay, EmitterPlayMode playMode)
    {
        _chosenPlayMode = playMode;
        delay += SoundEvent.GetRandomDelay(Host.Random);
        if (delay > 0)
            _delayRoutine = Start(PlayDelayedRoutine(emitter, delay, playMode));
        else
            PlayEvent(emitter, playMode);
    }

    /// <summary>At some moment of a range. Only one start may be waited for.</summary>
    public void Play(SoundEventEmitter? emitter, (float From, float To) delayRange, EmitterPlayMode playMode)
    {
        if (IsInDelayRoutine)
        {
            Library.Log.LogImplementationWarning(
                $"Delay Routine already running for event named {SoundEvent.Name}! Quitting attempt to play. "
                    + "Please call StopPlayDelayedRoutine() on this emitter first to influence the time again."
            );
            return;
        }
        float delay = SoundEvent.Between(delayRange, Host.Random);
        if (delay <= 0)
            PlayEvent(emitter, playMode);
        else
            Play(emitter, delay, playMode);
    }

    private IEnumerator<Wait> PlayDelayedRoutine(SoundEventEmitter? emitter, float delay, EmitterPlayMode playMode)
    {
        IsInDelayRoutine = true;
        yield return Wait.Real(delay);
        if (!IsInDelayRoutine)
            yield break;
        IsInDelayRoutine = false;
        PlayEvent(emitter, playMode);
    }

    public void StopPlayDelayedRoutine()
    {
        IsInDelayRoutine = false;
        _delayRoutine?.End();
    }

    public void PlayEvent(SoundEventEmitter? emitter, EmitterPlayMode playMode)
    {
        _chosenPlayMode = playMode;
        if (SoundEvent.Variations.Count == 0)
        {
            Library.Log.LogImplementationWarning($"Sound event {SoundEvent.Name} has no variations.");
            emitter?.StopEvent();
        }
        else if (playMode == EmitterPlayMode.ForceLoop || SoundEvent.EventType == SoundEventType.loop)
            BeginLoop(emitter);
        else if (ChooseOnce(emitter) is { } variation)
            Sound(SoundEvent.LocalKilling && _sources.Count > 0 ? _sources[0] : GetOrCreateAudioSource(), variation.Body);
    }

    private SoundVariation? ChooseOnce(SoundEventEmitter? emitter)
    {
        if (SoundEvent.ChoiceMode == ChoiceMode.random)
            return SoundEvent.GetRandomVariation(Host.Random);
        int count = SoundEvent.Variations.Count;
        if (emitter != null)
            return SoundEvent.Variations[
                SoundEvent.CycleMode == CycleMode.cyclic
                    ? emitter.SequencePlayedTimes % count
                    : Math.Min(emitter.SequencePlayedTimes, count - 1)
            ];
        Library.Log.LogImplementationWarning("Sequenced one-shots cannot be played without an emitter!");
        return null;
    }

    // ---- stopping

    /// <summary>A loop goes on to its outro, or never begins; what is played once ends by itself.</summary>
    public void Stop()
    {
        if (SoundEvent.EventType != SoundEventType.loop && _chosenPlayMode != EmitterPlayMode.ForceLoop)
            return;
        StopPlayDelayedRoutine();
        (_status, _isLooping) = (LoopStatus.outro, false);
    }

    /// <summary>Also what has not begun yet.</summary>
    public void StopImmediate()
    {
        StopPlayDelayedRoutine();
        (_isLooping, _isSilenced) = (false, true);
        _loop?.End();
        foreach (var data in _sources)
            data.Source.Stop();
    }

    /// <summary>Back to where it was lent from.</summary>
    public void DetachToPool() => Library.ReturnToAvailable(this);

    /// <summary>Only what nobody holds: the rest is returned by its holder.</summary>
    internal void ReturnWhenSilent()
    {
        if (Object.Parent == Library.DetachedPlayingPool && !IsPlaying && !IsInDelayRoutine)
            DetachToPool();
    }

    /// <summary>What it was attached to has been switched off: nothing of it may begin later.</summary>
    protected override void OnDisable() => StopImmediate();

    // ---- sources

    private SoundSourceData GetOrCreateAudioSource()
    {
        foreach (var data in _sources)
            if (!data.Source.IsPlaying)
                return data;
        var made = new SoundSourceData(
            Object.Add<Source>(s =>
            {
                s.Group = SoundEvent.Mixer;
                s.Blend = SoundEvent.SpatialBlend;
                s.Reach = SoundEvent.Attenuation;
                s.Falloff = SoundEvent.AttenuationCurve;
                s.Priority = SoundEvent.Priority;
                (s.LowPass, s.HighPass) = (SoundEvent.LowPass, SoundEvent.HighPass);
            })
        );
        _sources.Add(made);
        return made;
    }

    /// <param name="time">on the clock of the sound; what has passed is now</param>
    private Source Sound(SoundSourceData data, SoundClip? clip, double time = 0)
    {
        data.Source.Stop();
        (data.Volume, data.Pitch) = (SoundEvent.GetRandomVolume(Host.Random), SoundEvent.GetRandomPitch(Host.Random));
        Refresh(data);
        data.Source.Clip = clip;
        data.Source.PlayAt(time);
        return data.Source;
    }

    private void RefreshAllAudioSources()
    {
        foreach (var data in _sources)
            Refresh(data);
    }

    private void Refresh(SoundSourceData data) =>
        (data.Source.Volume, data.Source.Pitch) = (data.Volume * InstanceVolume, data.Pitch * InstancePitch);
}
