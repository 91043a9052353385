using System.Globalization;
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Text;
using SmartFormat;
using SmartFormat.Extensions;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Texts;

/// <summary>
/// Finds the text of a key: first in the language that the player reads, then in the one that is always complete. A missing one shows its
/// key. The last one that was made is what <see cref="LocalizationProvider"/> asks.
/// </summary>
public sealed class Localization
{
    private readonly bool _allowWordWrap,
        _allowReplaceParamSymbols;
    private readonly LanguageFile _fallbackLanguageFile;
    private readonly SmartFormatter _smart = Smart.CreateDefaultSmartFormat();
    private LanguageFile _currentLanguageFile;

    /// <summary>Called after the switch, in the order of registration.</summary>
    private event Action? OnLanguageChanged;

    /// <param name="allowWordWrap">words without a blank may be broken</param>
    /// <param name="allowReplaceParamSymbols">$a$ is a numbered place, too</param>
    public Localization(LanguageFile? defaultLanguageFile, bool allowWordWrap = false, bool allowReplaceParamSymbols = false)
    {
        _fallbackLanguageFile = _currentLanguageFile = defaultLanguageFile
            ?? throw new ArgumentException("Default language parameter can't be null", nameof(defaultLanguageFile));
        defaultLanguageFile.Load();
        (_allowWordWrap, _allowReplaceParamSymbols) = (allowWordWrap, allowReplaceParamSymbols);
        _smart.InsertExtension(
            0,
            new PersistentVariablesSource
            {
                ["global"] = new() { ["gender"] = new SmartFormat.Extensions.PersistentVariables.IntVariable(1) },
            }
        );
        LocalizationProvider.SetActiveInstance(this);
    }

    // ---- languages

    public string GetCurrentLanguageFilePath() => _currentLanguageFile.Path;

    public string GetFallbackLanguageFilePath() => _fallbackLanguageFile.Path;

    public Face? GetCurrentLanguageDefaultFont() => _currentLanguageFile.Font;

    public void ChangeLanguage(LanguageFile languageFile)
    {
        languageFile.Load();
        _currentLanguageFile = languageFile;
        OnLanguageChanged?.Invoke();
    }

    public void RegisterLanguageChangedEvent(Action listener) => OnLanguageChanged += listener;

    public void UnregisterLanguageChangedEvent(Action listener) => OnLanguageChanged -= listener;

    public void OverrideKey(string key, string text) => _currentLanguageFile.Override(key, text);

    public void OverrideFallbackKey(string key, string text) => _fallbackLanguageFile.Override(key, text);

    // ---- texts

    /// <summary>With numbered places: "{0} of {1}".</summary>
    public string Translate(string? key, params object?[] args)
    {
        if (string.IsNullOrEmpty(key))
            return NothingToTranslate();
        return GetLanguageFileWithKey(key) is { } file ? WordWrap(FormatArgs(file.GetValue(key), args)) : FormatArgs(Missing(key), args);
    }

    /// <summary>With named places and choices: "{gender:choose(1|2):he|she}".</summary>
    public string SmartTranslate(string? key, params object?[] args)
    {
        if (string.IsNullOrEmpty(key))
            return NothingToTranslate();
        return GetLanguageFileWithKey(key)?.GetValue(key) is { } text
            ? Format(text, () => _smart.Format(CultureInfo.InvariantCulture, text, args))
            : Missing(key);
    }

    /// <summary>The key of the first text in the player's language that begins like that.</summary>
    public string? InverseTranslate(string text) => _currentLanguageFile.SearchKey(text);

    public LanguageFile? GetLanguageFileWithKey(string key) =>
        _currentLanguageFile.ContainsKey(key) ? _currentLanguageFile
        : _fallbackLanguageFile.ContainsKey(key) ? _fallbackLanguageFile
        : null;

    private string FormatArgs(string rawText, object?[] args) =>
        args.Length == 0 ? rawText : Format(rawText, () => string.Format(CultureInfo.InvariantCulture, ReplaceParamSymbols(rawText), args));

    /// <summary>"$a$ of $b$" becomes "{0} of {1}"; there are ten numbers.</summary>
    private string ReplaceParamSymbols(string text)
    {
        if (!_allowReplaceParamSymbols)
            return text;
        var copy = text.ToCharArray();
        for (int i = 0, number = 0; i < text.Length - 2 && number < 10; i++)
            if (text[i] == '$' && text[i + 2] == '$')
                $"{{{number++}}}".CopyTo(copy.AsSpan(i));
        return new(copy);
    }

    /// <summary>For languages that write without blanks: gives long texts some.</summary>
    private string WordWrap(string text) =>
        !_allowWordWrap || text.Length <= 8 || text.Contains(' ') ? text : Regex.Replace(text, text.Length > 10 ? ".{8}" : ".{6}", "$0 ");

    /// <summary>A text with a broken place is shown as it stands: better than nothing, and somebody will see it.</summary>
    private string Format(string text, Func<string> format)
    {
        try
        {
            return format();
        }
        catch (Exception e)
            when (e is FormatException or SmartFormat.Core.Formatting.FormattingException or SmartFormat.Core.Parsing.ParsingErrors)
        {
            LogWarning($"\"{text}\" cannot be filled in: {e.Message}");
            return text;
        }
    }

    private string NothingToTranslate()
    {
        LogWarning("Can't translate null or empty string!");
        return "";
    }

    private string Missing(string key)
    {
        LogWarning($"Translation doesn't exist. ID=\"{key}\"");
        return key;
    }

    private void LogWarning(string message) =>
        Log.Warning($"{message};\nDefault language file: {_fallbackLanguageFile.Path}", "Localization");
}

/// <summary>The texts of the host that runs here.</summary>
public sealed class ActiveLocalization : IHostPart
{
    public Localization? Instance { get; set; }

    public void Attach(Host host) { }
}

/// <summary>The way to the texts from everywhere.</summary>
public static class LocalizationProvider
{
    private static Localization Active =>
        GetActiveInstance() ?? throw new InvalidOperationException("No Localization Instance was ever created.");

    public static Localization? GetActiveInstance() => Host.CurrentOrNone?.Get<ActiveLocalization>().Instance;

    public static void SetActiveInstance(Localization? localization) => Host.Current.Get<ActiveLocalization>().Instance = localization;

    public static Localization CreateInstance(string path, DictionaryLoaderBase loader) => new(new LanguageFile(path, loader));

    public static void ChangeLanguage(LanguageFile languageFile, bool createIfNotExists = false)
    {
        if (createIfNotExists && GetActiveInstance() == null)
            _ = new Localization(languageFile);
        else
            Active.ChangeLanguage(languageFile);
    }

    public static string Translate(string? key, params object?[] args) => Active.Translate(key, args);

    public static string SmartTranslate(string? key, params object?[] args) => Active.SmartTranslate(key, args);

    public static string? InverseTranslate(string text) => Active.InverseTranslate(text);

    /// <summary>A text of another file, which all texts come from afterwards.</summary>
    public static string TranslateExternal(string path, DictionaryLoaderBase loader, string key, params object?[] args) =>
        CreateInstance(path, loader).Translate(key, args);

    public static void RegisterLanguageChangedEvent(Action listener) => Active.RegisterLanguageChangedEvent(listener);

    /// <summary>Also after everything has ended: whoever goes last need not know.</summary>
    public static void UnregisterLanguageChangedEvent(Action listener) => GetActiveInstance()?.UnregisterLanguageChangedEvent(listener);

    public static string GetCurrentLanguageFilePath() => Active.GetCurrentLanguageFilePath();

    public static Face? GetCurrentLanguageDefaultFont() => Active.GetCurrentLanguageDefaultFont();
}
