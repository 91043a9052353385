using Quarrymoor.Engine;

namespace Quarrymoor.Client.Texts;

/// <summary>A text file of the catalogue, by its address.</summary>
public sealed record TextAsset(string Text);

/// <summary>One language: texts by key, read when they are first needed. Lines are "KEY*#*text"; a later line wins.</summary>
public sealed class LanguageFile(Assets assets, string path)
{
    private const string Separator = "*#*";

    private Dictionary<string, string>? _dictionary;

    /// <summary>Its address, by which the whole program knows the language: "Localization/EN/game".</summary>
    public string Path => path;

    private Dictionary<string, string> Dictionary =>
        _dictionary ?? throw new InvalidOperationException("The LanguageFile has not been loaded yet. Please call Load() first");

    public void Load() =>
        _dictionary ??= Read(assets.Find<TextAsset>(path)?.Text
        ?? throw new FileNotFoundException($"The Dictionary you've been trying to load doesn't exist. path={path}"));

    public bool ContainsKey(string key) => Dictionary.ContainsKey(key);
    public string GetValue(string key) => Dictionary[key];
    public void Override(string key, string value) => Dictionary[key] = value;

    private static Dictionary<string, string> Read(string text)
    {
        var texts = new Dictionary<string, string>();
        foreach (string line in text.ReplaceLineEndings("\n").Split('\n'))
        {
            int at = line.IndexOf(Separator, StringComparison.Ordinal);
            if (at < 0 && line != "") throw new FormatException($"The line \"{line}\" has no text.");
            if (at > 0) texts[line[..at]] = line[(at + Separator.Length)..].Replace("\\n", "\n");
        }
        return texts;
    }
}
