using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The sun, the light from above and from below, and the colours of what lies in its light and in its shadow.</summary>
public sealed class MainLightParameters : LightBlock
{
    private static readonly Vector4 Grey = new(.5f, .5f, .5f, 1);

    /// <summary>Degrees: where the light comes from, seen from above, and how high it stands.</summary>
    public float MainLightRotation = 135, MainLightAngle = 35;
    /// <summary>Degrees: on which side the sky is bright.</summary>
    public float MainFakeSkyBoxRotation = 135;
    /// <summary>From left to right the steps of the light on a surface, from turned away to facing it.</summary>
    public DefaultTextureRampData LightRamp = new();
    public Vector4 AmbientColor = Vector4.One, MainColor = Vector4.One;
    /// <summary>
    /// What comes from below differs from <see cref="AmbientColor"/> by the first; the others are kept for further lights.
    /// </summary>
    public Vector4 MainColorA = Grey, MainColorB = Grey * .66f, MainColorC = Grey * .33f;
    /// <summary>Over everything that the sun reaches, and over what lies in shadow; their alpha says how much of it.</summary>
    public Vector4 ShadowSunColor = Vector4.One, ShadowColor = new(0, 0, 0, 1), ShadowColorNpc = new(0, 0, 0, 1);
    public float StaticLightsBoost = 1, StaticFakeLightsMultiply = 1;
    /// <summary>From 0 to 10: how far up and down a light that stands still is seen.</summary>
    public float StaticFakeLightsSpread = 5;

    public Vector4 ShadowColorProcessed { get; private set; }
    public Vector4 ShadowColorNpcProcessed { get; private set; }

    /// <summary>The way that the light takes.</summary>
    public Vector3 Direction => Vector3.Transform(Vector3.UnitZ, Space.Turn(MainLightAngle, MainLightRotation, 0));

    public override void GenerateRamps() => LightRamp.Generate("Light_Ramp", GenerateColorRamp.LightRamp);

    public override void ProcessParameters()
    {
        ShadowColorProcessed = Vector4.Lerp(ShadowSunColor, ShadowColor, Math.Clamp(ShadowColor.W, 0, 1));
        ShadowColorNpcProcessed = Vector4.Lerp(ShadowSunColor, ShadowColorNpc, Math.Clamp(ShadowColorNpc.W, 0, 1));
        if (BaseSystem.Sun is { } sun) sun.Towards = -Direction;
    }

    public override void ProcessGlobals()
    {
        Globals["_GSkyFwd"] = new(-Vector3.Transform(Vector3.UnitZ, Space.Turn(0, MainFakeSkyBoxRotation, 0)), 0);
        if (LightRamp.RampTexture is { } ramp) Globals.Set("_GMLLightRamp", ramp);
        Globals["_GMLColor"] = MainColor;
        Globals["_GMLAmbientColor"] = AmbientColor;
        Globals["_GMLColorA"] = MainColorA + AmbientColor;
        Globals["_GShadowColor"] = ShadowColorProcessed;
        Globals["_GShadowColor_Npc"] = ShadowColorNpcProcessed;
        Globals["_GShadowSunColor"] = ShadowSunColor;
        Globals.Set("_GFLStaticMultiply", BaseSystem.UseStaticLighting ? StaticFakeLightsMultiply * StaticLightsBoost : 0);
        Globals.Set("_GDynShadow", BaseSystem.UseDynamicShadows ? 1 : 0);
    }
}
