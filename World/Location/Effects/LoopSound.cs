using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A sound that goes on while something moves; a number that names none is silent.</summary>
internal sealed class LoopSound(LocationObjectBaseBehaviour owner, int soundId)
{
    private Source? _source;

    public void Play()
    {
        if (LocationObjectBaseBehaviour.Context.GameModelContext.Definitions.GetSoundDefinition(soundId) is not { } sound) return;
        _source ??= owner.Object.Add<Source>(s => (s.Clip, s.Loop, s.Blend) = (owner.Host.Get<Assets>().Get<SoundClip>(sound.Path), true, 1));
        _source.Play();
    }

    public void Stop() => _source?.Stop();
}

/// <summary>Plays sounds of the game's table once, where something stands.</summary>
internal sealed class SoundsAt(LocationObjectBaseBehaviour owner) : Visuals.ISoundHandler
{
    private Source? _source;

    public void PlaySound(int soundId)
    {
        if (LocationObjectBaseBehaviour.Context.GameModelContext.Definitions.GetSoundDefinition(soundId) is not { } sound) return;
        // what stands there may be on its way out, as a stone that breaks
        _source ??= owner.Object.Parent!.Add("Sound", o => o.Transform.Position = owner.Transform.Position).Add<Source>(s => s.Blend = 1);
        _source.Clip = owner.Host.Get<Assets>().Get<SoundClip>(sound.Path);
        _source.Play();
    }
}
