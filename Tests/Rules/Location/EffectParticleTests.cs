using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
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
        _sparks = _thing
            .Add("Sparks")
            .Add<Particles>(static p =>
                p.Recipe = new()
                {
                    Burst = 1,
                    Life = (.4f, .4f),
                    Loop = false,
                    Duration = .1f,
                    PlayAtStart = false,
                }
            );
    }

    public void Dispose() => _run.Dispose();

    /// <summary>How many fly at the end of each tenth of a second.</summary>
    private string Seen(int tenths) =>
        string.Concat(
            Enumerable
                .Range(0, tenths)
                .Select(_ =>
                {
                    _run.Run(.1);
                    return $"{_sparks.Count}";
                })
        );

    /// <summary>What was begun or stopped before the first frame stays so; a reset takes away what flies, a stop doesn't.</summary>
    [Theory]
    [InlineData(true, "", 1), InlineData(false, "", 0), InlineData(true, "stop", 0), InlineData(false, "start", 1)]
    [InlineData(false, "start stop", 1), InlineData(true, "start reset", 0)]
    public void AnEffectBeginsAsItsPlaceWantsIt(bool playOnSpawn, string before, int seen)
    {
        var effect = _thing.Add<AssetFXParticleHandler>(h => (h.PS, h.PlayOnSpawn) = (_sparks, playOnSpawn));
        foreach (string change in before.Split(' '))
            if (change == "start")
                effect.FXStart();
            else if (change == "stop")
                effect.FXStop();
            else if (change == "reset")
                effect.FXReset();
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
        Assert.Equal("0000", Seen(4)); // what was to come is called back
    }

    [Fact]
    public void ALoopPlaysAfterAWhileAndThenAgainAndAgain()
    {
        _sparks.Recipe = _sparks.Recipe with { PlayAtStart = true };
        var handler = _thing.Add<ParticleSystemHandler>(h =>
        {
            h.PlayOnAwake = true;
            h.UseLoopParticles = true;
            h.DisableParticlePlayOnAwake = true;
            h.StartDelay = 1;
            h.LoopDelay = .8f;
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

    /// <summary>Three units at one a second; who is there already goes nowhere and makes no dust.</summary>
    [Fact]
    public void ALiftTakesItsTimeAndMakesDustWhereItStops()
    {
        var platform = _thing.Add("Platform");
        var lift = _thing.Add<AssetElevatorHandler>(l => (l.LiftGo, l.OnFinish) = (platform, new([_sparks])));
        lift.Move_Elevator(3);
        _run.Run(1.5);
        Assert.Equal(1.5f, platform.Transform.LocalPosition.Y, .1f);
        Assert.Equal(0, _sparks.Count);
        _run.Run(1.6);
        Assert.Equal((3, 1), (platform.Transform.LocalPosition.Y, _sparks.Count));
        _run.Run(1);
        lift.Move_Elevator(3);
        _run.Run(.1);
        Assert.Equal(0, _sparks.Count);
        lift.Move_Elevator(1, Instant: true);
        Assert.Equal(1, platform.Transform.LocalPosition.Y);
    }

    [Fact]
    public void AClipOfSomebodyPlaysTheParticlesThatItNames()
    {
        var player = _thing.Add<AnimationEventFXPlayer>(p => p.OnWalkEvents = [new() { ParticleList = [_sparks] }]);
        _run.Step();
        player.OnClipEvent("OnIdle", 0);
        player.OnClipEvent("OnWalk", 3);
        Assert.Equal(0, _sparks.Count);
        player.OnClipEvent("OnWalk", 0);
        Assert.Equal(1, _sparks.Count);
    }

    [Fact]
    public void ABallRollsAsFarAsItIsMoved()
    {
        _thing.Transform.Position = new(5, 0, 5);
        _thing.Add<Asset_BallRotation>(b => b.RotationRoot = _thing);
        _run.Step();
        Assert.Equal(System.Numerics.Quaternion.Identity, _thing.Transform.Rotation);
        _thing.Transform.Position += new System.Numerics.Vector3(.5f, 0, 0);
        _run.Step();
        Assert.Equal(270, _thing.Transform.Euler.Z, .1f);
    }

    [Fact]
    public void AThingSwaysByTheCurvesOfItsAxes()
    {
        _thing.Add<AssetRandomTransform>(s =>
        {
            s.HierarchyPositionOffset = new(1, 1, 1);
            s.PosOffset = new(0, 2, 0);
            s.PosCurveY = new((0, 0), (1, 1));
            s.PosTimeDiff = new(1, .5f, 0);
        });
        _run.Run(.5);
        Assert.Equal(2, _thing.Transform.LocalPosition.Y, .1f);
        Assert.Equal((1, 1), (_thing.Transform.LocalPosition.X, _thing.Transform.LocalPosition.Z));
    }

    /// <summary>Put off by a second, then after two and again after every three.</summary>
    [Fact]
    public void AThingStirsNowAndThen()
    {
        var idle = _thing.Add<Clips>().Add(new(Asset_AnimatorRandomPlay.Idle, .5f, []));
        _thing.Add<Asset_AnimatorRandomPlay>(s => (s.TimeOffsetRandom, s.DelayRandom) = ((1, 1), (3, 3)));
        Assert.Equal(
            "...#..#..#",
            string.Concat(
                Enumerable
                    .Range(0, 10)
                    .Select(second =>
                    {
                        _run.Run(second == 0 ? .25 : 1);
                        return idle.Playing ? '#' : '.';
                    })
            )
        );
    }
}
