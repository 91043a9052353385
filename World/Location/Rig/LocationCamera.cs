using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Location.Tiles;

namespace Quarrymoor.World.Location.Rig;

/// <summary>
/// Carries the camera of a location: this object is the pivot, a point on the ground that is looked at; the spring holder below it
/// tilts, and the camera hangs on it at a distance. A place begins so that no button covers anything that can be tapped
/// (<see cref="Framing"/>), and can be moved a little.
/// </summary>
public sealed class LocationCamera : ThornEngineBehavior<PresentationContext>
{
    private const float RestingFov = 20,
        RestingTilt = 52,
        RestingDistance = 42;

    /// <summary>Cells that are seen beyond the last ones, and how much farther the foot of the picture lies than its head.</summary>
    private const float Margin = 1.2f,
        Ahead = .22f,
        Leeway = 2;

    /// <summary>Between the foot and the head of most things.</summary>
    private const float Halfway = .4f;

    /// <summary>Parts of the way that are left after a 60th of a second.</summary>
    private const float HeightLeft = 14f / 15,
        BorderLeft = .8f;

    /// <summary>Seconds until the border pulls with its whole strength.</summary>
    private const float SoftStart = .5f;

    /// <summary>The feet of what stands in the player's cell, and in those around it.</summary>
    private static readonly Vector3[] Beside = [new(0, 0, -.5f), new(-1, 0, -.5f), new(1, 0, -.5f), new(0, 0, -1.5f), new(0, 0, .5f)];

    private Glide? _distanceGlide,
        _tiltGlide,
        _comingBack;
    private (Vector3 Position, Quaternion Rotation) _left;
    private LocationDefinition? _location;
    private IReadOnlyLocationModel? _model;
    private Framing _framing;
    private (int X, int Z) _tile = (-1, -1);
    private float _tileHeight,
        _distance = RestingDistance,
        _nearest = RestingDistance,
        _pull = 1;
    private Vector2 _window;
    private bool _isTall;

    public Camera Camera { get; private set; } = null!;
    public SceneObject CameraSpringHolder { get; private set; } = null!;
    public float ZoomMin { get; init; } = 20;
    public float ZoomMax => MathF.Max(46, _framing.Distance);

    /// <summary>From there all that can be tapped is seen.</summary>
    internal float WholeDistance => _framing.Distance;
    public LocationCameraFocusController Focus { get; private set; } = null!;
    public LocationCameraInputController Input { get; private set; } = null!;
    private LocationCameraLensControllers _lens = null!;
    private LocationCameraCompanion _companion = null!;
    private LocationCameraReach _reach = null!;

    protected override void OnCreate()
    {
        CameraSpringHolder = Object.Add("CameraSpringHolder");
        Camera = CameraSpringHolder.Add("Camera").Add<Camera>(c => c.FieldOfView = RestingFov);
        SetTilt(RestingTilt);
        SetDistance(RestingDistance);
        (Focus, Input) = (new(this), new(this));
        _lens = new(this);
        _companion = new(this);
        _reach = new(this);
    }

    protected override void OnEnable()
    {
        RegisterEvent<LocationCameraFocusController.OnLocationCameraFocusEvent>(Focus.OnLocationCameraFocus);
        RegisterEvent<OnLocationCameraTiltEvent>(_lens.OnTilt);
        RegisterEvent<OnLocationCameraFOVEvent>(_lens.OnFov);
        RegisterEvent<OnLocationCameraShakeEvent>(_lens.OnShake);
        RegisterEvent<ActorActionDragStart.ActorActionDragStartEvent>(_reach.OnDragStart);
    }

    protected override void OnDisable()
    {
        if (Context == null)
            return;
        UnregisterEvent<LocationCameraFocusController.OnLocationCameraFocusEvent>(Focus.OnLocationCameraFocus);
        UnregisterEvent<OnLocationCameraTiltEvent>(_lens.OnTilt);
        UnregisterEvent<OnLocationCameraFOVEvent>(_lens.OnFov);
        UnregisterEvent<OnLocationCameraShakeEvent>(_lens.OnShake);
        UnregisterEvent<ActorActionDragStart.ActorActionDragStartEvent>(_reach.OnDragStart);
    }

    /// <summary>The place that it shows from now on.</summary>
    public void Begin(IReadOnlyLocationModel location)
    {
        (_model, _location) = (location, location.LocationDefinitions!.GetLocationDefinition());
        if (_location.Payload.Camera is { IsZoom: true, Zoom: var zoom })
            _nearest = ZoomMin + (ZoomMax - ZoomMin) * zoom;
        SetDistance(_nearest);
        _framing = new(_nearest, default, false);
    }

    /// <summary>
    /// How much more than its usual height a window shows: a tall one more of the moor. A larger one shows larger cells, as it does
    /// buttons.
    /// </summary>
    private float Taller =>
        Host.Get<Application>().Size is var size ? MathF.Max(1, size.Y / Canvas.ScaleFor(size) / Canvas.Reference.Y) : 1;

    // ---- what it can do

    public bool IsCameraControlLocked() => !Context.IngameManager.CanControlCamera();

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>Degrees.</summary>
    public float Heading
    {
        get => Transform.Euler.Y;
        set => Transform.Euler = new(0, value, 0);
    }
    public float Fov
    {
        get => Camera.FieldOfView;
        set => Camera.FieldOfView = value;
    }

    public float GetTilt() => CameraSpringHolder.Transform.LocalEuler.X;

    public void SetTilt(float tilt, float seconds = 0)
    {
        _tiltGlide = seconds > 0 ? new(GetTilt(), tilt, seconds) : null;
        if (seconds <= 0)
            CameraSpringHolder.Transform.LocalEuler = new(tilt, 0, 0);
    }

    public float GetDistance() => _distance;

    public void SetDistance(float distance, float seconds = 0)
    {
        _distanceGlide = seconds > 0 ? new(_distance, distance, seconds) : null;
        if (seconds <= 0)
            _distance = distance;
    }

    /// <summary>0 nearest, 1 farthest.</summary>
    public float GetZoom() => Math.Clamp((_distance - ZoomMin) / (ZoomMax - ZoomMin), 0, 1);

    public void SetZoom(float zoomDistance) => SetDistance(Math.Clamp(_distance + zoomDistance, ZoomMin, ZoomMax));

    // ---- a frame

    protected override void Update()
    {
        if (_location == null)
            return;
        float delta = Host.Clock.Delta;
        if (_window != Host.Get<Application>().Size)
            Settle();
        _lens.Update(delta);
        _reach.Update(delta);
        Focus.Update(delta);
        Input.Update(delta);
        _companion.Update(delta);
        if (_distanceGlide != null)
        {
            _distance = _distanceGlide.Step(delta).X;
            if (_distanceGlide.IsFinished)
                _distanceGlide = null;
        }
        if (_tiltGlide != null)
        {
            CameraSpringHolder.Transform.LocalEuler = new(_tiltGlide.Step(delta).X, 0, 0);
            if (_tiltGlide.IsFinished)
                _tiltGlide = null;
        }
        KeepInside(delta);
        FollowGround(delta);
        if (!Focus.IsOnRail)
            PlaceCamera(delta);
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
        if (Focus.HoldsView || Focus.IsGliding)
        {
            _pull = 0;
            return;
        }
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
        if (_location == null)
            return point;
        var seen = Seen(distance ?? _distance, GetTilt());
        bool isWhole = IsWhole(distance ?? _distance);
        float Range(float cells, float shown) => MathF.Max(leeway, isWhole || cells <= shown ? 0 : (cells + 2 * Margin - shown) / 2);
        var middle = Middle + _framing.Aside;
        float x = Range(_location.SizeX, seen.X),
            z = Range(_location.SizeZ, seen.Y),
            left = middle.X - x,
            right = middle.X + x;
        if (!_isTall && !isWhole) // what lies under the interface can be brought out
            (left, right) = (
                MathF.Min(left, seen.X * (.5f - Overlay.Hud.Wide.Reach.X / WindowShape.Width(Host)) - .5f),
                MathF.Max(right, _location.SizeX - .5f - seen.X * (.5f - Overlay.Ways.Wide.Reach.X / WindowShape.Width(Host)))
            );
        return new(Math.Clamp(point.X, left, right), point.Y, Math.Clamp(point.Z, middle.Y - z, middle.Y + z));
    }

    /// <summary>
    /// So many cells towards a point, but only so far that the player and what stands beside them stay in the picture: at the lower edge of
    /// a wide window there is little room.
    /// </summary>
    internal Vector3 Leaning(Vector3 point, float cells)
    {
        var (home, to) = (Inside(point), Inside(point, cells));
        var sideways = Towards(home, to with { Z = home.Z });
        return Towards(sideways, to with { X = sideways.X });
    }

    private Vector3 Towards(Vector3 from, Vector3 to)
    {
        if (Context.LocationInitializerManagerBehaviour?.Player is not { } player)
            return to;
        var size = Host.Get<Application>().Size;
        var sight = new Framing.Sight(size / Canvas.ScaleFor(size), Fov, GetTilt());
        var feet = player.Transform.Position;
        var seen = Beside.Select(b => feet + b).Where(b => !sight.Hides(b - from, _distance)).ToList();
        for (float share = 1; share > 0; share -= .1f)
            if (Vector3.Lerp(from, to, share) is var there && !seen.Exists(b => sight.Hides(b - there, _distance)))
                return there;
        return from;
    }

    /// <summary>The cells that are seen side by side, and behind one another.</summary>
    internal Vector2 Seen(float distance, float tilt)
    {
        float height = 2 * distance * MathF.Tan(Fov * MathF.PI / 360) * Taller;
        return new(height * Camera.Aspect, height / MathF.Max(.3f, MathF.Sin(tilt * MathF.PI / 180)));
    }

    internal Vector2 Cells => new(_location!.SizeX, _location.SizeZ);
    private Vector2 Middle => new((_location!.SizeX - 1) / 2f, (_location.SizeZ - 1) / 2f + Ahead);

    /// <summary>A wheel that was turned there and back leaves a hair's breadth.</summary>
    private bool IsWhole(float distance) => _framing.IsWhole && distance >= _framing.Distance - .01f;

    /// <summary>All that can be tapped is seen: nobody has to go along.</summary>
    internal bool ShowsAll => IsWhole(_distance) && GetTilt() < RestingTilt + 1;

    /// <summary>Whoever has zoomed keeps their distance.</summary>
    private void Frame()
    {
        bool isAtFirst = MathF.Abs(_distance - _framing.Distance) < .01f;
        var size = Host.Get<Application>().Size;
        _framing = Framing.Of(Things(), size / Canvas.ScaleFor(size), RestingFov, RestingTilt, _nearest);
        if (isAtFirst)
            SetDistance(_framing.Distance);
    }

    /// <summary>
    /// What can be tapped, what light comes from and goes to, and the corners of each row of cells, as seen from the pivot in the middle.
    /// </summary>
    private List<Vector3> Things()
    {
        Position = new(Middle.X, Position.Y, Middle.Y);
        FollowGround(1000);
        var ground = Context.LocationInitializerManagerBehaviour?.AssetsHolder.Get<ICommonGround>()?.Middles ?? [];
        return
        [
            .. from cell in ground
            group cell by MathF.Round(cell.Z) into row
            from corner in new[]
            {
                row.MinBy(static c => c.X) + new Vector3(-.5f, 0, -.5f),
                row.MaxBy(static c => c.X) + new Vector3(.5f, 0, -.5f),
            }
            select corner - Position,
            .. from thing in Usable() select thing - Position,
        ];
    }

    private IEnumerable<Vector3> Usable() =>
        from tile in _model!.LocationDefinitions!.GetLocationTileDefinitions()
        let view = _model.GetTileSessionData(tile.Id)?.ReferenceToTile
        where view is LocationTileLaserBehaviour || view?.IsReactingToPlayerInput() == true
        select _model.GetPositionWorld(tile.Id) + new Vector3(0, Halfway, 0);

    /// <summary>Something that can be tapped is seen in a part of the window.</summary>
    public bool Shows(Func<Vector2, bool> part) =>
        _model != null && Usable().Any(thing => Camera.ToScreen(thing) is var seen && part(new(seen.X, seen.Y)));

    private void FollowGround(float delta)
    {
        var cell = Space.Cell(IsWhole(_distance) ? new(Middle.X, 0, Middle.Y) : Position); // seen as a whole it does not rise and fall
        if (cell != _tile && Context.LocationInitializerManagerBehaviour?.Model is { } location)
        {
            _tile = cell;
            var payload = _location!.Payload;
            if (payload.TryGetCameraTileHeight(cell.X, cell.Z, out float height))
                _tileHeight = height;
            else if (payload.Camera.IsHeight)
                _tileHeight = payload.Camera.Height;
            else if (location.PathfindingModel.IsPositionInsideBoundaries(cell.X, cell.Z))
                _tileHeight = LocationModel.GridYToWorld(location.PathfindingModel.GetGridHeight(cell.X, cell.Z));
        }
        Position = Position with { Y = _tileHeight + (Position.Y - _tileHeight) * MathF.Pow(HeightLeft, delta * 60) };
    }

    /// <summary>Everything at once: before the first picture.</summary>
    public void Settle()
    {
        (_window, _isTall) = (Host.Get<Application>().Size, WindowShape.IsTall(Host));
        var at = Position;
        if (_location != null)
            Frame();
        Position = Inside(at);
        FollowGround(1000);
        PlaceCamera(0);
    }
}
