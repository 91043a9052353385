using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Engine.Sound;

/// <summary>The sound of a host: the mixer, its clock read once a frame, and the volumes of the groups in decibels.</summary>
public sealed class Sounds : IHostPart
{
    private readonly List<Source> _sources = [];
    private readonly Dictionary<string, float> _volumes = [];
    private Host _host = null!;
    private float[] _scratch = [];
    private double _owed;

    public Mixer Mixer { get; } = new();
    /// <summary>Seconds of sound so far.</summary>
    public double Time { get; private set; }
    /// <summary>Whether a sound card asks for the samples; else they follow game time.</summary>
    public bool HasCard { get; set; }
    /// <summary>Gets the samples while there is no card: for tests.</summary>
    public Action<ReadOnlyMemory<float>>? Listener { get; set; }

    public void Attach(Host host)
    {
        _host = host;
        host.Get<Assets>().UsePlaceholder<SoundClip>(_ => SoundClip.Silence);
        host.On(Phase.Continuations, Step);
        host.On(Phase.LateUpdate, () => { for (int i = 0; i < _sources.Count; i++) _sources[i].Follow(); });
    }

    /// <summary>"MasterVolume", "MusicVolume" or "SoundFXVolume" in decibels; -80 is silent.</summary>
    public void SetVolume(string group, float decibels)
    {
        _volumes[group] = decibels;
        var which = group switch { "MasterVolume" => SoundGroup.Master, "MusicVolume" => SoundGroup.Music, "SoundFXVolume" => SoundGroup.Effects, _ => throw new ArgumentException($"There is no group {group}.") };
        Mixer.Set(which, decibels <= -80 ? 0 : MathF.Pow(10, decibels / 20));
    }

    public float GetVolume(string group) => _volumes.GetValueOrDefault(group);

    /// <summary>Plays a sound once, from nowhere.</summary>
    public Voice Play(string address, float volume = 1, float pitch = 1)
    {
        var voice = new Voice(_host.Get<Assets>().Get<SoundClip>(address)) { Group = SoundGroup.Effects, Left = volume, Right = volume, Pitch = pitch };
        Mixer.Play(voice);
        return voice;
    }

    internal void Add(Source source) => _sources.Add(source);
    internal void Remove(Source source) => _sources.Remove(source);

    private void Step()
    {
        if (!HasCard)
        {
            _owed += _host.Clock.Delta * Mixer.Rate;
            int frames = (int)_owed;
            _owed -= frames;
            if (_scratch.Length < frames * 2) _scratch = new float[frames * 2];
            Mixer.Render(_scratch.AsSpan(0, frames * 2));
            Listener?.Invoke(_scratch.AsMemory(0, frames * 2));
        }
        Time = (double)Mixer.Played / Mixer.Rate;
    }
}

/// <summary>Where a sound comes from. Heard from the main camera, as far as it is blended into space.</summary>
public sealed class Source : Component
{
    /// <summary>A start that has passed already begins so much later instead: then loops join without a gap.</summary>
    public const double Late = .015;

    private Voice? _voice;
    private double _start;
    private float _volume = 1, _pitch = 1, _left = -1, _right = -1;

    public SoundClip? Clip { get; set; }
    public float Volume { get => _volume; set { _volume = value; Follow(); } }
    public float Pitch { get => _pitch; set { _pitch = value; _left = -1; Follow(); } }
    public bool Loop { get; set; }
    public SoundGroup Group { get; set; } = SoundGroup.Effects;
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

    /// <summary>Seconds into the clip; negative while it waits.</summary>
    public double Position => _voice == null ? 0 : Sounds.Time < _start ? Sounds.Time - _start : _voice.PositionSeconds;

    public void Play() => PlayAt(0);

    /// <param name="time">on the clock of the sound</param>
    public void PlayAt(double time)
    {
        if (Clip == null) return;
        Stop();
        _start = time <= 0 ? Sounds.Time : time < Sounds.Time ? Sounds.Time + Late : time;
        _left = -1;
        _voice = new Voice(Clip) { Group = Group, Priority = Priority, Loop = Loop, Pitch = _pitch, Low = LowPass, High = HighPass };
        Hear(out _voice.Left, out _voice.Right);
        Sounds.Mixer.Play(_voice, (long)Math.Round(_start * Mixer.Rate));
    }

    public void EndAt(double time) { if (_voice != null) Sounds.Mixer.EndAt(_voice, (long)Math.Round(time * Mixer.Rate)); }

    public void Stop()
    {
        if (_voice is { Ended: false }) Sounds.Mixer.Stop(_voice);
        _voice = null;
    }

    protected override void OnEnable() => Sounds.Add(this);
    protected override void OnDisable() { Stop(); Sounds.Remove(this); }

    internal void Follow()
    {
        if (!IsPlaying) return;
        Hear(out float left, out float right);
        if (MathF.Abs(left - _left) + MathF.Abs(right - _right) < .002f) return;
        (_left, _right) = (left, right);
        Sounds.Mixer.Set(_voice!, left, right, _pitch);
        if (LowPass != null || HighPass != null) Sounds.Mixer.Set(_voice!, LowPass, HighPass);
    }

    private void Hear(out float left, out float right)
    {
        left = right = _volume;
        if (Blend <= 0 || Host.Get<Cameras>().Main is not { } ear) return;
        var way = Transform.Position - ear.Transform.Position;
        float loud = Falloff.At(Math.Clamp(way.Length() / Reach, 0, 1)), side = Vector3.Dot(Space.Normalize(way), ear.Transform.Right);
        left *= 1 + Blend * (loud * MathF.Min(1, 1 - side * .8f) - 1);
        right *= 1 + Blend * (loud * MathF.Min(1, 1 + side * .8f) - 1);
    }
}
