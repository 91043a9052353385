using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Sound;

/// <summary>
/// Where a sound comes from. Heard from the main camera, as far as it is blended into space. What is changed while it plays is
/// heard from the end of the frame on. What is asked for a moment that has passed comes 15 ms from now: so much the sound thread
/// needs to hear of it. "Now + length - position" is exactly where the clip ends: schedule the next piece there.
/// </summary>
public sealed class Source : Component
{
    private Voice? _voice;
    private Tone _sent;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;
    public float Pitch { get; set; } = 1;
    public bool Loop { get; set; }
    public SoundGroup Group { get; set; } = SoundGroup.Effects;

    /// <summary>Larger ones are heard when there are too many.</summary>
    public int Priority { get; set; }

    /// <summary>0 is everywhere, 1 wholly at its place.</summary>
    public float Blend { get; set; }
    public float Reach { get; set; } = 20;

    /// <summary>Loudness from its place (0) to its reach (1).</summary>
    public Curve Falloff { get; set; } = new((0, 1), (1, 0));
    public Filter? LowPass { get; set; }
    public Filter? HighPass { get; set; }

    private Sounds Sounds => Host.Get<Sounds>();

    /// <summary>Also while it waits for its start.</summary>
    public bool IsPlaying => _voice is { Ended: false };

    /// <summary>Seconds into the clip: negative while it waits, its length when it came to its end.</summary>
    public double Position
    {
        get
        {
            if (_voice == null)
                return 0;
            double length = _voice.Clip.Length,
                at = (Sounds.Time - _voice.Origin) * _sent.Pitch;
            return _voice.Ended || !_sent.Loop ? Math.Min(at, length)
                : at > length ? at % length
                : at;
        }
    }

    /// <summary>As soon as can be.</summary>
    public void Play() => Begin(Sounds.Time);

    /// <param name="time">on the clock of the sound</param>
    public void PlayAt(double time) => Begin(Due(time));

    public void EndAt(double time)
    {
        if (_voice != null)
            Sounds.Mixer.EndAt(_voice, Sample(Due(time)));
    }

    public void Stop()
    {
        if (_voice is { Ended: false })
            Sounds.Mixer.Stop(_voice);
        _voice = null;
    }

    protected override void OnEnable() => Sounds.Add(this);

    protected override void OnDisable()
    {
        Stop();
        Sounds.Remove(this);
    }

    internal void Follow()
    {
        if (!IsPlaying || Hear() is var tone && tone == _sent)
            return;
        Sounds.Mixer.Change(_voice!, _sent = tone);
    }

    private double Due(double time) => time <= Sounds.Time ? Sounds.Soon : time;

    private static long Sample(double time) => (long)Math.Round(time * Mixer.Rate);

    private void Begin(double time)
    {
        Stop();
        if (Clip == null)
            return;
        _voice = new Voice(Clip, Priority) { Origin = time };
        Sounds.Mixer.Play(_voice, _sent = Hear(), Sample(time));
    }

    private Tone Hear()
    {
        float left = Volume,
            right = Volume;
        if (Blend > 0 && Host.Get<Cameras>().Main is { } ear)
        {
            var way = Transform.Position - ear.Transform.Position;
            float loud = Falloff.At(Math.Clamp(way.Length() / MathF.Max(Reach, .01f), 0, 1)),
                side = Vector3.Dot(Space.Normalize(way), ear.Transform.Right);
            left *= 1 + Blend * (loud * MathF.Min(1, 1 - side * .8f) - 1);
            right *= 1 + Blend * (loud * MathF.Min(1, 1 + side * .8f) - 1);
        }
        return new Tone(left, right, MathF.Max(Pitch, 0), Group, Loop, LowPass, HighPass);
    }
}
