using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Gifts;

/// <summary>Somebody was away for some days. Nobody asks where; there is something on the table.</summary>
internal static class ReturnGifts
{
    private const int MostKept = 20;

    private static readonly (int Days, string Gift)[] Gifts =
    [
        (30, "90 energy, 120 coins, 3 gems, 1 hail"),
        (7, "60 energy, 60 coins, 1 gem"),
        (3, "30 energy, 30 coins"),
    ];

    /// <summary>A welcome that came too early is set off against this one.</summary>
    public static void Greet(PlayerSession player, int daysAway)
    {
        if (Array.Find(Gifts, g => daysAway >= g.Days).Gift is not { } gift)
            return;
        var diary = player.Diary;
        diary.Welcomes.Add(diary.LastDay);
        if (diary.Welcomes.Count > MostKept)
            diary.Welcomes.RemoveAt(0);
        if (diary.EarlyWelcomes > 0)
            diary.EarlyWelcomes--;
        else
            GiftRules.Give(player, gift);
    }

    /// <summary>The clock was set back: nobody had been away.</summary>
    public static void CountEarly(Diary diary) => diary.EarlyWelcomes += diary.Welcomes.RemoveAll(w => w > diary.LastDay);
}
