/*
 * Small extension methods on numbers, texts, sequences, lists and weak references stand here
 * beside a holder for an action. They keep no state between calls, except ActionExtended, whose
 * action is gone once it was taken. The text methods accept null, and TimeToRead builds on
 * WordCount.
 */
using System.Diagnostics.CodeAnalysis;

namespace Quarrymoor.Model.Utilities;

public static class IntExtensions
{
    /// <summary>
    /// Ordered from large to small, with the subtractive pairs in between, because ToRoman takes
    /// the first that fits; with IV after I, 4 would come out as IIII.
    /// </summary>
    private static readonly (int Value, string Letters)[] Numerals =
    [
        (900, "CM"),
        (500, "D"),
        (400, "CD"),
        (100, "C"),
        (90, "XC"),
        (50, "L"),
        (40, "XL"),
        (10, "X"),
        (9, "IX"),
        (5, "V"),
        (4, "IV"),
        (1, "I"),
    ];

    /// <summary>1994 is MCMXCIV, 0 is nothing.</summary>
    public static string ToRoman(this int value)
    {
        // Taken as long, since int.MinValue has no positive counterpart in int.
        long left = Math.Abs((long)value);
        string text = (value < 0 ? "-" : "") + new string('M', (int)(left / 1000));
        left %= 1000;
        foreach (var (worth, letters) in Numerals)
            for (; left >= worth; left -= worth)
                text += letters;
        return text;
    }
}

public static class StringExtensions
{
    public static int WordCount(this string? text) => text?.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Length ?? 0;

    /// <summary>Seconds.</summary>
    public static float TimeToRead(this string? text) => text.WordCount() * .3f + 1;

    [return: NotNullIfNotNull(nameof(text))]
    public static string? RemoveWhitespace(this string? text) =>
        text == null ? null : string.Concat(text.Where(static c => !char.IsWhiteSpace(c)));
}

public static class CollectionExtensions
{
    /// <summary>Where the first one stands for which something holds; -1 without any.</summary>
    public static int IndexOf<T>(this IEnumerable<T> sequence, Func<T, bool> holds)
    {
        int at = 0;
        foreach (var item in sequence)
        {
            if (holds(item))
                return at;
            at++;
        }
        return -1;
    }
}

public static class ListExtensions
{
    public static void Shuffle<T>(this IList<T> ts, Random random)
    {
        for (int i = 0; i < ts.Count - 1; i++)
        {
            // Draws from what is not yet placed, i itself included, so a thing may also stay where
            // it is.
            int j = random.Next(i, ts.Count);
            (ts[i], ts[j]) = (ts[j], ts[i]);
        }
    }
}

public static class WeakReferenceExtensions
{
    public static T? GetTargetOrNull<T>(this WeakReference<T> weakReference)
        where T : class => weakReference.TryGetTarget(out var target) ? target : null;
}

/// <summary>An action that can be taken out of its holder, so that it runs no second time.</summary>
public sealed class ActionExtended(Action? action)
{
    public void Invoke() => action?.Invoke();

    public void InvokeOnce()
    {
        // Emptied before the call, so an action that calls InvokeOnce again, or raises, is used up
        // all the same.
        var taken = action;
        action = null;
        taken?.Invoke();
    }
}
