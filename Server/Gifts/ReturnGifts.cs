using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Gifts;

/// <summary>Somebody was away for some days. Nobody asks where; there is something on the table.</summary>
internal static class ReturnGifts
{
    private static readonly (int Days, string Gift)[] Gifts =
    [
        (30, "90 energy, 120 coins, 3 gems, 1 hail"),
        (7, "60 energy, 60 coins, 1 gem"),
        (3, "30 energy, 30 coins"),
    ];

    public static void Greet(PlayerSession player, int daysAway)
    {
        if (Array.Find(Gifts, g => daysAway >= g.Days).Gift is { } gift)
            GiftRules.Give(player, gift);
    }
}
