using System.Numerics;
using Quarrymoor.Engine.Rendering;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The air behind a place, from the foot of the window to its head, and how rock fades into it.</summary>
public sealed class FxAmbientBackgroundParameters : LightBlock
{
    public readonly GradientOverride Ramp = new(.75f) { StartColor = new(.5f, .5f, .5f, 1), EndColor = new(.5f, .5f, .5f, 1) };

    /// <summary>Pools of light also shine in fog of war.</summary>
    public bool IgnoreFOW;

    /// <summary>The height at which the clouds lie.</summary>
    public float FxAmbientPlaneHolderDepth;

    /// <summary>How soft the shade of the place is; how far its bank, its depth, and the border of that reach into water.</summary>
    public float AmbientBlur = .1f,
        WaterBorderBlur = .1f,
        WaterDepthBlur = .1f,
        WaterDepthBorderBlur = .1f;
    public int AmbientBlurRadialIterations = 6,
        AmbientBlurDstIterations = 3,
        AmbientLOD = 1;

    /// <summary>Above 1 the colour of the foot reaches higher.</summary>
    public float MaskPush = 1;

    /// <summary>Units: how much fades into the fog of war where it is deep.</summary>
    public float DepthRange = 50,
        DepthOffset = .05f;

    /// <summary>Heights between which things fade into the air; then how much is added and by how much it is multiplied.</summary>
    public Vector2 BackgroundFadeRange = new(-1, 0),
        BackgroundFadeAddMul;

    public bool IDirty;
    private Texture? _openness;

    public Engine.SceneObject? FXAmbientPlaneHolder { get; set; }

    /// <summary>
    /// How much of the sky is open over what lies deep below, drawn once: clouds under an island lie in its soft shade. The picture
    /// covers twice the space of the place, so that its rim is open.
    /// </summary>
    public void Draw()
    {
        IDirty = false;
        if (!BaseSystem.UseFxAmbientBackground)
            return;
        int side = Math.Max(4, 512 >> Math.Clamp(AmbientLOD, 0, 7));
        var covered = new Vector2[side * side];
        foreach (var renderer in BaseSystem.Object.Host.Get<Renderers>().All)
        {
            if (!renderer.CastsShadow || renderer.Moves || renderer.Mesh == null || renderer.Object.Layer == Engine.SceneObject.ShadowLayer)
                continue;
            if (renderer.Mesh.Pieces is not { } pieces)
                Cover(covered, side, renderer.Box);
            else
                foreach (var piece in pieces)
                    if (piece.First < renderer.Mesh.Firm)
                        Cover(covered, side, renderer.BoxOf(piece.Middle, piece.Half));
        }
        WorldFogOfWarParameters.Soften(covered, side, AmbientBlur, 0, AmbientBlurRadialIterations, AmbientBlurDstIterations);
        byte[] pixels = [.. covered.SelectMany(static c => Enumerable.Repeat((byte)(255 - 255 * c.X), 4))];
        if (_openness?.Width != side)
            _openness = Texture.FromPixels("Openness", side, side, pixels);
        else
            _openness.SetPixels(pixels);
        Globals.Set("_GFXABTexture", _openness);
    }

    private void Cover(Vector2[] covered, int side, (Vector3 Middle, Vector3 Half) box)
    {
        var space = BaseSystem.UvParams;
        Vector2 Texel(Vector3 at) => ((new Vector2(at.X, at.Z) + space.UV_Offset) * space.UV_Koefs * .5f + new Vector2(.25f)) * side;
        var (low, high) = (Texel(box.Middle - box.Half), Texel(box.Middle + box.Half));
        for (int z = Math.Max(0, (int)low.Y); z < Math.Min(side, high.Y); z++)
        for (int x = Math.Max(0, (int)low.X); x < Math.Min(side, high.X); x++)
        {
            var part = Vector2.Min(high, new(x + 1, z + 1)) - Vector2.Max(low, new(x, z));
            covered[z * side + x].X = MathF.Min(1, covered[z * side + x].X + part.X * part.Y);
        }
    }

    public override void ProcessParameters() => Ramp.Prepare(BaseSystem.PresetManager.AmbientBackground_List);

    public override void GenerateRamps() => Ramp.Used.Generate("FXAmbient_Ramp", GenerateColorRamp.Multiply);

    private void Update_FXHolderDepth()
    {
        if (FXAmbientPlaneHolder != null)
            FXAmbientPlaneHolder.Transform.Position = new(0, FxAmbientPlaneHolderDepth, 0);
    }

    public override void ProcessGlobals()
    {
        Update_FXHolderDepth();
        bool shows = BaseSystem.UseFxAmbientBackground;
        Globals.Set("_GFXB_RampTexture", shows && Ramp.Used.RampTexture is { } ramp ? ramp : Black);
        if (!shows)
            Globals.Set("_GFXABTexture", Black);
        Globals.Set("_GFXAB_MaskPush", MaskPush);
        Globals.Set("_GFXAB_DepthRange", DepthRange);
        Globals.Set("_GFXAB_IgnoreFOW", IgnoreFOW ? 1 : 0);
        Globals.Set("_Global_AFXBlit_BlurAmount_G", WaterBorderBlur);
        Globals.Set("_Global_AFXBlit_BlurAmount_B", WaterDepthBlur);
        Globals.Set("_Global_AFXBlit_BlurAmount_A", WaterDepthBorderBlur);
        Globals["_GFXAB_FadeRange"] = new(BackgroundFadeRange, 0, 0);
        Globals["_GFXAB_FadeAddMul"] = new(BackgroundFadeAddMul, 0, 0);
    }
}
