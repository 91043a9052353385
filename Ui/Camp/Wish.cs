using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Locks;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Camp;

/// <summary>Something in the camp that tallies buy.</summary>
/// <param name="House">where it is to be had</param>
public sealed record Wish(string House, string Icon, string NameKey, int Price)
{
    /// <summary>The next one: the cheapest that makes sense now. Null before the camp opens, and when there is nothing left.</summary>
    public static Wish? Next(PresentationContext context) =>
        context.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button)
            ? All(context.GameModelContext, context.UiLockManager).MinBy(static w => w.Price)
            : null;

    private static IEnumerable<Wish> All(GameModelContext model, UiLockManager locks)
    {
        var tank = model.EnergyTankModelReadOnly;
        int fame = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);
        // a lantern is of use to whoever has a place for somebody
        if (tank.HasAnyFreeSlot())
        {
            foreach (var lantern in model.Definitions.GetSpiritBoxDefinitionsByAct(model.QuestsModelReadOnly.GetAct().Id))
                if (Tallies(lantern.Prices) is > 0 and var price)
                    yield return new("lanternring", "icons/lantern-ring", "WISH_LANTERN", price);
        }
        else if (model.Definitions.Get<EnergyTankSlotDefinition>().FirstOrDefault(s => !tank.HasSlot(s.Id)) is { } place)
            if (place.UnlockFame <= fame)
                yield return new("kiln", "icons/kiln", "WISH_PLACE", Tallies(place.Prices));
        if (locks.IsUnlocked(UiLockNameEnum.shop_tab_regeneration) && Building(model, FacilityTypeEnum.Regen) is > 0 and var bucket)
            yield return new("well", "icons/well", "WISH_BUCKET", bucket);
        if (locks.IsUnlocked(UiLockNameEnum.shop_tab_capacity) && Building(model, FacilityTypeEnum.Capacity) is > 0 and var logs)
            yield return new("woodpile", "icons/woodpile", "WISH_LOGS", logs);
    }

    /// <summary>For an empty site; 0 where there is none, or where something for it lies in store.</summary>
    private static int Building(GameModelContext model, FacilityTypeEnum type)
    {
        bool isSiteEmpty = model
            .FacilitySlotsModelReadOnly.GetAllSlots()
            .Any(s => s.FacilityDefinition == null && model.Definitions.GetFacilityBuildingSlotDefinition(s.DefinitionId)?.Type == type);
        model.FacilitySlotsModelReadOnly.CheckFacilitySlots(type, out _, out _, out bool isInStore, out _);
        return !isSiteEmpty || isInStore
            ? 0
            : model
                .Definitions.Get<FacilityDefinition>()
                .Where(f => f.Type == type && f.FromLevel <= model.PlayerModelReadOnly.Level && f.PurchasePriceJson != null)
                .Select(static f => Tallies(f.PurchasePrice))
                .Where(static p => p > 0)
                .DefaultIfEmpty()
                .Min();
    }

    private static int Tallies(RewardVO? price) => price?.GetMaterialAmount((int)MaterialIdEnum.COINS) ?? 0;
}
