/*
 * Keeps the walk speed of an object and turns it over time. SmoothRotate and RotateTo both end in
 * Begin, which notes start, goal and time; Update then moves the rotation on by the clock until
 * the goal is reached. While a turn runs, Update overwrites rotations that are set from elsewhere.
 * The second class ignores the calls and reports no movement.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Components;

/// <summary>Walks and turns softly. A new turn begins where the old one has come to.</summary>
public sealed class LocationObjectComponentMovableCan(LocationObjectBaseBehaviour locationObject)
    : LocationObjectComponentBase(locationObject),
        ILocationObjectComponentMovable
{
    public enum RotationTypeEnum
    {
        None,
        Direction,
        ToEulerAngles,
    }

    private float _speed,
        _timeToRotate,
        _timeToRotateProgress;
    private Vector3 _lastRotation,
        _newRotation;
    private RotationTypeEnum _rotationType;

    public bool IsMovingByAnimation() => _speed > 0;

    public void SetWalkAnimationSpeed(float speed)
    {
        // Kept before the animator is looked for, so that IsMovingByAnimation is right for objects
        // without one, too. A speed of 0 changes just the parameter; no other clip is played here.
        _speed = speed;
        if (LocationObject.GetAnimator() is not { } animator)
            return;
        animator[CharacterAnimationsConfig.SpeedParameterName] = speed;
        if (speed > 0)
            animator.Play(CharacterAnimationsConfig.WalkNodeName);
    }

    public void SmoothRotate(float directionX, float directionZ, float timeToRotate)
    {
        // The longer axis wins and a tie goes to Z: (-0.8, 0.3) gives 270, (0.5, 0.5) gives 0.
        // With (0, 0) it comes to 180.
        float yaw =
            MathF.Abs(directionX) > MathF.Abs(directionZ)
                ? directionX > 0
                    ? 90
                    : 270
                : directionZ > 0
                    ? 0
                    : 180;
        Begin(new(0, yaw, 0), timeToRotate, RotationTypeEnum.Direction);
    }

    public void RotateTo(Vector3 rotation, float timeToRotate) => Begin(rotation, timeToRotate, RotationTypeEnum.ToEulerAngles);

    private void Begin(Vector3 to, float time, RotationTypeEnum type)
    {
        _lastRotation = GetRotationEuler();
        _newRotation = to;
        _timeToRotate = time;
        _timeToRotateProgress = 0;
        _rotationType = type;
    }

    public override void Update()
    {
        if (_rotationType == RotationTypeEnum.None)
            return;
        // A time of 0 or less finishes in the next Update and avoids dividing by zero. Min holds t
        // at 1, so the last step lands on the goal however long the frame was.
        float t = _timeToRotate <= 0 ? 1 : MathF.Min(1, _timeToRotateProgress / _timeToRotate);
        // Euler goals turn through quaternions, all axes at once. Directions go axis by axis, so
        // from 270 to 0 the object passes 315 and not 135.
        if (_rotationType == RotationTypeEnum.ToEulerAngles)
            SetRotationQuaternion(Quaternion.Slerp(Space.Turn(_lastRotation), Space.Turn(_newRotation), t));
        else
            SetRotationEuler(
                new(
                    Between(_lastRotation.X, _newRotation.X, t),
                    Between(_lastRotation.Y, _newRotation.Y, t),
                    Between(_lastRotation.Z, _newRotation.Z, t)
                )
            );
        // Added after t was taken: the first Update of a timed turn still shows the start, with t
        // at 0.
        _timeToRotateProgress += LocationObject.Host.Clock.Delta;
        if (t >= 1)
            _rotationType = RotationTypeEnum.None;
    }

    /// <summary>The short way around.</summary>
    private static float Between(float from, float to, float t) => from + (Space.Circle(to - from + 180) - 180) * t;
}

public sealed class LocationObjectComponentMovableCanNot(LocationObjectBaseBehaviour locationObject)
    : LocationObjectComponentBase(locationObject),
        ILocationObjectComponentMovable
{
    public bool IsMovingByAnimation() => false;

    public void SetWalkAnimationSpeed(float speed) { }

    public void SmoothRotate(float directionX, float directionZ, float timeToRotate) { }

    public void RotateTo(Vector3 rotation, float timeToRotate) { }
}
