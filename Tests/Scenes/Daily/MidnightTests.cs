using Microsoft.Data.Sqlite;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Daily;

/// <summary>The backend's day changes while somebody looks at what belongs to it.</summary>
public sealed class MidnightTests
{
    private sealed class LateClock : TimeProvider
    {
        private TimeSpan _late;

        private static DateTimeOffset Now => System.GetUtcNow();
        public override DateTimeOffset GetUtcNow() => Now + _late;
        /// <summary>So many seconds before the end of a day.</summary>
        public void GoTo(int day, double secondsLeft) => _late = Now.Date.AddDays(day + 1).AddSeconds(-secondsLeft) - Now.DateTime;
    }

    private const string AllQuests = """
        {"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]},{"QuestLineDefinitionId":2,"CompletedQuests":[4,5]},
        {"QuestLineDefinitionId":3,"CompletedQuests":[6,7,8]},{"QuestLineDefinitionId":4,"CompletedQuests":[9,10]}]}
        """;

    [Fact]
    public void ANewDayIsThereThoughTheBoardAndItsPuzzleAreOpen()
    {
        var clock = new LateClock();
        using var first = new Playing(backendClock: clock);
        first.Enter();
        clock.GoTo(day: 1, secondsLeft: 60);
        using var game = first.Reopen();
        FinishAllQuests(game);
        game.Enter();
        game.Run.Run(8);                                        // whatever opens by itself has opened
        for (var popups = game.Presentation.PopupManager; popups.IsAnyVisibleInstance(); game.Run.Run(1.5)) popups.CloseAll();

        var model = game.Presentation.GameModelContext;
        var (cards, tasks, puzzles) = (model.DailyRewardsModelReadOnly, model.DailyTaskModelReadOnly, model.DailyPuzzleChallengesModelReadOnly);
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        board.Init(AchievementsPopupBehavior.AchievementsPopupTabEnum.DAILY_REWARDS);
        game.Run.Run(1);
        int coins = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.Run(3);
        Assert.Equal((new(1), true, coins + 30), (cards.GetCurrentDefinitionId(), cards.IsCurrentCollected(),
            model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS)));
        var (puzzle, ends) = (puzzles.GetAllDPCs()[^1].ChallengeDefinitionId, tasks.GetCurrentExpireAt());
        var about = game.Presentation.PopupManager.Open(new DailyPuzzle(puzzle));

        clock.GoTo(day: 2, secondsLeft: 86390);
        game.Run.RunUntil(() => cards.HasWaitingReward(), 90);
        game.Run.Run(1);
        Assert.Equal((new(2), ends.AddDays(1)), (cards.GetCurrentDefinitionId(), tasks.GetCurrentExpireAt()));
        Assert.NotEqual(puzzle, puzzles.GetAllDPCs()[^1].ChallengeDefinitionId);
        Assert.True(about.Object.AllBelow<Button>().All(static b => b.Interactable));       // the new one can be visited
        about.OnClosePopup();
        game.Run.Run(1);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.Run(1);
        Assert.True(cards.IsCurrentCollected());
    }

    private static void FinishAllQuests(Playing game)
    {
        string folder = game.Host.Get<Application>().DataFolder.File("backend");
        using var database = new SqliteConnection($"Data Source={Path.Combine(folder, "backend.sqlite")};Pooling=False");
        database.Open();
        using var command = new SqliteCommand("INSERT OR REPLACE INTO record SELECT id, 'quest', $json FROM player", database);
        command.Parameters.AddWithValue("$json", AllQuests);
        command.ExecuteNonQuery();
    }
}
