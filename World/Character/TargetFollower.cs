/*
 * Moves an object towards a followed transform or a fixed point, and turns a separate body to face
 * it. Each frame Update asks Target for the aim and the local push, hands them to Move and Turn,
 * and only then picks FollowObject from Mode, so a changed mode or target is acted on one frame
 * later. Velocity, stray offset and the raw movement vector last from frame to frame, and the
 * length of that vector drives the animation.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Light;

namespace Quarrymoor.World.Character;

/// <summary>
/// Trails something softly, like a pet behind its player: it steers a little short of its target, strays now and then, looks where it goes,
/// and tells its animation how far it still has to go.
/// </summary>
public class TargetFollower : Component
{
    public enum FollowMode
    {
        /// <summary>
        /// Picks no new object, but one already in FollowObject is still followed.
        /// </summary>
        None = 0,
        Player = 1,
        Waypoint = 2,
        Position = 3,
    }

    /// <summary>
    /// ShortOfPoint replaces CenterOffset for waypoints and positions, so those are approached much
    /// more closely than a player.
    /// </summary>
    private const float ShortOfPoint = .05f,
        HeightCatchUp = 5;

    private float _rndNoiseTimer;
    private Vector3 _movementRndOffset,
        _movementVectorRaw;

    public FollowMode Mode { get; set; } = FollowMode.Player;

    /// <summary>It turns, and stays where it is.</summary>
    public bool RotateOnly { get; set; }
    public Transform? TargetPlayer { get; set; }
    public Transform? TargetWaypoint { get; set; }
    public Vector3 TargetPosition { get; set; }

    /// <summary>What turns: usually the body that is seen.</summary>
    public Transform? RotateGo { get; set; }
    public bool RotateGoOnlyOverYAxis { get; set; }
    public States? AnimController { get; set; }

    /// <summary>How far short of the target it aims.</summary>
    public float CenterOffset { get; set; } = .5f;
    public Vector3 TargetPositionOffset { get; set; }

    /// <summary>How far it strays, and after how many seconds elsewhere.</summary>
    public Vector3 RndPosition { get; set; } = new(.2f, 0, .2f);
    public float RndPositionAfterTime { get; set; } = 3;

    /// <summary>A push in the world, and one along the axes of what it follows.</summary>
    public Vector3 ForceVector { get; set; }
    public Vector3 LocalForceVector { get; set; }
    public float RotationSpeed { get; set; } = 3;
    public float TranslateSpeed { get; set; } = 1;
    public float VelocityUpdateSpeed { get; set; } = 3;
    public float MaxSpeed { get; set; } = 5;

    public Vector3 MovementVelocity { get; protected set; }
    public Transform? FollowObject { get; set; }
    /// <summary>
    /// Only handed to the animation here; nothing in this class changes the scale.
    /// </summary>
    public bool IsFullSize { get; private set; }

    /// <summary>Without a target it is as far away as can be.</summary>
    public float GetTargetDistance() =>
        FollowObject is { } follow ? Vector3.Distance(Transform.Position, follow.Position)
        : Mode == FollowMode.Position ? Vector3.Distance(Transform.Position, TargetPosition)
        : float.MaxValue;

    public void SetToSmall() => IsFullSize = false;

    public void SetToBig() => IsFullSize = true;

    public void Play_Dig() => PlayAnimationState("Digging");

    public void Play_Letter() => PlayAnimationState("Letter");

    public void Play_Find() => PlayAnimationState("Find");

    public void PlayAnimationState(string stateName) => AnimController?.Play(stateName);

    /// <summary>It is seen also where nobody has looked yet.</summary>
    public void ChangeMaterialToIgnoreFog()
    {
        // Runs once at the start, so renderers added afterwards keep their own value until this is
        // called again.
        foreach (var renderer in RuntimeCommonClasses.Get_Renderers(Object))
            renderer.Own()["_IgnoreFOW"] = Vector4.One;
    }

    protected override void OnStart() => ChangeMaterialToIgnoreFog();

    protected override void Update()
    {
        float delta = Host.Clock.Delta;
        if (Target() is var (target, push))
        {
            if (!RotateOnly)
                Move(target, push, delta);
            if (RotateGo != null)
                Turn(target, RotateGo, delta);
        }
        // A mode whose transform is missing falls to the last case and keeps the former object.
        // Position clears it, because Target and GetTargetDistance prefer an object to the fixed
        // point.
        FollowObject = Mode switch
        {
            FollowMode.Player when TargetPlayer != null => TargetPlayer,
            FollowMode.Waypoint when TargetWaypoint != null => TargetWaypoint,
            FollowMode.Position => null,
            _ => FollowObject,
        };
        _rndNoiseTimer += delta;
        if (AnimController == null || RotateGo == null)
            return;
        // With RotateOnly set, Move does not run, so this stays at the last length it worked out.
        AnimController["TDistance"] = _movementVectorRaw.Length();
        AnimController.SetBool("IsFullSize", IsFullSize);
    }

    private (Vector3 At, Vector3 Push)? Target()
    {
        // The push is multiplied by VelocityUpdateSpeed because Move damps velocity at that same
        // rate: in the long run LocalForceVector adds just its own size to the velocity.
        // ForceVector is not multiplied, so 3 at the default rate of 3 adds only about 1.
        if (FollowObject is { } follow)
            return (follow.Position + TargetPositionOffset, Vector3.Transform(LocalForceVector, follow.Rotation) * VelocityUpdateSpeed);
        return Mode == FollowMode.Position ? (TargetPosition + TargetPositionOffset, Vector3.Zero) : null;
    }

    private void Move(Vector3 target, Vector3 push, float delta)
    {
        Stray();
        var direction = target - Transform.Position;
        float shortBy = Mode is FollowMode.Waypoint or FollowMode.Position ? ShortOfPoint : CenterOffset;
        // The wanted velocity grows with the distance, which makes it slow down on arrival. With
        // an offset of .5, a target 2 away gives a length of 1.5, while one .2 away gives .3 in
        // the opposite direction, so it backs off; straying comes on top.
        _movementVectorRaw = direction - Space.Normalize(direction) * shortBy + _movementRndOffset;
        // The clamp keeps a long frame from overshooting: .5 seconds at rate 3 would be 1.5, and
        // counts as 1.
        MovementVelocity += (_movementVectorRaw - MovementVelocity) * Math.Clamp(delta * VelocityUpdateSpeed, 0, 1);
        MovementVelocity += (push + ForceVector) * delta + new Vector3(0, direction.Y * delta * HeightCatchUp, 0);
        var step = MovementVelocity * TranslateSpeed;
        // Limits only the step of this frame; MovementVelocity itself may stay larger than
        // MaxSpeed.
        if (step.Length() > MaxSpeed)
            step = Space.Normalize(step) * MaxSpeed;
        Transform.Position += Vector3.Transform(step * delta, Transform.Rotation);
    }

    private void Stray()
    {
        // The timer runs on in the other modes, so a return to Player after a long while picks a
        // new offset at once.
        if (Mode != FollowMode.Player)
            _movementRndOffset = default;
        else if (_rndNoiseTimer > RndPositionAfterTime)
        {
            // Each axis gets its own factor from -1 up to 1; a zero in RndPosition, as for the
            // height by default, keeps that axis still.
            float Any() => Host.Random.NextSingle() * 2 - 1;
            (_movementRndOffset, _rndNoiseTimer) = (RndPosition * new Vector3(Any(), Any(), Any()), 0);
        }
    }

    private void Turn(Vector3 target, Transform body, float delta)
    {
        var direction = target - Transform.Position;
        if (RotateGoOnlyOverYAxis)
            direction.Y = 0;
        // Without a direction there is nothing to look at, for instance when the target is
        // straight above and the height has been taken out.
        if (direction != Vector3.Zero)
            body.Rotation = Quaternion.Slerp(body.Rotation, Space.Look(direction), Math.Clamp(delta * RotationSpeed, 0, 1));
    }
}
