using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.World;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Interface.References;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>What a house of the camp is for. A bubble with its picture hangs over it for as long as it stands.</summary>
public abstract class CampBaseBuildingBehaviour(string icon) : ThornEngineBehavior<PresentationContext>
{
    private CampBuildingMarkerBehaviour? _marker;

    /// <summary>Called when the camera has come there.</summary>
    public abstract void OnClick();

    protected override void OnStart()
    {
        var house = Object.Get<ICampHouse>()!;
        _marker = Context.MarkerManager.CreateMarker<CampBuildingMarkerBehaviour>(house.Top, isWorld: true,
            MarkerManager.MarkerLayer.BOTTOM);
        _marker.Named($"camp_{house.Kind}").Init(house.Kind, icon, () =>
            Object.GetAbove<CampCameraManagerBehaviour>()!.ClickedOnBuilding(this));
    }

    protected override void OnDestroy() { if (_marker?.Alive() == true) Context?.MarkerManager.DestroyMarker(_marker); }
}
