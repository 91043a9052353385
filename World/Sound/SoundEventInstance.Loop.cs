/*
 * Runs a loop as one routine: an optional intro, bodies round after round, then an outro.
 * BeginLoop resets the flags and starts it, and each piece after the first is scheduled on the
 * sound clock at `_nextTime`. Stopping mostly means clearing `_isLooping`: the routine sees that
 * when it next resumes, and the other flags decide whether the round is cut, heard out or left
 * without an outro.
 */
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Sound;

namespace Quarrymoor.World.Sound;

public sealed partial class SoundEventInstance
{
    private enum LoopStatus
    {
        intro,
        body,
        outro,
    }

    /// <summary>Seconds that a piece is handed over before its time: longer than a frame takes, also a slow one.</summary>
    private const double Ahead = .25,
        IntroLeftAfterStop = .1;

    private LoopStatus _status;
    private bool _isLooping,
        _isSilenced,
        _isLastRound;
    private double _nextTime;
    private Routine? _loop;

    private double Now => Host.Get<Sounds>().Time;

    /// <summary>
    /// A clip of 4 s at position 1 with pitch 1.5 ends 2 s from now; the floor of .01 keeps a pitch
    /// of zero from dividing by zero.
    /// </summary>
    private static double EndOf(Source source, double now) => now + (source.Clip!.Length - source.Position) / Math.Max(source.Pitch, .01);

    /// <summary>One that runs goes on.</summary>
    private void BeginLoop(SoundEventEmitter? emitter)
    {
        if (_isLooping || !Working)
            return;
        // After Stop the old routine may still be waiting to resume; left alive, it would share
        // `_status` and `_nextTime` with the new one.
        _loop?.End();
        _isLooping = true;
        _isSilenced = false;
        _isLastRound = false;
        _loop = Start(ProcessLoop(emitter));
    }

    internal void EndWithThisRound() => (_isLooping, _isLastRound) = (false, true);

    private IEnumerator<Wait> ProcessLoop(SoundEventEmitter? emitter)
    {
        var variation = ChooseNext(emitter);
        _nextTime = 0;
        // With neither intro, body nor outro it still enters the body stage, where FindBody looks
        // for a replacement.
        _status =
            variation.Intro != null ? LoopStatus.intro
            : variation.Body != null || variation.Outro == null ? LoopStatus.body
            : LoopStatus.outro;
        if (variation.Intro is { } intro)
        {
            var source = Sound(GetOrCreateAudioSource(), intro);
            while (_isLooping && source.Position < intro.Length - Ahead)
                yield return default;
            _nextTime = _isLooping ? EndOf(source, Now) : Now + IntroLeftAfterStop;
            if (!_isLooping)
                source.EndAt(_nextTime);
            else if (SoundEvent is { ChoiceMode: ChoiceMode.random, CycleMode: CycleMode.noncyclic })
                variation = ChooseNext(emitter);
            if (_isLooping)
                _status = LoopStatus.body;
        }
        // Skipped when stopped during the intro, as `_status` is then not body.
        for (Source? body = null; _status == LoopStatus.body; )
        {
            while (_isLooping && body is { IsPlaying: true } && Now + Ahead < _nextTime)
                yield return default;
            emitter?.OnLoopStart();
            if (!_isLooping)
            {
                // `_nextTime` stays at the end of this round, so the outro waits for it.
                if (_isLastRound)
                    break;
                _nextTime = Now;
                foreach (var data in _sources)
                    if (data.Source.IsPlaying)
                        data.Source.EndAt(_nextTime);
                break;
            }
            if (variation.Body == null)
            {
                if (FindBody() is not { } whole)
                    break;
                variation = whole;
            }
            body = Sound(GetOrCreateAudioSource(), variation.Body, _nextTime);
            _nextTime = EndOf(body, Now);
            if (SoundEvent.ChoiceMode == ChoiceMode.sequence)
                emitter?.SequenceLoopIncrement();
            // Chosen a round ahead, after the count has moved on; a stop during this round
            // therefore plays the outro of this next choice.
            variation = ChooseNext(emitter);
        }
        // OnLoopStart may lead to StopImmediate while this routine runs; the flag then keeps the
        // outro from sounding.
        if (variation.Outro != null && !_isSilenced)
            Sound(GetOrCreateAudioSource(), variation.Outro, _nextTime);
        if (_isLooping)
            emitter?.StopEvent(); // it has no body to go on with
        _isLooping = false;
    }

    /// <summary>
    /// With three variations, counts 2 and 3 give indexes 2 and 0; without an emitter a sequence
    /// stays at the first.
    /// </summary>
    private SoundVariation ChooseNext(SoundEventEmitter? emitter) =>
        SoundEvent.ChoiceMode == ChoiceMode.random
            ? SoundEvent.GetRandomVariation(Host.Random)
            : SoundEvent.Variations[(emitter?.SequencePlayedTimes ?? 0) % SoundEvent.Variations.Count];

    /// <summary>None of an event that has no body at all: its loop ends.</summary>
    private SoundVariation? FindBody()
    {
        Library.Log.LogImplementationWarning(
            $"Sound event {SoundEvent.Name} has some null body variations inside. Please remove it to save some CPU cycles."
        );
        var whole = SoundEvent.Variations.Where(static v => v.Body != null).ToArray();
        return whole.Length == 0 ? null : whole[Host.Random.Next(whole.Length)];
    }
}
