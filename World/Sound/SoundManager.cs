using System.Numerics;
using Quarrymoor.Engine;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Sound;

/// <summary>
/// Everything that the game lets be heard goes through here, by the address of a sound event. It keeps the player's two switches,
/// and changes ambience and tune with the screen. What cannot be found is silent and named once in the log.
/// </summary>
public sealed class SoundManager(PresentationContext context) : IDisposable
{
    private readonly Dictionary<string, ScreenSounds> _screens = [];
    private bool _fxEnabled = true,
        _musicEnabled = true,
        _videoRewardMute;
    private string? _wanted;
    private IAnimationSoundHandler? _animationSoundHandler;

    public SoundManagerBehaviour? ActiveBehaviour { get; private set; }
    private SoundEventManager Library => context.Host.Get<SoundEventManager>();

    // ---- switches: they work as soon as the scene of the game stands

    public bool FxEnabled
    {
        get => ActiveBehaviour is { IsFxActive: true };
        set
        {
            _fxEnabled = value;
            UpdateBehaviourActive();
        }
    }
    public bool MusicEnabled
    {
        get => ActiveBehaviour is { IsMusicActive: true };
        set
        {
            _musicEnabled = value;
            UpdateBehaviourActive();
        }
    }

    /// <summary>Nothing of the game is heard while an advertisement runs.</summary>
    public void SetAdOverlayMute(bool value)
    {
        _videoRewardMute = value;
        UpdateBehaviourActive();
    }

    public void RegisterBehaviour(SoundManagerBehaviour behaviour)
    {
        ActiveBehaviour = behaviour;
        UpdateBehaviourActive();
    }

    private void UpdateBehaviourActive()
    {
        if (ActiveBehaviour.Alive())
            ActiveBehaviour.Set(_fxEnabled, _musicEnabled, _videoRewardMute);
    }

    // ---- once

    public async Task<SoundEvent?> GetSoundEvent(string assetId)
    {
        var assets = context.Host.Get<Assets>();
        var found = await assets.Load<SoundEvent>(assetId).Task;
        if (found != null)
            return found;
        assets.Miss(nameof(SoundEvent), assetId);
        assets.Release<SoundEvent>(assetId); // the next one who asks may be luckier
        return null;
    }

    public void PlayOneShotUI(string assetId) => PlayAt(assetId, default).Forget();

    /// <returns>what plays, or null</returns>
    public async Task<SoundEventInstance?> PlayOneShotUI2(string assetId, float volume = 1, float delay = 0) =>
        await GetSoundEvent(assetId) is { } found ? Library.PlayOneShot(found, volume, delay) : null;

    /// <summary>It stays where it began and rings out also when what made it is gone, as a stone that breaks.</summary>
    public void PlayOneShotEmitter(string soundId, Vector3 place) => PlayAt(soundId, place).Forget();

    private async Task PlayAt(string soundId, Vector3 place)
    {
        if (await GetSoundEvent(soundId) is { } found)
            Library.PlayNext(found, place);
    }

    // ---- for as long as somebody wants

    /// <summary>Silent until it is played; whoever asked for it keeps it.</summary>
    public async Task<SoundEventLoopEmitterWrapper?> CreateSoundEmitter(string soundId, SceneObject? at, bool loop)
    {
        if (!at.Alive())
            Log.Warning("Missing Emitter for " + soundId);
        else if (await GetSoundEvent(soundId) is { } found && at.Alive())
            return new(
                at.Add<SoundEventEmitter>(e =>
                    (e.SoundEvent, e.Playmode) = (found, loop ? EmitterPlayMode.ForceLoop : EmitterPlayMode.InheritFromEvent)
                )
            );
        return null;
    }

    public static void DestroySoundEmitter(SoundEventLoopEmitterWrapper? wrapper) => wrapper?.Destroy();

    public IAnimationSoundHandler GetAnimationSoundHandler() =>
        _animationSoundHandler ??= new AnimationSoundHandler(this, context.GameModelContext.Definitions);

    // ---- screens

    public void StopAll()
    {
        Log.Debug("StopAll");
        _wanted = null;
        foreach (var screen in _screens.Values)
            screen.StopSounds();
    }

    /// <summary>What is heard inside a location is the location's own.</summary>
    public void PlayInGameScreen(string? ambientId = null, string? musicId = null) => Show(new("ingame", ambientId, musicId));

    public void PlayCampScreen() => Show(new("camp", "sounds-ambients/camp.asset", "sound-music/music_camp.asset"));

    public void PlayMapScreen() => Show(new("map", "sounds-ambients/forest.asset", "sound-music/music_map.asset"));

    public void PlayCharacterCreationScreen() => StopAll();

    private void Show(ScreenSoundsDefinition screen)
    {
        StopAll();
        _wanted = screen.ScreenId;
        Play(screen).Forget();
    }

    private async Task Play(ScreenSoundsDefinition screen)
    {
        if (!_screens.TryGetValue(screen.ScreenId, out var sounds))
            _screens[screen.ScreenId] = sounds = new(context.Host, screen);
        await sounds.FindMissing(this);
        if (_wanted == screen.ScreenId)
            sounds.PlaySounds();
    }

    public void Dispose()
    {
        _wanted = null;
        foreach (var screen in _screens.Values)
            screen.Destroy();
    }
}
