using Quarrymoor.Engine;

namespace Quarrymoor.World.Sound;

/// <param name="AmbientId">address of a sound event, or null; so is the next</param>
public readonly record struct ScreenSoundsDefinition(string ScreenId, string? AmbientId, string? MusicId);

/// <summary>What goes on and on while a screen is shown: its ambience and its tune. Made on the first visit, then kept.</summary>
internal sealed class ScreenSounds
{
    private readonly SceneObject _object;
    private SoundEventEmitter? _ambientEmitter, _musicEmitter;

    private ScreenSounds(Host host, string screen) => _object = host.Create("ScreenSounds-" + screen);

    public static async Task<ScreenSounds> Create(SoundManager manager, Host host, ScreenSoundsDefinition definition)
    {
        var sounds = new ScreenSounds(host, definition.ScreenId);
        sounds._ambientEmitter = await sounds.CreateEmitter(manager, definition.AmbientId);
        sounds._musicEmitter = await sounds.CreateEmitter(manager, definition.MusicId);
        return sounds;
    }

    /// <summary>What cannot be found is left out, and the other one plays.</summary>
    private async Task<SoundEventEmitter?> CreateEmitter(SoundManager manager, string? soundId) =>
        soundId != null && await manager.GetSoundEvent(soundId) is { } found && _object.Alive()
        ? _object.Add<SoundEventEmitter>(e => (e.SoundEvent, e.Playmode) = (found, EmitterPlayMode.ForceLoop)) : null;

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
