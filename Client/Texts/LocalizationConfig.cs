/*
 * Lists the languages as paths and builds the Localization that serves them, starting with the
 * default one. LocalizationConfig looks up the default path among the files of its definition and
 * hands that file to Localization, which from then on knows the current language. A switch goes
 * the same way: TryChangeLanguage finds the file by its path and passes it on. TLoader decides how
 * the files are read.
 */
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Texts;

/// <summary>A language that can be chosen.</summary>
public sealed record LanguageFilePath(string LanguageCode, string RelativePath);

/// <summary>The languages of the game, and the one that is complete.</summary>
public sealed record LocalizationConfigDefinition(string DefaultLanguagePath, IReadOnlyList<LanguageFilePath> LanguageFilePaths)
{
    /// <summary>
    /// The first code becomes the default as well as an entry of the list: "en", "de" gives the
    /// default "Localization/en/game" and two entries. At least one code is needed, as codes[0]
    /// throws on none.
    /// </summary>
    public static LocalizationConfigDefinition Of(params string[] codes) =>
        new(PathOf(codes[0]), [.. codes.Select(c => new LanguageFilePath(c, PathOf(c)))]);

    public static string PathOf(string code) => $"Localization/{code}/game";

    /// <summary>Not yet read.</summary>
    public IEnumerable<LanguageFile> GetFiles<TLoader>()
        where TLoader : DictionaryLoaderBase, new() =>
        LanguageFilePaths.Select(static l => new LanguageFile(l.RelativePath, new TLoader()));
}

/// <summary>Opens the game's texts and switches between their languages.</summary>
public sealed class LocalizationConfig<TLoader>
    where TLoader : DictionaryLoaderBase, new()
{
    public LocalizationConfig(LocalizationConfigDefinition definition)
    {
        LocalizationConfigDef = definition;
        if (definition.DefaultLanguagePath == "")
            throw new ArgumentException("Please set up a default language file path in the localization config file", nameof(definition));
        Localization = new(GetLanguageFile(definition.DefaultLanguagePath));
    }

    public LocalizationConfigDefinition LocalizationConfigDef { get; }
    public Localization Localization { get; }
    public IEnumerable<string> LanguageFiles => LocalizationConfigDef.LanguageFilePaths.Select(static l => l.RelativePath);
    public string CurrentLanguageFilePath => Localization.GetCurrentLanguageFilePath();

    /// <summary>
    /// A path that is not in the definition leaves the current language as it was.
    /// </summary>
    public bool TryChangeLanguage(string path)
    {
        if (GetLanguageFile(path) is not { } file)
        {
            Log.Error($"Language file is null. Path: {path}");
            return false;
        }
        Localization.ChangeLanguage(file);
        return true;
    }

    public IEnumerable<LanguageFile> GetLanguageFiles() => LocalizationConfigDef.GetFiles<TLoader>();

    /// <summary>
    /// Each call makes new LanguageFile and loader objects, one by one up to the first match. Null
    /// means that no entry has exactly this path.
    /// </summary>
    public LanguageFile? GetLanguageFile(string path) => GetLanguageFiles().FirstOrDefault(f => f.Path == path);
}
