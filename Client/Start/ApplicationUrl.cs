namespace Quarrymoor.Client.Start;

/// <summary>Which addresses are the game's own. Only such a link may carry a token into the log-in.</summary>
public static class ApplicationUrl
{
    private static readonly string[] _hosts = ["quarrymoor.example", "links.quarrymoor.example", "open.quarrymoor.example"];
    private static readonly string[] _schemes = ["com.thornquill.ledgerwick", "thornkt7"];

    /// <summary>The host counts as a whole: one that only begins like ours is somebody else's.</summary>
    public static bool IsValid(string? urlString) =>
        Uri.TryCreate(urlString, UriKind.Absolute, out var url)
        && urlString.StartsWith(url.Scheme + "://", StringComparison.Ordinal)
        && (_schemes.Contains(url.Scheme) || url is { Scheme: "https", IsDefaultPort: true, UserInfo: "" } && _hosts.Contains(url.Host));
}
