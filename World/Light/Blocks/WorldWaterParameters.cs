using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>How water looks, or lava: both have the same values, under names of their own.</summary>
/// <param name="prefix">of its globals: <c>_GW</c>, for lava <c>_GWL</c></param>
public sealed class WorldWaterParameters(string prefix, string name) : LightBlock
{
    /// <summary>From the deep to the bank; what shines on it; and its colour where it is deep.</summary>
    public DefaultTextureRampData WaterRamp = new(),
        WaterReflectionRamp = new(),
        WaterDepthRamp = new();

    /// <summary>The address of a picture. Our shaders make their own waves, so it is only kept.</summary>
    public string WaterNoiseTexture = "";
    public float WorldScale = 50,
        TimeScale = 1,
        WaterDepthMultiply = 1;
    public Vector2 TilingWorld = Vector2.One,
        TilingA = Vector2.One,
        TilingB = Vector2.One;
    public Vector2 OffsetWorld = Vector2.One,
        OffsetA = Vector2.One,
        OffsetB = Vector2.One;

    /// <summary>Above 0 the bank reaches further into the water.</summary>
    public float WaterBorderPush;
    public float RampMultiply = .5f,
        ReflectionValue = .5f;

    /// <summary>Units: how far the ground below is seen higher than it lies.</summary>
    public float GroundPush;
    private float _groundPush;

    public override void GenerateRamps()
    {
        WaterRamp.Generate(name + "_Ramp", GenerateColorRamp.Multiply);
        WaterReflectionRamp.Generate(name + "Reflection_Ramp", GenerateColorRamp.Multiply);
        WaterDepthRamp.Generate(name + "Depth_Ramp", GenerateColorRamp.Multiply);
    }

    public override void ProcessParameters() => _groundPush = GroundPush * BaseSystem.UvwParams.UVW_Koefs.Y;

    public override void ProcessGlobals()
    {
        if (WaterRamp.RampTexture is { } ramp)
            Globals.Set(prefix + "Texture", ramp);
        if (WaterReflectionRamp.RampTexture is { } reflection)
            Globals.Set(prefix + "RTexture", reflection);
        Globals.Set(prefix + "DepthTexture", BaseSystem.UseFxAmbientBackground && WaterDepthRamp.RampTexture is { } depth ? depth : Black);
        Globals.Set(prefix + "TimeScale", TimeScale);
        Globals.Set(prefix + "WorldScale", WorldScale);
        Globals.Set(prefix + "DepthMultiply", WaterDepthMultiply);
        Globals.Set(prefix + "RampMultiply", RampMultiply);
        Globals.Set(prefix + "ReflectionVal", ReflectionValue);
        Globals[prefix + "WorldTiling"] = new(TilingWorld, 0, 0);
        Globals[prefix + "TilingA"] = new(TilingA, 0, 0);
        Globals[prefix + "TilingB"] = new(TilingB, 0, 0);
        Globals[prefix + "WorldOffsetDir"] = new(OffsetWorld, 0, 0);
        Globals[prefix + "OffsetDirA"] = new(OffsetA, 0, 0);
        Globals[prefix + "OffsetDirB"] = new(OffsetB, 0, 0);
        Globals.Set(prefix + "UVBorderOffset", WaterBorderPush);
        Globals.Set(prefix + "_GroundPush", _groundPush);
    }
}

/// <summary>What floats at the banks: three layers of foam, each with its size, its way and how it is shaken.</summary>
/// <param name="prefix">of its globals: <c>_GWF_</c>, for lava <c>_GWLF_</c></param>
public sealed class WorldWaterFoamParameters(string prefix) : LightBlock
{
    /// <summary>The address of a picture, only kept: our shaders make their own foam.</summary>
    public string WaterFoamMaskTexture = "";
    public Vector4 FoamColor = Vector4.One;
    public float FoamMultiply = 1,
        DissortUVScale = 1,
        DissortUVTimeScale = .1f;
    public Vector2 DissortUV = new(3),
        UVR = new(2, 1),
        UVG = Vector2.One,
        UVB = new(.5f, 1);
    public Vector3 UVScaleRGB = new(1, 2, 3.5f),
        UVChannelVisibilityRGB = new(.5f),
        DirectionSpeedRGB = new(1, .75f, 1),
        DissortValueRGB = new(.35f, .5f, 2);
    public Vector2 UVDirectionR = new(0, 1),
        UVDirectionG = new(.1f, 1),
        UVDirectionB = new(-.1f, 1);

    public override void ProcessGlobals()
    {
        Globals[prefix + "FoamColor"] = FoamColor;
        Globals.Set(prefix + "Multiply", FoamMultiply);
        Globals[prefix + "Dissort_UV"] = new(DissortUV, DissortUVScale, DissortUVTimeScale);
        Globals[prefix + "Size_UV_R"] = new(UVR, UVScaleRGB.X, UVChannelVisibilityRGB.X);
        Globals[prefix + "Size_UV_G"] = new(UVG, UVScaleRGB.Y, UVChannelVisibilityRGB.Y);
        Globals[prefix + "Size_UV_B"] = new(UVB, UVScaleRGB.Z, UVChannelVisibilityRGB.Z);
        Globals[prefix + "Direction_UV_R"] = new(UVDirectionR, DirectionSpeedRGB.X, DissortValueRGB.X);
        Globals[prefix + "Direction_UV_G"] = new(UVDirectionG, DirectionSpeedRGB.Y, DissortValueRGB.Y);
        Globals[prefix + "Direction_UV_B"] = new(UVDirectionB, DirectionSpeedRGB.Z, DissortValueRGB.Z);
    }
}
