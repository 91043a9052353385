/*
 * Plays short computed clips in a HeadlessHost and checks the mixed output as plain numbers.
 * Listen hooks a listener to Sounds before the first frame, so that an index in the heard list can
 * be matched to a time on the Sounds clock. The tests then start, schedule or stop Source
 * components, move time on with Step or RunFrame, and look through the list for holes, jumps or
 * wrong levels. The clips are mostly flat or counting, so the right value at a given place can be
 * worked out beforehand.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Xunit;

namespace Quarrymoor.Rules.Engine;

/// <summary>The mixed samples themselves: no gap, no click, no cut.</summary>
public sealed class SoundTests
{
    /// <summary>A clip whose samples count up, so that every one of them can be told from the others.</summary>
    private static SoundClip Counting(string name, int from, int frames) =>
        new(name, [.. Enumerable.Range(from, frames).Select(i => (short)(i % 8000 + 1))]);

    /// <summary>
    /// The caller must dispose the host. The list keeps growing while the host runs, so a test
    /// reads its end for the present level and searches it for the start of a sound.
    /// </summary>
    private static (HeadlessHost Run, List<float> Heard) Listen()
    {
        var run = new HeadlessHost();
        var heard = new List<float>();
        run.Host.Get<Sounds>().Listener = samples =>
        {
            // Samples come interleaved for two channels. Taking every second one keeps a single
            // channel, so one list entry is one frame of time.
            for (int i = 0; i < samples.Length; i += 2)
                heard.Add(samples.Span[i]);
        };
        return (run, heard);
    }

    /// <summary>
    /// The three clips count on from each other, 1 to 3000, 3001 to 5000 and 5001 to 6000, so a
    /// lost, doubled or swapped sample at a joint breaks the sequence. No sample is 0, which lets
    /// the first non-zero value mark the start.
    /// </summary>
    [Fact]
    public void PiecesJoinSampleBySample()
    {
        var (run, heard) = Listen();
        using var _ = run;
        Source Piece(string name, int from, int frames) => run.Host.Create(name).Add<Source>(s => s.Clip = Counting(name, from, frames));
        var (intro, body, outro) = (Piece("intro", 0, 3000), Piece("body", 3000, 2000), Piece("outro", 5000, 1000));
        run.Step(2);
        double start = run.Host.Get<Sounds>().Time + .05,
            length = 3000.0 / Mixer.Rate;
        intro.PlayAt(start);
        body.PlayAt(start + length);
        outro.PlayAt(start + length + 2000.0 / Mixer.Rate);
        // A scheduled source already counts as playing, and its negative position is the time left
        // until it starts.
        Assert.True(intro.IsPlaying && intro.Position < 0);
        run.Step();
        run.Host.RunFrame(.04); // a frame that comes late leaves no gap
        run.Step(20);
        int at = heard.FindIndex(h => h != 0);
        // The start must fall on the exact sample, not on the beginning of the frame in which it
        // became due.
        Assert.Equal((int)Math.Round(start * Mixer.Rate), at);
        for (int i = 0; i < 6000; i++)
            Assert.Equal((i % 8000 + 1) / 32768f, heard[at + i], 1e-6f);
        Assert.Equal(0, heard[at + 6000]);
        Assert.False(outro.IsPlaying);
    }

    /// <summary>
    /// The way the game loops: each body is asked for shortly before the end of the one before it, and a stop cuts the body for the outro.
    /// </summary>
    [Theory]
    [InlineData(.05, false)]
    [InlineData(.3, false)]
    [InlineData(.61, false)]
    [InlineData(.05, true)]
    [InlineData(.61, true)]
    public void LoopsJoinWhateverTheFramesAndStopInEachPhase(double stop, bool card)
    {
        var (run, heard) = Listen();
        using var _ = run;
        var sounds = run.Host.Get<Sounds>();
        sounds.HasCard = card;
        // Moves the game on by one frame. With a card, the test also plays the part of the card
        // and pulls the blocks from the mixer itself.
        void Frame(double seconds)
        {
            run.Host.RunFrame(seconds);
            if (!card)
                return;
            // the card asks by itself, also between the clock and the orders of a frame
            var block = new float[960];
            // A block of 960 floats is 480 stereo frames, a hundredth of a second at 48000. A
            // frame of 1/60 s gives 1.67, rounded to 2 blocks, so the card runs a little ahead of
            // the frames.
            for (int blocks = (int)Math.Round(seconds * 100); blocks > 0; blocks--)
            {
                sounds.Mixer.Render(block);
                heard.AddRange(block.Where((_, i) => i % 2 == 0));
            }
        }
        SoundClip Flat(string name, double seconds) => new(name, [.. Enumerable.Repeat((short)8000, (int)(seconds * Mixer.Rate))]);
        var (intro, body, outro) = (Flat("intro", .2), Flat("body", .13), Flat("outro", .1));
        // Three are enough: one sounds, one may already wait for its turn, and the third is free
        // for the outro. With fewer, the search for an idle source could find none and throw.
        Source[] sources = [.. Enumerable.Range(0, 3).Select(i => run.Host.Create("source").Add<Source>())];
        Frame(.02);
        double begin = sounds.Time;
        var last = sources[0];
        (last.Clip, stop) = (intro, begin + stop);
        last.Play();
        for (int frame = 0; sounds.Time < stop; frame++)
        {
            // One frame in seven is a long one of .04 s. That is still shorter than the lead of
            // .05 s with which the next body is asked for.
            Frame(frame % 7 == 5 ? .04 : 1 / 60.0);
            // The end of the last piece. This also holds while that piece still waits: a body of
            // .13 s at position -.03 ends .16 s from now.
            double next = sounds.Time + last.Clip!.Length - last.Position;
            if (sounds.Time + .05 < next)
                continue;
            last = sources.First(s => !s.IsPlaying);
            last.Clip = body;
            last.PlayAt(next);
        }
        // Sources that wait for their start are ended too, otherwise a body already asked for
        // would sound into the outro.
        foreach (var source in sources)
            source.EndAt(sounds.Time);
        last = sources.First(s => !s.IsPlaying);
        last.Clip = outro;
        last.PlayAt(sounds.Time);
        for (int i = 0; i < 20; i++)
            Frame(1 / 60.0);
        int from = heard.FindIndex(h => h != 0),
            to = heard.FindLastIndex(h => h != 0);
        // One flat clip gives 8000 / 32768 = .244 and two at full level .488. Less than .24 is
        // therefore a hole, and more than .5 would need a third voice.
        Assert.All(heard[from..to], h => Assert.InRange(h, .24f, .5f)); // neither a hole nor more than the cross-fade
        Assert.Equal(last.Position, outro.Length, 1e-6);
        // The outro adds .1 s. The loop ends with the first frame at or after the stop, up to .04
        // s late, and the rest of the range leaves room for fades and rounding.
        Assert.InRange((to - from) / (double)Mixer.Rate, stop - begin + .08, stop - begin + .18);
    }

    [Fact]
    public void StoppingAndVolumesDoNotClick()
    {
        var (run, heard) = Listen();
        using var _ = run;
        // At a constant level of 16000 / 32768 = .488, any sudden change of gain shows directly as
        // a step between two neighbouring samples.
        var flat = new SoundClip("flat", [.. Enumerable.Repeat((short)16000, 48000)]);
        var source = run
            .Host.Create("flat")
            .Add<Source>(s =>
            {
                s.Clip = flat;
                s.Loop = true;
                s.Group = SoundGroup.Music;
            });
        var second = run
            .Host.Create("second")
            .Add<Source>(s =>
            {
                s.Clip = flat;
                s.Volume = .3f;
                s.Group = SoundGroup.Music;
            });
        source.Play();
        second.Play();
        run.Step(3);
        run.Host.Get<Sounds>().SetVolume("MusicVolume", -80); // both at once, each as softly
        run.Step(3);
        Assert.Equal(0, heard[^1], 1e-4f);
        run.Host.Get<Sounds>().SetVolume("MusicVolume", 0);
        second.Stop();
        // The source is used again while its own stop has only just been ordered, and then stopped
        // before the new start is due. Neither order may leave a jump behind.
        second.PlayAt(run.Host.Get<Sounds>().Time + .03);
        second.Stop(); // before it was heard
        run.Step(3);
        source.Volume = .2f;
        run.Step(3);
        run.Host.Get<Sounds>().SetVolume("MasterVolume", -80);
        run.Step(3);
        Assert.Equal(0, heard[^1], 1e-4f);
        run.Host.Get<Sounds>().SetVolume("MasterVolume", 0);
        run.Step(3);
        // Only the first source is left, at .488 * .2 = .098. The second would add .488 * .3 =
        // .146, far outside the tolerance.
        Assert.Equal(16000 / 32768f * .2f, heard[^1], 1e-3f);
        source.Stop();
        run.Step(3);
        Assert.Equal(0, heard[^1]);
        // A step counts only if the sample before it was not silent, so a clip may begin at its
        // full level, but the way down to 0 has to be gradual.
        for (int i = 1; i < heard.Count; i++)
            if (heard[i - 1] != 0)
                Assert.True(MathF.Abs(heard[i] - heard[i - 1]) < .01f, $"a click of {heard[i] - heard[i - 1]} at {i}");
    }

    [Fact]
    public void ManyLoudVoicesAreBentAndTheLeastWaitUnheard()
    {
        var (run, heard) = Listen();
        using var _ = run;
        var loud = new SoundClip("loud", [.. Enumerable.Repeat((short)30000, 4000)]);
        var quiet = new SoundClip("least", [.. Enumerable.Repeat((short)-30000, 4000)]);
        // These voices take up all the places the mixer has. Each adds .916 * .05 = .046, and
        // their sum has to stay below 1 without being cut off hard.
        for (int i = 0; i < Mixer.MostHeard; i++)
            run.Host.Create("loud")
                .Add<Source>(s =>
                {
                    s.Clip = loud;
                    s.Volume = .05f;
                    s.Priority = 1;
                })
                .Play();
        // Its samples are negative and at full volume, so if it were mixed in, it would pull the
        // sum down by about .9 and out of the expected range.
        var least = run
            .Host.Create("least")
            .Add<Source>(s =>
            {
                s.Clip = quiet;
                s.Priority = 0;
            });
        least.Play();
        run.Step(2);
        Assert.InRange(heard[^1], .9f, 1);
        Assert.True(least.IsPlaying);
        run.Step(8);
        Assert.False(least.IsPlaying); // it went on by itself
    }

    /// <summary>
    /// Each row gives the pitch of the tone, the limits of the two filters, where null sets none,
    /// and the share of the tone that should remain.
    /// </summary>
    [Theory]
    [InlineData(200, 1000f, null, 1)]
    [InlineData(12000, 1000f, null, 0)]
    [InlineData(12000, 22000f, null, 1)]
    [InlineData(200, null, 1000f, 0)]
    [InlineData(12000, null, 1000f, 1)]
    public void FiltersPassTheirSide(int pitch, float? low, float? high, float expected)
    {
        var (run, heard) = Listen();
        using var _ = run;
        // The amplitude is 16384 / 32768 = .5. The largest product, 23999 * 12000, still fits into
        // an int.
        var tone = new SoundClip(
            "tone",
            [.. Enumerable.Range(0, 24000).Select(i => (short)(16384 * MathF.Sin(i * pitch * MathF.Tau / Mixer.Rate)))]
        );
        var source = run.Host.Create("tone").Add<Source>(s => s.Clip = tone);
        source.Play();
        run.Step(3);
        if (low is { } l)
            source.LowPass = new(l); // also while it plays
        if (high is { } h)
            source.HighPass = new(h);
        run.Step(10);
        // Only the last 2000 samples count, when the change of filter has died away. At 48000
        // samples a second they hold more than eight periods of the 200 Hz tone, so their maximum
        // is its amplitude.
        Assert.Equal(expected * .5f, heard[^2000..].Max(), .06f);
    }

    [Theory]
    [InlineData("")]
    [InlineData("52494646 00000000 57415645 64617461 F8FFFFFF")] // "data" of nearly endless size: the rest of nothing
    [InlineData("52494646 00000000 57415645 4A554E4B F8FFFFFF 00000000")] // a chunk that would lead back to itself
    [InlineData("52494646 00000000 57415645 666D7420 10000000 01000600 80BB0000 00000000 0C001000 64617461 00000000")]
    public void DamagedSoundsAreRefusedOrSilent(string bytes)
    {
        var wav = Convert.FromHexString(bytes.Replace(" ", ""));
        // Both outcomes are allowed, a refusal or a silent clip, but a refusal has to be exactly a
        // FormatException. An index or overflow error from the reader fails the test.
        if (Record.Exception(() => SoundClip.FromWav("damaged", wav)) is { } failure)
        {
            Assert.IsType<FormatException>(failure);
            return;
        }
        var (run, heard) = Listen();
        using var _ = run;
        // Looping is the hard case: a clip without samples never moves forward, so the source must
        // stop instead of starting over for ever.
        var source = run.Host.Create("empty").Add<Source>(s => (s.Clip, s.Loop) = (SoundClip.FromWav("damaged", wav), true));
        source.Play();
        run.Step(3);
        Assert.False(source.IsPlaying);
        Assert.Equal(0, heard.Max());
    }
}
