using Quarrymoor.Engine;
using Quarrymoor.Model.Definitions;

namespace Quarrymoor.World.Sound;

/// <summary>Plays the sounds of moving things, by their numbers in the table of sounds.</summary>
public interface IAnimationSoundHandler
{
    void SoundStop(int soundId);
    void PlaySound(int soundId, Transform transform);
}

/// <summary>Numbers without a row are silent.</summary>
internal sealed class AnimationSoundHandler(SoundManager manager, GameDefinitions definitions) : IAnimationSoundHandler
{
    public void SoundStop(int soundId) { }

    public void PlaySound(int soundId, Transform transform)
    {
        if (definitions.GetSoundDefinition(soundId) is { } sound)
            manager.PlayOneShotEmitter(sound.Path, transform.Position);
    }
}
