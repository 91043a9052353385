/*
 * Finds out whether a material is still needed somewhere, and gives the key of the text that says
 * so. Of goes through the well, the woodpile and the kettle in that order, and the first that is
 * unlocked and short of the material wins. The local Asks compares a price with the player's
 * store, and BrewsAt puts the same question to the kettle's slots.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Locks;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Shop;

/// <summary>Says what a find on the wagon is good for today.</summary>
internal static class FindUse
{
    /// <returns>the house that asks for more of it than the player has; null: nobody does</returns>
    public static string? Of(PresentationContext context, ItemVO find)
    {
        var model = context.GameModelContext;
        var (locks, sites) = (context.UiLockManager, model.FacilitySlotsModelReadOnly);
        // True if the price names the material and the player has less: 5 asked with 3 in store is
        // true, with 5 in store false. No price is false as well.
        bool Asks(RewardVO? price) =>
            price?.GetMaterialAmount(find.Value) is > 0 and var amount
            && model.MaterialsModelReadOnly.GetMaterialAmount(find.Value) < amount;

        // The lock is checked before the price, so a house the player can't use yet is not named.
        return locks.IsUnlocked(UiLockNameEnum.shop_tab_regeneration) && Asks(sites.GetNextMaterialPrice(FacilityTypeEnum.Regen))
                ? "FIND_FOR_WELL"
            : locks.IsUnlocked(UiLockNameEnum.shop_tab_capacity) && Asks(sites.GetNextMaterialPrice(FacilityTypeEnum.Capacity))
                ? "FIND_FOR_WOODPILE"
            : model.IsCampUnlocked("kettlehouse") && BrewsAt(model, Asks) ? "FIND_FOR_KETTLE"
            : null;
    }

    private static bool BrewsAt(GameModelContext model, Func<RewardVO?, bool> asks)
    {
        var kettles = model.LaboratorySlotModelReadOnly;
        // A slot counts while its recipe is uncollected and neither level nor time locks it; one
        // such slot that lacks the material is enough.
        return kettles
            .GetSlots()
            .Any(s => !s.IsRecipeCollected && !kettles.IsLockedByLevel(s) && !kettles.IsLockedByTime(s) && asks(s.Resources));
    }
}
