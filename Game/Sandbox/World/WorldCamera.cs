/*
 * Steers a rig of three objects: one for the point looked at, one for the tilt, and the camera
 * behind them. Input sets goals: HandlePlayerCamera_Mouse turns a drag into
 * CameraFinalLocalPosition and wheel or pinch into Distance. LateUpdate then eases towards them
 * and writes position, tilt and field of view, while turning is a routine of its own.
 * PlayerController calls the input step itself once it has set IsOverriden, so that a drag, a
 * pinch or a press on the interface can cancel a tap before it is resolved.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;

namespace Quarrymoor.Game.Sandbox.World;

/// <summary>
/// Looks at a point of the level: a drag moves that point and lets it glide on, the wheel or two fingers come closer, buttons turn it. It
/// follows whoever is selected, three seconds after the last drag.
/// </summary>
public sealed class WorldCamera : ControllClass
{
    private const float PinchFactor = .2f,
        GlideEnds = 7.5f,
        FollowSpeed = 2.5f,
        ZoomSpeed = 5,
        DragVelocity = .1f;

    public MasterSceneHandler? MasterSceneHandler { get; set; }
    public PlayerController? CurrentPlayerController { get; set; }

    // the point that is looked at, the tilt, and the camera that stands back from it
    public SceneObject? CameraPan { get; set; }
    public SceneObject? CameraAngle { get; set; }
    public Camera? Camera { get; set; }

    /// <summary>What is looked at never leaves this part of the level, however far one drags.</summary>
    public (Vector3 Low, Vector3 High) Limits { get; set; } = (new(float.MinValue), new(float.MaxValue));
    /// <summary>
    /// In the units of the pointer position, from press to release in a straight line: a finger
    /// that goes out and comes back still taps.
    /// </summary>
    public float DragThreshold { get; set; } = 10;
    public bool UseCameraFollowTarget { get; set; }
    public SceneObject? FollowTargetGO { get; set; }
    public float ScrollKoefMin { get; set; } = 1;
    public float ScrollKoefMax { get; set; } = 1;
    public float Distance { get; set; } = 50;
    public float DistanceMin { get; set; } = 20;
    public float DistanceMax { get; set; } = 100;
    public float DistanceStep { get; set; } = 15;
    public float Fov { get; set; } = 22;
    /// <summary>
    /// When true, Fov is ignored and the field of view runs from ZoomInFov near by to ZoomOutFov
    /// far away; the angle below works likewise.
    /// </summary>
    public bool UseZoomFovMinMax { get; set; }
    public float ZoomInFov { get; set; } = 22;
    public float ZoomOutFov { get; set; } = 22;
    public float Angle { get; set; } = 45;
    public bool UseZoomAngleMinMax { get; set; }
    public float ZoomInAngle { get; set; } = 45;
    public float ZoomOutAngle { get; set; } = 45;
    /// <summary>
    /// Read by InitCamera alone, so a change shows when that is called again.
    /// </summary>
    public float Orientation { get; set; } = 45;
    public Curve RotationCurve { get; set; } = new() { Keys = [new(0, 0, 1, 1), new(1, 1)] };
    public float RotationDuration { get; set; } = 1;
    public Label? DebugText { get; set; }

    /// <summary>Somebody else asks for the input step, at the right moment between two of their own.</summary>
    public bool IsOverriden { get; set; }

    public bool IsUIHover { get; private set; }
    public bool IsDrag { get; private set; }
    public bool NeedToFollowTarget { get; set; }

    /// <summary>How far away it stands: 0 as near as it may, 1 as far.</summary>
    public float DistanceConst { get; private set; }

    /// <summary>
    /// CameraFinalLocalPosition is a step for one frame, not a place: X goes sideways and Y goes
    /// forward over the ground.
    /// </summary>
    private Vector2 StartScreenPosition,
        ActualScreenPosition,
        LastScreenPosition,
        ResolutionCorrectKoef = Vector2.One,
        CameraFinalLocalPosition;
    /// <summary>
    /// Set when a pinch ends with fewer than two fingers down, for the next Drag to start afresh.
    /// </summary>
    private bool GetPositionInMiddleOfProcess;
    /// <summary>
    /// The Temp values are what is shown now. They start at zero and LateUpdate brings them to what
    /// is wanted.
    /// </summary>
    private float FollowCameraNoActionTime,
        DistanceTemp,
        AngleTemp,
        FovTemp,
        ScrollKoefTemp;
    private IReadOnlyList<Touch> _touchesBefore = [];

    private InputState Input => Host.Get<InputState>();

    public void Controlled_Init() => InitCamera();

    /// <summary>
    /// Puts the rig where the shown values say, without easing. The field of view is still zero
    /// before the first LateUpdate and is not written then.
    /// </summary>
    public void InitCamera()
    {
        if (CameraPan == null || CameraAngle == null || Camera == null)
            return;
        CameraAngle.Transform.LocalPosition = Vector3.Zero;
        CameraPan.Transform.LocalEuler = new(0, Orientation, 0);
        CameraAngle.Transform.LocalEuler = new(AngleTemp, 0, 0);
        Camera.Transform.LocalPosition = new(0, 0, -DistanceTemp);
        if (FovTemp > 0)
            Camera.FieldOfView = FovTemp;
    }

    /// <summary>
    /// A positive number comes closer. This moves just the goal: with the defaults one wheel step
    /// takes 50 to 35, the next to 20, and there it stays. DistanceMin must not be above
    /// DistanceMax, or Math.Clamp throws.
    /// </summary>
    public void Zoom(float increment) => Distance = Math.Clamp(Distance - increment, DistanceMin, DistanceMax);

    public void RotateCameraLeft(float InternalOrientationStep) => Turn(1, InternalOrientationStep);

    public void RotateCameraRight(float InternalOrientationStep) => Turn(-1, InternalOrientationStep);

    private void Turn(int direction, float step)
    {
        // Ends a turn still under way, so that two do not write the same angle; the new one starts
        // from where the old one got to.
        EndRoutines();
        Start(TurnTo(direction, step));
    }

    /// <summary>Ends on a whole number of steps.</summary>
    private IEnumerator<Wait> TurnTo(int direction, float step)
    {
        if (CameraPan == null || step == 0)
            yield break;
        var start = CameraPan.Transform.LocalEuler;
        // Rounding brings a turn cut short back onto the steps: from 60 with a step of 45, left
        // gives 15 / 45, rounded to 0, and right gives 105 / 45, rounded to 2 and so 90.
        var target = new Vector3(0, MathF.Round((start.Y - direction * step) / step, MidpointRounding.ToEven) * step, 0);
        yield return Wait.Frame;
        // A duration of zero adds 2, so the loop runs once. The exact target is set after it,
        // since t seldom lands on 1.
        for (float t = 0; t <= 1; t += RotationDuration > 0 ? Host.Clock.Delta / RotationDuration : 2)
        {
            CameraPan.Transform.LocalEuler = start + (target - start) * Math.Clamp(RotationCurve.At(t), 0, 1);
            yield return Wait.Frame;
        }
        CameraPan.Transform.LocalEuler = target;
    }

    protected override void Update()
    {
        if (!IsOverriden)
            HandlePlayerCamera_Mouse();
        Follow();
    }

    public void HandlePlayerCamera_Mouse()
    {
        var (input, size) = (Input, Host.Get<Application>().Size);
        Pinch(input.Touches);
        // The interface is asked at the press alone, and the answer holds until release: a drag
        // begun on a button does not move the level when it slides off.
        if (input.Pressed())
        {
            Begin(input.Position, size);
            IsUIHover = Host.Get<InterfaceInput>().OverInterface;
            if (IsUIHover)
                CurrentPlayerController?.ForgetClicks();
        }
        if (DebugText != null)
            DebugText.Text = $"{IsUIHover}";
        if (input.Held() && !IsUIHover && input.Touches.Count <= 1)
            Drag(input.Position, size);
        if (input.Released())
        {
            IsUIHover = false;
            IsDrag = false;
            LastScreenPosition = input.Position;
            // The click was set in this same frame by DetectClicks and is taken back here, before
            // ResolveClicks sees it.
            if (Vector2.Distance(StartScreenPosition, LastScreenPosition) > DragThreshold)
                CurrentPlayerController?.ForgetClicks();
        }
        if (input.Wheel != 0)
            Zoom(DistanceStep * input.Wheel);
    }

    private void Begin(Vector2 position, Vector2 size)
    {
        StartScreenPosition = ActualScreenPosition = LastScreenPosition = position;
        ResolutionCorrectKoef = Vector2.One / size;
    }

    /// <summary>
    /// Needs two fingers in this frame and the last to have a difference: from 100 to 120 apart
    /// gives 20 * .2, so 4 closer.
    /// </summary>
    private void Pinch(IReadOnlyList<Touch> touches)
    {
        if (touches.Count == 2 && _touchesBefore.Count == 2)
            Zoom(
                (
                    Vector2.Distance(touches[0].Position, touches[1].Position)
                    - Vector2.Distance(_touchesBefore[0].Position, _touchesBefore[1].Position)
                ) * PinchFactor
            );
        // More than one finger is never a tap. When one is lifted, the position may jump to the
        // finger that is left, so the drag has to begin anew.
        if (touches.Count >= 2)
            CurrentPlayerController?.ForgetClicks();
        else if (_touchesBefore.Count >= 2)
            GetPositionInMiddleOfProcess = true;
        // A copy of its own, to compare with in the next frame.
        _touchesBefore = [.. touches];
    }

    private void Drag(Vector2 position, Vector2 size)
    {
        if (GetPositionInMiddleOfProcess)
        {
            Host.Log.Info("Get position in Middle of Process");
            Begin(position, size);
            GetPositionInMiddleOfProcess = false;
        }
        ActualScreenPosition = position;
        // This looks at the step left from the frame before, as the new one is worked out below. A
        // real drag stops the following and starts its three seconds again.
        if (CameraFinalLocalPosition.Length() > DragVelocity)
            (IsDrag, NeedToFollowTarget, FollowCameraNoActionTime) = (true, false, 0);
        // The way counts as a part of the screen, times the distance: a tenth of the width at 50
        // away, with a factor of 1, moves 5 units whatever the resolution. A finger held still
        // gives zero.
        CameraFinalLocalPosition = (ActualScreenPosition - LastScreenPosition) * ResolutionCorrectKoef * DistanceTemp * ScrollKoefTemp;
        LastScreenPosition = ActualScreenPosition;
    }

    /// <summary>
    /// The time runs whenever the camera is not following. Past three seconds it stays there until
    /// a drag sets it to zero, so the following goes on.
    /// </summary>
    private void Follow()
    {
        if (UseCameraFollowTarget && FollowTargetGO != null && CameraPan != null && !IsDrag && NeedToFollowTarget)
            CameraPan.Transform.Position = Vector3.Lerp(
                CameraPan.Transform.Position,
                FollowTargetGO.Transform.Position,
                Math.Clamp(Host.Clock.Delta * FollowSpeed, 0, 1)
            );
        else
            FollowCameraNoActionTime += Host.Clock.Delta;
        if (FollowCameraNoActionTime > 3)
            NeedToFollowTarget = true;
    }

    protected override void LateUpdate()
    {
        if (CameraPan == null || CameraAngle == null || Camera == null)
            return;
        float delta = Host.Clock.Delta;
        var pan = CameraPan.Transform;
        // Turned with the pan, so that a drag goes along the screen at any orientation; the minus
        // lets the ground move with the finger.
        var way = Vector3.Transform(new(-CameraFinalLocalPosition.X, 0, -CameraFinalLocalPosition.Y), pan.LocalRotation);
        pan.LocalPosition = Vector3.Clamp(pan.LocalPosition + way, Limits.Low, Limits.High);
        // While a finger drags, the step is overwritten each frame, so this fading shows after it
        // lets go: at 60 frames a second 87.5 % is left after each.
        CameraFinalLocalPosition -= CameraFinalLocalPosition * Math.Clamp(delta * GlideEnds, 0, 1);
        DistanceTemp += (Distance - DistanceTemp) * Math.Clamp(delta * ZoomSpeed, 0, 1);
        Camera.Transform.LocalPosition = new(0, 0, -DistanceTemp);
        // At 50 between 20 and 100 this is .375. The two limits must differ, as their difference
        // divides.
        float far = DistanceConst = (DistanceTemp - DistanceMin) / (DistanceMax - DistanceMin);
        ScrollKoefTemp = ScrollKoefMin + (ScrollKoefMax - ScrollKoefMin) * Math.Clamp(far, 0, 1);
        // From 30 near to 60 far, .375 gives 41.25. It uses the eased distance, so the tilt and
        // the field of view change along with the zoom.
        AngleTemp = UseZoomAngleMinMax ? ZoomInAngle + (ZoomOutAngle - ZoomInAngle) * far : Angle;
        CameraAngle.Transform.LocalEuler = new(AngleTemp, 0, 0);
        FovTemp = UseZoomFovMinMax ? ZoomInFov + (ZoomOutFov - ZoomInFov) * far : Fov;
        Camera.FieldOfView = FovTemp;
    }
}
