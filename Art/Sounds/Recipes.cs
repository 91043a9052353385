namespace Quarrymoor.Art.Sounds;

/// <summary>Every sound of the game by name: wood, stone, brass and felt, and for each act one slow tune on few instruments.</summary>
public static class Recipes
{
    public sealed record Recipe(string Name, int Rate, Func<short[]> Make);

    private static Recipe Short(string name, double seconds, float peak, Action<Synth> make) => new(name, 48_000, () => { var s = new Synth(seconds); make(s); return s.Finish(peak); });

    // ---- the tune of the upper terraces: bars of four, slow, in D

    private const double Beat = 60 / 66.0;
    private readonly record struct Bar(double Root, double Fifth, double[] Melody);

    private static double Note(int halfTones) => 293.66 * Math.Pow(2, halfTones / 12.0);
    private static Bar Make(int root, params int[] melody) => new(Note(root) / 4, Note(root + 7) / 4, [.. melody.Select(m => m == 99 ? 0 : Note(m))]);

    // intro and body end on the same bar, and what follows them begins with what still rings of it: so they join in any order
    private static readonly Bar Last = Make(0, 2, 99, 0, 99);
    private static readonly Bar[] Intro = [Make(0, 99, 99, 7, 99), Make(-5, 99, 9, 7, 99), Make(-3, 4, 99, 2, 99), Last],
        Body = [Make(0, 0, 4, 7, 99), Make(-3, 9, 7, 4, 99), Make(5, 5, 9, 12, 11), Make(-5, 9, 99, 7, 99), Make(-3, 4, 5, 7, 99), Make(-7, 9, 99, 5, 4), Make(-5, 2, 4, 2, -1), Last],
        Outro = [Make(5, 9, 7, 5, 4), Make(-5, 2, 99, -1, 99), Last];

    private const double Rings = 4;

    private static short[] Tune(Bar[] bars, bool continues = false, bool ends = false)
    {
        var s = new Synth(bars.Length * 4 * Beat + (ends ? Rings : 0), 24_000);
        if (continues) Play(s, Last, -4 * Beat);
        for (int b = 0; b < bars.Length; b++) Play(s, bars[b], b * 4 * Beat);
        return s.Finish(.33f, ends ? (int)(Rings * s.Rate) : 0);
    }

    private static void Play(Synth s, Bar bar, double at)
    {
        s.Strings(at, 4 * Beat, bar.Root, .34f).Strings(at, 4 * Beat, bar.Fifth, .2f);
        s.Felt(at, bar.Root * 2, .9, .4f).Felt(at + 2 * Beat, bar.Fifth * 2, .8, .25f);
        for (int i = 0; i < 4; i++)
            if (bar.Melody[i] > 0) s.Felt(at + i * Beat + .012 * (i % 3), bar.Melody[i], .75, .5f).Brass(at + i * Beat, bar.Melody[i] * 2, .12, .04f);
    }

    // ---- all of them

    public static readonly IReadOnlyList<Recipe> All =
    [
        Short("press", .12, .35f, s => s.Wood(0, 520, 1)),
        Short("brass", .3, .4f, s => s.Wood(0, 380, .6f).Brass(.004, 1240, .05, .5f)),
        Short("popup-open", .35, .35f, s => s.Glide(0, .22, 240, 420, .5f).Felt(.14, 660, .06, .6f)),
        Short("popup-close", .25, .3f, s => s.Glide(0, .18, 400, 230, .5f).Wood(.13, 300, .5f)),
        Short("step", .1, .2f, s => s.Stone(0, 210, .7f).Dust(0, .02, 1800, .3f)),
        Short("dig", .3, .6f, s => s.Stone(0, 150, 1).Brass(0, 900, .04, .35f).Dust(.01, .05, 900, .8f)),
        Short("stone-breaks", .8, .7f, s =>
        {
            s.Stone(0, 95, 1.2f).Dust(0, .12, 500, 1.4f);
            for (int i = 0; i < 14; i++) s.Stone(.05 + i * i * .0032, 220 + 37 * (i * 7 % 11), .5f / (1 + i * .25f));
        }),
        Short("chest-opens", .8, .55f, s => s.Wood(0, 240, .8f).Glide(.05, .3, 160, 240, .4f).Brass(.3, 1320, .16, .5f).Brass(.38, 1760, .2, .5f)),
        Short("lever", .4, .5f, s => s.Wood(0, 300, .7f).Glide(.02, .12, 180, 120, .5f).Brass(.14, 700, .06, .8f)),
        Short("door", .9, .55f, s => s.Glide(0, .5, 90, 130, .8f).Dust(.05, .12, 300, .5f).Wood(.55, 120, 1).Stone(.56, 90, .8f)),
        Short("loot", .3, .4f, s => s.Felt(0, 880, .05, .6f).Felt(.07, 1175, .07, .7f)),
        Short("counter", .08, .25f, s => s.Brass(0, 2100, .012, .7f)),
        Short("level-up", 1.8, .6f, s => { double[] notes = [523, 659, 784, 1047]; for (int i = 0; i < 4; i++) s.Bell(i * .13, notes[i], .6f); s.Strings(.1, 1, 262, .5f); }),
        Short("refusal", .3, .4f, s => s.Wood(0, 190, 1).Wood(.09, 150, 1)),
        Short("bell", 2.4, .5f, s => s.Bell(0, 587, 1)),
        new("act1-intro", 24_000, () => Tune(Intro)),
        new("act1-body", 24_000, () => Tune(Body, continues: true)),
        new("act1-outro", 24_000, () => Tune(Outro, continues: true, ends: true)),
    ];
}
