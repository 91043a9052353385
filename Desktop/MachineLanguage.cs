using System.Runtime.InteropServices;

namespace Quarrymoor.Desktop;

/// <summary>What the machine speaks. The framework does not know it here, since it formats everything alike everywhere.</summary>
public static class MachineLanguage
{
    private const int LongestName = 85;

    /// <returns>two small letters, such as "de"; "en" when nobody says</returns>
    public static string Read() => Of(OperatingSystem.IsWindows() ? NameOnWindows() : NameInEnvironment());

    /// <param name="name">"de_DE.UTF-8", "de-DE", "C.UTF-8"</param>
    public static string Of(string? name) =>
        name is { Length: >= 2 }
        && char.IsAsciiLetter(name[0])
        && char.IsAsciiLetter(name[1])
        && (name.Length == 2 || name[2] is '_' or '-' or '.')
            ? name[..2].ToLowerInvariant()
            : "en";

    private static string? NameInEnvironment() =>
        new[] { "LC_ALL", "LC_MESSAGES", "LANG" }
            .Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(static v => !string.IsNullOrEmpty(v));

    private static string NameOnWindows()
    {
        var name = new char[LongestName];
        int length = GetUserDefaultLocaleName(name, name.Length);
        return new string(name, 0, Math.Max(0, length - 1));
    }

    [DllImport("kernel32", CharSet = CharSet.Unicode)]
    private static extern int GetUserDefaultLocaleName([Out] char[] name, int length);
}
