/*
 * Turns a button into that of one language: SetLanguage keeps the path of its texts, cuts the code
 * out of it and looks up flag and name, and GetLanguageCode later gives that code back to whoever
 * handles the press.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Settings;

/// <summary>A language with its flag, under its own name.</summary>
public sealed class SettingsLanguageButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    internal const string AnyFlag = "Sprites/Flags/flag_en";

    private string _languagePath = "";

    /// <param name="relativePath">of its texts: "Localization/EN/game"</param>
    public void SetLanguage(string relativePath)
    {
        _languagePath = relativePath;
        string code = GetLanguageCode();
        var row = Context.GameModelContext.Definitions.Get<LanguageDefinition>().FirstOrDefault(l => l.Id == code);
        var button = Object.Get<Button>()!;
        Context.AssetManager.SetCatalogSpriteAsync(
            Object.GetBelow<IconText>()!.Icon!,
            Context.AssetManager.GetFlagSpritePath(row?.Flag ?? "")
        );
        // A language without a definition, or without a key in it, shows its bare code.
        button.Says(string.IsNullOrEmpty(row?.LocaKey) ? Words.Literal(code) : row.LocaKey);
    }

    /// <summary>
    /// The second part of the path: "Localization/EN/game" gives "EN". A path without a slash
    /// throws.
    /// </summary>
    public string GetLanguageCode() => _languagePath.Split('/')[1];
}
