using Quarrymoor.World;

namespace Quarrymoor.Game;

/// <summary>What was written behind the program's name. Both play with a new player of their own: the saved game stays as it is.</summary>
/// <param name="Tour">where a game that plays by itself leaves its pictures; null: somebody plays</param>
/// <param name="At">the place to begin at; null: where the player was</param>
/// <param name="IsSandbox">no game at all, but a level to try the light in</param>
/// <param name="IsBatch">no window: the game only logs in and says whether it could; whatever else was asked for needs one</param>
public sealed record Launch(string? Tour, string? At, bool IsSandbox = false, bool IsBatch = false)
{
    public bool IsWithNewPlayer => Tour != null || At != null;

    public static Launch Of(IReadOnlyList<string> arguments)
    {
        string? After(string option) => AppUtils.GetCommandLineArg(arguments, option);
        if (After("--batch") != null)
            return new(null, null, IsBatch: true);
        return new(After("--tour") is "" ? "artifacts/tour" : After("--tour"), After("--at"), After("--sandbox") != null);
    }

    /// <returns>what is wrong with it, for a person, or null</returns>
    public string? Complaint(string contentFolder)
    {
        if (!File.Exists(Path.Combine(contentFolder, "data.sqlite")))
            return "There is no content yet. Please run ./go play once: it builds the pictures, sounds and places of the game.";
        const string Prefix = "location-";
        var known = Directory
            .GetFiles(contentFolder, Prefix + "*.sqlite")
            .Select(f => Path.GetFileNameWithoutExtension(f)[Prefix.Length..])
            .Order(StringComparer.Ordinal)
            .ToList();
        return At == null || known.Contains(At) ? null : $"There is no place called \"{At}\". There are: {string.Join(", ", known)}.";
    }
}
