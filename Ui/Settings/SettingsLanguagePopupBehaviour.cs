using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Settings;

/// <summary>Each language under its own name; the choice counts at once, in everything that is open.</summary>
public sealed class SettingsLanguagePopupBehaviour : PlainPopup
{
    protected override void Build(UiBuilder ui)
    {
        var languages = Context.Localization.LocalizationConfigDef.LanguageFilePaths;
        float height = Math.Max(400, 112 + languages.Count * 96);                     // lies over the settings, and covers them
        ui.Paper(600, height, "POPUP_LANGUAGE", p =>
        {
            for (int i = 0; i < languages.Count; i++)
            {
                string code = languages[i].LanguageCode;
                p.Brass("LANGUAGE_" + code, Place.Top((height - languages.Count * 96 + 16) / 2 + i * 96, 360, 80), () => Choose(code));
            }
        }, OnClosePopup);
    }

    private void Choose(string code)
    {
        Context.SettingsManager.SetLanguage(code, save: true);
        OnClosePopup();
    }
}
