/*
 * Plays sound events through emitters and the library, and judges them by the samples that come
 * out of the mixer. The constructor hooks a listener to the host's sounds, which gathers one
 * channel in _heard while Run and Step move time on. Tests then compare the order of levels, the
 * loudest sample or the last one. Since xUnit builds a new instance for each case, neither the
 * host nor the recorded samples pass from one case to another.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Quarrymoor.World.Sound;
using Xunit;

namespace Quarrymoor.Rules.Sound;

/// <summary>
/// Sound events on the real mixer, in stepped time. Every clip is one steady level, so the samples tell which of them is heard.
/// </summary>
public sealed class SoundEventTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly List<float> _heard = [];

    public SoundEventTests() =>
        _run.Host.Get<Sounds>().Listener = samples =>
        {
            // The samples of both channels alternate, so a stride of two keeps one of them and an
            // index in _heard counts moments.
            for (int i = 0; i < samples.Length; i += 2)
                _heard.Add(samples.Span[i]);
        };

    public void Dispose() => _run.Dispose();

    private SoundEventManager Library => _run.Host.Get<SoundEventManager>();

    /// <summary>
    /// A level has to stay below 1, because 32768 does not fit into a short. For example .1 becomes
    /// 3276, which is heard as .09998 and rounded back to .1 by the tests.
    /// </summary>
    private static SoundClip Level(float level, double seconds) =>
        new($"{level}", [.. Enumerable.Repeat((short)(level * 32768), (int)(seconds * Mixer.Rate))]);

    /// <summary>
    /// A variation takes its main clip first, then the intro, then the outro; here there is only
    /// the main one.
    /// </summary>
    private static SoundVariation Once(float level, double seconds = .1) => new(Level(level, seconds));

    private SoundEventEmitter Emitter(SoundEvent sound, EmitterPlayMode mode = EmitterPlayMode.InheritFromEvent) =>
        _run.Host.Create("Bell").Add<SoundEventEmitter>(e => (e.SoundEvent, e.Playmode) = (sound, mode));

    /// <summary>The levels that were heard one after the other, without the few milliseconds in which they change.</summary>
    private List<float> Levels()
    {
        var levels = new List<float>();
        // Looks at every 240th sample and takes it only if the one 200 before is just as loud,
        // which skips the ramps. Starting at 480 keeps that look back inside the list. A silence
        // of 440 samples or more is certain to show up as a 0, a shorter one may slip through.
        for (int i = 480; i < _heard.Count; i += 240)
        {
            float level = MathF.Round(_heard[i], 2);
            if (MathF.Abs(_heard[i] - _heard[i - 200]) < .001f && (levels.Count == 0 || levels[^1] != level))
                levels.Add(level);
        }
        return levels;
    }

    [Theory]
    [InlineData(1 / 60.0)]
    // the sound card goes on while the game can hardly follow
    [InlineData(1 / 5.0)]
    public void ALoopHasNoGapsAndEndsWithItsOutro(double frame)
    {
        var emitter = Emitter(new("loop", [new(Level(.2f, .5), Level(.1f, .6), Level(.3f, .4))]) { EventType = SoundEventType.loop });
        emitter.PlayEvent(0);
        var sounds = _run.Host.Get<Sounds>();
        // From here on the test takes the part of the card: the local Run pulls the samples from
        // the mixer and records them itself.
        sounds.HasCard = true;
        void Run(double seconds)
        {
            // Rounded to whole moments before doubling, so the buffer holds complete pairs.
            var samples = new float[(int)(frame * Mixer.Rate) * 2];
            for (double t = 0; t < seconds; t += frame)
            {
                // The game gets one turn and then a whole frame is rendered. With frames of .2 s
                // the end of the .6 s intro or of a .5 s round can fall inside one, so what
                // follows must already be known to the mixer.
                _run.Host.RunFrame(frame);
                sounds.Mixer.Render(samples);
                _heard.AddRange(samples.Where((_, i) => i % 2 == 0));
            }
        }
        // After the intro 1.9 s are left, which is more than three rounds of .5 s. A gap between
        // them would put another 0 into the list.
        Run(2.5);
        Assert.Equal([0, .1f, .2f], Levels());
        emitter.StopEvent();
        Run(1.2);
        Assert.Equal([0, .1f, .2f, .3f, 0], Levels());
        Assert.False(emitter.IsPlaying);
    }

    [Fact]
    public void AStopDuringTheIntroLeadsToTheOutro()
    {
        var emitter = Emitter(new("loop", [new(Level(.2f, .5), Level(.1f, 1), Level(.3f, .2))]) { EventType = SoundEventType.loop });
        emitter.PlayEvent(0);
        // The stop comes .3 s into an intro of 1 s. Were it played out, .7 s would remain and the
        // outro could not be heard within the .6 s that follow.
        _run.Run(.3);
        emitter.StopEvent();
        _run.Run(.6);
        Assert.Equal([0, .1f, .3f, 0], Levels());
    }

    [Theory]
    [InlineData(CycleMode.cyclic, new[] { .1f, .2f, .3f, .1f, .2f })]
    [InlineData(CycleMode.noncyclic, new[] { .1f, .2f, .3f, .3f, .3f })]
    public void ASequenceGoesOnWithEachPlay(CycleMode cycle, float[] expected)
    {
        var emitter = Emitter(new("steps", [Once(.1f), Once(.2f), Once(.3f)]) { ChoiceMode = ChoiceMode.sequence, CycleMode = cycle });
        for (int i = 0; i < expected.Length; i++)
        {
            // Without this the maximum would still find the louder steps of earlier plays.
            _heard.Clear();
            emitter.PlayEvent(0);
            _run.Run(.2);
            Assert.Equal(expected[i], MathF.Round(_heard.Max(), 2));
        }
        // Counts plays, not the place in the sequence, so it reaches 5 with three variations in
        // either mode.
        Assert.Equal(5, emitter.SequencePlayedTimes);
    }

    [Fact]
    public void ASequenceThatIsOnlyNamedGoesOnToo()
    {
        // There is no emitter to remember the place here. With a single instance, each play also
        // needs the one before it to have been given back.
        var steps = new SoundEvent("steps", [Once(.1f), Once(.2f)]) { ChoiceMode = ChoiceMode.sequence, MaxCount = 1 };
        foreach (float expected in new[] { .1f, .2f, .1f })
        {
            _heard.Clear();
            Assert.NotNull(Library.PlayNext(steps, default));
            _run.Run(.2);
            Assert.Equal(expected, MathF.Round(_heard.Max(), 2));
        }
    }

    [Fact]
    public void OnlySoManySoundAtATimeAndThoseThatFallSilentAreLentAgain()
    {
        var sound = new SoundEvent("dig", [Once(.1f, .3)]) { MaxCount = 2 };
        Assert.NotNull(Library.PlayOneShot(sound));
        Assert.Equal("BEGIN: all/avail/taken 2 2 0; END: all/avail/taken 2 1 1", Library.Log.Messages.Last());
        Assert.NotNull(Library.PlayOneShot(sound));
        Assert.Null(Library.PlayOneShot(sound));
        Assert.StartsWith("Ran out of instances for event dig!", Library.Log.Messages.Last());
        // Longer than the .3 s clips, so both instances are free again. The loop below is
        // therefore refused for its type and not for want of an instance.
        _run.Run(.5);
        Assert.NotNull(Library.PlayOneShot(sound));
        Assert.Null(Library.PlayOneShot(sound with { EventType = SoundEventType.loop }));
    }

    [Fact]
    public void ThingsThatGoTakeNoSoundWithThemForGood()
    {
        // One instance and a clip of 5 s: the second and third emitter can only play if destroying
        // the one before gives the instance back early.
        var sound = new SoundEvent("door", [Once(.1f, 5)]) { MaxCount = 1 };
        for (int i = 0; i < 3; i++)
        {
            var emitter = Emitter(sound);
            emitter.PlayEvent(0);
            _run.Step(3);
            Assert.True(emitter.IsPlaying);
            emitter.Object.Destroy();
            _run.Step(3);
        }
    }

    [Fact]
    public void ADelayedStartCanBeCancelledAndVolumeFollowsAtOnce()
    {
        var emitter = Emitter(new("wind", [Once(.4f, .2)]), EmitterPlayMode.ForceLoop);
        emitter.PlayEvent(.3f);
        _run.Run(.1);
        emitter.StopEventImmediate();
        _run.Run(.5);
        // Max throws on an empty list, so this also shows that silence was recorded while nothing
        // played.
        Assert.Equal(0, _heard.Max());
        emitter.PlayEvent(0);
        // Longer than the .2 s clip, so a last sample of .4 means that it loops. The volume then
        // acts on the running sound: .4 * .25 = .1.
        _run.Run(.5);
        Assert.Equal(.4f, _heard[^1], .01f);
        emitter.EmitterVolume = .25f;
        _run.Step(3);
        Assert.Equal(.1f, _heard[^1], .01f);
    }

    [Fact]
    public void WhatIsReturnedBeforeItBeganIsNeverHeard()
    {
        var sound = new SoundEvent("late", [Once(.3f)]) { MaxCount = 1 };
        // Given back while its delay still runs. The instance can be lent at once, and the start
        // that was planned for it must not happen any more.
        Library.PlayOneShot(sound, delay: .2f)!.DetachToPool();
        Assert.NotNull(Library.GetFromPool(sound));
        _run.Run(.5);
        Assert.Equal(0, _heard.Max());
    }

    /// <summary>Once each, and whoever wished for them does not ask again in every frame.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(2, false)]
    [InlineData(2, true)]
    public void AnEventWithNothingToGoOnWithIsNamedOnce(int variations, bool hasIntro)
    {
        var sound = new SoundEvent(
            "empty",
            [.. Enumerable.Range(0, variations).Select(_ => new SoundVariation(null, hasIntro ? Level(.2f, .1) : null))]
        );
        var emitter = Emitter(sound, EmitterPlayMode.ForceLoop);
        emitter.PlayEvent(0);
        // Many frames pass, yet one message is expected, because the emitter gives up its wish to
        // play after the first failure. An intro is still heard once before that.
        _run.Run(1);
        Assert.False(emitter.ShouldBePlaying || emitter.IsPlaying);
        Assert.Single(Library.Log.Messages, m => m.StartsWith("Sound event empty has "));
        Assert.Equal(hasIntro ? [0, .2f, 0] : [0], Levels());
    }

    [Fact]
    public void AHandleCountsItsRoundsAndIsSilentAtOnce()
    {
        var handle = new SoundEventLoopEmitterWrapper(Emitter(new("drag", [Once(.2f, .5)]), EmitterPlayMode.ForceLoop));
        for (int again = 0; again < 2; again++)
        {
            handle.Play();
            // Rounds begin at about 0, .5 and 1 s, which makes 3. The second pass shows that
            // stopping sets the count back.
            _run.Run(1.1);
            Assert.Equal(3, handle.Count);
            handle.Stop();
            _run.Step(2);
            Assert.Equal((0, false, 0f), (handle.Count, handle.IsPlaying, _heard[^1]));
        }
    }
}
