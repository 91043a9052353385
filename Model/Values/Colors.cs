using System.Drawing;
using System.Globalization;
using System.Numerics;

namespace Quarrymoor.Model.Values;

/// <summary>Colours as texts: "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name as in HTML.</summary>
public static class Colors
{
    /// <summary>Null when it is no colour.</summary>
    public static Vector4? Parse(string? text)
    {
        text = text?.Trim() ?? "";
        if (Color.FromName(text) is { IsKnownColor: true, IsSystemColor: false } named)
            return Of((uint)named.ToArgb() << 8 | named.A);
        if (
            !text.StartsWith('#')
            || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint hex)
        )
            return null;
        return text.Length switch
        {
            4 => Of(Twice(hex << 4 | 15)),
            5 => Of(Twice(hex)),
            7 => Of(hex << 8 | 255),
            9 => Of(hex),
            _ => null,
        };
    }

    /// <summary>For tables: "RRGGBB" or "RRGGBBAA", with a # or without. What is neither is magenta, so that it is seen.</summary>
    public static Vector4 HexToColor(string hex)
    {
        string digits = hex.Replace("#", "");
        return (hex.Length < 6 || digits.Length < 6 ? null : Parse('#' + (digits.Length == 8 ? digits : digits[..6]))) ?? new(1, 0, 1, 1);
    }

    private static uint Twice(uint rgba) => ((rgba >> 12) << 24 | (rgba >> 8 & 15) << 16 | (rgba >> 4 & 15) << 8 | rgba & 15) * 0x11;

    private static Vector4 Of(uint rgba) => new Vector4(rgba >> 24, rgba >> 16 & 255, rgba >> 8 & 255, rgba & 255) / 255;
}
