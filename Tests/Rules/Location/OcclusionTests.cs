using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Rules.Location;

public sealed class OcclusionTests
{
    /// <summary>
    /// A cube that stands at a wall on its right: only corners near the wall get darker, and the mesh that others use does not.
    /// </summary>
    [Fact]
    public void AThingIsDarkerWhereSomethingStandsClose()
    {
        using var run = new HeadlessHost();
        var cube = run.Host.Create("Cube").Add<MeshRenderer>(r => r.Mesh = Mesh.Box("Cube", Vector4.One));
        cube.Transform.LocalPosition = new(10, 0, 0);
        var shade = cube.Object.Add<VertexOcclusionAssetHandler>(s =>
            (s.TargetMeshFilter, s.RawMesh, s.OccDarkness) = (cube, cube.Mesh!, .5f)
        );
        shade.RecognizeMesh();
        Assert.Equal(26, shade.ObjectSpaceOcclusionArea.Count);
        var wall = shade.ObjectSpaceOcclusionArea.FindAll(static p => p.WorldSpacePosition.X > 10.4f);
        Assert.Equal(new(1, 0, 0), wall.Single(static p => p.ObjectSpacePosition is { Y: .5f, Z: 0 }).BBNormal);
        float Alpha(float x) => cube.Mesh!.Vertices.Where(v => v.Position.X == x).Average(static v => v.Color.W);

        wall[0].IsOccupied = true;
        wall[0].OccNormalCompareKoef = 2;
        shade.RecomputeMesh();
        Assert.Equal(1, Alpha(.5f)); // looks the other way
        wall[0].OccNormalCompareKoef = 1;
        shade.RecomputeMesh();
        Assert.Equal(1 - .5f / 4, Alpha(.5f), 1e-4f); // one corner of four, at half its light
        Assert.Equal((1, 1), (Alpha(-.5f), shade.RawMesh.Vertices.Min(static v => v.Color.W)));
    }
}
