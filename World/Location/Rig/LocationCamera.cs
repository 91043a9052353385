using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Carries the camera of a location: this object is the pivot, a point on the ground that is looked at; the spring holder below it
/// tilts, and the camera hangs on it at a distance. A place that fits into the window begins in its middle, and can be moved a little,
/// so that no button covers a part of it for good.
/// </summary>
public sealed class LocationCamera : ThornEngineBehavior<PresentationContext>
{
    private const float RestingFov = 20, RestingTilt = 52, RestingDistance = 42;
    /// <summary>Cells that are seen beyond the last ones, and how much farther the foot of the picture lies than its head.</summary>
    private const float Margin = 1.2f, Ahead = .22f, Leeway = 2, NameHides = 3.5f;
    /// <summary>Part of a wide window that lies under counters and quests; as many cells a place may stand aside for them.</summary>
    private const float Covered = .24f, Aside = 2;
    /// <summary>Parts of the way that are left after a 60th of a second.</summary>
    private const float HeightLeft = 14f / 15, BorderLeft = .8f;
    /// <summary>Seconds until the border pulls with its whole strength.</summary>
    private const float SoftStart = .5f;

    private Glide? _distanceGlide, _tiltGlide, _comingBack;
    private (Vector3 Position, Quaternion Rotation) _left;
    private LocationDefinition? _location;
    private (int X, int Z) _tile = (-1, -1);
    private float _tileHeight, _distance = RestingDistance, _pull = 1;
    private bool _isTall;

    public Camera Camera { get; private set; } = null!;
    public SceneObject CameraSpringHolder { get; private set; } = null!;
    public float ZoomMin { get; init; } = 20;
    public float ZoomMax { get; init; } = 46;
    public LocationCameraFocusController Focus { get; private set; } = null!;
    public LocationCameraInputController Input { get; private set; } = null!;
    private LocationCameraLensControllers _lens = null!;
    private LocationCameraCompanion _companion = null!;

    protected override void OnCreate()
    {
        CameraSpringHolder = Object.Add("CameraSpringHolder");
        Camera = CameraSpringHolder.Add("Camera").Add<Camera>(c => c.FieldOfView = RestingFov);
        SetTilt(RestingTilt);
        SetDistance(RestingDistance);
        (Focus, Input, _lens, _companion) = (new(this), new(this), new(this), new(this));
    }

    protected override void OnEnable()
    {
        RegisterEvent<LocationCameraFocusController.OnLocationCameraFocusEvent>(Focus.OnLocationCameraFocus);
        RegisterEvent<OnLocationCameraTiltEvent>(_lens.OnTilt);
        RegisterEvent<OnLocationCameraFOVEvent>(_lens.OnFov);
        RegisterEvent<OnLocationCameraShakeEvent>(_lens.OnShake);
    }

    protected override void OnDisable()
    {
        if (Context == null) return;
        UnregisterEvent<LocationCameraFocusController.OnLocationCameraFocusEvent>(Focus.OnLocationCameraFocus);
        UnregisterEvent<OnLocationCameraTiltEvent>(_lens.OnTilt);
        UnregisterEvent<OnLocationCameraFOVEvent>(_lens.OnFov);
        UnregisterEvent<OnLocationCameraShakeEvent>(_lens.OnShake);
    }

    /// <summary>The place that it shows from now on.</summary>
    public void Begin(IReadOnlyLocationModel location)
    {
        _location = location.LocationDefinitions!.GetLocationDefinition();
        if (_location.Payload.Camera is { IsZoom: true, Zoom: var zoom }) SetDistance(ZoomMin + (ZoomMax - ZoomMin) * zoom);
    }

    /// <summary>
    /// How much more than its usual height a window shows: a tall one more of the moor. A larger one shows larger cells, as it does
    /// buttons.
    /// </summary>
    private float Taller =>
        Host.Get<Application>().Size is var size ? MathF.Max(1, size.Y / Canvas.ScaleFor(size) / Canvas.Reference.Y) : 1;

    // ---- what it can do

    /// <summary>The player has turned to something else: the view from above is over.</summary>
    public void GoOn() => _lens.GoOn();

    public bool IsCameraControlLocked() => !Context.IngameManager.CanControlCamera();
    public Vector3 Position { get => Transform.Position; set => Transform.Position = value; }
    /// <summary>Degrees.</summary>
    public float Heading { get => Transform.Euler.Y; set => Transform.Euler = new(0, value, 0); }
    public float Fov { get => Camera.FieldOfView; set => Camera.FieldOfView = value; }

    public float GetTilt() => CameraSpringHolder.Transform.LocalEuler.X;
    public void SetTilt(float tilt, float seconds = 0)
    {
        _tiltGlide = seconds > 0 ? new(GetTilt(), tilt, seconds) : null;
        if (seconds <= 0) CameraSpringHolder.Transform.LocalEuler = new(tilt, 0, 0);
    }

    public float GetDistance() => _distance;
    public void SetDistance(float distance, float seconds = 0)
    {
        _distanceGlide = seconds > 0 ? new(_distance, distance, seconds) : null;
        if (seconds <= 0) _distance = distance;
    }

    /// <summary>0 nearest, 1 farthest.</summary>
    public float GetZoom() => Math.Clamp((_distance - ZoomMin) / (ZoomMax - ZoomMin), 0, 1);
    public void SetZoom(float zoomDistance) => SetDistance(Math.Clamp(_distance + zoomDistance, ZoomMin, ZoomMax));

    // ---- a frame

    protected override void Update()
    {
        if (_location == null) return;
        float delta = Host.Clock.Delta;
        if (_isTall != WindowShape.IsTall(Host)) Settle();
        _lens.Update(delta);
        Focus.Update(delta);
        Input.Update(delta);
        _companion.Update(delta);
        if (_distanceGlide != null) { _distance = _distanceGlide.Step(delta).X; if (_distanceGlide.IsFinished) _distanceGlide = null; }
        if (_tiltGlide != null) { CameraSpringHolder.Transform.LocalEuler = new(_tiltGlide.Step(delta).X, 0, 0);
            if (_tiltGlide.IsFinished) _tiltGlide = null; }
        KeepInside(delta);
        FollowGround(delta);
        if (!Focus.IsOnRail) PlaceCamera(delta);
    }

    /// <summary>From where a rail has left the camera, softly back to its place over the ground.</summary>
    internal void ComeBack(float seconds) =>
        (_left, _comingBack) = ((Camera.Transform.LocalPosition, Camera.Transform.LocalRotation), new(1, 0, seconds));

    /// <summary>Looks at the pivot. A rail looks where it wants.</summary>
    private void PlaceCamera(float delta)
    {
        float distance = _distance * Taller;
        (Camera.Transform.LocalPosition, Camera.Transform.LocalRotation) = (new(0, 0, -distance), Quaternion.Identity);
        if (_comingBack is { IsFinished: false })
        {
            float away = _comingBack.Step(delta).X;
            Camera.Transform.LocalPosition = Vector3.Lerp(Camera.Transform.LocalPosition, _left.Position, away);
            Camera.Transform.LocalRotation = Quaternion.Slerp(Quaternion.Identity, _left.Rotation, away);
        }
        (Camera.Near, Camera.Far) = (MathF.Max(1, distance - 16), distance + 30);
    }

    /// <summary>
    /// At the borders it gives way and springs back when it is let go. From where a script has taken it, it sets off softly.
    /// </summary>
    private void KeepInside(float delta)
    {
        if (Focus.HoldsView || Focus.IsGliding) { _pull = 0; return; }
        var inside = Inside(Position, Leeway);
        _pull = inside == Position ? 1 : MathF.Min(1, _pull + delta / SoftStart);
        float left = Input.IsHeld || delta == 0 ? .85f : MathF.Pow(BorderLeft, delta * 60);
        Position = inside + (Position - inside) * float.Lerp(1, left, _pull);
    }

    /// <summary>The nearest point from which no more than a margin of fog is seen.</summary>
    /// <param name="leeway">cells that it may be moved from the middle, however small the place</param>
    /// <param name="distance">from where it will be seen, if not from where it is now</param>
    public Vector3 Inside(Vector3 point, float leeway = 0, float? distance = null)
    {
        if (_location == null) return point;
        float height = 2 * (distance ?? _distance) * MathF.Tan(Fov * MathF.PI / 360), width = height * Camera.Aspect * Taller;
        float depth = height * Taller / MathF.Max(.3f, MathF.Sin(GetTilt() * MathF.PI / 180));
        float Range(float cells, float seen) => MathF.Max(leeway, cells <= seen ? 0 : (cells + 2 * Margin - seen) / 2);
        float room = Math.Clamp((width - _location.SizeX) / 2 - Margin, 0, Aside),
            aside = WindowShape.IsTall(Host) ? 0 : Math.Clamp(_location.SizeX / 2f + Margin - width * (.5f - Covered), 0, room);
        var middle = new Vector2((_location.SizeX - 1) / 2f - aside, (_location.SizeZ - 1) / 2f + Ahead);
        float x = Range(_location.SizeX, width), z = Range(_location.SizeZ, depth);
        // a large place goes on under the quests: what lies there can be brought out
        float left = WindowShape.IsTall(Host) ? middle.X - x : MathF.Min(middle.X - x, width * (.5f - Covered) - .5f);
        return new(Math.Clamp(point.X, left, middle.X + x), point.Y, Math.Clamp(point.Z, middle.Y - z, middle.Y + z));
    }

    private void FollowGround(float delta)
    {
        var cell = Space.Cell(Position);
        if (cell != _tile && Context.LocationInitializerManagerBehaviour?.Model is { } location)
        {
            _tile = cell;
            var payload = _location!.Payload;
            if (payload.TryGetCameraTileHeight(cell.X, cell.Z, out float height)) _tileHeight = height;
            else if (payload.Camera.IsHeight) _tileHeight = payload.Camera.Height;
            else if (location.PathfindingModel.IsPositionInsideBoundaries(cell.X, cell.Z))
                _tileHeight = LocationModel.GridYToWorld(location.PathfindingModel.GetGridHeight(cell.X, cell.Z));
        }
        Position = Position with { Y = _tileHeight + (Position.Y - _tileHeight) * MathF.Pow(HeightLeft, delta * 60) };
    }

    /// <summary>Everything at once: before the first picture.</summary>
    public void Settle()
    {
        _isTall = WindowShape.IsTall(Host);
        // the name of the place hangs over its far end in a wide window
        bool isUnderTheName = !_isTall && _location != null && Position.Z > _location.SizeZ - NameHides;
        Position = Inside(Position, isUnderTheName ? Leeway : 0);
        FollowGround(1000);
        PlaceCamera(0);
    }
}
