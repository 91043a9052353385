namespace Quarrymoor.Engine.Sound;

public enum SoundGroup
{
    Master,
    Music,
    Effects,
}

/// <summary>How a voice is to sound from now on.</summary>
public readonly record struct Tone(
    float Left,
    float Right,
    float Pitch = 1,
    SoundGroup Group = SoundGroup.Effects,
    bool Loop = false,
    Filter? Low = null,
    Filter? High = null
);

/// <summary>
/// One sound on its way. It belongs to the sound thread; the main thread speaks to it through the mixer and reads what is public here.
/// </summary>
public sealed class Voice(SoundClip clip, int priority = 0)
{
    internal readonly int Priority = priority;
    internal Tone Tone;
    internal double At;
    internal long Start,
        End = long.MaxValue;
    internal float NowLeft,
        NowRight;
    internal bool Begun,
        Stopping;
    internal Pass Low,
        High;
    private volatile bool _ended;
    private double _origin;

    public SoundClip Clip { get; } = clip;

    /// <summary>False also while it waits for its start.</summary>
    public bool Ended
    {
        get => _ended;
        internal set => _ended = value;
    }

    /// <summary>
    /// When its clip stood, or will stand, at its beginning, on the clock of the sound. Steady while it plays, so the main thread may read
    /// it at any time.
    /// </summary>
    internal double Origin
    {
        get => Volatile.Read(ref _origin);
        set => Volatile.Write(ref _origin, value);
    }
}
