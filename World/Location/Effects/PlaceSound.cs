using Quarrymoor.Engine;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.World.Sound;

namespace Quarrymoor.World.Location.Effects;

/// <summary>
/// One sound of a place, as its row says. It comes and goes softly, and the last wish counts, also while the sound is still being read.
/// </summary>
internal sealed class PlaceSound(PresentationContext context)
{
    private const float Seconds = .8f;

    private SoundEventLoopEmitterWrapper? _emitter;
    private int _wishes;

    /// <summary>How loud a script wants it.</summary>
    public float Volume { get; set; } = 1;

    /// <param name="isSoft">it grows from silence</param>
    public async Task Play(SoundDefinitionPayload sound, SceneObject from, bool isSoft)
    {
        Stop();
        int wish = _wishes;
        if (context.GameModelContext.Definitions.GetSoundDefinition(sound.DefId.Id) is not { } found)
            return;
        var made = await context.SoundManager.CreateSoundEmitter(found.Path, from, loop: sound.IsLooping && sound.LoopCount != 1);
        if (wish != _wishes)
            SoundManager.DestroySoundEmitter(made);
        if (wish != _wishes || (_emitter = made) == null)
            return;
        if (sound.LoopCount > 0)
            made!.SetOnEmitterStartCallback(() =>
            {
                if (made.Count > sound.LoopCount)
                    made.EndWithThisRound();
            });
        made!.Volume = isSoft ? 0 : Volume;
        made.Play();
    }

    /// <summary>At once.</summary>
    public void Stop()
    {
        _wishes++;
        SoundManager.DestroySoundEmitter(_emitter);
        _emitter = null;
    }

    /// <param name="share">of its loudness that the moment leaves it</param>
    public void Step(float share, float delta)
    {
        if (_emitter == null || _emitter.Volume is var now && now == Volume * share)
            return;
        float step = delta / Seconds;
        _emitter.Volume = now + Math.Clamp(Volume * share - now, -step, step);
    }
}
