/*
 * Lists the configured languages as one column of buttons on a sheet that grows with their number;
 * a press stores that button's language, closes the list and opens the settings.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Settings;

/// <summary>Each language under its own name; the choice counts at once, in everything that is open.</summary>
public sealed class SettingsLanguagePopupBehaviour : PlainPopup
{
    /// <summary>
    /// From one button's top to the next: 80 of button and 16 of gap.
    /// </summary>
    private const int Every = 96;

    protected override void Build(UiBuilder ui)
    {
        var languages = Context.Localization.LocalizationConfigDef.LanguageFilePaths;
        // Three languages need 112 + 3 * 96 = 400, just the least height; a fourth makes it 496.
        float height = Math.Max(400, 112 + languages.Count * Every);
        ui.Paper(
            600,
            height,
            "POPUP_LANGUAGE",
            p =>
            {
                for (int i = 0; i < languages.Count; i++)
                {
                    // Declared ahead of the button because its click needs it. Each round has its
                    // own variable, so each click keeps its own language.
                    SettingsLanguageButtonBehaviour button = null!;
                    button = p.Brass(
                            "POPUP_LANGUAGE",
                            Place.Top((height - languages.Count * Every + 16) / 2 + i * Every, 360, 80),
                            () => Choose(button),
                            SettingsLanguageButtonBehaviour.AnyFlag
                        )
                        .Object.Add<SettingsLanguageButtonBehaviour>();
                    button.SetLanguage(languages[i].RelativePath);
                }
            },
            OnClosePopup
        );
    }

    /// <summary>The settings are shown anew below, in that language.</summary>
    private void Choose(SettingsLanguageButtonBehaviour button)
    {
        // The language is set before the settings open, since they read the current one while
        // opening.
        Context.SettingsManager.SetLanguage(button.GetLanguageCode(), save: true);
        OnClosePopup();
        Context.PopupManager.Open<SettingsPopupBehaviour>();
    }
}
