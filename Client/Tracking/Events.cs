/*
 * Declares what is reported about devices, loading times, play and advertising. Each event record
 * derives from DwhEventBase and carries a DwhEvent attribute. DwhEventTracking collects these
 * attributes by reflection and sends a record under the name given there, so renaming a class
 * changes nothing for the backend, but changing the string does. The members are the payload, and
 * renaming one renames what is sent. DwhEventBase.Write gives moments one textual form.
 */
using System.Globalization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Client.Tracking;

/// <summary>Names an event as the backend knows it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DwhEventAttribute(string eventName) : Attribute
{
    public string EventName { get; } = eventName;
}

/// <summary>Base of everything that is counted. The members travel under their names; what is unknown is left out.</summary>
public abstract record DwhEventBase
{
    /// <summary>
    /// The quotes make the separators literal whatever the culture, and seven digits of fraction
    /// keep each tick: half a second past 14:07:09 ends in "T14:07:09.5000000".
    /// </summary>
    private const string DateFormatString = "yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fffffff";

    /// <summary>As the clock shows it: no zone is reckoned in.</summary>
    public static string Write(DateTime time) => time.ToString(DateFormatString, CultureInfo.InvariantCulture);
}

// ---- the device

[DwhEvent("capabilities")]
public sealed record CapabilitiesEvent(
    string Os,
    string OsVersion,
    int ResolutionX,
    int ResolutionY,
    int? Dpi,
    string Language,
    string DeviceModel,
    int SystemMemorySize,
    int? GraphicsMemorySize
) : DwhEventBase;

[DwhEvent("device_ad_id_obtained")]
public sealed record AdvertisingIdEvent(string Platform, string Id, bool TrackingEnabled) : DwhEventBase;

// ---- how long things take

[DwhEvent("load_time")]
public sealed record LoadTimeEvent(string Action, string StepName, int StepOrder, bool IsFinal, float Time, string Timestamp)
    : DwhEventBase;

/// <summary>
/// TotalTime is in milliseconds, as the log line in Kt7DwhEventTracking shows, whereas Time in
/// LoadTimeEvent is in seconds.
/// </summary>
[DwhEvent("content_loading_time")]
public sealed record LocationLoadingTimeEvent(int MapId, string LocationId, int TotalTime) : DwhEventBase;

/// <summary>
/// Kt7DwhEventTracking sends "location" as the scene together with a LocationId, or "camp" or "map"
/// without one.
/// </summary>
[DwhEvent("fps")]
public sealed record FpsAverageEvent(string Scene, int Fps, string? LocationId = null) : DwhEventBase;

/// <summary>
/// The first three members are typed ids, not text, so their form in the payload depends on how
/// those types are serialised.
/// </summary>
[DwhEvent("reading_time")]
public sealed record ReadingTimeEvent(
    LocationId LocationId,
    ActorId NpcId,
    ActorStateId StateId,
    string TextId,
    string Loca,
    long EstimatedTime,
    long RealTime
) : DwhEventBase;

// ---- what players do

[DwhEvent("tutorial_sequence")]
public sealed record TutorialSequenceEvent(string Type, string Action, int Step, string TutorialVersion) : DwhEventBase;

[DwhEvent("tutorial_step")]
public sealed record TutorialStepEvent(long StepOrder, string StepName) : DwhEventBase;

[DwhEvent("map_rating")]
public sealed record MapRatingEvent(MapIslandId MapId, int Rating) : DwhEventBase;

[DwhEvent("out_of_energy")]
public sealed record OutOfEnergy(LocationId LocationId) : DwhEventBase;

[DwhEvent("video_ads")]
public sealed record VideoAdStateEvent(string Placement, string Action, int ErrorCode) : DwhEventBase;

[DwhEvent("notification_action")]
public sealed record NotificationActionEvent(string Action, string ActionTime, string MessageId, string Ref) : DwhEventBase
{
    /// <summary>
    /// Writes the time in the common format, so that callers can pass a DateTime. The constructor
    /// itself takes any text for ActionTime and does not check it.
    /// </summary>
    public static NotificationActionEvent Create(string action, DateTime actionTime, string messageId, string referenceId) =>
        new(action, Write(actionTime), messageId, referenceId);
}

/// <summary>How long the shop was open.</summary>
[DwhEvent("shop_visit")]
public sealed record ShopVisitEvent : DwhEventBase
{
    public sealed record TabTime(string Tab, double Time);

    /// <summary>
    /// The property is fixed after construction but the list can still grow. Finish adding before
    /// the record is sent: DwhService queues the object itself and may read it later.
    /// </summary>
    public List<TabTime> ViewedItems { get; init; } = [];

    /// <summary>
    /// Each call adds an entry and sums nothing: 1.5 s and then 2 s leave 1500 and 2000, both under
    /// the tab "debug".
    /// </summary>
    public void AddRecord(TimeSpan time) => ViewedItems.Add(new("debug", time.TotalMilliseconds));
}

// ---- what the backend would understand, too, and nothing in the game tells it yet

[DwhEvent("special_offer")]
public sealed record SpecialOfferEvent(int OfferId, string Action) : DwhEventBase;

/// <summary>
/// The moment is passed as text, as in LoadTimeEvent; DwhEventBase.Write gives the matching form.
/// </summary>
[DwhEvent("missing_game_services")]
public sealed record MissingGameServicesEvent(float Time, string Timestamp) : DwhEventBase;

[DwhEvent("open_job")]
public sealed record OpenJobEvent(int JobLocationId) : DwhEventBase;

[DwhEvent("initialize_minievent")]
public sealed record InitializeMinieventEvent(string EventId) : DwhEventBase;

[DwhEvent("attribution")]
public sealed record AttributionEvent(string AttributionId, string ConversionData) : DwhEventBase;

[DwhEvent("attribution_id_obtained")]
public sealed record AttributionIdObtainedEvent(string AttributionId) : DwhEventBase;

/// <summary>
/// Action is a plain string that nothing checks; the constants below are the values meant for it.
/// </summary>
[DwhEvent("tracking_authorization")]
public sealed record DwhAuthorizationEvent(string Action, string DeviceId) : DwhEventBase
{
    /// <summary>The first is spelt as the backend knows it.</summary>
    public const string ActionPresented = "preseneted",
        ActionDenied = "denied",
        ActionAuthorized = "authorized",
        ActionRestricted = "restricted";
}
