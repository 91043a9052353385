/*
 * Keeps the player's choices, applies them to sound, language and behaviour, and stores each
 * change as it is made. Most values go through PrefsManager, whose keys contain the player's id,
 * so LoadSavedValues must wait until the player is known. The language is also stored without an
 * id, which lets SpeakBeforeLogin use it earlier. Sound and music have no copy here: SoundManager
 * holds their current state.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Model;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Player;

namespace Quarrymoor.World.Settings;

/// <summary>What the player has chosen: sound, music, language and a few habits. Read once when the game stands, written at once.</summary>
public sealed class SettingsManager(PresentationContext context)
{
    /// <summary>
    /// These texts are the stored keys: changing a single letter makes saved choices unfindable,
    /// and the defaults return.
    /// </summary>
    public const string SETTING_SOUND = "SETTING_SOUND_ON",
        SETTING_MUSIC = "SETTING_MUSIC_ON",
        SETTING_PAYMENT_CONFIRMATION = "SETTING_PAYMANNT_CONFIRMATION_ON",
        SETTING_SHOW_PET_WHEN_IDLE = "SETTING_SHOW_PET_WHEN_IDLE",
        SETTING_CAMERA_TILT_ON_DRAG = "SETTING_CAMERA_TILT_ON_DRAG";
    private const string DebugSpeedUpKey = "DEBUG_SETTING_SPEED_UP",
        LastLanguageKey = "LANGUAGE";

    public readonly record struct OnDebugPropsChangedEvent : IEvent;

    /// <summary>
    /// Cached so that the speed getters need not read the store; UpdateDebugProps refreshes it.
    /// </summary>
    private float _speedUp = 1;

    public bool IsPaymentGemConfirmationEnabled { get; private set; }
    public bool IsShowPetWhenIdleEnabled { get; private set; }
    public bool IsCameraTiltOnDragEnabled { get; private set; }

    private PrefsManager PrefsManager => context.PrefsManager;

    public void LoadSavedValues()
    {
        // The second argument holds for a player who has never chosen: everything starts on except
        // the payment confirmation.
        context.SoundManager.FxEnabled = PrefsManager.GetBoolOrDefault(SETTING_SOUND, true);
        context.SoundManager.MusicEnabled = PrefsManager.GetBoolOrDefault(SETTING_MUSIC, true);
        IsPaymentGemConfirmationEnabled = PrefsManager.GetBoolOrDefault(SETTING_PAYMENT_CONFIRMATION, false);
        IsShowPetWhenIdleEnabled = PrefsManager.GetBoolOrDefault(SETTING_SHOW_PET_WHEN_IDLE, true);
        IsCameraTiltOnDragEnabled = PrefsManager.GetBoolOrDefault(SETTING_CAMERA_TILT_ON_DRAG, true);
        InitLanguage();
        // Outside developer mode a stored speed-up is not picked up here, and the factor stays 1.
        if (context.GameModelContext.IsDeveloperMode)
            UpdateDebugProps();
    }

    // ---- sound and habits

    public bool IsSoundOn() => context.SoundManager.FxEnabled;

    public bool IsMusicOn() => context.SoundManager.MusicEnabled;

    public void SetSound(bool value)
    {
        PrefsManager.SetBool(SETTING_SOUND, value);
        context.SoundManager.FxEnabled = value;
    }

    public void SetMusic(bool value)
    {
        PrefsManager.SetBool(SETTING_MUSIC, value);
        context.SoundManager.MusicEnabled = value;
    }

    /// <summary>
    /// The assignment inside the argument sets the property and passes the same value on to the
    /// store.
    /// </summary>
    public void SetPaymentGemConfirmationOn(bool value) =>
        PrefsManager.SetBool(SETTING_PAYMENT_CONFIRMATION, IsPaymentGemConfirmationEnabled = value);

    public void SetShowPetWhenIdle(bool value) => PrefsManager.SetBool(SETTING_SHOW_PET_WHEN_IDLE, IsShowPetWhenIdleEnabled = value);

    public void SetCameraTiltOnDrag(bool value) => PrefsManager.SetBool(SETTING_CAMERA_TILT_ON_DRAG, IsCameraTiltOnDragEnabled = value);

    // ---- language

    /// <summary>An unknown language changes nothing.</summary>
    /// <param name="save">also tells the backend, so that it is the player's language everywhere</param>
    public void SetLanguage(string language, bool save)
    {
        if (!context.Localization.TryChangeLanguage(GetLanguagePath(language)))
            return;
        // Goes straight to Preferences, without the player's id, so that the next start can read
        // it before login.
        context.Host.Get<Preferences>().Set(LastLanguageKey, language);
        if (save)
            context.GameModelContext.Process(new ChangeLanguageInput(language), GameModelContext.CommandProcessorType.Server);
    }

    /// <summary>Until the player is known, the game speaks what was read here last, or the language of the device.</summary>
    public void SpeakBeforeLogin()
    {
        // The stored language wins; the device's is only the fallback when none is stored.
        string path = GetLanguagePath(context.Host.Get<Preferences>().Text(LastLanguageKey, GetLanguageByDevice()));
        if (context.Localization.LanguageFiles.Contains(path))
            context.Localization.TryChangeLanguage(path);
    }

    /// <summary>Somebody who has not been anywhere yet reads the language of the device, if the game speaks it.</summary>
    public void InitLanguage()
    {
        var player = context.GameModelContext.PlayerModelReadOnly;
        string chosen = player.Language ?? "EN",
            device = GetLanguageByDevice();
        // A new player without a language on a device set to "de": chosen is "EN", device is "DE",
        // and if that file exists, "DE" is set and sent to the backend. If it does not, or the
        // player has already been somewhere, chosen is set and nothing is sent.
        bool isNew = player.IsFirstLogin || player.LastVisitedLocationDefinitionId == null,
            changes = isNew && device != chosen && context.Localization.LanguageFiles.Contains(GetLanguagePath(device));
        SetLanguage(changes ? device : chosen, changes);
    }

    public static string GetLanguagePath(string language) => LocalizationConfigDefinition.PathOf(language);

    /// <summary>
    /// Three codes differ from their upper-case form: "cs" becomes "CZ", not "CS". Unlisted ones
    /// give "EN". The invariant form matters, as Turkish rules would turn "it" into "İT".
    /// </summary>
    public string GetLanguageByDevice() =>
        context.Host.Get<Application>().Language switch
        {
            "cs" => "CZ",
            "da" => "DK",
            "sv" => "SE",
            "ca" or "nl" or "fr" or "de" or "hu" or "it" or "pl" or "pt" or "ro" or "ru" or "sk" or "es" or "tr" => context
                .Host.Get<Application>()
                .Language.ToUpperInvariant(),
            _ => "EN",
        };

    // ---- speeds

    public bool DebugSpeedUp
    {
        get => PrefsManager.GetBool(DebugSpeedUpKey);
        set
        {
            // Must be stored before UpdateDebugProps, which reads the value back from the store.
            PrefsManager.SetBool(DebugSpeedUpKey, value);
            context.EventAggregator.TriggerAsync(new OnDebugPropsChangedEvent());
            UpdateDebugProps();
        }
    }

    /// <summary>
    /// Move, climb and drag speeds all share this factor, so switching it on makes each ten times
    /// as fast.
    /// </summary>
    public void UpdateDebugProps() => _speedUp = DebugSpeedUp ? 10 : 1;

    public float GetActorMoveSpeedMultiplier() => _speedUp;

    public float GetActorClimbSpeed() => _speedUp * Constants.ACTOR_CLIMB_SPEED;

    public float GetActorTileDragSpeed() => _speedUp * Constants.TILE_DRAG_SPEED;
}
