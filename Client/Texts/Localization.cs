using System.Globalization;
using SmartFormat;
using SmartFormat.Extensions;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Texts;

/// <summary>
/// Finds the text of a key: first in the language that the player reads, then in the one that is always complete. A missing one shows its
/// key.
/// </summary>
public sealed class Localization
{
    private readonly LanguageFile _fallbackLanguageFile;
    private readonly SmartFormatter _smart = Smart.CreateDefaultSmartFormat();
    private LanguageFile _currentLanguageFile;

    /// <summary>Called after the switch, in the order of registration.</summary>
    private event Action? OnLanguageChanged;

    public Localization(LanguageFile defaultLanguageFile)
    {
        defaultLanguageFile.Load();
        _fallbackLanguageFile = _currentLanguageFile = defaultLanguageFile;
        _smart.InsertExtension(0,
            new PersistentVariablesSource { ["global"] =
            new() { ["gender"] = new SmartFormat.Extensions.PersistentVariables.IntVariable(1) } });
    }

    public string CurrentLanguageFilePath => _currentLanguageFile.Path;

    public void ChangeLanguage(LanguageFile languageFile)
    {
        languageFile.Load();
        _currentLanguageFile = languageFile;
        OnLanguageChanged?.Invoke();
    }

    public void RegisterLanguageChangedEvent(Action listener) => OnLanguageChanged += listener;
    public void UnregisterLanguageChangedEvent(Action listener) => OnLanguageChanged -= listener;

    public void OverrideKey(string key, string text) => _currentLanguageFile.Override(key, text);

    /// <summary>With numbered places: "{0} of {1}".</summary>
    public string Translate(string? key, params object?[] args)
    {
        if (string.IsNullOrEmpty(key)) return NothingToTranslate();
        string text = GetLanguageFileWithKey(key)?.GetValue(key) ?? Missing(key);
        return args.Length == 0 ? text : Format(text, () => string.Format(CultureInfo.InvariantCulture, text, args));
    }

    /// <summary>With named places and choices: "{gender:choose(1|2):he|she}".</summary>
    public string SmartTranslate(string? key, params object?[] args)
    {
        if (string.IsNullOrEmpty(key)) return NothingToTranslate();
        return GetLanguageFileWithKey(key)?.GetValue(key) is { } text
            ? Format(text, () => _smart.Format(CultureInfo.InvariantCulture, text, args)) : Missing(key);
    }

    private LanguageFile? GetLanguageFileWithKey(string key) =>
        _currentLanguageFile.ContainsKey(key) ? _currentLanguageFile : _fallbackLanguageFile.ContainsKey(key) ? _fallbackLanguageFile
        : null;

    /// <summary>A text with a broken place is shown as it stands: better than nothing, and somebody will see it.</summary>
    private static string Format(string text, Func<string> format)
    {
        try { return format(); }
        catch (Exception e) when (
            e is FormatException or SmartFormat.Core.Formatting.FormattingException or SmartFormat.Core.Parsing.ParsingErrors)
        {
            LogWarning($"\"{text}\" cannot be filled in: {e.Message}");
            return text;
        }
    }

    private static string NothingToTranslate()
    {
        LogWarning("Can't translate null or empty string!");
        return "";
    }

    private static string Missing(string key)
    {
        LogWarning($"Translation doesn't exist. ID=\"{key}\"");
        return key;
    }

    private static void LogWarning(string message) => Log.Warning(message, "Localization");
}
