/*
 * Picks a day's tasks for a player. Of filters the definitions through CanBeDone, which looks at
 * the player's progress, and then draws one task for each kind of reward.
 */
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Daily;

/// <summary>
/// Three tasks of those that can be done today: one for tallies, one for lunch, one for light dust, and every fourth day one for a
/// lampstone in its place. Yesterday's come again only when there is nothing else.
/// </summary>
internal static class TaskChoice
{
    private const int StonesForDigging = 12;

    /// <summary>
    /// The caller's draw gets a count above zero and must return an index below it. A kind of
    /// reward without a possible task is dropped, so the list may hold fewer than three.
    /// </summary>
    public static List<DailyTaskDefinition> Of(PlayerSession player, DateTime now, Func<int, int> draw)
    {
        var possible = player.Model.Definitions.Get<DailyTaskDefinition>().Where(t => CanBeDone(player, t.TypeName, now)).ToList();
        // Compares with the tasks the model holds now, so the choice must be made before they are
        // replaced.
        DailyTaskDefinition? One(MaterialIdEnum pays)
        {
            var all = possible.FindAll(t => t.Reward!.Value.HasMaterial((int)pays));
            var others = all.FindAll(t => !player.Model.DailyTaskModel.GetCurrentTasks().Any(before => before.DefinitionId == t.Id));
            var from = others.Count > 0 ? others : all;
            return from.Count == 0 ? null : from[draw(from.Count)];
        }
        // Depends on the date alone, so it falls on the same days for everyone. If no gem task is
        // possible then, dust is drawn after all.
        bool isFourth = DateOnly.FromDateTime(now).DayNumber % 4 == 0;
        return
        [
            .. new[]
            {
                One(MaterialIdEnum.COINS),
                One(MaterialIdEnum.ENERGY),
                isFourth && One(MaterialIdEnum.GEM) is { } rare ? rare : One(MaterialIdEnum.DUST),
            }.OfType<DailyTaskDefinition>(),
        ];
    }

    /// <summary>
    /// Deeds not listed here can be done at any time. A star needs an unfinished island at two
    /// thirds or more: of 30, 20 to 29 will do, 19 will not.
    /// </summary>
    public static bool CanBeDone(PlayerSession player, string deed, DateTime now) =>
        deed switch
        {
            Deeds.Dig => StonesLeft(player) >= StonesForDigging,
            Deeds.Chest or Deeds.Puzzle => player.Model.DailyPuzzleChallengesModel.HasValidDailyPuzzleChallenge(now),
            Deeds.Turn => DayRules.IsDone(player, 4),
            Deeds.Move or Deeds.Brew => DayRules.IsDone(player, 5),
            Deeds.Search => player.Model.PetModel.IsActive && StonesLeft(player) > 0,
            Deeds.Star => player
                .Model.MapModel.GetMapIslandsReadOnlyDatas()
                .Any(i => i.CurrentProgress < i.TotalProgress && i.CurrentProgress * 3 >= i.TotalProgress * 2),
            _ => true,
        };

    /// <summary>
    /// Summed over the islands in the player's map data, so the twelve stones for digging may lie
    /// on different ones.
    /// </summary>
    private static int StonesLeft(PlayerSession player) =>
        player.Model.MapModel.Data.MapIslands.Sum(static i => i.DestroyableTileProgressTotal - i.DestroyableTileProgressCurrent);
}
