using Quarrymoor.Model.Definitions;
using Quarrymoor.Server.Camp;

namespace Quarrymoor.Server.Players;

/// <summary>
/// The machine's clock was ahead, and was set back: nothing waits until it has caught up. Whatever rests does so no longer than when it
/// began. <see cref="Daily.GivenDays"/> sees to it that no day comes twice.
/// </summary>
internal static class SetBackClock
{
    public static void Settle(PlayerSession player)
    {
        var (model, now) = (player.Model, player.Model.ServerTime);
        DateTime Past(DateTime time) => time > now ? now : time;

        foreach (var kettle in model.LaboratorySlotModel.Data.Slots)
            if (now + Recipes.RestOf(kettle.DefinitionId) is var rested && kettle.RecipeAvailableFrom > rested)
                kettle.RecipeAvailableFrom = rested;
        model.PetModel.Data.LtfActivatedAt = Past(model.PetModel.Data.LtfActivatedAt);
        model.OutOfEnergyModel.Data.ClaimedAt = Past(model.OutOfEnergyModel.Data.ClaimedAt);
        foreach (var letter in model.MessageBoardModel.Data.Messages)
            if (letter.AvailableFrom >= now)
                letter.AvailableFrom = now.AddMinutes(-1);
        var shop = model.ShopModel.Data;
        foreach (var thing in shop.DailyOffer?.Items ?? [])
            thing.PurchasedAt = Past(thing.PurchasedAt);
        foreach (var offer in shop.SpecialOfferCollection.Offers)
            if (offer.AvailableAt > now && model.Definitions.Find<OfferSpecialDefinition>(offer.SpecialOfferDefinitionId) is { } written)
                (offer.AvailableAt, offer.ExpireAt) = (now, now.AddTicks(written.Duration));
    }
}
