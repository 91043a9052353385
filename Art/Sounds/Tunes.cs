namespace Quarrymoor.Art.Sounds;

/// <summary>
/// A slow tune in bars of four. Intro and body end on the same two bars, and what follows them begins with what still rings of
/// those: so its pieces join in any order.
/// </summary>
internal sealed class Tune(double beatsAMinute, Action<Synth, Tune.Bar, double, double> play, Tune.Bar[] intro, Tune.Bar[] body,
    Tune.Bar[] outro)
{
    internal readonly record struct Bar(double Root, double Fifth, double[] Melody);

    private const int Rate = 24_000, None = 99;
    private const double Rings = 4;
    private readonly double _beat = 60 / beatsAMinute;

    public short[] Intro() => Render(intro);
    public short[] Body() => Render(body, continues: true);
    public short[] Outro() => Render(outro, continues: true, ends: true);

    private short[] Render(Bar[] bars, bool continues = false, bool ends = false)
    {
        var s = new Synth(bars.Length * 4 * _beat + (ends ? Rings : 0), Rate);
        if (continues) for (int b = 1; b <= 2; b++) play(s, body[^b], -4 * _beat * b, _beat);
        for (int b = 0; b < bars.Length; b++) play(s, bars[b], b * 4 * _beat, _beat);
        return s.Finish(.33f, ends ? (int)(Rings * s.Rate) : 0);
    }

    /// <summary>Half tones above the D in the middle; the root sounds two octaves lower.</summary>
    private static double Note(int halfTones) => 293.66 * Math.Pow(2, halfTones / 12.0);
    private static Bar Make(int root, params int[] melody) =>
        new(Note(root) / 4, Note(root + 7) / 4, [.. melody.Select(m => m == None ? 0 : Note(m))]);

    // ---- the upper terraces, in D

    private static readonly Bar[] TerracesEnd = [Make(-5, 2, 4, 2, -1), Make(0, 2, None, 0, None)];

    public static readonly Tune Terraces = new(66, (s, bar, at, beat) =>
    {
        s.Strings(at, 4 * beat, bar.Root, .34f).Strings(at, 4 * beat, bar.Fifth, .2f);
        s.Felt(at, bar.Root * 2, .9, .4f).Felt(at + 2 * beat, bar.Fifth * 2, .8, .25f);
        for (int i = 0; i < 4; i++)
            if (bar.Melody[i] > 0)
                s.Felt(at + i * beat + .012 * (i % 3), bar.Melody[i], .75, .5f).Brass(at + i * beat, bar.Melody[i] * 2, .12, .04f);
    },
        [Make(0, None, None, 7, None), Make(-3, 4, None, 2, None), .. TerracesEnd],
        [Make(0, 0, 4, 7, None), Make(-3, 9, 7, 4, None), Make(5, 5, 9, 12, 11), Make(-5, 9, None, 7, None), Make(-3, 4, 5, 7, None),
            Make(-7, 9, None, 5, 4), .. TerracesEnd],
        [Make(5, 9, 7, 5, 4), Make(-5, 2, None, -1, None), TerracesEnd[1]]);

    // ---- the camp, in G: plucked, a little quicker, somebody hums over the ledger

    private static readonly Bar[] CampEnd = [Make(-2, 5, None, 2, None), Make(5, 5, None, None, None)];

    public static readonly Tune Camp = new(80, (s, bar, at, beat) =>
    {
        s.Strings(at, 4 * beat, bar.Fifth, .16f);
        for (int i = 0; i < 4; i++) s.Felt(at + i * beat, i % 2 == 0 ? bar.Root * 2 : bar.Fifth * 2, .35, i == 0 ? .5f : .28f);
        for (int i = 0; i < 4; i++)
            if (bar.Melody[i] > 0)
            s.Felt(at + i * beat + .01 * (i % 2), bar.Melody[i], .5, .5f).Felt(at + (i + .5) * beat, bar.Melody[i] / 2, .2, .08f);
    },
        CampEnd,
        [Make(5, 9, 12, 9, None), Make(0, 7, None, 4, None), Make(2, 5, 9, 5, 2), Make(-2, 5, None, 2, None), Make(5, 9, None, 12, 14),
        Make(0, 12, 9, 7, None), .. CampEnd],
        [Make(5, None, None, None, None)]);

    // ---- the map, in B minor: strings and a bell or two over the fog

    private static readonly Bar[] MapEnd = [Make(-5, 7, None, None, None), Make(-3, 4, None, None, None)];

    public static readonly Tune Map = new(60, (s, bar, at, beat) =>
    {
        s.Strings(at, 4 * beat, bar.Root * 2, .3f).Strings(at, 4 * beat, bar.Fifth * 2, .22f).Strings(at, 4 * beat, bar.Root, .2f);
        for (int i = 0; i < 4; i++)
            if (bar.Melody[i] > 0) s.Felt(at + i * beat, bar.Melody[i], .9, .38f).Brass(at + i * beat, bar.Melody[i] * 2, .25, .05f);
    },
        MapEnd,
        [Make(-3, 4, None, None, 7), Make(-7, 9, None, 7, None), Make(0, 4, None, None, 2), Make(-5, 2, None, -1, None),
        Make(-3, 0, 4, 9, None), Make(-7, 12, None, 11, 9), .. MapEnd],
        [Make(-3, None, None, None, None)]);
}
