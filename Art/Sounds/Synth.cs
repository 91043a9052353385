namespace Quarrymoor.Art.Sounds;

/// <summary>
/// A small synthesizer: each call lays one tone or noise over what is there. Times are seconds, pitches hertz. What begins
/// before 0 is heard from 0 on, as it rings: so a piece can continue another one.
/// </summary>
public sealed class Synth(double seconds, int rate = 48_000)
{
    private readonly float[] _samples = new float[(int)Math.Round(seconds * rate)];
    private uint _noise = 12345;

    public int Rate { get; } = rate;

    private delegate float Wave(double t, double phase);

    private void Add(double at, double length, float volume, Func<double, double> pitch, Func<double, float> envelope, Wave wave)
    {
        int from = (int)(at * Rate), count = (int)(length * Rate);
        double phase = 0;
        for (int i = 0; i < count; i++)
        {
            double t = (double)i / Rate;
            phase += pitch(t) / Rate;
            int place = from + i;
            if (place >= _samples.Length) return;
            if (place >= 0) _samples[place] += volume * envelope(t) * wave(t, phase);
        }
    }

    private static float Sine(double phase) => (float)Math.Sin(phase * Math.Tau);

    private float Noise()
    {
        _noise = _noise * 1664525 + 1013904223;
        return (_noise >> 8) / 8388608f - 1;
    }

    private static Func<double, float> Decay(double attack, double half) => t => (float)(Math.Min(1, t / attack) * Math.Pow(.5, t / half));

    /// <summary>Something struck: partials that die the faster the higher they are.</summary>
    public Synth Strike(double at, double pitch, double half, float volume, params (double Ratio, float Share)[] partials)
    {
        foreach (var (ratio, share) in partials)
            Add(at, half * 7, volume * share, _ => pitch * ratio, Decay(.0015, half / Math.Sqrt(ratio)), (_, p) => Sine(p));
        return this;
    }

    public Synth Wood(double at, double pitch, float volume) =>
        Strike(at, pitch, .035, volume, (1, 1), (2.57, .5f), (4.3, .25f)).Dust(at, .012, pitch * 5, volume * .35f);
    public Synth Stone(double at, double pitch, float volume) =>
        Strike(at, pitch, .022, volume, (1, 1), (1.83, .7f), (3.1, .5f), (5.7, .3f)).Dust(at, .03, pitch * 4, volume * .6f);
    public Synth Brass(double at, double pitch, double half, float volume) =>
        Strike(at, pitch, half, volume, (1, 1), (2.76, .6f), (5.4, .35f), (8.9, .2f));
    public Synth Bell(double at, double pitch, float volume) =>
        Strike(at, pitch, .7, volume, (.5, .4f), (1, 1), (1.19, .5f), (1.5, .35f), (2, .5f), (2.74, .25f), (4.1, .12f));
    public Synth Felt(double at, double pitch, double half, float volume) =>
        Strike(at, pitch, half, volume, (1, 1), (2, .28f), (3, .1f), (4, .04f));

    /// <summary>A short breath of noise around a pitch.</summary>
    public Synth Dust(double at, double half, double around, float volume)
    {
        float low = 0, band = 0, f = (float)(2 * Math.Sin(Math.PI * Math.Min(around, Rate / 7.0) / Rate));
        Add(at, half * 7, volume, static _ => 0, Decay(.001, half), (_, _) =>
        {
            low += f * band;
            band += f * (Noise() - low - .9f * band);
            return band;
        });
        return this;
    }

    /// <summary>Air that moves: noise around a pitch that wanders.</summary>
    public Synth Breath(double at, double length, Func<double, double> around, Func<double, float> loud, float narrow = .5f)
    {
        float low = 0, band = 0;
        Add(at, length, 1, static _ => 0, loud, (t, _) =>
        {
            float f = (float)(2 * Math.Sin(Math.PI * Math.Min(around(t), Rate / 7.0) / Rate));
            low += f * band;
            band += f * (Noise() - low - narrow * band);
            return band * narrow;
        });
        return this;
    }

    /// <summary>A tone that glides, for what opens and closes.</summary>
    public Synth Glide(double at, double length, double from, double to, float volume)
    {
        Add(at, length, volume, t => from * Math.Pow(to / from, t / length), t =>
            (float)Math.Pow(Math.Sin(Math.PI * Math.Min(1, t / length)), 2), (_, p) => Sine(p) + .2f * Sine(2 * p));
        return this;
    }

    /// <summary>A soft ground for a tune: three strings a little out of tune.</summary>
    public Synth Strings(double at, double length, double pitch, float volume)
    {
        foreach (double off in new[] { .997, 1, 1.003 })
            Add(at, length + .8, volume / 3, _ => pitch * off, t =>
                (float)(Math.Min(1, t / .7) * Math.Clamp((length + .8 - t) / .8, 0, 1)), (_, p) =>
                Sine(p) + .3f * Sine(2 * p) + .12f * Sine(3 * p));
        return this;
    }

    /// <summary>At a loudness, with a soft end.</summary>
    public short[] Finish(float peak) => Finish(peak / Math.Max(1e-6f, _samples.Max(Math.Abs)), _samples.Length / 6);

    /// <param name="fade">samples that the end takes; a piece that is continued has none</param>
    public short[] Finish(float volume, int fade)
    {
        int last = _samples.Length - 1;
        return Write(0, _samples.Length, (s, i) => s * volume * (last - i < fade ? (float)(last - i) / fade : 1));
    }

    /// <summary>
    /// Three pieces of one long sound. The middle goes around without a seam: its end is led over into the seconds before its
    /// beginning. Those come first, out of silence; the last piece takes over from any place and fades.
    /// </summary>
    /// <param name="lead">seconds at the beginning that only lead into it</param>
    public short[] Part(RoundPart part, float peak, double lead)
    {
        float volume = peak / Math.Max(1e-6f, _samples.Max(Math.Abs));
        int n = (int)(lead * Rate), length = _samples.Length - n;
        return part switch
        {
            RoundPart.Begins => Write(0, n, (s, i) => s * volume * i / n),
            RoundPart.Ends => Write(n, 2 * n, (s, i) => s * volume * (1 - i / (2f * n))),
            _ => Write(n, length, (s, i) => volume * (i < length - n ? s : Lead(s, _samples[i - length + n], (i - length + n + 1f) / n))),
        };
    }

    private static float Lead(float from, float to, float t) => from * MathF.Cos(t * MathF.PI / 2) + to * MathF.Sin(t * MathF.PI / 2);

    private short[] Write(int from, int count, Func<float, int, float> shape)
    {
        var written = new short[count];
        for (int i = 0; i < count; i++) written[i] = (short)(shape(_samples[from + i], i) * 32767);
        return written;
    }
}

public enum RoundPart { Begins, Goes, Ends }
