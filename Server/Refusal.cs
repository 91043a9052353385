namespace Quarrymoor.Server;

/// <summary>An answer that says no, with the code by which the game knows why.</summary>
internal sealed class Refusal(long code, string message) : Exception(message)
{
    public const long NotLoggedIn = 2,
        SessionReplaced = 10;

    public long Code { get; } = code;
}
