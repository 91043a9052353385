using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Rules.Location;

public sealed class EffectParticleTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _thing;
    private readonly Particles _sparks;

    public EffectParticleTests()
    {
        _thing = _run.Host.Create("Thing");
        _sparks = _thing.Add("Sparks").Add<Particles>(static p =>
            p.Recipe = new() { Burst = 1, Life = (.4f, .4f), Loop = false, Duration = .1f, PlayAtStart = false });
    }

    public void Dispose() => _run.Dispose();

    /// <summary>How many fly at the end of each tenth of a second.</summary>
    private string Seen(int tenths) => string.Concat(Enumerable.Range(0, tenths).Select(_ =>
    {
        _run.Run(.1);
        return $"{_sparks.Count}";
    }));

    /// <summary>What was begun or stopped before the first frame stays so; a reset takes away what flies, a stop doesn't.</summary>
    [Theory]
    [InlineData(true, "", 1), InlineData(false, "", 0), InlineData(true, "stop", 0), InlineData(false, "start", 1)]
    [InlineData(false, "start stop", 1), InlineData(true, "start reset", 0)]
    public void AnEffectBeginsAsItsPlaceWantsIt(bool playOnSpawn, string before, int seen)
    {
        var effect = _thing.Add<AssetFXParticleHandler>(h => (h.PS, h.PlayOnSpawn) = (_sparks, playOnSpawn));
        foreach (string change in before.Split(' '))
            if (change == "start") effect.FXStart();
            else if (change == "stop") effect.FXStop();
            else if (change == "reset") effect.FXReset();
        _run.Step(2);
        Assert.Equal(seen, _sparks.Count);
    }

    [Fact]
    public void AGroupBeginsAnewPerhapsALittleLater()
    {
        var group = _thing.Add<AssetParticleGroup>(g => g.ParticleList.Add(_sparks));
        _run.Step();
        group.StartParticles();
        Assert.Equal(1, _sparks.Count);
        group.StopParticles();
        group.ClearParticles();
        group.StartParticles(0);
        Assert.Equal(0, _sparks.Count);
        _run.Step(2);
        Assert.Equal(1, _sparks.Count);
        group.ClearParticles();
        group.StartDelay = .5f;
        group.StartParticles();
        _run.Run(.3);
        group.StopParticles();
        Assert.Equal("0000", Seen(4));                                          // what was to come is called back
    }

    [Fact]
    public void ALoopPlaysAfterAWhileAndThenAgainAndAgain()
    {
        _sparks.Recipe = _sparks.Recipe with { PlayAtStart = true };
        var handler = _thing.Add<ParticleSystemHandler>(h =>
        {
            (h.PlayOnAwake, h.UseLoopParticles, h.DisableParticlePlayOnAwake, h.StartDelay, h.LoopDelay) = (true, true, true, 1, .8f);
            h.ParticleSystemList.Add(_sparks);
        });
        _run.Run(.05);
        Assert.Equal("000000000" + "1111" + "0000" + "1111", Seen(21));
        handler.StopParticles();
        _run.Run(1);
        handler.PlayParticles();
        _run.Run(.5);
        handler.StopParticles();
        Assert.Equal("0000000", Seen(7));
    }
}
