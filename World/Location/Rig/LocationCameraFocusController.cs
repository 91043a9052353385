using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFocus;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Shows something: the pivot glides there and may follow it; around it the camera can turn once, fly along a rail, or come close
/// from one side. Who asks is told once when it is done, or when somebody else's wish takes its place: a script never waits for ever.
/// </summary>
public sealed class LocationCameraFocusController(LocationCamera rig)
{
    public sealed record FocusTypeOrbitalData(
        CameraOrbitalRadiusTypeEnum RadiusType,
        CameraOrbitalSpeedTypeEnum SpeedType,
        CameraOrbitalRotateSideTypeEnum RotateSideType,
        bool IsSpeed,
        float Time
    );

    public sealed record RailTypeOrbitalData(ISceneTransform? RailTargetTransform, Vector3 RailTargetPosition);

    public sealed record OnLocationCameraFocusEvent : IEvent
    {
        public bool IsFocusTarget { get; init; } = true;

        /// <summary>What is shown; its place wins over the position.</summary>
        public ISceneTransform? FocusTargetTransform { get; init; }
        public Vector3 FocusTargetPosition { get; init; }
        public bool IsFocusFollow { get; init; }

        /// <summary>By speed, else in so many seconds.</summary>
        public bool IsSpeed { get; init; }
        public float Time { get; init; }
        public CameraFocusSpeedTypeEnum SpeedType { get; init; }
        public CameraFocusTypeEnum FocusType { get; init; }
        public FocusTypeOrbitalData? OrbitalData { get; init; }
        public RailTypeOrbitalData? RailData { get; init; }
        public Action? OnComplete { get; init; }

        public Vector3 Point => FocusTargetTransform?.Position ?? FocusTargetPosition;

        /// <summary>Nobody can go after what is gone.</summary>
        internal bool Follows => IsFocusFollow && FocusTargetTransform is { IsGone: false };
    }

    /// <summary>Cells that the view of a whole place moves towards what is shown.</summary>
    private const float Leans = 1.2f;
    private const float SideDistance = 14,
        SideTilt = 45,
        ReturnSeconds = .5f,
        FollowLeft = .95f;

    private OnLocationCameraFocusEvent? _wish;
    private Glide? _pivot,
        _heading,
        _rail,
        _look;
    private Action? _onComplete;
    private float? _distanceBefore;
    private bool _isTurningOnce;

    /// <summary>The camera flies by itself and looks where it wants.</summary>
    public bool IsOnRail { get; private set; }

    /// <summary>Somebody has asked for something to be seen.</summary>
    internal bool IsBusy => IsOnRail || _pivot != null || _heading != null || _wish is { Follows: true };

    /// <summary>What is shown may lie near the border; the border is for the player's finger.</summary>
    internal bool HoldsView => _wish is { IsFocusTarget: true } && !IsAtPlayer(_wish.Point);
    internal bool IsGliding => _pivot != null;

    public void OnLocationCameraFocus(OnLocationCameraFocusEvent wish)
    {
        var replaced = _onComplete;
        _wish = wish;
        _onComplete = wish.OnComplete;
        _rail = null;
        _look = null;
        if (IsOnRail && wish.FocusType != CameraFocusTypeEnum.RAIL)
        {
            IsOnRail = false;
            rig.ComeBack(ReturnSeconds);
        }
        if (wish.IsFocusTarget)
            MovePivot(wish);
        switch (wish.FocusType)
        {
            case CameraFocusTypeEnum.ORBITAL when wish.OrbitalData is { } orbit:
                Orbit(orbit);
                break;
            case CameraFocusTypeEnum.RAIL when wish.RailData is { } rail:
                Fly(wish, rail);
                break;
            case CameraFocusTypeEnum.INTERACTION_ZOOM_LEFT:
                ComeClose(wish, 45);
                break;
            case CameraFocusTypeEnum.INTERACTION_ZOOM_RIGHT:
                ComeClose(wish, -45);
                break;
            case CameraFocusTypeEnum.RESET:
                Return(wish);
                break;
        }
        replaced?.Invoke();
    }

    /// <summary>The player looks elsewhere. A turn or a flight that has begun comes to its end.</summary>
    public void Stop()
    {
        if (_heading != null || IsOnRail)
            return;
        (_pivot, _wish) = (null, null);
        Complete();
    }

    private void MovePivot(OnLocationCameraFocusEvent wish)
    {
        var to = Goal(wish);
        if (wish is { IsSpeed: true, SpeedType: CameraFocusSpeedTypeEnum.INSTANT })
            (_pivot, rig.Position) = (null, to);
        else
            _pivot = new(
                rig.Position,
                to,
                wish.IsSpeed ? Vector3.Distance(rig.Position, to) / SpeedOf(wish.SpeedType) : wish.Time,
                follows: wish.Follows
            );
    }

    /// <summary>
    /// Back at the player the view is the usual one again, as far as the border lets it at the present distance. Where the whole place is
    /// seen, it only leans towards what is shown, unless it goes along: in the middle that would stand before an empty sky.
    /// </summary>
    private Vector3 Goal(OnLocationCameraFocusEvent wish) =>
        IsHomeward(wish) ? rig.Inside(wish.Point)
        : rig.ShowsAll && wish is { FocusType: CameraFocusTypeEnum.NORMAL, IsFocusFollow: false } ? rig.Leaning(wish.Point, Leans)
        : wish.Point;

    private static bool IsHomeward(OnLocationCameraFocusEvent wish) =>
        wish.FocusType == CameraFocusTypeEnum.RESET || IsAtPlayer(wish.Point);

    private static bool IsAtPlayer(Vector3 point) =>
        LocationCamera.Context.LocationInitializerManagerBehaviour?.Player is { } player
        && Vector3.DistanceSquared(player.Transform.Position, point) < 1;

    /// <summary>Cells a second.</summary>
    private static float SpeedOf(CameraFocusSpeedTypeEnum type) =>
        type switch
        {
            CameraFocusSpeedTypeEnum.VERY_SLOW => 2,
            CameraFocusSpeedTypeEnum.SLOW => 4,
            CameraFocusSpeedTypeEnum.FAST => 16,
            _ => 8,
        };

    private void Orbit(FocusTypeOrbitalData orbit)
    {
        float seconds = !orbit.IsSpeed
            ? orbit.Time
            : orbit.SpeedType switch
            {
                CameraOrbitalSpeedTypeEnum.VERY_SLOW => 16,
                CameraOrbitalSpeedTypeEnum.SLOW => 10,
                CameraOrbitalSpeedTypeEnum.FAST => 4,
                _ => 6,
            };
        _heading = new(0, orbit.RotateSideType == CameraOrbitalRotateSideTypeEnum.CLOCKWISE ? 360 : -360, seconds, EaseTypeEnum.Linear);
        _isTurningOnce = true;
        _distanceBefore ??= rig.GetDistance();
        rig.SetDistance(
            orbit.RadiusType switch
            {
                CameraOrbitalRadiusTypeEnum.VERY_CLOSE => 14,
                CameraOrbitalRadiusTypeEnum.CLOSE => 20,
                CameraOrbitalRadiusTypeEnum.MEDIUM => 28,
                _ => 40,
            },
            ReturnSeconds
        );
    }

    private void Fly(OnLocationCameraFocusEvent wish, RailTypeOrbitalData rail)
    {
        var camera = rig.Camera.Transform;
        var to = rail.RailTargetTransform?.Position ?? rail.RailTargetPosition;
        IsOnRail = true;
        float seconds =
            wish is { IsSpeed: true, SpeedType: CameraFocusSpeedTypeEnum.INSTANT } ? 0
            : wish.IsSpeed ? Vector3.Distance(camera.Position, to) / SpeedOf(wish.SpeedType)
            : wish.Time;
        _rail = new(camera.Position, to, seconds);
        _look = new(camera.Position + camera.Forward * 5, wish.Point, seconds);
    }

    private void ComeClose(OnLocationCameraFocusEvent wish, float heading)
    {
        _isTurningOnce = false;
        _pivot = new(rig.Position, wish.FocusTargetPosition, wish.Time);
        _distanceBefore ??= rig.GetDistance();
        _heading = new(Signed(rig.Heading), heading, wish.Time, EaseTypeEnum.Linear);
        rig.SetDistance(SideDistance, wish.Time);
        rig.SetTilt(SideTilt, wish.Time);
    }

    private void Return(OnLocationCameraFocusEvent wish)
    {
        _pivot = new(rig.Position, rig.Inside(wish.FocusTargetPosition, distance: _distanceBefore), wish.Time);
        _heading = new(Signed(rig.Heading), 0, wish.Time, EaseTypeEnum.Linear);
        BackToOldDistance(wish.Time);
    }

    private static float Signed(float heading) => Space.Circle(heading + 180) - 180;

    private void BackToOldDistance(float seconds)
    {
        _isTurningOnce = false;
        if (_distanceBefore is { } before)
            rig.SetDistance(before, seconds);
        _distanceBefore = null;
    }

    public void Update(float delta)
    {
        if (_wish == null)
            return;
        bool follows = _wish.Follows;
        if (_wish is { IsFocusFollow: true, FocusTargetTransform.IsGone: true })
            _pivot = null;
        if (_pivot != null)
        {
            if (follows || IsHomeward(_wish))
                _pivot.Goal = Goal(_wish);
            rig.Position = _pivot.Step(delta) with { Y = rig.Position.Y };
            if (_pivot.IsFinished)
                _pivot = null;
        }
        else if (follows)
            rig.Position = Vector3.Lerp(Goal(_wish), rig.Position, MathF.Pow(FollowLeft, delta * 60)) with { Y = rig.Position.Y };
        if (_rail != null && _look != null)
        {
            (_rail.Goal, _look.Goal) = (_wish.RailData!.RailTargetTransform?.Position ?? _rail.Goal, follows ? _wish.Point : _look.Goal);
            rig.Camera.Transform.Position = _rail.Step(delta);
            rig.Camera.Transform.LookAt(_look.Step(delta));
            if (_rail.IsFinished)
                (_rail, _look) = (null, null);
        }
        else if (IsOnRail)
            StayOnRail(delta, follows);
        if (_heading != null)
        {
            rig.Heading = _heading.Step(delta).X;
            if (_heading.IsFinished)
            {
                _heading = null;
                if (_isTurningOnce)
                    BackToOldDistance(ReturnSeconds);
            }
        }
        if (_rail == null && _heading == null && (IsOnRail || _pivot is null or { HasArrived: true }))
            Complete();
    }

    /// <summary>At the end of a rail it goes with what it hangs on, and looks after what it shows.</summary>
    private void StayOnRail(float delta, bool follows)
    {
        var camera = rig.Camera.Transform;
        if (_wish!.RailData?.RailTargetTransform is { } carrier)
            camera.Position = Vector3.Lerp(carrier.Position, camera.Position, MathF.Pow(FollowLeft, delta * 60));
        if (follows)
            camera.LookAt(_wish.Point);
    }

    private void Complete()
    {
        var tell = _onComplete;
        _onComplete = null;
        tell?.Invoke();
    }
}
