/*
 * Checks letters, achievements, daily tasks, daily rewards and surveys against a TestGame, which
 * holds the state, the clock and the database rows of one test. Push plays the backend: it
 * executes a command straight on the model. game.Run plays the player: it processes an input and
 * tells by its result whether the model took it. The outcome is read from the read-only models,
 * the material amounts and game.Complaints, so the order of pushes, runs and clock changes within
 * a test matters.
 */
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Messages;
using Quarrymoor.Model.Surveys;
using Quarrymoor.Model.Values;
using Xunit;

namespace Quarrymoor.Rules.Player;

/// <summary>What the backend sends from day to day, and what the player may take of it.</summary>
public sealed class DaysTests
{
    /// <summary>
    /// Goes past Model.Process and returns nothing, so a push that finds no target is checked
    /// through game.Complaints instead of a result.
    /// </summary>
    private static void Push(TestGame game, string command, ICommandData data) =>
        new CommandDataEnvelope(command, "", data).Execute(game.Model);

    [Fact]
    public void ALetterIsThereForItsTimeAndPaysOnce()
    {
        using var game = new TestGame();
        var (board, from) = (game.Model.MessageBoardModelReadOnly, game.Time.Now.AddSeconds(1));
        BoardMessage Letter(string id, string? subject = null) =>
            new()
            {
                Id = new(id),
                AvailableFrom = from,
                AvailableTo = from.AddSeconds(9),
                Subject = subject,
                Reward = new(new ItemVO(MaterialIdEnum.COINS, 7)),
            };
        foreach (string id in new[] { "a", "b" })
            Push(game, "Message:Update", new MessageUpdateData(Letter(id)));
        // Both ends of the window are exclusive. At second 1 the clock stands at AvailableFrom
        // itself and nothing is there yet; seconds 2 and 9 lie 1 and 8 seconds after it and show
        // both letters; second 10 is AvailableTo itself, and they are gone.
        foreach (var (second, there) in new[] { (1, 0), (2, 2), (9, 2), (10, 0) })
        {
            game.Time.Now = from.AddSeconds(second - 1);
            Assert.Equal((second, there, there), (second, board.GetMessages().Count, board.CountUnreadMessages));
            // Letter a pays at second 2 alone: at 1 and 10 it is not there, and at 9 it is listed
            // but already claimed. Claiming does not mark it as read, since the unread count at
            // second 9 is still 2.
            Assert.Equal(second == 2, game.Run(new ClaimMessageRewardInput(new("a"))));
        }
        // Back into the window, because at second 10 neither letter can be seen.
        game.Time.Now = from.AddSeconds(3);
        Assert.True(game.Run(new MarkMessageAsReadInput(new("a"))) && !game.Run(new MarkMessageAsReadInput(new("c"))));
        // An update with a known id replaces the letter: the new a is listed after b and counts as
        // unread again, although the old one was just marked as read. Its reward was paid once,
        // hence 7 coins.
        Push(game, "Message:Update", new MessageUpdateData(Letter("a", "anew")));
        Assert.Equal([null, "anew"], board.GetMessages().Select(static m => m.Subject));
        Assert.Equal((7, 2), (game.Amount(MaterialIdEnum.COINS), board.CountUnreadMessages));
    }

    [Theory]
    [InlineData("camp", "Camp"), InlineData("map", "Map"), InlineData("location", "InGame"), InlineData("moon", "")]
    [InlineData(null, "InGame Camp Map"), InlineData("none", "InGame Camp Map")]
    public void ALetterUnfoldsOnlyWhereItBelongs(string? where, string screens)
    {
        // An unknown name such as moon shows the letter nowhere, while null and none put no limit
        // on it. Matches are joined in the order of the array below, so the expected text must
        // keep to InGame, Camp, Map.
        var letter = new BoardMessage { ShowOnScreen = where };
        var all = new[] { ScreenEnum.InGame, ScreenEnum.Camp, ScreenEnum.Map };
        Assert.Equal(screens, string.Join(' ', all.Where(letter.IsShowOnScreen)));
    }

    /// <summary>What is left over counts for the next level; good word is never doubled.</summary>
    [Fact]
    public void AnHonourIsTakenLevelByLevel()
    {
        using var game = new TestGame(
            null,
            ("achievement", "- { id: 7, type_name: dig }"),
            (
                "achievement_level",
                """
                - { id: 1, achievement_id: 7, level: 1, progress_amount: 10, reward: "20 coins, 2 fame" }
                - { id: 2, achievement_id: 7, level: 2, progress_amount: 5, reward: "1 gem" }
                """
            )
        );
        var (honours, heard) = (game.Model.AchievementsModelReadOnly, game.Listen<AchievementsModel.OnAchievementLevelUpEvent>());
        Push(game, "Achievement:IncreaseProgress", new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(7) }));
        Assert.Single(game.Complaints); // nobody has it yet
        Push(game, "Achievement:Generate", new AchievementGenerateData(new() { AchievementDefinitionId = new(7), ProgressAmount = 9 }));
        Assert.False(game.Run(new AchievementLevelUpInputData(new(7))));
        // 9 + 3 + 2 makes 14, so level 1, which costs 10, leaves 4 over. That is one short of the
        // 5 for level 2, and the next attempt is refused.
        foreach (int more in new[] { 3, 2 })
            Push(
                game,
                "Achievement:IncreaseProgress",
                new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(7), IncreasedProgressAmount = more })
            );
        Assert.Equal(new(7), honours.GetFirstCollectableAchievement());
        Assert.True(game.Run(new AchievementLevelUpWithVideoAdInputData(new(7))));
        Assert.Equal((1, 4), (honours.GetAchievement(new(7))!.Level, honours.GetAchievement(new(7))!.ProgressAmount));
        Assert.False(game.Run(new AchievementLevelUpInputData(new(7))) || honours.HasAchievementReward());
        Push(
            game,
            "Achievement:IncreaseProgress",
            new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(7), IncreasedProgressAmount = 1 })
        );
        // The 4 left over and the 1 just added are exactly the 5 that level 2 costs. There is no
        // row for a third level, so the second attempt fails and the achievement counts as
        // completed.
        Assert.True(game.Run(new AchievementLevelUpInputData(new(7))) && !game.Run(new AchievementLevelUpInputData(new(7))));
        Assert.True(honours.IsCompleted(honours.GetAchievement(new(7))!));
        // Hands out the level-up events; heard is compared only after this.
        game.EventAggregator.DispatchAsyncEvents();
        Assert.Equal([new(new(7), new(1), true), new(new(7), new(2), false)], heard);
        // The video ad turned the 20 coins of level 1 into 40 and left its 2 fame alone; level 2
        // was taken without an ad and pays its single gem.
        Assert.Equal((40, 2, 1), (game.Amount(MaterialIdEnum.COINS), game.Amount(MaterialIdEnum.FAME), game.Amount(MaterialIdEnum.GEM)));
    }

    [Fact]
    public void TasksAndCardsPayWhatWasDoneOnce()
    {
        using var game = new TestGame(
            null,
            ("daily_task", "- { id: 1, progress_amount: 2, reward: 5 coins }\n- { id: 2, progress_amount: 1, reward: 5 coins }"),
            ("daily_reward", "- { id: 1, segment: 1, ordering: 1, reward: \"10 coins, 3 fame\" }")
        );
        var (tasks, cards, definitions) = (game.Model.DailyTaskModelReadOnly, game.Model.DailyRewardsModelReadOnly, game.Model.Definitions);
        // While no daily reward has been generated, collecting returns false; once one has been
        // collected, the same input throws, as seen below.
        Assert.False(tasks.HasRewardsToCollect(definitions) || cards.HasWaitingReward() || game.Run(new DailyRewardCollectInputData()));
        Push(
            game,
            "DailyTasks:Generate",
            new DailyTasksGenerateData(new() { DailyTasks = [new() { DefinitionId = new(1) }, new() { DefinitionId = new(2) }] })
        );
        // Task 1 gets the 2 it needs and task 2 its 1, so both rewards of 5 can be collected.
        foreach (int task in new[] { 1, 2, 1, 3 })
            Push(game, "DailyTask:IncreaseProgressAmount", new DailyTaskIncreaseProgressAmountData(new(task), 1));
        Assert.Single(game.Complaints); // the third is none of today's
        Assert.Equal([5, 5], tasks.GetAllPossibleRewards(definitions).Select(static i => i.Amount));
        Assert.True(game.Run(new DailyTaskCollectInputData(new(1))));
        Assert.False(game.Run(new DailyTaskCollectInputData(new(1))) || game.Run(new DailyTaskCollectInputData(new(3))));
        // A new set replaces the old one: task 2 was done but not collected, and its 5 coins are
        // lost.
        Push(game, "DailyTasks:Generate", new DailyTasksGenerateData(new()));
        Assert.False(game.Run(new DailyTaskCollectInputData(new(2))));
        Push(game, "DailyReward:Generate", new DailyRewardGenerateData(new() { DefinitionId = new(1) }));
        Assert.True(game.Run(new DailyRewardCollectWithVideoAdInputData()));
        Assert.Equal(
            "Cant' collect collected daily reward.",
            Assert.Throws<InvalidOperationException>(() => game.Run(new DailyRewardCollectInputData())).Message
        );
        // 5 coins from task 1 and 10 doubled to 20 by the video ad; the 3 fame are paid once.
        Assert.Equal((25, 3), (game.Amount(MaterialIdEnum.COINS), game.Amount(MaterialIdEnum.FAME)));
    }

    [Fact]
    public void ASurveyOpensByItselfAFewTimes()
    {
        using var game = new TestGame(null, ("survey", "- { id: 4, auto_present_limit: 2 }"));
        var surveys = game.Model.SurveyModelReadOnly;
        Push(game, "Survey:Generate", new SurveyGenerateData(new() { DefinitionId = new(4), ExpiredAt = game.Time.Now.AddSeconds(1) }));
        // Each SurveyPresentInput uses up one of the two presentations that the limit allows, so
        // the third check finds MayPresent false.
        foreach (bool may in new[] { true, true, false })
        {
            Assert.Equal(may, surveys.GetActiveSurvey().MayPresent);
            game.Run(new SurveyPresentInput(new(4)));
        }
        // The clock now stands at ExpiredAt itself, and the survey is no longer active. It can
        // still be opened, which removes it from the model.
        game.Time.Now = game.Time.Now.AddSeconds(1);
        Assert.Equal((null, false), surveys.GetActiveSurvey());
        Assert.True(game.Run(new SurveyOpenInput(new(4))) && surveys.GetSurvey(new(4)) == null);
    }
}
