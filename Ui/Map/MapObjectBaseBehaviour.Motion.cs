/*
 * Keeps the values and the arithmetic by which a map object floats, shakes, arrives, leaves and is
 * joined to another by stones. The nested classes start no routines and read no clock: the
 * object's Update passes in the frame time, and its sequences pass in a progress from 0 to 1.
 * RandomTransform and ShakeTransform leave their results in the Computed_ properties, which Update
 * adds together and puts on the transform. IslandPathParams works differently and places its
 * stones itself.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Ui.Map;

// How things on the map float, shake, come and go, and the stones between them: a block of values for each.
public abstract partial class MapObjectBaseBehaviour
{
    /// <summary>
    /// Ends at the value it began with, so a loop over it closes without a jump, and a bow drawn
    /// with it meets both ends.
    /// </summary>
    private static Curve Hill() => new((0, 0), (.5f, 1), (1, 0));

    public sealed class ParticleSystemParams
    {
        public ParticleSystemHandler? ArriveParticleSystem { get; set; }
        public ParticleSystemHandler? PostArriveParticleSystem { get; set; }
        public ParticleSystemHandler? LeaveParticleSystem { get; set; }
        public ParticleSystemHandler? ShakeParticleSystem { get; set; }

        /// <summary>
        /// Entries may be null, so whoever walks through them has to check; OnCreate, for one, sets
        /// no shake effect.
        /// </summary>
        public IEnumerable<ParticleSystemHandler?> All =>
            [ArriveParticleSystem, PostArriveParticleSystem, LeaveParticleSystem, ShakeParticleSystem];
    }

    /// <summary>Each axis moves to and fro by its own curve and in its own time.</summary>
    public sealed class RandomTransform
    {
        /// <summary>
        /// Six of each: 0 to 2 belong to x, y and z of the position, 3 to 5 to those of the
        /// rotation. At relies on this order.
        /// </summary>
        private readonly Curve[] _curves = [Hill(), Hill(), Hill(), Hill(), Hill(), Hill()];
        private readonly float[] _phases = new float[6];

        /// <summary>0: it stands still; 1: it floats fully.</summary>
        public float RandomTransportMultiply { get; set; } = 1;

        /// <summary>From 0 to 1 while floating begins or ends.</summary>
        public Curve RandomTransportBlendCurve { get; set; } = new((0, 0), (1, 1));
        /// <summary>
        /// The place of rest, to which the floating is added; arriving and leaving move the object
        /// by changing it.
        /// </summary>
        public Vector3 InitialLocalPosition { get; set; }
        public Vector3 InitialLocalRotation { get; set; }
        public Vector3 PositionOffset { get; set; }
        public Vector3 RotationOffset { get; set; }

        /// <summary>How long each axis takes, as a part of the loop; 0 stops it.</summary>
        public Vector3 PosXYZConstMultiply { get; set; }
        public Vector3 RotXYZConstMultiply { get; set; }
        public float PositionLoopDuration { get; set; } = 1;
        public float RotationLoopDuration { get; set; } = 1;
        public Vector3 Computed_PositionOffset { get; private set; }
        public Vector3 Computed_RotationOffset { get; private set; }

        /// <summary>
        /// Gives each axis its own starting point, so that objects with equal durations do not
        /// float in step.
        /// </summary>
        public void RandomizeConst(Random random)
        {
            for (int i = 0; i < _phases.Length; i++)
                _phases[i] = random.NextSingle();
        }

        public void ComputeConst(float delta)
        {
            for (int i = 0; i < 3; i++)
            {
                // The loop times the axis's own part is its time for one round: 6 times 1.3 makes
                // 7.8 seconds.
                _phases[i] = ProcessConstants(_phases[i], PositionLoopDuration * PosXYZConstMultiply[i], delta);
                _phases[i + 3] = ProcessConstants(_phases[i + 3], RotationLoopDuration * RotXYZConstMultiply[i], delta);
            }
        }

        /// <summary>
        /// A phase that has passed 1 starts again from 0 and drops what it was over, so until the
        /// next call it may stand a little above 1. A duration of 0 adds nothing, which also avoids
        /// the division. Example: phase .5, duration 8 and delta .02 give .5025.
        /// </summary>
        public static float ProcessConstants(float phase, float duration, float delta) =>
            (phase > 1 ? 0 : phase) + (duration == 0 ? 0 : delta / duration);

        /// <summary>
        /// With a multiplier of 0 the results are exactly the initial values, whatever the phases
        /// are.
        /// </summary>
        public void ComputeRandomTransform()
        {
            Computed_PositionOffset = At(0, PositionOffset) * RandomTransportMultiply + InitialLocalPosition;
            Computed_RotationOffset = At(3, RotationOffset) * RandomTransportMultiply + InitialLocalRotation;
        }

        private Vector3 At(int first, Vector3 most)
        {
            Vector3 at = default;
            // The curve's 0 to 1 is stretched to -1 to 1: where most is .07, phase 0 gives -.07
            // and phase .5 gives .07. The clamp keeps the offset from going beyond most.
            for (int i = 0; i < 3; i++)
                at[i] = most[i] * (2 * Math.Clamp(_curves[first + i].At(_phases[first + i]), 0, 1) - 1);
            return at;
        }
    }

    public sealed class ShakeTransform
    {
        /// <summary>To the right, to the left, and smaller each time.</summary>
        private static readonly Curve Tremble = new((0, 0), (.12f, 1), (.3f, -.8f), (.48f, .55f), (.66f, -.35f), (.84f, .15f), (1, 0));

        public float ShakeDuration { get; set; } = .6f;
        public Vector3 PositionOffset { get; set; } = new(.09f, .04f, 0);
        public Vector3 RotationOffset { get; set; } = new(0, 3, 2.5f);
        public Vector3 Computed_PositionOffset { get; private set; }
        public Vector3 Computed_RotationOffset { get; private set; }

        /// <summary>
        /// Takes the progress from 0 to 1. At .12 the curve stands at 1, so the offset is the full
        /// .09 and .04; at .3 it is .8 of that to the other side.
        /// </summary>
        public void Compute(float t) =>
            (Computed_PositionOffset, Computed_RotationOffset) = (PositionOffset * Tremble.At(t), RotationOffset * Tremble.At(t));

        /// <summary>
        /// Needed after a shake, as its last step may fall short of 1 and leave a small offset.
        /// </summary>
        public void Reset() => (Computed_PositionOffset, Computed_RotationOffset) = (default, default);
    }

    public sealed class ArriveLeaveTransform
    {
        public float ArriveDuration { get; set; } = .9f;

        /// <summary>A little too high, and back.</summary>
        public Curve ArriveCurve { get; set; } = new((0, 0), (.62f, 1.07f), (.82f, .98f), (1, 1));
        public float LeaveDuration { get; set; } = .6f;
        public Curve LeaveCurve { get; set; } = new((0, 0), (.5f, .25f), (1, 1));
    }

    /// <summary>Stones that hang in the air in a bow from one end to the other.</summary>
    public sealed class IslandPathParams
    {
        /// <summary>
        /// Has to be set before SetPathTarget is called with null, which copies it to TargetB.
        /// Equal ends mean that there is no path.
        /// </summary>
        public Transform? TargetA { get; set; }
        public Transform? TargetB { get; set; }
        public Curve ZOffsetCurve { get; set; } = Hill();
        public Vector3 CurveOffset { get; set; } = new(0, 0, 1);
        public List<SceneObject> PathPoints { get; } = [];
        public Material? LockedMaterial { get; set; }
        public Material? UnlockedMaterial { get; set; }

        /// <summary>Without a target there is no way.</summary>
        public void SetPathTarget(Transform? target) => TargetB = target ?? TargetA;

        public void SetLockedMaterial() => SetMaterial(LockedMaterial);

        public void SetUnlockedMaterial() => SetMaterial(UnlockedMaterial);

        /// <summary>
        /// Null leaves the stones the material they have.
        /// </summary>
        private void SetMaterial(Material? material)
        {
            if (material == null)
                return;
            foreach (var point in PathPoints)
                if (point.GetBelow<MeshRenderer>() is { } stone)
                    stone.Material = material;
        }

        public void ComputePathPoint()
        {
            if (TargetA == null || TargetB == null)
                return;
            for (int i = 0; i < PathPoints.Count; i++)
            {
                PathPoints[i].Active = TargetA != TargetB;
                if (TargetA == TargetB)
                    continue;
                // Divides the way evenly and leaves both ends free: five stones stand at 1/6, 2/6
                // and so on to 5/6.
                float along = (i + 1f) / (PathPoints.Count + 1);
                PathPoints[i].Transform.Position =
                    Vector3.Lerp(TargetA.Position, TargetB.Position, along) + CurveOffset * ZOffsetCurve.At(along);
            }
        }
    }
}
