using Quarrymoor.Engine;
using Quarrymoor.World.Location.Objects;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Location.Effects;

/// <summary>A sound that goes on while something moves; a number that names none is silent.</summary>
internal sealed class LoopSound(LocationObjectBaseBehaviour owner, int soundId)
{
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
        if (context.GameModelContext.Definitions.GetSoundDefinition(soundId) is not { } sound) return;
        _emitter ??= await context.SoundManager.CreateSoundEmitter(sound.Path, owner.Object, loop: true);
        if (_wanted) _emitter?.Play();
    }

    public void Stop()
    {
        _wanted = false;
        _emitter?.Stop();
    }
}
