using Quarrymoor.Engine;

namespace Quarrymoor.World.Sound;

/// <param name="AmbientId">address of a sound event, or null; so is the next</param>
public readonly record struct ScreenSoundsDefinition(string ScreenId, string? AmbientId, string? MusicId);

/// <summary>What goes on and on while a screen is shown: its ambience and its tune. Made on the first visit, then kept.</summary>
internal sealed class ScreenSounds
{
    private readonly SceneObject _object;
    private SoundEventEmitter? _ambientEmitter,
        _musicEmitter;

    public ScreenSounds(Host host, ScreenSoundsDefinition definition) =>
        (_object, Definition) = (host.Create("ScreenSounds-" + definition.ScreenId), definition);

    public ScreenSoundsDefinition Definition { get; }

    /// <summary>What cannot be found is left out until the next visit, and the other one plays.</summary>
    public async Task FindMissing(SoundManager manager)
    {
        var ambient = _ambientEmitter == null ? await Find(manager, Definition.AmbientId) : null;
        var music = _musicEmitter == null ? await Find(manager, Definition.MusicId) : null;
        if (!_object.Alive())
            return;
        if (ambient != null)
            _ambientEmitter ??= Loop(ambient); // somebody else may have asked meanwhile
        if (music != null)
            _musicEmitter ??= Loop(music);
    }

    private static async Task<SoundEvent?> Find(SoundManager manager, string? soundId) =>
        soundId == null ? null : await manager.GetSoundEvent(soundId);

    private SoundEventEmitter Loop(SoundEvent found) =>
        _object.Add<SoundEventEmitter>(e => (e.SoundEvent, e.Playmode) = (found, EmitterPlayMode.ForceLoop));

    public void PlaySounds()
    {
        _ambientEmitter?.PlayEvent(0);
        _musicEmitter?.PlayEvent(0);
    }

    public void StopSounds()
    {
        _ambientEmitter?.StopEvent();
        _musicEmitter?.StopEvent();
    }

    public void Destroy() => _object.Destroy();
}
