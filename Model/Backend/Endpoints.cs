namespace Quarrymoor.Model.Backend;

/// <summary>The names under which the backend gives its addresses.</summary>
public static class ThornEndpoints
{
    public const string Login = "login",
        Payment = "payment",
        PaymentSubscription = "payment_subscription",
        CommandProcessing = "command_processing",
        CommandProcessingCollection = "command_processing_collection",
        AppLogs = "applogs",
        DwhEvents = "dwh_events",
        Definitions = "definitions",
        StartGame = "start_game",
        RestoreUrl = "login_restore_url",
        RestoreActionUrl = "restore_decision_url",
        CloudAuthToken = "cloud_auth_token",
        UpdateDeviceId = "update_device_id",
        Location = "location",
        SupportUrl = "support_url";

    /// <summary>What a backend may offer to other programs, too. This game asks for none of it.</summary>
    public const string Api = "api",
        Eula = "eula",
        Privacy = "privacy",
        Payments = "payments",
        PaymentNotification = "payment_notification",
        StoreNotificationToken = "store_notification_token",
        CloudDbUrl = "cloud_db";

    /// <summary>Stands with each file that is served.</summary>
    public const string ChecksumHeader = "X-Content-Sha1";
}

public sealed record EndpointData(string Name, string Url);

public sealed class EndpointsData
{
    public EndpointData[] Endpoints { get; set; } = [];

    /// <summary>Groups that are asked one after the other, each at once.</summary>
    public List<List<string>> InitialDataUrls { get; set; } = [];
}

public sealed class EndpointsResponseData : ResponseData
{
    public EndpointsData? Data { get; set; }
}

/// <summary>The game database that is current, and where the files lie.</summary>
/// <param name="Checksum">SHA-1 in lower-case digits</param>
public sealed record DefinitionsResponseData(string Version, string Checksum, string Url, string LocationsUrl);

public sealed class DefinitionsResponse : ResponseData
{
    public DefinitionsResponseData? Data { get; set; }
}
