/*
 * Places props in a headless host and checks that the child named by Prop.Part turns, either by an
 * animation slot or because the whole thing was pushed. Make gives the thing and that child, and
 * nothing moves until the host is stepped. xUnit builds the class anew for each case, so no case
 * sees another's props.
 */
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Rules.Art;

public sealed class StirringTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly Props _props = new(Palette.Act1);

    public void Dispose() => _run.Dispose();

    private (SceneObject Thing, Transform Part) Make(string name)
    {
        var thing = _props[name].Place(_run.Host.Root, default);
        return (thing, thing.Child(Prop.Part)!.Transform);
    }

    /// <summary>A name for which a thing has no clip would let a script do nothing, in silence.</summary>
    [Theory, InlineData("Building/lift", "ring"), InlineData("Building/pumpwheel", "turn"), InlineData("Furniture/scale", "swing")]
    public void ThingsMoveAsPlansAskThemTo(string address, string movement)
    {
        // The list is looked up by the full address, the prop by what follows the slash:
        // "Building/lift" places "lift".
        int slot = Props.MovementsOf(address).IndexOf(movement);
        var (thing, part) = Make(address.Split('/')[1]);
        _run.Step();
        var before = part.LocalEuler;
        thing.Get<AssetAnimationAdvancedHandler>()!.PlayAnimationSlot(slot);
        _run.Run(.2);
        Assert.NotEqual(before, part.LocalEuler);
    }

    [Fact]
    public void ARoundStoneRollsAsFarAsItIsPushed()
    {
        var (ball, part) = Make("ball");
        _run.Run(.2);
        var before = part.Rotation;
        _run.Run(.2);
        // It has to lie still first, or the turn seen after the push would prove nothing.
        Assert.Equal(before, part.Rotation);
        ball.Transform.Position += new System.Numerics.Vector3(.3f, 0, 0);
        _run.Step();
        Assert.NotEqual(before, part.Rotation);
    }
}
