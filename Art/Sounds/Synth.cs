namespace Quarrymoor.Art.Sounds;

/// <summary>
/// A small synthesizer: each call lays one tone or noise over what is there. Times are seconds, pitches hertz. What begins
/// before 0 is heard from 0 on, as it rings: so a piece can continue another one.
/// </summary>
/// <param name="lead">seconds before 0 that are reckoned, too, for what rings long; they are never written</param>
public sealed class Synth(double seconds, int rate = 48_000, double lead = 0)
{
    private static readonly float[] Wheel = [.. Enumerable.Range(0, 4097).Select(static i => MathF.Sin(i * MathF.Tau / 4096))];

    private readonly float[] _samples = new float[(int)Math.Round((seconds + lead) * rate)];
    private readonly int _lead = (int)Math.Round(lead * rate);
    private uint _noise = 12345;

    public int Rate { get; } = rate;

    /// <summary>How loud it is on the whole, not at its loudest moment.</summary>
    public float Loudness => MathF.Sqrt(_samples.Skip(_lead).Average(static s => s * s));

    private delegate float Wave(double t, double phase);

    /// <summary>Pitch and loudness are asked for at each step only, and lead over to the next.</summary>
    private void Add(double at, double length, float volume, Func<double, double> pitch, Func<double, float> envelope, Wave wave)
    {
        const int Step = 32;
        int from = _lead + (int)Math.Floor(at * Rate),
            count = Math.Min((int)(length * Rate), _samples.Length - from);
        double phase = 0,
            each = 0;
        float loud = volume * envelope(0),
            more = 0;
        for (int i = 0; i < count; i++)
        {
            double t = (double)i / Rate;
            if (i % Step == 0)
                (each, more) = (pitch(t) / Rate, (volume * envelope(t + (double)Step / Rate) - loud) / Step);
            phase += each;
            if (from + i >= 0)
                _samples[from + i] += loud * wave(t, phase);
            loud += more;
        }
    }

    private static float Sine(double phase)
    {
        double place = (phase - Math.Floor(phase)) * 4096;
        int at = (int)place;
        return Wheel[at] + (Wheel[at + 1] - Wheel[at]) * (float)(place - at);
    }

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
        float low = 0,
            band = 0,
            f = (float)(2 * Math.Sin(Math.PI * Math.Min(around, Rate / 7.0) / Rate));
        Add(
            at,
            half * 7,
            volume,
            static _ => 0,
            Decay(.001, half),
            (_, _) =>
            {
                low += f * band;
                band += f * (Noise() - low - .9f * band);
                return band;
            }
        );
        return this;
    }

    /// <summary>Air that moves: noise around a pitch that wanders.</summary>
    public Synth Breath(double at, double length, Func<double, double> around, Func<double, float> loud, float narrow = .5f)
    {
        float low = 0,
            band = 0,
            f = 0;
        int i = 0;
        Add(
            at,
            length,
            1,
            static _ => 0,
            loud,
            (t, _) =>
            {
                if (i++ % 32 == 0)
                    f = (float)(2 * Math.Sin(Math.PI * Math.Min(around(t), Rate / 7.0) / Rate));
                low += f * band;
                band += f * (Noise() - low - narrow * band);
                return band * narrow;
            }
        );
        return this;
    }

    /// <summary>A tone that glides, for what opens and closes.</summary>
    public Synth Glide(double at, double length, double from, double to, float volume)
    {
        Add(
            at,
            length,
            volume,
            t => from * Math.Pow(to / from, t / length),
            t => (float)Math.Pow(Math.Sin(Math.PI * Math.Min(1, t / length)), 2),
            (_, p) => Sine(p) + .2f * Sine(2 * p)
        );
        return this;
    }

    /// <summary>A soft ground for a tune: three strings a little out of tune.</summary>
    public Synth Strings(double at, double length, double pitch, float volume)
    {
        foreach (double off in new[] { .997, 1, 1.003 })
            Add(
                at,
                length + .8,
                volume / 3,
                _ => pitch * off,
                t => (float)(Math.Min(1, t / .7) * Math.Clamp((length + .8 - t) / .8, 0, 1)),
                (_, p) => Sine(p) + .3f * Sine(2 * p) + .12f * Sine(3 * p)
            );
        return this;
    }

    /// <summary>A wooden pipe: it speaks softly, trembles a little once it stands, and one hears the breath.</summary>
    public Synth Pipe(double at, double length, double pitch, float volume)
    {
        float Speak(double t) => (float)(Math.Min(1, t / .09) * Math.Clamp((length + .12 - t) / .2, 0, 1));
        Add(
            at,
            length + .12,
            volume,
            t => pitch * (1 + .004 * Math.Min(1, t) * Math.Sin(t * 30)),
            Speak,
            static (_, p) => Sine(p) + .12f * Sine(2 * p) + .16f * Sine(3 * p)
        );
        return Breath(at, length + .12, _ => pitch * 2, t => volume * .25f * Speak(t), .2f);
    }

    // ---- the whole

    /// <summary>Walls around it: four echoes that return ever softer and duller.</summary>
    /// <param name="wet">how much of what is heard comes from them</param>
    public Synth Room(float wet)
    {
        var around = new float[_samples.Length];
        foreach (double seconds in new[] { .0297, .0371, .0411, .0437 })
        {
            var echo = new float[(int)(seconds * Rate)];
            float dull = 0,
                back = MathF.Pow(.001f, (float)seconds / 2.2f);
            for (int i = 0; i < _samples.Length; i++)
            {
                ref float late = ref echo[i % echo.Length];
                around[i] += late / 4;
                dull += .55f * (late - dull);
                late = _samples[i] + dull * back;
            }
        }
        // so many that one hears none
        foreach (double seconds in new[] { .005, .0017 })
        {
            var line = new float[(int)(seconds * Rate)];
            for (int i = 0; i < around.Length; i++)
            {
                ref float late = ref line[i % line.Length];
                float now = around[i];
                (around[i], late) = (late - .7f * now, now + .7f * (late - .7f * now));
            }
        }
        for (int i = 0; i < _samples.Length; i++)
            _samples[i] += wet * around[i];
        return this;
    }

    /// <summary>At a loudness, with a soft end.</summary>
    public short[] Finish(float peak) => Finish(VolumeFor(peak), _samples.Length / 6);

    /// <summary>With which its loudest moment is as loud as that.</summary>
    public float VolumeFor(float peak) => peak / Math.Max(1e-6f, _samples.Max(Math.Abs));

    /// <param name="fade">samples that the end takes; a piece that is continued has none</param>
    public short[] Finish(float volume, int fade)
    {
        int last = _samples.Length - 1;
        return Write(_lead, last + 1 - _lead, (s, i) => s * volume * (last - i < fade ? (float)(last - i) / fade : 1));
    }

    /// <summary>
    /// Three pieces of one long sound. The middle goes around without a seam: its end is led over into the seconds before its
    /// beginning. Those come first, out of silence; the last piece takes over from any place and fades.
    /// </summary>
    /// <param name="lead">seconds at the beginning that only lead into it</param>
    public short[][] Around(float volume, double lead)
    {
        int n = (int)(lead * Rate),
            length = _samples.Length - n;
        return
        [
            Write(0, n, (s, i) => s * volume * i / n),
            Write(n, length, (s, i) => volume * (i < length - n ? s : Lead(s, _samples[i - length + n], (i - length + n + 1f) / n))),
            Write(n, 2 * n, (s, i) => s * volume * (1 - i / (2f * n))),
        ];
    }

    private static float Lead(float from, float to, float t) => from * MathF.Cos(t * MathF.PI / 2) + to * MathF.Sin(t * MathF.PI / 2);

    private short[] Write(int from, int count, Func<float, int, float> shape)
    {
        var written = new short[count];
        for (int i = 0; i < count; i++)
            written[i] = (short)(Math.Clamp(shape(_samples[from + i], i), -1, 1) * 32767);
        return written;
    }
}
