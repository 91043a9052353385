using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Popups;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// The tune and the air of the place, for as long as the location stands: lower while somebody speaks, gone behind the loading
/// picture.
/// </summary>
public sealed class LocationMusicBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const float UnderSpeech = .4f, Seconds = .8f;

    private SoundEventLoopEmitterWrapper? _music, _ambience;
    private float _musicVolume, _ambienceVolume;
    private IReadOnlyLocationModel _locationModel = null!;

    public void SetData(IReadOnlyLocationModel locationModel) => _locationModel = locationModel;

    protected override void OnStart() => Begin().Forget();

    private async Task Begin()
    {
        var sounds = Context.SoundManager;                                  // the game may begin anew while they are read
        var place = _locationModel.LocationDefinitions!;
        _music = await Silent(sounds, place.GetLocationDefinition().Payload?.Music.DefaultMusicAssetId is { } tune
            ? place.GetLocationSoundDefinition(tune) : null);
        _ambience = await Silent(sounds, place.GetLocationSoundDefinitions().Find(static s =>
            s.GetPayload() is { SoundType: SoundTypeEnum.Ambient, PlaysOnLocationEntered: true, IsLocalized: false }));
        if (!this.Alive()) return;
        _ambience?.Play();
        _music?.Play();
    }

    private async Task<SoundEventLoopEmitterWrapper?> Silent(SoundManager sounds, LocationSoundDefinition? row)
    {
        if (row?.GetPayload() is not { } sound || Context.GameModelContext.Definitions.GetSoundDefinition(sound.DefId.Id) is not { } found)
            return null;
        var made = await sounds.CreateSoundEmitter(found.Path, Object, loop: true);
        if (made != null) made.Volume = 0;
        return made;
    }

    protected override void Update()
    {
        bool isHidden = Context.PopupManager.IsVisible<LoadingPopupBehaviour>(),
            speaks = Context.Find<ILocationPopups>()?.IsSpeechOpen == true;
        Move(_music, ref _musicVolume, isHidden ? 0 : speaks ? UnderSpeech : 1);
        Move(_ambience, ref _ambienceVolume, isHidden ? 0 : 1);
    }

    private void Move(SoundEventLoopEmitterWrapper? sound, ref float volume, float wanted)
    {
        if (sound == null || volume == wanted) return;
        float step = Host.Clock.Delta / Seconds;
        sound.Volume = volume += Math.Clamp(wanted - volume, -step, step);
    }
}
