/*
 * Turns requests for angle of view, tilt and shaking into camera movement over time. The handlers
 * only prepare a glide or add a shake; Update moves the rig step by step and runs the callbacks of
 * what has ended. Angle and tilt have one glide and one callback each, so a new request takes over
 * from the running one, while shakes pile up in a list and run side by side.
 */
using System.Numerics;
using Quarrymoor.Model.Framework;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFov;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraShake;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraTilt;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Time is used only when IsSpeed is false; otherwise the speed type picks the duration.
/// </summary>
public sealed record OnLocationCameraFOVEvent(
    CameraFovTypeEnum CameraFovType,
    CameraFovSpeedTypeEnum CameraFovSpeed,
    bool IsSpeed = true,
    float Time = 0,
    Action? OnComplete = null
) : IEvent;

/// <summary>
/// Delay holds the request back before its tilt starts; zero or less starts it without waiting.
/// </summary>
public sealed record OnLocationCameraTiltEvent(
    CameraTiltTypeEnum CameraTiltType,
    CameraTiltSpeedTypeEnum CameraTiltSpeed,
    bool IsSpeed = true,
    float Time = 0,
    float Delay = 0,
    Action? OnComplete = null
) : IEvent;

public sealed record OnLocationCameraShakeEvent(
    CameraShakeStrengthTypeEnum StrengthType,
    CameraShakeSpeedTypeEnum SpeedType,
    bool IsSpeed = true,
    float Time = 0,
    Action? OnComplete = null
) : IEvent;

/// <summary>Angle of view, tilt and shaking of the camera, as scripts and popups ask for them.</summary>
internal sealed class LocationCameraLensControllers(LocationCamera rig)
{
    private sealed class Shake(float strength, float seconds, Action? done)
    {
        public float Passed;
        public float Seconds => seconds;
        public Action? Done => done;
        /// <summary>
        /// Fades in a straight line: a strength of .5 over 1.2 seconds is down to .25 after .6. The
        /// floor of .01 keeps a duration of zero from dividing by zero.
        /// </summary>
        public float Now => strength * MathF.Max(0, 1 - Passed / MathF.Max(seconds, .01f));
    }

    /// <summary>Degrees.</summary>
    public const float TopDown = 84;

    /// <summary>
    /// Read once, when this object is built, so presets do not build on each other: from 40
    /// degrees, CLOSE gives 30 however often it is asked for.
    /// </summary>
    private readonly float _fov = rig.Fov,
        _tilt = rig.GetTilt();
    private readonly List<Shake> _shakes = [];
    private Glide? _fovGlide,
        _tiltGlide;
    private Action? _fovDone,
        _tiltDone;
    private OnLocationCameraTiltEvent? _later;
    private float _delay;

    public void OnFov(OnLocationCameraFOVEvent wish)
    {
        float to = wish.CameraFovType switch
        {
            CameraFovTypeEnum.VERY_CLOSE => _fov * .5f,
            CameraFovTypeEnum.CLOSE => _fov * .75f,
            CameraFovTypeEnum.FAR => _fov * 1.25f,
            CameraFovTypeEnum.MAX => _fov * 1.5f,
            _ => _fov,
        };
        // Starts from the present angle, so a request in the middle of a glide goes on without a
        // jump.
        _fovGlide = new(
            rig.Fov,
            to,
            !wish.IsSpeed
                ? wish.Time
                : wish.CameraFovSpeed switch
                {
                    CameraFovSpeedTypeEnum.INSTANT => 0,
                    CameraFovSpeedTypeEnum.SLOW => 1.5f,
                    CameraFovSpeedTypeEnum.FAST => .3f,
                    _ => .7f,
                }
        );
        // Comes last, since the older callback runs in here and may ask for another angle, which
        // must not be overwritten afterwards.
        Replace(ref _fovDone, wish.OnComplete);
    }

    /// <summary>A later wish replaces one that still waits.</summary>
    public void OnTilt(OnLocationCameraTiltEvent wish)
    {
        _later?.OnComplete?.Invoke();
        (_later, _delay) = (wish.Delay > 0 ? wish : null, wish.Delay);
        // A delayed request only waits here, and a tilt already under way goes on until Update
        // hands the request in again.
        if (_later != null)
            return;
        float to = wish.CameraTiltType switch
        {
            CameraTiltTypeEnum.VERY_LOW => 30,
            CameraTiltTypeEnum.LOW => 40,
            CameraTiltTypeEnum.HIGH => 66,
            CameraTiltTypeEnum.TOP_DOWN => TopDown,
            _ => _tilt,
        };
        _tiltGlide = new(
            rig.GetTilt(),
            to,
            !wish.IsSpeed
                ? wish.Time
                : wish.CameraTiltSpeed switch
                {
                    CameraTiltSpeedTypeEnum.INSTANT => 0,
                    CameraTiltSpeedTypeEnum.SLOW => 1.2f,
                    CameraTiltSpeedTypeEnum.FAST => .3f,
                    _ => .6f,
                }
        );
        Replace(ref _tiltDone, wish.OnComplete);
    }

    public void OnShake(OnLocationCameraShakeEvent wish) =>
        _shakes.Add(
            new(
                wish.StrengthType switch
                {
                    CameraShakeStrengthTypeEnum.HEAVY => .5f,
                    CameraShakeStrengthTypeEnum.MEDIUM => .25f,
                    _ => .1f,
                },
                !wish.IsSpeed
                    ? wish.Time
                    : wish.SpeedType switch
                    {
                        CameraShakeSpeedTypeEnum.SLOW => 1.2f,
                        CameraShakeSpeedTypeEnum.FAST => .3f,
                        _ => .6f,
                    },
                wish.OnComplete
            )
        );

    public void Update(float delta)
    {
        if (_fovGlide != null)
        {
            rig.Fov = _fovGlide.Step(delta).X;
            if (_fovGlide.IsFinished)
                End(ref _fovGlide, ref _fovDone);
        }
        // Checked before the tilt glide, so a request that falls due takes its first step in the
        // same frame.
        if (_later is { } due && (_delay -= delta) <= 0)
        {
            // Cleared first, or OnTilt would take this request for a displaced one and run its
            // callback before the tilt.
            _later = null;
            OnTilt(due with { Delay = 0 });
        }
        if (_tiltGlide != null)
        {
            rig.SetTilt(_tiltGlide.Step(delta).X);
            if (_tiltGlide.IsFinished)
                End(ref _tiltGlide, ref _tiltDone);
        }
        if (_shakes.Count > 0)
            Tremble(delta);
    }

    /// <summary>Whoever waited for the older wish goes on.</summary>
    private static void Replace(ref Action? done, Action? by)
    {
        var tell = done;
        done = by;
        tell?.Invoke();
    }

    private static void End(ref Glide? glide, ref Action? done)
    {
        // Both fields are emptied before the callback runs, so a glide that it starts is not wiped
        // out.
        var tell = done;
        (glide, done) = (null, null);
        tell?.Invoke();
    }

    private void Tremble(float delta)
    {
        var offset = Vector3.Zero;
        // The shakes share one clock and swing in step, so their strengths simply add up.
        float t = (float)rig.Host.Clock.Time;
        foreach (var shake in _shakes)
        {
            shake.Passed += delta;
            offset += new Vector3(MathF.Sin(t * 61), MathF.Sin(t * 47 + 1), 0) * shake.Now;
        }
        rig.CameraSpringHolder.Transform.LocalPosition = offset;
        // FindAll returns a list of its own, so removing shakes here, or adding some from a
        // callback, does not disturb the loop.
        foreach (var done in _shakes.FindAll(s => s.Passed >= s.Seconds))
        {
            _shakes.Remove(done);
            done.Done?.Invoke();
        }
        // A shake shorter than .01 seconds can end with some strength left, so the holder is put
        // back in the middle.
        if (_shakes.Count == 0)
            rig.CameraSpringHolder.Transform.LocalPosition = Vector3.Zero;
    }
}
