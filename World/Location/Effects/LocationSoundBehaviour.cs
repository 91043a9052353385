/*
 * Plays one defined sound of a location, from a thing, a spot on the ground or the camera. SetData
 * supplies model and definition before OnStart, which resumes the sound if the model says that it
 * is playing. Later script changes arrive through Change, and Update fades the sound out behind
 * the loading popup and in again afterwards.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Popups;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// A sound of the place: its air, or what comes from a thing in it. Whether it goes on, and how loud, the location knows; what a script
/// wants to be heard once is heard once.
/// </summary>
public sealed class LocationSoundBehaviour : ThornEngineBehavior<PresentationContext>, ILocationSoundObject
{
    private readonly PlaceSound _sound = new(Context);
    private IReadOnlyLocationModel _locationModel = null!;
    private LocationSoundDefinition _definition = null!;
    private SoundDefinitionPayload _payload = null!;

    /// <summary>
    /// Made on first use and then kept, so callers get the same wrapper each time.
    /// </summary>
    ISceneTransform ILocationSoundObject.Transform => field ??= new LocationObjectBaseBehaviour.ScenePlace(Transform);

    public void SetData(IReadOnlyLocationModel locationModel, LocationSoundDefinition definition)
    {
        (_locationModel, _definition) = (locationModel, definition);
        // A definition without a payload gets an empty one, so the code below needs no null
        // checks.
        _payload = definition.GetPayload() ?? new();
    }

    protected override void OnStart()
    {
        var now = _locationModel.GetSound(_definition.SoundId);
        _sound.Volume = now.Volume;
        if (now.IsPlaying)
            Play(isSoft: true);
    }

    internal void Change(ActionSoundPayload change)
    {
        // Volume only sets a new goal, which Step approaches gradually. Play begins at once at the
        // set volume and replaces a sound that is still running; types not listed here do nothing.
        if (change.ActionSoundType == ActionSoundTypeEnum.SoundSetVolume)
            _sound.Volume = change.Volume;
        else if (change.ActionSoundType == ActionSoundTypeEnum.SoundPlay)
            Play(isSoft: false);
        else if (change.ActionSoundType == ActionSoundTypeEnum.SoundStop)
            _sound.Stop();
    }

    private void Play(bool isSoft) => _sound.Play(_payload, Origin(), isSoft).Forget();

    /// <summary>What comes from nowhere goes with the camera.</summary>
    private SceneObject Origin()
    {
        // Without a camera to follow, the sound stays on this object.
        if (_payload is not { IsLocalized: true, EmissionTarget: { } target })
            return Context.LocationInitializerManagerBehaviour?.Camera.Object ?? Object;
        // Coming from the thing's own object, the sound has that object as its source instead of a
        // fixed point.
        if (_locationModel.LocationPresentationModel.GetLocationObjectByPosition(target) is Component thing)
            return thing.Object;
        // Nothing stands there, so this object itself is moved to the target and becomes the
        // source.
        Transform.Position = _locationModel.GetPositionWorld(target);
        return Object;
    }

    protected override void Update() => _sound.Step(Context.PopupManager.IsVisible<LoadingPopupBehaviour>() ? 0 : 1, Host.Clock.Delta);

    protected override void OnDestroy() => _sound.Stop();
}
