/*
 * Tests the things that belong to a day: tasks, the calendar, honours, the extra hour of a puzzle,
 * and the shows that double a reward. Each test enters a game of its own, puts the model into a
 * state with BoardDemonstration.Push, and lets time run or taps as a player would. Times are set
 * from the server's clock of the model, a few seconds ahead where the moment of expiry matters.
 * The results are read from the model, from the popup on top, or from what is found below the
 * board.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model;
using Quarrymoor.Model.Achievements;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Daily;
using Quarrymoor.Ui.Markers;
using Quarrymoor.Ui.Shows;
using Xunit;

namespace Quarrymoor.Scenes.Daily;

public sealed class DayTests
{
    /// <summary>The clock on the board comes to zero while somebody looks at it.</summary>
    [Fact]
    public void AtMidnightWhatWasDoneIsPaidThoughTheBoardIsOpen()
    {
        using var game = new Playing().Pretend();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        // Task 1 is done with 6, task 4 is not begun, and both are over in three seconds. Only the
        // first can bring a reward.
        BoardDemonstration.Push(
            model,
            "DailyTasks:Generate",
            new DailyTasksGenerateData(
                new()
                {
                    ExpireAt = model.ServerTime.AddSeconds(3),
                    DailyTasks = [new() { DefinitionId = new(1), ProgressAmount = 6 }, new() { DefinitionId = new(4) }],
                }
            )
        );
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        game.Run.Run(2);
        // Two of the three seconds are gone: the board must still be on top.
        Assert.Equal(board, game.Presentation.PopupManager.GetActualInstance());
        game.Run.Run(3);
        // After five seconds the tasks are over, and the popup that pays for them has come by
        // itself.
        Assert.IsType<DailyTasksExpiredCollectRequestPopupBehaviour>(game.Presentation.PopupManager.GetActualInstance());
        // Read just before the tap, so that the 15 coins are those of the one finished task.
        int coins = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
        game.Run.Tap(LocalizationProvider.Translate("TAKE_IT"));
        game.Run.Run(1);
        Assert.Equal(
            (coins + 15, true),
            (model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS), model.DailyTaskModelReadOnly.IsCollected(new(1)))
        );
        // The board was only covered, not closed: the same instance is on top again.
        Assert.Equal(board, game.Presentation.PopupManager.GetActualInstance());

        // No card existed when the board was opened. The calendar has to become reachable on the
        // open board, without opening it again.
        BoardDemonstration.Push(model, "DailyReward:Generate", new DailyRewardGenerateData(new() { DefinitionId = new(1) }));
        game.Run.Run(.5);
        game.Run.Tap(LocalizationProvider.Translate("BOARD_CALENDAR")); // the first card of all
        game.Run.Run(.5);
        Assert.True(board.Object.GetBelow<DailyRewardsHolderBehaviour>()!.Object.Active);
    }

    /// <summary>The popup was opened in time, and its button is pressed when the hour would be over, too.</summary>
    [Theory, InlineData(1, true), InlineData(5, false)]
    public void NoShowIsSeenForAnHourThatIsOver(double secondsLater, bool isShown)
    {
        using var game = new Playing().Pretend();
        game.Enter();
        // This challenge ended 58:56 minutes ago. The button is pressed at 58:57 in the first row
        // and at 59:01 in the second, so the offer has to end between them, a minute before the
        // full hour.
        game.Presentation.GameModelContext.DailyPuzzleChallengesModel.AddDailyPuzzleChallenge(
            new() { ChallengeDefinitionId = new(1), ExpireAt = game.Presentation.ServerTime.AddMinutes(-59).AddSeconds(4) }
        );
        game.Presentation.PopupManager.Open(new DailyPuzzleTime(new(1)));
        game.Run.Run(secondsLater);
        game.Run.Tap(LocalizationProvider.Translate("PUZZLE_MORE_TIME"));
        game.Run.Run(.5);
        Assert.Equal(isShown, game.Has<ShadowPlayPopupBehaviour>());
        // Too late must also be said, not only leave the show away.
        if (!isShown)
            Assert.NotNull(game.Run.Shown(LocalizationProvider.Translate("PUZZLE_TOO_LATE")));
    }

    /// <summary>The new day is there before the eye has left the clock, also when nothing is open.</summary>
    [Fact]
    public void TheBackendIsCalledWhenTheDayIsOver()
    {
        using var game = new Playing();
        game.Enter();
        // Lets the calls of the entry come to an end; the listener below would take one of them
        // for the call of the new day.
        game.Run.Run(6);
        var model = game.Presentation.GameModelContext;
        bool isCalled = false;
        // Looked at in every update and kept once true, because a call may begin and end between
        // two assertions.
        game.Host.On(Engine.Phase.Update, () => isCalled |= !game.Main.ThornBackend.IsEverythingSent);
        // The card is already collected, so nothing is left to take and only its expiry in four
        // seconds can be the reason for a call.
        BoardDemonstration.Push(
            model,
            "DailyReward:Generate",
            new DailyRewardGenerateData(
                new()
                {
                    DefinitionId = new(1),
                    IsCollected = true,
                    ExpireAt = model.ServerTime.AddSeconds(4),
                }
            )
        );
        game.Run.Run(2.5);
        // 2.5 seconds are before the expiry, 5.5 are after it. A call that comes too early fails
        // here, one that does not come fails below.
        Assert.False(isCalled);
        game.Run.Run(3);
        Assert.True(isCalled);
    }

    /// <summary>Whatever can be doubled has a show; of somebody who moves in there is only one.</summary>
    [Theory, InlineData(2, true), InlineData(28, false)]
    public void AShowDoublesWhatCanBeDoubled(int day, bool hasShow)
    {
        using var game = new Playing();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        // No other reward is put into the model, so the button that is looked for can only belong
        // to this card.
        BoardDemonstration.Push(
            model,
            "DailyReward:Generate",
            new DailyRewardGenerateData(new() { DefinitionId = new(day), ExpireAt = model.ServerTime.AddHours(1) })
        );
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        game.Run.Run(1);
        Assert.Equal(hasShow, board.Object.GetBelow<VideoButtonBehaviour>() != null);
    }

    /// <summary>A show is long: the same honour may get on before it ends, or the board may close.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AnHonourIsDoubledOnceThoughItsSlipChangedDuringTheShow(bool isClosed)
    {
        using var game = new Playing();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        // Level 2 asks for 40, so 42 is ready to be taken. One more arrives during the show, and
        // 43 - 40 leaves the 3 that is expected at the end.
        BoardDemonstration.Push(
            model,
            "Achievement:Generate",
            new AchievementGenerateData(
                new()
                {
                    AchievementDefinitionId = new(1),
                    Level = 2,
                    ProgressAmount = 42,
                }
            )
        );
        int stones = model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM);
        var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        game.Run.Run(1);
        game.Run.Tap(((RectTransform)board.Object.GetBelow<VideoButtonBehaviour>()!.Transform).Center);
        game.Run.Run(1);
        Assert.True(game.Has<ShadowPlayPopupBehaviour>());
        // Comes while the show covers the board, so the slip whose button was tapped is no longer
        // up to date when the reward is due.
        BoardDemonstration.Push(
            model,
            "Achievement:IncreaseProgress",
            new AchievementIncreaseProgressData(new() { AchievementDefinitionId = new(1), IncreasedProgressAmount = 1 })
        );
        // The reward must not depend on the board being there when the show ends.
        if (isClosed)
            board.OnClosePopup();
        game.Run.Run(14);
        var honour = model.AchievementsModelReadOnly.GetAchievement(new(1))!;
        // One level up and not two. The 3 gems of the level are doubled to 6, while FAME stays at
        // its single 5.
        Assert.Equal(
            (3, 3, stones + 2 * 3, 5),
            (
                honour.Level,
                honour.ProgressAmount,
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.GEM),
                model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.FAME)
            )
        );
        // Nothing may be left in flight, or the counter would go on holding back gems that the
        // model already has.
        Assert.Equal(0, game.Presentation.LootFloatManager.OnTheWay((int)MaterialIdEnum.GEM));
    }

    /// <summary>What was done beyond a level counts for the next one.</summary>
    [Fact]
    public void AnHonourGoesOnFromWhereItWas()
    {
        using var game = new Playing();
        game.Enter();
        // At level 0 with 13: the first level takes 10 of them, and 3 are left towards the 25 of
        // the next.
        BoardDemonstration.Push(
            game.Presentation.GameModelContext,
            "Achievement:Generate",
            new AchievementGenerateData(new() { AchievementDefinitionId = new(1), ProgressAmount = 13 })
        );
        game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
        game.Run.Run(1);
        game.Run.Tap("Take it");
        game.Run.Run(3);
        game.Run.Shown("3/25");
    }

    /// <summary>
    /// Short names that keep the rows below readable. Default is the zero value of the enum, for a
    /// board that is opened without a wish.
    /// </summary>
    private const AchievementsPopupBehavior.AchievementsPopupTabEnum Default = default,
        Honours = AchievementsPopupBehavior.AchievementsPopupTabEnum.ACHIEVEMENT,
        Calendar = AchievementsPopupBehavior.AchievementsPopupTabEnum.DAILY_REWARDS,
        Tasks = AchievementsPopupBehavior.AchievementsPopupTabEnum.DAILY_TASKS;

    /// <summary>The board opens where something waits, and never at a side that is not there yet.</summary>
    [Fact]
    public void TheBoardOpensWhereSomethingWaits()
    {
        using var game = new Playing();
        game.Enter();
        var model = game.Presentation.GameModelContext;
        // The rows share one game, and what one pushes stays for the next. Those with null push
        // nothing and must come first, while there are neither tasks nor a card. Done is the
        // progress of task 1, where 6 is finished; Card says whether the card is already taken. A
        // wish wins if its side exists; otherwise finished tasks go before a waiting card, and
        // with nothing waiting the tasks are shown.
        var rows = new (AchievementsPopupBehavior.AchievementsPopupTabEnum Asked, int? Done, bool? Card, Type Opens)[]
        {
            (Default, null, null, typeof(AchievementsHolderBehaviour)),
            (Tasks, null, null, typeof(AchievementsHolderBehaviour)),
            (Calendar, null, null, typeof(AchievementsHolderBehaviour)),
            (Default, 6, false, typeof(DailyTasksHolderBehaviour)),
            (Default, 0, false, typeof(DailyRewardsHolderBehaviour)),
            (Default, 0, true, typeof(DailyTasksHolderBehaviour)),
            (Honours, 6, false, typeof(AchievementsHolderBehaviour)),
            (Calendar, 6, true, typeof(DailyRewardsHolderBehaviour)),
        };
        foreach (var (asked, done, isCardTaken, opens) in rows)
        {
            if (done is { } progress)
                BoardDemonstration.Push(
                    model,
                    "DailyTasks:Generate",
                    new DailyTasksGenerateData(
                        new()
                        {
                            ExpireAt = model.ServerTime.AddHours(1),
                            DailyTasks = [new() { DefinitionId = new(1), ProgressAmount = progress }],
                        }
                    )
                );
            if (isCardTaken is { } taken)
                BoardDemonstration.Push(
                    model,
                    "DailyReward:Generate",
                    new DailyRewardGenerateData(
                        new()
                        {
                            DefinitionId = new(1),
                            IsCollected = taken,
                            ExpireAt = model.ServerTime.AddHours(1),
                        }
                    )
                );
            var board = game.Presentation.PopupManager.Open<AchievementsPopupBehavior>();
            board.Init(asked);
            // Only holders that are active count, and the comparison with a list of one also fails
            // if two sides are shown at once. No time runs after Init, so the choice has to be
            // made within it.
            var shown = board.Object.AllBelow<IAchievementsHolder>().Where(static h => ((Engine.Component)h).Object.Active).ToArray();
            Assert.Equal([opens], shown.Select(static h => h.GetType()));
            // The next row needs a board that is opened anew, so this one gets time to go.
            board.OnClosePopup();
            game.Run.Run(.5);
        }
    }
}
