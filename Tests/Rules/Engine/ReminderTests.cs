/*
 * Checks, with a clock set by hand, that reminders are shown once frames run after their time has
 * come, that they repeat, and that they can be cancelled.
 */
using Quarrymoor.Engine;
using Quarrymoor.Rules.Player;
using Xunit;

namespace Quarrymoor.Rules.Engine;

public sealed class ReminderTests
{
    [Fact]
    public void EachIsShownWhenItsTimeHasCome()
    {
        var time = new SetTime();
        using var run = new HeadlessHost(time);
        var reminders = run.Host.Get<Reminders>();
        var shown = new List<int>();
        reminders.Show = r => shown.Add(r.Id);
        var now = time.GetLocalNow().DateTime;
        reminders.Schedule(new(1, "once", "", now.AddMinutes(5)));
        reminders.Schedule(new(2, "again and again", "", now.AddMinutes(10), TimeSpan.FromMinutes(10)));
        // The clock stands at 4, 6, 11, 16 and 21 minutes: reminder 1 is due at 5, reminder 2 at
        // 10 and again at 20.
        foreach (int minutes in new[] { 4, 2, 5, 5, 5 })
        {
            time.Now = time.Now.AddMinutes(minutes);
            run.Run(.1);
        }
        Assert.Equal([1, 2, 2], shown);
        reminders.CancelAll();
        time.Now = time.Now.AddHours(1);
        run.Run(.1);
        Assert.Equal(3, shown.Count);
    }
}
