/*
 * Opens built locations, or sets up single objects, and checks that data and settings arrive in
 * what is drawn: path points, mesh vertices, materials and particles. Each test has its own host
 * and an empty _root, below which it creates and finds its objects. Open is for tests that read a
 * location's data; the others make their parts themselves and call them directly.
 */
using System.Globalization;
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Content.Builder;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Effects;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Scenes.Location;

/// <summary>What a location says about the effects that it places reaches them.</summary>
public sealed class AssetPayloadTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _root;

    public AssetPayloadTests()
    {
        ArtCatalogue.AddTo(_run.Host, ContentSources.Built);
        _root = _run.Host.Create("Root");
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Waits for the view to be initialized and then runs a little longer, so that callers can
    /// search below _root right away.
    /// </summary>
    private void Open(string place)
    {
        var play = new LocationPlay(_root, place);
        _run.RunUntil(() => play.View.IsLocationInitialized());
        _run.Run(.1);
    }

    [Fact]
    public void ARopeHangsBetweenThePointsOfItsData()
    {
        Open("showheather");
        var rope = Assert.Single(_root.AllBelow<AssetPathway>());
        Assert.Equal(2, rope.PointList.Count);
        var (first, last) = (rope.VectorList[0], rope.VectorList[^1]);
        Assert.True(Vector3.Distance(rope.Object.Transform.Position + new Vector3(.95f, 1.35f, 0), first) < .001f, $"{first}");
        // One part between two points gives Steps + 1 positions, both ends included.
        Assert.Equal(rope.Steps + 1, rope.VectorList.Count);
        // The lowest position has to lie .3 to 1 below the end, which a straight rope would not
        // do.
        Assert.InRange(rope.VectorList.Min(p => p.Y), last.Y - 1, last.Y - .3f);
        rope.AddPoint();
        Assert.Equal(3, Vector3.Distance(rope.PointList[^1].Transform.Position, last), .001f);
        // There are three points now, so the first call removes one and the other three are
        // refused.
        for (int i = 0; i < 4; i++)
            rope.RemovePoint(0);
        Assert.Equal(2, rope.PointList.Count); // never less

        var end = rope.PointList[1];
        // Moves the point at index 1 by -1, to the front.
        rope.ChangeOrder(1, -1);
        Assert.Same(end, rope.PointList[0]);
        rope.MakeLocal = true;
        rope.UpdatePath_Internally();
        // No update follows the move. The renderer's points are local, so its transform must carry
        // them along for the check to hold.
        rope.Object.Transform.Position += new Vector3(0, 3, 0); // it goes along
        Assert.True(Vector3.Distance(end.Transform.Position, rope.Renderer.Transform.PointOut(rope.Renderer.Points[0])) < .001f);
    }

    /// <summary>Points 10 apart at first, then the last part is 4 long.</summary>
    [Fact]
    public void ALineIsRoundedOrArched()
    {
        var path = _root.Add<AssetPathway>(p => (p.PointsRoot, p.Renderer) = (_root.Add("Points"), _root.Add<LineRenderer>()));
        // PointList is not filled here; the path takes its points from the children of PointsRoot.
        foreach (float x in new[] { 0f, 10, 20 })
            path.PointsRoot.Add("Point").Add<AssetPointHelper>().Transform.LocalPosition = new(x, 0, 0);
        // Updates the path first, because changed settings and moved points show only after that,
        // and then joins one coordinate of each position. The invariant culture keeps the decimal
        // point on every machine.
        string Line(Func<Vector3, float> axis)
        {
            path.UpdatePath_Internally();
            return string.Join(' ', path.VectorList.Select(p => MathF.Round(axis(p), 2).ToString(CultureInfo.InvariantCulture)));
        }
        path.UseInterpolation = true;
        // The corner at 10 is replaced by a curve from .25 before it to .25 behind it.
        Assert.Equal("0 0.25 9.75 10 10.25 19.75", Line(p => p.X));
        path.PointList[2].Transform.LocalPosition = new(10, 0, 10);
        // The line now turns into z at the corner. The middle of the curve reaches a quarter of
        // .25, that is .0625, which is rounded to .06.
        Assert.Equal("0 0 0 0.06 0.25 9.75", Line(p => p.Z));
        path.UseHeightCurve = true;
        path.Steps = 2;
        path.Curve = new((0, 0), (.5f, 1), (1, 0));
        path.HeightOffset = -2;
        // Two parts of two steps make 2 * 2 + 1 = 5 positions, and the middle of each part gets
        // the curve's peak of 1 times the offset of -2.
        Assert.Equal("0 -2 0 -2 0", Line(p => p.Y));
        path.UseHeightOffsetByRefDistance = true;
        path.PointList[2].Tension = 2;
        Assert.Equal("0 -4 0 0 0", Line(p => p.Y));
        path.UseAdaptiveSteps = true;
        path.PointList[2].Transform.LocalPosition = new(14, 0, 0);
        // The first part, 10 long, still gives 0 and 5. The part of 4 adds no position of its own,
        // not even its start at 10, and the end at 14 closes the line.
        Assert.Equal("0 5 14", Line(p => p.X));
    }

    [Fact]
    public void ParametersAndLightOfARowStandInTheMeshesOfItsEffects()
    {
        Open("showsluice");
        var shafts = _root.AllBelow<AssetFXMeshTransform>();
        Assert.Equal([.8f, 1, 1.3f], shafts.Select(s => s.Scale).Order());
        // Three different meshes show that the scale is worked into the vertices; the largest
        // reaches 1.3 * 3 = 3.9.
        Assert.Equal(3, shafts.Select(s => s.Renderer!.Mesh).Distinct().Count());
        Assert.Equal(3.9f, shafts.Single(s => s.Scale > 1).Renderer!.Mesh!.Vertices.Max(v => v.Position.Y), .001f);
        Open("showkilns");
        var glow = Assert.Single(_root.AllBelow<AssetFXBillboardLight>());
        Assert.Equal((2.2f, .3f), (glow.Scale, glow.Renderer!.Mesh!.Vertices[0].Texture.Y));
    }

    [Fact]
    public void SomethingLiesOverAThingUntilItIsTakenAway()
    {
        var crates = _run.Host.Get<Assets>().Make<MeshRenderer>("terraces/Furniture/crates", _root);
        var card = crates.Get<Editor_AssetKeyword>()!;
        var own = crates.Material;
        card.Set_ProjectedTexture(1);
        Assert.NotSame(own, crates.Material);
        // An index without a texture brings back the object's own material.
        card.Set_ProjectedTexture(99);
        Assert.Same(own, crates.Material);
        card.Set_VisualState_ShadowWeight(.5f);
        // The weight goes into a material of this object alone, and the one it started with keeps
        // its 0.
        Assert.Equal((.5f, 0), (crates.Material["_ShadowPushUp"].X, own["_ShadowPushUp"].X));
        for (int i = 0; i < 2; i++)
            card.Set_VisualState_IgnoreWater_ON();
        Assert.Equal(Blending.Transparent, crates.Material.Blending);
        // One OFF undoes two ONs, so the state is a switch and not a count, and the shadow weight
        // set earlier outlives it.
        card.Set_VisualState_IgnoreWater_OFF();
        Assert.Equal((Blending.Solid, false), (crates.Material.Blending, card.IsIgnoreWater));
        Assert.Equal(.5f, crates.Material["_ShadowPushUp"].X);
        card.Set_VisualState_Highlight_ON(); // each comes and goes by itself, in any order
        card.Set_ProjectedTexture(2);
        card.Set_VisualState_ShadowWeight(0);
        Assert.Equal(("over", true), (crates.Material.Shader, crates.Material["Glow"].X > 0));
        card.Set_VisualState_Highlight_OFF();
        // With highlight and weight gone, only the projected texture is left, and the manager's
        // own material is used again instead of a changed copy.
        Assert.Same(_run.Host.Get<FXProjectedTextureManager>().Find(card.ThemeID, 2), crates.Material);
        card.Set_ProjectedTexture(0);
        Assert.Same(own, crates.Material);
        (card.GeometryRoot, bool[] seen) = (crates.Object.Add("Shape"), new bool[2]);
        // In play mode the geometry stays visible for a normal asset and is hidden for one marked
        // as a level editor helper.
        for (int i = 0; i < 2; i++)
        {
            card.IsLevelEditorHelper = i == 1;
            card.Resolve_Asset_State(isPlayMode: true);
            seen[i] = card.GeometryRoot.Active;
        }
        Assert.Equal([true, false], seen);
    }

    [Fact]
    public void ATrailThatJumpsBeginsAnewASecondLater()
    {
        // The particles do not start by themselves, so those counted after .3 seconds, about 60 *
        // .3 = 18, come from the helper starting them.
        var ps = _root.Add("Trail").Add<Particles>(p => p.Recipe = new() { Rate = 60, PlayAtStart = false });
        ps.Object.Add<FxParticleTrailHelper>(t => t.Ps = ps);
        _run.Run(.3);
        Assert.True(ps.Count > 10);
        ps.Transform.Position = new(1.5f, 0, 0);
        // After .9 seconds the old particles are gone and no new ones have come; 1.2 seconds after
        // the jump they flow again.
        _run.Run(.9);
        Assert.Equal(0, ps.Count);
        _run.Run(.3);
        Assert.True(ps.Count > 5);
    }
}
