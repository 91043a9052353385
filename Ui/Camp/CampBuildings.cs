using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Camp;

namespace Quarrymoor.Ui.Camp;

public sealed class EnergyTankBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/kiln") { public override void OnClick() => Context.PopupManager.Open<EnergyTankPopupBehaviour>(); }
public sealed class EnergyCapacityBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/woodpile") { public override void OnClick() =>
    Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>(); }
public sealed class EnergyRechargeBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/well") { public override void OnClick() =>
    Context.PopupManager.Open<FacilitiesRegenerationPopupBehaviour>(); }
public sealed class SpiritSummoningBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/lantern-ring") { public override void OnClick() =>
    Context.PopupManager.Open<SpiritSummoningPopupBehaviour>(); }
public sealed class LaboratoryBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/kettle") { public override void OnClick() => Context.PopupManager.Open<LaboratoryPopupBehaviour>(); }
public sealed class MuseumBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/cabinet") { public override void OnClick() => Context.PopupManager.Open<MuseumPopupBehaviour>(); }
public sealed class ShopBuildingBehaviour()
    : CampBaseBuildingBehaviour("icons/wagon") { public override void OnClick() => Context.PopupManager.Open<ShopPopupBehaviour>(); }

internal static class CampBuildings
{
    /// <summary>What a house is for.</summary>
    public static CampBaseBuildingBehaviour Of(CampHouse house) => house switch
    {
        CampHouse.Kiln => new EnergyTankBuildingBehaviour(),
        CampHouse.Woodpile => new EnergyCapacityBuildingBehaviour(),
        CampHouse.Well => new EnergyRechargeBuildingBehaviour(),
        CampHouse.LanternRing => new SpiritSummoningBuildingBehaviour(),
        CampHouse.KettleHouse => new LaboratoryBuildingBehaviour(),
        CampHouse.Cabinet => new MuseumBuildingBehaviour(),
        CampHouse.Wagon => new ShopBuildingBehaviour(),
        _ => throw new ArgumentOutOfRangeException(nameof(house), house, "Nobody knows what this house is for."),
    };
}
