namespace Quarrymoor.Art.Sounds;

/// <summary>What is always there and nobody listens to: wind, and what it carries from far away.</summary>
internal static class Airs
{
    public const double Lead = 2;
    private const int Rate = 24_000;

    public static short[] Terraces(RoundPart part) => Make(part, 26, .16f, s =>
    {
        Wind(s, 26, 260, 1);
        (double At, double Pitch)[] bells = [(8, 587), (9.1, 494), (10.5, 440), (18, 494), (19.4, 587)];
        foreach (var (at, pitch) in bells) Far(s, at, pitch, .05f);
    });

    public static short[] Camp(RoundPart part) => Make(part, 22, .14f, s =>
    {
        Wind(s, 22, 200, .6f);
        // the fire
        for (int i = 0; i < 70; i++)
            s.Dust(.3 + i * .305 + .21 * Math.Sin(i * 2.7), .004 + .003 * (i % 3), 1400 + 260 * (i * 5 % 7), .02f + .02f * (i * 3 % 4));
        // somebody mends a lamp
        foreach (double at in new[] { 7, 7.7, 8.4, 15.2, 15.9 }) s.Strike(at, 780, .06, .02f, (1, 1), (2.7f, .5f));
    });

    public static short[] Forest(RoundPart part) => Make(part, 24, .15f, s =>
    {
        Wind(s, 24, 340, 1);
        // a curlew
        foreach (double at in new[] { 7, 7.5, 8.1, 14.6, 15.1 }) s.Glide(at, .34, 980, 1350, .03f);
    });

    private static short[] Make(RoundPart part, double seconds, float peak, Action<Synth> make)
    {
        var s = new Synth(seconds, Rate);
        make(s);
        return s.Part(part, peak, Lead);
    }

    /// <summary>Two layers that rise and fall, never together.</summary>
    private static void Wind(Synth s, double seconds, double around, float volume) => s
        .Breath(0, seconds, t => around * (1 + .35 * Math.Sin(t * .61) + .2 * Math.Sin(t * 1.37)), t =>
            volume * (.55f + .25f * MathF.Sin((float)t * .53f) + .12f * MathF.Sin((float)t * 1.9f)), .45f)
        .Breath(0, seconds, t => around * 2.4 * (1 + .25 * Math.Sin(t * .83 + 2)), t =>
            volume * (.16f + .1f * MathF.Sin((float)t * .71f + 1)), .3f);

    /// <summary>Only the deep partials come that far.</summary>
    private static void Far(Synth s, double at, double pitch, float volume) =>
        s.Strike(at, pitch, .8, volume, (.5, .5f), (1, 1), (1.5, .2f), (2, .15f));
}
