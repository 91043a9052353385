using System.Globalization;

namespace Quarrymoor.Art.Sounds;

/// <summary>
/// A slow tune that goes around. It begins with its last two bars, and each piece with what still rings of those: so its pieces
/// join in any order.
/// </summary>
/// <param name="play">lays one bar over what is there, from a time on</param>
/// <param name="score">
/// a line for each bar, "root | melody", in half tones above the D in the middle; the melody's notes share the bar evenly, and a point is
/// a rest
/// </param>
/// <param name="last">the bar with which it ends when it is stopped</param>
internal sealed class Tune(double beatsAMinute, Action<Synth, Tune.Bar> play, string score, string last)
{
    private const int Rate = 24_000,
        Before = 2;
    private const double Rings = 4;

    /// <summary>All tunes are equally loud, whatever they are played on.</summary>
    private const float Loudness = .04f;

    private readonly string[] _bars = score.Split('\n');
    private readonly double _beat = 60 / beatsAMinute;

    /// <summary>How it begins, goes around, and ends.</summary>
    public short[][] Render()
    {
        var body = Render(_bars);
        float volume = Loudness / body.Loudness;
        return
        [
            Render(_bars[^Before..], continues: false).Finish(volume, 0),
            body.Finish(volume, 0),
            Render([last], rings: Rings).Finish(volume, (int)(Rings * Rate)),
        ];
    }

    private Synth Render(string[] bars, bool continues = true, double rings = 0)
    {
        string[] before = continues ? _bars[^Before..] : [];
        var s = new Synth(bars.Length * 4 * _beat + rings, Rate, lead: before.Length * 4 * _beat);
        int at = -before.Length;
        foreach (string bar in before.Concat(bars))
            play(s, new(bar, at++ * 4 * _beat, _beat));
        return s.Room(.22f);
    }

    internal readonly struct Bar
    {
        public readonly double At,
            Beat,
            Root,
            Fifth;
        public readonly double[] Notes;

        public Bar(string written, double at, double beat)
        {
            (At, Beat) = (at, beat);
            string[] parts = written.Split('|');
            int root = int.Parse(parts[0], CultureInfo.InvariantCulture);
            (Root, Fifth) = (Pitch(root) / 4, Pitch(root + 7) / 4);
            Notes =
            [
                .. parts[1]
                    .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                    .Select(static n => n == "." ? 0 : Pitch(int.Parse(n, CultureInfo.InvariantCulture))),
            ];
        }

        /// <summary>Each note of the melody: when, how high, and how long until the next.</summary>
        public void Sing(Action<double, double, double> note)
        {
            double step = 4 * Beat / Notes.Length;
            for (int i = 0; i < Notes.Length; i++)
            {
                if (Notes[i] == 0)
                    continue;
                int next = i + 1;
                while (next < Notes.Length && Notes[next] == 0)
                    next++;
                note(At + i * step + .011 * (i % 3), Notes[i], (next - i) * step); // nobody plays like a clock
            }
        }

        /// <summary>Something on several moments of the bar, counted in beats.</summary>
        public void On(ReadOnlySpan<double> beats, Action<double> play)
        {
            foreach (double beat in beats)
                play(At + beat * Beat);
        }

        private static double Pitch(int halfTones) => 293.66 * Math.Pow(2, halfTones / 12.0);
    }
}
