using Quarrymoor.Engine;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Client.Texts;

/// <summary>The face in which a language is written, at "Fonts/" and the address of its texts; most have none of their own.</summary>
public sealed record LanguageFont(Face Face);

/// <summary>One language: texts by key, read when they are first needed.</summary>
/// <param name="path">its address, by which the whole program knows the language: "Localization/EN/game"</param>
public sealed class LanguageFile(string path, DictionaryLoaderBase loader)
{
    private Dictionary<string, string>? _dictionary;

    public string Path => path;
    public Face? Font { get; private set; }

    private Dictionary<string, string> Dictionary =>
        _dictionary ?? throw new InvalidOperationException("The LanguageFile has not been loaded yet. Please call Load() first");

    public void Load()
    {
        _dictionary ??= loader.LoadDictionary(path);
        Font ??= Host.Current.Get<Assets>().Find<LanguageFont>("Fonts/" + path)?.Face;
    }

    public bool ContainsKey(string key) => Dictionary.ContainsKey(key);

    public string GetValue(string key) => Dictionary[key];

    public IEnumerable<string> GetKeys() => Dictionary.Keys;

    public void Override(string key, string value) => Dictionary[key] = value;

    /// <summary>The first key whose text begins like that, in any letter case.</summary>
    public string? SearchKey(string value) =>
        Dictionary.FirstOrDefault(pair => pair.Value.StartsWith(value, StringComparison.OrdinalIgnoreCase)).Key;
}
