using Quarrymoor.Model.Camp;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Gifts;
using Quarrymoor.Model.Shop.BackendCommands;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Camp;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Gifts;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Daily;

/// <summary>What comes only so often in a day.</summary>
internal sealed class GivenDay
{
    /// <summary>For which there was lunch.</summary>
    public int Shows { get; set; }

    /// <summary>How often each was emptied.</summary>
    public Dictionary<int, int> Kettles { get; set; } = [];
}

/// <summary>
/// Counts the days that somebody has been given, whatever date the machine showed for them: else a clock that goes to and fro would bring
/// each day anew. One that came too early is set off against the next, which brings nothing new: the day before goes on. So nobody gets
/// more than patience would give, and whoever had a wrong clock once has lost nothing. While the machine runs nobody has to guess: see
/// <see cref="PlayerSession.HoldClock"/>. Only a clock that is behind when the machine is started costs days for as long as it is: it looks
/// as if it had been ahead before.
/// </summary>
internal static class GivenDays
{
    private const int MostBefore = 10;
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public static void Add(CommandRules rules)
    {
        rules.After<OutOfEnergyClaimRewardsInput>(static (player, _) => player.Diary.Today.Shows++);
        rules.After<LaboratoryCollectRecipeInput>(
            static (player, input) =>
            {
                var kettles = player.Diary.Today.Kettles;
                int kettle = input.LaboratorySlotDefinitionId.Id;
                kettles[kettle] = kettles.GetValueOrDefault(kettle) + 1;
            }
        );
    }

    /// <summary>Whenever a day may have begun, and before anything that comes with one.</summary>
    public static void GoOn(PlayerSession player)
    {
        var (diary, today) = (player.Diary, player.Model.ServerTime.Date);
        if (today.Year < SteadyClock.FirstYear)
            return;
        if (diary.FirstDay == default)
            diary.FirstDay = diary.LastDay = today;
        if (diary.DaysGiven == 0)
            diary.DaysGiven = Math.Max(1, DatesUntil(diary.LastDay, diary)); // older games may have begun while the clock was ahead
        var before = diary.LastDay;
        diary.LastDay = today;
        if (today == before)
            return;
        if (today < before)
            ReturnGifts.SetBack(diary, before, DatesUntil(today, diary) - diary.DaysGiven);
        if (!IsNew(diary, before))
        {
            EndDay(player, today.AddDays(1));
            return;
        }
        ReturnGifts.Greet(player, before);
        if (today < diary.FirstDay)
            BeginBefore(diary, today.AddDays(-diary.DaysGiven));
        diary.DaysGiven++;
        diary.Today = new();
        player.HoldClock();
        if (today < before)
            EndDay(player, today);
    }

    /// <summary>
    /// Somebody may have begun while the clock was ahead, and loses nothing by it. But only so far: else whoever sets it back before the first
    /// day makes room for any number of days.
    /// </summary>
    private static void BeginBefore(Diary diary, DateTime day)
    {
        int days = Math.Min((diary.FirstDay - day).Days, MostBefore - diary.DaysBefore);
        diary.FirstDay = diary.FirstDay.AddDays(-days);
        diary.DaysBefore += days;
    }

    /// <summary>
    /// After a clock was set back: have so many days really passed that today's is yet to come? After that: is nothing left to set off?
    /// </summary>
    private static bool IsNew(Diary diary, DateTime before)
    {
        var today = diary.LastDay;
        int tooMany = diary.DaysGiven - DatesUntil(today, diary);
        if (today < before)
        {
            diary.DaysTooEarly = Math.Clamp(tooMany, 0, diary.DaysGiven - 1);
            return tooMany < 0;
        }
        bool isNew = diary.DaysTooEarly == 0;
        // before the first day the clock is wrong, or was wrong then: that says nothing
        tooMany = today < diary.FirstDay ? 0 : tooMany + (isNew ? 1 : 0);
        diary.DaysTooEarly = Math.Max(0, Math.Max(tooMany, diary.DaysTooEarly - (today - before).Days));
        return isNew;
    }

    private static int DatesUntil(DateTime day, Diary diary) => (day - diary.FirstDay).Days + 1;

    /// <summary>Says when that ends which a day has brought. The game may be running, so it is told.</summary>
    private static void EndDay(PlayerSession player, DateTime end)
    {
        var model = player.Model;
        var (card, tasks) = (model.DailyRewardsModel.Data, model.DailyTaskModel.Data);
        if (card.DefinitionId != null)
        {
            card.ExpireAt = end;
            player.Push("DailyReward:Generate", new DailyRewardGenerateData(card));
        }
        if (tasks.DailyTasks.Count > 0)
        {
            tasks.ExpireAt = end;
            player.Push("DailyTasks:Generate", new DailyTasksGenerateData(tasks));
        }
        if (model.ShopModel.GetDailyOffer() is { } offer)
        {
            offer.ExpireAt = end;
            player.Push("DailyOffer:Refresh", new DailyOfferRefreshData(offer));
        }
        var puzzles = model.DailyPuzzleChallengesModel.Data.DailyPuzzleChallenges;
        // only a clock that was set back leaves such, and the game has yet to ask for its records
        foreach (var puzzle in puzzles.Where(p => p.ExpireAt > end.AddHours(1)))
            puzzle.ExpireAt = end;
        if (puzzles.LastOrDefault() is { } last && last.ExpireAt <= model.ServerTime && end > model.ServerTime)
        {
            var again = Json.Read<DailyPuzzleChallengeSessionData>(Json.Write(last))!;
            again.ExpireAt = end;
            player.Push("DailyPuzzleChallenge:Generate", new DailyPuzzleChallengeGenerateData([again]));
        }
    }

    /// <summary>When a game starts: no kettle rests more often than a day has hours for it, and no shows are counted anew.</summary>
    public static void Rest(PlayerSession player)
    {
        var (given, shows, today) = (player.Diary.Today, player.Model.OutOfEnergyModel.Data, player.Diary.LastDay);
        if (given.Shows > 0)
        {
            shows.DailyClaimedCounter = given.Shows;
            if (shows.ClaimedAt < today)
                shows.ClaimedAt = today;
        }
        foreach (var kettle in player.Model.LaboratorySlotModel.Data.Slots)
            if (
                kettle.RecipeAvailableFrom < today.AddDays(1)
                && given.Kettles.GetValueOrDefault(kettle.DefinitionId.Id) * Recipes.RestOf(kettle.DefinitionId) > Day
            )
                kettle.RecipeAvailableFrom = today.AddDays(1);
    }
}
