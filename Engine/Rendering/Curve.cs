/*
 * Turns short lists of timed keys into a value for any moment: a number from Curve, a colour with
 * alpha from Gradient. Both are filled by a constructor, by conversion from one constant, or
 * through their lists, and then read with At, which changes nothing. At needs the keys in rising
 * time, since neither type sorts them.
 */
using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

public enum Beyond
{
    Hold,
    Loop,
    ThereAndBack,
}

/// <summary>A value over time. Plain data that JSON can hold.</summary>
public sealed class Curve
{
    /// <summary>
    /// In and Out are slopes, in value per unit of time, on arriving at the key and on leaving it.
    /// </summary>
    public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

    public List<Key> Keys { get; set; } = [];
    public Beyond Beyond { get; set; }

    public Curve() { }

    /// <summary>Straight from value to value.</summary>
    public Curve(params (float Time, float Value)[] points)
    {
        for (int i = 0; i < points.Length; i++)
        {
            // A missing neighbour gives slope 0; the least gap of 1e-6 keeps two points at one
            // time from dividing by zero.
            float Slope(int a, int b) =>
                a < 0 || b >= points.Length ? 0 : (points[b].Value - points[a].Value) / MathF.Max(points[b].Time - points[a].Time, 1e-6f);
            // Neighbours share one slope, which makes the cubic in At a straight line: (0, 0) and
            // (2, 4) both get 2, and time 1 gives 2.
            Keys.Add(new(points[i].Time, points[i].Value, Slope(i - 1, i), Slope(i, i + 1)));
        }
    }

    public static implicit operator Curve(float value) => new((0, value));

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        float first = Keys[0].Time,
            length = Keys[^1].Time - first;
        if (length > 0 && Beyond != Beyond.Hold && (time < first || time > first + length))
        {
            float turns = (time - first) / length,
                whole = MathF.Floor(turns);
            // With keys from 0 to 2, time 2.5 is 1.25 turns: Loop reads at 0.5, ThereAndBack at
            // 1.5. Odd turns before the first key leave a remainder of -1, hence the test against
            // 0.
            time = first + length * (Beyond == Beyond.ThereAndBack && (int)whole % 2 != 0 ? 1 - (turns - whole) : turns - whole);
        }
        if (time <= first)
            return Keys[0].Value;
        for (int i = 1; i < Keys.Count; i++)
        {
            var (a, b) = (Keys[i - 1], Keys[i]);
            if (time > b.Time)
                continue;
            // Time lies after a and not after b here, so span is above zero even where other keys
            // share a time.
            float span = b.Time - a.Time,
                t = (time - a.Time) / span,
                u = 1 - t;
            // Slopes are multiplied by span because t runs from 0 to 1, not in units of time.
            return a.Value * (1 + 2 * t) * u * u + a.Out * span * t * u * u + b.Value * t * t * (3 - 2 * t) - b.In * span * t * t * u;
        }
        return Keys[^1].Value;
    }
}

/// <summary>A colour from 0 to 1. Colour and transparency have keys of their own.</summary>
public sealed class Gradient
{
    public readonly record struct ColorKey(float Time, Vector3 Color);

    public readonly record struct AlphaKey(float Time, float Alpha);

    public List<ColorKey> Colors { get; set; } = [];
    public List<AlphaKey> Alphas { get; set; } = [];

    public Gradient() { }

    public Gradient(params (float Time, Vector4 Color)[] points)
    {
        foreach (var (time, color) in points)
        {
            Colors.Add(new(time, new(color.X, color.Y, color.Z)));
            Alphas.Add(new(time, color.W));
        }
    }

    public static implicit operator Gradient(Vector4 color) => new((0, color));

    public Vector4 At(float t)
    {
        var color = Vector3.One;
        float alpha = 1;
        for (int i = Colors.Count - 1; i >= 0; i--)
        {
            if (i > 0 && t < Colors[i].Time)
                continue;
            // Key i + 1 was passed over because t lies before it, so the divisor is above zero;
            // outside the keys the nearest one holds.
            color =
                i + 1 < Colors.Count && t > Colors[i].Time
                    ? Vector3.Lerp(Colors[i].Color, Colors[i + 1].Color, (t - Colors[i].Time) / (Colors[i + 1].Time - Colors[i].Time))
                    : Colors[i].Color;
            break;
        }
        for (int i = Alphas.Count - 1; i >= 0; i--)
        {
            if (i > 0 && t < Alphas[i].Time)
                continue;
            alpha =
                i + 1 < Alphas.Count && t > Alphas[i].Time
                    ? Alphas[i].Alpha
                        + (Alphas[i + 1].Alpha - Alphas[i].Alpha) * (t - Alphas[i].Time) / (Alphas[i + 1].Time - Alphas[i].Time)
                    : Alphas[i].Alpha;
            break;
        }
        return new(color, alpha);
    }
}
