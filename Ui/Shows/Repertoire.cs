/*
 * Holds the shadow plays as a fixed table and hands them out in turn. Next reads a counter from
 * the preferences, stores the following number and returns that play's scenes, which
 * ShadowPlayPopupBehaviour performs one by one. The order of the table is thus the order in which
 * plays are seen, and after the last it begins again.
 */
using Quarrymoor.World.Settings;

namespace Quarrymoor.Ui.Shows;

/// <summary>How a shadow crosses the sheet.</summary>
public enum Gait
{
    /// <summary>
    /// Five hops in one crossing, each up to 36 high.
    /// </summary>
    Hops,
    /// <summary>
    /// Turns as far as it travels: size 190 over a way of 920 makes 920 / (190 × π), about 1.54
    /// turns.
    /// </summary>
    Rolls,
    /// <summary>
    /// Sways between 70 and 150 above where the others stand.
    /// </summary>
    Floats,
    Slides,
}

/// <param name="Line">the key of what Pell says about it</param>
public sealed record ShadowScene(string Picture, float Size, bool ToTheRight, Gait Gait, string Line);

/// <summary>What Pell can play: each play is over in ten seconds, and none comes again before all others were seen.</summary>
public static class Repertoire
{
    private const string NextKey = "NextShow";

    /// <summary>
    /// A scene lasts 3.2 seconds, so three make 9.6; a fourth would make 12.8 and break the ten
    /// seconds promised above.
    /// </summary>
    internal static readonly ShadowScene[][] Plays =
    [
        [
            new("icons/lunch", 150, true, Gait.Hops, "SHOW_1"),
            new("art/surveyor", 300, true, Gait.Hops, "SHOW_2"),
            new("icons/delver", 170, false, Gait.Hops, "SHOW_3"),
        ],
        [
            new("art/rook", 300, true, Gait.Hops, "SHOW_4"),
            new("art/door", 300, true, Gait.Slides, "SHOW_5"),
            new("art/rook", 300, false, Gait.Hops, "SHOW_6"),
        ],
        [
            new("art/spirit-pebble", 190, true, Gait.Rolls, "SHOW_7"),
            new("art/spirit-pebble", 190, true, Gait.Rolls, "SHOW_8"),
            new("art/spirit-lichen", 210, false, Gait.Hops, "SHOW_9"),
        ],
        [
            new("art/osric", 300, true, Gait.Slides, "SHOW_10"),
            new("icons/star", 120, true, Gait.Floats, "SHOW_11"),
            new("art/osric", 300, false, Gait.Slides, "SHOW_12"),
        ],
        [
            new("art/kettle-off", 230, true, Gait.Hops, "SHOW_13"),
            new("art/spirit-drizzle", 210, false, Gait.Floats, "SHOW_14"),
            new("art/kettle-off", 230, false, Gait.Hops, "SHOW_15"),
        ],
        [
            new("icons/lamp", 200, true, Gait.Hops, "SHOW_16"),
            new("art/spirit-soot", 240, false, Gait.Floats, "SHOW_17"),
            new("icons/lamp", 200, true, Gait.Slides, "SHOW_18"),
        ],
        [
            new("art/wool", 150, true, Gait.Floats, "SHOW_19"),
            new("art/bucket", 210, true, Gait.Floats, "SHOW_20"),
            new("art/spirit-lull", 220, true, Gait.Slides, "SHOW_21"),
        ],
        [
            new("art/mole", 230, true, Gait.Slides, "SHOW_22"),
            new("art/maud", 300, true, Gait.Hops, "SHOW_23"),
            new("art/mole", 230, true, Gait.Slides, "SHOW_24"),
        ],
        [
            new("icons/key", 150, true, Gait.Hops, "SHOW_25"),
            new("art/door", 300, false, Gait.Hops, "SHOW_26"),
            new("icons/key", 150, true, Gait.Hops, "SHOW_27"),
        ],
    ];

    /// <summary>The play that is given now; the next one is another, also after a restart.</summary>
    internal static ShadowScene[] Next(PrefsManager prefs)
    {
        // The remainder is taken on reading: after the ninth play the counter holds 9, and 9 % 9
        // leads back to 0. It also keeps the index within a table that has become shorter.
        int number = prefs.GetInt(NextKey, 0) % Plays.Length;
        // Stored before the play is shown, so one that is left early counts as given.
        prefs.SetInt(NextKey, number + 1);
        return Plays[number];
    }
}
