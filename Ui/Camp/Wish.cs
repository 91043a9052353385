using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Locks;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Camp;

/// <summary>Something in the camp that tallies buy.</summary>
/// <param name="House">where it is to be had</param>
/// <param name="GoodsKey">the same in a word, for a tag</param>
public sealed record Wish(string House, string Icon, string NameKey, string GoodsKey, int Price)
{
    /// <summary>What somebody earns who plays for ten minutes.</summary>
    private const int Soon = 170;

    /// <summary>
    /// The next one: a place in the kiln or something to build, if it can be paid soon; else somebody for the kiln, which is always of use.
    /// Nobody needs a place before there is somebody for it.
    /// Null before the camp opens.
    /// </summary>
    public static Wish? Next(PresentationContext context)
    {
        if (!context.UiLockManager.IsUnlocked(UiLockNameEnum.camp_button))
            return null;
        var model = context.GameModelContext;
        int most = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS) + Soon;
        return Improvements(model, context.UiLockManager).Where(w => w.Price <= most).MinBy(static w => w.Price) ?? Lantern(model);
    }

    private static Wish? Lantern(GameModelContext model) =>
        model
            .Definitions.GetSpiritBoxDefinitionsByAct(model.QuestsModelReadOnly.GetAct().Id)
            .Where(static box => Tallies(box.Prices) > 0)
            .OrderBy(static box => box.ActIdRaw)
            .Select(static box => new Wish("lanternring", "icons/lantern-ring", "WISH_LANTERN", "WISH_LANTERN_TAG", Tallies(box.Prices)))
            .LastOrDefault(); // the page that the lanterns open with

    private static IEnumerable<Wish> Improvements(GameModelContext model, UiLockManager locks)
    {
        var tank = model.EnergyTankModelReadOnly;
        int fame = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME);
        if (
            KilnPlaces.IsOneMissing(model)
            && model.Definitions.Get<EnergyTankSlotDefinition>().FirstOrDefault(s => !tank.HasSlot(s.Id)) is { } place
            && place.UnlockFame <= fame
        )
            yield return new("kiln", "icons/kiln", "WISH_PLACE", "FACILITY_NEW_PLACE", Tallies(place.Prices));
        if (locks.IsUnlocked(UiLockNameEnum.shop_tab_regeneration) && Building(model, FacilityTypeEnum.Regen) is { } bucket)
            yield return new("well", "icons/well", "WISH_BUCKET", bucket.NameLocaKey, Tallies(bucket.PurchasePrice));
        if (locks.IsUnlocked(UiLockNameEnum.shop_tab_capacity) && Building(model, FacilityTypeEnum.Capacity) is { } logs)
            yield return new("woodpile", "icons/woodpile", "WISH_LOGS", logs.NameLocaKey, Tallies(logs.PurchasePrice));
    }

    /// <summary>The cheapest for an empty site; null where there is none, or where something for it lies in store.</summary>
    private static FacilityDefinition? Building(GameModelContext model, FacilityTypeEnum type)
    {
        bool isSiteEmpty = model
            .FacilitySlotsModelReadOnly.GetAllSlots()
            .Any(s => s.FacilityDefinition == null && model.Definitions.GetFacilityBuildingSlotDefinition(s.DefinitionId)?.Type == type);
        model.FacilitySlotsModelReadOnly.CheckFacilitySlots(type, out _, out _, out bool isInStore, out _);
        return !isSiteEmpty || isInStore
            ? null
            : model
                .Definitions.Get<FacilityDefinition>()
                .Where(f => f.Type == type && f.FromLevel <= model.PlayerModelReadOnly.Level && f.PurchasePriceJson != null)
                .Where(static f => Tallies(f.PurchasePrice) > 0)
                .MinBy(static f => Tallies(f.PurchasePrice));
    }

    private static int Tallies(RewardVO? price) => price?.GetMaterialAmount((int)MaterialIdEnum.COINS) ?? 0;
}
