using Quarrymoor.Model.Definitions;
using Quarrymoor.Server.Camp;

namespace Quarrymoor.Server.Players;

/// <summary>
/// The machine's clock was ahead, and was set back: nothing waits until it has caught up. Whatever rests does so no longer than when it
/// began. A day that has been given stays given, or a clock that goes to and fro would give it twice; only from a week on it was wrong.
/// </summary>
internal static class SetBackClock
{
    private static readonly TimeSpan Wrong = TimeSpan.FromDays(7);

    public static void Settle(PlayerSession player)
    {
        var (model, diary, now) = (player.Model, player.Diary, player.Model.ServerTime);
        DateTime Past(DateTime time) => time > now ? now : time;
        DateTime Day(DateTime time) => time > now + Wrong ? now : time;

        foreach (var kettle in model.LaboratorySlotModel.Data.Slots)
            if (now + Recipes.RestOf(kettle.DefinitionId) is var rested && kettle.RecipeAvailableFrom > rested)
                kettle.RecipeAvailableFrom = rested;
        model.PetModel.Data.LtfActivatedAt = Past(model.PetModel.Data.LtfActivatedAt);
        model.OutOfEnergyModel.Data.ClaimedAt = Past(model.OutOfEnergyModel.Data.ClaimedAt);
        foreach (var letter in model.MessageBoardModel.Data.Messages)
            if (letter.AvailableFrom >= now)
                letter.AvailableFrom = now.AddMinutes(-1);
        var shop = model.ShopModel.Data;
        foreach (var offer in shop.SpecialOfferCollection.Offers)
            if (offer.AvailableAt > now && model.Definitions.Find<OfferSpecialDefinition>(offer.SpecialOfferDefinitionId) is { } written)
                (offer.AvailableAt, offer.ExpireAt) = (now, now.AddTicks(written.Duration));

        (diary.FirstDay, diary.LastDay) = (Day(diary.FirstDay).Date, Day(diary.LastDay).Date);
        model.DailyRewardsModel.Data.ExpireAt = Day(model.DailyRewardsModel.Data.ExpireAt);
        model.DailyTaskModel.Data.ExpireAt = Day(model.DailyTaskModel.Data.ExpireAt);
        foreach (var puzzle in model.DailyPuzzleChallengesModel.Data.DailyPuzzleChallenges)
            puzzle.ExpireAt = Day(puzzle.ExpireAt);
        if (shop.DailyOffer is { } today)
            today.ExpireAt = Day(today.ExpireAt);
    }
}
