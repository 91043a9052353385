using System.Numerics;

namespace Quarrymoor.Content.Terrain;

/// <summary>Surfaces reckoned instead of painted. Each continues at its own other side, so that a floor can be covered with it.</summary>
internal static class Patterns
{
    /// <param name="text">a kind, how often it repeats, and from where to where it rises: "patches 4 0.4 0.7"</param>
    /// <returns>a value from 0 to 1 for each point, both from 0 to 1</returns>
    public static Func<float, float, float> Read(string text)
    {
        if (text.Length == 0)
            return static (_, _) => 1; // nobody has said yet how it looks
        string[] words = text.Split(' ');
        float Number(int i, float otherwise) =>
            words.Length > i ? float.Parse(words[i], System.Globalization.CultureInfo.InvariantCulture) : otherwise;
        int often = (int)Number(1, 4);
        float low = Number(2, 0),
            high = Number(3, 1);
        Func<float, float, float> raw = words[0] switch
        {
            "patches" => (x, y) => .55f * Noise(x, y, often) + .3f * Noise(x, y, often * 2) + .15f * Noise(x, y, often * 4),
            "grain" => (x, y) => .5f * Noise(x, y, often) + .5f * Noise(x, y, often * 2),
            "cracks" => (x, y) => Border(x, y, often),
            _ => throw new FormatException($"There is no surface \"{words[0]}\": patches, grain and cracks are known."),
        };
        return (x, y) => Smooth((raw(x, y) - low) / (high - low));
    }

    private static float Smooth(float t) => (t = Math.Clamp(t, 0, 1)) * t * (3 - 2 * t);

    private static float Chance(int x, int y, int often, int kind)
    {
        uint h = (uint)(
            ((x % often + often) % often * 73856093) ^ ((y % often + often) % often * 19349663) ^ (kind * 83492791) ^ (often * 1640531527)
        );
        h = (h ^ (h >> 15)) * 2246822519u;
        h = (h ^ (h >> 13)) * 3266489917u;
        return ((h ^ (h >> 16)) & 0xFFFFFF) / (float)0x1000000;
    }

    private static float Noise(float x, float y, int often)
    {
        (x, y) = (x * often, y * often);
        int i = (int)MathF.Floor(x),
            j = (int)MathF.Floor(y);
        float u = Smooth(x - i),
            v = Smooth(y - j);
        return float.Lerp(
            float.Lerp(Chance(i, j, often, 0), Chance(i + 1, j, often, 0), u),
            float.Lerp(Chance(i, j + 1, often, 0), Chance(i + 1, j + 1, often, 0), u),
            v
        );
    }

    /// <summary>How far it is to the border between two clods, in parts of a clod.</summary>
    private static float Border(float x, float y, int often)
    {
        var p = new Vector2(x + .012f * Noise(x, y, often * 3), y + .012f * Noise(y, x, often * 3)) * often;
        int i = (int)MathF.Floor(p.X),
            j = (int)MathF.Floor(p.Y);
        Vector2 Middle(int a, int b) => new(a + .12f + .76f * Chance(a, b, often, 1), b + .12f + .76f * Chance(a, b, often, 2));
        var nearest = new Vector2(99);
        for (int b = j - 1; b <= j + 1; b++)
        for (int a = i - 1; a <= i + 1; a++)
            if ((Middle(a, b) - p).LengthSquared() < (nearest - p).LengthSquared())
                nearest = Middle(a, b);
        float border = 9;
        for (int b = j - 2; b <= j + 2; b++)
        for (int a = i - 2; a <= i + 2; a++)
            if (Middle(a, b) is var other && (other - nearest).LengthSquared() > 1e-6f)
                border = MathF.Min(border, Vector2.Dot((nearest + other) / 2 - p, Vector2.Normalize(other - nearest)));
        return border;
    }
}
