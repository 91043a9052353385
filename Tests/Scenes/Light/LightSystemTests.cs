/*
 * Checks the light of a place: presets and their JSON, colours and gradients, shadows, mist,
 * lamps, water, and the render scale. The constructor initialises one light on a headless host and
 * loads preset 0, and most tests change it through its setters. Results are read back from the
 * getters or from Globals, which holds the values and textures the light publishes by name.
 * Globals belongs to the host, not to a light, so several lights in one test share it. What is
 * drawn or faded needs frames to pass before it can be read.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.World.Light;
using Quarrymoor.World.Light.Blocks;
using Quarrymoor.World.Location.Visuals;
using Xunit;

namespace Quarrymoor.Scenes.Light;

public sealed class LightSystemTests : IDisposable
{
    /// <summary>
    /// Unreadable presets are reported as errors, and one test looks for that report.
    /// </summary>
    private readonly HeadlessHost _run = new() { ExpectsErrors = true };
    private readonly UnlitController _light;
    /// <summary>
    /// Counts how often the light has said that it is ready; it should stay at 1 whatever is loaded
    /// afterwards.
    /// </summary>
    private int _ready;

    /// <summary>
    /// Init comes before the first preset, since a light that was not initialised ignores its
    /// setters, as WithoutALightNothingHappens shows. The place is 11 by 7, and several expected
    /// numbers below follow from that.
    /// </summary>
    public LightSystemTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        UnlitController light = null!;
        _run.Host.Create("Place", null, root => light = (UnlitController)root.Add<Art.Models.Places.LocationLight>());
        _light = light;
        _light.Init(_light.Object.Add("Camera").Add<Camera>(), Vector2.Zero, new(11, 7), () => _ready++);
        _light.SetLevel_MoodPreset(0);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Reads what the light has published, not what its setter was given.
    /// </summary>
    private Vector4 Published(string name) => _run.Host.Get<Globals>()[name];

    [Fact]
    public void WhatIsSavedComesBack()
    {
        Assert.Equal(["act1-day", "act1-evening", "act2", "act3-night"], _light.PresetList.Select(p => p.PressetName).Order());
        for (int i = 0; i < _light.PresetList.Count; i++)
        {
            _light.SetLevel_MoodPreset(i);
            string first = _light.Get_ArtPass_JsonData();
            // Goes on to the next preset, and from the last to the first, so that the saved one
            // really has to be brought back and isn't simply still there.
            _light.SetLevel_MoodPreset((i + 1) % _light.PresetList.Count);
            Assert.NotEqual(first, _light.Get_ArtPass_JsonData());
            _light.Set_ArtPass_JsonData(first);
            // An index outside the list must leave alone what was just loaded.
            _light.SetLevel_MoodPreset(-1); // no such preset
            Assert.Equal(first, _light.Get_ArtPass_JsonData());
        }
        const string Pictures =
            """{"WaterNoiseTexture":"a","NoiseTexture":"b","WaterFoamMaskTexture":"c","FoamMaskTexture":"d","WindForceTexture":"e"}""";
        _light.Set_ArtPass_JsonData(Pictures);
        string before = _light.Get_ArtPass_JsonData();
        // The outer braces are cut off, so the five pairs are found as they stand inside the
        // longer text.
        Assert.Contains(Pictures[1..^1], before, StringComparison.Ordinal);
        // In the second text the angle can be read and the ramp cannot. As the data stays equal to
        // before, loading takes everything or nothing: the angle of 80 is not kept either.
        foreach (string unreadable in new[] { "{\"MainColor\": 7}", "{\"MainLightAngle\": 80, \"LightRamp\": null}", "[]", "{" })
        {
            _light.Set_ArtPass_JsonData(unreadable);
            Assert.Equal(before, _light.Get_ArtPass_JsonData());
        }
        Assert.Contains(_run.Errors, e => e.Contains("cannot be read", StringComparison.Ordinal));
        Assert.Equal(1, _ready);
        // A dimension set for the space leaves the ground alone, which is still 15 by 11, four
        // more than the place in each direction. The pivot names no y; a missing one does no harm.
        _light.Set_ArtPass_JsonData(
            """
            { "UVWDimension": { "x": 30, "y": 8, "z": 20 }, "UVWPosition": { "x": 2, "y": -1, "z": 3 }, "UVWPivot": { "x": 0.5, "z": 0.5 } }
            """
        );
        var (space, ground) = (_light.UnlitSystem.UvwParams, _light.UnlitSystem.UvParams);
        Assert.Equal(
            (new(30, 8, 20), new(2, -1, 3), new(15, 0, 11)), // its ground is as it was
            (space.GetUVWDimension(), space.GetUVWPosition(), ground.GetUVDimension())
        );
    }

    /// <summary>
    /// The factors are one divided by each side, 1 / 10 and 1 / 20, so that a position in the place
    /// comes out between 0 and 1. The compensation is each side divided by the longer one, 10 / 20
    /// and 20 / 20. With a side of 0 there is no such quotient: both factors are then .2, even for
    /// the depth of 10, which gives .1 otherwise.
    /// </summary>
    [Theory]
    [InlineData(10, 20, .1f, .05f, .5f, 1)]
    [InlineData(20, 10, .05f, .1f, 1, .5f)]
    [InlineData(0, 10, .2f, .2f, 0, 1)]
    public void APlaceLiesBetweenNoneAndOne(float width, float depth, float x, float z, float compensationX, float compensationZ)
    {
        // The pivot of .5 puts the origin into the middle, which is why the offset is half of each
        // side.
        _light.SetLevel_UVSpace(new(width, 0, depth), Vector3.Zero, new(.5f));
        var space = _light.UnlitSystem.UvParams;
        Assert.Equal(
            (new(x, z), new(width / 2, depth / 2), new(compensationX, compensationZ)),
            (space.UV_Koefs, space.UV_Offset, space.UVRectCompensation)
        );
    }

    [Fact]
    public void ColoursAreMixedByTheirStrength()
    {
        _light.SetParam_ShadowSun_Color(Vector4.One);
        _light.SetParam_Shadow_Color(new(0, 0, 0, .25f));
        // The alpha of the shadow colour says how far to go from the sun's white towards it: 1 -
        // .25 is .75 for the colours. Alpha is mixed the same way, from 1 towards .25 by a
        // quarter, which gives .8125.
        Assert.Equal(new(.75f, .75f, .75f, .8125f), Published("_GShadowColor"));
        var ramp = RuntimeCommonClasses.Create_GradientRamp(0, 1, .25f, Vector4.Zero, Vector4.One, Vector4.Zero);
        Assert.Equal([0, .25f, .5f, .75f, 1], ramp.Colors.Select(c => c.Time));
        Assert.Equal(.25f, ramp.At(.25f).X);
        // Draws a picture of a single pixel from two constant curves and returns its first byte.
        // Doubled multiplying gives .5 * .5 * 2 = .5 or 128, adding gives 1 or 255, and plain
        // multiplying .4 * .5 = .2 or 51.
        byte Texel(Func<Vector4, Vector4, float, Vector4> mixing, float x, float y) =>
            GenerateColorRamp.Draw(_ => new(x), _ => new(y), mixing, 1, 1)[0];
        Assert.Equal(
            [128, 255, 51],
            [
                Texel(GenerateColorRamp.Mixing(GradientGenerateType.Multiply_Doubled), .5f, .5f),
                Texel(GenerateColorRamp.Mixing(GradientGenerateType.Additive), .5f, .5f),
                Texel(GenerateColorRamp.Multiply, .4f, .5f),
            ]
        );
    }

    /// <summary>Level by level; what only throws shadows is drawn by nobody, nor is what hangs on it.</summary>
    [Fact]
    public void ThePartsOfAThingAreFound()
    {
        // Each path is walked from the root, adding what is missing, and its last part gets the
        // renderer. A parent has to come before its children in the list, or it would be made
        // without one at that moment.
        var root = _run.Host.Create("Thing");
        foreach (string path in new[] { "Door", "Old ShadowCaster", "Roof", "Door/Knob", "Old ShadowCaster/Inner" })
            path.Split('/').Aggregate(root, static (at, name) => at.Find(name) ?? at.Add(name)).Add<MeshRenderer>();
        // The shadow caster is left out by its name, and Inner with it because it hangs below. The
        // list of objects leaves out neither and begins with the root.
        Assert.Equal(["Door", "Roof", "Knob"], RuntimeCommonClasses.Get_Renderers(root).Select(r => r.Object.Name));
        Assert.Equal(
            ["Thing", "Door", "Old ShadowCaster", "Roof", "Knob", "Inner"],
            RuntimeCommonClasses.Get_SceneObjects(root).Select(o => o.Name)
        );
        Assert.Equal([1, 2, -1], new[] { 1.25f, 1.75f, -1.25f }.Select(v => RuntimeCommonClasses.RoundFloat(v, 2)));
    }

    /// <summary>An entry that there isn't becomes the last; 0 are two colours of one's own; another preset brings back its own.</summary>
    [Fact]
    public void GradientsAreReplaced()
    {
        // More than one entry is needed, or the last and the first would be the same and the next
        // checks would tell nothing.
        int count = _light.UnlitSystem.PresetManager.AmbientBackground_List.Count;
        Assert.True(count > 1);
        // 99 lies past the end of the list and is brought back to its last index.
        _light.SetParam_FX_Ambient_GradientPreset(99);
        Assert.Equal(count - 1, _light.GetParam_FX_Ambient_GradientPreset());
        // The two colours are set while a gradient from the list is chosen; choosing 0 is what
        // brings them into the texture.
        _light.SetParam_FX_Ambient_Gradient_Custom_StartColor(Vector4.One);
        _light.SetParam_FX_Ambient_Gradient_Custom_EndColor(new(0, 0, 0, 1));
        _light.SetParam_FX_Ambient_GradientPreset(0);
        var pixels = _run.Host.Get<Globals>().Textures["_GFXB_RampTexture"].Pixels!;
        // Four bytes a pixel and 16 pixels a row, so the second index is the first pixel of row 8.
        // Row 0 reads 0, as the black end colour does, and row 8 is already bright.
        Assert.Equal((0, 191), (pixels[0], pixels[8 * 16 * 4]));
        _light.SetLevel_MoodPreset(1);
        // -1 says that the gradient comes from the mood preset and not from the list.
        Assert.Equal(-1, _light.GetParam_FX_Ambient_GradientPreset());
    }

    [Fact]
    public void ALocationChangesSingleValues()
    {
        // Plays a location that sets just the values given. A new controller is made each time
        // over the same exposed parameters, and FromModelToController writes them into the light.
        void Apply(params (int Id, string Value)[] values)
        {
            var parameters = new DynamicParametersReadOnly
            {
                Parameters = [.. values.Select(v => new DynamicParameterReadOnlyInstance(v.Id, v.Value))],
            };
            DynamicParametersReadOnlyController
                .CreateForUnlitController("UnlitController_test", _light.ExposedLevelParameters, _ => parameters)
                .FromModelToController();
        }
        // Read before anything is applied, since the second half of the test expects this value to
        // return.
        float rotation = _light.GetParam_MainLight_Rotation();
        // 400 is held at 360 and the 7 at 1, so values are kept in the range of their parameter.
        // 1,5 is read as one and a half: a decimal comma is accepted.
        Apply((18, "400"), (50, "1,5"), (42, """{"x":0.2,"y":7}"""));
        Assert.Equal(
            (360, 1.5f, new(.2f, 1)),
            (_light.GetParam_MainLight_Rotation(), _light.GetParam_ColorCorrection_Saturation(), _light.GetParam_FadeFog_AddMul())
        );
        // Rotation and saturation are not named this time, so they go back to what they were
        // before the first call. A location's values replace those of the last one and do not pile
        // up.
        Apply((59, "2"));
        Assert.Equal(
            (rotation, 1, 2),
            (_light.GetParam_MainLight_Rotation(), _light.GetParam_ColorCorrection_Saturation(), _light.GetParam_Wind_TimeScale())
        );
    }

    /// <summary>Whoever speaks to the light before there is any changes nothing, and hears what is usual.</summary>
    [Fact]
    public void WithoutALightNothingHappens()
    {
        // Init is not called on this one, so there is no light system behind its methods.
        var dark = _run.Host.Create("Dark").Add<Art.Models.Places.LocationLight>();
        var pairs = typeof(UnlitController).GetMethods().Where(m => m.Name.StartsWith("SetParam_", StringComparison.Ordinal)).ToList();
        // The number guards the search by name: were it to find nothing, the loop would pass
        // without testing. Whoever adds or removes a SetParam_ method has to change it.
        Assert.Equal(55, pairs.Count);
        foreach (var set in pairs)
        {
            // Each setter needs a getter of the same name behind the prefix, which is nine
            // characters long.
            var get = typeof(UnlitController).GetMethod("GetParam_" + set.Name[9..])!;
            var (usual, type) = (get.Invoke(dark, null)!, get.ReturnType);
            // The values are chosen to differ from the usual ones, because setting what is there
            // already would prove nothing. Types other than bool, int and float are made from one
            // float, so a new parameter type needs such a constructor or a case here.
            set.Invoke(
                dark,
                [
                    type == typeof(bool) ? !(bool)usual
                    : type == typeof(int) ? 7
                    : type == typeof(float) ? 77f
                    : Activator.CreateInstance(type, 77f),
                ]
            );
            Assert.Equal(usual, get.Invoke(dark, null));
        }
        // None of these calls may throw without a light; the answers below are the fixed ones it
        // gives then.
        dark.SetLevel_MoodPreset(0);
        dark.Set_ArtPass_JsonData("{}");
        dark.SetLevel_UVSpace(Vector3.One, Vector3.One, Vector2.One);
        dark.SetLevel_UVWSpace(Vector3.One, Vector3.One, Vector3.One);
        dark.SetShadowProjector_FollowTargetTransform(dark.Transform, constantUpdate: true);
        dark.CreateFOW(0, [(1, 1)], VisionTypeEnum.tint);
        dark.FOW_Tint_Invert(true);
        dark.FOW_SetDepthRange(3);
        dark.DBG_SetDirtyAll();
        dark.StartSequence();
        dark.SetRenderScale(.5f);
        Assert.Equal(
            ("", 25, Vector3.Zero, false, false, 0),
            (
                dark.Get_ArtPass_JsonData(),
                dark.GetLevel_UVWSpace_Height(),
                dark.GetMainLightDirection(),
                dark.CheckFOW_IfExist(0),
                dark.Get_FOW_State(),
                dark.Get_InvisibleFOW_Tiles().Count + dark.Get_InvisibleFOW_TilesCollection().Count
            )
        );
    }

    /// <summary>A scene that nobody builds lights itself; its mist comes only when it is asked for.</summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    public void ASceneLightsItself(bool dev, bool camp, bool hasMist)
    {
        // AutoStart takes the place of Init, which nobody calls here. Two frames later it uses the
        // same light system as _light, and so the angle of 61 set there is read here too.
        var waiting = _run
            .Host.Create("Scene")
            .Add<Art.Models.Places.LocationLight>(l => (l.AutoStart, l.DevMode, l.CampMode) = (true, dev, camp));
        _light.SetParam_MainLight_Angle(61);
        _run.Step(2);
        Assert.Same(_light.UnlitSystem, waiting.UnlitSystem);
        Assert.Equal((hasMist, 61), (waiting.Get_FOW_State(), waiting.GetParam_MainLight_Angle()));
    }

    /// <summary>The map of the shadows stands where one looks, and never beside a place.</summary>
    [Theory]
    [InlineData(11, 7, 5.5f, 3.5f)] // all of it lies on the map
    [InlineData(100, 100, 19, 19)]
    public void ShadowsAreWhereOneLooks(int width, int depth, float x, float z)
    {
        var light = _run.Host.Create("Place").Add<Art.Models.Places.LocationLight>();
        light.Init(light.Object.Add("Camera").Add<Camera>(), Vector2.Zero, new(width, depth), static () => { });
        var view = _run.Host.Create("View").Transform;
        // The map has to be in place when this call returns, before a frame has run. The small
        // place has its middle at half of 11 by 7. In the large one the view stands in the corner,
        // and the centre is held at 19 to keep the map inside.
        light.SetShadowProjector_FollowTargetTransform(view, constantUpdate: false);
        var sun = light.UnlitSystem.Sun!;
        Assert.Equal(new(x, 0, z), sun.Center);
        view.Position = new(50, 0, 21);
        _run.Step(12);
        Assert.Equal(width < 50 ? new(x, 0, z) : new(50, 0, 21), sun.Center);
        // Two units are too short a way for the map to move. With constantUpdate it follows even
        // that, and within the call.
        view.Position = new(52, 0, 21);
        _run.Step(12);
        Assert.Equal(width < 50 ? x : 50, sun.Center.X); // a few steps are not worth drawing all shadows anew
        light.SetShadowProjector_FollowTargetTransform(view, constantUpdate: true);
        Assert.Equal(width < 50 ? x : 52, sun.Center.X);
    }

    /// <summary>The mist by its steps: what each vision hides, and what the picture says there. Red is the tint, green the fade.</summary>
    [Fact]
    public void TheMistHidesWhatItCovers()
    {
        // Writes each pass as its number, an exclamation mark if it is inverted, and its count of
        // hidden tiles, so 0!:2 is pass 0, inverted, with two tiles.
        string Hidden() =>
            string.Join(
                ' ',
                _light.Get_InvisibleFOW_TilesCollection().Select(c => $"{c.PassID}{(c.IsInverted ? "!" : "")}:{c.InvisibleTiles.Count}")
            );
        // Finds the pixel that covers a point: offset, factor and width lead from the place to a
        // column for x and a row for z. 0 means covered and 255 open.
        byte Seen(float x, float z, int channel)
        {
            var (texture, space) = (_run.Host.Get<Globals>().Textures["_GFogOfWarTex"], _light.UnlitSystem.UvwParams);
            int Texel(float at, float offset, float koef) => (int)((at + offset) * koef * texture.Width);
            return texture.Pixels![
                (
                    Texel(z, space.UVW_VolumeOffset.Z, space.UVW_Koefs.Z) * texture.Width
                    + Texel(x, space.UVW_VolumeOffset.X, space.UVW_Koefs.X)
                ) * 4
                    + channel
            ];
        }
        // The kind hide makes no pass at all, and so the number 0 is still free for the next line.
        _light.CreateFOW(0, [(2, 2)], VisionTypeEnum.hide);
        Assert.False(_light.CheckFOW_IfExist(0));
        _light.CreateFOW(0, [(2, 2), (3, 2)], VisionTypeEnum.tint);
        // The border lets the mist reach past its cell: at 6.6 it still covers, at 8 it does not.
        // Tint and fade have a channel each, so the tint over (2, 2) leaves the fade open there.
        _light.CreateFOW(1, [(6, 5)], VisionTypeEnum.fade, visionBorder: .5f);
        _run.Run(2);
        Assert.Equal("0:2 1:1", Hidden());
        Assert.Equal((0, 255, 0, 255), (Seen(2, 2, 0), Seen(2, 2, 1), Seen(6.6f, 5, 1), Seen(8, 5, 1)));
        _light.HideFOW(1);
        _run.Run(.3);
        Assert.InRange(Seen(6, 5, 1), 1, 254); // it lifts, and does not jump
        _run.Run(2);
        // The lifted pass is still listed, but hides no tiles.
        Assert.Equal(("0:2 1:0", 255), (Hidden(), Seen(6, 5, 1)));
        // Asks what covers a cell for the pointer. After the inversion this answers at once, while
        // the picture needs time to follow; that is why Covered is checked before the wait and
        // Seen after it.
        bool Covered(int x) => _run.Host.Get<World.Light.Vision.MistyCells>().Cover(new(x, 0, 2));
        Assert.Equal((true, false), (Covered(2), Covered(8)));
        _light.FOW_Tint_Invert(true);
        Assert.Equal((false, true), (Covered(2), Covered(8)));
        _run.Run(2);
        Assert.Equal(("0!:2 1:0", 255, 0), (Hidden(), Seen(2, 2, 0), Seen(8, 2, 0)));
        // one more of the same kind, whatever its number: both are shown, and all else is covered, for the finger, too
        _light.CreateFOW(2, [(4, 2)], VisionTypeEnum.tint);
        _run.Run(2);
        // Picture, pointer and list of hidden cells have to agree for each cell. Cells 2 and 4
        // belong to the two tint passes and are open, while 6 and 8 are in neither and covered.
        foreach (int x in new[] { 2, 4, 6, 8 })
            Assert.Equal((Seen(x, 2, 0) == 0, Seen(x, 2, 0) == 0), (Covered(x), _light.Get_HiddenCells().Contain((x, 2))));
        Assert.Equal((false, true), (Covered(4), Covered(6)));
        _light.RemoveAll_FOW();
        Assert.Empty(_light.Get_InvisibleFOW_Tiles());
    }

    /// <summary>Gold says it alone; other colours lie over the thing for as long as it can be touched.</summary>
    [Fact]
    public void WhatCanBeTouchedMayHaveAColourOfItsOwn()
    {
        var chest = _run
            .Host.Get<Assets>()
            .Make<MeshRenderer>("terraces/Furniture/crates", _run.Host.Create("Things"))
            .Get<Editor_AssetKeyword>()!;
        // The colour laid over the thing. It is zero when nothing lies there, as the last check
        // expects.
        Vector4 Over() => chest.Get<MeshRenderer>()!.Material["Tint"];
        var seen = new List<bool>();
        // The ids without a colour stand between those that have one, so a colour left over from
        // the step before would be noticed. 7 and -1 must be borne as well.
        foreach (int id in new[] { 0, 3, 7, 6, -1, 1 })
        {
            chest.Set_VisualState_Interactive(id);
            seen.Add(Over() == _light.UnlitSystem.FxOutlineParams.GetInteractiveMaterialByID(id)["Tint"] && Over().W > 0);
        }
        Assert.Equal([false, true, false, true, false, true], seen);
        chest.Set_VisualState_Default();
        Assert.Equal(default, Over());
    }

    /// <summary>A lamp that somebody pushes takes its pool of light along.</summary>
    [Fact]
    public void ThePoolOfALampGoesWithIt()
    {
        // The light reaches 1 and the two places are 3 apart, so one pool cannot light both at
        // once.
        var lamp = _run.Host.Create("Lamp").Add<FakeLightHandler>(l => l.LightRange = 1);
        var space = _light.UnlitSystem.UvwParams;
        // Looks up the pixel of the lamp texture at that point; more than 0 in its first channel
        // counts as lit.
        bool IsLit(float x)
        {
            var atlas = _run.Host.Get<Globals>().Textures["_GTLTex"];
            var at = (new Vector3(x, 0, 2) + space.UVW_VolumeOffset) * space.UVW_Koefs * atlas.Width;
            return atlas.Pixels![((int)at.Z * atlas.Width + (int)at.X) * 4] > 0;
        }
        // The way back shows that the place left first is dark again and can be lit anew. Single
        // also fails if the lamp left a second pool behind.
        foreach (var (here, there) in new[] { (2, 5), (5, 2) })
        {
            lamp.Transform.LocalPosition = new(here, 0, 2);
            _run.Step(3);
            Assert.Equal((true, false), (IsLit(here), IsLit(there)));
            Assert.Equal(here, _run.Host.Get<Pools>().Still.Single().At.X);
        }
    }

    /// <summary>The next place is lit before the last one has gone, and finds its light again when it comes back into view.</summary>
    [Fact]
    public void WhoeverGoesLeavesTheLightOfOthersAlone()
    {
        // Takes over the published values while _light is still there; these are what has to
        // outlast its end.
        var next = _run.Host.Create("Next place").Add<Art.Models.Places.LocationLight>();
        next.Init(next.Object.Add("Camera").Add<Camera>(), Vector2.Zero, new(11, 7), static () => { });
        next.SetLevel_MoodPreset(1);
        next.CreateFOW(0, [(2, 2)], VisionTypeEnum.tint);
        _run.Step(2);
        var (lamps, features) = (Published("_GFLStaticMultiply"), _run.Host.Get<Globals>().Features);
        Assert.Contains(WorldFogOfWarParameters.Feature, features, StringComparison.Ordinal);
        // Going away clears what a light has published, and must not do so when another light has
        // published since.
        _light.Object.Destroy();
        _run.Step(2);
        Assert.Equal((lamps, features), (Published("_GFLStaticMultiply"), _run.Host.Get<Globals>().Features));
        // Switched off, the light in charge does take its values and its mist back, and it
        // publishes them again when it is switched on, without a new Init or preset.
        next.Object.Active = false;
        _run.Step(2);
        Assert.Equal((default, false), (Published("_GFLStaticMultiply"), IsMisty()));
        next.Object.Active = true;
        _run.Step(2);
        Assert.Equal((lamps, features), (Published("_GFLStaticMultiply"), _run.Host.Get<Globals>().Features));
        Assert.True(IsMisty());

        bool IsMisty() => _run.Host.Get<World.Light.Vision.MistyCells>().Cover(new(2, 0, 2));
    }

    [Fact]
    public void WaterAndWindFollowThePlace()
    {
        _light.SetLevel_UVWSpace(new(10, 40, 10), Vector3.Zero, new(.5f));
        _light.SetParam_Water_Ground_Push(2);
        _light.SetParam_Wind_Direction(90);
        // The push is divided by the height of the space: 2 / 40 = .05.
        Assert.Equal(.05f, Published("_GW_GroundPush").X, 1e-6f);
        // 90 degrees points along x. It is compared by distance, because sine and cosine leave
        // tiny remains.
        Assert.True(Vector4.Distance(Vector4.UnitX, Published("_GWW_Direction")) < 1e-6f);
        byte Deep() => _run.Host.Get<Globals>().Textures["_GWDepthTexture"].Pixels![0];
        Assert.NotEqual(0, Deep());
        // Depth is drawn from this background. With it off, the texture has to be empty after
        // StartSequence, not keep its last picture.
        _light.UnlitSystem.UseFxAmbientBackground = false;
        _light.StartSequence();
        Assert.Equal(0, Deep());
    }

    /// <summary>Clouds under the place lie in its shade, those beside it don't; more blur takes it further.</summary>
    [Fact]
    public void TheAirBelowAPlaceIsDarker()
    {
        var air = _light.UnlitSystem.FxAmbientBackgroundParams;
        (air.AmbientLOD, air.AmbientBlur) = (4, 0);
        // A plain box takes the part of the place. The ground has no height, so one is added to
        // the scale; otherwise the box would be flat.
        var floor = _run.Host.Create("Floor").Add<MeshRenderer>(r => (r.Mesh, r.Material) = (Mesh.Box("Floor", Vector4.One), new("color")));
        var space = _light.UnlitSystem.UvParams;
        floor.Transform.LocalPosition = space.GetUVPosition();
        floor.Transform.LocalScale = space.GetUVDimension() + Vector3.UnitY;
        // Reads the middle row of a texture of 32 by 32, at a share x of its width: 0 is full
        // shade, 255 none.
        int Open(float x) => _run.Host.Get<Globals>().Textures["_GFXABTexture"].Pixels![(16 * 32 + (int)(x * 32)) * 4];
        air.Draw();
        Assert.Equal((0, 255, 255), (Open(.5f), Open(.2f), Open(0)));
        // Without blur the edge is sharp, and .2 lies outside it. With .15 the shade spreads there
        // in part; it takes another Draw to show.
        air.AmbientBlur = .15f;
        air.Draw();
        Assert.InRange(Open(.2f), 20, 235);
    }

    /// <summary>A thousand places leave as many textures as one.</summary>
    [Fact]
    public void NothingIsLeftBehind()
    {
        // Each preset is loaded once before counting, since a preset may need a texture that the
        // ones before did not.
        for (int i = 0; i < _light.PresetList.Count; i++)
            _light.SetLevel_MoodPreset(i); // each brings what only it has
        var first = _run.Host.Get<Globals>().Textures.ToDictionary(t => t.Key, t => t.Value);
        for (int i = 0; i < 50; i++)
            _light.SetLevel_MoodPreset(i % _light.PresetList.Count);
        // The same objects have to be there after 50 more changes: they are drawn over, not
        // replaced. Equal counts alone would not show a replaced one.
        foreach (string name in new[] { "_GTLTex", "_GWPaletteTex" })
            Assert.Same(first[name], _run.Host.Get<Globals>().Textures[name]);
        Assert.Equal(first.Count, _run.Host.Get<Globals>().Textures.Count);
    }

    [Fact]
    public void WhereTheMachineCannotKeepPaceThePictureGrowsCoarser()
    {
        var pace = _light.ScreenResolutionModule!;
        (pace.UseDynamicRenderScale, pace.RenderScaleInterval) = (true, (.25f, 1));
        // The first seconds are let go by before the measuring begins.
        _run.Run(5.1);
        Assert.Equal(1, After(60));
        // A single frame of .7 seconds. The low count of the second it falls into is therefore no
        // reason to lower the scale, while 29 frames without such a pause are.
        _run.Host.RunFrame(.7);
        Assert.Equal(1, After(20)); // it stood still, and is not slow
        Assert.Equal(.9f, After(29), .001f);
        // Fast and slow seconds take turns for almost a minute. The scale must hold at .9 and not
        // swing between the two with them; when the minute is over, one fast second brings back 1.
        for (int second = 1; second < 60; second++)
            Assert.Equal(.9f, After(second % 2 == 0 ? 30 : 60), .001f); // what was too fine a moment ago still is
        Assert.Equal(1, After(60), .001f);
        for (int second = 0; second < 3; second++)
            After(12);
        for (int second = 0; second < 62; second++)
            After(60);
        Assert.Equal(1, After(60), .001f); // a moment's trouble is over some day
        // Twelve slow seconds would lead far below the lower end of the interval, where the scale
        // has to stop.
        for (int i = 0; i < 12; i++)
            After(12);
        Assert.Equal(.25f, pace.PipelineSettings!.RenderScale); // never less

        // The window is 1440 high and 720 are asked for, which gives .5 at once. That is also the
        // new upper end: a fast second doesn't raise it. -1 takes the limit away.
        _run.Host.Get<Application>().Resize(new(1280, 1440), false);
        _light.SetRenderResolution(720);
        Assert.Equal(.5f, pace.PipelineSettings.RenderScale);
        Assert.Equal(.5f, After(60));
        _light.SetRenderResolution(-1);
        Assert.Equal(1, pace.PipelineSettings.RenderScale);

        // Plays one measured second: it sets the count of frames and runs until the module has
        // judged it, which shows by the counter going back to 0. The returned scale is the one
        // chosen for that count.
        float After(int framesInASecond)
        {
            pace.FrameCounter = framesInASecond;
            _run.RunUntil(() => pace.FrameCounter == 0);
            return pace.PipelineSettings!.RenderScale;
        }
    }
}
