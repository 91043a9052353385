namespace Quarrymoor.Model.Backend;

/// <summary>What every answer of the backend begins with.</summary>
public class ResponseData
{
    public bool Success { get; set; }
    public DateTime Time { get; set; }
    public ErrorData Error { get; set; }
    public string? RequestId { get; set; }
}

/// <summary>Codes of the backend's errors. The game has words of its own for each, in the player's language.</summary>
public static class BackendErrorCode
{
    /// <summary>Whatever was asked for does not exist.</summary>
    public const long Unknown = 102;
    public const long Internal = 100,
        Unreadable = 101,
        NotProven = 103;

    /// <summary>They have to do with the machine on which the backend runs.</summary>
    public const long DiskFull = 110,
        FolderClosed = 111,
        SavesRestored = 112,
        SavesLost = 113,
        SavesOlder = 114,
        AlreadyOpen = 115;
}

/// <param name="Message">for the player</param>
/// <param name="ErrorMessage">for the log</param>
public readonly record struct ErrorData(string? Message, string? ErrorMessage, long Code, string? Trace, int StatusCode)
{
    public override string ToString() => $"Message: {Message}, ErrorMessage: {ErrorMessage}, Code: {Code}, Trace: {Trace}";
}
