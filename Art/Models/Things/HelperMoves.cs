using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>
/// Small movements that any thing can be given by its row, by their numbers from 0: they never end, unless a row counts them.
/// </summary>
public static class HelperMoves
{
    private static readonly AnimationDef[] All =
    [
        // drifts up and down, as a thing in the air does
        new(new("Float", 4, [new("", Moved.Y, Wave(4, .07f)), new("", Moved.TurnZ, Wave(4, 1.5f, late: 1))]), Wrap.Loop),
        // hangs in the wind
        new(new("Sway", 3, [new("", Moved.TurnZ, Wave(3, 4)), new("", Moved.TurnX, Wave(3, 1.5f, late: .75f))]), Wrap.Loop),
        new(new("Spin", 6, [new("", Moved.TurnY, new Curve((0, 0), (6, 360)))]), Wrap.Loop),
        // draws breath
        new(new("Pulse", 1.6f, [new("", Moved.Scale, new Curve((0, 1), (.5f, 1.05f), (1, 1), (1.6f, 1)))]), Wrap.Loop),
        // something inside wants out
        new(
            new(
                "Rattle",
                2.2f,
                [new("", Moved.TurnZ, new Curve((0, 0), (.06f, 4), (.14f, -4), (.22f, 3), (.3f, -2), (.4f, 0), (2.2f, 0)))]
            ),
            Wrap.Loop
        ),
    ];

    public static IReadOnlyList<string> Names { get; } = [.. All.Select(static move => move.Clip.Name)];

    public static AnimationHelperHandler Handler(SceneObject o)
    {
        var container = o.Add("AnimationContainer");
        var clips = container.Add<Clips>();
        foreach (var move in All)
            clips.Add(move.Clip, move.WrapMode);
        return o.Add<AnimationHelperHandler>(h => (h.AnimationContainer, h.AnimComp, h.AnimationDefList) = (container, clips, All));
    }

    private static Curve Wave(float length, float by, float late = 0) =>
        new([.. Enumerable.Range(0, 9).Select(i => (length * i / 8, by * MathF.Sin(MathF.Tau * (i / 8f - late / length))))]);
}
