using System.Collections.Concurrent;

namespace Quarrymoor.Model.Utilities;

/// <summary>Members of an enumeration out of texts, in any letter case; each text is read only once. For every thread.</summary>
public static class EnumCache<T>
    where T : struct, Enum
{
    /// <summary>Texts may come from players: more than these are read anew each time.</summary>
    private const int Most = 1000;

    /// <summary>None for a text that names no member.</summary>
    private static readonly ConcurrentDictionary<string, T?> Known = new(StringComparer.Ordinal);

    public static bool TryToEnum(string? value, out T parsedValue, T defaultValue = default)
    {
        T? found =
            string.IsNullOrEmpty(value) ? null
            : Known.TryGetValue(value, out var known) ? known
            : Read(value);
        parsedValue = found ?? defaultValue;
        return found != null;
    }

    public static T ToEnum(string? value, T defaultValue)
    {
        TryToEnum(value, out var parsed, defaultValue);
        return parsed;
    }

    public static T ToEnum(string? value) =>
        TryToEnum(value, out var parsed)
            ? parsed
            : throw new ArgumentException($"Error parsing value \"{value}\" into {typeof(T).FullName}");

    private static T? Read(string value)
    {
        T? found = Enum.TryParse<T>(value, ignoreCase: true, out var parsed) ? parsed : null;
        if (Known.Count < Most)
            Known[value] = found;
        return found;
    }
}
