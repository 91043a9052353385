using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>The bubble over a house of the camp; a tap on it is a tap on the house.</summary>
public sealed class CampBuildingMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<CampBuildingMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/CampBuilding", root =>
    {
        var marker = root.Add<CampBuildingMarkerBehaviour>();
        marker._bubble = new UiBuilder(root).Bubble(
            "Building",
            new(68, 64),
            b => marker._picture = b.Part<Image>("Icon", Place.Center(48, 48), i => (i.KeepAspect, i.Catches) = (true, false)),
            () => marker.Building.Object.GetAbove<CampCameraManagerBehaviour>()!.ClickedOnBuilding(marker.Building)
        );
        return marker;
    });

    private Image _picture = null!,
        _bubble = null!;

    /// <summary>The house that it belongs to.</summary>
    public CampBaseBuildingBehaviour Building { get; private set; } = null!;

    public void Init(CampBaseBuildingBehaviour building, string icon, GameNotificationTypeEnum[] waits)
    {
        (Building, _picture.Picture) = (building, Host.Get<Assets>().Find<Picture>(icon));
        if (waits.Length > 0)
            _bubble.Object.Get<Button>()!.Marks([.. waits.Select(static w => (GameNotificationBehaviour.GameNotificationData)w)]);
    }
}
