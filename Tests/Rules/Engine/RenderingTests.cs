/*
 * Checks the geometry behind drawing without a picture: the way from the ground to the screen and
 * back, the version count of the renderers, the corners of lines and the reach of lamps. The tests
 * build their objects on a headless host and ask the components directly. For moving things and
 * lines a test makes the calls itself instead of running frames, and Quads records what a line
 * would paint.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Rules.Engine;

public sealed class RenderingTests
{
    [Fact]
    public void CellsComeBackFromTheScreen()
    {
        using var run = new HeadlessHost();
        var camera = run.Host.Create("Camera").Add<Camera>();
        foreach (bool flat in new[] { false, true })
        foreach (var part in new[] { (0f, 0f, 1f, 1f), (.5f, .25f, .5f, .5f) })
        foreach (float heading in new float[] { 0, 90, 180, 270 })
        foreach (float tilt in new float[] { 35, 52, 90 })
        {
            (camera.Orthographic, camera.Viewport) = (flat, part);
            camera.Transform.LocalEuler = new(tilt, heading, 0);
            // The camera is put 15 back along its own view, so it looks at (4, 0, 3) whatever the
            // angles. Forward depends on the rotation, which therefore has to be set first.
            camera.Transform.LocalPosition = new Vector3(4, 0, 3) - camera.Transform.Forward * 15;
            foreach (var (x, z) in new[] { (4, 3), (2, 5), (6, 2) })
            {
                var screen = camera.ToScreen(new(x, 0, z));
                Assert.Equal((x, z), Space.Cell(camera.PointAt(new(screen.X, screen.Y))!.Value));
            }
        }
    }

    /// <summary>
    /// The shadows of what stands are drawn again when a thing begins to move and when it has come to rest, not in between.
    /// </summary>
    [Fact]
    public void PushedThingsTakeTheirShadowAlong()
    {
        using var run = new HeadlessHost();
        var all = run.Host.Get<Renderers>();
        var stone = run
            .Host.Create("Carrier")
            .Add("Stone")
            .Add<MeshRenderer>(r => (r.Mesh, r.Material) = (Mesh.Box("Stone", Vector4.One), new("color")));
        int Changes(int frames, float step)
        {
            int before = all.Version;
            for (int i = 0; i < frames; i++)
            {
                // The carrier moves and not the stone, whose own local position stays the same;
                // the change shows only in its place in the world.
                if (step != 0)
                    stone.Object.Parent!.Transform.LocalPosition += new Vector3(step, 0, 0);
                all.Settle();
                _ = stone.Transform.Matrix; // as who draws does
            }
            return all.Version - before;
        }
        // Tuples are evaluated from left to right, so IsMoving is read after the frames have run.
        Assert.Equal((0, false), (Changes(5, 0), stone.IsMoving));
        Assert.Equal((1, true), (Changes(20, .1f), stone.IsMoving));
        Assert.Equal((1, false), (Changes(60, 0), stone.IsMoving));
    }

    private sealed class Quads : ILoosePainter
    {
        public readonly List<(Vector3 A, Vector3 B, Vector3 C, Vector3 D)> All = [];

        public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector4 color, Vector4 colorFar, bool soft) => All.Add((a, b, c, d));
    }

    [Fact]
    public void LinesKeepTheirWidthInCorners()
    {
        using var run = new HeadlessHost();
        var camera = run.Host.Create("Camera").Add<Camera>();
        var line = run
            .Host.Create("Line")
            .Add<LineRenderer>(l =>
            {
                l.Points.AddRange([new(0, 0, 5), new(1, 0, 5), new(1, 3, 5)]);
                (l.Width, l.FacesView) = (.2f, false);
            });
        var quads = new Quads();
        line.Draw(quads, camera);
        Assert.Equal(2, quads.All.Count);
        var (first, second) = (quads.All[0], quads.All[1]);
        // The line turns at a right angle: the first piece runs along x, so its width shows in y,
        // and that of the second shows in x. Measured along a slanted joint it would be .2 times
        // the root of 2, about .28.
        Assert.Equal(.2f, MathF.Abs(first.C.Y - first.D.Y), 1e-4f);
        Assert.Equal(.2f, MathF.Abs(second.A.X - second.B.X), 1e-4f);
        line.Points.RemoveRange(1, 2);
        line.Draw(quads, camera); // one point is no line
        Assert.Equal(2, quads.All.Count);
    }

    /// <summary>Only what a light reaches is drawn with it: a long plank that points at a lamp, not one that lies across.</summary>
    [Theory]
    [InlineData(0, 0, false), InlineData(90, 0, true), InlineData(90, 5, false)]
    public void ALampBelongsToWhatItReaches(float heading, float height, bool reaches)
    {
        using var run = new HeadlessHost();
        // The lamp at x = 4 reaches back to 4 - 1.5 = 2.5. Turned by 90 degrees, the plank's
        // length of 6 lies along x and ends near 3, within reach; unturned it ends near .25, and
        // at height 5 it is too far up.
        run.Host.Get<Pools>().Still.Add(new(new(4, 0, 0), Range: 1.5f, Height: 1));
        var plank = run.Host.Create("Plank").Add<MeshRenderer>(r => r.Mesh = Mesh.Box("Plank", Vector4.One));
        (plank.Transform.LocalScale, plank.Transform.LocalEuler) = (new(.5f, .1f, 6), new(0, heading, 0));
        plank.Transform.LocalPosition = new(0, height, 0);
        var (middle, half) = plank.Box;
        Assert.Equal(reaches, run.Host.Get<Pools>().Touch(middle, half));
    }
}
