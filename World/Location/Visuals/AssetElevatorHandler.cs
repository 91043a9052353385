/*
 * Moves LiftGo up or down to a local height and times three groups of particles along the way.
 * Move_Elevator stores the target and ends any running movement; then it either sets the platform
 * there at once or starts the routine Move. That routine shifts the platform frame by frame,
 * calling Begin and End when its progress passes the offsets of OnStart and OnFinish.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>Takes the platform of a lift to a height, with particles where it begins, while it moves, and where it stops.</summary>
public sealed class AssetElevatorHandler : Component
{
    /// <param name="NormalizedTimeOffset">0: exactly at an end; else that part of the way later, below 0 earlier</param>
    public sealed record FXParticleSlot(IReadOnlyList<Particles> ParticleList, float NormalizedTimeOffset = 0)
    {
        public void PlayMe()
        {
            foreach (var one in ParticleList)
                one.Play();
        }

        public void StopMe()
        {
            foreach (var one in ParticleList)
                one.Stop();
        }

        public void ClearMe()
        {
            foreach (var one in ParticleList)
                one.Clear();
        }
    }

    private FXParticleSlot[] Slots => [OnStart, OnMove, OnFinish];

    public SceneObject? LiftGo { get; set; }

    /// <summary>The way takes as long as its length wants; else always <see cref="Duration"/>.</summary>
    public bool SpeedMode { get; set; } = true;
    public float Speed { get; set; } = 1;
    public float Duration { get; set; } = 1;
    public Curve Curve { get; set; } = new((0, 0), (1, 1));
    /// <summary>
    /// Hides the inherited OnStart, which other components override as their start hook; here the
    /// name means a slot of particles.
    /// </summary>
    public new FXParticleSlot OnStart { get; set; } = new([]);
    public FXParticleSlot OnMove { get; set; } = new([]);
    public FXParticleSlot OnFinish { get; set; } = new([]);
    /// <summary>
    /// The height last asked for, not where the platform is now: it is set before the movement
    /// begins.
    /// </summary>
    public float HeightValue { get; private set; }

    public void Move_Elevator(float Value, bool Instant = false)
    {
        HeightValue = Value;
        if (LiftGo == null)
        {
            Log.Error("Elevator Lift Plaftorm Missing " + Object.Name);
            return;
        }
        // Two routines would both write the position. The new one sets out from wherever the old
        // one left the platform.
        EndRoutines();
        if (!Instant)
        {
            Start(Move(LiftGo.Transform));
            return;
        }
        LiftGo.Transform.LocalPosition = new(0, HeightValue, 0);
        foreach (var slot in Slots)
        {
            slot.StopMe();
            slot.ClearMe();
        }
    }

    private IEnumerator<Wait> Move(Transform lift)
    {
        Vector3 from = lift.LocalPosition,
            to = new(0, HeightValue, 0);
        // Already at that height: no movement, and neither Begin nor End is called.
        if (from.Y == to.Y)
            yield break;
        // With SpeedMode, going from 2 to 8 at Speed 2 takes 3 seconds; without it, the same way
        // takes Duration.
        float seconds = SpeedMode ? MathF.Abs(from.Y - to.Y) / Speed : Duration;
        bool hasBegun = OnStart.NormalizedTimeOffset == 0,
            hasEnded = false;
        if (hasBegun)
            Begin();
        // t is the part of the time that has passed. If seconds is 0, the step is 1, so the loop
        // runs for a single frame and the platform then arrives.
        for (float t = 0; t < 1; t += seconds > 0 ? Host.Clock.Delta / seconds : 1)
        {
            lift.LocalPosition = from + (to - from) * Curve.At(t);
            if (!hasBegun && t > OnStart.NormalizedTimeOffset)
            {
                hasBegun = true;
                Begin();
            }
            // An offset of -0.2 ends the movement particles once t is above 0.8. With 0, End waits
            // until the platform has arrived.
            if (!hasEnded && OnFinish.NormalizedTimeOffset != 0 && t > 1 + OnFinish.NormalizedTimeOffset)
            {
                hasEnded = true;
                End();
            }
            yield return Wait.Frame;
        }
        // The last frame may fall short of t = 1, and the curve need not end at 1, so the target
        // is set exactly.
        lift.LocalPosition = to;
        if (!hasEnded)
            End();
    }

    private void Begin()
    {
        OnStart.PlayMe();
        OnMove.PlayMe();
    }

    private void End()
    {
        OnMove.StopMe();
        OnFinish.PlayMe();
    }
}
