/*
 * Keeps a table of sounds as recipes: a sample rate, the names of the pieces, and a function that
 * synthesizes them. Building the table renders nothing; the work is done when Make is called.
 * Names and the arrays from Make belong together by position, so a one-shot gives one array and a
 * loop three, in the order intro, body, outro. SoundEvents asks for these pieces by the same
 * names, so a name changed here must be changed there too.
 */
namespace Quarrymoor.Art.Sounds;

/// <summary>Every sound of the game by name: wood, stone, brass and felt, and for each act one slow tune on few instruments.</summary>
public static class Recipes
{
    /// <param name="Names">of the pieces that it makes</param>
    public sealed record Recipe(int Rate, string[] Names, Func<short[][]> Make);

    /// <summary>
    /// The rate given here has to agree with the default rate of Synth, since the samples
    /// themselves carry none. Finish scales the loudest sample to the peak, so volumes inside a
    /// recipe only weigh its parts against each other, and it fades the last sixth: of .3 s, the
    /// last .05 s.
    /// </summary>
    private static Recipe Short(string name, double seconds, float peak, Action<Synth> make) => new(48_000, [name], () =>
        {
            // A new synth for each call, with an empty buffer and the same noise seed, so a recipe
            // gives the same samples each time.
            var s = new Synth(seconds);
            make(s);
            return [s.Finish(peak)];
        });

    /// <summary>The same in turn a little different: NAME-1, NAME-2 …</summary>
    private static IEnumerable<Recipe> Several(int count, string name, double seconds, float peak, Action<Synth, int> make) =>
        Enumerable.Range(0, count).Select(i => Short($"{name}-{i + 1}", seconds, peak, s => make(s, i)));

    /// <summary>What begins, goes around and ends.</summary>
    private static Recipe Loop(string name, Func<short[][]> make) => new(24_000, [$"{name}-intro", $"{name}-body", $"{name}-outro"], make);

    /// <summary>Pieces that fall, later and later, softer and softer.</summary>
    private static void Rubble(Synth s, int count, double from, double pitch, int kind)
    {
        // The gaps widen with the square: of 14 pieces the last falls .54 s after the first, at
        // .12 instead of .5. As 7 and 11 share no divisor, eleven pieces in a row differ in pitch;
        // kind shifts where that row begins.
        for (int i = 0; i < count; i++)
            s.Stone(from + i * i * .0032, pitch + 37 * ((i * 7 + kind * 3) % 11), .5f / (1 + i * .25f));
    }

    /// <summary>Heavy, over stone: it grinds and catches.</summary>
    private static short[][] Drag()
    {
        // The rate must be the one that Loop states.
        var s = new Synth(2.2, 24_000);
        s.Breath(0, 2.2, t => 240 + 60 * Math.Sin(t * 17), t => .8f + .2f * MathF.Sin((float)t * 31), .5f)
            .Breath(0, 2.2, _ => 900, t => .25f * MathF.Abs(MathF.Sin((float)t * 23)), .4f);
        // The knocks lie between .35 and 1.68 s and have died before 2.0 s, so none falls into the
        // .2 s that Around blends at the seam.
        for (int i = 0; i < 8; i++)
            s.Stone(.35 + i * .19, 130 + 17 * (i * 5 % 7), .12f);
        // Of 2.2 s the first .2 s are the intro, the other 2.0 s go around, and the outro takes .4
        // s.
        return s.Around(s.VolumeFor(.3f), .2);
    }

    /// <summary>A brass ring over its teeth.</summary>
    private static short[][] Turn()
    {
        var s = new Synth(1.3, 24_000);
        s.Breath(0, 1.3, _ => 420, _ => .1f, .4f);
        // The body lasts 1.3 - .1 = 1.2 s, just ten teeth of .12 s. The eleventh, at 1.24 s, meets
        // the first, at .04 s, in the blended end, so the beat goes on over the seam. Change
        // length, lead or spacing only together.
        for (int i = 0; i < 11; i++)
            s.Brass(.04 + i * .12, 940 + 60 * (i % 3), .012, .35f).Wood(.04 + i * .12, 310, .2f);
        return s.Around(s.VolumeFor(.22f), .1);
    }

    public static readonly IReadOnlyList<Recipe> All =
    [
        // ---- the interface
        Short("press", .12, .35f, s => s.Wood(0, 520, 1)),
        Short("brass", .3, .4f, s => s.Wood(0, 380, .6f).Brass(.004, 1240, .05, .5f)),
        Short("popup-open", .35, .35f, s => s.Glide(0, .22, 240, 420, .5f).Felt(.14, 660, .06, .6f)),
        Short("popup-close", .25, .3f, s => s.Glide(0, .18, 400, 230, .5f).Wood(.13, 300, .5f)),
        Short("refusal", .3, .4f, s => s.Wood(0, 190, 1).Wood(.09, 150, 1)),
        Short("level-up", 1.8, .6f, s =>
        {
            double[] notes = [523, 659, 784, 1047];
            // Each bell would ring 4.9 s; the buffer cuts it at 1.8 s, and the fade over the last
            // .3 s hides the cut.
            for (int i = 0; i < 4; i++)
                s.Bell(i * .13, notes[i], .6f);
            s.Strings(.1, 1, 262, .5f);
        }),
        Short("arrival", 2.2, .4f, s =>
            s.Felt(0, 293.66, .5, .6f).Felt(.2, 440, .5, .5f).Felt(.42, 587.33, .7, .6f).Bell(.44, 1174.66, .07f)
        ),
        // ---- people
        .. Several(4, "step-stone", .12, .3f, (s, i) =>
            s.Stone(0, 196 + 19 * (i * 2 % 4), .7f).Dust(0, .016, 1700 + 180 * i, .3f).Dust(.04, .012, 2300 - 150 * i, .16f)
        ),
        .. Several(4, "step-grass", .16, .22f, (s, i) => s.Dust(0, .022, 520 + 60 * i, .9f).Dust(.02 + .006 * i, .03, 2100 + 240 * i, .6f)),
        .. Several(4, "step-wood", .16, .3f, (s, i) => s.Wood(0, 142 + 13 * (i * 3 % 4), 1).Wood(.035, 208 + 9 * i, .25f)),
        .. Several(3, "swing", .44, .22f, (s, i) =>
            s.Breath(.14, .26, t => 420 + 90 * i + 5200 * t, t => MathF.Pow(MathF.Sin(MathF.PI * (float)Math.Min(1, t / .26)), 3), .35f)
        ),
        // ---- stone: what is soft crumbles, what is hard cracks first
        .. Several(3, "stone-breaks", .8, .6f, (s, i) =>
        {
            s.Stone(0, 95 + 9 * i, 1.2f).Dust(0, .12, 500 + 50 * i, 1.4f);
            Rubble(s, 14, .05, 220, i);
        }),
        .. Several(3, "rock-breaks", 1.2, .7f, (s, i) =>
        {
            s.Brass(0, 640 + 40 * i, .03, .5f).Stone(0, 140, 1).Dust(0, .02, 2600, 1.2f);
            s.Stone(.07, 58 + 5 * i, 1.8f).Dust(.07, .2, 260, 2);
            // The last of the 18 falls at 1.05 s. From the twentieth on they would start after the
            // end at 1.2 s and be dropped without an error.
            Rubble(s, 18, .13, 130, i);
        }),
        Loop("drag", Drag),
        Loop("turn", Turn),
        // ---- things
        Short("chest-opens", .8, .55f, s =>
            s.Wood(0, 240, .8f).Glide(.05, .3, 160, 240, .4f).Brass(.3, 1320, .16, .5f).Brass(.38, 1760, .2, .5f)
        ),
        Short("lever", .4, .5f, s => s.Wood(0, 300, .7f).Glide(.02, .12, 180, 120, .5f).Brass(.14, 700, .06, .8f)),
        Short("door", .9, .55f, s => s.Glide(0, .5, 90, 130, .8f).Dust(.05, .12, 300, .5f).Wood(.55, 120, 1).Stone(.56, 90, .8f)),
        Short("bell", 2.4, .5f, s => s.Bell(0, 587, 1)),
        // ---- finds touch the ground twice before they fly
        .. Several(3, "find-bounces", .8, .22f, (s, i) =>
            s.Brass(.41, 1568 + 130 * i, .035, .6f).Wood(.41, 700, .3f).Brass(.6, 1760 + 130 * i, .03, .35f)
        ),
        .. Several(3, "find-arrives", .35, .32f, (s, i) =>
            s.Felt(0, 880 * Math.Pow(2, (i * 2 % 3) / 6.0), .05, .6f).Felt(.07, 1174.66 * Math.Pow(2, (i * 2 % 3) / 6.0), .07, .7f)
        ),
        // ---- what goes on and on
        .. Airs.Names.Select(static name => Loop("air-" + name, () => Airs.Render(name))),
        .. Tunes.All.Select(static tune => Loop("music-" + tune.Key, tune.Value.Render)),
    ];
}
