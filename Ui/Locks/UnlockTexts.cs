using Quarrymoor.Model.Definitions;

namespace Quarrymoor.Ui.Locks;

/// <summary>What a part of the interface is for, when it comes.</summary>
public sealed record UnlockTexts(string Icon, string Title, string Text)
{
    private static readonly Dictionary<UiLockNameEnum, UnlockTexts> All = new()
    {
        [UiLockNameEnum.inventory_button] = new("icons/bag", "GUI308", "UNLOCKED_BAG"),
        [UiLockNameEnum.map_button] = new("icons/map", "GUI306", "UNLOCKED_MAP"),
        [UiLockNameEnum.camp_button] = new("icons/camp", "GUI307", "UNLOCKED_CAMP"),
        [UiLockNameEnum.shop_button] = new("icons/wagon", "GUI309", "UNLOCKED_SHOP"),
    };

    /// <summary>None where nobody needs to be told.</summary>
    public static UnlockTexts? Of(UiLockNameEnum name) => All.GetValueOrDefault(name);
}
