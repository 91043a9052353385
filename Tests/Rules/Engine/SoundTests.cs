using Quarrymoor.Engine;
using Quarrymoor.Engine.Sound;
using Xunit;

namespace Quarrymoor.Rules.Engine;

/// <summary>The mixed samples themselves: no gap, no click, no cut.</summary>
public sealed class SoundTests
{
    /// <summary>A clip whose samples count up, so that every one of them can be told from the others.</summary>
    private static SoundClip Counting(string name, int from, int frames) => new(name, [.. Enumerable.Range(from, frames).Select(i => (short)(i % 8000 + 1))]);

    private static (HeadlessHost Run, List<float> Heard) Listen()
    {
        var run = new HeadlessHost();
        var heard = new List<float>();
        run.Host.Get<Sounds>().Listener = samples => { for (int i = 0; i < samples.Length; i += 2) heard.Add(samples.Span[i]); };
        return (run, heard);
    }

    [Fact]
    public void PiecesJoinSampleBySample()
    {
        var (run, heard) = Listen();
        using var _ = run;
        Source Piece(string name, int from, int frames) => run.Host.Create(name).Add<Source>(s => s.Clip = Counting(name, from, frames));
        var (intro, body, outro) = (Piece("intro", 0, 3000), Piece("body", 3000, 2000), Piece("outro", 5000, 1000));
        run.Step(2);
        double start = run.Host.Get<Sounds>().Time + .05, length = 3000.0 / Mixer.Rate;
        intro.PlayAt(start);
        body.PlayAt(start + length);
        outro.PlayAt(start + length + 2000.0 / Mixer.Rate);
        Assert.True(intro.IsPlaying && intro.Position < 0);
        run.Step();
        run.Host.RunFrame(.04);                                          // a frame that comes late leaves no gap
        run.Step(20);
        int at = heard.FindIndex(h => h != 0);
        Assert.Equal((int)Math.Round(start * Mixer.Rate), at);
        for (int i = 0; i < 6000; i++) Assert.Equal((i % 8000 + 1) / 32768f, heard[at + i], 1e-6f);
        Assert.Equal(0, heard[at + 6000]);
        Assert.False(outro.IsPlaying);
    }

    [Fact]
    public void StoppingAndVolumesDoNotClick()
    {
        var (run, heard) = Listen();
        using var _ = run;
        var flat = new SoundClip("flat", [.. Enumerable.Repeat((short)16000, 48000)]);
        var source = run.Host.Create("flat").Add<Source>(s => { s.Clip = flat; s.Loop = true; });
        source.Play();
        run.Step(3);
        source.Volume = .2f;
        run.Step(3);
        run.Host.Get<Sounds>().SetVolume("MasterVolume", -80);
        run.Step(3);
        Assert.Equal(0, heard[^1], 1e-4f);
        run.Host.Get<Sounds>().SetVolume("MasterVolume", 0);
        run.Step(3);
        Assert.Equal(16000 / 32768f * .2f, heard[^1], 1e-3f);
        source.Stop();
        run.Step(3);
        Assert.Equal(0, heard[^1]);
        for (int i = 1; i < heard.Count; i++) if (heard[i - 1] != 0) Assert.True(MathF.Abs(heard[i] - heard[i - 1]) < .01f, $"a click of {heard[i] - heard[i - 1]} at {i}");
    }

    [Fact]
    public void ManyLoudVoicesAreBentAndTheLeastWaitUnheard()
    {
        var (run, heard) = Listen();
        using var _ = run;
        var loud = new SoundClip("loud", [.. Enumerable.Repeat((short)30000, 4000)]);
        var quiet = new SoundClip("least", [.. Enumerable.Repeat((short)-30000, 4000)]);
        for (int i = 0; i < Mixer.MostHeard; i++) run.Host.Create("loud").Add<Source>(s => { s.Clip = loud; s.Volume = .05f; s.Priority = 1; }).Play();
        var least = run.Host.Create("least").Add<Source>(s => { s.Clip = quiet; s.Priority = 0; });
        least.Play();
        run.Step(2);
        Assert.InRange(heard[^1], .9f, 1);
        Assert.True(least.IsPlaying);
        run.Step(8);
        Assert.False(least.IsPlaying);                                    // it went on by itself
    }

    [Fact]
    public void OwnSoundsBeginAndEndQuietly()
    {
        foreach (var recipe in Quarrymoor.Art.Sounds.Recipes.All)
        {
            var samples = recipe.Make();
            float peak = samples.Max(s => MathF.Abs(s)) / 32768f;
            Assert.InRange(peak, .15f, .8f);
            bool joins = recipe.Name is "act1-intro" or "act1-body";
            if (!joins) Assert.True(MathF.Abs(samples[0]) < 1500 && MathF.Abs(samples[^1]) < 300, $"{recipe.Name} clicks: {samples[0]}, {samples[^1]}");
        }
    }
}
