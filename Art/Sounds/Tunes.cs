/*
 * Holds each tune as a tempo, a function that plays one bar, a score and a closing bar.
 * Tune.Render calls the function for bar after bar, all into one Synth, and then brings the result
 * to a common loudness, so the volumes here only balance the instruments within a tune. Root and
 * Fifth of a bar lie two octaves below what is written, the melody as written; hence the many
 * factors of 2 and 4. Recipes and SoundEvents build their names from the keys.
 */
namespace Quarrymoor.Art.Sounds;

/// <summary>
/// The camp, the map, and each place: what belongs to one act shares its instruments and its key, and each place has a tune of its own
/// that is about what one does there.
/// </summary>
internal static class Tunes
{
    /// <summary>
    /// Places in a bar of four beats, for Bar.On, which turns them into seconds.
    /// </summary>
    private static readonly double[] EveryBeat = [0, 1, 2, 3],
        EveryHalf = [0, .5, 1, 1.5, 2, 2.5, 3, 3.5];

    /// <summary>
    /// Each line of a score is a bar of four beats, and its notes and points share it evenly: four
    /// make beats, eight half beats, six two thirds of a beat. At 80 beats a minute "5 | 9 12 9 ."
    /// lasts 3 s over a root of 98 Hz, and its last note counts as 1.5 s, since a rest lengthens
    /// the note before it. A score needs two bars at least, because the last two also serve as
    /// intro and lead, and no empty line, which would fail to parse.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Tune> All = new Dictionary<string, Tune>
    {
        // plucked, a little quicker; somebody hums over the ledger
        ["camp"] = new(
            80,
            (s, bar) =>
            {
                // Strings ring .8 s beyond their length and take .7 s to rise, so the chords of
                // two bars overlap and leave no hole.
                s.Strings(bar.At, 4 * bar.Beat, bar.Fifth, .16f);
                bar.On([0, 2], at => s.Felt(at, bar.Root * 2, .35, .45f));
                bar.On([1, 3], at => s.Felt(at, bar.Fifth * 2, .35, .28f));
                // The length is ignored, as felt dies away by itself. Half a beat later each note
                // comes back very faintly, an octave lower.
                bar.Sing((at, pitch, _) => s.Felt(at, pitch, .5, .5f).Felt(at + bar.Beat / 2, pitch / 2, .2, .08f));
            },
            """
            5 | 9 12 9 .
            0 | 7 . 4 .
            2 | 5 9 5 2
            -2 | 5 . 2 .
            5 | 9 . 12 14
            0 | 12 9 7 .
            -2 | 5 . 2 .
            5 | 5 . . .
            """,
            "5 | 5 . . ."
        ),

        // strings and a bell or two over the fog
        ["map"] = new(
            60,
            (s, bar) =>
            {
                Strings(s, bar, 2, .3f);
                // Adds the root an octave below the pair above: for -3 that is 61.7 Hz under 123.5
                // Hz.
                s.Strings(bar.At, 4 * bar.Beat, bar.Root, .2f);
                // The brass dies much faster than the felt, so it only colours the beginning of a
                // note.
                bar.Sing((at, pitch, _) => s.Felt(at, pitch, .9, .38f).Brass(at, pitch * 2, .25, .05f));
            },
            """
            -3 | 4 . . 7
            -7 | 9 . 7 .
            0 | 4 . . 2
            -5 | 2 . -1 .
            -3 | 0 4 9 .
            -7 | 12 . 11 9
            -5 | 7 . . .
            -3 | 4 . . .
            """,
            "-3 | 4 . . ."
        ),

        // ---- the upper terraces, in D: felt hammers, strings, a glint of brass

        ["gatehouseyard"] = new(
            66,
            (s, bar) =>
            {
                Strings(s, bar, 1, .34f);
                // One stroke for each half of the bar, first the root, then the fifth.
                s.Felt(bar.At, bar.Root * 2, .9, .4f).Felt(bar.At + 2 * bar.Beat, bar.Fifth * 2, .8, .25f);
                bar.Sing((at, pitch, _) => Hammer(s, at, pitch));
            },
            """
            0 | 0 4 7 .
            -3 | 9 7 4 .
            5 | 5 9 12 11
            -5 | 9 . 7 .
            -3 | 4 5 7 .
            -7 | 9 . 5 4
            -5 | 2 4 2 -1
            0 | 2 . 0 .
            """,
            "0 | 0 . . ."
        ),

        // three steps up, and a look back
        ["heathersteps"] = new(
            58,
            (s, bar) =>
            {
                Strings(s, bar, 2, .2f);
                // Root and fifth take turns every two thirds of a beat, the same grid as the six
                // places in each line of the score. With another number of places there the melody
                // would run across it.
                bar.On([0, 4 / 3.0, 8 / 3.0], at => s.Felt(at, bar.Root * 2, .5, .3f));
                bar.On([2 / 3.0, 2, 10 / 3.0], at => s.Felt(at, bar.Fifth * 4, .3, .12f));
                bar.Sing((at, pitch, _) => Hammer(s, at, pitch));
            },
            """
            -7 | 5 . 9 . 12 .
            -5 | 11 . 9 . 7 .
            -3 | 9 . 12 . 14 .
            2 | 14 . 11 . 7 .
            -7 | 5 . 9 . 12 14
            0 | 16 . 14 . 9 .
            -5 | 11 . 9 7 4 .
            0 | 7 . 4 . . .
            """,
            "0 | 0 . . . . ."
        ),

        // everything is counted, twice
        ["countinghouse"] = new(
            76,
            (s, bar) =>
            {
                s.Strings(bar.At, 4 * bar.Beat, bar.Root, .16f);
                // A knock on the beat and a lower one half a beat later make eight a bar, one for
                // each place in the score.
                bar.On(EveryBeat, at => s.Wood(at, 620, .05f).Wood(at + bar.Beat / 2, 470, .03f));
                bar.On([0, 2], at => s.Felt(at, bar.Root * 2, .25, .4f));
                bar.Sing((at, pitch, _) => s.Felt(at, pitch, .22, .5f).Wood(at, pitch, .12f));
            },
            """
            -3 | -3 . 0 . 4 . 0 .
            -3 | 2 . 0 . -3 . . .
            2 | 2 . 5 . 9 . 5 .
            -5 | 7 . 4 . -1 . . .
            -3 | -3 . 0 . 4 . 7 .
            -7 | 9 . 7 . 5 . 2 .
            4 | 4 . 8 . 11 . 8 .
            -3 | 9 . . . . . . .
            """,
            "-3 | 9 . . -3 . . . ."
        ),

        // the second half is the first one, seen in a mirror; each note comes back fainter
        ["mirrorrow"] = new(
            60,
            (s, bar) =>
            {
                Strings(s, bar, 2, .18f);
                bar.Sing(
                    (at, pitch, _) =>
                    {
                        // The note and three returns, .75 beats apart, at 1, 1/2, 1/5 and 1/10 of
                        // the volume. The last comes 2.25 beats late and may fall into the next
                        // bar; at the start of the body those of the bars before are there too, as
                        // Tune plays two bars of lead.
                        for (int back = 0; back < 4; back++)
                            s.Brass(at + back * .75 * bar.Beat, pitch, .5, .2f / (1 + back * back))
                                .Felt(at + back * .75 * bar.Beat, pitch, .6, .34f / (1 + back * back));
                    }
                );
            },
            """
            0 | 7 . 12 .
            -7 | 16 . 14 .
            -3 | 9 . 12 .
            -5 | 11 . . 7
            -5 | 7 . . 11
            -3 | 12 . 9 .
            -7 | 14 . 16 .
            0 | 12 . 7 .
            """,
            "0 | 12 . . ."
        ),

        // the ground rises a step with each bar, and comes down again
        ["oldlift"] = new(
            63,
            (s, bar) =>
            {
                Strings(s, bar, 1, .3f);
                bar.On(EveryBeat, at => s.Felt(at, bar.Root * 2, .4, .26f).Wood(at + bar.Beat / 2, 150, .1f));
                // Two clicks in the last half beat lead into the next bar.
                bar.On([3.5, 3.75], at => s.Brass(at, 900, .02, .06f));
                bar.Sing((at, pitch, _) => Hammer(s, at, pitch));
            },
            """
            0 | 0 . . 7
            2 | 2 . . 9
            4 | 4 . . 11
            5 | 5 . 12 9
            7 | 7 . 14 11
            5 | 9 . 12 .
            2 | 7 . 5 .
            -5 | 2 . -1 .
            """,
            "0 | 0 . . ."
        ),

        // ---- the drowned galleries, in A minor: a wooden pipe, low strings, drops

        ["sluicecourt"] = new(
            58,
            (s, bar) =>
            {
                Strings(s, bar, 1, .26f);
                // For the root -5 these are 110, 165, 220 and 330 Hz.
                double[] run = [bar.Root * 2, bar.Fifth * 2, bar.Root * 4, bar.Fifth * 4];
                // Eight half beats go up and down again, 0 1 2 3 3 2 1 0, so the top and the
                // bottom are each struck twice in a row.
                for (int i = 0; i < 8; i++)
                    s.Felt(bar.At + i * bar.Beat / 2, run[i < 4 ? i : 7 - i], .4, .2f);
                // A pipe holds its tone, so here the length counts: in "7 . 10 ." each note sounds
                // for two beats.
                bar.Sing((at, pitch, length) => s.Pipe(at, length, pitch, .3f));
            },
            """
            -5 | 7 . 10 .
            -9 | 12 . 10 .
            -2 | 14 . 10 .
            -7 | 12 . 9 .
            0 | 12 . 15 .
            -5 | 14 . 10 .
            -9 | 12 10 7 .
            -10 | 9 . 6 .
            """,
            "-5 | 7 . . ."
        ),

        // whoever pushes sings, and the wheels answer
        ["barrowlane"] = new(
            68,
            (s, bar) =>
            {
                Strings(s, bar, 1, .2f);
                // The stone keeps its pitch whatever the harmony is; only the felt follows the
                // root.
                bar.On([0, 2], at => s.Stone(at, 82, .4f).Felt(at, bar.Root * 2, .4, .4f));
                bar.On([1, 3, 3.5], at => s.Wood(at, 170, .12f));
                // At most 1.5 beats, so even a note with three rests after it, four beats long,
                // breaks off and leaves the knocks alone. The pipe sings an octave below the
                // written note, the felt at its height.
                bar.Sing((at, pitch, length) => s.Pipe(at, Math.Min(length, 1.5 * bar.Beat), pitch / 2, .3f).Felt(at, pitch, .3, .18f));
            },
            """
            -5 | 7 7 10 7
            -5 | 5 . 2 .
            0 | 0 0 2 5
            -5 | 7 . . .
            -2 | 10 10 12 10
            -7 | 9 . 5 .
            0 | 5 3 0 2
            -5 | 7 . . .
            """,
            "-5 | 7 . . ."
        ),

        // hardly a tune: one listens for the next step
        ["dimstair"] = new(
            46,
            (s, bar) =>
            {
                Strings(s, bar, 1, .3f);
                // With a half-life of 1.4 s this rings up to 9.8 s, well into the next bar, which
                // begins after 5.2 s.
                s.Felt(bar.At, bar.Root * 2, 1.4, .2f);
                bar.Sing((at, pitch, _) => s.Felt(at, pitch, 1.2, .3f).Felt(at + 1.5 * bar.Beat, pitch * 2, .6, .05f));
            },
            """
            -10 | . . 2 .
            -10 | . 3 . 2
            -5 | 7 . . .
            -9 | . . 10 .
            -10 | . . 9 .
            0 | 5 . 3 .
            -9 | -2 . . .
            -10 | 2 . . .
            """,
            "-10 | 2 . . ."
        ),

        // three voices, as there are three colours
        ["filterhall"] = new(
            60,
            (s, bar) =>
            {
                Strings(s, bar, 1, .24f);
                // Begins anew with each bar and counts notes that sound, not places, since Sing
                // skips the rests.
                int voice = 0;
                bar.Sing(
                    (at, pitch, _) =>
                    {
                        // The count goes up within this test, so the next one sees the new value:
                        // notes 1 and 4 get the pipe, 3 and 6 the brass, 2 and 5 neither. The pipe
                        // lasts 1.6 beats while notes come every two thirds, so it sounds on under
                        // the others.
                        if (voice++ % 3 == 0)
                            s.Pipe(at, 1.6 * bar.Beat, pitch, .14f);
                        else if (voice % 3 == 0)
                            s.Brass(at, pitch * 2, .3, .06f);
                        // Outside the choice: felt carries the whole melody, and the other two
                        // only colour it.
                        s.Felt(at, pitch, .5, .3f);
                    }
                );
            },
            """
            -2 | -2 2 5 10 5 2
            -9 | 3 7 10 15 10 7
            -5 | 7 10 14 19 14 10
            -7 | 5 9 12 17 12 9
            -2 | 2 5 10 14 10 5
            0 | 3 7 12 15 12 7
            -9 | 3 7 10 14 10 7
            -7 | 5 9 12 . . .
            """,
            "-2 | 10 . . . . ."
        ),

        // two strokes of the piston a beat; above them the longest breath of the act
        ["pump"] = new(
            72,
            (s, bar) =>
            {
                Strings(s, bar, 1, .28f);
                // Eight strokes a bar, .42 s apart; the short half-life of .16 s keeps them
                // separate.
                bar.On(EveryHalf, at => s.Felt(at, bar.Root * 2, .16, .34f));
                bar.On([0, 2], at => s.Stone(at, 66, .5f));
                bar.On([1, 3], at => s.Brass(at, 420, .03, .08f));
                bar.Sing((at, pitch, length) => s.Pipe(at, length, pitch, .3f).Pipe(at, length, pitch / 2, .16f));
            },
            """
            -5 | 7 . 7 9
            -5 | 10 . 9 7
            -9 | 10 . 12 .
            -7 | 9 . 5 .
            -5 | 14 . 14 12
            -2 | 10 . 14 .
            -9 | 12 10 9 7
            -10 | 6 . 9 .
            """,
            "-5 | 7 . . ."
        ),

        // ---- the kiln roads, in D minor: deep felt over embers

        ["kilns"] = new(
            54,
            (s, bar) =>
            {
                Strings(s, bar, 1, .36f);
                // The root is not doubled here as in the other tunes: for 0 it is 73.4 Hz. The
                // strokes are 1.5 beats apart, but only one beat before the next bar.
                bar.On([0, 1.5, 3], at => s.Felt(at, bar.Root, .8, .4f));
                // Both voices lie an octave below the score; the pipe holds for the length of the
                // note while the felt fades.
                bar.Sing((at, pitch, length) => s.Felt(at, pitch / 2, .9, .4f).Pipe(at, length, pitch / 2, .1f));
            },
            """
            0 | 0 . 3 .
            -4 | 3 . 0 .
            -7 | 5 . 8 .
            -5 | 7 . 11 .
            0 | 12 . 10 8
            -4 | 8 . 5 .
            -7 | 7 5 3 2
            -5 | 2 . -1 .
            """,
            "0 | 0 . . ."
        ),

        // ---- the puzzles of the day: one looks, and looks again

        ["puzzle"] = new(
            84,
            (s, bar) =>
            {
                s.Strings(bar.At, 4 * bar.Beat, bar.Fifth, .1f);
                // The second stroke falls on the sixth of the eight places, where the odd bars of
                // the score have a note and the even ones a rest.
                bar.On([0, 2.5], at => s.Felt(at, bar.Root * 2, .3, .4f));
                bar.Sing((at, pitch, _) => s.Felt(at, pitch, .2, .45f).Wood(at, pitch * 2, .1f));
            },
            """
            0 | 0 . 4 7 . 4 9 .
            0 | 7 . . 4 . . . .
            -7 | 5 . 9 12 . 9 14 .
            -7 | 12 . . 9 . . . .
            -3 | 9 . 4 9 . 11 12 .
            2 | 11 . . 7 . . . .
            -5 | 11 . 9 7 . 4 2 .
            0 | 4 . . 0 . . . .
            """,
            "0 | 4 . . 0 . . . ."
        ),
    };

    /// <summary>What lies under a bar: its root and its fifth.</summary>
    private static void Strings(Synth s, Tune.Bar bar, double octave, float volume) =>
        s.Strings(bar.At, 4 * bar.Beat, bar.Root * octave, volume).Strings(bar.At, 4 * bar.Beat, bar.Fifth * octave, volume * .6f);

    /// <summary>
    /// The melody voice of three tunes, so a change here alters them all. Felt at the written
    /// pitch, with a short, faint brass an octave above for the stroke itself.
    /// </summary>
    private static void Hammer(Synth s, double at, double pitch) => s.Felt(at, pitch, .75, .5f).Brass(at, pitch * 2, .12, .04f);
}
