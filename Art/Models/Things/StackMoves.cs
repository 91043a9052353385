using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadAnimationStackHandler;

namespace Quarrymoor.Art.Models.Things;

/// <summary>The five movements that things are moved with where no clip was made: each lasts a second and goes one cell high.</summary>
internal static class StackMoves
{
    private static readonly Dictionary<AnimationTypeEnum, AnimationStackHandler.AnimationStack_PresetPart> Blueprints = new()
    {
        [AnimationTypeEnum.Move] = new() { Ease = PresetEaseEnum.Smooth },
        [AnimationTypeEnum.JumpSimple] = new() { Position = new() { Y = Hops(1) } },
        // leans into the jump and rights itself
        [AnimationTypeEnum.Jump] = new()
        {
            Position = new() { Y = Hops(1) },
            Rotation = new() { X = new() { Keys = [new(0, 0), new(.25f, -9), new(.7f, 7), new(1, 0)] } },
        },
        [AnimationTypeEnum.Bounce] = new() { Position = new() { Y = Hops(1, .36f, .09f) } },
        // falls, and springs up once more from the ground
        [AnimationTypeEnum.Drop] = new()
        {
            Position = new() { Y = new() { Keys = [new(0, 0), new(.6f, -1, -3.3f, 1.1f), new(.8f, -.89f), new(1, -1, -1.1f)] } },
        },
    };

    public static AnimationStackHandler Handler(SceneObject o) =>
        o.Add<AnimationStackHandler>(h => (h.AnimationContainer, h.Blueprints) = (o.Add("AnimationContainer"), Blueprints));

    /// <summary>Thrown up, each time as high as that; the time in the air goes with the root of the height.</summary>
    private static Curve Hops(params float[] heights)
    {
        var curve = new Curve();
        float at = 0,
            pace = heights.Sum(MathF.Sqrt);
        foreach (float height in heights)
        {
            float time = MathF.Sqrt(height) / pace,
                slope = 4 * height / time;
            if (at == 0)
                curve.Keys.Add(new(0, 0, 0, slope));
            else
                curve.Keys[^1] = curve.Keys[^1] with { Out = slope };
            curve.Keys.Add(new(at + time / 2, height));
            curve.Keys.Add(new(at += time, 0, -slope));
        }
        return curve;
    }
}
