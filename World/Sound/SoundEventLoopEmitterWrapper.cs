namespace Quarrymoor.World.Sound;

/// <summary>The handle of an emitter that somebody keeps: starts it, stops it at once, and counts its rounds.</summary>
public sealed class SoundEventLoopEmitterWrapper
{
    private readonly SoundEventEmitter _emitter;
    private Action? _onEmitterStart;

    public SoundEventLoopEmitterWrapper(SoundEventEmitter emitter) => _emitter = emitter;

    /// <summary>Rounds begun since it was last started.</summary>
    public int Count { get; private set; }
    public bool IsDestroyed { get; private set; }
    public bool IsPlaying => _emitter.IsPlaying;

    /// <summary>Is heard from the next frame on.</summary>
    public float Volume
    {
        get => _emitter.EmitterVolume;
        set => _emitter.EmitterVolume = value;
    }

    public void SetOnEmitterStartCallback(Action? callback) => _onEmitterStart = callback;

    public void Play()
    {
        Count = 0;
        _emitter.SetOnStartCallback(OnEmitterStart);
        _emitter.PlayEvent(0);
    }

    public void Stop()
    {
        Count = 0;
        _emitter.SetOnStartCallback(null);
        _emitter.Release();
    }

    /// <summary>The present round of a loop is heard to its end.</summary>
    public void EndWithThisRound()
    {
        _emitter.SetOnStartCallback(null);
        _emitter.EndWithThisRound();
    }

    internal void Destroy()
    {
        if (IsDestroyed)
            return;
        Stop();
        _emitter.Destroy();
        IsDestroyed = true;
    }

    private void OnEmitterStart()
    {
        Count++;
        _onEmitterStart?.Invoke();
    }
}
