using System.Numerics;
using Quarrymoor.Model.Utilities;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Definitions;

/// <summary>Readers for texts in columns. Texts that cannot be read raise, and raise again at the next read.</summary>
public static class DefinitionUtils
{
    /// <summary>"1;2;3"; nothing gives an empty array.</summary>
    public static int[] ParseInts(string? source, char separator = ';')
    {
        if (string.IsNullOrEmpty(source))
            return [];
        string[] parts = source.Split(separator);
        int[] numbers = new int[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!FormatExtensions.TryParseInt(parts[i], out numbers[i]))
                throw new FormatException(
                    $"Parsing IDs failed. Source: [{source}]. Trying to parse {i}. element [{parts[i]}] failed. Length: {parts.Length}"
                );
        return numbers;
    }

    public static List<int>? ParseIntsFromJsonArray(string? json) => json == null ? null : Json.Read<List<int>>(json);

    public static List<float>? ParseFloatsFromJsonArray(string? json) => json == null ? null : Json.Read<List<float>>(json);

    /// <summary>Always in one fixed order: saved states hold places in such lists.</summary>
    public static List<string>? ParseStringsFromJsonArray(string? json)
    {
        var list = json == null ? null : Json.Read<List<string>>(json);
        list?.Sort(StringComparer.Ordinal);
        return list;
    }

    public static List<T>? ParseStringIdsFromJsonArray<T>(string? json)
        where T : StronglyTypedId<string, T> => ParseStringsFromJsonArray(json)?.ConvertAll(StronglyTypedId<string, T>.Of);

    public static List<T>? ParseIntIdsFromJsonArray<T>(string? json)
        where T : StronglyTypedId<int, T> => ParseIntsFromJsonArray(json)?.ConvertAll(StronglyTypedId<int, T>.Of);

    public static List<T> ParseJsonArray<T>(string json) => Json.Read<List<T>>(json) ?? [];

    /// <summary>By the exact name; anything else raises.</summary>
    public static T ParseEnum<T>(string? text, bool ignoreCase = false)
        where T : struct, Enum =>
        Enum.GetNames<T>().Contains(text, ignoreCase ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal)
            ? Enum.Parse<T>(text!, ignoreCase)
            : throw new ArgumentException($"Requested value '{text}' was not found.");

    /// <summary>By name in any letter case; anything else gives the default.</summary>
    public static T ParseEnum<T>(string? text, T otherwise)
        where T : struct, Enum => EnumCache<T>.ToEnum(text, otherwise);

    /// <summary>Hex text as a colour: none is red and a broken one magenta, so that both are seen.</summary>
    public static Vector4 ParseColor(string? hex) => hex == null ? new(1, 0, 0, 1) : Colors.HexToColor(hex);
}
