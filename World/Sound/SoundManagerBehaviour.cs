/*
 * Turns the two sound switches and the advertisement mute into mixer volumes, and turns screen and
 * popup events into calls on the sound manager. On creation it registers itself there, which sends
 * the stored switches straight back through Set, and then subscribes to the events. The handlers
 * hold no state; which sound is wanted is decided in the manager.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Screens;

namespace Quarrymoor.World.Sound;

/// <summary>Hands the switches to the mixer, and lets it be heard when screens and popups come and go.</summary>
public sealed class SoundManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const string MasterVolumeName = "MasterVolume",
        MusicVolumeName = "MusicVolume",
        SoundFXVolumeName = "SoundFXVolume";
    /// <summary>
    /// The mixer counts from 0 as open, so 0 here must not be read as silence.
    /// </summary>
    private const float Silent = -80;

    public bool IsFxActive { get; private set; }
    public bool IsMusicActive { get; private set; }

    /// <summary>
    /// Mute touches the master volume alone, so both properties still report the switches during an
    /// advertisement. With fx on, music off and mute on, master and music go to -80, effects stay
    /// at 0 and IsFxActive is true.
    /// </summary>
    public void Set(bool fx, bool music, bool mute)
    {
        (IsFxActive, IsMusicActive) = (fx, music);
        var sounds = Host.Get<Sounds>();
        sounds.SetVolume(MasterVolumeName, mute ? Silent : 0);
        sounds.SetVolume(MusicVolumeName, music ? 0 : Silent);
        sounds.SetVolume(SoundFXVolumeName, fx ? 0 : Silent);
    }

    protected override void OnCreate()
    {
        // This calls Set before it returns, so the mixer must already be obtainable from the host.
        Context.SoundManager.RegisterBehaviour(this);
        RegisterEvent<OnScreenChangedEvent>(OnScreenChanged);
        RegisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        RegisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<OnScreenChangedEvent>(OnScreenChanged);
        UnregisterEvent<OnPopupOpenedEvent>(OnPopupOpened);
        UnregisterEvent<PopupClosedEvent>(OnPopupClosed);
    }

    private static void OnScreenChanged(OnScreenChangedEvent e)
    {
        var manager = Context.SoundManager;
        switch (e.ToScreen)
        {
            case ScreenEnum.Empty:
                manager.StopAll();
                break;
            // Without ids this still stops the previous screen and makes "ingame" the wanted one,
            // so camp sounds that finish loading late do not start.
            case ScreenEnum.InGame:
                manager.PlayInGameScreen();
                break;
            case ScreenEnum.Camp:
                manager.PlayCampScreen();
                break;
            case ScreenEnum.Map:
                manager.PlayMapScreen();
                break;
            case ScreenEnum.CharacterCreation:
                manager.PlayCharacterCreationScreen();
                break;
            // A new screen needs its own case here, even if it is to be silent, or changing to it
            // throws.
            default:
                throw new ArgumentOutOfRangeException(nameof(e), e.ToScreen, "Nobody knows how that screen sounds.");
        }
    }

    private static void OnPopupOpened(OnPopupOpenedEvent e)
    {
        if (e.Popup is not LoadingPopupBehaviour)
            Context.SoundManager.PlayOneShotUI("sounds-ui/popup_open.asset");
    }

    private static void OnPopupClosed(PopupClosedEvent e)
    {
        if (e.Popup is not LoadingPopupBehaviour)
            Context.SoundManager.PlayOneShotUI("sounds-ui/popup_close.asset");
    }
}
