using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Input;
using Quarrymoor.World.Popups;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Camp;

/// <summary>
/// Visits the houses of the camp: a tap on one, or on the bubble over it, flies the camera there and opens what is inside. A tap on
/// the ground, or the end of that popup, flies it back to where the whole camp is seen. A house that is not open yet only says so.
/// </summary>
public sealed class CampCameraManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private readonly record struct View(Vector3 Position, Quaternion Rotation);

    private const float FlightTime = .8f,
        NearDistance = 19,
        NearTilt = 38,
        NearPlane = 3;

    /// <summary>Every class that says what a house is for.</summary>
    private static readonly Type[] Kinds =
    [
        .. typeof(CampBaseBuildingBehaviour).Assembly.GetTypes().Where(static t => t.IsSubclassOf(typeof(CampBaseBuildingBehaviour))),
    ];

    private readonly Taps _taps = new();
    private readonly HashSet<Transform> _squeezed = [];
    private View _whole;
    private CampBaseBuildingBehaviour? _visited;
    private Tween? _flight;
    private float _aspect;
    private int _asked;

    /// <summary>The place before this one may still have its own.</summary>
    private Camera Camera { get; set; } = null!;

    protected override void OnCreate()
    {
        Camera = Object.AllBelow<Camera>()[0];
        var houses = Object.AllBelow<ICampHouse>();
        foreach (var kind in Kinds)
        {
            var building = (CampBaseBuildingBehaviour)Activator.CreateInstance(kind)!;
            if (houses.Find(h => h.Name == building.House) is Component house)
                house.Object.Add(building);
            else
                Log.Error($"There is no house {building.House} in the camp.");
        }
        Object.Add<CampWishBehaviour>();
        RegisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    protected override void OnDestroy() => UnregisterEvent<PopupClosedEvent>(OnPopupClosed);

    // ---- what the player does

    protected override void Update()
    {
        if (_taps.Next(Host) is { } at)
            Tap(at);
    }

    private void Tap(Vector2 at)
    {
        var (from, direction) = Camera.Ray(at);
        var tapped = Host.Get<Colliders>().Nearest(from, direction)?.Collider.Object;
        if (tapped?.GetAbove<CampBaseBuildingBehaviour>() is { } building)
            ClickedOnBuilding(building);
        else if (tapped != null && _visited == null)
        {
            Squeeze(tapped.Transform);
            if (MaudsWords.About(tapped.Name, Context.GameModelContext, _asked) is not { } words)
                return;
            _asked++;
            CampWordsMarkerBehaviour.Say(words, Object.Find("Maud")!.Transform);
        }
        else if (_flight is not { Ended: false }) // what a finger aims at in a flight has moved away when it comes down
            ZoomOut();
    }

    /// <summary>People and things that nothing waits in.</summary>
    private void Squeeze(Transform thing)
    {
        if (!_squeezed.Add(thing))
            return;
        var size = thing.LocalScale;
        Context.SoundManager.PlayOneShotUI("sounds-ui/universal_click.asset");
        Host.Animate(
                0,
                1,
                .45f,
                t =>
                {
                    float bend = .26f * MathF.Sin(t * MathF.Tau * 1.5f) * (1 - t);
                    thing.LocalScale = size * new Vector3(1 + bend / 2, 1 - bend, 1 + bend / 2);
                },
                thing
            )
            .Done(() =>
            {
                thing.LocalScale = size;
                _squeezed.Remove(thing);
            });
    }

    public void ClickedOnBuilding(CampBaseBuildingBehaviour building)
    {
        if (building.ComingSoon)
        {
            building.SayWhatItWaitsFor();
            return;
        }
        if (_visited == building)
            return;
        _visited = building;
        FlyTo(NearTo(building), GoIn);
    }

    private void GoIn()
    {
        if (!Context.PopupManager.IsAnyVisibleInstance())
            _visited?.OnClick();
    }

    /// <summary>Back to where everything is seen.</summary>
    public void ZoomOut()
    {
        if (_visited == null)
            return;
        _visited = null;
        FlyTo(_whole, null);
    }

    private void OnPopupClosed(PopupClosedEvent closed)
    {
        if (!Context.PopupManager.GetVisibleInstances().Exists(p => p != closed.Popup && !p.IsClosing))
            ZoomOut();
    }

    // ---- the camera

    private static View NearTo(CampBaseBuildingBehaviour building)
    {
        var rotation = Space.Turn(NearTilt, 0, 0);
        var middle = Vector3.Lerp(building.Transform.Position, building.Model.Top, .5f);
        return new(middle - Vector3.Transform(Vector3.UnitZ, rotation) * NearDistance, rotation);
    }

    private void FlyTo(View to, Action? arrived)
    {
        var camera = Camera.Transform;
        var (from, turn) = (camera.Position, camera.Rotation);
        Camera.Near = NearPlane;
        _flight?.Kill();
        _flight = Host.Animate(
                0,
                1,
                FlightTime,
                t => (camera.Position, camera.Rotation) = (Vector3.Lerp(from, to.Position, t), Quaternion.Slerp(turn, to.Rotation, t)),
                this
            )
            .Ease(Ease.InOutQuad);
        if (arrived != null)
            _flight.Done(arrived);
    }

    /// <summary>Another window shows the whole camp from elsewhere: the place itself finds out from where.</summary>
    protected override void LateUpdate()
    {
        if (Camera.Aspect == _aspect)
            return;
        _aspect = Camera.Aspect;
        _whole = new(Camera.Transform.Position, Camera.Transform.Rotation);
        if (_visited == null)
            _flight?.Kill();
        else
            FlyTo(NearTo(_visited), GoIn);
    }
}
