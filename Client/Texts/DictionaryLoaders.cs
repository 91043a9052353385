using System.Xml;
using System.Xml.Linq;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Texts;

/// <summary>A text file of the catalogue, by its address.</summary>
public sealed record TextAsset(string Text);

/// <summary>Reads the texts of a language, by key, from what stands at its address.</summary>
public abstract class DictionaryLoaderBase
{
    public abstract Dictionary<string, string> LoadDictionary(string path);

    protected static string LoadTextAsset(string path) =>
        Host.Current.Get<Assets>().Find<TextAsset>(path)?.Text
        ?? throw new FileNotFoundException($"The Dictionary you've been trying to load doesn't exist. path={path}");
}

/// <summary>Lines "KEY*#*text", taken as they are; a later line wins.</summary>
public sealed class CsvDictionaryLoader : DictionaryLoaderBase
{
    private const string Separator = "*#*";

    public override Dictionary<string, string> LoadDictionary(string path) => Read(LoadTextAsset(path));

    public static Dictionary<string, string> Read(string text)
    {
        var texts = new Dictionary<string, string>();
        using var reader = new StringReader(text);
        while (reader.ReadLine() is { } line)
        {
            int at = line.IndexOf(Separator, StringComparison.Ordinal);
            if (at < 0 && line != "")
                throw new FormatException($"The line \"{line}\" has no text.");
            if (at > 0)
                texts[line[..at]] = line[(at + Separator.Length)..];
        }
        return texts;
    }
}

/// <summary>Elements <c>item index="KEY"</c> in the categories of a language. The first line of the file is never read.</summary>
public sealed class XmlDictionaryLoader : DictionaryLoaderBase
{
    public override Dictionary<string, string> LoadDictionary(string path)
    {
        string text = LoadTextAsset(path);
        var texts = new Dictionary<string, string>();
        foreach (var item in Root(path, text[(text.IndexOf('\n') + 1)..])?.Elements("language").Elements("category").Elements("item") ?? [])
            texts.Add(item.Attribute("index")?.Value ?? throw new FormatException($"An item of {path} has no index."), item.Value);
        return texts;
    }

    /// <summary>What was read completely counts, also when nonsense follows.</summary>
    private static XElement? Root(string path, string text)
    {
        XElement? root = null;
        try
        {
            using var reader = XmlReader.Create(new StringReader(text));
            reader.MoveToContent();
            root = (XElement)XNode.ReadFrom(reader);
            while (reader.Read()) { }
        }
        catch (XmlException e)
        {
            Log.Error($"Language file '{path}' couldn't be loaded:\n{e.Message}");
        }
        return root?.Name == "xml" ? root : null;
    }
}

/// <summary>What the catalogue holds as pairs: the game's own texts.</summary>
public sealed class EngineDictionaryLoader : DictionaryLoaderBase
{
    public override Dictionary<string, string> LoadDictionary(string path) =>
        new(
            Host.Current.Get<Assets>().Find<EngineLanguageFileDefinition>(path)?.Dictionary
                ?? throw new FileNotFoundException($"There are no texts at {path}.")
        );
}

/// <summary>The texts of one language in the order in which they were written.</summary>
public sealed class EngineLanguageFileDefinition
{
    public IReadOnlyList<KeyValuePair<string, string>> Dictionary { get; private set; } = [];

    public static IEnumerable<KeyValuePair<string, string>> FilterEmptyKeys(IReadOnlyDictionary<string, string> source) =>
        source.Where(static pair => !string.IsNullOrWhiteSpace(pair.Value));

    /// <summary>Takes over what has a text, without the blanks around it.</summary>
    public EngineLanguageFileDefinition RefillDictionary(IReadOnlyDictionary<string, string> source)
    {
        Dictionary = [.. FilterEmptyKeys(source).Select(static pair => KeyValuePair.Create(pair.Key.Trim(), pair.Value.Trim()))];
        return this;
    }
}
