using System.Collections.Concurrent;

namespace Quarrymoor.Engine.Sound;

public enum SoundGroup { Master, Music, Effects }

/// <summary>A filter of two poles: what lies below or above a frequency passes.</summary>
public readonly record struct Filter(float Cutoff, float Resonance = .7f);

/// <summary>One sound on its way. The main thread sets it through the mixer's queue and reads only the marked fields.</summary>
public sealed class Voice(SoundClip clip)
{
    internal readonly SoundClip Clip = clip;
    internal double At, Pitch = 1;
    internal long Start, End = long.MaxValue;
    internal float Left = 1, Right = 1, NowLeft, NowRight;
    internal bool Loop, Stopping;
    internal SoundGroup Group;
    internal Filter? Low, High;
    internal (float L1, float L2, float R1, float R2) LowState, HighState;

    /// <summary>Larger ones are heard when there are too many.</summary>
    public int Priority { get; init; }
    /// <summary>Set by the mixer when it is over.</summary>
    public volatile bool Ended;
    internal volatile float PositionSeconds;
}

/// <summary>
/// Mixes everything that sounds: 48,000 samples a second, stereo. The sound thread calls <see cref="Render"/>; the main
/// thread speaks to it through a queue and never waits. Volumes move within a few milliseconds, so nothing clicks; what would
/// be too loud is bent, never cut.
/// </summary>
public sealed class Mixer
{
    public const int Rate = 48_000, MostHeard = 64;
    private const float Glide = 1f / 240;                          // 5 ms from silence to full

    private readonly ConcurrentQueue<Action<Mixer>> _orders = new();
    private readonly List<Voice> _voices = [];
    private readonly float[] _groups = [1, 1, 1], _groupsNow = [1, 1, 1];
    private long _played;

    /// <summary>Samples that have been asked for so far: the one clock of all sound.</summary>
    public long Played => Interlocked.Read(ref _played);

    // ---- from the main thread

    public void Play(Voice voice, long start = 0) => _orders.Enqueue(m => { voice.Start = Math.Max(start, m._played); voice.NowLeft = voice.Left; voice.NowRight = voice.Right; m._voices.Add(voice); });
    public void Stop(Voice voice) => _orders.Enqueue(_ => voice.Stopping = true);
    public void EndAt(Voice voice, long end) => _orders.Enqueue(_ => voice.End = end);
    public void Set(Voice voice, float left, float right, double pitch) => _orders.Enqueue(_ => (voice.Left, voice.Right, voice.Pitch) = (left, right, pitch));
    public void Set(Voice voice, Filter? low, Filter? high) => _orders.Enqueue(_ => (voice.Low, voice.High) = (low, high));
    public void Set(SoundGroup group, float gain) => _orders.Enqueue(m => m._groups[(int)group] = gain);

    // ---- on the sound thread

    /// <summary>Fills pairs of left and right.</summary>
    public void Render(Span<float> stereo)
    {
        stereo.Clear();
        while (_orders.TryDequeue(out var order)) order(this);
        int frames = stereo.Length / 2;
        if (_voices.Count > MostHeard) _voices.Sort(static (a, b) => b.Priority.CompareTo(a.Priority));
        for (int i = 0; i < _voices.Count; i++) Mix(_voices[i], stereo, frames, heard: i < MostHeard);
        _voices.RemoveAll(static v => v.Ended);
        for (int i = 0; i < frames; i++)
        {
            float master = _groupsNow[0] += Math.Clamp(_groups[0] - _groupsNow[0], -Glide, Glide);
            stereo[2 * i] = Soften(stereo[2 * i] * master);
            stereo[2 * i + 1] = Soften(stereo[2 * i + 1] * master);
        }
        Interlocked.Add(ref _played, frames);
    }

    private void Mix(Voice voice, Span<float> stereo, int frames, bool heard)
    {
        int from = (int)Math.Clamp(voice.Start - _played, 0, frames);
        double step = voice.Pitch * voice.Clip.Rate / Rate;
        int length = voice.Clip.Frames, group = (int)voice.Group;
        float gain = _groupsNow[group];
        var samples = voice.Clip.Samples;
        for (int i = from; i < frames; i++)
        {
            if (_played + i >= voice.End || voice.Stopping && voice.NowLeft + voice.NowRight < 1e-4f) { voice.Ended = true; break; }
            if (voice.At >= length)
            {
                if (!voice.Loop) { voice.Ended = true; break; }
                voice.At -= length;
            }
            voice.NowLeft += Math.Clamp((voice.Stopping ? 0 : voice.Left) - voice.NowLeft, -Glide, Glide);
            voice.NowRight += Math.Clamp((voice.Stopping ? 0 : voice.Right) - voice.NowRight, -Glide, Glide);
            if (group > 0) gain += Math.Clamp(_groups[group] - gain, -Glide, Glide);
            if (heard)
            {
                int at = (int)voice.At, next = at + 1 < length ? at + 1 : voice.Loop ? 0 : at;
                float t = (float)(voice.At - at), left, right;
                if (voice.Clip.Channels == 1) left = right = (samples[at] + (samples[next] - samples[at]) * t) / 32768f;
                else (left, right) = ((samples[2 * at] + (samples[2 * next] - samples[2 * at]) * t) / 32768f, (samples[2 * at + 1] + (samples[2 * next + 1] - samples[2 * at + 1]) * t) / 32768f);
                if (voice.Low is { } low) Pass(low, false, ref voice.LowState, ref left, ref right);
                if (voice.High is { } high) Pass(high, true, ref voice.HighState, ref left, ref right);
                stereo[2 * i] += left * voice.NowLeft * gain;
                stereo[2 * i + 1] += right * voice.NowRight * gain;
            }
            voice.At += step;
        }
        voice.PositionSeconds = (float)(voice.At / voice.Clip.Rate);
        if (group > 0) _groupsNow[group] = gain;
    }

    private static void Pass(Filter filter, bool high, ref (float L1, float L2, float R1, float R2) state, ref float left, ref float right)
    {
        float f = 2 * MathF.Sin(MathF.PI * Math.Clamp(filter.Cutoff, 20, Rate / 7f) / Rate), damp = 1 / MathF.Max(.5f, filter.Resonance * 1.4f);
        left = One(ref state.L1, ref state.L2, left);
        right = One(ref state.R1, ref state.R2, right);

        float One(ref float low, ref float band, float input)
        {
            low += f * band;
            float above = input - low - damp * band;
            band += f * above;
            return high ? above : low;
        }
    }

    /// <summary>Quiet passes as it is; above 0.8 it bends towards 1.</summary>
    private static float Soften(float x)
    {
        float a = MathF.Abs(x);
        return a <= .8f ? x : MathF.CopySign(.8f + .2f * MathF.Tanh((a - .8f) / .2f), x);
    }
}
