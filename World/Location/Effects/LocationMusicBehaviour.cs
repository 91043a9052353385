/*
 * Plays the one tune of a location and fades it with what happens on screen. SetData must come
 * before OnStart, because Begin reads tune and volume from the model; Update then moves the
 * loudness towards its goal frame by frame through PlaceSound.Step.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World.Popups;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// The tune of the place, for as long as the location stands: lower while somebody speaks, gone behind the loading picture. Scripts may
/// change it, and the location remembers that.
/// </summary>
public sealed class LocationMusicBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float UnderSpeech = .4f;

    private readonly PlaceSound _music = new(Context);
    private IReadOnlyLocationModel _locationModel = null!;

    public void SetData(IReadOnlyLocationModel locationModel) => _locationModel = locationModel;

    protected override void OnStart() => Begin();

    internal void Change(ActionSoundPayload change)
    {
        // Other changes start again from the model, not from the payload, so the model must
        // already hold them.
        if (change.ActionSoundType == ActionSoundTypeEnum.MusicSetVolume)
            _music.Volume = change.Volume;
        else
            Begin();
    }

    private void Begin()
    {
        var now = _locationModel.GetMusic();
        _music.Volume = now.Volume;
        if (
            now is { IsPlaying: true, MusicAssetId: { } tune }
            && _locationModel.LocationDefinitions!.GetLocationSoundDefinition(tune)?.GetPayload() is { } sound
        )
            _music.Play(sound, Object, isSoft: true).Forget();
        else
            _music.Stop();
    }

    protected override void Update()
    {
        bool isHidden = Context.PopupManager.IsVisible<LoadingPopupBehaviour>(),
            speaks = Context.Find<ILocationPopups>()?.IsSpeechOpen == true;
        // The loading popup outweighs speech. At volume .5, speech gives a goal of .2, reached
        // after about .24 seconds, since a full swing takes .8.
        _music.Step(
            isHidden ? 0
                : speaks ? UnderSpeech
                : 1,
            Host.Clock.Delta
        );
    }

    /// <summary>
    /// Also discards a tune that is still being read.
    /// </summary>
    protected override void OnDestroy() => _music.Stop();
}
