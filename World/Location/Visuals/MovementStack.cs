/*
 * Wraps a thing in an animation stack for one movement. Begin places the stack, hands it the thing
 * and the settings and starts it; IsPlaying tells whether it still runs, and End takes the thing
 * out again and destroys the stack.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>A thing in the hands of an <see cref="AnimationStackHandler"/> of its own, which goes when the movement has ended.</summary>
internal sealed class MovementStack : ILocationMovementStack
{
    private readonly AnimationStackHandler _stack;
    private readonly SceneObject _thing;

    private MovementStack(AnimationStackHandler stack, SceneObject thing) => (_stack, _thing) = (stack, thing);

    public bool IsPlaying => _stack.Alive() && _stack.IsPlaying;

    /// <summary>
    /// The stack takes the thing's pose before it becomes the parent, so the movement starts where
    /// the thing stands. Playing comes last, when all settings are in place.
    /// </summary>
    public static MovementStack Begin(AnimationStackHandler stack, SceneObject thing, ActionPayloadAnimationStackHandler state)
    {
        (stack.Transform.Position, stack.Transform.Rotation) = (thing.Transform.Position, thing.Transform.Rotation);
        thing.SetParent(stack.AnimationContainer);
        stack.Target = thing;
        stack.AnimationSpeed = state.AnimationSpeed;
        stack.PlaybackMode = state.PlaybackMode;
        stack.LoopCount = state.LoopCount;
        stack.UseLocalOffset = state.UseLocalOffset;
        stack.LocalPosition = state.LocalPosition;
        stack.LocalEulerangles = state.LocalRotation;
        (stack.UseSmoothStop, stack.AnimationStackList) = (state.UseSmoothStop, [.. state.Parts]);
        stack.PlayAnimation(generateCurves: true);
        return new(stack, thing);
    }

    public void End()
    {
        if (!_stack.Alive())
            return;
        // The thing goes to the stack's own parent, which need not be the one it had before Begin.
        if (_thing.Alive())
            _thing.SetParent(_stack.Object.Parent);
        _stack.Object.Destroy();
    }
}
