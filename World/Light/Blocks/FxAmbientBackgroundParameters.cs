using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The air behind a place, from the foot of the window to its head, and how rock fades into it.</summary>
public sealed class FxAmbientBackgroundParameters : LightBlock
{
    public readonly GradientOverride Ramp = new(.75f) { StartColor = new(.5f, .5f, .5f, 1), EndColor = new(.5f, .5f, .5f, 1) };
    /// <summary>Pools of light also shine in fog of war.</summary>
    public bool IgnoreFOW;
    /// <summary>The height at which the clouds lie.</summary>
    public float FxAmbientPlaneHolderDepth;
    public float AmbientBlur = .1f, WaterBorderBlur = .1f, WaterDepthBlur = .1f, WaterDepthBorderBlur = .1f;
    public int AmbientBlurRadialIterations = 6, AmbientBlurDstIterations = 3, AmbientLOD = 1;
    /// <summary>Above 1 the colour of the foot reaches higher.</summary>
    public float MaskPush = 1;
    /// <summary>Units: how much fades into the fog of war where it is deep.</summary>
    public float DepthRange = 50, DepthOffset = .05f;
    /// <summary>Heights between which things fade into the air; then how much is added and by how much it is multiplied.</summary>
    public Vector2 BackgroundFadeRange = new(-1, 0), BackgroundFadeAddMul;

    public Engine.SceneObject? FXAmbientPlaneHolder { get; set; }

    public override void ProcessParameters() => Ramp.Prepare(BaseSystem.PresetManager.AmbientBackground_List);
    public override void GenerateRamps() => Ramp.Used.Generate("FXAmbient_Ramp", GenerateColorRamp.Multiply);

    private void Update_FXHolderDepth()
    {
        if (FXAmbientPlaneHolder != null) FXAmbientPlaneHolder.Transform.Position = new(0, FxAmbientPlaneHolderDepth, 0);
    }

    public override void ProcessGlobals()
    {
        Update_FXHolderDepth();
        if (Ramp.Used.RampTexture is { } ramp) Globals.Set("_GFXB_RampTexture", ramp);
        Globals.Set("_GFXAB_MaskPush", MaskPush);
        Globals.Set("_GFXAB_DepthRange", DepthRange);
        Globals.Set("_GFXAB_IgnoreFOW", IgnoreFOW ? 1 : 0);
        Globals["_GFXAB_FadeRange"] = new(BackgroundFadeRange, 0, 0);
        Globals["_GFXAB_FadeAddMul"] = new(BackgroundFadeAddMul, 0, 0);
    }
}
