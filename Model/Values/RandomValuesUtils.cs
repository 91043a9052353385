using System.IO.Hashing;
using System.Text;
using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Values;

/// <summary>
/// Draws without a running generator: each is a function of its seed alone, so the same player on the same tile gets the same
/// thing on every side. Amounts are written as a number ("7"), a range without its upper end ("3-5") or weighted ("1,70|3,30").
/// </summary>
public static class RandomValuesUtils
{
    public readonly record struct MinMax(int Min, int Max);

    public readonly record struct WeightedValue(int Value, int Weight);

    /// <summary>The seed that belongs to a text.</summary>
    public static long Seed(string text) => Crc32.HashToUInt32(Encoding.ASCII.GetBytes(text));

    public static long GetRandomValue(long seed) => unchecked(seed * 16807) % int.MaxValue;

    public static int GetRandomRange(int minInclusive, int maxExclusive, long seed)
    {
        int range = maxExclusive - minInclusive;
        if (range > 0)
            return minInclusive + (int)(GetRandomValue(seed) % range);
        Log.Error($"The range {minInclusive}-{maxExclusive} is empty.");
        return minInclusive;
    }

    /// <summary>The last unit of weight is never drawn, so weights of 2 or more are wanted.</summary>
    public static int GetRandomWeightedValuesIndex(IReadOnlyList<WeightedValue> weightedValues, long seed)
    {
        int sum = 0;
        foreach (var value in weightedValues)
            sum += value.Weight;
        long drawn = GetRandomValue(seed);
        int left = (int)(sum == 1 ? drawn : drawn % (sum - 1)) + 1;
        for (int i = 0; i < weightedValues.Count; i++)
        {
            if (weightedValues[i].Weight >= left)
                return i;
            left -= weightedValues[i].Weight;
        }
        return 0;
    }

    public static bool TryParseMinMax(string data, out MinMax minMax)
    {
        minMax = default;
        if (!data.Contains('-'))
            return false;
        var parts = data.Split('-');
        minMax = new(Number(parts[0]), Number(parts[1]));
        return true;
    }

    public static bool TryParseWeightedValues(string data, out List<WeightedValue> list)
    {
        list = [];
        if (!data.Contains(','))
            return false;
        foreach (string entry in data.Split('|'))
        {
            var parts = entry.Split(',');
            list.Add(new(Number(parts[0]), Number(parts.ElementAtOrDefault(1))));
        }
        return true;
    }

    /// <param name="weightedIndex">which of the weighted entries was drawn; -1 for the other forms</param>
    public static bool TryEvaluateRandomValue(string? value, long seed, out int result, out int weightedIndex)
    {
        weightedIndex = -1;
        if (int.TryParse(value, out result))
            return true;
        if (string.IsNullOrEmpty(value))
            return false;
        if (TryParseMinMax(value, out var range))
        {
            result = GetRandomRange(range.Min, range.Max, seed);
            return true;
        }
        if (!TryParseWeightedValues(value, out var list))
            return false;
        weightedIndex = GetRandomWeightedValuesIndex(list, seed);
        result = list[weightedIndex].Value;
        return true;
    }

    /// <summary>0 for what is none.</summary>
    internal static int Number(string? text) => int.TryParse(text, out int number) ? number : 0;
}
