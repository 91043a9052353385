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

/// <summary>A day that somebody has been given, with what comes only so often in a day.</summary>
internal sealed class GivenDay
{
    public DateTime Date { get; set; }

    /// <summary>For which there was lunch.</summary>
    public int Shows { get; set; }

    /// <summary>How often each was emptied.</summary>
    public Dictionary<int, int> Kettles { get; set; } = [];
}

/// <summary>
/// Counts the days that somebody has been given, whatever date the machine showed for them: else a clock that goes to and fro would bring
/// each day anew. One that came too early is set off against the next, which brings nothing new: the day before goes on. So nobody gets
/// more than patience would give, and whoever had a wrong clock once has lost nothing.
/// </summary>
internal static class GivenDays
{
    /// <summary>A machine whose battery is empty begins in a year in which there was no such game.</summary>
    private const int FirstYear = 2026;

    private const int MostKept = 40;
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public static void Add(CommandRules rules)
    {
        rules.After<OutOfEnergyClaimRewardsInput>(static (player, _) => Today(player).Shows++);
        rules.After<LaboratoryCollectRecipeInput>(
            static (player, input) =>
            {
                var kettles = Today(player).Kettles;
                int kettle = input.LaboratorySlotDefinitionId.Id;
                kettles[kettle] = kettles.GetValueOrDefault(kettle) + 1;
            }
        );
    }

    /// <summary>Whenever a day may have begun, and before anything that comes with one.</summary>
    public static void GoOn(PlayerSession player)
    {
        var (diary, today) = (player.Diary, player.Model.ServerTime.Date);
        if (today.Year < FirstYear)
            return;
        var before = diary.LastDay == default ? today : diary.LastDay;
        if (diary.FirstDay == default || today < diary.FirstDay)
            diary.FirstDay = today;
        if (diary.Days.Count == 0)
            diary.Days.Add(new() { Date = before });
        diary.LastDay = today;
        if (today == before)
            return;
        if (today < before)
        {
            FillGaps(diary);
            ReturnGifts.CountEarly(diary);
        }
        else
            ReturnGifts.Greet(player, (today - before).Days);

        var early = Early(diary.Days, before < today ? before : today);
        bool isNew = !diary.Days.Exists(d => d.Date == today);
        if (isNew && early == null)
        {
            diary.Days.Add(new() { Date = today });
            if (diary.Days.Count > MostKept)
                diary.Days.Remove(diary.Days.MinBy(static d => d.Date)!);
            if (today < before)
                EndDay(player, today);
            return;
        }
        if (isNew)
            early!.Date = today;
        EndDay(player, today.AddDays(1));
    }

    /// <summary>The clock was set back. Days that have really passed while it was ahead are not had too early.</summary>
    private static void FillGaps(Diary diary)
    {
        var days = diary.Days;
        var first = days.Count < MostKept ? diary.FirstDay : days.Min(static d => d.Date);
        for (var date = diary.LastDay.AddDays(-1); date >= first && Early(days, diary.LastDay) is { } early; date = date.AddDays(-1))
            if (!days.Exists(d => d.Date == date))
                early.Date = date;
    }

    private static GivenDay? Early(List<GivenDay> days, DateTime today) => days.Where(d => d.Date > today).MaxBy(static d => d.Date);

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
        var (day, shows) = (Today(player), player.Model.OutOfEnergyModel.Data);
        if (day.Shows > 0)
        {
            shows.DailyClaimedCounter = day.Shows;
            if (shows.ClaimedAt < day.Date)
                shows.ClaimedAt = day.Date;
        }
        var tomorrow = day.Date.AddDays(1);
        foreach (var kettle in player.Model.LaboratorySlotModel.Data.Slots)
            if (
                kettle.RecipeAvailableFrom < tomorrow
                && day.Kettles.GetValueOrDefault(kettle.DefinitionId.Id) * Recipes.RestOf(kettle.DefinitionId) > Day
            )
                kettle.RecipeAvailableFrom = tomorrow;
    }

    private static GivenDay Today(PlayerSession player) => player.Diary.Days.Find(d => d.Date == player.Diary.LastDay) ?? new();
}
