using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Camp;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Markers;

namespace Quarrymoor.Ui.Camp;

/// <summary>The bubble over a house of the camp; a tap on it is a tap on the house.</summary>
public sealed class CampBuildingMarkerBehaviour : MarkerBaseBehaviour
{
    public static readonly Template<CampBuildingMarkerBehaviour> Template = new("DynamicTemplates/UI/Markers/CampBuilding", root =>
    {
        var marker = root.Add<CampBuildingMarkerBehaviour>();
        new UiBuilder(root).Bubble("Building", new(68, 64), b =>
            marker._picture = b.Part<Image>("Icon", Place.Center(48, 48), i => (i.KeepAspect, i.Catches) = (true, false)), () =>
            marker._click?.Invoke());
        return marker;
    });

    private Image _picture = null!;
    private Action? _click;

    /// <summary>The house that it belongs to.</summary>
    public CampHouse Kind { get; private set; }

    public void Init(CampHouse kind, string icon, Action click) =>
        (Kind, _picture.Picture, _click) = (kind, Host.Get<Assets>().Find<Picture>(icon), click);
}
