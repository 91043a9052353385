using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Map;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Looks at the map from above and slides along the way of the story, never beyond the first act that is still closed. A finger drags it; a
/// short tap means what lies below it.
/// </summary>
public sealed class MapCamera : ThornEngineBehavior<PresentationContext>
{
    private const float PerPixel = .01f,
        GlideTime = 1,
        HalfHeight = 4.5f;

    /// <summary>How much of the way is seen at once between the cards and the bar, whole islands at both ends included.</summary>
    private const float Room = 8;

    /// <summary>How far ahead of the middle of a tall picture an act stands under no card, and how far behind it an island over the bar.</summary>
    private const float BelowCards = 3.35f,
        AboveCards = 14.8f,
        Lowest = 5.1f;

    private float _cameraActLockPositionX = 2147483648f;
    private bool _isMouseDown;
    private int _glides;
    private SceneObject? _selected;
    private Tween? _move;
    private float _least;
    private Vector2 _mouseLastPosition,
        _mouseOriginPosition;

    public float CameraMinPositionX { get; set; }
    public float CameraPositionX { get; private set; }
    public bool IsCameraControlLocked => _glides > 0;

    /// <summary>The finger on the screen has moved the map: it means no button.</summary>
    public bool WasDragged { get; private set; }

    public event Action<float>? CameraMoved;

    private IMapPlace Place => field ??= Object.Get<IMapPlace>()!;

    /// <summary>So far from the camp that it stands at the edge of the picture: nearer in a window that is less wide than usual.</summary>
    private float Least => CameraMinPositionX + (Place.IsTall ? 3.6f : 4.8f - MathF.Max(0, 16 / 9f - Aspect) * HalfHeight);

    private float Aspect => Host.Get<Application>().Size.X / Host.Get<Application>().Size.Y;

    public void SetCameraPositionX(float value)
    {
        CameraPositionX = Within(value);
        Place.LooksAt = CameraPositionX;
        CameraMoved?.Invoke(CameraPositionX);
    }

    private float Within(float value) => MathF.Max(Least, MathF.Min(value, _cameraActLockPositionX));

    /// <summary>The end of the way; it never gets longer while the map is open.</summary>
    public void SetCameraActLockPositionX(float value) => _cameraActLockPositionX = MathF.Min(value, _cameraActLockPositionX);

    /// <summary>
    /// Where the camera stands when all of them are in the middle of what the cards and the bar leave free. What is too far from the goal
    /// is left out, first of all what comes next.
    /// </summary>
    /// <param name="next">still in its cloud; null: nothing is</param>
    public float LooksAtWay(MapObjectBaseBehaviour from, MapObjectBaseBehaviour goal, MapObjectBaseBehaviour? next)
    {
        float first = goal.Spot.X,
            last = first;
        foreach (var one in new[] { from, next })
            if (one != null && MathF.Max(last, one.Spot.X) - MathF.Min(first, one.Spot.X) <= Room)
                (first, last) = (MathF.Min(first, one.Spot.X), MathF.Max(last, one.Spot.X));
        float to = (first + last) / 2 + (Place.IsTall ? 1.4f : -1.1f);
        return Within(Place.IsTall ? BesideCards(to, goal.Spot.X) : to);
    }

    /// <summary>In a tall window the cards lie over the way: a closed act stands below them with its price, or not in the picture.</summary>
    private float BesideCards(float to, float goal)
    {
        var act = Context.MapManager.GetMapObjects().FirstOrDefault(o => o is MapActShieldBehaviour && o.Spot.X > to);
        if (act == null || act.Spot.X - to is < BelowCards or > AboveCards)
            return to;
        return act.Spot.X - BelowCards - goal < Lowest ? act.Spot.X - BelowCards : act.Spot.X - AboveCards;
    }

    /// <summary>So that the sheet about a thing finds room beside it: on its right, in a tall window below.</summary>
    public void LookBeside(MapObjectBaseBehaviour mapObject)
    {
        float to = mapObject.Spot.X + (Place.IsTall ? -4.2f : 4.4f);
        _least = Least; // a window that was turned just now has found its picture
        if (MathF.Abs(Place.LooksAt - to) > .1f && !IsCameraControlLocked)
            AnimateToPositionX(0, to, hideUi: false);
    }

    /// <summary>When the sheet is closed, its room belongs to the map again. A finger or the next sheet needn't wait for that.</summary>
    public void LookBackTo(MapObjectBaseBehaviour mapObject)
    {
        float to = Within(mapObject.Spot.X);
        Move(to).Done(() => SetCameraPositionX(to));
    }

    private Tween Move(float to)
    {
        _move?.Kill();
        return _move = Host.Animate(Place.LooksAt, to, GlideTime, x => Place.LooksAt = x, this).Ease(Ease.InOutQuad);
    }

    /// <summary>Glides there; meanwhile nobody can drag, but what is tapped answers.</summary>
    public void AnimateToPositionX(float delayToStart, float positionX, bool hideUi) => Start(Glide(delayToStart, positionX, hideUi));

    private IEnumerator<Wait> Glide(float delay, float to, bool hideUi)
    {
        _glides++;
        _isMouseDown = WasDragged = false;
        if (hideUi)
            Context.IngameManager.HideUI(HideUISourceType.MAP, stripes: true);
        if (delay > 0)
            yield return Wait.For(delay);
        Move(to);
        yield return Wait.For(GlideTime);
        _glides--;
        if (hideUi)
            Context.IngameManager.ShowUI(HideUISourceType.MAP);
    }

    protected override void OnDestroy() => Context?.IngameManager.ShowUI(HideUISourceType.MAP);

    /// <summary>Whoever stood before the camp still does when the window is turned.</summary>
    private void KeepCampInPicture()
    {
        float least = Least;
        if (least == _least)
            return;
        bool stoodAtBeginning = Place.LooksAt <= _least + .01f;
        _least = least;
        SetCameraPositionX(stoodAtBeginning ? least : Place.LooksAt);
    }

    /// <summary>Whoever goes from sign to sign with the arrow keys sees what comes next.</summary>
    private void FollowSelection()
    {
        var input = Host.Get<InterfaceInput>();
        if (input.Selected == _selected)
            return;
        _selected = input.Selected;
        if (
            input.SelectedByKeys
            && _selected?.GetAbove<MarkerBaseBehaviour>()?.GetOwnerGO()?.GetAbove<MapObjectBaseBehaviour>() is { } chosen
        )
            LookBackTo(chosen);
    }

    protected override void Update()
    {
        if (!IsCameraControlLocked)
        {
            KeepCampInPicture();
            FollowSelection();
        }
        var input = Host.Get<InputState>();
        if (input.Pressed())
        {
            WasDragged = false;
            if (Context.TutorialManager.IsTutorialActive() || !MayDragFrom(input.Position))
                return;
            _isMouseDown = true;
            _mouseOriginPosition = input.Position;
            _mouseLastPosition = input.Position;
            return;
        }
        if (!_isMouseDown)
            return;
        WasDragged |= Vector2.Distance(_mouseOriginPosition, input.Position) > Constants.CLICK_THRESHOLD;
        if (input.Released())
        {
            _isMouseDown = false;
            if (!WasDragged && Host.Get<InterfaceInput>() is { OverInterface: false, IsEcho: false })
                Tap(_mouseOriginPosition);
            return;
        }
        if (WasDragged && !IsCameraControlLocked)
        {
            _move?.Kill();
            var moved = _mouseLastPosition - input.Position;
            SetCameraPositionX(Place.LooksAt + (Place.IsTall ? moved.Y : moved.X) * PerPixel);
        }
        _mouseLastPosition = input.Position;
    }

    /// <summary>From the air, or from the sign of an island; all other buttons keep their finger.</summary>
    private bool MayDragFrom(Vector2 point) =>
        Host.Get<InterfaceInput>().HitsAt(point) is not [var top, ..]
        || top.GetAbove<MapLocationMarkerBehaviour>() != null
        || top.GetAbove<MapNameMarkerBehaviour>() != null;

    private void Tap(Vector2 at)
    {
        if (Host.Get<Cameras>().Main is not { } camera)
            return;
        var (from, direction) = camera.Ray(at);
        Host.Get<Colliders>().Nearest(from, direction)?.Collider.Object.GetAbove<MapObjectBaseBehaviour>()?.OnTapped();
    }
}
