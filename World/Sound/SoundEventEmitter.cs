using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.World.Sound;

/// <summary>
/// The place of a sound event in a scene. Callers say what they wish; every frame it sees to it: borrows an instance, starts it, lets
/// a loop come to its end, and returns what has been played once.
/// </summary>
public sealed class SoundEventEmitter : Component
{
    private Action? _onStartCallback;
    private SoundEventInstance? _instance;

    public SoundEvent? SoundEvent
    {
        get;
        set
        {
            if (field != value)
                RestartSequence();
            field = value;
        }
    }

    public EmitterPlayMode Playmode { get; set; }

    /// <summary>Of the next start.</summary>
    public float EmitterDelay { get; set; }
    public float EmitterVolume { get; set; } = 1;

    /// <summary>Steps of a sequence so far.</summary>
    public int SequencePlayedTimes { get; set; }
    public bool ShouldBePlaying { get; set; }
    public bool IsPlaying => Instance is { IsPlaying: true };

    /// <summary>It may have gone with something that it was attached to.</summary>
    internal SoundEventInstance? Instance => _instance.Alive() ? _instance : null;
    private SoundEventManager Library => Host.Get<SoundEventManager>();
    private bool Loops => Playmode == EmitterPlayMode.ForceLoop || SoundEvent!.EventType == SoundEventType.loop;

    // ---- wishes

    public void PlayEvent(float delay)
    {
        if (SoundEvent == null)
            Library.Log.LogImplementationWarning("Event on emitter is null, skipping 'PlayEvent();'");
        else
            (EmitterDelay, ShouldBePlaying) = (delay, true);
    }

    /// <summary>At some moment of a range.</summary>
    public void PlayEvent((float From, float To) delayRange) => PlayEvent(SoundEvent.Between(delayRange, Host.Random));

    /// <summary>A loop ends with its outro, what is played once plays to its end.</summary>
    public void StopEvent() => ShouldBePlaying = false;

    /// <summary>A loop that was about to go on ends where this round does.</summary>
    internal void EndWithThisRound()
    {
        ShouldBePlaying = false;
        Instance?.EndWithThisRound();
    }

    public void StopEventImmediate()
    {
        ShouldBePlaying = false;
        Instance?.StopImmediate();
    }

    /// <summary>Silent at once, and nothing is held any more.</summary>
    internal void Release()
    {
        StopEventImmediate();
        Instance?.DetachToPool();
        _instance = null;
    }

    /// <summary>One round of a loop, with its outro.</summary>
    public void RestartEvent() => Start(PlayOnce());

    private IEnumerator<Wait> PlayOnce()
    {
        PlayEvent(0);
        yield return Wait.EndOfFrame;
        yield return Wait.Frame; // it has begun by then
        StopEvent();
    }

    // ---- what its instance tells

    /// <summary>Before each round of a loop, and when it ends.</summary>
    public void OnLoopStart() => _onStartCallback?.Invoke();

    public void SetOnStartCallback(Action? callback) => _onStartCallback = callback;

    public void SequenceLoopIncrement() => SequencePlayedTimes++;

    public void RestartSequence() => SequencePlayedTimes = 0;

    public int SequenceLimit => SoundEvent!.Variations.Count;
    public SoundEventType ChosenPlaymodeBehaviour => Loops ? SoundEventType.loop : SoundEventType.oneShot;

    // ---- every frame

    protected override void Update()
    {
        if (SoundEvent == null)
            return;
        if (ShouldBePlaying)
            Play();
        else
            Instance?.Stop();
        if (Instance is not { } held)
            return;
        if (held.InstanceVolume != EmitterVolume)
            held.InstanceVolume = EmitterVolume;
        if (Loops || held.IsPlaying || held.IsInDelayRoutine || SoundEvent.ChoiceMode == ChoiceMode.sequence)
            return;
        held.DetachToPool();
        _instance = null;
    }

    private void Play()
    {
        if (Instance is { } other && other.SoundEvent != SoundEvent)
        {
            other.DetachToPool();
            _instance = null;
        }
        // all are in use: again in the next frame
        if (Instance == null && (_instance = Library.GetFromPool(SoundEvent!, Object)) == null)
            return;
        if (_instance!.IsPlaying || _instance.IsInDelayRoutine)
            return;
        _instance.InstanceVolume = EmitterVolume;
        _instance.Play(this, EmitterDelay, Playmode);
        if (Loops)
            return;
        ShouldBePlaying = false;
        if (SoundEvent!.ChoiceMode == ChoiceMode.sequence)
            SequencePlayedTimes++;
    }

    protected override void OnDisable() => Instance?.StopPlayDelayedRoutine();
}
