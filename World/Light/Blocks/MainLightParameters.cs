using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The sun, the light from above and from below, and the colours of what lies in its light and in its shadow.</summary>
public sealed class MainLightParameters : LightBlock
{
    private static readonly Vector4 Grey = new(.5f, .5f, .5f, 1);

    /// <summary>Degrees: where the light comes from, seen from above, and how high it stands.</summary>
    public float MainLightRotation = 135,
        MainLightAngle = 35;

    /// <summary>Degrees: on which side the sky is bright.</summary>
    public float MainFakeSkyBoxRotation = 135;

    /// <summary>From left to right the steps of the light on a surface, from turned away to facing it.</summary>
    public DefaultTextureRampData LightRamp = new();
    public Vector4 AmbientColor = Vector4.One,
        MainColor = Vector4.One;

    /// <summary>
    /// What comes from below differs from <see cref="AmbientColor"/> by the first; the others are kept for further lights.
    /// </summary>
    public Vector4 MainColorA = Grey,
        MainColorB = Grey * .66f,
        MainColorC = Grey * .33f;

    /// <summary>Over everything that the sun reaches, and over what lies in shadow; their alpha says how much of it.</summary>
    public Vector4 ShadowSunColor = Vector4.One,
        ShadowColor = new(0, 0, 0, 1),
        ShadowColorNpc = new(0, 0, 0, 1);
    public float StaticLightsBoost = 1,
        StaticFakeLightsMultiply = 1;

    /// <summary>From 0 to 10: how far up and down a light that stands still is seen.</summary>
    public float StaticFakeLightsSpread = 5;

    /// <summary>Colours that change with the height of the sun, for <see cref="Process_ControllParameters_Legacy"/>.</summary>
    public bool UseGradients,
        UseGradientMultiply;
    public Gradient MainColorDirectionGradient = new(),
        MainColorAmbientGradient = new(),
        ShadowSunColorGradient = new(),
        ShadowColorGradient = new();

    public Vector4 MainColorDirectionProcessed { get; private set; }
    public Vector4 MainColorAmbientProcessed { get; private set; }
    public Vector4 ShadowSunColorProcessed { get; private set; }
    public Vector4 ShadowColorProcessed { get; private set; }
    public Vector4 ShadowColorNpcProcessed { get; private set; }
    private float _rotation,
        _angle,
        _sky;

    /// <summary>The way that the light takes.</summary>
    public Vector3 Direction => Vector3.Transform(Vector3.UnitZ, Space.Turn(_angle, _rotation, 0));

    public override void GenerateRamps() => LightRamp.Generate("Light_Ramp", GenerateColorRamp.LightRamp);

    public override void ProcessParameters()
    {
        _rotation = MainLightRotation;
        _angle = MainLightAngle;
        _sky = MainFakeSkyBoxRotation;
        MainColorDirectionProcessed = MainColor;
        MainColorAmbientProcessed = AmbientColor;
        ShadowSunColorProcessed = ShadowSunColor;
        ShadowColorProcessed = Vector4.Lerp(ShadowSunColor, ShadowColor, Math.Clamp(ShadowColor.W, 0, 1));
        ShadowColorNpcProcessed = Vector4.Lerp(ShadowSunColor, ShadowColorNpc, Math.Clamp(ShadowColorNpc.W, 0, 1));
        if (BaseSystem.Sun is { } sun)
            sun.Towards = -Direction;
    }

    /// <summary>The sun goes softly to where it should be, and its colours may follow its height: for a scene whose hours pass.</summary>
    public void Process_ControllParameters_Legacy(float delta)
    {
        float share = BaseSystem.MainShadowProjectionParams.ConstantUpdate ? Math.Clamp(delta * 3.3f, 0, 1) : 1;
        float Nearer(float at, float goal) => at + MathF.IEEERemainder(goal - at, 360) * share;
        var (rotation, angle, sky) = (
            Nearer(_rotation, MainLightRotation),
            Nearer(_angle, MainLightAngle),
            Nearer(_sky, MainFakeSkyBoxRotation)
        );
        ProcessParameters();
        _rotation = rotation;
        _angle = angle;
        _sky = sky;
        if (BaseSystem.Sun is { } sun)
            sun.Towards = -Direction;
        if (!UseGradients)
            return;
        Vector4 At(Gradient colours, Vector4 own) => colours.At(_angle / 180) * (UseGradientMultiply ? own : Vector4.One);
        MainColorDirectionProcessed = At(MainColorDirectionGradient, MainColor);
        MainColorAmbientProcessed = At(MainColorAmbientGradient, AmbientColor);
        ShadowSunColorProcessed = At(ShadowSunColorGradient, ShadowSunColor);
        (ShadowColorProcessed, ShadowColorNpcProcessed) = (At(ShadowColorGradient, ShadowColor), At(ShadowColorGradient, ShadowColorNpc));
    }

    public override void ProcessGlobals()
    {
        Globals["_GSkyFwd"] = new(-Vector3.Transform(Vector3.UnitZ, Space.Turn(0, _sky, 0)), 0);
        if (LightRamp.RampTexture is { } ramp)
            Globals.Set("_GMLLightRamp", ramp);
        Globals["_GMLColor"] = MainColorDirectionProcessed;
        Globals["_GMLAmbientColor"] = MainColorAmbientProcessed;
        Globals["_GMLColorA"] = MainColorA + AmbientColor;
        Globals["_GShadowColor"] = ShadowColorProcessed;
        Globals["_GShadowColor_Npc"] = ShadowColorNpcProcessed;
        Globals["_GShadowSunColor"] = ShadowSunColorProcessed;
        Globals.Set("_GFLStaticMultiply", BaseSystem.UseStaticLighting ? StaticFakeLightsMultiply * StaticLightsBoost : 0);
        Globals.Set("_GDynShadow", BaseSystem.UseDynamicShadows ? 1 : 0);
    }
}
