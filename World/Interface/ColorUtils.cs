using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Interface;

/// <summary>Colours out of texts, into texts, and a little lighter or darker.</summary>
public static class ColorUtils
{
    public static readonly Vector4 Transparent = Vector4.Zero;

    /// <summary>What begins a coloured part of a text; its alpha does not count.</summary>
    public static string ToRichTextTag(this Vector4 color) => $"<color=#{Byte(color.X):X2}{Byte(color.Y):X2}{Byte(color.Z):X2}>";

    private static int Byte(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);

    /// <summary>Three, four, six or eight digits, with or without a #.</summary>
    public static Vector4 FromHexString(string? hexString, Vector4 defaultColor) =>
        string.IsNullOrEmpty(hexString)
            ? defaultColor
            : Colors.Parse(hexString.StartsWith('#') ? hexString : '#' + hexString) ?? defaultColor;

    public static Vector4 FromHexStringOrWhite(string? hexString) => FromHexString(hexString, Vector4.One);

    public static Vector4 FromColorAndAlpha(Vector4 color, float alpha) => color with { W = alpha };

    public static Vector4 Lighten(Vector4 color, float amount) => Vector4.Lerp(color, Vector4.One, Math.Clamp(amount, 0, 1));

    public static Vector4 Darken(Vector4 color, float amount) => Vector4.Lerp(color, Vector4.UnitW, Math.Clamp(amount, 0, 1));

    /// <summary>Hue, saturation and value, each from 0 to 1.</summary>
    public static Vector3 ToHSV(Vector4 color)
    {
        float most = MathF.Max(color.X, MathF.Max(color.Y, color.Z)),
            span = most - MathF.Min(color.X, MathF.Min(color.Y, color.Z));
        if (span <= 0)
            return new(0, 0, most);
        float hue =
            most == color.X ? (color.Y - color.Z) / span
            : most == color.Y ? 2 + (color.Z - color.X) / span
            : 4 + (color.X - color.Y) / span;
        return new((hue < 0 ? hue + 6 : hue) / 6, span / most, most);
    }
}
