/*
 * Reads the text files of a folder into one dictionary of lines per language and reports what is
 * wrong in them. Read takes a file apart and finds lines without a key or with a repeated one.
 * ReadAll checks the texts only when all files are read, since WrongPlace compares the places of a
 * key across languages. The caller gets back just the keys; the texts themselves serve the checks
 * alone.
 */
using System.Text.RegularExpressions;

namespace Quarrymoor.Content.Builder;

/// <summary>The texts of a language: a line each, the key, "*#*" and the text.</summary>
public static partial class TextFile
{
    private const string Separator = "*#*";

    private readonly record struct Line(int Number, string Text);

    /// <summary>The keys of each language that has a file in the folder.</summary>
    public static Dictionary<string, IReadOnlySet<string>> ReadAll(string folder, Findings findings)
    {
        // ToList matters: Read reports findings as it goes, and a lazy query would read the files
        // and report again at each later use.
        var languages = Directory
            .EnumerateFiles(folder, "*.txt")
            .Order(StringComparer.Ordinal)
            .Select(f => (File: Path.GetRelativePath(ContentSources.Root, f).Replace('\\', '/'), Lines: Read(f, findings)))
            .ToList();
        // WrongTag is asked only when WrongPlace has nothing to say, so a text gets at most one
        // finding here.
        foreach (var language in languages)
        foreach (var (key, line) in language.Lines)
            if ((WrongPlace(key, line.Text, languages.Select(static l => l.Lines)) ?? WrongTag(line.Text)) is { } wrong)
                findings.Error(language.File, line.Number, $"{key}: {wrong}");
        return languages.ToDictionary(
            static l => Path.GetFileNameWithoutExtension(l.File),
            static IReadOnlySet<string> (l) => l.Lines.Keys.ToHashSet()
        );
    }

    private static Dictionary<string, Line> Read(string file, Findings findings)
    {
        var lines = new Dictionary<string, Line>();
        string name = Path.GetRelativePath(ContentSources.Root, file).Replace('\\', '/');
        int number = 0;
        foreach (string text in File.ReadLines(file))
        {
            number++;
            if (text == "")
                continue;
            int end = text.IndexOf(Separator, StringComparison.Ordinal);
            // -1 means no separator, 0 an empty key. Further separators stay in the text, and of a
            // repeated key the first line is kept.
            if (end <= 0)
                findings.Error(name, number, $"A text is written as KEY{Separator}text.");
            else if (!lines.TryAdd(text[..end], new(number, text[(end + Separator.Length)..])))
                findings.Error(name, number, $"{text[..end]} stands here twice.");
        }
        return lines;
    }

    /// <summary>
    /// The game fills the places of a text in their order, {0} first. What it has nothing for, the player reads as it stands there, braces
    /// and all.
    /// </summary>
    private static string? WrongPlace(string key, string text, IEnumerable<Dictionary<string, Line>> languages)
    {
        if (text.Count(static c => c == '{') != text.Count(static c => c == '}'))
            return "A brace has no partner.";
        var own = PlacesIn(text);
        // With {0} {2} here and {0} {1} elsewhere, three places are known, so {2} passes and {1}
        // is reported missing. Were there no other language, only two would be known and {2} would
        // be strange.
        var all = languages.SelectMany(l => l.TryGetValue(key, out var line) ? PlacesIn(line.Text) : []).ToHashSet();
        bool IsStrange(string place) => !int.TryParse(place, out int number) || number >= all.Count;
        if (own.FirstOrDefault(IsStrange) is { } strange)
            return $"There is nothing for {{{strange}}}: the places of a text are numbered from {{0}} on.";
        return all.Except(own).Where(p => !IsStrange(p)).Order(StringComparer.Ordinal).FirstOrDefault() is { } missing
            ? $"{{{missing}}} is missing, which stands there in another language."
            : null;
    }

    /// <summary>What begins with a tag, as in "&lt;b&gt;now&lt;/b&gt;", also ends.</summary>
    private static string? WrongTag(string text) =>
        Tag()
            .Matches(text)
            .GroupBy(static t => t.Groups["name"].Value)
            .Where(static tags => tags.Count(static t => t.Groups["end"].Success) * 2 != tags.Count())
            .Select(static tags => $"Each <{tags.Key}> needs its </{tags.Key}>.")
            .FirstOrDefault();

    /// <summary>
    /// A set, so a place used twice counts once. The pattern stops at a colon: "{0:N1}" gives "0".
    /// </summary>
    private static HashSet<string> PlacesIn(string text) => [.. Place().Matches(text).Select(static m => m.Groups[1].Value)];

    [GeneratedRegex(@"\{([^{}:]*)")]
    private static partial Regex Place();

    /// <summary>
    /// What follows the name is skipped, so &lt;color=red&gt; and &lt;/color&gt; fall into one
    /// group.
    /// </summary>
    [GeneratedRegex(@"<\s*(?<end>/)?\s*(?<name>\w+)[^<>]*>")]
    private static partial Regex Tag();
}
