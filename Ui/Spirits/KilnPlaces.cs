using Quarrymoor.Client.Texts;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Whoever comes out of a lantern helps only from a place in the kiln, and that may cost, too.</summary>
internal static class KilnPlaces
{
    /// <summary>Whether somebody waits who would find every place taken.</summary>
    public static bool IsOneMissing(GameModelContext model) => model.SpiritsModelReadOnly.GetAll().Sum(static s => s.Amount) > Free(model);

    private static int Free(GameModelContext model) =>
        model
            .Definitions.Get<EnergyTankSlotDefinition>()
            .Count(s => model.EnergyTankModelReadOnly.HasSlot(s.Id) && model.EnergyTankModelReadOnly.HasFreeSlot(s.Id));

    /// <summary>In a few words: how many are free, or what the next one waits for.</summary>
    public static string Next(GameModelContext model)
    {
        var tank = model.EnergyTankModelReadOnly;
        var places = model.Definitions.Get<EnergyTankSlotDefinition>();
        int free = Free(model);
        var next = places.FirstOrDefault(s => !tank.HasSlot(s.Id));
        var (key, number) =
            free > 0 || next == null ? ("RING_PLACES", free)
            : next.UnlockFame > model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME) ? ("RING_PLACE_WAITS", next.UnlockFame)
            : ("RING_PLACE_COSTS", next.Prices?.GetMaterialAmount((int)MaterialIdEnum.COINS) ?? 0);
        return LocalizationProvider.Translate(key, number);
    }
}
