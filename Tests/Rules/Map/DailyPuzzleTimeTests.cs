/*
 * Sends the command for a longer daily puzzle twice and checks that the puzzle's end moves only
 * once.
 */
using Quarrymoor.Model.Daily;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Map;

public sealed class DailyPuzzleTimeTests
{
    [Fact]
    public void OneMoreHourIsGivenOnce()
    {
        using var game = new TestGame();
        var noon = new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        game.Model.DailyPuzzleChallengesModel.AddDailyPuzzleChallenge(new() { ChallengeDefinitionId = new(1), ExpireAt = noon });
        // Both runs must be accepted, yet the end is 13:00 afterwards, not 14:00.
        for (int i = 0; i < 2; i++)
            Assert.True(game.Run(new DailyPuzzleChallengeShiftExpirationInput(new(1))));
        Assert.Equal(noon.AddHours(1), game.Model.DailyPuzzleChallengesModelReadOnly.GetDpc(new(1))!.ExpireAt);
    }
}
