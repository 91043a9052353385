/*
 * Shows the player's settings as a column of switches beside a column of buttons that lead
 * elsewhere. Build makes the controls and ties each switch to its setter; Init then fills them
 * with the stored values, and runs whenever the popup opens. Init must come after Build, as it
 * writes to the controls kept in the fields. The account switch goes its own way: it follows the
 * backend's answer and not the press.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Gifts;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Settings;

/// <summary>What somebody can have in another way, and the ways to letters, gifts, other languages and help.</summary>
public sealed class SettingsPopupBehaviour : PlainPopup
{
    /// <summary>
    /// Row 0 starts at 52 and row 5 at 52 + 5 * 70 = 402.
    /// </summary>
    private const float RowHeight = 70,
        First = 52;

    /// <summary>
    /// Filled by Build, and kept because Init sets their state afterwards.
    /// </summary>
    private Toggle _connectAccountToggleButton = null!,
        _soundsToggleButton = null!,
        _musicToggleButton = null!,
        _cameraToggleButton = null!,
        _gemConfirmButton = null!,
        _showPetWhenIdleButton = null!;
    private SettingsLanguageButtonBehaviour _languageButton = null!;
    private Button _supportHyperlink = null!;

    /// <summary>
    /// Asked anew at each use, so the switch can follow a sign-in that happens while the popup is
    /// open.
    /// </summary>
    private static bool IsAccountConnected => RestoreAccountController.IsAccountConnected(Context.MainContext.ThornBackend);

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
                940,
                560,
                "POPUP_SETTINGS",
                p =>
                {
                    var settings = Context.SettingsManager;
                    _soundsToggleButton = Row(p, 0, "SETTINGS_SOUND", settings.SetSound);
                    _musicToggleButton = Row(p, 1, "SETTINGS_MUSIC", settings.SetMusic);
                    _cameraToggleButton = Row(p, 2, "SETTINGS_TILT", settings.SetCameraTiltOnDrag);
                    _gemConfirmButton = Row(p, 3, "SETTINGS_ASK_GEMS", settings.SetPaymentGemConfirmationOn);
                    _connectAccountToggleButton = Row(p, 4, "SETTINGS_ACCOUNT", OnConnectAccountToggleChanged);
                    _showPetWhenIdleButton = Row(p, 5, "SETTINGS_PET", settings.SetShowPetWhenIdle);

                    // Places one button for both forms of the popup. Number 3 stands at 56 + 3 *
                    // 92 = 332 in the right column, or at 490 + 3 * 88 = 754 when the popup is
                    // tall.
                    Button Way(int at, Words text, Action click, string? icon) =>
                        p.Brass(text, Place.TopRight(44, 56 + at * 92, 340, 76), click, icon).Tall(Place.Top(490 + at * 88, 512, 76));
                    // Text and flag here only hold the place until Init names the current
                    // language.
                    _languageButton = Way(0, "POPUP_LANGUAGE", OnLanguageClick, SettingsLanguageButtonBehaviour.AnyFlag)
                        .Object.Add<SettingsLanguageButtonBehaviour>();
                    Way(1, "POPUP_MESSAGE_BOARD", OnNewsClick, "icons/letters");
                    Way(2, "SETTINGS_CODE", OnRedeemCodeButton, "icons/tag");
                    // Kept in a field because Init hides it when there is no address to open.
                    _supportHyperlink = Way(3, "SETTINGS_HELP", OnSupportClick, "icons/question");
                    p.Row(
                            Place.BottomRight(24, 62, 380, 64),
                            8,
                            static row =>
                            {
                                // Each value of the enum gets a button here; those without a link
                                // take themselves away when they are created.
                                foreach (var type in Enum.GetValues<SocialButtonBehaviour.SocialButtonTypeEnum>())
                                    SocialButtonBehaviour.Build(row, type);
                            },
                            static r => r.Align = Align.Center
                        )
                        .Tall(Place.Bottom(66, 512, 64));
                    p.Label(
                        "Version: " + Host.Get<Application>().Version,
                        Styles.Small with
                        {
                            Size = 20,
                        },
                        Place.Bottom(24, 400, 28),
                        Align.Center
                    );
                },
                OnClosePopup
            )
            .Tall(Place.Center(656, 980));

    private static Toggle Row(UiBuilder ui, int at, string key, Action<bool> changed)
    {
        // Label and switch share y, so they stay on one line in both forms. The switch starts as
        // on, whatever the setting is; Init puts that right.
        float y = First + at * RowHeight;
        ui.Text(key, Styles.Body with { Size = 24, Least = 18 }, Place.At(44, y, 384, 56)).Tall(Place.At(60, y, 420, 56));
        return ui.Toggle(Place.At(440, y, 88, 56), true, changed).Tall(Place.TopRight(56, y, 88, 56));
    }

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        Init();
    }

    /// <summary>
    /// Reads everything from the managers again and keeps no copy, so it can be called repeatedly.
    /// </summary>
    public void Init()
    {
        var settings = Context.SettingsManager;
        (_soundsToggleButton.On, _musicToggleButton.On) = (settings.IsSoundOn(), settings.IsMusicOn());
        _cameraToggleButton.On = settings.IsCameraTiltOnDragEnabled;
        _gemConfirmButton.On = settings.IsPaymentGemConfirmationEnabled;
        _showPetWhenIdleButton.On = settings.IsShowPetWhenIdleEnabled;
        RefreshAccountConnectedState();
        _languageButton.SetLanguage(Context.Localization.CurrentLanguageFilePath);
        // No session, or a session without an address, hides the button. OnSupportClick relies on
        // this, as it takes both for granted.
        _supportHyperlink.Object.Active = !string.IsNullOrEmpty(Context.MainContext.ThornBackend.GetSessionData()?.SupportUrl);
    }

    /// <summary>What is linked once stays linked. The switch shows what is true, also when somebody could not sign in.</summary>
    private void OnConnectAccountToggleChanged(bool selected)
    {
        // Only switching on without a linked account starts a sign-in. Switching off a linked one
        // does nothing but jump back to on in the next line.
        bool connects = selected && !IsAccountConnected;
        // The press has already moved the switch, so it is set back to the truth. Without an
        // account it returns to off, and the callback below turns it on once one is linked.
        RefreshAccountConnectedState();
        if (connects)
            new RestoreAccountController(Context.Application).Init(silent: false, RefreshAccountConnectedState);
    }

    private void RefreshAccountConnectedState()
    {
        // The sign-in may answer after the popup has closed, when the switch is gone.
        if (_connectAccountToggleButton.Alive())
            _connectAccountToggleButton.On = IsAccountConnected;
    }

    private static void OnLanguageClick() => Context.PopupManager.Open<SettingsLanguagePopupBehaviour>();

    private static void OnRedeemCodeButton() => Context.PopupManager.Open<GiftRedeemPopupBehaviour>();

    private static void OnNewsClick() => Context.PopupManager.Open(new Letters());

    private void OnSupportClick() => Host.Get<Application>().Open(Context.MainContext.ThornBackend.GetSessionData()!.SupportUrl!);
}
