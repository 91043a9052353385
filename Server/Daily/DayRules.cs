/*
 * Adds the daily features to the command rules. At the end of each collection the rule given to
 * Afterwards checks which features the player's quests have opened and lets TurnCard, OpenPuzzle
 * and HandOutTasks each decide whether something new is due. Each returns early while its current
 * item still holds, so running them often does no harm. What they hand out is pushed to the game
 * and expires at the next midnight of the server's time. Two further methods clear up old puzzles
 * when a game starts.
 */
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Server.Commands;
using Quarrymoor.Server.Gifts;
using Quarrymoor.Server.Players;

namespace Quarrymoor.Server.Daily;

/// <summary>
/// Begins the days, by the backend's clock: a card of the calendar, three tasks, a small puzzle. What still waits to be taken is never
/// replaced: the new day begins for it when it was taken. So nobody loses anything at midnight, and nothing comes twice.
/// </summary>
internal static class DayRules
{
    /// <summary>
    /// The first three are ids of quests that must be completed before cards, tasks and puzzles
    /// begin; the last is a player level.
    /// </summary>
    private const int CampQuest = 2,
        BoardQuest = 3,
        PuzzleQuest = 6,
        LevelOfFirstTasks = 8;

    public static void Add(CommandRules rules, Func<int, int> draw)
    {
        // Without a waiting reward the command is refused, with or without a video, so one card
        // cannot be collected twice.
        rules.Before<DailyRewardCollectInputData>(static (player, _) => player.Model.DailyRewardsModel.HasWaitingReward());
        rules.Before<DailyRewardCollectWithVideoAdInputData>(static (player, _) => player.Model.DailyRewardsModel.HasWaitingReward());
        rules.Afterwards(player =>
        {
            // Comes before DaysGiven is read, so that the checks below see the count as it stands
            // afterwards.
            GivenDays.GoOn(player);
            var now = player.Model.ServerTime;
            bool isLaterDay = player.Diary.DaysGiven > 1;

            if (isLaterDay && IsDone(player, CampQuest))
                TurnCard(player, now);
            if (IsDone(player, PuzzleQuest))
                OpenPuzzle(player, now);
            // On the first day tasks also need level 8; from the second day on the quest alone is
            // enough.
            if (IsDone(player, BoardQuest) && (isLaterDay || player.Model.PlayerModelReadOnly.Level >= LevelOfFirstTasks))
                HandOutTasks(player, now, draw);
        });
    }

    public static bool IsDone(PlayerSession player, int quest) => player.Model.QuestsModelReadOnly.IsQuestCompleted(new(quest));

    private static void TurnCard(PlayerSession player, DateTime now)
    {
        var today = player.Model.DailyRewardsModel.Data;
        var cards = player.Model.Definitions.Get<DailyRewardDefinition>().OrderBy(static c => c.Ordering).ToList();
        int last = cards.FindIndex(c => c.Id == today.DefinitionId);
        // A card stays while it is uncollected, even past its time, and a collected one stays
        // until it expires. With no known card, last is -1 and the check is passed over.
        if (last >= 0 && (!today.IsCollected || now < today.ExpireAt))
            return;
        // The calendar goes round: with seven cards, index 6 is followed by 0, and -1 also leads
        // to 0. A card turned at 15:30 expires at the coming midnight.
        player.Push(
            "DailyReward:Generate",
            new DailyRewardGenerateData(new() { DefinitionId = cards[(last + 1) % cards.Count].Id, ExpireAt = now.Date.AddDays(1) })
        );
    }

    private static void HandOutTasks(PlayerSession player, DateTime now, Func<int, int> draw)
    {
        var tasks = player.Model.DailyTaskModel;
        // Both must be over: the time of the old tasks and the wait for their rewards. Otherwise
        // new tasks would replace rewards not yet taken.
        if (now < tasks.GetCurrentExpireAt() || tasks.HasRewardsToCollect(player.Model.Definitions))
            return;
        player.Push(
            "DailyTasks:Generate",
            new DailyTasksGenerateData(
                new()
                {
                    ExpireAt = now.Date.AddDays(1),
                    DailyTasks = [.. TaskChoice.Of(player, now, draw).Select(static t => new DailyTaskSessionData { DefinitionId = t.Id })],
                }
            )
        );
    }

    private static void OpenPuzzle(PlayerSession player, DateTime now)
    {
        var (puzzles, definitions) = (player.Model.DailyPuzzleChallengesModel, player.Model.Definitions);
        if (puzzles.HasValidDailyPuzzleChallenge(now))
            return;
        var all = definitions.GetDailyPuzzleChallengeDefinitions().ToList();
        // The search starts after the latest puzzle and goes round once. With three puzzles and
        // last = 2 it tries 0, 1, 2, so the same one returns only if no other fits; with none so
        // far, -1 starts it at 0.
        int last = all.FindIndex(p => p.Id == puzzles.GetAllDPCs().LastOrDefault()?.ChallengeDefinitionId);
        // nobody has the ground changed under their feet
        var next = Enumerable
            .Range(last + 1, all.Count)
            .Select(i => all[i % all.Count].Id)
            .FirstOrDefault(id =>
                definitions.GetDailyPuzzleChallengeLocationDefinitionByDpcId(id) is [var at, ..]
                && at.LocationId != player.Model.PlayerModelReadOnly.LastVisitedLocationDefinitionId
            );
        // No puzzle has a place other than the one the player visited last. Nothing is pushed, and
        // the next collection tries again.
        if (next == null)
            return;
        var location = definitions.GetDailyPuzzleChallengeLocationDefinitionByDpcId(next)[0].LocationId;
        // A place without progress data counts as having nothing to do.
        var toDo = definitions.GetLocationProgress(location)?.Progress ?? new();
        // The act is stored with the puzzle and also picks its chest rewards, both limits
        // included: a reward for acts 2 to 4 is taken in act 4 but not in act 5.
        var act = player.Model.QuestsModelReadOnly.GetAct().Id;
        // The search has ruled out the place visited last, so the player's current ground is not
        // what is forgotten.
        player.Locations.Forget(location);
        player.Push(
            "DailyPuzzleChallenge:Generate",
            new DailyPuzzleChallengeGenerateData([
                new()
                {
                    ChallengeDefinitionId = next,
                    ExpireAt = now.Date.AddDays(1),
                    Act = act,
                    DestroyableTileProgressTotal = toDo.TotalDestroyableTiles,
                    ChestTileProgressTotal = toDo.TotalChests,
                    ArtifactPartTileProgressTotal = toDo.TotalArtifactParts,
                    Rewards =
                    [
                        .. definitions
                            .Get<DailyPuzzleChallengeChestRewardDefinition>()
                            .Where(r => r.MinActIdRaw <= act.Id && act.Id <= r.MaxActIdRaw)
                            .Select(static r => new DailyPuzzleChallengeSessionData.DailyPuzzleChallengeReward
                            {
                                DefinitionId = $"{r.IdRaw}",
                            }),
                    ],
                },
            ])
        );
    }

    /// <summary>When a game starts: what somebody left in an open chest of a puzzle that is over lies on the table.</summary>
    public static void EmptyOldPuzzles(PlayerSession player)
    {
        // Must run before ForgetOldPuzzles, which removes the very entries that are looked through
        // here. Distinct keeps a puzzle that is listed twice from being emptied twice.
        var puzzles = player.Model.DailyPuzzleChallengesModel;
        foreach (var id in puzzles.GetAllDPCs().Select(static p => p.ChallengeDefinitionId).Distinct())
            if (puzzles.GetDpc(id)!.ExpireAt <= player.Model.ServerTime)
                GiveWhatWasLeft(player, id);
    }

    private static void GiveWhatWasLeft(PlayerSession player, DailyPuzzleChallengeId puzzle)
    {
        if (player.Model.Definitions.GetDailyPuzzleChallengeLocationDefinitionByDpcId(puzzle) is not [var at, ..])
            return;
        // The place is touched before its model is asked for; if there is still none, there is
        // nothing to give.
        player.Locations.Touch(at.LocationId);
        if (player.Model.LocationsModel.GetLocationModel(at.LocationId) is not { } location)
            return;
        foreach (var chest in location.GetOpenedAndUnclaimedPremiumChests())
            GiftRules.Give(player, chest.GetRewards());
        // The last puzzle stays in the list, so a later start may come here again. Forgetting the
        // place after the gifts keeps the same chests from paying twice.
        player.Locations.Forget(at.LocationId);
    }

    /// <summary>When a game starts. Only the last one stays whatever its time, since it says which one comes next.</summary>
    public static void ForgetOldPuzzles(PlayerSession player)
    {
        var puzzles = player.Model.DailyPuzzleChallengesModel.Data.DailyPuzzleChallenges;
        var last = puzzles.LastOrDefault();
        // In an empty list last is null and nothing is removed. Otherwise OpenPuzzle still finds
        // the latest entry and goes on from there.
        puzzles.RemoveAll(p => p != last && p.ExpireAt <= player.Model.ServerTime);
    }
}
