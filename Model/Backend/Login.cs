namespace Quarrymoor.Model.Backend;

/// <summary>What proves who somebody is.</summary>
public static class LoginType
{
    public const string Guest = "guest",
        RememberMeToken = "remember_me_token",
        PlatformIdToken = "platform_id_token",
        PlatformAuthCode = "platform_auth_code",
        IosIdentitySignature = "ios_signature",
        DeviceId = "device_id",
        DeviceIdWithMigration = "device_id_with_migration",
        Impersonate = "impersonate";

    /// <summary>Proofs that a backend may know from other programs: this one never sends them.</summary>
    public const string Email = "email",
        Registration = "registration",
        IosIdentity = "ios",
        Social = "social_1",
        ChinaGameAccount = "cn_game_account",
        ChinaRID = "cn_rid";
}

/// <summary>Accounts elsewhere that a player has linked.</summary>
public static class LoginTypeEnum
{
    public const string PlatformAccount = "platform_account",
        PlatformIdentity = "iOs",
        PlatformIdentityTeam = "ios_team",
        ChinaRealNameId = "cnRealNameId",
        ChinaGameAccount = "cnGameAccount";
}

/// <summary>Marks answers with tokens in them: not even a broken one is ever logged.</summary>
public interface ISecretResponse;

/// <param name="OwnerKey">only from a game that has started its backend itself</param>
public sealed record LoginRequestData(string LoginType, string Identity, string? OwnerKey = null);

/// <param name="AuthenticationToken">goes with every further request of this run</param>
/// <param name="RememberMeToken">logs the same player in next time</param>
public sealed record LoginResponseData(
    string PlayerId,
    string AuthenticationToken,
    string RememberMeToken,
    string DeviceId,
    string? SupportUrl,
    List<string> LoginTypes
);

public sealed class LoginResponse : ResponseData, ISecretResponse
{
    public LoginResponseData? Data { get; set; }
}

public sealed record UpdateDeviceIdRequestData(string RememberMeToken, string DeviceId);

public sealed record CloudAuthTokenResponseData(string Uid, string Token);

public sealed class CloudAuthTokenResponse : ResponseData, ISecretResponse
{
    public CloudAuthTokenResponseData? Data { get; set; }
}

// ---- taking over another account

public static class RestoreResult
{
    public const string AutoRestored = "auto_restored",
        Ok = "ok",
        Conflict = "conflict";
}

public static class RestoreAction
{
    public const string Restore = "restore",
        Replace = "replace";
}

public sealed record RestoreRequestData(string CurrentRememberMeToken, LoginRequestData RestoreWith);

/// <summary>One of the two players between whom somebody chooses.</summary>
public sealed record RestorePlayerData(string PlayerId, string RememberMeToken, RestoreGameData GameData);

public sealed record RestoreGameData(int Level, int Gems, int Fame);

public sealed record RestoreResponseData(
    string Result,
    string? RememberMeToken,
    RestorePlayerData? CurrentPlayer,
    RestorePlayerData? RestoredPlayer,
    List<string> LoginTypes
);

public sealed class RestoreResponse : ResponseData, ISecretResponse
{
    public RestoreResponseData? Data { get; set; }
}

public sealed record RestoreActionRequestData(string CurrentRememberMeToken, string RestoredRememberMeToken, string Action);

public sealed record RestoreActionResponseData(string RememberMeToken, List<string> LoginTypes);

public sealed class RestoreActionResponse : ResponseData, ISecretResponse
{
    public RestoreActionResponseData? Data { get; set; }
}
