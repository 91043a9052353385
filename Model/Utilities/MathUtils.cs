using System.Globalization;
using System.Numerics;

namespace Quarrymoor.Model.Utilities;

/// <summary>Turns between angles in degrees, and numbers out of texts that may be anything.</summary>
public static class MathUtils
{
    /// <summary>The shorter way round: from 350 to 10 through 360.</summary>
    public static float LerpAngleUnclamped(float a, float b, float t)
    {
        float way = b - a - 360 * MathF.Floor((b - a) / 360);
        return a + (way > 180 ? way - 360 : way) * t;
    }

    public static Vector3 LerpAngle(Vector3 a, Vector3 b, float t) =>
        new(LerpAngleUnclamped(a.X, b.X, t), LerpAngleUnclamped(a.Y, b.Y, t), LerpAngleUnclamped(a.Z, b.Z, t));

    /// <param name="increment">each angle grows on its way; otherwise it shrinks</param>
    public static Vector3 LerpAngle(Vector3 a, Vector3 b, float t, bool increment)
    {
        float Part(float from, float to) =>
            from
            + (
                (
                    increment && to < from ? to + 360
                    : !increment && to > from ? to - 360
                    : to
                ) - from
            ) * t;
        return new(Part(a.X, b.X), Part(a.Y, b.Y), Part(a.Z, b.Z));
    }

    public static float ParseStringToFloat(string? value) =>
        float.TryParse(value, NumberStyles.Any, CultureInfo.InvariantCulture, out float number) ? number : 0;

    public static int ParseStringToInt(string? value) =>
        int.TryParse(value, NumberStyles.Any, CultureInfo.InvariantCulture, out int number) ? number : 0;

    public static bool ParseStringToBool(string? value) => bool.TryParse(value, out bool truth) && truth;
}
