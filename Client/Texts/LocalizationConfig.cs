using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Client.Texts;

/// <summary>A language that can be chosen.</summary>
public sealed record LanguageFilePath(string LanguageCode, string RelativePath);

/// <summary>The languages of the game, and the one that is complete.</summary>
public sealed record LocalizationConfigDefinition(string DefaultLanguagePath, IReadOnlyList<LanguageFilePath> LanguageFilePaths)
{
    public static LocalizationConfigDefinition Of(params string[] codes) =>
        new(PathOf(codes[0]), [.. codes.Select(c => new LanguageFilePath(c, PathOf(c)))]);
    public static string PathOf(string code) => $"Localization/{code}/game";
}

/// <summary>Opens the game's texts and switches between their languages.</summary>
public sealed class LocalizationConfig
{
    private readonly Host _host;

    public LocalizationConfig(Host host, LocalizationConfigDefinition definition)
    {
        (_host, LocalizationConfigDef) = (host, definition);
        Localization = new(GetLanguageFile(definition.DefaultLanguagePath)
            ?? throw new ArgumentException("Default language parameter can't be null", nameof(definition)));
        host.Get<ActiveLocalization>().Instance = Localization;
    }

    public LocalizationConfigDefinition LocalizationConfigDef { get; }
    public Localization Localization { get; }
    public IEnumerable<string> LanguageFiles => LocalizationConfigDef.LanguageFilePaths.Select(l => l.RelativePath);
    public string CurrentLanguageFilePath => Localization.CurrentLanguageFilePath;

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

    private LanguageFile? GetLanguageFile(string path) => LanguageFiles.Contains(path) ? new(_host.Get<Assets>(), path) : null;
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
        Host.Current.Get<ActiveLocalization>().Instance
        ?? throw new InvalidOperationException("No Localization Instance was ever created.");

    public static string Translate(string? key, params object?[] args) => Active.Translate(key, args);
    public static string SmartTranslate(string? key, params object?[] args) => Active.SmartTranslate(key, args);
    public static void RegisterLanguageChangedEvent(Action listener) => Active.RegisterLanguageChangedEvent(listener);
    /// <summary>Also after everything has ended: whoever goes last need not know.</summary>
    public static void UnregisterLanguageChangedEvent(Action listener) =>
        Host.CurrentOrNone?.Get<ActiveLocalization>().Instance?.UnregisterLanguageChangedEvent(listener);
    public static string GetCurrentLanguageFilePath() => Active.CurrentLanguageFilePath;
}
