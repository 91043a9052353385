/*
 * Reads and writes the single values of a location's light, which stand in the blocks of the light
 * system and not in the controller. The short properties find the right block through Known, so a
 * getter has something to read even where no light system exists yet. Nearly every setter goes
 * through Set, which writes the field and then lets Refresh bring the block up to date. Two
 * setters touch the fog of war and do more: the level of detail goes through SetVision, and
 * IgnoreFOW reckons the hidden cells anew. No setter checks or clamps its value.
 */
using System.Numerics;
using Quarrymoor.World.Light.Blocks;

namespace Quarrymoor.World.Light;

// One pair for each value that locations and scripts may change. A new value is seen in the next frame.
public abstract partial class UnlitController
{
    /// <summary>
    /// These properties look the block up through Known at each use and keep nothing, so they
    /// follow UnlitSystem as soon as it is set or replaced. Before that they give the blocks of the
    /// shared Nothing, which must only be read.
    /// </summary>
    private MainLightParameters Light => Known.MainLightParams;
    private CommonParameters Common => Known.CommonParams;
    private FxMeshEdgesParameters Edges => Known.FxMeshEdgeParams;
    private MainShadowProjectionParameters Shadows => Known.MainShadowProjectionParams;
    private PlayerLightParameters Player => Known.FxPlayerLightParams;
    private WorldWaterParameters Water => Known.WorldWaterParams;
    private WorldWindOffsetParameters Wind => Known.WorldWindOffsetParams;
    /// <summary>
    /// SetVision in the other half of the class works on this block, and UpdateFogOfWar marks it
    /// dirty.
    /// </summary>
    private WorldFogOfWarParameters Vision => Known.FxFogOfWarParams;
    /// <summary>
    /// Holds more than the background: IgnoreFOW, the fade range of the fog and the DepthRange set
    /// by FOW_SetDepthRange lie here too.
    /// </summary>
    private FxAmbientBackgroundParameters Air => Known.FxAmbientBackgroundParams;
    private WorldFogParameters Fog => Known.WorldFogParams;

    /// <summary>
    /// The caller names the block and a reference to a field that belongs to it; nothing checks
    /// that the two fit. With a field of another block the value would be written, but the wrong
    /// block would be refreshed. Because the field comes by ref, a value kept in an ordinary
    /// property can't be passed.
    /// </summary>
    private void Set<T>(LightBlock block, ref T field, T value)
    {
        // Without a light system the reference points into Nothing, which is static and shared by
        // the controllers. Writing there would change the defaults that they read, so the value is
        // dropped and the getter goes on giving the default.
        if (!IsLit)
            return;
        // Written before the refresh, so that the block works with the new value. There is no
        // comparison with the old one: setting the same value again costs a whole refresh.
        field = value;
        Refresh(block);
    }

    /// <summary>
    /// Also called by SetLevel_UVWSpace and SetLevel_UVSpace after they have changed their blocks.
    /// It runs at once, unlike IDirty, which only asks for a new picture in one of the next frames.
    /// </summary>
    private static void Refresh(LightBlock block)
    {
        // The order is fixed: parameters first, then ramps, and the globals last, so that whatever
        // the first two steps leave in the block is there when the globals are processed.
        block.ProcessParameters();
        block.GenerateRamps();
        block.ProcessGlobals();
    }

    // ---- the sun and its shadows

    public void SetParam_MainLight_Rotation(float value) => Set(Light, ref Light.MainLightRotation, value);

    /// <summary>
    /// Like the other getters, this gives the stored field as it is, not a value derived from it.
    /// Without a light system it is the value that a new block starts with.
    /// </summary>
    public float GetParam_MainLight_Rotation() => Light.MainLightRotation;

    /// <summary>
    /// Taken as it comes: the range of 0 to 180 stands only in the attribute on the exposed
    /// property, so a script that calls this directly may pass any number.
    /// </summary>
    public void SetParam_MainLight_Angle(float value) => Set(Light, ref Light.MainLightAngle, value);

    public float GetParam_MainLight_Angle() => Light.MainLightAngle;

    /// <summary>
    /// The sky box shares its block with the sun, so turning it refreshes the sun's values as well.
    /// </summary>
    public void SetParam_FakeSkyBox_Rotation(float value) => Set(Light, ref Light.MainFakeSkyBoxRotation, value);

    public float GetParam_FakeSkyBox_Rotation() => Light.MainFakeSkyBoxRotation;

    public void SetParam_Ambient_Color(Vector4 value) => Set(Light, ref Light.AmbientColor, value);

    public Vector4 GetParam_Ambient_Color() => Light.AmbientColor;

    public void SetParam_MainLight_Color(Vector4 value) => Set(Light, ref Light.MainColor, value);

    public Vector4 GetParam_MainLight_Color() => Light.MainColor;

    public void SetParam_ShadowSun_Color(Vector4 value) => Set(Light, ref Light.ShadowSunColor, value);

    public Vector4 GetParam_ShadowSun_Color() => Light.ShadowSunColor;

    public void SetParam_Shadow_Color(Vector4 value) => Set(Light, ref Light.ShadowColor, value);

    public Vector4 GetParam_Shadow_Color() => Light.ShadowColor;

    public void SetParam_Shadow_ColorNpc(Vector4 value) => Set(Light, ref Light.ShadowColorNpc, value);

    public Vector4 GetParam_Shadow_ColorNpc() => Light.ShadowColorNpc;

    /// <summary>
    /// Refreshes the block of the main light only. The layers drawn from above are marked by
    /// UpdateStaticLights, which is not called here.
    /// </summary>
    public void SetParam_StaticLights_Multiply(float value) => Set(Light, ref Light.StaticFakeLightsMultiply, value);

    public float GetParam_StaticLights_Multiply() => Light.StaticFakeLightsMultiply;

    public void SetParam_StaticLights_Spread(float value) => Set(Light, ref Light.StaticFakeLightsSpread, value);

    public float GetParam_StaticLights_Spread() => Light.StaticFakeLightsSpread;

    public void SetParam_MainShadow_ShowShadows(bool value) => Set(Shadows, ref Shadows.ShowShadows, value);

    /// <summary>
    /// A different switch from UseDynamicShadows on the light system, which
    /// SetDefaultLightingStates turns on. This one lies in the block of the shadow projection.
    /// </summary>
    public bool GetParam_MainShadow_ShowShadows() => Shadows.ShowShadows;

    // ---- the finished picture

    public void SetParam_ColorCorrection_Saturation(float value) => Set(Common, ref Common.ColorSaturation, value);

    public float GetParam_ColorCorrection_Saturation() => Common.ColorSaturation;

    public void SetParam_ColorCorrection_Brightness(float value) => Set(Common, ref Common.ColorBrightness, value);

    public float GetParam_ColorCorrection_Brightness() => Common.ColorBrightness;

    /// <summary>
    /// The edges have a block of their own, so this doesn't refresh the one that holds saturation
    /// and brightness.
    /// </summary>
    public void SetParam_ColorCorrection_HardEdges(float value) => Set(Edges, ref Edges.FxHardEdges, value);

    public float GetParam_ColorCorrection_HardEdges() => Edges.FxHardEdges;

    public void SetParam_ColorCorrection_SoftEdges(float value) => Set(Edges, ref Edges.FxSoftEdges, value);

    public float GetParam_ColorCorrection_SoftEdges() => Edges.FxSoftEdges;

    // ---- the light of the player

    public void SetParam_FX_PlayerLight_Multiply(float value) => Set(Player, ref Player.LightMultply, value);

    /// <summary>
    /// The values of the player's light are open to scripts through these pairs, but
    /// UnlitControllerExposedLevelParameters has no property for them.
    /// </summary>
    public float GetParam_FX_PlayerLight_Multiply() => Player.LightMultply;

    public void SetParam_FX_PlayerLight_Range(float value) => Set(Player, ref Player.LightRange, value);

    public float GetParam_FX_PlayerLight_Range() => Player.LightRange;

    public void SetParam_FX_PlayerLight_Color(Vector4 value) => Set(Player, ref Player.LightColor, value);

    public Vector4 GetParam_FX_PlayerLight_Color() => Player.LightColor;

    // ---- fog of war and the air

    public void SetParam_FogOfWar_LOD(int value) => SetVision(ref Vision.FogOfWarLevelOfDetail, value);

    /// <summary>
    /// Gives 0 after SetDefaultLightingStates has run on a lit controller without CustomMode, since
    /// that writes the field directly. The setter goes through SetVision, which also reckons the
    /// hidden cells and marks the fog of war to be drawn anew.
    /// </summary>
    public int GetParam_FogOfWar_LOD() => Vision.FogOfWarLevelOfDetail;

    public void SetParam_FX_Ambient_HolderDepth(float value) => Set(Air, ref Air.FxAmbientPlaneHolderDepth, value);

    public float GetParam_FX_Ambient_HolderDepth() => Air.FxAmbientPlaneHolderDepth;

    /// <summary>
    /// Picks the gradient by number. In the list offered to content, -1 is the default and 0 is the
    /// first preset.
    /// </summary>
    public void SetParam_FX_Ambient_GradientPreset(int value) => Set(Air, ref Air.Ramp.Id, value);

    public int GetParam_FX_Ambient_GradientPreset() => Air.Ramp.Id;

    public void SetParam_FX_Ambient_Gradient_Custom_StartColor(Vector4 value) => Set(Air, ref Air.Ramp.StartColor, value);

    public Vector4 GetParam_FX_Ambient_Gradient_Custom_StartColor() => Air.Ramp.StartColor;

    public void SetParam_FX_Ambient_Gradient_Custom_EndColor(Vector4 value) => Set(Air, ref Air.Ramp.EndColor, value);

    public Vector4 GetParam_FX_Ambient_Gradient_Custom_EndColor() => Air.Ramp.EndColor;

    public void SetParam_FX_Ambient_MaskPush(float value) => Set(Air, ref Air.MaskPush, value);

    public float GetParam_FX_Ambient_MaskPush() => Air.MaskPush;

    /// <summary>
    /// Needs more than Set, because the flag also decides which cells count as misty for things
    /// outside the light system.
    /// </summary>
    public void SetParam_FX_IgnoreFOW(bool value)
    {
        Set(Air, ref Air.IgnoreFOW, value);
        // Must follow Set, since it reads Air.IgnoreFOW. With true, MistyCells.Now becomes
        // HiddenCells.None; with false it becomes the handler's hidden cells again, provided that
        // UseFogOfWar is on. Without a light system it returns at once.
        FOW_ComputeInvisibleTiles();
    }

    public bool GetParam_FX_IgnoreFOW() => Air.IgnoreFOW;

    /// <summary>
    /// Named after fog, but kept in the block of the background, so the fog block is not refreshed.
    /// </summary>
    public void SetParam_FadeFog_Range(Vector2 value) => Set(Air, ref Air.BackgroundFadeRange, value);

    public Vector2 GetParam_FadeFog_Range() => Air.BackgroundFadeRange;

    public void SetParam_FadeFog_AddMul(Vector2 value) => Set(Air, ref Air.BackgroundFadeAddMul, value);

    public Vector2 GetParam_FadeFog_AddMul() => Air.BackgroundFadeAddMul;

    // ---- fog

    public void SetParam_WorldFog_Height_Max(float value) => Set(Fog, ref Fog.HeightMaxValue, value);

    public float GetParam_WorldFog_Height_Max() => Fog.HeightMaxValue;

    public void SetParam_WorldFog_Height_Min(float value) => Set(Fog, ref Fog.HeightMinValue, value);

    public float GetParam_WorldFog_Height_Min() => Fog.HeightMinValue;

    public void SetParam_WorldFog_Height_Multiply(float value) => Set(Fog, ref Fog.HeightMultiply, value);

    public float GetParam_WorldFog_Height_Multiply() => Fog.HeightMultiply;

    public void SetParam_WorldFog_Height_Addition(float value) => Set(Fog, ref Fog.HeightAddition, value);

    public float GetParam_WorldFog_Height_Addition() => Fog.HeightAddition;

    /// <summary>
    /// The offsets for height and distance can't be reached through
    /// UnlitControllerExposedLevelParameters, only by calling these methods.
    /// </summary>
    public void SetParam_WorldFog_Height_U_Offset(float value) => Set(Fog, ref Fog.HeightUOffset, value);

    public float GetParam_WorldFog_Height_U_Offset() => Fog.HeightUOffset;

    /// <summary>
    /// Height and Distance each have their own gradient with a number and two colors, but both lie
    /// in one block: changing either refreshes the whole fog.
    /// </summary>
    public void SetParam_WorldFog_Height_GradientPresset(int value) => Set(Fog, ref Fog.Height.Id, value);

    public int GetParam_WorldFog_Height_GradientPresset() => Fog.Height.Id;

    public void SetParam_WorldFog_Height_Gradient_Custom_StartColor(Vector4 value) => Set(Fog, ref Fog.Height.StartColor, value);

    public Vector4 GetParam_WorldFog_Height_Gradient_Custom_StartColor() => Fog.Height.StartColor;

    public void SetParam_WorldFog_Height_Gradient_Custom_EndColor(Vector4 value) => Set(Fog, ref Fog.Height.EndColor, value);

    public Vector4 GetParam_WorldFog_Height_Gradient_Custom_EndColor() => Fog.Height.EndColor;

    public void SetParam_WorldFog_Distance_Max(float value) => Set(Fog, ref Fog.DistanceMaxValue, value);

    public float GetParam_WorldFog_Distance_Max() => Fog.DistanceMaxValue;

    public void SetParam_WorldFog_Distance_Min(float value) => Set(Fog, ref Fog.DistanceMinValue, value);

    public float GetParam_WorldFog_Distance_Min() => Fog.DistanceMinValue;

    public void SetParam_WorldFog_Distance_Multiply(float value) => Set(Fog, ref Fog.DistanceMultiply, value);

    public float GetParam_WorldFog_Distance_Multiply() => Fog.DistanceMultiply;

    public void SetParam_WorldFog_Distance_Addition(float value) => Set(Fog, ref Fog.DistanceAddition, value);

    public float GetParam_WorldFog_Distance_Addition() => Fog.DistanceAddition;

    public void SetParam_WorldFog_Distance_U_Offset(float value) => Set(Fog, ref Fog.DistanceUOffset, value);

    public float GetParam_WorldFog_Distance_U_Offset() => Fog.DistanceUOffset;

    public void SetParam_WorldFog_Distance_GradientPresset(int value) => Set(Fog, ref Fog.Distance.Id, value);

    public int GetParam_WorldFog_Distance_GradientPresset() => Fog.Distance.Id;

    public void SetParam_WorldFog_Distance_Gradient_Custom_StartColor(Vector4 value) => Set(Fog, ref Fog.Distance.StartColor, value);

    public Vector4 GetParam_WorldFog_Distance_Gradient_Custom_StartColor() => Fog.Distance.StartColor;

    public void SetParam_WorldFog_Distance_Gradient_Custom_EndColor(Vector4 value) => Set(Fog, ref Fog.Distance.EndColor, value);

    public Vector4 GetParam_WorldFog_Distance_Gradient_Custom_EndColor() => Fog.Distance.EndColor;

    // ---- water

    public void SetParam_Water_Gradient_Push(float value) => Set(Water, ref Water.RampMultiply, value);

    /// <summary>
    /// Gradient push is stored as RampMultiply; look for that name when following the value into
    /// the block.
    /// </summary>
    public float GetParam_Water_Gradient_Push() => Water.RampMultiply;

    public void SetParam_Water_Border_Push(float value) => Set(Water, ref Water.WaterBorderPush, value);

    public float GetParam_Water_Border_Push() => Water.WaterBorderPush;

    public void SetParam_Water_Ground_Push(float value) => Set(Water, ref Water.GroundPush, value);

    public float GetParam_Water_Ground_Push() => Water.GroundPush;

    // ---- wind

    public void SetParam_Wind_Direction(float value) => Set(Wind, ref Wind.WindDirection, value);

    public float GetParam_Wind_Direction() => Wind.WindDirection;

    public void SetParam_Wind_DirectionPower(float value) => Set(Wind, ref Wind.WindPower, value);

    public float GetParam_Wind_DirectionPower() => Wind.WindPower;

    public void SetParam_Wind_Influence(float value) => Set(Wind, ref Wind.WindInfluence, value);

    public float GetParam_Wind_Influence() => Wind.WindInfluence;

    public void SetParam_Wind_TimeScale(float value) => Set(Wind, ref Wind.TimeScale, value);

    public float GetParam_Wind_TimeScale() => Wind.TimeScale;

    public void SetParam_Wind_TimeScale_Leafs(float value) => Set(Wind, ref Wind.LeafTimeScale, value);

    public float GetParam_Wind_TimeScale_Leafs() => Wind.LeafTimeScale;

    /// <summary>
    /// One vector carries three separate fields: X is the root, Y the branch, Z the leaf. For (1,
    /// 2, 3) the root becomes 1, the branch 2 and the leaf 3.
    /// </summary>
    public void SetParam_Wind_RBL_TimeOffset(Vector3 value)
    {
        // Each of the three calls refreshes the wind block, so the first two refreshes still see
        // old values for the parts not yet written. Only after the third do all of them agree.
        Set(Wind, ref Wind.TimeOffsetRoot, value.X);
        Set(Wind, ref Wind.TimeOffsetBranch, value.Y);
        Set(Wind, ref Wind.TimeOffsetLeaf, value.Z);
    }

    /// <summary>
    /// Puts the vector together in the same order in which the setter takes it apart. Change both
    /// together, or reading and writing back would swap the parts.
    /// </summary>
    public Vector3 GetParam_Wind_RBL_TimeOffset() => new(Wind.TimeOffsetRoot, Wind.TimeOffsetBranch, Wind.TimeOffsetLeaf);

    /// <summary>
    /// Unlike the time offsets, this is stored as one vector, so one call and one refresh are
    /// enough.
    /// </summary>
    public void SetParam_Wind_RootBendRadius(Vector3 value) => Set(Wind, ref Wind.RootBendRadius, value);

    public Vector3 GetParam_Wind_RootBendRadius() => Wind.RootBendRadius;

    public void SetParam_Wind_BranchWaveScale(float value) => Set(Wind, ref Wind.BranchWaveScale, value);

    public float GetParam_Wind_BranchWaveScale() => Wind.BranchWaveScale;

    public void SetParam_Wind_LeafsWaveScale(Vector3 value) => Set(Wind, ref Wind.LeafWaveScale, value);

    public Vector3 GetParam_Wind_LeafsWaveScale() => Wind.LeafWaveScale;
}
