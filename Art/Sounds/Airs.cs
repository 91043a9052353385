/*
 * Makes the background sound of each place by synthesis, from a table of recipes looked up by
 * name. Render gives a recipe a fresh Synth that is Lead seconds longer than the air itself, lets
 * it lay its sounds in, and then has Around work the lead in and bring the whole to the wanted
 * loudness. The recipes are put together from the helpers at the end: Wind and Water run through
 * the whole length, while Again scatters short sounds over it. They use no random numbers, only
 * sines and remainders of the running index.
 */
namespace Quarrymoor.Art.Sounds;

/// <summary>What is always there and nobody listens to: wind, water, and what they carry from far away. Each place has its own.</summary>
internal static class Airs
{
    private const double Lead = 2;
    private const int Rate = 24_000;

    /// <param name="Seconds">without those that lead into it: what beats regularly must fit into them</param>
    private sealed record Air(double Seconds, float Loudness, Action<Synth, double> Make);

    private static readonly Dictionary<string, Air> All = new()
    {
        ["camp"] = new(20, .014f, (s, end) =>
        {
            // The lower layer of this wind wanders between .45 and 1.55 times 200, that is 90 to
            // 310, and the upper one around 2.4 times as high. Neither ever falls silent.
            Wind(s, end, 200, .6f);
            Fire(s, end, .3, .03f);
            // somebody mends a lamp
            foreach (double at in new[] { 7, 7.7, 8.4, 15.2, 15.9 })
                s.Strike(at, 780, .06, .02f, (1, 1), (2.7f, .5f));
        }),
        ["forest"] = new(22, .016f, (s, end) =>
        {
            Wind(s, end, 340, 1);
            Curlew(s, 7, 7.5, 8.1, 14.6, 15.1);
        }),

        // ---- the upper terraces: wind, and what stands in it

        ["gatehouseyard"] = new(24, .016f, (s, end) =>
        {
            Wind(s, end, 260, 1);
            (double At, double Pitch)[] bells = [(8, 587), (9.1, 494), (10.5, 440), (18, 494), (19.4, 587)];
            // only the deep partials come that far
            foreach (var (at, pitch) in bells)
                s.Strike(at, pitch, .8, .11f, (.5, .5f), (1, 1), (1.5, .2f), (2, .15f));
        }),
        ["heathersteps"] = new(22, .014f, (s, end) =>
        {
            Wind(s, end, 420, .7f);
            Curlew(s, 11, 11.6, 19);
            // crickets in the heather, one near and one far
            Again(end, 1.9, (at, i) =>
            {
                // Nine short chirps 41 milliseconds apart make one call; every third call is the
                // near, loud cricket.
                for (int leg = 0; leg < 9; leg++)
                    s.Dust(at + leg * .041, .006, 3300, i % 3 == 0 ? .12f : .045f);
            });
        }),
        ["countinghouse"] = new(24, .009f, (s, end) =>
        {
            Wind(s, end, 130, .5f);
            // Tick and tock repeat every 2 seconds. Both the 24 seconds and the Lead are multiples
            // of that, so the beat goes on evenly where the air starts over.
            for (int i = 0; i < end; i++)
                s.Wood(i + .5, i % 2 == 0 ? 880 : 690, .035f); // a clock
            // In these curves t counts from the start of the breath. The half sine is 0 at both
            // ends only while its divisor equals the length, here .5; change them together.
            Again(end, 7, (at, _) => s.Breath(at, .5, t => 1500 + 2600 * t, t => .1f * MathF.Sin(MathF.PI * (float)t / .5f))); // a page
            Again(end, 11, (at, _) => s.Glide(at, .5, 120, 170, .03f)); // a board
        }),
        ["mirrorrow"] = new(24, .012f, (s, end) =>
        {
            Wind(s, end, 620, .6f);
            double[] glass = [1174.66, 1318.5, 1760, 1975.5, 2349.3];
            // Steps of 3 and 2 through five notes reach all of them in different orders: 0, 3, 1,
            // 4, 2 against 0, 2, 4, 1, 3.
            Again(end, 1.7, (at, i) => s.Brass(at, glass[i * 3 % 5], .35, .04f).Brass(at + .13, glass[i * 2 % 5], .25, .02f));
        }),
        ["oldlift"] = new(24, .015f, (s, end) =>
        {
            Wind(s, end, 220, 1);
            // ropes under load, and a loose chain
            Again(end, 3.4, (at, i) => s.Glide(at, .7, 105 + 20 * (i % 3), 150, .12f).Glide(at + .2, .4, 330, 290 + 20 * (i % 2), .04f));
            Again(end, 4.7, (at, _) => s.Brass(at, 1100, .03, .09f).Brass(at + .09, 1240, .03, .07f).Brass(at + .24, 1010, .03, .04f));
        }),

        // ---- the drowned galleries: water near and far, between walls

        ["sluicecourt"] = new(22, .016f, (s, end) =>
        {
            Water(s, end, 620, 1);
            // 5i modulo 7 visits all seven pitches in leaps, 300, 650, 510 and so on, and with
            // three volumes the pattern returns only after 21 drops.
            Again(end, .23, (at, i) => Drop(s, at, 300 + 70 * (i * 5 % 7), .06f + .05f * (i % 3)));
            s.Room(.5f);
        }),
        ["barrowlane"] = new(24, .011f, (s, end) =>
        {
            Wind(s, end, 95, 1);
            Again(end, 2.3, (at, i) => Drop(s, at, 640 + 110 * (i % 4), .06f));
            // a wheel somewhere
            Again(end, 9, (at, _) =>
            {
                s.Breath(at, 2.4, _ => 150, t => .5f * MathF.Sin(MathF.PI * (float)t / 2.4f));
                // The last of the nine knocks falls at .2 + 8 * .24 = 2.12, still within the
                // breath of 2.4 seconds.
                for (int i = 0; i < 9; i++)
                    s.Wood(at + .2 + i * .24, 190, .02f);
            });
            s.Room(.8f);
        }),
        ["dimstair"] = new(24, .006f, (s, end) =>
        {
            Wind(s, end, 60, 1);
            Again(end, 6, (at, i) => Drop(s, at, 820 - 90 * (i % 3), .07f));
            s.Room(1.2f);
        }),
        ["filterhall"] = new(24, .011f, (s, end) =>
        {
            Water(s, end, 900, .35f);
            Again(end, .09, (at, i) => Drop(s, at, 800 + 130 * (i * 7 % 11), .02f + .02f * (i % 3)));
            s.Room(.6f);
        }),
        ["pump"] = new(24, .016f, (s, end) =>
        {
            Water(s, end, 380, .6f);
            // A plain loop instead of Again, because a machine has to beat evenly. Twelve strokes
            // of 2 seconds fill the 24, so another length must stay a multiple of 2.
            for (double at = .3; at < end; at += 2)
            {
                s.Stone(at, 62, .22f).Felt(at, 65, .15, .2f).Stone(at + .9, 81, .12f);
                s.Breath(at + 1, .7, t => 2200 - 1200 * t, t => .14f * MathF.Sin(MathF.PI * (float)t / .7f)); // steam
            }
            s.Room(.4f);
        }),

        // ---- the kiln roads, and the small rooms of the day

        ["kilns"] = new(20, .015f, (s, end) =>
        {
            Wind(s, end, 90, 1.4f);
            Fire(s, end, .14, .05f);
            Again(end, 6, (at, _) => s.Stone(at, 70, .12f).Dust(at + .05, .2, 300, .06f));
        }),
        ["puzzle"] = new(22, .008f, (s, end) =>
        {
            Wind(s, end, 150, 1);
            Again(end, 5, (at, i) => Drop(s, at, 700 + 60 * (i % 3), .05f));
            Again(end, 8, (at, _) => s.Glide(at, .4, 140, 185, .03f));
            s.Room(.5f);
        }),

        // ---- what comes from a thing

        ["fire"] = new(9, .02f, (s, end) =>
        {
            Wind(s, end, 110, .8f);
            Fire(s, end, .11, .09f);
        }),
        ["water"] = new(5, .05f, (s, end) =>
        {
            Water(s, end, 480, 1);
            Again(end, .19, (at, i) => Drop(s, at, 260 + 60 * (i * 5 % 7), .1f));
        }),
    };

    public static IEnumerable<string> Names => All.Keys;

    /// <summary>Those that have a place.</summary>
    public static readonly string[] OfThings = ["fire", "water"];

    public static short[][] Render(string name)
    {
        // An unknown name throws here.
        var air = All[name];
        var s = new Synth(air.Seconds + Lead, Rate);
        air.Make(s, air.Seconds + Lead);
        // Loudness can only be measured once the recipe has run. The quotient is the gain that
        // brings it to the wanted level.
        return s.Around(air.Loudness / s.Loudness, Lead);
    }

    // ---- what they are made of

    /// <summary>Now and then, never quite when one expects it.</summary>
    private static void Again(double end, double every, Action<double, int> what)
    {
        // Each event has a slot of its own, as long as every, and only slots that end before the
        // end are used: 7 in 26 seconds gives three. With 0 the loop would not stop, so every must
        // be positive.
        for (int i = 0; (i + 1) * every < end; i++)
            what((i + .5 + .45 * Math.Sin(i * 2.7)) * every, i);
    }

    /// <summary>Two layers that rise and fall, never together.</summary>
    private static void Wind(Synth s, double seconds, double around, float volume) =>
        s.Breath(
                0,
                seconds,
                t => around * (1 + .35 * Math.Sin(t * .61) + .2 * Math.Sin(t * 1.37)),
                t => volume * (.55f + .25f * MathF.Sin((float)t * .53f) + .12f * MathF.Sin((float)t * 1.9f)),
                .45f
            )
            .Breath(
                0,
                seconds,
                t => around * 2.4 * (1 + .25 * Math.Sin(t * .83 + 2)),
                t => volume * (.16f + .1f * MathF.Sin((float)t * .71f + 1)),
                .3f
            );

    /// <summary>Steady as wind never is.</summary>
    private static void Water(Synth s, double seconds, double around, float volume) =>
        s.Breath(0, seconds, t => around * (1 + .1 * Math.Sin(t * 5.1) + .08 * Math.Sin(t * 8.3)), _ => volume * .5f, .8f)
            .Breath(
                0,
                seconds,
                t => around * 3 * (1 + .15 * Math.Sin(t * 3.7)),
                t => volume * (.18f + .05f * MathF.Sin((float)t * 2.3f)),
                .7f
            );

    /// <summary>A bubble closes: the pitch runs up.</summary>
    private static void Drop(Synth s, double at, double pitch, float volume) => s.Glide(at, .07, pitch, pitch * 1.9, volume);

    /// <summary>
    /// Length, pitch and volume run through 3, 7 and 4 values, so the crackle repeats only after 84
    /// sparks. The loudest has twice the given volume, the softest half.
    /// </summary>
    private static void Fire(Synth s, double seconds, double every, float volume) =>
        Again(seconds, every, (at, i) => s.Dust(at, .004 + .003 * (i % 3), 1400 + 260 * (i * 5 % 7), volume * (.5f + .5f * (i * 3 % 4))));

    private static void Curlew(Synth s, params double[] calls)
    {
        // A call lasts .34 seconds, so times closer together than that would overlap.
        foreach (double at in calls)
            s.Glide(at, .34, 980, 1350, .07f);
    }
}
