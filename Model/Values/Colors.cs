using System.Globalization;
using System.Numerics;

namespace Quarrymoor.Model.Values;

/// <summary>Colours as texts: "#RGB", "#RRGGBB", "#RRGGBBAA" or one of the common names.</summary>
public static class Colors
{
    private static readonly Dictionary<string, uint> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = 0xFFFFFF, ["black"] = 0x000000, ["red"] = 0xFF0000, ["green"] = 0x008000, ["lime"] = 0x00FF00, ["blue"] = 0x0000FF, ["yellow"] = 0xFFFF00,
        ["orange"] = 0xFFA500, ["purple"] = 0x800080, ["cyan"] = 0x00FFFF, ["aqua"] = 0x00FFFF, ["magenta"] = 0xFF00FF, ["grey"] = 0x808080, ["gray"] = 0x808080,
        ["silver"] = 0xC0C0C0, ["brown"] = 0xA52A2A, ["navy"] = 0x000080, ["teal"] = 0x008080, ["olive"] = 0x808000, ["maroon"] = 0x800000,
    };

    /// <summary>None when it is no colour.</summary>
    public static Vector4? Parse(string? text)
    {
        text = text?.Trim() ?? "";
        if (Names.TryGetValue(text, out uint rgb)) return Of(rgb << 8 | 255);
        if (!text.StartsWith('#') || !uint.TryParse(text.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint hex)) return null;
        return text.Length switch
        {
            4 => Of((hex >> 8) * 0x11000000 | (hex >> 4 & 15) * 0x110000 | (hex & 15) * 0x1100 | 255),
            7 => Of(hex << 8 | 255),
            9 => Of(hex),
            _ => null,
        };
    }

    private static Vector4 Of(uint rgba) => new Vector4(rgba >> 24, rgba >> 16 & 255, rgba >> 8 & 255, rgba & 255) / 255;
}
