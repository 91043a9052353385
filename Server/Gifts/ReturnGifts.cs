using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Gifts;

/// <summary>Somebody was away for some days. Nobody asks where; there is something on the table.</summary>
internal static class ReturnGifts
{
    private const int MostKept = 20;

    /// <summary>Between the days of somebody who is welcomed back.</summary>
    private static int MissedAtLeast => Gifts[^1].Days - 1;

    private static readonly (int Days, string Gift)[] Gifts =
    [
        (30, "90 energy, 120 coins, 3 gems, 1 hail"),
        (7, "60 energy, 60 coins, 1 gem"),
        (3, "30 energy, 30 coins"),
    ];

    /// <summary>A clock that was set back says that nobody had been away: the welcomes of then are set off against those to come.</summary>
    /// <param name="before">the day on which somebody was here before this one</param>
    /// <param name="missed">on how many days until today nobody was here; below zero when too many have been given</param>
    public static void SetBack(Diary diary, DateTime before, int missed)
    {
        diary.EarlyWelcomes += diary.Welcomes.RemoveAll(w => w > diary.LastDay);
        while (diary.Welcomes.Count * MissedAtLeast > Math.Max(0, missed + 1)) // a clock may be a day off and mean no harm
        {
            diary.Welcomes.RemoveAt(diary.Welcomes.Count - 1);
            diary.EarlyWelcomes++;
        }
        diary.SetBackFrom = Later(before, diary.SetBackFrom);
    }

    /// <summary>A new day has come. Who only comes back to a day on which they were here has not been away.</summary>
    public static void Greet(PlayerSession player, DateTime before)
    {
        var (diary, today) = (player.Diary, player.Diary.LastDay);
        int daysAway = (today - Later(before, diary.SetBackFrom)).Days;
        diary.SetBackFrom = default;
        if (Array.Find(Gifts, g => daysAway >= g.Days).Gift is not { } gift)
            return;
        diary.Welcomes.Add(today);
        if (diary.Welcomes.Count > MostKept)
            diary.Welcomes.RemoveAt(0);
        if (diary.EarlyWelcomes > 0)
            diary.EarlyWelcomes--;
        else
            GiftRules.Give(player, gift);
    }

    private static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;
}
