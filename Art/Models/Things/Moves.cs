/*
 * Keeps the keyframe clips as static arrays that the recipes in Props name, so that chest and
 * premiumchest share the Lid clips. Prop.On adds them to the object's Clips under their names.
 * Make gives a clip one track for the part, Locked adds one for the lock, and Rattle makes the
 * "Block" clip. The names carry meaning: Prop.On loops "Wave", sets the others to play once, and
 * adds Asset_AnimatorRandomPlay where it finds the Idle clip.
 */
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>How moving parts move, under the names that the game plays. What stays shut only rattles ("Block").</summary>
internal static class Moves
{
    /// <summary>
    /// The last key sets the length of the clip, so the keys have to run in order of time, and with
    /// none at all keys[^1] throws.
    /// </summary>
    private static Clip Make(string name, Moved axis, params (float Time, float Value)[] keys) =>
        new(name, keys[^1].Time, [new(Prop.Part, axis, new Curve(keys))]);

    /// <summary>
    /// The clip keeps its length, so these keys have to end within it, as .5 does within the .54 of
    /// "Close". Prop.On looks for a lock track in the first clip only, so a locked one must stand
    /// first in its array.
    /// </summary>
    private static Clip Locked(Clip clip, params (float Time, float Value)[] size) =>
        clip with
        {
            Tracks = [.. clip.Tracks, new(Prop.Lock, Moved.Scale, new Curve(size))],
        };

    /// <summary>
    /// Swings to both sides, less each time, and ends where it began: for 5 it goes 5, -3, 2.5,
    /// -1.5, 0.
    /// </summary>
    private static Clip Rattle(Moved axis, float by) =>
        Make("Block", axis, (0, 0), (.05f, by), (.12f, -by * .6f), (.19f, by * .5f), (.26f, -by * .3f), (.34f, 0));

    /// <summary>
    /// Where one clip undoes another, it starts at the value on which the other ends, 102 for the
    /// lid and -105 for the leaf; otherwise the part would jump. Both tracks of Cloth end on their
    /// first value for the same reason, since it loops.
    /// </summary>
    public static readonly Clip[] Lid =

        [
            Make("Open", Moved.TurnX, (0, 0), (.08f, -3), (.3f, 112), (.38f, 98), (.45f, 102)),
            Make("Close", Moved.TurnX, (0, 102), (.22f, 0), (.28f, 5), (.34f, 0)),
            Rattle(Moved.TurnX, 5),
        ],
        Leaf =

        [
            Locked(Make("Open", Moved.TurnY, (0, 0), (.1f, 3), (.45f, -112), (.53f, -102), (.6f, -105)), (0, 1), (.1f, .001f)),
            Locked(Make("Close", Moved.TurnY, (0, -105), (.4f, 0), (.46f, -4), (.54f, 0)), (.4f, .001f), (.5f, 1)),
            Rattle(Moved.TurnY, 3),
        ],
        Arm =

        [
            Make("Pull", Moved.TurnZ, (0, 0), (.06f, -5), (.22f, 76), (.3f, 70)),
            Make("Push", Moved.TurnZ, (0, 70), (.06f, 75), (.22f, -6), (.3f, 0)),
            Rattle(Moved.TurnZ, 6),
        ],
        Knob = [Make("Use", Moved.Y, (0, 0), (.08f, -.07f), (.16f, -.07f), (.3f, 0)), Rattle(Moved.TurnY, 8)],
        Wheel = [Make("Use", Moved.TurnZ, (0, 0), (.75f, -278), (.9f, -270)), Rattle(Moved.TurnZ, 6)],
        Pump = [Make("Use", Moved.TurnZ, (0, 0), (.5f, -20), (3.5f, -330), (4.2f, -360))],
        Ring = [Make("Use", Moved.TurnX, (0, 0), (.16f, -62), (.27f, 0), (.33f, -14), (.42f, 0))],
        Roll =
        [Make("Pull", Moved.ScaleY, (0, .1f), (.34f, 1.04f), (.42f, .98f), (.5f, 1)), Make("Push", Moved.ScaleY, (0, 1), (.4f, .1f))],
        Mirror = [Make("Use", Moved.TurnY, (0, 0), (.32f, 95), (.4f, 90))],
        Bell =

        [
            Make(
                Asset_AnimatorRandomPlay.Idle,
                Moved.TurnZ,
                (0, 0),
                (.15f, 24),
                (.45f, -22),
                (.75f, 15),
                (1.05f, -10),
                (1.35f, 5),
                (1.6f, 0)
            ),
        ],
        Beads =

        [
            Make(
                "Use",
                Moved.X,
                (0, 0),
                (.14f, 1.3f),
                (.2f, 1.24f),
                (.26f, 1.3f),
                (.6f, 1.3f),
                (.74f, 0),
                (.8f, .06f),
                (.86f, 0),
                (1.2f, 0),
                (1.34f, 1.3f),
                (1.4f, 1.24f),
                (1.46f, 1.3f),
                (1.8f, 1.3f),
                (1.94f, 0),
                (2, .06f),
                (2.06f, 0)
            ),
        ],
        Beam = [Make(Asset_AnimatorRandomPlay.Idle, Moved.TurnZ, (0, 0), (.2f, 9), (.45f, -5), (.7f, 3), (1, 0))],
        Cloth =

        [
            new(
                "Wave",
                3,
                [
                    new(Prop.Part, Moved.TurnY, new Curve((0, 0), (.75f, 14), (1.5f, 0), (2.25f, -14), (3, 0))),
                    new(Prop.Part, Moved.TurnZ, new Curve((0, 3), (1, -4), (2, 4), (3, 3))),
                ]
            ),
        ];
}
