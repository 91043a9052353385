using Quarrymoor.Engine;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A sound that goes on while something moves; a number that names none is silent.</summary>
internal sealed class LoopSound(LocationObjectBaseBehaviour owner, int soundId)
{
    /// <summary>Asked for once: a second wish, while the sound is still being read, must not make another one that nobody stops.</summary>
    private Task<SoundEventLoopEmitterWrapper?>? _asked;
    private SoundEventLoopEmitterWrapper? _emitter;
    private bool _wanted;

    public void Play()
    {
        _wanted = true;
        Begin().Forget();
    }

    private async Task Begin()
    {
        var context = LocationObjectBaseBehaviour.Context;
        if (context.GameModelContext.Definitions.GetSoundDefinition(soundId) is not { } sound)
            return;
        _emitter = await (_asked ??= context.SoundManager.CreateSoundEmitter(sound.Path, owner.Object, loop: true));
        if (_emitter == null)
            _asked = null;
        else if (_wanted)
            _emitter.Play();
    }

    public void Stop()
    {
        _wanted = false;
        _emitter?.Stop();
    }
}
