/*
 * Checks that daily cards, tasks, puzzles and shop offers are renewed while a popup that shows
 * them stays open. Each test makes a LateClock, hands it to the first game, and gets from
 * SecondEvening a reopened game that stands a minute before midnight with its popups closed. The
 * test then uses up what belongs to the day, moves the same clock a few seconds past midnight, and
 * waits for the model to change before it looks again. The clock must be moved by GoTo, since
 * running the game does not advance it.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Marks;
using Quarrymoor.Ui.Popups;
using Quarrymoor.Ui.Shop;
using Xunit;

namespace Quarrymoor.Scenes.Daily;

/// <summary>The backend's day changes while somebody looks at what belongs to it.</summary>
public sealed class MidnightTests
{
    /// <summary>
    /// Runs on with the machine's time, shifted by a fixed span. The stepped time of Run has no
    /// part in it.
    /// </summary>
    private sealed class LateClock : TimeProvider
    {
        /// <summary>
        /// Zero until GoTo is called. Days count from the machine's today, which is day 0: at
        /// 15:00, GoTo(1, 60) aims at 23:59:00 tomorrow and stores 32 hours 59 minutes. A second
        /// call starts from the real time again and does not add to the first.
        /// </summary>
        private TimeSpan _late;

        /// <summary>
        /// System is the static property inherited from TimeProvider here, not the namespace.
        /// </summary>
        private static DateTimeOffset Now => System.GetUtcNow();

        public override DateTimeOffset GetUtcNow() => Now + _late;

        /// <summary>So many seconds before the end of a day.</summary>
        public void GoTo(int day, double secondsLeft) => _late = Now.Date.AddDays(day + 1).AddSeconds(-secondsLeft) - Now.DateTime;
    }

    /// <summary>
    /// Completes quests 1 to 10 in four quest lines; SecondEvening writes it for each test.
    /// </summary>
    private const string AllQuests = """
        {"QuestLines":[{"QuestLineDefinitionId":1,"CompletedQuests":[1,2,3]},{"QuestLineDefinitionId":2,"CompletedQuests":[4,5]},
        {"QuestLineDefinitionId":3,"CompletedQuests":[6,7,8]},{"QuestLineDefinitionId":4,"CompletedQuests":[9,10]}]}
        """;

    [Fact]
    public void ANewDayIsThereThoughTheBoardAndItsPuzzleAreOpen()
    {
        var clock = new LateClock();
        using var first = new Playing(backendClock: clock);
        using var game = SecondEvening(first, clock, ("tutorial", """{"TutorialDefinitionId":1,"CompletedSequences":["first_well"]}"""));
        var model = game.Presentation.GameModelContext;
        var (cards, tasks, puzzles) = (
            model.DailyRewardsModelReadOnly,
            model.DailyTaskModelReadOnly,
            model.DailyPuzzleChallengesModelReadOnly
        );
        bool IsMarked() => game.Presentation.GameNotificationsManager.IsActiveGameNotificationType(GameNotificationTypeEnum.DAILY_REWARD);
        Assert.True(IsMarked());
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        board.Init(AchievementsPopupBehavior.AchievementsPopupTabEnum.DAILY_REWARDS);
        game.Run.Run(1);
        // Read before the tap, so that the card's 30 coins can be told from what was there.
        int coins = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.Run(3);
        Assert.Equal(
            (new(1), true, coins + 30),
            (
                cards.GetCurrentDefinitionId(),
                cards.IsCurrentCollected(),
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS)
            )
        );
        Assert.False(IsMarked());
        // Kept from the old day, to be compared with what the new one brings.
        var (puzzle, ends) = (puzzles.GetAllDPCs()[^1].ChallengeDefinitionId, tasks.GetCurrentExpireAt());
        var about = game.Presentation.PopupManager.Open(new DailyPuzzle(puzzle));

        // A day has 86400 seconds, so 86390 left means ten seconds after midnight.
        clock.GoTo(day: 2, secondsLeft: 86390);
        // The card of day 1 is collected by now, so a waiting reward can only come from the next
        // one.
        game.Run.RunUntil(() => cards.HasWaitingReward(), 90);
        game.Run.Run(1);
        Assert.Equal((new(2), ends.AddDays(1)), (cards.GetCurrentDefinitionId(), tasks.GetCurrentExpireAt()));
        Assert.NotEqual(puzzle, puzzles.GetAllDPCs()[^1].ChallengeDefinitionId);
        Assert.True(about.Object.AllBelow<Button>().All(static b => b.Interactable)); // the new one can be visited
        // The puzzle lies over the board; it has to go before the board's own button is tapped.
        about.OnClosePopup();
        game.Run.Run(1);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.Run(1);
        Assert.True(cards.IsCurrentCollected());
    }

    /// <summary>They are paid first, and then make room.</summary>
    [Fact]
    public void NewTasksComeOnceTheOldOnesArePaid()
    {
        var clock = new LateClock();
        using var first = new Playing(backendClock: clock);
        using var game = SecondEvening(
            first,
            clock,
            (
                "daily_task",
                """
                {"ExpireAt":"$midnight","DailyTasks":[{"DefinitionId":1,"ProgressAmount":6},{"DefinitionId":4,"ProgressAmount":1}]}
                """
            )
        );
        var (model, popups) = (game.Presentation.GameModelContext, game.Presentation.PopupManager);
        var (tasks, coins) = (model.DailyTaskModelReadOnly, model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS));
        var board = popups.Open<AchievementsPopupBehavior>();
        Assert.Equal(2, tasks.GetCurrentTasks().Count);
        clock.GoTo(day: 2, secondsLeft: 86395);
        game.Run.RunUntil(popups.IsVisible<DailyTasksExpiredCollectRequestPopupBehaviour>, 90);
        // Five more seconds, to show that the two old tasks are held back until they are paid.
        // Their count tells them from the new ones, which are three.
        game.Run.Run(5);
        Assert.Equal(2, tasks.GetCurrentTasks().Count);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.RunUntil(() => tasks.GetCurrentTasks().Count == 3, 20);
        game.Run.Run(1);
        // The request popup is gone and the very board opened before midnight is in front again.
        Assert.Equal(
            (coins + 15, board),
            (model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS), popups.GetActualInstance())
        );
    }

    /// <summary>What was taken today is there again, and can be taken once more.</summary>
    [Fact]
    public void TheWagonIsFilledWhileSomebodyStandsBeforeIt()
    {
        var clock = new LateClock();
        using var first = new Playing(backendClock: clock);
        using var game = SecondEvening(first, clock);
        var (run, materials) = (game.Run, game.Presentation.GameModelContext.MaterialsModelReadOnly);
        void Tap(string key) => run.Tap(LocalizationProvider.Translate(key));
        // Reads the coins afresh at each call, so the same 10 can be expected before and after
        // midnight.
        void TakeTallies()
        {
            int coins = materials.GetMaterialAmount(MaterialIdEnum.COINS);
            Tap("GUI135");
            run.Run(.6);
            Tap("TAKE_IT");
            run.Run(3);
            Assert.Equal(coins + 10, materials.GetMaterialAmount(MaterialIdEnum.COINS));
        }

        game.Presentation.PopupManager.Open<ShopPopupBehaviour>().OpenCategory(OfferCategoryEnum.DailyOffer);
        run.Run(1);
        TakeTallies();
        run.Shown(LocalizationProvider.Translate("SHOP_TOMORROW"));
        clock.GoTo(day: 2, secondsLeft: 86395);
        // Just after the jump the model may still hold the old offer. Waiting for an end that lies
        // ahead of the clock keeps the second purchase from starting too early.
        run.RunUntil(
            () => game.Presentation.GameModelContext.ShopModelReadOnly.GetDailyOffer()!.ExpireAt > clock.GetUtcNow().UtcDateTime,
            90
        );
        run.Run(1);
        TakeTallies();
        // Lets the last purchase reach the backend before the using statements dispose both games.
        run.RunUntil(() => game.Main.ThornBackend.IsEverythingSent);
    }

    /// <summary>A minute before midnight, for somebody who has seen everything.</summary>
    private static Playing SecondEvening(Playing first, LateClock clock, params (string Name, string Json)[] records)
    {
        first.Enter();
        // Moved between the two sessions, so the reopened game begins on the evening of day 1.
        clock.GoTo(day: 1, secondsLeft: 60);
        var game = first.Reopen();
        // The start of day 2 by the shifted clock, in UTC. It takes the place of $midnight in the
        // records, whose JSON is fixed text.
        string midnight = $"{clock.GetUtcNow().Date.AddDays(1):yyyy-MM-ddTHH:mm:ssZ}";
        // Written before Enter, so that the game finds the records when it starts.
        foreach (var (name, json) in records.Prepend(("quest", AllQuests)))
            game.Write(name, json.Replace("$midnight", midnight));
        game.Enter();
        game.Run.Run(8); // whatever opens by itself has opened
        // Closing one popup can let another come up, hence the loop with 1.5 seconds between
        // rounds.
        for (var popups = game.Presentation.PopupManager; popups.IsAnyVisibleInstance(); game.Run.Run(1.5))
            popups.CloseAll();
        return game;
    }
}
