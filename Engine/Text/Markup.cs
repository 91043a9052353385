/*
 * Turns a tagged string into a flat list of letters that carry their own colour, size and
 * boldness. Read walks the text once and offers what stands between angle brackets to Tag, which
 * changes the open colours, sizes and bold count or refuses. What is refused stays in the text
 * letter by letter. Tint turns hex numbers into the colour vectors used here.
 */
using System.Globalization;
using System.Numerics;

namespace Quarrymoor.Engine.Text;

/// <summary>A letter with the look that its tags gave it. Size 0 is the size of the text.</summary>
internal readonly record struct Marked(char Letter, Vector4? Color, float Size, bool Bold);

/// <summary>
/// Reads the tags of a text: <c>&lt;color=#RRGGBB&gt;</c> or a name, <c>&lt;size=40&gt;</c>, <c>&lt;b&gt;</c> and their ends, also
/// with blanks in them. An unknown tag is shown as text.
/// </summary>
internal static class Markup
{
    private static readonly Dictionary<string, uint> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = 0xFFFFFF,
        ["black"] = 0,
        ["red"] = 0xC8432B,
        ["green"] = 0x5E8C2E,
        ["blue"] = 0x3E7FAE,
        ["yellow"] = 0xFFC93F,
        ["orange"] = 0xE88A4C,
        ["purple"] = 0x6B4675,
        ["grey"] = 0x808080,
        ["gray"] = 0x808080,
    };

    /// <summary>
    /// Colours, sizes and boldness are tracked apart, so tags may overlap, and closing one brings
    /// back the value outside it. The caller's list is emptied first and can be used again.
    /// </summary>
    public static void Read(string text, bool tags, List<Marked> into)
    {
        into.Clear();
        var colors = new Stack<Vector4?>();
        var sizes = new Stack<float>();
        int bold = 0;
        for (int i = 0; i < text.Length; i++)
        {
            // In "a < b <b>c" the first bracket reaches to the only '>', and "b <b" is no tag. So
            // just that '<' is kept as a letter, and the real tag is still found later.
            int end = tags && text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end > 0 && Tag(text.AsSpan(i + 1, end - i - 1), colors, sizes, ref bold))
            {
                i = end;
                continue;
            }
            if (text[i] == '\r')
                continue;
            into.Add(new(text[i], colors.Count > 0 ? colors.Peek() : null, sizes.Count > 0 ? sizes.Peek() : 0, bold > 0));
        }
    }

    private static bool Tag(ReadOnlySpan<char> tag, Stack<Vector4?> colors, Stack<float> sizes, ref int bold)
    {
        tag = tag.Trim();
        int equals = tag.IndexOf('=');
        var name = (equals < 0 ? tag : tag[..equals]).Trim();
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim().Trim('"');
        // Tag names must be in lower case, while colour names may be in any. An end without a
        // beginning is swallowed and changes nothing.
        switch (name)
        {
            case "b":
                bold++;
                return equals < 0;
            case "/b":
                bold = Math.Max(0, bold - 1);
                return true;
            case "/color":
                colors.TryPop(out _);
                return true;
            case "/size":
                sizes.TryPop(out _);
                return true;
            // Sizes of 0 or less are refused, since 0 in Marked means the size of the text.
            case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out float size) && size > 0:
                sizes.Push(size);
                return true;
            case "color" when Color(value) is { } color:
                colors.Push(color);
                return true;
            default:
                return false;
        }
    }

    private static Vector4? Color(ReadOnlySpan<char> value)
    {
        if (Names.TryGetValue(value.ToString(), out uint rgb))
            return Tint.Of(rgb);
        if (
            value.Length is not (7 or 9)
            || value[0] != '#'
            || !uint.TryParse(value[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint hex)
        )
            return null;
        // Nine characters carry alpha in the last byte: #FF000080 is red with 128 / 255, about
        // half.
        return value.Length == 7 ? Tint.Of(hex) : Tint.Of(hex >> 8) with { W = (hex & 255) / 255f };
    }
}

/// <summary>Colours from their hex numbers, as designs name them.</summary>
public static class Tint
{
    /// <summary>
    /// Bits above the lower 24 are ignored.
    /// </summary>
    public static Vector4 Of(uint rgb, float alpha = 1) =>
        new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, alpha);
}
