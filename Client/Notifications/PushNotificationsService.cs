/*
 * Schedules reminders on the device and reports clicks on them to the event tracking. The factory
 * takes Reminders from the host and wraps it in LocalNotificationsService, whose two scheduling
 * methods hand over a reminder with a click handler that leads to OnClicked. Initialize has to
 * come before a click that carries a "ref", because that path reads the tracking and the clock
 * stored there. PushNotificationsServiceEmpty accepts the same calls and does nothing.
 */
using Quarrymoor.Client.Tracking;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Notifications;

/// <summary>What reminds the player of the game while they do something else. Times are those of the device.</summary>
public interface IPushNotificationsService
{
    bool Initialized { get; }

    /// <param name="serverTime">tells the time of a click</param>
    void Initialize(DwhEventTracking eventTracking, Func<DateTime> serverTime);
    void CancelAllNotifications();
    void ScheduleNotification(
        DateTime triggerDateTime,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    );
    void ScheduleNotificationRepeating(
        DateTime firstTriggerDateTime,
        int intervalSeconds,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    );
}

/// <summary>Through the notices of the desktop. Where it has none, nothing is shown.</summary>
public sealed class LocalNotificationsService(Reminders reminders) : IPushNotificationsService
{
    /// <summary>
    /// Doubles as the mark for Initialized: null until Initialize has stored a tracking object.
    /// Scheduling does not look at it.
    /// </summary>
    private DwhEventTracking? _eventTracking;
    private Func<DateTime> _serverTime = null!;

    public bool Initialized => _eventTracking != null;

    public void Initialize(DwhEventTracking eventTracking, Func<DateTime> serverTime) =>
        (_eventTracking, _serverTime) = (eventTracking, serverTime);

    public void CancelAllNotifications() => reminders.CancelAll();

    /// <summary>
    /// The click handler holds on to userData and reads it at the click, so a change made to the
    /// dictionary in between would be seen.
    /// </summary>
    public void ScheduleNotification(
        DateTime triggerDateTime,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    ) => reminders.Schedule(new(id, title, text, triggerDateTime, Clicked: () => OnClicked(id, title, userData)));

    /// <summary>
    /// Differs from the single reminder by the time span: an intervalSeconds of 3600 is passed on
    /// as one hour.
    /// </summary>
    public void ScheduleNotificationRepeating(
        DateTime firstTriggerDateTime,
        int intervalSeconds,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    ) =>
        reminders.Schedule(
            new(id, title, text, firstTriggerDateTime, TimeSpan.FromSeconds(intervalSeconds), () => OnClicked(id, title, userData))
        );

    private void OnClicked(int id, string title, IReadOnlyDictionary<string, string> userData)
    {
        // Without a "ref" there is nothing to tie the click to, so it ends here with neither log
        // nor event.
        if (!userData.TryGetValue("ref", out string? reference))
            return;
        Log.Debug($"Notification clicked! id={id} title={title} ref={reference}");
        // The clock is asked now, at the click, and not when the reminder was planned.
        _eventTracking!.Send(NotificationActionEvent.Create("create", _serverTime(), $"{id}", reference));
    }
}

/// <summary>For machines that can remind nobody.</summary>
public sealed class PushNotificationsServiceEmpty : IPushNotificationsService
{
    /// <summary>
    /// Stays false even after Initialize, so a caller can tell that no reminder will come.
    /// </summary>
    public bool Initialized => false;

    public void Initialize(DwhEventTracking eventTracking, Func<DateTime> serverTime) { }

    public void CancelAllNotifications() { }

    public void ScheduleNotification(
        DateTime triggerDateTime,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    ) { }

    public void ScheduleNotificationRepeating(
        DateTime firstTriggerDateTime,
        int intervalSeconds,
        string title,
        string text,
        int id,
        IReadOnlyDictionary<string, string> userData,
        string notificationProfile
    ) { }
}

public static class PushNotificationsServiceFactory
{
    public static IPushNotificationsService CreateInstance(Host host) => new LocalNotificationsService(host.Get<Reminders>());
}
