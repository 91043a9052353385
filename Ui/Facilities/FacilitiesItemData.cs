using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Facilities;

/// <summary>
/// One card of the list, whatever face it shows just now. The list knows it by this object, so that it glides to its new place.
/// </summary>
public sealed class FacilitiesItemData(FacilityBuildingSlotId slotId, FacilitiesItemData.SlotTypeEnum slotType, int unlocksAtLevel = 0)
{
    public enum SlotTypeEnum
    {
        Owned,
        Locked,
        Buy,
    }

    public FacilityBuildingSlotId SlotId { get; } = slotId;
    public SlotTypeEnum SlotType { get; private set; } = slotType;
    public int UnlocksAtLevel { get; } = unlocksAtLevel;

    /// <summary>The mark that something better lies in store.</summary>
    public bool AllowNotifications { get; set; }

    /// <summary>The whole card swells into its place when it is next shown.</summary>
    public bool PlayFadeInAnimation { get; set; }

    /// <summary>What stands there is hidden until its animation lets it come.</summary>
    public bool PrepareFacilityForFadeIn { get; set; }

    /// <summary>The card that showed it last.</summary>
    public FacilitiesItemBehaviour? Item { get; set; }

    public void BecomeOwned() => (SlotType, AllowNotifications) = (SlotTypeEnum.Owned, false);
}
