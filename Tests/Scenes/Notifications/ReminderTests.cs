using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Notifications;
using Quarrymoor.World.Popups;
using Xunit;

namespace Quarrymoor.Scenes.Notifications;

public sealed class ReminderTests
{
    /// <summary>By what the table says: lunch not before half an hour, the next day and then every third, the test not at all.</summary>
    [Fact]
    public void WhoTurnsAwayIsRemindedUntilTheyAreBack()
    {
        using var game = new Playing();
        game.Run.RunUntil(game.Has<IntroPopupBehaviour>, 60);
        game.Host.Get<Application>().Focus(false);
        Assert.Empty(game.Host.Get<Reminders>().Waiting); // who has not agreed to anything yet hears nothing
        game.Host.Get<Application>().Focus(true);
        game.Enter();
        game.Presentation.GameModelContext.MaterialsModel.RemoveMaterial((int)MaterialIdEnum.ENERGY, 16, MaterialsSourceTypeEnum.TILE);
        var (application, waiting) = (game.Host.Get<Application>(), game.Host.Get<Reminders>().Waiting);
        var now = game.Host.Clock.Wall.GetLocalNow().DateTime;
        application.Focus(false);
        application.Pause(true); // a window that is put away loses the focus, too
        Assert.Equal(
            [
                (PushNotificationsBehavior.NotificationId.FullEnergy, 30, 0),
                (PushNotificationsBehavior.NotificationId.Inactive24h, 1440, 4320),
            ],
            waiting.Select(r => (r.Id, (int)Math.Round((r.At - now).TotalMinutes), (int)(r.RepeatEvery?.TotalMinutes ?? 0)))
        );
        Assert.All(waiting, static r => Assert.DoesNotContain("PUSH_", r.Title + r.Text));
        application.Pause(false);
        Assert.Empty(waiting);
        application.End(); // closing it is turning away, too
        Assert.Equal(2, waiting.Count);
    }

    /// <summary>An hour before the puzzle ends, if there is still something in it.</summary>
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void ASolvedPuzzleRemindsNobody(bool isSolved, int reminders)
    {
        using var game = new Playing();
        game.Enter();
        game.Presentation.GameModelContext.DailyPuzzleChallengesModel.AddDailyPuzzleChallenge(
            new()
            {
                ChallengeDefinitionId = new(1),
                ExpireAt = game.Presentation.ServerTime.AddHours(3),
                Rewards = [new() { IsClaimed = true }, new() { IsClaimed = isSolved }],
            }
        );
        game.Host.Get<Application>().Focus(false);
        Assert.Equal(
            reminders,
            game.Host.Get<Reminders>()
                .Waiting.Count(static r => r.Id == PushNotificationsBehavior.NotificationId.DailyPuzzleChallengeTimesUp)
        );
    }
}
