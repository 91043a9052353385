/*
 * Ties the camp's houses to the popups behind them. Each class passes its settings to the base
 * constructor and overrides OnClick, while the base does the rest: it watches the locks, places
 * the marker and lights the windows. The model name is also the key for the camp unlock and part
 * of a text key, so "kiln" leads to TARPAULIN_KILN. The class name counts as well, since MarkerOf
 * builds the marker's name for lessons from it.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Facilities;
using Quarrymoor.Ui.Laboratory;
using Quarrymoor.Ui.Museum;
using Quarrymoor.Ui.Shop;
using Quarrymoor.Ui.Spirits;
using static Quarrymoor.Ui.Marks.GameNotificationTypeEnum;

namespace Quarrymoor.Ui.Camp;

// One class for each house of the camp, and no other list: it names the model, and says what is inside.

public sealed class EnergyTankBuildingBehaviour() : CampBaseBuildingBehaviour("kiln", "icons/kiln", waits: SPIRIT_COLLECTION)
{
    public override void OnClick() => Context.PopupManager.Open<EnergyTankPopupBehaviour>();
}

/// <summary>
/// Two conditions hold this house back: its camp unlock and the capacity tab. Until both are met it
/// gets no marker.
/// </summary>
public sealed class EnergyCapacityBuildingBehaviour()
    : CampBaseBuildingBehaviour(
        "woodpile",
        "icons/woodpile",
        UiLockNameEnum.shop_tab_capacity,
        FACILITY_CAPACITY_CAN_BUY_SLOT,
        FACILITY_CAPACITY_EMPTY_SLOT,
        FACILITY_CAPACITY_BETTER_IN_STORAGE
    )
{
    public override void OnClick() => Context.PopupManager.Open<FacilitiesCapacityPopupBehaviour>();
}

public sealed class EnergyRechargeBuildingBehaviour()
    : CampBaseBuildingBehaviour(
        "well",
        "icons/well",
        UiLockNameEnum.shop_tab_regeneration,
        FACILITY_REGENERATION_CAN_BUY_SLOT,
        FACILITY_REGENERATION_EMPTY_SLOT,
        FACILITY_REGENERATION_BETTER_IN_STORAGE
    )
{
    public override void OnClick() => Context.PopupManager.Open<FacilitiesRegenerationPopupBehaviour>();
}

/// <summary>
/// Nothing can wait here, so its marker stays a sign at the door and its windows are not lit.
/// </summary>
public sealed class SpiritSummoningBuildingBehaviour() : CampBaseBuildingBehaviour("lanternring", "icons/lantern-ring")
{
    public override void OnClick() => Context.PopupManager.Open<SpiritSummoningPopupBehaviour>();
}

/// <summary>
/// One active kind out of the two is enough to turn the sign into a bubble.
/// </summary>
public sealed class LaboratoryBuildingBehaviour()
    : CampBaseBuildingBehaviour("kettlehouse", "icons/kettle", waits: [LABORATORY_RECIPE_UNSEEN, LABORATORY_RECIPE_CAN_COLLECT])
{
    public override void OnClick() => Context.PopupManager.Open<LaboratoryPopupBehaviour>();
}

public sealed class MuseumBuildingBehaviour() : CampBaseBuildingBehaviour("cabinet", "icons/cabinet", waits: ARTIFACT_COMPLETE)
{
    public override void OnClick() => Context.PopupManager.Open<MuseumPopupBehaviour>();
}

/// <summary>
/// Waits for the shop button as well as its own unlock, but announces no news.
/// </summary>
public sealed class ShopBuildingBehaviour() : CampBaseBuildingBehaviour("wagon", "icons/wagon", UiLockNameEnum.shop_button)
{
    public override void OnClick() => Context.PopupManager.Open<ShopPopupBehaviour>();
}

public sealed class NoticeBoardBuildingBehaviour()
    : CampBaseBuildingBehaviour("board", "icons/honour", waits: [ACHIEVEMENT_REWARD, DAILY_REWARD, DAILY_TASKS])
{
    public override void OnClick() => Context.PopupManager.Open<AchievementsPopupBehavior>();
}
