using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;
using Quarrymoor.World.Map;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Opens the map: everything takes its look, the camera stands over what was reached last, and what has become open since then rises, one
/// after the other. Only then names and signs come.
/// </summary>
public sealed class MapManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private bool _requestActChangeCheck;

    /// <summary>Seconds for the way to an island, and for its rise.</summary>
    public float CameraMoveTime { get; set; } = 1;
    public float UnlockAnimationTime { get; set; } = 2;

    /// <summary>How far apart things stand on the way of the story, and beside it.</summary>
    public float MapObjectMainOffsetX { get; set; } = 3.2f;
    public float MapObjectSideOffsetX { get; set; } = 2;
    public float SideRow { get; set; } = 1.9f;

    public IMapPlace Place { get; private set; } = null!;
    public MapCamera MapCamera { get; private set; } = null!;

    protected override void OnCreate()
    {
        Place = Object.Get<IMapPlace>()!;
        MapCamera = Object.Add<MapCamera>(c => c.CameraMinPositionX = -MapObjectMainOffsetX);
        Context.MapManager.RegisterBehaviour(this);
        MapCamera.CameraMoved += OnCameraMoved;
    }

    protected override void OnStart() => Start(DoAllMapAnimations());

    private void OnCameraMoved(float _) => _requestActChangeCheck = true;

    protected override void Update()
    {
        if (!_requestActChangeCheck || !UpdateState.MediumPriorityPrimeUpdate)
            return;
        _requestActChangeCheck = false;
        Context.MapManager.CheckActChange(MapCamera.CameraPositionX);
    }

    private IEnumerator<Wait> DoAllMapAnimations()
    {
        yield return Wait.Frame;
        var objects = Context.MapManager.GetMapObjects().ToArray();
        float target = objects is [var first, ..] ? first.Spot.X : 0;
        var opening = new List<MapObjectBaseBehaviour>();
        foreach (var one in objects)
            switch (one.GetLockStatus())
            {
                case MapObjectBaseBehaviour.LockStatus.Locked:
                    one.Lock();
                    if (one is MapActShieldBehaviour)
                        MapCamera.SetCameraActLockPositionX(one.Spot.X);
                    break;
                case MapObjectBaseBehaviour.LockStatus.UnlockAnimation:
                    one.Lock();
                    opening.Add(one);
                    break;
                default:
                    one.Unlock();
                    target = one.Spot.X;
                    break;
            }
        if (objects.Length > 0)
            MapCamera.SetCameraActLockPositionX(objects[^1].Spot.X); // behind it there is only air
        var next = Array.Find(objects, static o => o.GetLockStatus() == MapObjectBaseBehaviour.LockStatus.Locked);
        (next as MapLocationBehaviour)?.ShowAsNext();
        if (Context.MapManager is { Sought: { } sought } map)
        {
            target = map.GetMapObject(sought)?.Spot.X ?? target;
            map.Sought = null;
        }
        MapCamera.SetCameraPositionX(target);
        foreach (var one in opening)
        {
            yield return Wait.While(Context.PopupManager.IsAnyVisibleInstance); // the curtain, or somebody's news
            MapCamera.AnimateToPositionX(0, one.Spot.X, hideUi: false);
            yield return Wait.For(CameraMoveTime);
            Context.MapManager.CheckActChange(one.Spot.X);
            one.PlayUnlockAnimation();
            yield return Wait.For(UnlockAnimationTime);
            one.SetAsSeenOnMap(); // also if the player leaves now
        }
        yield return Wait.While(Context.PopupManager.IsAnyVisibleInstance);
        foreach (var one in objects)
            if (one.GetLockStatus() == MapObjectBaseBehaviour.LockStatus.Locked)
                one.InitLocked();
            else
                one.InitAfterUnlock();
    }
}
