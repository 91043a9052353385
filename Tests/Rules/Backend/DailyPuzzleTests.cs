/*
 * Follows the daily puzzles over midnight with a clock that the tests set by hand. Each test
 * starts a backend whose puzzle tables are rewritten to use known rooms, then moves time.Now. The
 * new day reaches the client by a fresh login, or by a forced heartbeat where the same client
 * stays on. Results are read from the client's models and from the backend's log, where a refused
 * command leaves a line.
 */
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Rules.Camp;
using Quarrymoor.Rules.Player;
using Xunit;
using static Quarrymoor.Model.GameModelContext;

namespace Quarrymoor.Rules.Backend;

public sealed class DailyPuzzleTests
{
    /// <summary>The only puzzle there is comes again each day, as it was at first, with its reward for that day.</summary>
    [Fact]
    public async Task EachDayThePuzzleIsNewAndPaysOnce()
    {
        var time = new SetTime();
        // Only puzzle 1 is left and its room is fixed, so the same puzzle in the same room has to
        // serve all three days.
        await using var backend = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(
            time,
            """
            UPDATE daily_puzzle_challenge_location SET location_id = 'puzzleroom'; DELETE FROM daily_puzzle_challenge WHERE id > 1;
            """
        );
        for (int day = 0; day < 3; day++)
        {
            // Nine in the morning of the following day, whatever the time was. The client is
            // created after that, and disposed at the end of each pass, so each day begins with a
            // login.
            time.Now = time.Now.Date.AddDays(1).AddHours(9);
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            // The client reads its definitions from the backend's own content file, so both sides
            // go by the same rooms and rewards.
            client.Model.LoadDefinitionDatabase("2", Path.Combine(backend.ContentFolder, "data.sqlite"));
            var puzzle = client.Model.DailyPuzzleChallengesModelReadOnly.GetDpc(new(1))!;
            // At nine o'clock the puzzle must run out at the coming midnight and stand at 0 of 1,
            // although it was solved the day before.
            Assert.Equal((time.Now.Date.AddDays(1), 0, 1), (puzzle.ExpireAt, puzzle.CurrentProgress, puzzle.TotalProgress));
            client.Run(new VisitLocationInput(new("puzzleroom")));
            var location = client.Arrive();
            var chest = new TileId("chest");
            int coins = client.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS);
            // The command is given to the location directly, without a walk; the position says
            // that the player stands on cell (2, 1), with the height taken from the grid.
            Assert.True(
                location.ProcessOpenPremiumChestCommand(
                    CommandProcessorType.Server,
                    new GridPosition(2, location.PathfindingModel.GetGridHeight(2, 1), 1),
                    chest,
                    new("player")
                )
            );
            Assert.True(location.ProcessClaimPremiumChestLootCommand(CommandProcessorType.Server, chest));
            // The second claim already fails on the client, and the log checked at the end must
            // hold no refusal either.
            Assert.False(location.ProcessClaimPremiumChestLootCommand(CommandProcessorType.Server, chest));
            Assert.True(client.Model.MaterialsModelReadOnly.GetMaterialAmount(MaterialIdEnum.COINS) > coins);
            // The model fetched before the chest was opened shows the progress, so it need not be
            // asked for again.
            Assert.Equal((1, 1), (puzzle.CurrentProgress, puzzle.GetRewardClaimProgress()));
            client.Run(new VisitLocationInput(new(Places.TestContent.Yard)));
            client.Settle();
            // The honour counts on over the days, 1, 2, 3, while the puzzle itself starts from 0
            // each time.
            Assert.Equal(day + 1, client.Model.AchievementsModelReadOnly.GetAchievement(new(9))!.ProgressAmount); // for solved puzzles
            CampBothSidesTests.Compare(backend, client, $"day {day}");
        }
        Assert.DoesNotContain(backend.Log.Lines, static l => l.Contains("refused") || l.Contains("failed"));
    }

    /// <summary>Today's is the first; the second comes tomorrow, when a show has left an hour more for the first.</summary>
    [Theory]
    [InlineData(-60, "puzzleroom", true), InlineData(-60, "stoneroom", false)]
    [InlineData(30, "puzzleroom", true), InlineData(90, "puzzleroom", false), InlineData(90, "stoneroom", true)]
    public async Task ThePuzzlesOfOtherDaysAreClosed(int minutesAfterMidnight, string puzzle, bool isOpen)
    {
        // Minutes are counted from the coming midnight: -60 is 23:00 today, 30 is 00:30 and 90 is
        // 01:30 tomorrow. With an hour added, the first puzzle is still open at 00:30 and closed
        // at 01:30, when the second is open.
        var time = new SetTime();
        await using var backend = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(
            time,
            """
            UPDATE daily_puzzle_challenge_location SET location_id = 'puzzleroom' WHERE daily_puzzle_challenge_id = 1;
            UPDATE daily_puzzle_challenge_location SET location_id = 'stoneroom' WHERE daily_puzzle_challenge_id = 2;
            """
        );
        using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
        // The hour is asked for while it is still today, and settled before the clock is moved.
        Assert.True(client.Run(new DailyPuzzleChallengeShiftExpirationInput(new(1))));
        client.Settle();
        time.Now = time.Now.Date.AddDays(1).AddMinutes(minutesAfterMidnight);
        // This client stays logged in over midnight, so a heartbeat takes the place of the login
        // by which the other tests begin a day.
        client.Backend.ForceHeartbeat();
        client.Settle();
        client.Run(new VisitLocationInput(new(puzzle)));
        client.Settle();
        // The visit's own result is not looked at; the backend's log decides, with exactly one
        // refusal for a closed puzzle and none for an open one.
        Assert.Equal(isOpen ? 0 : 1, backend.Log.Lines.Count(static l => l.EndsWith("was refused.")));
    }

    /// <summary>Somebody has looked into a chest and not taken anything; then it was midnight.</summary>
    [Fact]
    public async Task WhatWasLeftInAnOpenChestIsAGiftTheNextDay()
    {
        var time = new SetTime();
        await using var backend = await ThirtyDaysTests.StartForSomebodyWhoHasSeenEverything(
            time,
            """
            UPDATE daily_puzzle_challenge_location SET location_id = 'puzzleroom'; DELETE FROM daily_puzzle_challenge WHERE id > 1;
            """
        );
        RewardVO left;
        // The client must be gone before the day changes, so it has a block of its own; the
        // rewards are declared outside because they are compared later.
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            client.Model.LoadDefinitionDatabase("2", Path.Combine(backend.ContentFolder, "data.sqlite"));
            client.Run(new VisitLocationInput(new("puzzleroom")));
            var location = client.Arrive();
            Assert.True(
                location.ProcessOpenPremiumChestCommand(
                    CommandProcessorType.Server,
                    new GridPosition(2, location.PathfindingModel.GetGridHeight(2, 1), 1),
                    new("chest"),
                    new("player")
                )
            );
            // Read between opening and claiming, the only time when the chest is in this list;
            // exactly one is expected.
            left = Assert.Single(location.GetOpenedAndUnclaimedPremiumChests()).GetRewards();
            // Without this the client could be closed before the backend has heard of the open
            // chest.
            client.Settle();
        }
        for (int day = 0; day < 2; day++) // and only once
        {
            time.Now = time.Now.Date.AddDays(1).AddHours(9);
            using var client = new TestClient(backend.Server.ApiUrl, "device").Play();
            // Nobody takes the gift, so the second morning must find the same single one: Single
            // fails if it was lost and also if it was given again.
            Assert.Equal(left.All, Assert.Single(client.Model.GiftModelReadOnly.GetGifts()).Rewards.All);
        }
    }
}
