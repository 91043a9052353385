/*
 * Puts the camp on the map's way: its model is built on creation, its name plate when the markers
 * are made. The camp itself counts as unlocked at once, so only the lock of the camp button
 * decides whether it carries a sign and whether a tap loads the camp or tells what the button
 * waits for.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Locks;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Map;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Map;

/// <summary>The camp, where the way begins.</summary>
public sealed class MapCampBehaviour : MapObjectBaseBehaviour
{
    private MapNameMarkerBehaviour? _marker;
    private IMapIsland _island = null!;

    private static bool IsOpen => Context.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button);

    protected override void OnCreate()
    {
        base.OnCreate();
        _island = (IMapIsland)Host.Get<Assets>().Find<Template>(MapAddresses.Camp)!.Build(UnlockedStateRoot);
    }

    public override LockStatus GetLockStatus() => LockStatus.Unlocked;

    public override void CreateLocationMarker()
    {
        // While the button is locked, _marker stays null and OnDestroy has nothing to take away.
        if (!IsOpen)
            return;
        var sign = Object.Add("Sign", o => o.Transform.Position = _island.Sign);
        _marker = Context.MarkerManager.CreateMarker<MapNameMarkerBehaviour>(
            sign.Transform,
            isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM
        );
        _marker.Object.With(ui => ui.NamePlate("GUI307", Place.Center(0, 40), OnNameTapped));
    }

    public override void OnTapped()
    {
        base.OnTapped();
        if (IsOpen)
            Context.LoadCamp();
        else
            Context.UiLockManager.SayWhatItWaitsFor(UiLockNameEnum.camp_button);
    }

    protected override void OnDestroy()
    {
        // MarkerManager made the sign, so it has to remove it; both the sign and the Context may
        // already be gone by then.
        if (_marker?.Alive() == true)
            Context?.MarkerManager.DestroyMarker(_marker);
    }
}
