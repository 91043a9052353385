/*
 * Schedules reminders when the player leaves the program and cancels them on return. OnStart
 * creates the service and subscribes to focus, pause and quit, which all end in Pause. Only a
 * change of state gets past it, to either Schedule or CancelAll. Schedule finds a time for each
 * reminder, and ScheduleNotification then applies what the definition of that id demands.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Notifications;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Notifications;

/// <summary>
/// Whoever turns to something else is reminded: when the lunch box is full, after a day, and before a puzzle of the day ends. All of it
/// is called off as soon as they are back.
/// </summary>
public sealed class PushNotificationsBehavior : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Each number is both the key of the definition and the id given to the service, so it must
    /// agree with the definitions.
    /// </summary>
    public static class NotificationId
    {
        public const int FullEnergy = 1,
            Inactive24h = 2,
            Test = 3,
            DailyPuzzleChallengeTimesUp = 4;
    }

    private const int SecondsOfADay = 86400,
        SecondsOfAnHour = 3600;

    private IPushNotificationsService _service = null!;
    private Application _application = null!;
    private bool _isPaused;

    /// <summary>
    /// Local time of the device, while challenges are measured in server time. Only a number of
    /// seconds passes from one to the other, never a point in time.
    /// </summary>
    private DateTime Now => Host.Clock.Wall.GetLocalNow().DateTime;

    protected override void OnStart()
    {
        _service = PushNotificationsServiceFactory.CreateInstance(Host);
        _service.Initialize(Context.MainContext.EventTracking, () => Context.ServerTime);
        // Removes what an earlier run left waiting, in line with _isPaused starting as false.
        CancelAll();
        _application = Host.Get<Application>();
        _application.FocusChanged += OnApplicationFocus;
        _application.PauseChanged += OnApplicationPause;
        _application.Quit += OnApplicationQuit;
    }

    protected override void OnDestroy()
    {
        // Without OnStart there is neither a service nor a subscription to undo, and CancelAll
        // would meet a null service.
        if (_application == null)
            return;
        _application.FocusChanged -= OnApplicationFocus;
        _application.PauseChanged -= OnApplicationPause;
        _application.Quit -= OnApplicationQuit;
        CancelAll();
    }

    private void OnApplicationFocus() => Pause(!_application.Focused);

    private void OnApplicationPause() => Pause(_application.Paused);

    /// <summary>What waits now the program leaves to the machine.</summary>
    private void OnApplicationQuit() => Pause(true);

    private void Pause(bool isPaused)
    {
        // Leaving can raise both a focus and a pause change. The first one schedules, and the
        // second finds the same state and does nothing.
        if (_isPaused == isPaused)
            return;
        _isPaused = isPaused;
        RefreshSchedule();
    }

    private void RefreshSchedule()
    {
        if (_isPaused)
            Schedule();
        else
            CancelAll();
    }

    private void CancelAll()
    {
        if (_service.Initialized)
            _service.CancelAllNotifications();
    }

    /// <summary>Whoever has not agreed to the terms is no player yet.</summary>
    private void Schedule()
    {
        // The order matters: the game model must be initialized before the player model is read
        // from it.
        if (
            !_service.Initialized
            || !Context.MainContext.GameModelInitalized
            || !Context.GameModelContext.PlayerModelReadOnly.IsLatestGdprAccepted
        )
            return;
        SetFullEnergyNotification();
        SetInactive24hNotification();
        SetTestNotification();
        SetDailyPuzzleChallengeTimesUpNotification();
    }

    private void SetFullEnergyNotification()
    {
        int seconds = Context.EnergyManager.GetFullEnergyRaiseEstimateSeconds();
        // At zero there is nothing left to wait for, so no reminder is set.
        if (seconds > 0)
            ScheduleNotification(NotificationId.FullEnergy, Now.AddSeconds(seconds));
    }

    private void SetInactive24hNotification() => ScheduleNotification(NotificationId.Inactive24h, Now.AddSeconds(SecondsOfADay));

    private void SetTestNotification() => ScheduleNotification(NotificationId.Test, Now.AddSeconds(60));

    /// <summary>An hour before it ends. Of several that still have something to do the last one in the list decides.</summary>
    private void SetDailyPuzzleChallengeTimesUpNotification()
    {
        // Both times are taken as UTC. The -1 stays if no challenge qualifies, and then nothing is
        // scheduled.
        long now = new DateTimeOffset(Context.ServerTime, TimeSpan.Zero).ToUnixTimeSeconds(),
            seconds = -1;
        // A challenge that ends in 7200 seconds gives 3600. One that ends in 3601 still counts
        // with 1, and one that ends in 3600 is passed over, since its hour has already begun.
        foreach (var challenge in Context.GameModelContext.DailyPuzzleChallengesModelReadOnly.GetAllDPCs())
            if (
                !challenge.IsSolved()
                && new DateTimeOffset(challenge.ExpireAt, TimeSpan.Zero).ToUnixTimeSeconds() - now - SecondsOfAnHour is >= 1 and var left
            )
                seconds = left;
        if (seconds > 0)
            ScheduleNotification(NotificationId.DailyPuzzleChallengeTimesUp, Now.AddSeconds(seconds));
    }

    private void ScheduleNotification(int id, DateTime scheduledTime)
    {
        if (!_service.Initialized)
            return;
        if (Context.GameModelContext.Definitions.GetPushNotificationDefinition(id) is not { } definition)
        {
            Log.Warning($"Missing notification definition! id={id}");
            return;
        }
        if (!definition.Enabled)
            return;
        // The definition sets a shortest wait in minutes, counted from now. If it is 30 and the
        // energy is full in 10 minutes, the reminder comes after 30.
        var earliest = Now.AddMinutes(definition.TimeFromPlayerLastAction);
        var trigger = scheduledTime < earliest ? earliest : scheduledTime;
        string title = LocalizationProvider.Translate(definition.Title),
            text = LocalizationProvider.Translate(definition.Text);
        // Zero means a single reminder. Any other interval is multiplied by 60 for the service, so
        // 5 becomes 300.
        if (definition.RepeatInterval == 0)
            _service.ScheduleNotification(trigger, title, text, id, definition.GetData(), definition.Profile);
        else
            _service.ScheduleNotificationRepeating(
                trigger,
                definition.RepeatInterval * 60,
                title,
                text,
                id,
                definition.GetData(),
                definition.Profile
            );
    }
}
