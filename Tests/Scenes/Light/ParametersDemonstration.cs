/*
 * Shows, by comparing pairs of pictures of one small corner, that each setter of the light changes
 * what it should. Walk first checks that the table of cases names exactly the setters found by
 * reflection, then furnishes the corner and goes through the cases. For each it yields a picture,
 * sets the value, yields a second one and attaches questions that compare the two around fixed
 * points of the place. The cases share one light, so each puts back what it changed before the
 * next begins. Three pairs at the end cover shadow casters, a lamp that ignores the mist and the
 * depth of the mist.
 */
using System.Numerics;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Values;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.World.Light;
using Xunit;

namespace Quarrymoor.Scenes.Light;

/// <summary>
/// Every value of the light in a corner that has what it acts on: left as it was, right with the other value. What it says nothing
/// about stays.
/// </summary>
public sealed class ParametersDemonstration : Demonstration
{
    /// <summary>
    /// The points below are chosen for this layout; a changed row moves the ground away from under
    /// what the cases measure.
    /// </summary>
    private const string Map = """
        ~"..##..:"~
        ""..##..ww"
        "..I....ww"
        "......:ww"
        "..1....:'"
        ~--....:"~~
        """;

    /// <summary>Where in the picture, by a point of the place.</summary>
    private static readonly Vector3 Floor = new(6, 0, 2.7f),
        Shade = new(6.4f, 0, 4.2f),
        AtLamp = new(3.2f, 0, 2.6f),
        WallByLamp = new(3.8f, .74f, 3.8f),
        Water = new(8.5f, -.2f, 3.4f),
        Bank = new(8.5f, -.2f, 2.62f),
        Heather = new(.2f, .2f, 3),
        Rock = new(5, -1.6f, -.6f),
        DeepInMist = new(6.5f, -1, -.6f),
        Hero = new(4.3f, .5f, .95f),
        AtHero = new(4.6f, 0, .75f),
        Misty = new(6.2f, 0, 0),
        Edge = new(5.4f, 0, 0),
        Shallow = new(7.85f, -.2f, 3.4f),
        Lower = new(5.5f, .74f, 5);

    /// <summary>
    /// Name is what follows SetParam_ and GetParam_. Shows gets the picture before the change first
    /// and the one after it second. Stays is a point that must not change, and null asks nothing of
    /// the kind. First prepares the light and runs before the first picture, so its own effect is
    /// not counted.
    /// </summary>
    private sealed record Case(
        string Name,
        object Value,
        Func<ParametersDemonstration, IPicture, IPicture, bool> Shows,
        Vector3? Stays = null,
        Action<UnlitController>? First = null
    );

    private static readonly Vector4 Red = new(1, 0, 0, 1),
        White = Vector4.One,
        Black = new(0, 0, 0, 1);

    /// <summary>
    /// The margin of 4 keeps slight differences from passing: a mean light of 100 must rise above
    /// 104.
    /// </summary>
    private static Func<ParametersDemonstration, IPicture, IPicture, bool> Lighter(Vector3 at) =>
        (d, a, b) => d.Light(b, at) > d.Light(a, at) + 4;

    private static Func<ParametersDemonstration, IPicture, IPicture, bool> Darker(Vector3 at) =>
        (d, a, b) => d.Light(b, at) < d.Light(a, at) - 4;

    /// <summary>
    /// Compares redness and not brightness, so a spot that darkens can still pass if its green and
    /// blue fall more than its red.
    /// </summary>
    private static Func<ParametersDemonstration, IPicture, IPicture, bool> Redder(Vector3 at) =>
        (d, a, b) => Red_(d.Mean(b, at)) > Red_(d.Mean(a, at)) + 6;

    /// <summary>
    /// Differs looks at 24 by 24 pixels, 576 in all, so more than .04 means at least 24 changed
    /// pixels.
    /// </summary>
    private static Func<ParametersDemonstration, IPicture, IPicture, bool> Other(Vector3 at) => (d, a, b) => d.Differs(a, b, at) > .04f;

    /// <summary>
    /// Measures a fixed spot of the picture instead of a point of the place, so it depends on Size
    /// and on where the camera looks. A change of colour in any direction counts.
    /// </summary>
    private static bool Sky(ParametersDemonstration d, IPicture a, IPicture b) =>
        Vector3.Distance(Mean(a, 40, 300, 8), Mean(b, 40, 300, 8)) > 4;

    /// <summary>
    /// Grey gives 0, whatever its brightness; (100, 40, 40) gives 100 - 40 = 60.
    /// </summary>
    private static float Red_(Vector3 c) => c.X - (c.Y + c.Z) / 2;

    /// <summary>
    /// Gives the height fog strength and limits, so that a case which moves a limit or a colour has
    /// fog to act on.
    /// </summary>
    private static void LowFog(UnlitController l)
    {
        l.SetParam_WorldFog_Height_Multiply(1);
        l.SetParam_WorldFog_Height_Max(2);
        l.SetParam_WorldFog_Height_Min(-1);
    }

    private static void LowRedFog(UnlitController l)
    {
        LowFog(l);
        // The cases for the custom height colours run on this preset, so it has to be the one that
        // uses them.
        l.SetParam_WorldFog_Height_GradientPresset(0);
    }

    private static void FarFog(UnlitController l)
    {
        l.SetParam_WorldFog_Distance_Multiply(1);
        l.SetParam_WorldFog_Distance_Max(9);
        l.SetParam_WorldFog_Distance_Min(0);
    }

    private static void FarRedFog(UnlitController l)
    {
        FarFog(l);
        // White has no redness, so the case that turns the start colour red stands out clearly.
        l.SetParam_WorldFog_Distance_Gradient_Custom_StartColor(White);
        l.SetParam_WorldFog_Distance_GradientPresset(0);
    }

    /// <summary>
    /// Both cases for the custom air colours need this preset before their first picture.
    /// </summary>
    private static void OwnAir(UnlitController l) => l.SetParam_FX_Ambient_GradientPreset(0);

    /// <summary>
    /// Strong wind makes a change of its direction, timing or bending large enough to be seen in
    /// the heather.
    /// </summary>
    private static void Storm(UnlitController l)
    {
        l.SetParam_Wind_DirectionPower(1);
        l.SetParam_Wind_Influence(1.5f);
    }

    /// <summary>
    /// Walk fails unless this table has exactly one row for every setter, so a new setter needs a
    /// row here. Rows are shown in this order. Each value must differ visibly from what the light
    /// has after First, and must come back equal from the getter. The row for the holder depth
    /// counts the whole picture: .01 of 640 by 360 is 2304 pixels, and more than that must change.
    /// </summary>
    private static readonly Case[] Cases =
    [
        new("MainLight_Rotation", 250f, Other(Shade)),
        new("MainLight_Angle", 80f, Lighter(Shade)),
        new("FakeSkyBox_Rotation", 225f, Sky),
        new("Ambient_Color", White, Lighter(Shade)),
        new("MainLight_Color", Red, Redder(Floor)),
        new("ShadowSun_Color", new Vector4(1, .4f, .4f, 1), Redder(Floor)),
        new("Shadow_Color", new Vector4(0, 0, 0, .8f), Darker(Shade), Floor),
        new("Shadow_ColorNpc", new Vector4(0, 0, 0, .9f), Other(Hero), Shade),
        new("StaticLights_Multiply", 0f, Darker(AtLamp), Water),
        new("StaticLights_Spread", 10f, Other(WallByLamp), Water, static l => l.SetParam_StaticLights_Multiply(2)),
        new("MainShadow_ShowShadows", false, Lighter(Shade), Floor),
        new("FX_PlayerLight_Multiply", 3f, Lighter(AtHero), Water),
        new("FX_PlayerLight_Range", 4f, Darker(Floor), Heather),
        new("FX_PlayerLight_Color", Red, Redder(AtHero), Heather),
        new("ColorCorrection_Saturation", 0f, (d, a, b) => Spread(d.Mean(b, Floor)) < Spread(d.Mean(a, Floor)) / 3),
        new("ColorCorrection_Brightness", 1.4f, Lighter(Heather)),
        new("ColorCorrection_HardEdges", 1f, Other(Heather)),
        new("ColorCorrection_SoftEdges", 1f, Other(Heather)),
        new("Water_Gradient_Push", .1f, Darker(Shallow), Floor),
        new("Water_Border_Push", .6f, Lighter(Water), Floor),
        new("Water_Ground_Push", 1.2f, Other(Water), Floor),
        new("Wind_Direction", 250f, Other(Heather), Floor, Storm),
        new("Wind_DirectionPower", 1f, Other(Heather), Floor),
        new("Wind_Influence", 2f, Other(Heather), Floor, Storm),
        new("Wind_TimeScale", 3f, Other(Heather), Floor, Storm),
        new("Wind_TimeScale_Leafs", 9f, Other(Heather), Floor),
        new("Wind_RBL_TimeOffset", new Vector3(3, 2, 4), Other(Heather), Floor, Storm),
        new("Wind_RootBendRadius", new Vector3(3, 1, 3), Other(Heather), Floor, Storm),
        new("Wind_BranchWaveScale", 3f, Other(Heather), Floor),
        new("Wind_LeafsWaveScale", new Vector3(.4f), Other(Heather), Floor),
        new("FogOfWar_LOD", 5, Other(Edge), Water),
        new("FX_IgnoreFOW", true, Lighter(Misty), Water),
        new("FX_Ambient_HolderDepth", -9f, (_, a, b) => Changed(a, b, 0, 0, a.Width, a.Height) > .01f, Floor),
        new("FX_Ambient_GradientPreset", 2, Sky, Floor),
        new("FX_Ambient_Gradient_Custom_StartColor", Red, Sky, Floor, OwnAir),
        new("FX_Ambient_Gradient_Custom_EndColor", Red, Sky, Floor, OwnAir),
        new("FX_Ambient_MaskPush", 3f, Sky, Floor),
        new("WorldFog_Height_Max", 6f, Other(Floor), First: LowRedFog),
        new("WorldFog_Height_Min", -6f, Other(Floor), First: LowRedFog),
        new("WorldFog_Height_Multiply", 1f, Other(Rock)),
        new("WorldFog_Height_Addition", .5f, Other(Lower)),
        new("WorldFog_Height_U_Offset", .6f, Other(Floor), First: l =>
        {
            LowFog(l);
            l.SetParam_WorldFog_Height_GradientPresset(3);
        }),
        new("WorldFog_Height_GradientPresset", 2, Other(Rock), First: LowFog),
        new("WorldFog_Height_Gradient_Custom_StartColor", Red, Redder(Rock), First: LowRedFog),
        new("WorldFog_Height_Gradient_Custom_EndColor", Red, Redder(Lower), First: LowRedFog),
        new("WorldFog_Distance_Max", 40f, Other(Heather), First: FarRedFog),
        new("WorldFog_Distance_Min", 4f, Other(Floor), First: FarRedFog),
        new("WorldFog_Distance_Multiply", 1f, Other(Heather), First: l => l.SetParam_WorldFog_Distance_Max(8)),
        new("WorldFog_Distance_Addition", .5f, Other(Floor)),
        new("WorldFog_Distance_U_Offset", .6f, Other(Heather), First: l =>
        {
            FarFog(l);
            l.SetParam_WorldFog_Distance_GradientPresset(2);
        }),
        new("WorldFog_Distance_GradientPresset", 2, Other(Heather), First: FarFog),
        new("WorldFog_Distance_Gradient_Custom_StartColor", Red, Redder(Heather), First: FarRedFog),
        new("WorldFog_Distance_Gradient_Custom_EndColor", Red, Redder(Floor), First: FarRedFog),
        new("FadeFog_Range", new Vector2(-2, 0), Other(Rock), Lower),
        new("FadeFog_AddMul", new Vector2(.4f, .6f), Other(Floor)),
    ];

    /// <summary>
    /// Build sets _root, and Furnish the other fields. Measuring uses the camera, so it works only
    /// after Furnish.
    /// </summary>
    private SceneObject _root = null!,
        _misty = null!;
    private LocationLight _light = null!;
    private Camera _camera = null!;

    /// <summary>
    /// The spot that Sky reads and the sizes of the measured squares are in pixels of this picture.
    /// </summary>
    public override Vector2 Size => new(640, 360);

    /// <summary>
    /// Furnishing waits for Walk, so that a missing or surplus case fails before anything is built.
    /// </summary>
    protected internal override void Build(SceneObject root) => _root = root;

    private void Furnish(SceneObject root)
    {
        var ground = root.Add("Ground").Add<Diorama>(d => d.Map = Map);
        ground.Props["tree"].Place(root, new(6, 0, 5));
        // Kept in a field because the pair about ignoring the mist needs this lamp, which stands
        // in the misty tile (6, 0).
        _misty = ground.Props["lamppostlit"].Place(root, new(6.2f, 0, .3f));
        root.Add("Surveyor", o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (new(4, 0, 1), new(0, 165, 0));
            o.Add<Figure>(f => f.Being = Moor.Surveyor.Make());
        });
        _camera = root.Add("Camera").Add<Camera>(c => (c.FieldOfView, c.Near, c.Far) = (20, 8, 60));
        _camera.Transform.LocalEuler = new(48, 0, 0);
        // The turn has to come first, since Forward depends on it. Stepping back 24 along it keeps
        // (5, -.2, 2.2) in the middle of the picture, and 24 lies between the near and far planes
        // of 8 and 60.
        _camera.Transform.LocalPosition = new Vector3(5, -.2f, 2.2f) - _camera.Transform.Forward * 24;
        _light = root.Add<LocationLight>();
        _light.Init(_camera, Vector2.Zero, new(10, 5), static () => { });
        // Only these two tiles lie in mist. Misty, Edge and DeepInMist are placed by them, and the
        // points for what must stay lie elsewhere.
        _light.CreateFOW(0, [(6, 0), (7, 0)], VisionTypeEnum.tint, .2f);
    }

    protected internal override IEnumerable<Shot> Walk()
    {
        // Cutting 9 characters removes "SetParam_". Both lists are sorted, so the order of the
        // table is free, but a missing, surplus or doubled name fails.
        Assert.Equal(
            typeof(UnlitController)
                .GetMethods()
                .Where(m => m.Name.StartsWith("SetParam_", StringComparison.Ordinal))
                .Select(m => m.Name[9..])
                .Order(),
            Cases.Select(c => c.Name).Order()
        );
        Furnish(_root);
        Run.Run(2);
        foreach (var one in Cases)
        {
            var (set, get) = (
                typeof(UnlitController).GetMethod("SetParam_" + one.Name)!,
                typeof(UnlitController).GetMethod("GetParam_" + one.Name)!
            );
            // Taken before First, so that loading it later also undoes what First has set.
            string before = _light.Get_ArtPass_JsonData();
            one.First?.Invoke(_light);
            Still();
            // Control goes to the caller here and returns when it asks for the next shot, so the
            // scene must be ready before each yield and the change must wait until after it.
            yield return new Shot(one.Name) { IsFirstOfPair = true };
            // Read after First, so this is the value that the first picture shows.
            object? old = get.Invoke(_light, null);
            set.Invoke(_light, [one.Value]);
            Assert.Equal(one.Value, get.Invoke(_light, null));
            Still();
            // The question receives the new picture first, while Shows expects the old one first;
            // hence the swap.
            var shot = new Shot(one.Name) { IsPair = true }.Asks("shows what its name says", (now, then) => one.Shows(this, then!, now));
            // Under .03 of 576 pixels allows at most 17 changed ones, below the 24 that count as a
            // visible change.
            yield return one.Stays is { } stays
                ? shot.Asks("leaves the rest as it was", (now, then) => Differs(then!, now, stays) < .03f)
                : shot;
            // For WorldFog_Height_Max this goes from 6 back to the 2 that First had set; the data
            // saved earlier then brings back the value from before First.
            set.Invoke(_light, [old]);
            _light.Set_ArtPass_JsonData(before);
        }
        Still();
        yield return new Shot("ShadowCasters") { IsFirstOfPair = true };
        var casters = _light.UnlitSystem.ShadowCasterParams;
        casters.UseEditorLayerMaskInRuntime = true;
        // Called after each change of the flag, here and when it is put back, so that the picture
        // follows it.
        _light.UnlitSystem.Runtime_Update_Parameters_Mood();
        Still();
        yield return new Shot("ShadowCasters") { IsPair = true }
            .Asks("nothing throws a shadow", (now, then) => Light(now, Shade) > Light(then!, Shade) + 4)
            .Asks("leaves the rest as it was", (now, then) => Differs(then!, now, Floor) < .03f);
        // Put back before the next pair, which again expects shadows.
        casters.UseEditorLayerMaskInRuntime = false;
        _light.UnlitSystem.Runtime_Update_Parameters_Mood();
        Still();
        yield return new Shot("IgnoreFOW") { IsFirstOfPair = true };
        var lamp = _misty.Get<MeshRenderer>()!;
        // Set on the renderer of this lamp only. That Edge stays the same shows that the mist
        // itself has not gone.
        lamp.Own()["_IgnoreFOW"] = Vector4.One;
        Still();
        yield return new Shot("IgnoreFOW") { IsPair = true }
            .Asks("is seen in the mist", (now, then) => Differs(then!, now, lamp.Transform.Position + Vector3.UnitY * .4f) > .05f)
            .Asks("leaves the rest as it was", (now, then) => Differs(then!, now, Edge) < .03f);
        // The lamp still ignores the mist here. That does no harm to the comparison, since both
        // pictures of this pair have it so.
        yield return new Shot("FOW_DepthRange") { IsFirstOfPair = true };
        _light.FOW_SetDepthRange(1.5f);
        Still();
        yield return new Shot("FOW_DepthRange") { IsPair = true }
            .Asks("what is deep in the mist vanishes", (now, then) => Differs(then!, now, DeepInMist) > .1f)
            .Asks("leaves the rest as it was", (now, then) => Differs(then!, now, Rock) < .03f);
    }

    /// <summary>What is drawn once is drawn, and no time goes by.</summary>
    private void Still()
    {
        // Static lights, hidden tiles and the mist are worked out anew before the frames, so a
        // value just set is in the picture. As the frames take no time, the heather differs
        // through the value and not because the wind has moved on.
        _light.UpdateStaticLights();
        _light.FOW_ComputeInvisibleTiles();
        _light.UnlitSystem.FxFogOfWarParams.Draw();
        for (int i = 0; i < 2; i++)
            Host.RunFrame(0);
    }

    // ---- measuring

    private const int Half = 6;

    /// <summary>
    /// The pattern always matches and only gives the projected point a name, so default is never
    /// returned. The square is 12 by 12 pixels.
    /// </summary>
    private Vector3 Mean(IPicture picture, Vector3 at) => _camera.ToScreen(at) is var p ? Mean(picture, (int)p.X, (int)p.Y, Half) : default;

    /// <summary>
    /// The weights add up to 1, so the result keeps the scale of the colour channels: grey of 100
    /// gives 100.
    /// </summary>
    private float Light(IPicture picture, Vector3 at) => Vector3.Dot(Mean(picture, at), new(.3f, .55f, .15f));

    /// <summary>
    /// Grey gives 0. For (120, 90, 60) it is 60, and the saturation case then wants less than 20.
    /// </summary>
    private static float Spread(Vector3 c) => MathF.Max(c.X, MathF.Max(c.Y, c.Z)) - MathF.Min(c.X, MathF.Min(c.Y, c.Z));

    private static Vector3 Mean(IPicture picture, int x, int y, int half)
    {
        var sum = Vector3.Zero;
        // Nothing is clipped, so the whole square has to lie within the picture.
        for (int j = y - half; j < y + half; j++)
        for (int i = x - half; i < x + half; i++)
        {
            var (r, g, b) = picture[i, j];
            sum += new Vector3(r, g, b);
        }
        // The side is twice half, so there are 4 * half * half pixels: 144 for a half of 6.
        return sum / (4 * half * half);
    }

    private float Differs(IPicture a, IPicture b, Vector3 at) =>
        _camera.ToScreen(at) is var p ? Changed(a, b, (int)p.X - 12, (int)p.Y - 12, (int)p.X + 12, (int)p.Y + 12) : 0;

    /// <summary>How many of the pixels have clearly changed.</summary>
    private static float Changed(IPicture a, IPicture b, int left, int low, int right, int high)
    {
        int changed = 0;
        for (int y = low; y < high; y++)
        for (int x = left; x < right; x++)
        {
            var (p, q) = (a[x, y], b[x, y]);
            // Differences of 3 in each channel add up to 9 and do not count; 4, 3 and 3 make 10
            // and do.
            if (Math.Abs(p.R - q.R) + Math.Abs(p.G - q.G) + Math.Abs(p.B - q.B) > 9)
                changed++;
        }
        // A share from 0 to 1, not a count. The cast comes before the division, which would
        // otherwise drop the fraction.
        return (float)changed / ((right - left) * (high - low));
    }
}
