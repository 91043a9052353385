/*
 * Checks how near a follower comes to its target, on a host without a window. The one theory sets
 * a pet at the origin and a target on the Z axis, lets time run, and compares the pet's place with
 * the distance it reports itself.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.World.Character;
using Xunit;
using static Quarrymoor.World.Character.TargetFollower.FollowMode;

namespace Quarrymoor.Scenes.Character;

public sealed class TargetFollowerTests
{
    [Theory]
    [InlineData(Player, 20, 5, false)] // no faster than its most
    [InlineData(Position, 2, 1.95f, false)] // ends just short of the point
    [InlineData(Position, 2, 0, true)] // only turns
    [InlineData(None, 2, 0, false)]
    public void ItComesAsFarAsItMay(TargetFollower.FollowMode mode, float away, float comes, bool rotateOnly)
    {
        using var run = new HeadlessHost();
        var target = run.Host.Create("Player").Transform;
        target.Position = new(0, 0, away);
        var pet = run
            .Host.Create("Pet")
            .Add<TargetFollower>(f =>
            {
                f.Mode = mode;
                f.TargetPlayer = target;
                f.TargetPosition = target.Position;
                f.RotateOnly = rotateOnly;
                f.RndPosition = default;
            });
        pet.RotateGo = pet.Object.Add("Body").Transform;
        // The first two seconds keep the start out of the measurement. At 5 a second the pet has
        // gone at most 15 of the 20 after three, so it is still on its way.
        if (mode == Player)
        {
            run.Run(2);
            float before = pet.Transform.Position.Z;
            run.Run(1);
            Assert.InRange(pet.Transform.Position.Z - before, 0, comes + .01f);
        }
        else
        {
            run.Run(12);
            Assert.Equal(comes, pet.Transform.Position.Z, .05f);
        }
        // Reckoned from where the pet really stands, not from the row: 2 - 1.95 leaves .05, and
        // without a mode the distance is float.MaxValue.
        Assert.Equal(mode == None ? float.MaxValue : away - pet.Transform.Position.Z, pet.GetTargetDistance(), .001f);
    }
}
