/*
 * Turns the platform's semicolon-separated answers into what the login code passes on, and
 * delivers them to whoever waits. PlatformIdentity splits the text and encodes it;
 * PlatformIdentityBehaviour offers the requests and receives the platform's answers in its On...
 * methods. Requests made through Authenticate and GenerateIdentity are refused within the call
 * itself. Callbacks registered through Await are held in two slots, one for authentication and one
 * for the identity, and each is emptied before its callback runs, so it hears one answer at most.
 */
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Client.Accounts;

/// <summary>Signed identities as some platforms give them: parts with semicolons between them, sent on as one text.</summary>
public static class PlatformIdentity
{
    public sealed record PlatformIdentityData(
        [property: JsonPropertyName("team_player_id")] string TeamPlayerId,
        [property: JsonPropertyName("url")] string Url,
        [property: JsonPropertyName("signature")] string Signature,
        [property: JsonPropertyName("salt")] string Salt,
        [property: JsonPropertyName("timestamp")] string Timestamp,
        [property: JsonPropertyName("player_id")] string PlayerId
    );

    public sealed record PlatformIdentityOldData(
        [property: JsonPropertyName("player_id")] string PlayerId,
        [property: JsonPropertyName("url")] string Url,
        [property: JsonPropertyName("signature")] string Signature,
        [property: JsonPropertyName("salt")] string Salt,
        [property: JsonPropertyName("timestamp")] string Timestamp
    );

    public sealed class IdentityError
    {
        /// <summary>
        /// Expects a whole number, then optionally a text: "-7;denied" gives code -7 and "denied",
        /// while "5" gives code 5 and an empty error. Text after a second semicolon is dropped. An
        /// empty or non-numeric first part throws a FormatException.
        /// </summary>
        public IdentityError(string data)
        {
            string[] parts = data.Split(';');
            if (!int.TryParse(parts[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int code))
                throw new FormatException("Can't create IdentityError!");
            (Code, Error) = (code, parts.ElementAtOrDefault(1) ?? "");
        }

        public int Code { get; }
        public string Error { get; }
    }

    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>No desktop has such identities.</summary>
    public static bool CheckLoginType(IReadOnlyCollection<string>? loginTypes) => false;

    /// <summary>
    /// Despite the name nothing is hashed: the result is the Base64 of a JSON object and can be
    /// decoded again. The parts are taken by position, team first and player last. Fewer than six
    /// throw a FormatException, further ones are ignored, and empty ones count as present.
    /// </summary>
    public static string GenerateHash(string data) =>
        data.Split(';') is [var team, var url, var signature, var salt, var time, var player, ..]
            ? Encode(new PlatformIdentityData(team, url, signature, salt, time, player))
            : throw Incomplete();

    /// <summary>
    /// Here the player stands first and there is no team, so five parts are enough. "p;u;s;x;t"
    /// gives player_id "p" and timestamp "t".
    /// </summary>
    public static string GenerateOldHash(string data) =>
        data.Split(';') is [var player, var url, var signature, var salt, var time, ..]
            ? Encode(new PlatformIdentityOldData(player, url, signature, salt, time))
            : throw Incomplete();

    private static FormatException Incomplete() => new("The identity lacks some of its parts.");

    private static string Encode<T>(T identity) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(JsonSerializer.Serialize(identity, Plain)));
}

/// <summary>Speaks with the part of the platform that knows its players. A desktop has none, so every request is refused at once.</summary>
public sealed class PlatformIdentityBehaviour : Component
{
    public delegate void Answer(bool success, string data, int errorCode);

    private const string NotSupported = "Not supported on this platform!";
    private const int NotSupportedCode = -1000;

    private Answer? _authCallback,
        _identityCallback;

    /// <summary>The one that was made last in this host; without any a new one.</summary>
    public static PlatformIdentityBehaviour Instance =>
        Host.Current.Get<Newest>().Behaviour is { } newest && newest.Alive()
            ? newest
            : Host.Current.Create(nameof(PlatformIdentity)).Add<PlatformIdentityBehaviour>();

    /// <summary>
    /// Replaces the one recorded before, so Instance returns the latest for as long as it is alive.
    /// </summary>
    protected override void OnCreate() => Host.Get<Newest>().Behaviour = this;

    /// <summary>
    /// Calls back before it returns, so a caller must have its own state ready beforehand.
    /// </summary>
    public void Authenticate(bool silent, Answer callback) => callback(false, NotSupported, NotSupportedCode);

    public void GenerateIdentity(Answer callback) => callback(false, NotSupported, NotSupportedCode);

    /// <summary>For platforms that answer later: who waits for what.</summary>
    internal void Await(Answer? authentication, Answer? identity) => (_authCallback, _identityCallback) = (authentication, identity);

    public void OnAuthenticateSuccess(string data)
    {
        Log.Debug("OnAuthenticateSuccess ");
        Take(ref _authCallback)?.Invoke(true, data, 0);
    }

    public void OnAuthenticateError(string data)
    {
        var error = new PlatformIdentity.IdentityError(data);
        Log.Debug($"OnAuthenticateError {error.Code} {error.Error}");
        Take(ref _authCallback)?.Invoke(false, error.Error, error.Code);
    }

    public void OnGenerateIdentitySuccess(string data) => Tell(PlatformIdentity.GenerateHash, data);

    public void OnGenerateOldIdentitySuccess(string data) => Tell(PlatformIdentity.GenerateOldHash, data);

    /// <summary>Whoever waits also hears of an identity that cannot be used.</summary>
    private void Tell(Func<string, string> encode, string data)
    {
        // With nobody waiting the data is not even parsed, so malformed data raises no error here.
        if (Take(ref _identityCallback) is not { } callback)
            return;
        string identity;
        try
        {
            identity = encode(data);
        }
        catch (FormatException e)
        {
            // The code is 0 here as on success; only the flag tells the two apart.
            callback(false, e.Message, 0);
            return;
        }
        // Stays outside the try: a FormatException thrown by the callback itself would otherwise
        // be taken for bad data, and the callback would be called a second time.
        callback(true, identity, 0);
    }

    public void OnGenerateIdentityError(string data)
    {
        var error = new PlatformIdentity.IdentityError(data);
        Log.Debug($"OnGenerateIdentityError {error.Code} {error.Error}");
        Take(ref _identityCallback)?.Invoke(false, error.Error, error.Code);
    }

    /// <summary>
    /// Empties the slot before the caller invokes the callback. A callback that registers a new one
    /// through Await therefore keeps it, and a repeated answer finds nobody.
    /// </summary>
    private static Answer? Take(ref Answer? callback)
    {
        var taken = callback;
        callback = null;
        return taken;
    }

    private sealed class Newest : IHostPart
    {
        public PlatformIdentityBehaviour? Behaviour { get; set; }

        public void Attach(Host host) { }
    }
}
