/*
 * Holds the states and clips that Figure hands to States: Anybody and Digger for people, Delver
 * and Pet for the animal. All lists the states of people once, and its flag only decides, through
 * Make, whether what the right hand holds is shrunk away. Clips are built from tracks, by Keys
 * from a few values or by Wave from a sampled function; Steps is shared by Walk and Heave. Pet
 * takes entries of Delver by place, the first as its idling and the last as its digging, and has
 * to be initialised after it, so keep that order.
 */
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.Art.Models.People;

/// <summary>
/// What people do with their parts, by the names that the game plays. Degrees and seconds: turning x forward bows, an arm
/// lifts with less than 0. Whoever owns a spade carries it on the back, and has it in the hands only while digging.
/// </summary>
public static class PeopleMoves
{
    /// <summary>When the spade hits, after the beginning of "Dig".</summary>
    public const float Blow = .34f;

    /// <summary>Two steps of a walk, and how far they carry.</summary>
    public const float Stride = .42f,
        StrideLength = 1.2f;

    /// <summary>
    /// Small enough not to be seen, while a scale of 0 would leave a matrix that cannot be
    /// inverted.
    /// </summary>
    private const float Gone = .001f;

    public static readonly IReadOnlyList<State> Anybody = Smoothly(All(false)),
        Digger = Smoothly(All(true));

    /// <summary>Nobody snaps from one movement into the next.</summary>
    private static State[] Smoothly(State[] states) => [.. states.Select(static s => s with { Blend = .08f })];

    private static State[] All(bool digs)
    {
        // Differs from End only in the tag, which is that of "Idle" itself. Tracks come as arrays
        // of arrays because Both gives two at once; SelectMany makes one list of them.
        State Now(string name, float length, params Track[][] tracks) =>
            new(name, Make(name, length, digs, [.. tracks.SelectMany(static t => t)]), "Idle", Tag: "Idle");
        State End(string name, float length, params Track[][] tracks) =>
            new(name, Make(name, length, digs, [.. tracks.SelectMany(static t => t)]), "Idle");
        // "IdleHat" and "CannotInteract" begin and end with TurnZ at 26, the spread the arms have
        // at the start of Idle, so an arm returns to where it hangs. "DragStart" instead ends with
        // the arms at -82, where Heave holds them.
        return
        [
            new("Idle", Idle(digs), Loops: true, Tag: "Idle"),
            // now and then: a stretch, a hand at the hat, a look at the boots
            Now(
                "IdleStretch",
                2.1f,
                Both(Moved.TurnX, 1, (0, 0), (.5f, -150), (1.2f, -158), (1.7f, -20), (2.1f, 0)),
                [
                    Keys("Body", Moved.ScaleY, (0, 1), (.6f, 1.05f), (1.3f, 1.05f), (2.1f, 1)),
                    Keys("Head", Moved.TurnX, (0, 0), (.6f, -12), (1.3f, -12), (2.1f, 0)),
                ]
            ),
            Now(
                "IdleHat",
                1.5f,
                [Keys("ArmRight", Moved.TurnX, (0, 0), (.35f, -138), (.95f, -138), (1.5f, 0))],
                [Keys("ArmRight", Moved.TurnZ, (0, 26), (.35f, 6), (.95f, 6), (1.5f, 26))],
                [Keys("Head", Moved.TurnX, (0, 0), (.4f, 9), (.9f, 9), (1.5f, 0))]
            ),
            Now(
                "IdleBoots",
                2,
                [Keys("Head", Moved.TurnX, (0, 0), (.4f, 16), (1.5f, 16), (2, 0))],
                [Keys("BootRight", Moved.TurnX, (0, 0), (.5f, 0), (.65f, -24), (.8f, 0), (.95f, -24), (1.1f, 0), (2, 0))]
            ),
            new("Walk", Walk(digs), Loops: true, SpeedBy: "Speed", When: static s => s["Speed"] <= 0, WhenNext: "Idle"),
            new("Dig", Dig(), "Idle"),
            End(
                "Lever",
                .5f,
                [Keys("ArmRight", Moved.TurnX, (0, 0), (.18f, -95), (.36f, -45), (.5f, 0))],
                [Keys("Body", Moved.TurnX, (0, 0), (.18f, 10), (.36f, 16), (.5f, 0))]
            ),
            End(
                "Button",
                .45f,
                [Keys("ArmRight", Moved.TurnX, (0, 0), (.16f, -70), (.26f, -60), (.45f, 0))],
                [Keys("Body", Moved.TurnX, (0, 0), (.2f, 18), (.45f, 0))]
            ),
            End(
                "Door",
                .6f,
                Both(Moved.TurnX, 1, (0, 0), (.2f, -88), (.42f, -80), (.6f, 0)),
                [Keys("Body", Moved.TurnX, (0, 0), (.34f, 13), (.6f, 0))]
            ),
            End(
                "Interact",
                .5f,
                [Keys("ArmRight", Moved.TurnX, (0, 0), (.18f, -75), (.3f, -65), (.5f, 0))],
                [Keys("Head", Moved.TurnX, (0, 0), (.2f, 12), (.5f, 0))]
            ),
            End(
                "CannotInteract",
                .7f,
                [Keys("Head", Moved.TurnY, (0, 0), (.14f, -24), (.32f, 24), (.5f, -16), (.7f, 0))],
                Both(Moved.TurnZ, 0, (0, 26), (.2f, 55), (.5f, 50), (.7f, 26))
            ),
            End("ClimbUp", .8f, Climb(1)),
            End("ClimbDown", .8f, Climb(-1)),
            End("DragStart", .25f, Both(Moved.TurnX, 1, (0, 0), (.25f, -82)), [Keys("Body", Moved.TurnX, (0, 0), (.25f, 8))]),
            End("DragPush", Stride, Heave(16)),
            End("DragPull", Stride, Heave(-14)),
            End(
                "Talk",
                1.6f,
                [Keys("Head", Moved.TurnX, (0, 0), (.2f, 7), (.45f, -2), (.8f, 6), (1.1f, -2), (1.6f, 0))],
                [Keys("ArmRight", Moved.TurnX, (0, 0), (.3f, -48), (.6f, -34), (.9f, -52), (1.3f, -30), (1.6f, 0))]
            ),
            new(
                "Write",
                Make(
                    "Write",
                    2.4f,
                    digs,
                    Keys("Body", Moved.TurnX, (0, 11)),
                    Keys("Head", Moved.TurnX, (0, 9)),
                    Keys("ArmLeft", Moved.TurnX, (0, -38)),
                    Wave("ArmRight", Moved.TurnX, 2.4f, t => -52 + 3 * MathF.Sin(t * 7)),
                    Wave("ArmRight", Moved.TurnY, 2.4f, t => -8 + 7 * MathF.Sin(t * 4))
                ),
                Loops: true
            ),
        ];
    }

    // ---- words for tracks

    /// <summary>Eases from key to key.</summary>
    private static Track Keys(string part, Moved what, params (float Time, float Value)[] keys) =>
        new(part, what, new Curve { Keys = [.. keys.Select(k => new Curve.Key(k.Time, k.Value))] });

    /// <summary>
    /// Samples value at steps + 1 times, both ends included: a length of .42 in 16 steps puts the
    /// fifth key at .105. A loop closes without a jump only if value is the same at 0 and at
    /// length. There has to be at least one step, and fast waves need more.
    /// </summary>
    private static Track Wave(string part, Moved what, float length, Func<float, float> value, int steps = 16) =>
        new(part, what, new Curve([.. Enumerable.Range(0, steps + 1).Select(i => (length * i / steps, value(length * i / steps)))]));

    /// <summary>Both arms; <paramref name="same"/> 0 mirrors the left one.</summary>
    private static Track[] Both(Moved what, int same, params (float Time, float Value)[] keys) =>
        [Keys("ArmRight", what, keys), Keys("ArmLeft", what, [.. keys.Select(k => (k.Time, same == 1 ? k.Value : -k.Value))])];

    /// <summary>
    /// For an owner of the spade a single key holds HandRight at Gone through the clip, so only the
    /// spade on the back is seen. Dig is built without Make and does the opposite: it shrinks
    /// "Slung". Another clip for people has to come through here, or a digger shows two spades.
    /// </summary>
    private static Clip Make(string name, float length, bool digs, params ReadOnlySpan<Track> tracks) =>
        new(name, length, digs ? [.. tracks, Keys("HandRight", Moved.Scale, (0, Gone))] : [.. tracks]);

    // ---- the movements

    private static Clip Idle(bool digs)
    {
        // A whole number of breaths, 5 * 2.4 = 12 seconds, so the sine is back at 0 where the loop
        // starts again.
        const float Breath = 2.4f,
            Length = 5 * Breath;
        float B(float t) => MathF.Sin(MathF.Tau * t / Breath);
        // At the top of a breath the body is 1.03 high and .988 wide. The 40 steps give 8 keys per
        // breath, .3 seconds apart, so top and bottom fall on keys; the usual 16 would leave about
        // three per breath.
        return Make(
            "Idle",
            Length,
            digs,
            Wave("Body", Moved.ScaleY, Length, t => 1 + .03f * B(t), 40),
            Wave("Body", Moved.ScaleX, Length, t => 1 - .012f * B(t), 40),
            Wave("Head", Moved.Y, Length, t => .01f * B(t), 40),
            Keys(
                "Head",
                Moved.TurnY,
                (0, 0),
                (3, 0),
                (3.3f, 22),
                (4.7f, 22),
                (5, 0),
                (8, 0),
                (8.3f, -22),
                (9.2f, -22),
                (9.5f, 0),
                (Length, 0)
            ),
            Wave("ArmRight", Moved.TurnZ, Length, t => 26 + 2 * B(t), 40),
            Wave("ArmLeft", Moved.TurnZ, Length, t => -26 - 2 * B(t), 40)
        );
    }

    /// <summary>
    /// Moves both boots through one Stride, so a clip that uses it has to be that long. Only the
    /// reach follows size: Heave's .7 makes .105 of the .15, while the lift stays .1.
    /// </summary>
    private static Track[] Steps(float size) =>
        [
            .. new[] { ("BootLeft", 0f), ("BootRight", MathF.PI) }.SelectMany(boot =>
            {
                // The boots are half a turn apart: at t = .105 the left is at a quarter turn,
                // fully in front, and the right at three quarters, fully behind.
                float Phase(float t) => MathF.Tau * t / Stride + boot.Item2;
                // The boot is in the air while cos is above 0, which is when sin grows and carries
                // it forward. The root of cos takes the tilt to 0 as it lands: at an eighth of a
                // turn it is -26 * .707 * .841, about -15.5, and all the way back it is 0.
                return new[]
                {
                    Wave(boot.Item1, Moved.Z, Stride, t => .15f * size * MathF.Sin(Phase(t))),
                    Wave(boot.Item1, Moved.Y, Stride, t => .1f * MathF.Max(0, MathF.Cos(Phase(t)))),
                    Wave(boot.Item1, Moved.TurnX, Stride, t => -26 * MathF.Sin(Phase(t)) * MathF.Sqrt(MathF.Max(0, MathF.Cos(Phase(t))))),
                };
            }),
        ];

    /// <summary>
    /// The events mark .105 and .315 seconds, when first the left and then the right boot is
    /// foremost and lands; if the phases in Steps change, these have to move too. Heave takes the
    /// same steps without sending "OnWalk".
    /// </summary>
    private static Clip Walk(bool digs)
    {
        float Sin(float t) => MathF.Sin(MathF.Tau * t / Stride);
        float Cos(float t) => MathF.Cos(MathF.Tau * t / Stride);
        // The body is highest when one boot swings past the other and lowest when both are down.
        // Head hangs on Body, so its tracks take back the 6 and the 4 in full, and 7 of the 9
        // degrees of bow. Each arm swings against the boot of its own side.
        return Make(
            "Walk",
            Stride,
            digs,
            [
                .. Steps(1),
                Wave("Body", Moved.Y, Stride, t => .035f * MathF.Abs(Cos(t))),
                Keys("Body", Moved.TurnX, (0, 9)),
                Wave("Body", Moved.TurnY, Stride, t => 6 * Sin(t)),
                Wave("Body", Moved.TurnZ, Stride, t => 4 * Cos(t)),
                Keys("Head", Moved.TurnX, (0, -7)),
                Wave("Head", Moved.TurnY, Stride, t => -6 * Sin(t)),
                Wave("Head", Moved.TurnZ, Stride, t => -4 * Cos(t)),
                Wave("ArmLeft", Moved.TurnX, Stride, t => 38 * Sin(t)),
                Wave("ArmRight", Moved.TurnX, Stride, t => -38 * Sin(t)),
                .. Both(Moved.TurnZ, 0, (0, 18)),
            ]
        ) with
        {
            Events = [new(Stride * .25f, "OnWalk"), new(Stride * .75f, "OnWalk")],
        }; // a boot comes down
    }

    /// <summary>Lift, strike, hold, return; the left hand goes along with the handle.</summary>
    private static Clip Dig() =>
        new(
            "Dig",
            .6f,
            [
                .. Both(Moved.TurnX, 1, (0, -50), (.26f, -155), (Blow, -92), (.44f, -92), (.6f, -20)),
                Keys("ArmLeft", Moved.TurnY, (0, 14), (.26f, 10), (Blow, 30), (.44f, 30), (.6f, 0)),
                Keys("ArmRight", Moved.TurnY, (0, -6), (.44f, -12), (.6f, 0)),
                Keys("Body", Moved.TurnX, (0, 0), (.26f, -12), (Blow, 24), (.44f, 24), (.6f, 0)),
                Keys("Body", Moved.Y, (0, 0), (.26f, 0), (Blow, -.05f), (.44f, -.05f), (.6f, 0)),
                Keys("Head", Moved.TurnX, (0, 0), (.26f, 8), (Blow, -16), (.44f, -16), (.6f, 0)),
                Keys("BootLeft", Moved.Z, (0, 0), (.26f, .08f), (.44f, .08f), (.6f, 0)),
                Keys("HandRight", Moved.TurnX, (0, 20), (.26f, 20), (Blow, 92), (.44f, 92), (.6f, 40)),
                Keys("Slung", Moved.Scale, (0, Gone)),
            ]
        );

    /// <summary>
    /// With way at -1 the sine runs backwards, so climbing down is climbing up reversed, and the
    /// head looks down instead of up. The .8 is one whole cycle and has to equal the length that
    /// All gives these clips.
    /// </summary>
    private static Track[] Climb(int way)
    {
        float S(float t) => MathF.Sin(MathF.Tau * t / .8f * way);
        // Arms and boots go crosswise: climbing up at t = .2, S is 1, the left arm is at -116, the
        // right at -164, the left boot at .14 and the right at 0. The boots never sink below 0,
        // since .07 is both the middle and the swing.
        return
        [
            Wave("ArmLeft", Moved.TurnX, .8f, t => -140 + 24 * S(t)),
            Wave("ArmRight", Moved.TurnX, .8f, t => -140 - 24 * S(t)),
            Keys("Body", Moved.TurnX, (0, 5)),
            Keys("Head", Moved.TurnX, (0, -14 * way)),
            Wave("BootLeft", Moved.Y, .8f, t => .07f + .07f * S(t)),
            Wave("BootRight", Moved.Y, .8f, t => .07f - .07f * S(t)),
            Keys("BootLeft", Moved.Z, (0, .06f)),
            Keys("BootRight", Moved.Z, (0, .06f)),
        ];
    }

    /// <summary>
    /// A lean of 16 bows the body to push, -14 tips it back to pull. The head takes back .6 of it
    /// and so keeps 6.4 or -5.6.
    /// </summary>
    private static Track[] Heave(float lean) =>
        [
            .. Steps(.7f),
            .. Both(Moved.TurnX, 1, (0, -82)),
            Keys("Body", Moved.TurnX, (0, lean)),
            Keys("Head", Moved.TurnX, (0, -lean * .6f)),
        ];

    // ---- the animal

    public static readonly IReadOnlyList<State> Delver =
    [
        new(
            "Idle",
            new Clip(
                "Idle",
                4.8f,
                [
                    Wave("Body", Moved.ScaleY, 4.8f, t => 1 + .04f * MathF.Sin(MathF.Tau * t / 1.6f), 24),
                    Keys("Head", Moved.TurnY, (0, 0), (1, 0), (1.2f, 28), (1.9f, 28), (2.1f, -20), (2.6f, -20), (2.8f, 0), (4.8f, 0)),
                    Keys("Head", Moved.TurnX, (0, 0), (3.4f, 0), (3.5f, 12), (3.6f, 0), (3.7f, 12), (3.8f, 0), (4.8f, 0)),
                ]
            ),
            Loops: true,
            Tag: "Idle"
        ),
        new(
            "IdleScratch",
            new Clip(
                "IdleScratch",
                1,
                [
                    Wave("Body", Moved.TurnZ, 1, t => 9 * MathF.Sin(t * 44) * MathF.Sin(MathF.PI * t)),
                    Keys("Head", Moved.TurnZ, (0, 0), (.2f, 18), (.8f, 18), (1, 0)),
                ]
            ),
            "Idle",
            Tag: "Idle"
        ),
        new(
            "Walk",
            new Clip(
                "Walk",
                .36f,
                [
                    Wave("Body", Moved.Y, .36f, t => .07f * MathF.Abs(MathF.Sin(MathF.Tau * t / .36f))),
                    Wave("Body", Moved.TurnZ, .36f, t => 7 * MathF.Sin(MathF.Tau * t / .36f)),
                ]
            ),
            Loops: true,
            SpeedBy: "Speed",
            When: static s => s["Speed"] <= 0,
            WhenNext: "Idle"
        ),
        new(
            "Dig",
            new Clip(
                "Dig",
                .5f,
                [
                    Wave("Body", Moved.TurnX, .5f, t => 18 + 14 * MathF.Sin(t * 50)),
                    Wave("Body", Moved.Z, .5f, t => .03f * MathF.Sin(t * 50)),
                ]
            ),
            "Idle"
        ),
    ];

    /// <summary>Beside the surveyor: "TDistance" says how far it still has to go.</summary>
    public static readonly IReadOnlyList<State> Pet =
    [
        Delver[0] with
        {
            When = static s => s["TDistance"] > .6f,
            WhenNext = "Walk",
        },
        Delver.First(static s => s.Name == "Walk") with
        {
            SpeedBy = null,
            When = static s => s["TDistance"] < .35f,
        },
        Delver[^1] with
        {
            Name = "Digging",
            Next = null,
            Loops = true,
            When = static s => s["TDistance"] > 1.2f,
            WhenNext = "Walk",
        },
        new(
            "Find",
            new Clip(
                "Find",
                1,
                [
                    Wave("Body", Moved.Y, 1, t => .22f * MathF.Abs(MathF.Sin(MathF.Tau * t))),
                    Keys("Head", Moved.TurnX, (0, 0), (.2f, -24), (.8f, -24), (1, 0)),
                ]
            ),
            "Idle"
        ),
    ];
}
