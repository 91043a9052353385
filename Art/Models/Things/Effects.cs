/*
 * Builds the light, rope and smoke effects that a location can place by name. Add picks one by its
 * name and gives back a component with its starting values; glow and shaft go through Of, which
 * pairs a shared mesh and an additive material with an AssetFXMesh, while the smoke and the kiln's
 * chimney share one particle recipe. The names in All and the cases in Add have to agree, since an
 * unknown name is not refused but becomes smoke.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>Things that are nothing but an effect. A location places them like furniture, and says how they look there.</summary>
internal static class Effects
{
    public static readonly (string Name, Card Card)[] All =
    [
        ("glow", new(AssetKind.BillboardLights)),
        ("shaft", new(AssetKind.DynamicDecals) { Values = AssetTypeEnum.DynamicDecals }),
        ("rope", new(AssetKind.Pathway) { Values = AssetTypeEnum.Pathway }),
        ("smoke", new(AssetKind.FXParticles) { Values = AssetTypeEnum.LoopParticle }),
    ];

    /// <summary>
    /// One material for all glows and one for all shafts; what differs from effect to effect, such
    /// as the tint, is set on the component.
    /// </summary>
    private static readonly Material Billboard = Light("billboard"),
        Shaft = Light("shaft");
    private static readonly Mesh Corners = new(
        "glow",
        [
            new(new(-1, -1, 0), default, Vector4.One),
            new(new(1, -1, 0), default, Vector4.One),
            new(new(1, 1, 0), default, Vector4.One),
            new(new(-1, 1, 0), default, Vector4.One),
        ],
        [0, 1, 2, 0, 2, 3]
    );

    /// <summary>Three units high and one wide, fading to its sides and its foot. Green: above it keeps its shape.</summary>
    private static readonly Mesh Sheet = new(
        "shaft",
        [
            .. from row in new (float Y, float Light)[] { (0, .2f), (.5f, .6f), (1, 0) }
            from x in new[] { -.5f, 0, .5f }
            select new Vertex(new(x, row.Y * 3, 0), default, new(0, row.Y, row.Y, x != 0 ? 0 : row.Light), new(x, row.Y)),
        ],
        [0, 1, 4, 0, 4, 3, 1, 2, 5, 1, 5, 4, 3, 4, 7, 3, 7, 6, 4, 5, 8, 4, 8, 7]
    );

    /// <summary>
    /// It doesn't start by itself, as PlayAtStart is false: a handler beside it has to do that. The
    /// alpha rises from 0 to .42 in the first fifth of a puff's life and falls back to 0, so that
    /// no puff pops in or out.
    /// </summary>
    private static readonly ParticleRecipe Smoke = new()
    {
        Rate = 2.2f,
        Life = (2.6f, 3.8f),
        Speed = (.35f, .6f),
        Spread = 14,
        Size = (.5f, .9f),
        Box = new(.12f, 0, .12f),
        WarmStart = true,
        PlayAtStart = false,
        SizeOverLife = new Curve((0, .35f), (1, 1)),
        ColorOverLife = new Gradient((0, Tint.Of(0xB8A0A8, 0)), (.2f, Tint.Of(0xB8A0A8, .42f)), (1, Tint.Of(0x988898, 0))),
    };

    /// <summary>
    /// Light is added to what is behind it. It writes no depth, so that overlapping sheets don't
    /// cut each other off, and it shows both sides because a sheet has no thickness.
    /// </summary>
    private static Material Light(string shader) =>
        new(shader)
        {
            Blending = Blending.Additive,
            WritesDepth = false,
            BothSides = true,
            CastsShadow = false,
        };

    public static Component Add(SceneObject o, string name, Palette palette) =>
        name switch
        {
            "glow" => Of<AssetFXBillboardLight>(o, Corners, Billboard, static g =>
            {
                g.Tint = Tint.Of(0xFFA850);
                g.Multiply = .5f;
                g.Scale = .7f;
                g.PerspectiveDepthOffset = .3f;
            }),
            "shaft" => Of<AssetFXMeshTransform>(o, Sheet, Shaft, s =>
            {
                // Act2 gets a greenish light, any other palette a warm one.
                s.Tint = palette == Palette.Act2 ? Tint.Of(0x9CDCA4) : Tint.Of(0xF0B878);
                s.ScaleOffset_End = new(.8f, 0, 0);
                s.PositionOffset_End = new(-.7f, 0, -.5f);
                s.ShiftSpeed = .02f;
            }),
            "rope" => Rope(o),
            _ => o.Add<AssetFXParticleHandler>(h => (h.PS, h.PlayOnSpawn) = (o.Add<Particles>(static p => p.Recipe = Smoke), true)),
        };

    /// <summary>A kiln breathes out every few seconds.</summary>
    public static void AddChimney(SceneObject kiln) => kiln.Add("Chimney", o =>
        {
            o.Transform.LocalPosition = new(0, 3.1f, 0);
            // The copy leaves Smoke itself unchanged. Loop is off because the handler below does
            // the repeating; it also has to start the smoke, as PlayAtStart stays false in the
            // copy.
            var smoke = o.Add<Particles>(static p => p.Recipe = Smoke with { Loop = false, Duration = 2.6f, Rate = 4, WarmStart = false });
            o.Add<ParticleSystemHandler>(h =>
            {
                h.PlayOnAwake = true;
                h.UseLoopParticles = true;
                h.LoopDelay = 5;
                h.ParticleSystemList.Add(smoke);
            });
        });

    private static T Of<T>(SceneObject o, Mesh mesh, Material material, Action<T> values)
        where T : AssetFXMesh, new() =>
        o.Add<T>(e =>
        {
            (e.OriginalMesh, e.Renderer) = (mesh, o.Show("Light", mesh, material: material, shadow: false));
            // Runs last, so that the mesh and the renderer are already set and values has the
            // final word.
            values(e);
        });

    /// <summary>It hangs through, the deeper the longer it is.</summary>
    private static AssetPathway Rope(SceneObject o) =>
        o.Add<AssetPathway>(p =>
        {
            p.PointsRoot = o.Add("Points");
            // The two ends, 2 apart and both 1 high. The HeightOffset below is given for a
            // reference distance of 4, twice as far.
            foreach (float x in new[] { 0f, 2 })
                p.PointsRoot.Add("Point", q => q.Transform.LocalPosition = new(x, 1, 0)).Add<AssetPointHelper>();
            p.Renderer = o.Add("Line").Add<LineRenderer>();
            p.WidthMultiply = .055f;
            p.Tint = Tint.Of(0x6C4A50);
            p.UseHeightCurve = true;
            p.HeightOffset = -.55f;
            p.UseHeightOffsetByRefDistance = true;
            p.HeightReferenceDistance = 4;
            p.Steps = 9;
        });
}
