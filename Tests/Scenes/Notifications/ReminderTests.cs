using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Notifications;
using Xunit;

namespace Quarrymoor.Scenes.Notifications;

public sealed class ReminderTests
{
    /// <summary>By what the table says: lunch not before half an hour, the next day and then every third, the test not at all.</summary>
    [Fact]
    public void WhoTurnsAwayIsRemindedUntilTheyAreBack()
    {
        using var game = new Playing();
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
    }
}
