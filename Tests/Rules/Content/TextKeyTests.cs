/*
 * Searches the program's source for quoted text keys and checks that each language file has them.
 * Literal finds what has the form of a key, and Beginning keeps only those that start like a key
 * in the texts, so that other constants in capitals are passed over.
 */
using System.Text.RegularExpressions;
using Quarrymoor.Content.Builder;
using Xunit;

namespace Quarrymoor.Rules.Content;

public sealed partial class TextKeyTests
{
    /// <summary>
    /// A key that the program names has a text in every language. What looks like one begins like those that exist: "GUI…", "POPUP_…".
    /// </summary>
    [Fact]
    public void EveryKeyInTheProgramHasItsTexts()
    {
        var languages = Directory
            .GetFiles(Path.Combine(ContentSources.Root, "Content", "texts"), "*.txt")
            .ToDictionary(f => f, f => File.ReadLines(f).Select(l => l.Split("*#*")[0]).ToHashSet());
        var beginnings = languages.Values.SelectMany(keys => keys).Select(Beginning).ToHashSet();
        var named = new[] { "Server", "Client", "World", "Ui", "Game" }
            .SelectMany(f => Directory.EnumerateFiles(Path.Combine(ContentSources.Root, f), "*.cs", SearchOption.AllDirectories))
            .SelectMany(f => Literal().Matches(File.ReadAllText(f)))
            .Select(m => m.Groups[1].Value)
            .Where(k => beginnings.Contains(Beginning(k)))
            .ToHashSet();
        // Without this, a wrong folder or pattern would find no keys and the test would pass for
        // nothing.
        Assert.True(named.Count > 50, $"{named.Count}");
        Assert.Empty(languages.SelectMany(l => named.Except(l.Value).Select(k => $"{Path.GetFileName(l.Key)}: {k}")));
    }

    /// <summary>
    /// A GUI key has a number and no line, so GUI12 would otherwise be a beginning of its own.
    /// </summary>
    private static string Beginning(string key) => key.StartsWith("GUI", StringComparison.Ordinal) ? "GUI" : key.Split('_')[0];

    /// <summary>
    /// The last sign must be a letter or digit, so a mere beginning such as "POPUP_" does not
    /// count.
    /// </summary>
    [GeneratedRegex("\"(GUI[0-9]+|[A-Z]+_[A-Z0-9_]*[A-Z0-9])\"")]
    private static partial Regex Literal();
}
