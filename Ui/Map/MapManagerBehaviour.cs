using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Routines;
using Quarrymoor.World;
using Quarrymoor.World.Map;
using static Quarrymoor.Ui.Map.MapObjectBaseBehaviour;

namespace Quarrymoor.Ui.Map;

/// <summary>
/// Opens the map: everything takes its look, the camera stands between the player and where they can go next, and what has become open
/// since then rises, one after the other. All else answers from the first moment.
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
        if (objects.Length == 0)
            yield break;
        ShowAsLastSeen(objects);
        var opening = Array.FindAll(objects, static o => o.GetLockStatus() == LockStatus.UnlockAnimation);
        var next = Array.Find(objects, static o => o.GetLockStatus() == LockStatus.Locked);
        (next as MapLocationBehaviour)?.ShowAsNext(!objects.Any(static o => o is MapLocationBehaviour { IsGoal: true }));
        foreach (var one in objects.Except(opening))
            if (one.GetLockStatus() == LockStatus.Locked)
                one.InitLocked();
            else
                one.InitAfterUnlock();

        var hero = Array.Find(objects, static o => o is MapLocationBehaviour { HasPlayer: true });
        var goal = TakeSought() ?? opening.FirstOrDefault() ?? Goal(objects, hero) ?? next ?? objects[^1];
        MapCamera.SetCameraPositionX(MapCamera.LooksAtWay(hero ?? goal, goal, next));
        foreach (var one in opening)
        {
            do
            {
                yield return Wait.While(Context.PopupManager.IsAnyVisibleInstance); // the curtain, news, or an island that was tapped
                MapCamera.AnimateToPositionX(0, MapCamera.LooksAtWay(hero ?? one, one, next), hideUi: false);
                yield return Wait.For(CameraMoveTime);
            } while (Context.PopupManager.IsAnyVisibleInstance());
            Context.MapManager.CheckActChange(one.Spot.X);
            one.PlayUnlockAnimation();
            yield return Wait.For(UnlockAnimationTime);
            one.InitAfterUnlock(); // now it counts as seen, also if the player leaves
        }
    }

    /// <summary>What is about to rise still lies in its cloud. The camera goes no farther than a closed act, or the last island.</summary>
    private void ShowAsLastSeen(MapObjectBaseBehaviour[] objects)
    {
        foreach (var one in objects)
            if (one.GetLockStatus() is LockStatus.Locked or LockStatus.UnlockAnimation)
                one.Lock();
            else
                one.Unlock();
        foreach (var act in objects.OfType<MapActShieldBehaviour>())
            if (act.GetLockStatus() == LockStatus.Locked)
                MapCamera.SetCameraActLockPositionX(act.Spot.X);
        MapCamera.SetCameraActLockPositionX(objects[^1].Spot.X);
    }

    /// <summary>The first island beside the player's own that has a quest for them.</summary>
    private static MapObjectBaseBehaviour? Goal(MapObjectBaseBehaviour[] objects, MapObjectBaseBehaviour? hero) =>
        Array.Find(objects, o => o != hero && o is MapLocationBehaviour { IsGoal: true });

    /// <summary>What the player was sent here to see.</summary>
    private static MapObjectBaseBehaviour? TakeSought()
    {
        var map = Context.MapManager;
        var sought = map.Sought is { } id ? map.GetMapObject(id) : null;
        map.Sought = null;
        return sought;
    }
}
