/*
 * Checks the geometry that scene objects rest on: angles and turns, poses under parents, and rays
 * against boxes. Space is tested directly, while Transform and Colliders need objects in a
 * HeadlessHost. Comparisons allow a small error, since the values pass through several float
 * operations.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Xunit;

namespace Quarrymoor.Rules.Engine;

public sealed class SpaceTests
{
    [Fact]
    public void EulerAnglesComeBack()
    {
        foreach (float pitch in new float[] { -90, -35, 0, 52, 90 })
        foreach (float yaw in new float[] { 0, 90, 200, 270 })
        foreach (float roll in new float[] { 0, 30 })
        {
            // The turns are compared, not the three angles, because different angles can describe
            // the same turn.
            var turn = Space.Turn(pitch, yaw, roll);
            var euler = Space.Euler(turn);
            Assert.True(Space.Angle(turn, Space.Turn(euler)) < .1f, $"{pitch} {yaw} {roll} came back as {euler}");
            // Looking straight up or down, yaw and roll turn about the same axis and cannot be
            // told apart. Euler then puts everything into yaw and gives a roll of exactly 0.
            if (MathF.Abs(pitch) == 90)
                Assert.Equal(0, euler.Z);
            else
                Assert.Equal(Space.Circle(pitch), euler.X, 1f);
        }
    }

    [Fact]
    public void HeadingsLookWhereTheyShould()
    {
        using var run = new HeadlessHost();
        var post = run.Host.Create("post").Transform;
        post.LocalEuler = new(0, 90, 0);
        Assert.True(Vector3.Distance(post.Forward, Vector3.UnitX) < 1e-5f);
        // Five down and five ahead is an angle of 45 degrees.
        post.LookAt(new(0, -5, 5)); // positive pitch looks down
        Assert.Equal(45, post.Euler.X, .01f);
        // Vector3.Normalize would divide by zero here and give NaN. Space.Normalize keeps the zero
        // vector.
        Assert.Equal(Vector3.Zero, Space.Normalize(Vector3.Zero));
    }

    [Fact]
    public void AWorldPoseStaysOverTurnedAndScaledParents()
    {
        using var run = new HeadlessHost();
        var a = run.Host.Create("a");
        var b = run.Host.Create("b");
        a.Transform.LocalPosition = new(3, 1, -2);
        a.Transform.LocalEuler = new(20, 70, 0);
        a.Transform.LocalScale = new(2, 2, 2);
        b.Transform.LocalEuler = new(0, 180, 45);
        b.Transform.LocalScale = new(.5f, .5f, .5f);
        var child = a.Add("child");
        child.Transform.LocalPosition = new(1, 2, 3);
        var (place, turn, scale) = (child.Transform.Position, child.Transform.Rotation, child.Transform.WorldScale);
        // The world pose must survive the move, so the local one is worked out anew: from a parent
        // of scale 2 to one of .5, the local scale has to grow fourfold. Both parents are scaled
        // evenly, so no shear arises that a position, a turn and a scale could not express.
        child.SetParent(b);
        Assert.True(Vector3.Distance(place, child.Transform.Position) < 1e-4f);
        Assert.True(Space.Angle(turn, child.Transform.Rotation) < .1f);
        Assert.True(Vector3.Distance(scale, child.Transform.WorldScale) < 1e-4f);
        Assert.True(Vector3.Distance(new(4, 5, 6), child.Transform.PointIn(child.Transform.PointOut(new(4, 5, 6)))) < 1e-4f);
        // PointOut and Matrix are two ways to the same place and must not drift apart.
        Assert.True(
            Vector3.Distance(child.Transform.PointOut(Vector3.One), Vector3.Transform(Vector3.One, child.Transform.Matrix)) < 1e-4f
        );

        b.Transform.LocalPosition = new(10, 0, 0); // what was read before moves on with its parent
        Assert.Equal(place.X + 10, child.Transform.Position.X, 1e-4f);
    }

    [Fact]
    public void RaysHitBoxesInOrder()
    {
        using var run = new HeadlessHost();
        // The object is placed and changed before it gets its collider. Disabling and destroying
        // come after that, so a collider that is already known has to drop out again.
        Collider Box(string name, Vector3 at, Action<SceneObject>? with = null)
        {
            var o = run.Host.Create(name);
            o.Transform.LocalPosition = at;
            with?.Invoke(o);
            return o.Add<Collider>();
        }
        Box("far", new(0, 0, 9));
        // Half the diagonal of a unit box is .707, more than the .65 it stands aside. The unturned
        // box beside it reaches only .5 and is missed.
        Box("turned", new(.65f, 0, 5), o => o.Transform.LocalEuler = new(0, 45, 0)); // its corner reaches into the ray
        Box("beside", new(.65f, 0, 6));
        // It spans x from 0 to 6, so the ray runs exactly along its side, which counts as a hit.
        Box("large", new(3, 0, 7), o => o.Transform.LocalScale = new(6, 1, 1));
        Box("off", new(0, 0, 2)).Enabled = false;
        Box("hidden", new(0, 0, 3), o => o.Active = false);
        Box("layer", new(0, 0, 4), o => o.Layer = 3);
        Box("destroyed", new(0, 0, 1)).Object.Destroy();
        var hits = new List<RayHit>();
        // The direction has length 2, yet distances are in world units: the front of the far box
        // is at 9 - .5 = 8.5, not 4.25. The mask leaves out layer 3.
        run.Host.Get<Colliders>().Ray(Vector3.Zero, new(0, 0, 2), hits, ~(1 << 3));
        Assert.Equal("turned, large, far", string.Join(", ", hits.Select(h => h.Collider.Object.Name)));
        Assert.Equal(8.5f, hits[^1].Distance, 1e-4f);
        // Without a mask the box on layer 3 is the nearest. The three before it are disabled,
        // inactive or destroyed and must not be found.
        Assert.Equal("layer", run.Host.Get<Colliders>().Nearest(Vector3.Zero, Vector3.UnitZ)?.Collider.Object.Name);
    }
}
