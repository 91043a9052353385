/*
 * Holds the light values of a place with their defaults and carries them into the blocks of an
 * UnlitLightSystem and back. LoadAll and SaveAll both run Exchange, where the struct passed in
 * decides the direction of each copy; water, fog and wind have helpers on the same scheme. What
 * needs other handling follows in LoadAll and SaveAll themselves, such as the light from below,
 * the volume and the ground. LoadAll leaves volume and ground alone while IgnoreUVWSet is on, and
 * the preset manager then calls LoadVolume or LoadGround for a text that names their dimensions.
 */
using System.Numerics;
using System.Text.Json.Serialization;
using Quarrymoor.World.Light.Blocks;
using Quarrymoor.World.Light.Palette;

namespace Quarrymoor.World.Light;

/// <summary>
/// The light of a place as it stands in a file: one name for each value of the blocks. Members that a file leaves out keep what
/// stands here.
/// </summary>
public sealed class UnlitLightPresset
{
    private static readonly Vector4 Grey = new(.5f, .5f, .5f, 1),
        Edge = new(1, 1, 1, 0);

    /// <summary>
    /// The manager finds a preset by this exact name. SaveAll does not set it, so the manager gives
    /// it to the new preset before saving.
    /// </summary>
    public string PressetName = "";
    /// <summary>
    /// Fields and not properties, because Exchange passes them by ref; the serializer sees them
    /// only with options that include fields.
    /// </summary>
    public float MainLightRotation = 35,
        MainLightAngle = 35,
        FakeSkyBoxRotation = 35;

    /// <summary>
    /// An attribute on a declaration holds for each field in it, so all five are read and written
    /// as r, g, b, a.
    /// </summary>
    [JsonConverter(typeof(ColorJson))]
    public Vector4 AmbientColor = Grey,
        MainColor = Grey,
        ShadowSunColor = Vector4.One,
        ShadowColor = Grey,
        ShadowColorNpc = Grey;
    public float AtmosphericLightMultiply = 1,
        StaticFakeLightsSpread = 5;
    public DefaultTextureRampData LightRamp = new();
    /// <summary>
    /// While IgnoreUVWSet is on, a text with only a position or pivot moves nothing, since the
    /// manager looks for the dimension. One with only the dimension brings the defaults here for
    /// the rest.
    /// </summary>
    public Vector3 UVWDimension = new(75, 20, 75),
        UVWPosition,
        UVWPivot,
        UVDimension = new(75, 0, 75),
        UVPosition,
        UVPivot;

    [JsonConverter(typeof(ColorJson))]
    public Vector4 BlobShadowColor = new(0, 0, 0, 1);
    public float BlobShadowZOffset = .05f,
        ColorSaturation = 1,
        ColorBrightness = 1;
    /// <summary>
    /// Not part of Exchange: SaveAll fills them from FxHardEdges and FxSoftEdges, and that pair is
    /// what loading puts into a block.
    /// </summary>
    public float HardEdges = 1,
        SoftEdges = -1;

    [JsonConverter(typeof(ColorJson))]
    public Vector4 FxEdgeColorRed = Edge,
        FxEdgeColorGreen = Edge,
        FxEdgeColorBlue = Edge;
    public float FxHardEdges = 1,
        FxSoftEdges = -1;
    /// <summary>
    /// SaveAll takes this and the blur values below from the fog of war block; LoadAll does not
    /// write to that block.
    /// </summary>
    public int FogOfWarLevelOfDetail;
    public float RBlur,
        GBlur,
        BBlur;
    public int BlurRadialIterations = 18,
        BlurDstIterations = 12;
    /// <summary>
    /// Goes to Ramp.Own on loading but comes from Ramp.Used on saving, so a gradient chosen in
    /// between ends up in the saved preset.
    /// </summary>
    public DefaultTextureRampData AmbientRamp = new();
    public float AmbientBlur = .125f,
        WaterBorderBlur = .018f,
        WaterDepthBlur = .0225f;
    /// <summary>
    /// The name is the key in the file, so with another spelling here, files that have this key
    /// would fall back to 16.
    /// </summary>
    public int AmbientBlurRadialIterarions = 16,
        AmbientBlurDstIterations = 10,
        AmbientLOD = 5;
    public float MaskPush = 1;
    public Vector2 BackgroundFadeRange = new(-1, 0),
        BackgroundFadeAddMul;
    public DefaultTextureRampData WaterRamp = new(),
        WaterReflectionRamp = new(),
        WaterDepthRamp = new();
    public float WaterWorldScale = 5,
        WaterTimeScale = .5f;
    public Vector2 WaterTilingWorld = Vector2.One,
        WaterTilingA = Vector2.One,
        WatertilingB = Vector2.One;
    public Vector2 WaterOffsetWorld = Vector2.One,
        WaterOffsetA = Vector2.One,
        WaterOffsetB = Vector2.One;
    public float WaterRampMultiply = 1,
        WaterBorderPush,
        WaterReflectionValue = 1;
    public DefaultTextureRampData FogHeightRamp = new(),
        FogDistanceRamp = new();
    public float FogHeightMaxvalue_Setter = 1,
        FogHeightMinvalue_Setter,
        FogHeightMultiply,
        FogHeightAddition,
        FogHeightUOffset;
    public float FogDistanceMaxvalue = 100,
        FogDistanceMinvalue = 1,
        FogDistanceMultiply,
        FogDistanceAddition,
        FogDistanceUOffset;
    public Vector3 WindDirectionRotation,
        WindDirection_Setter = new(-1, 0, -1);
    public float WindDirection = 45,
        WindDirectionRandom = 1,
        WindShiftSpeed = 1;
    public Vector2 WindShiftDirection = Vector2.One;
    public float WindWorldScale = 25,
        WindPower,
        WindInfluence = 1,
        TimeScale = 1,
        TimeOffsetRoot = 1,
        TimeOffsetBranch = 1,
        TimeOffsetLeaf = 1;
    public Vector4 RBL_TimeOffset = Vector4.One;
    public Vector3 RootBendRadius = new(.65f, .5f, .65f);
    public float BranchWaveScale = 1,
        BranchHeightTimeOffset = 5,
        LeafTimeScale = 5;
    public Vector3 LeafWaveScale = new(.05f, .1f, .05f);

    /// <summary>Addresses of pictures: what ripples water and lava, the foam on each, and the gusts of the wind.</summary>
    public string WaterNoiseTexture = "",
        NoiseTexture = "",
        WaterFoamMaskTexture = "",
        FoamMaskTexture = "",
        WindForceTexture = "";

    /// <summary>What only our own picture has.</summary>
    [JsonConverter(typeof(ColorJson))]
    public Vector4 LightFromBelow,
        CloudColor = Vector4.One,
        Shadows,
        SunCorner = Vector4.One;
    public DefaultTextureRampData LavaRamp = new(),
        LavaReflectionRamp = new();

    /// <summary>Layers on the ground, by the name of a file in <c>Content/ground</c>.</summary>
    public string? GroundLayers;
    public bool FallsThroughGrate;
    public float WaterGroundPush,
        CloudShadows,
        Contrast = .3f,
        PictureSaturation = 1.14f,
        DarkCorners = .7f;

    /// <summary>Colours that are known by numbers: of what lies over things here.</summary>
    public UnlitColorPaletteHolder? Palette;

    /// <summary>It was loaded last.</summary>
    [JsonIgnore]
    public bool IsLoaded { get; internal set; }

    /// <summary>Into the blocks. The ramps of the preset hold again, whatever had replaced them.</summary>
    public void LoadAll(UnlitLightSystem system)
    {
        Exchange(system, new Loading());
        var light = system.MainLightParams;
        // The block holds the light from below as its difference from the ambient colour: .3 with
        // an ambient of .5 is stored as -.2. Negative parts are thus normal here.
        light.MainColorA = LightFromBelow - AmbientColor;
        (light.LightRamp, system.FxAmbientBackgroundParams.Ramp.Own) = (LightRamp, AmbientRamp);
        (system.WorldFogParams.Height.Own, system.WorldFogParams.Distance.Own) = (FogHeightRamp, FogDistanceRamp);
        var water = system.WorldWaterParams;
        water.WaterRamp = WaterRamp;
        water.WaterReflectionRamp = WaterReflectionRamp;
        water.WaterDepthRamp = WaterDepthRamp;
        // Setting Own is not enough while an Id still selects another ramp, so all three go back
        // to -1. This stands before the return below because it must happen at every load.
        system.FxAmbientBackgroundParams.Ramp.Id = system.WorldFogParams.Height.Id = system.WorldFogParams.Distance.Id = -1;
        if (system.PresetManager.IgnoreUVWSet)
            return;
        LoadVolume(system);
        LoadGround(system);
    }

    /// <summary>
    /// Separate from LoadAll so that the manager can run it afterwards, even when LoadAll has left
    /// the volume alone.
    /// </summary>
    internal void LoadVolume(UnlitLightSystem system) => system.UvwParams.SetUVWDimensionPosition(UVWDimension, UVWPosition, UVWPivot);

    /// <summary>
    /// Only X and Y of the pivot are handed on; its Z has no effect.
    /// </summary>
    internal void LoadGround(UnlitLightSystem system) =>
        system.UvParams.SetUVDimensionPosition(UVDimension, UVPosition, new(UVPivot.X, UVPivot.Y));

    /// <summary>Out of the blocks.</summary>
    public void SaveAll(UnlitLightSystem system)
    {
        Exchange(system, new Saving());
        var (light, water, fog) = (system.MainLightParams, system.WorldWaterParams, system.FxFogOfWarParams);
        // Undoes the subtraction in LoadAll, but with the ambient colour that the block has now:
        // -.2 + .5 gives .3 again, while an ambient raised to .6 in the meantime gives .4.
        LightFromBelow = light.MainColorA + light.AmbientColor;
        (LightRamp, AmbientRamp) = (light.LightRamp, system.FxAmbientBackgroundParams.Ramp.Used);
        (FogHeightRamp, FogDistanceRamp) = (system.WorldFogParams.Height.Used, system.WorldFogParams.Distance.Used);
        WaterRamp = water.WaterRamp;
        WaterReflectionRamp = water.WaterReflectionRamp;
        WaterDepthRamp = water.WaterDepthRamp;
        (HardEdges, SoftEdges) = (FxHardEdges, FxSoftEdges);
        UVWDimension = system.UvwParams.GetUVWDimension();
        UVWPosition = system.UvwParams.GetUVWPosition();
        // Fixed and not asked for: a saved preset has half in X and Z and 0 in Y, whatever pivot
        // was loaded before.
        UVWPivot = new(.5f, 0, .5f);
        UVDimension = system.UvParams.GetUVDimension();
        UVPosition = system.UvParams.GetUVPosition();
        UVPivot = new(.5f, .5f, 0);
        FogOfWarLevelOfDetail = fog.FogOfWarLevelOfDetail;
        RBlur = fog.RBlur;
        GBlur = fog.GBlur;
        BBlur = fog.BBlur;
        (BlurRadialIterations, BlurDstIterations) = (fog.BlurRadialIterations, fog.BlurDstIterations);
    }

    /// <summary>
    /// The direction of a copy as a type. Exchange is generic over it with a struct constraint, so
    /// Value is called without boxing.
    /// </summary>
    private interface IExchange
    {
        /// <summary>
        /// Both sides come by ref, since either may be the one written. They share one T, so a
        /// field must have exactly the type of its partner in the block. No setter runs, and of a
        /// class only the reference is copied.
        /// </summary>
        void Value<T>(ref T own, ref T block);
    }

    private readonly struct Loading : IExchange
    {
        public void Value<T>(ref T own, ref T block) => block = own;
    }

    private readonly struct Saving : IExchange
    {
        public void Value<T>(ref T own, ref T block) => own = block;
    }

    /// <summary>One list for both ways, so that neither can forget a value.</summary>
    private void Exchange<T>(UnlitLightSystem system, T with)
        where T : struct, IExchange
    {
        // A new plain value needs a field with its default and one line here or in a helper; both
        // directions then follow. Check the partners by eye, since two swapped floats would still
        // compile.
        var light = system.MainLightParams;
        with.Value(ref MainLightRotation, ref light.MainLightRotation);
        with.Value(ref MainLightAngle, ref light.MainLightAngle);
        with.Value(ref FakeSkyBoxRotation, ref light.MainFakeSkyBoxRotation);
        with.Value(ref AmbientColor, ref light.AmbientColor);
        with.Value(ref MainColor, ref light.MainColor);
        with.Value(ref ShadowSunColor, ref light.ShadowSunColor);
        with.Value(ref ShadowColor, ref light.ShadowColor);
        with.Value(ref ShadowColorNpc, ref light.ShadowColorNpc);
        with.Value(ref AtmosphericLightMultiply, ref light.StaticFakeLightsMultiply);
        with.Value(ref StaticFakeLightsSpread, ref light.StaticFakeLightsSpread);

        with.Value(ref BlobShadowColor, ref system.CommonParams.BlobShadowColor);
        with.Value(ref BlobShadowZOffset, ref system.CommonParams.BlobShadowZOffset);
        with.Value(ref ColorSaturation, ref system.CommonParams.ColorSaturation);
        with.Value(ref ColorBrightness, ref system.CommonParams.ColorBrightness);
        with.Value(ref FxEdgeColorRed, ref system.FxMeshEdgeParams.FxEdgeColorRed);
        with.Value(ref FxEdgeColorGreen, ref system.FxMeshEdgeParams.FxEdgeColorGreen);
        with.Value(ref FxEdgeColorBlue, ref system.FxMeshEdgeParams.FxEdgeColorBlue);
        with.Value(ref FxHardEdges, ref system.FxMeshEdgeParams.FxHardEdges);
        with.Value(ref FxSoftEdges, ref system.FxMeshEdgeParams.FxSoftEdges);

        var air = system.FxAmbientBackgroundParams;
        with.Value(ref AmbientBlur, ref air.AmbientBlur);
        with.Value(ref AmbientBlurRadialIterarions, ref air.AmbientBlurRadialIterations);
        with.Value(ref AmbientBlurDstIterations, ref air.AmbientBlurDstIterations);
        with.Value(ref AmbientLOD, ref air.AmbientLOD);
        with.Value(ref MaskPush, ref air.MaskPush);
        with.Value(ref BackgroundFadeRange, ref air.BackgroundFadeRange);
        with.Value(ref BackgroundFadeAddMul, ref air.BackgroundFadeAddMul);
        with.Value(ref WaterBorderBlur, ref air.WaterBorderBlur);
        with.Value(ref WaterDepthBlur, ref air.WaterDepthBlur);
        // The helpers get the same struct, so they copy in the same direction as the rest.
        ExchangeWater(system.WorldWaterParams, with);
        ExchangeFog(system.WorldFogParams, with);
        ExchangeWind(system.WorldWindOffsetParams, with);

        var picture = system.PictureParams;
        with.Value(ref FallsThroughGrate, ref system.MainShadowProjectionParams.FallsThroughGrate);
        with.Value(ref CloudColor, ref picture.CloudColor);
        with.Value(ref CloudShadows, ref picture.CloudShadows);
        with.Value(ref Contrast, ref picture.Contrast);
        with.Value(ref PictureSaturation, ref picture.Saturation);
        with.Value(ref DarkCorners, ref picture.DarkCorners);
        // The lava blocks name their members as the water blocks do: NoiseTexture and
        // FoamMaskTexture belong to lava, WaterNoiseTexture and WaterFoamMaskTexture to water.
        with.Value(ref LavaRamp, ref system.WorldLavaParams.WaterRamp);
        with.Value(ref LavaReflectionRamp, ref system.WorldLavaParams.WaterReflectionRamp);
        with.Value(ref WaterNoiseTexture, ref system.WorldWaterParams.WaterNoiseTexture);
        with.Value(ref NoiseTexture, ref system.WorldLavaParams.WaterNoiseTexture);
        with.Value(ref WaterFoamMaskTexture, ref system.WorldWaterFoamParams.WaterFoamMaskTexture);
        with.Value(ref FoamMaskTexture, ref system.WorldLavaFoamParams.WaterFoamMaskTexture);
        // A null is copied like any other value, so loading a preset without layers takes away the
        // name that the one before had set.
        with.Value(ref GroundLayers, ref system.WorldTerrainAtlasParams.TerrainAtlasTexture);
        // Preset and editor share one holder afterwards, so edits made through the editor change
        // this preset too. Without a palette the editor gets null and falls back to its own list.
        with.Value(ref Palette, ref system.WorldPaletteParams.WorldPaletteEditor.MainColorPaletteAsset);
        with.Value(ref Shadows, ref picture.Shadows);
        with.Value(ref SunCorner, ref picture.SunCorner);
    }

    /// <summary>
    /// The ramps of the water are not here but in LoadAll and SaveAll. Lava gets none of these
    /// values from a preset.
    /// </summary>
    private void ExchangeWater<T>(WorldWaterParameters water, T with)
        where T : struct, IExchange
    {
        with.Value(ref WaterWorldScale, ref water.WorldScale);
        with.Value(ref WaterTimeScale, ref water.TimeScale);
        with.Value(ref WaterTilingWorld, ref water.TilingWorld);
        with.Value(ref WaterTilingA, ref water.TilingA);
        with.Value(ref WatertilingB, ref water.TilingB);
        with.Value(ref WaterOffsetWorld, ref water.OffsetWorld);
        with.Value(ref WaterOffsetA, ref water.OffsetA);
        with.Value(ref WaterOffsetB, ref water.OffsetB);
        with.Value(ref WaterRampMultiply, ref water.RampMultiply);
        with.Value(ref WaterBorderPush, ref water.WaterBorderPush);
        with.Value(ref WaterReflectionValue, ref water.ReflectionValue);
        with.Value(ref WaterGroundPush, ref water.GroundPush);
    }

    /// <summary>
    /// Limits and factors of both fogs; their ramps go through Own and Used in LoadAll and SaveAll
    /// instead.
    /// </summary>
    private void ExchangeFog<T>(WorldFogParameters fog, T with)
        where T : struct, IExchange
    {
        with.Value(ref FogHeightMaxvalue_Setter, ref fog.HeightMaxValue);
        with.Value(ref FogHeightMinvalue_Setter, ref fog.HeightMinValue);
        with.Value(ref FogHeightMultiply, ref fog.HeightMultiply);
        with.Value(ref FogHeightAddition, ref fog.HeightAddition);
        with.Value(ref FogHeightUOffset, ref fog.HeightUOffset);
        with.Value(ref FogDistanceMaxvalue, ref fog.DistanceMaxValue);
        with.Value(ref FogDistanceMinvalue, ref fog.DistanceMinValue);
        with.Value(ref FogDistanceMultiply, ref fog.DistanceMultiply);
        with.Value(ref FogDistanceAddition, ref fog.DistanceAddition);
        with.Value(ref FogDistanceUOffset, ref fog.DistanceUOffset);
    }

    /// <summary>The direction in degrees wins: the block derives the other two from it.</summary>
    private void ExchangeWind<T>(WorldWindOffsetParameters wind, T with)
        where T : struct, IExchange
    {
        with.Value(ref WindForceTexture, ref wind.WindForceTexture);
        // All three directions are stored as they stand, even if they disagree; nothing is derived
        // at this moment, since writing through a ref runs no setter.
        with.Value(ref WindDirectionRotation, ref wind.WindDirectionRotation);
        with.Value(ref WindDirection_Setter, ref wind.WindDirectionVector);
        with.Value(ref WindDirection, ref wind.WindDirection);
        with.Value(ref WindDirectionRandom, ref wind.WindDirectionRandom);
        with.Value(ref WindShiftSpeed, ref wind.WindShiftSpeed);
        with.Value(ref WindShiftDirection, ref wind.WindShiftDirection);
        with.Value(ref WindWorldScale, ref wind.WindWorldScale);
        with.Value(ref WindPower, ref wind.WindPower);
        with.Value(ref WindInfluence, ref wind.WindInfluence);
        with.Value(ref TimeScale, ref wind.TimeScale);
        with.Value(ref TimeOffsetRoot, ref wind.TimeOffsetRoot);
        with.Value(ref TimeOffsetBranch, ref wind.TimeOffsetBranch);
        with.Value(ref TimeOffsetLeaf, ref wind.TimeOffsetLeaf);
        with.Value(ref RBL_TimeOffset, ref wind.RBL_TimeOffset);
        with.Value(ref RootBendRadius, ref wind.RootBendRadius);
        with.Value(ref BranchWaveScale, ref wind.BranchWaveScale);
        with.Value(ref BranchHeightTimeOffset, ref wind.BranchHeightTimeOffset);
        with.Value(ref LeafTimeScale, ref wind.LeafTimeScale);
        with.Value(ref LeafWaveScale, ref wind.LeafWaveScale);
    }
}
