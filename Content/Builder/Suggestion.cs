namespace Quarrymoor.Content.Builder;

/// <summary>"Did you mean open_door?"</summary>
internal static class Suggestion
{
    /// <summary>Begins with a blank; empty when nothing known looks like what was written.</summary>
    public static string For(string written, IEnumerable<string> known)
    {
        string plain = Plain(written);
        var (best, distance) = known.Select(k => (k, Distance(plain, Plain(k)))).DefaultIfEmpty(("", int.MaxValue)).MinBy(k => k.Item2);
        return distance <= Math.Max(1, written.Length / 4) ? $" Did you mean {best}?" : "";
    }

    private static string Plain(string text) => string.Concat(text.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    /// <summary>How many letters have to be added, left out, changed, or swapped with their neighbour.</summary>
    private static int Distance(string a, string b)
    {
        int[] before = [],
            row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int[] next = new int[row.Length];
            next[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                next[j] = Math.Min(Math.Min(row[j], next[j - 1]) + 1, row[j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1));
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                    next[j] = Math.Min(next[j], before[j - 2] + 1);
            }
            (before, row) = (row, next);
        }
        return row[^1];
    }
}
