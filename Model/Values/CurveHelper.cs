/*
 * Eased progress is computed here by formulas without state. GetEasing picks the curve by its enum
 * member and hands the progress on; the single curves can also be called directly. The in-out
 * curves, except the plain EaseInOut, change their formula at .5, where both halves give .5.
 */
namespace Quarrymoor.Model.Values;

/// <summary>Stored as numbers; note that out stands before in.</summary>
public enum EaseTypeEnum
{
    /// <summary>
    /// The members count up from 0, so a new one belongs at the end; put in between, it would
    /// change what stored numbers mean.
    /// </summary>
    Linear,
    EaseOut,
    EaseIn,
    EaseInOut,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseInBack,
    EaseOutBack,
    EaseInOutBack,
    EaseInBounce,
    EaseOutBounce,
    EaseInOutBounce,
    EaseInElastic,
    EaseOutElastic,
    EaseInOutElastic,
}

/// <summary>Turns an even progress from 0 to 1 into an eased one. Not clamped; every curve gives 0 at 0 and 1 at 1.</summary>
public static class CurveHelper
{
    /// <summary>
    /// C1 sets how far the back curves swing past their ends, and C3 = C1 + 1 lets EaseInBack
    /// arrive at 1. C2 is the wider swing for EaseInOutBack; C4 and C5 turn the progress of the
    /// elastic curves into angles.
    /// </summary>
    private const float C1 = 1.70158f,
        C3 = C1 + 1,
        C2 = C1 * 1.525f,
        C4 = 2 * MathF.PI / 3,
        C5 = 2 * MathF.PI / 4.5f;

    /// <summary>
    /// Linear has no arm of its own: it and a number outside the enum return the progress
    /// unchanged.
    /// </summary>
    public static float GetEasing(EaseTypeEnum easyType, float value) =>
        easyType switch
        {
            EaseTypeEnum.EaseOut => EaseOut(value),
            EaseTypeEnum.EaseIn => EaseIn(value),
            EaseTypeEnum.EaseInOut => EaseInOut(value),
            EaseTypeEnum.EaseInCubic => EaseInCubic(value),
            EaseTypeEnum.EaseOutCubic => EaseOutCubic(value),
            EaseTypeEnum.EaseInOutCubic => EaseInOutCubic(value),
            EaseTypeEnum.EaseInExpo => EaseInExpo(value),
            EaseTypeEnum.EaseOutExpo => EaseOutExpo(value),
            EaseTypeEnum.EaseInOutExpo => EaseInOutExpo(value),
            EaseTypeEnum.EaseInBack => EaseInBack(value),
            EaseTypeEnum.EaseOutBack => EaseOutBack(value),
            EaseTypeEnum.EaseInOutBack => EaseInOutBack(value),
            EaseTypeEnum.EaseInBounce => EaseInBounce(value),
            EaseTypeEnum.EaseOutBounce => EaseOutBounce(value),
            EaseTypeEnum.EaseInOutBounce => EaseInOutBounce(value),
            EaseTypeEnum.EaseInElastic => EaseInElastic(value),
            EaseTypeEnum.EaseOutElastic => EaseOutElastic(value),
            EaseTypeEnum.EaseInOutElastic => EaseInOutElastic(value),
            _ => value,
        };

    public static float EaseIn(float v) => v * v;

    public static float EaseOut(float v) => 1 - (1 - v) * (1 - v);

    public static float EaseInOut(float v) => v * v * (3 - 2 * v);

    public static float EaseInCubic(float v) => v * v * v;

    public static float EaseOutCubic(float v) => 1 - Cube(1 - v);

    public static float EaseInOutCubic(float v) => v < .5f ? 4 * v * v * v : 1 - Cube(2 - 2 * v) / 2;

    /// <summary>
    /// The power alone would give 2^-10, about .001, at 0.
    /// </summary>
    public static float EaseInExpo(float v) => v == 0 ? 0 : MathF.Pow(2, 10 * v - 10);

    public static float EaseOutExpo(float v) => v == 1 ? 1 : 1 - MathF.Pow(2, -10 * v);

    public static float EaseInOutExpo(float v) =>
        v is 0 or 1 ? v
        : v < .5f ? MathF.Pow(2, 20 * v - 10) / 2
        : (2 - MathF.Pow(2, 10 - 20 * v)) / 2;

    /// <summary>
    /// Dips below 0 first: .5 gives .338 - .425, about -.088.
    /// </summary>
    public static float EaseInBack(float v) => C3 * v * v * v - C1 * v * v;

    public static float EaseOutBack(float v) => 1 + C3 * Cube(v - 1) + C1 * (v - 1) * (v - 1);

    public static float EaseInOutBack(float v)
    {
        // Runs from -1 in the middle to 0 at the end.
        float w = 2 * v - 2;
        return v < .5f ? 4 * v * v * (2 * (C2 + 1) * v - C2) / 2 : (w * w * ((C2 + 1) * w + C2) + 2) / 2;
    }

    public static float EaseInBounce(float v) => 1 - EaseOutBounce(1 - v);

    public static float EaseInOutBounce(float v) => v < .5f ? (1 - EaseOutBounce(1 - 2 * v)) / 2 : (1 + EaseOutBounce(2 * v - 1)) / 2;

    /// <summary>
    /// Four parabolas of the same steepness. As p is q squared, the first reaches 1 at 1/q; the
    /// others sink to .75, .9375 and .984375 and rise to 1 again. At .5 the second gives .0156 +
    /// .75, about .766.
    /// </summary>
    public static float EaseOutBounce(float v)
    {
        const float p = 7.5625f,
            q = 2.75f;
        if (v < 1 / q)
            return p * v * v;
        if (v < 2 / q)
            return p * (v - 1.5f / q) * (v - 1.5f / q) + .75f;
        if (v < 2.5 / q)
            return p * (v - 2.25f / q) * (v - 2.25f / q) + .9375f;
        return p * (v - 2.625f / q) * (v - 2.625f / q) + .984375f;
    }

    public static float EaseInElastic(float x) => x is 0 or 1 ? x : -MathF.Pow(2, 10 * x - 10) * MathF.Sin((10 * x - 10.75f) * C4);

    public static float EaseOutElastic(float x) => x is 0 or 1 ? x : MathF.Pow(2, -10 * x) * MathF.Sin((10 * x - .75f) * C4) + 1;

    public static float EaseInOutElastic(float x)
    {
        if (x is 0 or 1)
            return x;
        // At .5 the sine is -1, so both halves meet at .5.
        float s = MathF.Sin((20 * x - 11.125f) * C5);
        return x < .5f ? -MathF.Pow(2, 20 * x - 10) * s / 2 : MathF.Pow(2, 10 - 20 * x) * s / 2 + 1;
    }

    private static float Cube(float v) => v * v * v;
}
