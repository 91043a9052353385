using System.Security.Cryptography;
using System.Text;
using Quarrymoor.Model.Backend;
using Quarrymoor.Server.Players;
using Quarrymoor.Server.Storage;

namespace Quarrymoor.Server.Accounts;

/// <summary>
/// Who is who. A device finds its player or makes a new one; a token finds the player that it was given to. Tokens are stored as
/// hashes only. One run of the game at a time: a new log-in ends the one before. The game that has started this backend itself brings a
/// key: it cannot lose its player, whatever has happened to its own files.
/// </summary>
internal sealed class Accounts(Store store, PlayerSessions sessions, BackendOptions options)
{
    private const string Access = "access",
        Replaced = "replaced",
        Remember = "remember";
    public const int LongestIdentity = 500;

    /// <param name="trouble">what the player should know, or null</param>
    public LoginResponseData Login(LoginRequestData request, string device, out BackendFailure? trouble)
    {
        if (string.IsNullOrEmpty(request.Identity) || request.Identity.Length > LongestIdentity)
            throw NotAccepted();
        string player = request.LoginType switch
        {
            LoginType.DeviceId => OfDevice(request.Identity)
                ?? Link(request.Identity, IsOwner(request) && LastPlayer is { } last ? last : CreatePlayer()),
            LoginType.RememberMeToken => Remembered(request.Identity),
            _ => throw NotAccepted(),
        };
        if (request.LoginType == LoginType.DeviceId)
            device = request.Identity;
        trouble = sessions.Begin(player);
        store.Run("INSERT OR REPLACE INTO played SELECT $0, ifnull(max(number), 0) + 1 FROM played", player);
        return new(
            player,
            GiveAccess(player),
            request.LoginType == LoginType.RememberMeToken ? request.Identity : GiveRememberMe(player, device),
            device,
            null,
            LoginTypes(player)
        );
    }

    /// <summary>The player that a request may speak for.</summary>
    public string Check(string player, string token)
    {
        string? kind = store.Text("SELECT kind FROM token WHERE hash = $0 AND player = $1", Hash(token), player);
        return kind switch
        {
            Access => player,
            Replaced => throw new Refusal(Refusal.SessionReplaced, "The game goes on elsewhere."),
            _ => throw NotAccepted(),
        };
    }

    public void UpdateDevice(UpdateDeviceIdRequestData request)
    {
        string player = Remembered(request.RememberMeToken);
        if (options.IsShared && store.Text("SELECT player FROM device WHERE id = $0", request.DeviceId) is { } owner && owner != player)
            throw NotProven();
        if (!string.IsNullOrEmpty(request.DeviceId) && request.DeviceId.Length <= LongestIdentity)
            Link(request.DeviceId, player);
    }

    public string Remembered(string? token) =>
        Known(store.Text("SELECT player FROM token WHERE hash = $0 AND kind = $1", Hash(token ?? ""), Remember)) ?? throw NotAccepted();

    public List<string> LoginTypes(string player) =>
        store.Text("SELECT type FROM account WHERE player = $0", player) is { } type ? [type] : [];

    private string? OfDevice(string device) => Known(store.Text("SELECT player FROM device WHERE id = $0", device));

    /// <summary>Nothing is left of somebody whose name has been damaged.</summary>
    private string? Known(string? player) => player != null && store.Games.Has(player) ? player : null;

    private bool IsOwner(LoginRequestData request) => options.OwnerKey.Length > 0 && request.OwnerKey == options.OwnerKey;

    /// <summary>Those from before anybody counted come last: whoever has seen the most places first.</summary>
    private string? LastPlayer =>
        store
            .Games.Players.OrderByDescending(p => store.Number("SELECT number FROM played WHERE player = $0", p) ?? 0)
            .ThenByDescending(p => store.Number("SELECT count(*) FROM location WHERE player = $0", p))
            .FirstOrDefault();

    private string CreatePlayer()
    {
        string player = Guid.NewGuid().ToString("N");
        store.Run("INSERT INTO player VALUES ($0, $1)", player, options.Clock.GetUtcNow().ToUnixTimeSeconds());
        return player;
    }

    private string Link(string device, string player)
    {
        store.Run("INSERT OR REPLACE INTO device VALUES ($0, $1)", device, player);
        return player;
    }

    private string GiveAccess(string player)
    {
        store.Run("DELETE FROM token WHERE player = $0 AND kind = $1", player, Replaced);
        store.Run("UPDATE token SET kind = $1 WHERE player = $0 AND kind = $2", player, Replaced, Access);
        return Give(player, Access, null);
    }

    /// <summary>One for each device.</summary>
    public string GiveRememberMe(string player, string device)
    {
        store.Run("DELETE FROM token WHERE player = $0 AND kind = $1 AND device = $2", player, Remember, device);
        return Give(player, Remember, device);
    }

    private string Give(string player, string kind, string? device)
    {
        string token = RandomNumberGenerator.GetHexString(64, lowercase: true);
        store.Run("INSERT INTO token VALUES ($0, $1, $2, $3)", Hash(token), player, kind, device);
        return token;
    }

    private static string Hash(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    /// <summary>Whoever only names something of somebody else could take it away.</summary>
    public static Refusal NotProven() => new(BackendErrorCode.NotProven, "Nothing proves that this is yours.");

    private static Refusal NotAccepted() => new(Refusal.NotLoggedIn, "Please log in again.");
}
