namespace Quarrymoor.Engine.Sound;

/// <summary>The sound of a host: the mixer, its clock read once a frame, and the volumes of the groups in decibels.</summary>
public sealed class Sounds : IHostPart
{
    private readonly List<Source> _sources = [];
    private readonly Dictionary<string, float> _volumes = [];
    private Host _host = null!;
    private float[] _scratch = [];
    private double _owed,
        _soon;
    private int _soonFrame = -1;

    public Mixer Mixer { get; } = new();

    /// <summary>Seconds of sound so far.</summary>
    public double Time { get; private set; }

    /// <summary>
    /// The next moment that the sound thread can still hear of: one for the whole frame, so that what is asked for together begins
    /// together.
    /// </summary>
    internal double Soon
    {
        get
        {
            if (_soonFrame != _host.Clock.Frame)
                (_soonFrame, _soon) = (_host.Clock.Frame, (double)Mixer.Played / Mixer.Rate + .015);
            return _soon;
        }
    }

    /// <summary>Whether a sound card asks for the samples; else they follow game time.</summary>
    public bool HasCard { get; set; }

    /// <summary>Gets the samples while there is no card: for tests.</summary>
    public Action<ReadOnlyMemory<float>>? Listener { get; set; }

    public void Attach(Host host)
    {
        _host = host;
        host.Get<Assets>().UsePlaceholder<SoundClip>(_ => SoundClip.Silence);
        host.On(Phase.Continuations, Step);
        host.On(Phase.LateUpdate, () =>
        {
            for (int i = 0; i < _sources.Count; i++)
                _sources[i].Follow();
        });
    }

    /// <summary>"MasterVolume", "MusicVolume" or "SoundFXVolume" in decibels; -80 is silent.</summary>
    public void SetVolume(string group, float decibels)
    {
        var which = group switch
        {
            "MasterVolume" => SoundGroup.Master,
            "MusicVolume" => SoundGroup.Music,
            "SoundFXVolume" => SoundGroup.Effects,
            _ => throw new ArgumentException($"There is no group {group}."),
        };
        _volumes[group] = decibels;
        Mixer.SetVolume(which, decibels <= -80 ? 0 : MathF.Pow(10, decibels / 20));
    }

    public float GetVolume(string group) => _volumes.GetValueOrDefault(group);

    /// <summary>Plays a sound once, from nowhere: the interface's answer, heard before anything else.</summary>
    public Voice Play(string address, float volume = 1, float pitch = 1)
    {
        var voice = new Voice(_host.Get<Assets>().Get<SoundClip>(address), priority: 1000);
        Mixer.Play(voice, new Tone(volume, volume, pitch));
        return voice;
    }

    internal void Add(Source source) => _sources.Add(source);

    internal void Remove(Source source) => _sources.Remove(source);

    private void Step()
    {
        if (!HasCard)
        {
            _owed += _host.Clock.Delta * Mixer.Rate;
            int samples = (int)_owed * 2;
            _owed -= samples / 2;
            if (_scratch.Length < samples)
                _scratch = new float[samples];
            Mixer.Render(_scratch.AsSpan(0, samples));
            Listener?.Invoke(_scratch.AsMemory(0, samples));
        }
        while (Mixer.Failures.TryDequeue(out var failure))
            _host.Log.Exception(failure, "Sound");
        Time = (double)Mixer.Played / Mixer.Rate;
    }
}
