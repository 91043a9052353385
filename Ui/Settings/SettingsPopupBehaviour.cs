using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Settings;

/// <summary>Sound, music, language.</summary>
public sealed class SettingsPopupBehaviour : PlainPopup
{
    private Toggle _sound = null!, _music = null!;

    protected override void Build(UiBuilder ui) => ui.Paper(600, 400, "POPUP_SETTINGS", p =>
    {
        _sound = Row(p, 64, "SETTINGS_SOUND", Context.SettingsManager.SetSound);
        _music = Row(p, 144, "SETTINGS_MUSIC", Context.SettingsManager.SetMusic);
        p.Brass("POPUP_LANGUAGE", Place.Bottom(48, 360, 80), () => Context.PopupManager.Open<SettingsLanguagePopupBehaviour>());
    }, OnClosePopup);

    private static Toggle Row(UiBuilder ui, float y, string key, Action<bool> changed)
    {
        ui.Text(key, Styles.Body with { Size = 28 }, Place.At(56, y, 340, 56));
        return ui.Toggle(Place.TopRight(56, y, 88, 56), true, changed);
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        (_sound.On, _music.On) = (Context.SettingsManager.IsSoundOn(), Context.SettingsManager.IsMusicOn());
    }
}
