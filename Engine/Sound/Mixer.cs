using System.Collections.Concurrent;

namespace Quarrymoor.Engine.Sound;

/// <summary>
/// Mixes everything that sounds: 48,000 samples a second, stereo. The sound thread calls <see cref="Render"/>; the main
/// thread speaks to it through a queue and never waits. Volumes move within a few milliseconds, so nothing clicks; what would
/// be too loud is bent, never cut.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000,
        MostHeard = 64;
    private const float Glide = 1f / 240; // 5 ms from silence to full

    private enum Do : byte
    {
        Play,
        Change,
        Stop,
        End,
        Volume,
    }

    private readonly record struct Order(Do What, Voice? Voice = null, Tone Tone = default, long Time = 0);

    private readonly ConcurrentQueue<Order> _orders = new();
    private readonly List<Voice> _voices = []; // the most important first
    private readonly float[] _volumes = [1, 1, 1],
        _now = [1, 1, 1];
    private long _played;

    /// <summary>Samples that have been asked for so far: the one clock of all sound.</summary>
    public long Played => Interlocked.Read(ref _played);

    /// <summary>What went wrong with a voice; it was ended, the others went on.</summary>
    internal ConcurrentQueue<Exception> Failures { get; } = new();

    // ---- from the main thread

    /// <param name="start">the sample to begin with, or as soon as can be</param>
    public void Play(Voice voice, Tone tone, long start = 0) => _orders.Enqueue(new(Do.Play, voice, tone, start));

    public void Change(Voice voice, Tone tone) => _orders.Enqueue(new(Do.Change, voice, tone));

    public void Stop(Voice voice) => _orders.Enqueue(new(Do.Stop, voice));

    public void EndAt(Voice voice, long end) => _orders.Enqueue(new(Do.End, voice, default, end));

    public void SetVolume(SoundGroup group, float volume) => _orders.Enqueue(new(Do.Volume, null, new(volume, volume, Group: group)));

    // ---- on the sound thread

    /// <summary>Fills pairs of left and right.</summary>
    public void Render(Span<float> stereo)
    {
        stereo.Clear();
        while (_orders.TryDequeue(out var order))
            Follow(order);
        int frames = stereo.Length / 2,
            heard = 0;
        foreach (var voice in _voices)
        {
            try
            {
                Mix(voice, stereo, frames, heard < MostHeard);
            }
            catch (Exception e)
            {
                voice.Ended = true;
                Failures.Enqueue(e);
            }
            if (voice.Begun)
                heard++;
        }
        _voices.RemoveAll(static v => v.Ended);
        for (int i = 0; i < frames; i++)
        {
            float master = Towards(_now[0], _volumes[0], i + 1);
            stereo[2 * i] = Soften(stereo[2 * i] * master);
            stereo[2 * i + 1] = Soften(stereo[2 * i + 1] * master);
        }
        for (int g = 0; g < _now.Length; g++)
            _now[g] = Towards(_now[g], _volumes[g], frames);
        Interlocked.Add(ref _played, frames);
    }

    private void Follow(in Order order)
    {
        var voice = order.Voice!;
        switch (order.What)
        {
            case Do.Play:
                voice.Start = Math.Max(order.Time, _played);
                voice.Origin = (double)voice.Start / Rate;
                int at = 0;
                while (at < _voices.Count && _voices[at].Priority >= voice.Priority)
                    at++;
                _voices.Insert(at, voice);
                Tune(voice, order.Tone);
                break;
            case Do.Change:
                Tune(voice, order.Tone);
                break;
            case Do.Stop:
                voice.Stopping = true;
                break;
            case Do.End:
                voice.End = order.Time;
                break;
            case Do.Volume:
                _volumes[(int)order.Tone.Group] = order.Tone.Left;
                if (_voices.Count == 0)
                    _now[(int)order.Tone.Group] = order.Tone.Left;
                break;
        }
    }

    private void Tune(Voice voice, in Tone tone)
    {
        if (voice.Begun && tone.Pitch > 0 && tone.Pitch != voice.Tone.Pitch)
            voice.Origin = (double)_played / Rate - voice.At / voice.Clip.Rate / tone.Pitch;
        if (tone.Low is { } low)
            voice.Low.Set(low);
        if (tone.High is { } high)
            voice.High.Set(high);
        voice.Tone = tone;
    }

    private void Mix(Voice voice, Span<float> stereo, int frames, bool heard)
    {
        int from = (int)Math.Clamp(voice.Start - _played, 0, frames),
            length = voice.Clip.Frames,
            group = (int)voice.Tone.Group;
        if (length == 0 || voice.Stopping && !voice.Begun)
        {
            voice.Ended = true;
            return;
        }
        if (from == frames)
            return;
        if (!voice.Begun)
        {
            voice.Begun = true; // at its full volume: a soft start would be a hole in what it continues
            if (heard)
                (voice.NowLeft, voice.NowRight) = (voice.Tone.Left, voice.Tone.Right);
        }
        var tone = voice.Tone;
        double step = (double)tone.Pitch * voice.Clip.Rate / Rate;
        for (int i = from; i < frames; i++)
        {
            if (voice.At >= length)
            {
                if (!tone.Loop)
                {
                    voice.Ended = true;
                    break;
                }
                voice.At %= length;
            }
            bool leaves = voice.Stopping || _played + i >= voice.End;
            voice.NowLeft = Towards(voice.NowLeft, leaves || !heard ? 0 : tone.Left, 1);
            voice.NowRight = Towards(voice.NowRight, leaves || !heard ? 0 : tone.Right, 1);
            if (voice.NowLeft + voice.NowRight > 0)
            {
                var (left, right) = voice.Clip.At(voice.At, tone.Loop);
                if (tone.Low != null)
                    voice.Low.Low(ref left, ref right);
                if (tone.High != null)
                    voice.High.High(ref left, ref right);
                float volume = group == 0 ? 1 : Towards(_now[group], _volumes[group], i + 1);
                stereo[2 * i] += left * voice.NowLeft * volume;
                stereo[2 * i + 1] += right * voice.NowRight * volume;
            }
            else if (leaves)
            {
                voice.Ended = true;
                break;
            }
            voice.At += step;
        }
    }

    private static float Towards(float now, float to, int samples) => now + Math.Clamp(to - now, -Glide * samples, Glide * samples);

    /// <summary>Quiet passes as it is; above 0.8 it bends towards 1.</summary>
    private static float Soften(float x)
    {
        float a = MathF.Abs(x);
        return a <= .8f ? x : MathF.CopySign(.8f + .2f * MathF.Tanh((a - .8f) / .2f), x);
    }
}
