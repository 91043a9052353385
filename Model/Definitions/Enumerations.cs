/*
 * Fixes the closed sets of values that definitions and lookups share. All but VideoRewardType
 * count from zero, so their first member is also what an unset field holds.
 */
namespace Quarrymoor.Model.Definitions;

// Names and numbers stand in the database and in stored states.

public enum OfferCategoryEnum
{
    Invalidate,
    SpecialOffer,
    DailyOffer,
    Bazaar,
    Energy,
    Gems,
    Shards,
    Coins,
    Regeneration,
    Capacity,
}

public enum OfferPurchaseTypeEnum
{
    Invalid,
    In_App,
    Material,
}

public enum SpiritSlotPositionEnum
{
    Left,
    Center,
    Right,
}

public enum QuestTypeEnum
{
    main,
    side,
}

/// <summary>Give and take cost the material, have and talk cost nothing.</summary>
public enum QuestObjectiveTypeEnum
{
    give,
    have,
    talk,
    take,
}

/// <summary>
/// Facility rows are matched to these names in any letter case, so "regen" gives Regen.
/// </summary>
public enum FacilityTypeEnum
{
    Uninitialized,
    Regen,
    Capacity,
}

public enum UiLockNameEnum
{
    none,
    energy_bar,
    location_bar,
    inventory_button,
    map_button,
    camp_button,
    shop_button,
    shop_tab_regeneration,
    shop_tab_capacity,
}

public enum UiLockConditionEnum
{
    none,
    player_level,
    quest_completed,
    quest_active,
    material_gained,
    inventory_material_gained,
    tile_destroyed,
    tutorial_sequence_completed,
}

/// <summary>
/// GetVideoRewardDefinition casts a member to its number and uses it as row id: DailyOffer, fifth
/// from 1, reads row 5. A member put in between would shift all after it.
/// </summary>
public enum VideoRewardType
{
    OutOfEnergyReward = 1,
    DoubleQuestReward,
    DoubleMaterialChestReward,
    LocationProgressReward,
    DailyOffer,
    DpcShiftExpiration,
    DoubleAchievementReward,
    DoubleDailyRewards,
}
