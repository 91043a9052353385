/*
 * Opens part of the light's values to content, as properties whose attributes carry a number, a
 * label and often a range and a step. Nothing is stored here: a getter asks the UnlitController
 * and a setter hands the value on to it, which writes it and refreshes the block at once. So
 * before there is a light system, setting does nothing and reading gives defaults. The ranges are
 * only declared, and neither the properties nor the controller enforce them. For the three
 * gradient presets, getters at the end list the permitted numbers with their names, tied to the
 * property by the same Id.
 */
using System.Numerics;
using Quarrymoor.Model.Location.DynamicParameters;
using Quarrymoor.Model.Values;
using Id = Quarrymoor.Model.Location.DynamicParameters.AssetParameterNameEnum;

namespace Quarrymoor.World.Light;

/// <summary>What a location may change in its light, by number, with the name, the range and the step that people see.</summary>
public sealed class UnlitControllerExposedLevelParameters(UnlitController light)
{
    /// <summary>
    /// The number from the enum, not the name of the property, is what ties the attributes of one
    /// value together. Direction here is Rotation in the controller.
    /// </summary>
    [AssetFieldExposedToEditor(Id.MainLight_Direction, "Light Direction"), AssetFieldRange(0, 360), AssetFieldStepDelta(.1f)]
    public float MainLight_Direction
    {
        get => light.GetParam_MainLight_Rotation();
        // The value goes on unchanged: 370 is stored as 370, neither wrapped to 10 nor cut to 360.
        set => light.SetParam_MainLight_Rotation(value);
    }

    /// <summary>
    /// The range ends at 180, not at 360 as for the two directions beside it.
    /// </summary>
    [AssetFieldExposedToEditor(Id.MainLight_Angle, "Light Angle"), AssetFieldRange(0, 180), AssetFieldStepDelta(.1f)]
    public float MainLight_Angle
    {
        get => light.GetParam_MainLight_Angle();
        set => light.SetParam_MainLight_Angle(value);
    }

    /// <summary>
    /// Turns the sky box alone; MainLight_Direction is a field of its own and stays as it is.
    /// </summary>
    [AssetFieldExposedToEditor(Id.SkyBox_Direction, "Skybox Direction"), AssetFieldRange(0, 360), AssetFieldStepDelta(.1f)]
    public float SkyBox_Direction
    {
        get => light.GetParam_FakeSkyBox_Rotation();
        set => light.SetParam_FakeSkyBox_Rotation(value);
    }

    /// <summary>
    /// Colors carry neither a range nor a step. As Vector4 is a struct, the getter gives a copy: to
    /// change one channel, read the color, alter it and set the whole again.
    /// </summary>
    [AssetFieldExposedToEditor(Id.MainLight_LightColor, "Light Color")]
    public Vector4 MainLight_LightColor
    {
        get => light.GetParam_MainLight_Color();
        set => light.SetParam_MainLight_Color(value);
    }

    [AssetFieldExposedToEditor(Id.MainLight_AmbientColor, "Ambient Color")]
    public Vector4 MainLight_AmbientColor
    {
        get => light.GetParam_Ambient_Color();
        set => light.SetParam_Ambient_Color(value);
    }

    /// <summary>
    /// Shown to people as Sun Color, but it is the ShadowSunColor of the block. The color of the
    /// main light itself is MainLight_LightColor, shown as Light Color.
    /// </summary>
    [AssetFieldExposedToEditor(Id.MainLight_ShadowSunColor, "Sun Color")]
    public Vector4 MainLight_ShadowSunColor
    {
        get => light.GetParam_ShadowSun_Color();
        set => light.SetParam_ShadowSun_Color(value);
    }

    [AssetFieldExposedToEditor(Id.MainLight_ShadowColor, "Shadow Color")]
    public Vector4 MainLight_ShadowColor
    {
        get => light.GetParam_Shadow_Color();
        set => light.SetParam_Shadow_Color(value);
    }

    /// <summary>
    /// A field separate from the general shadow color, so changing MainLight_ShadowColor leaves it
    /// alone.
    /// </summary>
    [AssetFieldExposedToEditor(Id.MainLight_ShadowNPCColor, "Shadow NPC Color")]
    public Vector4 MainLight_ShadowNPCColor
    {
        get => light.GetParam_Shadow_ColorNpc();
        set => light.SetParam_Shadow_ColorNpc(value);
    }

    /// <summary>
    /// 1 lies in the middle of this range; the controller stores the value as
    /// StaticFakeLightsMultiply.
    /// </summary>
    [AssetFieldExposedToEditor(Id.StaticLights_Intensity, "Static Lights Intensity"), AssetFieldRange(0, 2), AssetFieldStepDelta(.01f)]
    public float StaticLights_Intensity
    {
        get => light.GetParam_StaticLights_Multiply();
        set => light.SetParam_StaticLights_Multiply(value);
    }

    [AssetFieldExposedToEditor(Id.StaticLights_Spread, "Static Lights Spread"), AssetFieldRange(0, 10), AssetFieldStepDelta(.01f)]
    public float StaticLights_Spread
    {
        get => light.GetParam_StaticLights_Spread();
        set => light.SetParam_StaticLights_Spread(value);
    }

    /// <summary>
    /// Min and Max have no declared range, and nothing here keeps Min below Max. They are set one
    /// at a time, so the fog is refreshed once with the new Min and the old Max.
    /// </summary>
    [AssetFieldExposedToEditor(Id.HeightFog_Min, "Fog Height Min")]
    public float HeightFog_Min
    {
        get => light.GetParam_WorldFog_Height_Min();
        set => light.SetParam_WorldFog_Height_Min(value);
    }

    [AssetFieldExposedToEditor(Id.HeightFog_Max, "Fog Height Max")]
    public float HeightFog_Max
    {
        get => light.GetParam_WorldFog_Height_Max();
        set => light.SetParam_WorldFog_Height_Max(value);
    }

    /// <summary>
    /// Additive here is Addition in the controller, stored in HeightAddition.
    /// </summary>
    [AssetFieldExposedToEditor(Id.HeightFog_Additive, "Fog Height Add"), AssetFieldRange(0, 1), AssetFieldStepDelta(.01f)]
    public float HeightFog_Additive
    {
        get => light.GetParam_WorldFog_Height_Addition();
        set => light.SetParam_WorldFog_Height_Addition(value);
    }

    [AssetFieldExposedToEditor(Id.HeightFog_Multiply, "Fog Height Multiply"), AssetFieldRange(0, 1), AssetFieldStepDelta(.01f)]
    public float HeightFog_Multiply
    {
        get => light.GetParam_WorldFog_Height_Multiply();
        set => light.SetParam_WorldFog_Height_Multiply(value);
    }

    /// <summary>
    /// Has no range, because the permitted numbers come from
    /// HeightFog_GradientPreset_GetValidValues, which bears the same Id. A number outside that list
    /// is still handed on as it is.
    /// </summary>
    [AssetFieldExposedToEditor(Id.HeightFog_GradientPreset, "Fog Height Gradient")]
    public int HeightFog_GradientPreset
    {
        get => light.GetParam_WorldFog_Height_GradientPresset();
        set => light.SetParam_WorldFog_Height_GradientPresset(value);
    }

    /// <summary>
    /// The start of the gradient is labelled as the color for Max and the end as the color for Min,
    /// which is the reverse of what one may expect. Keep the labels with their properties when
    /// editing.
    /// </summary>
    [AssetFieldExposedToEditor(Id.HeightFog_Gradient_StartColor, "Fog Height Max Color")]
    public Vector4 HeightFog_Gradient_StartColor
    {
        get => light.GetParam_WorldFog_Height_Gradient_Custom_StartColor();
        set => light.SetParam_WorldFog_Height_Gradient_Custom_StartColor(value);
    }

    [AssetFieldExposedToEditor(Id.HeightFog_Gradient_EndColor, "Fog Height Min Color")]
    public Vector4 HeightFog_Gradient_EndColor
    {
        get => light.GetParam_WorldFog_Height_Gradient_Custom_EndColor();
        set => light.SetParam_WorldFog_Height_Gradient_Custom_EndColor(value);
    }

    /// <summary>
    /// The values for distance mirror those for height, one for one, but reach fields of their own.
    /// Both kinds share the fog block, so setting one refreshes the other too.
    /// </summary>
    [AssetFieldExposedToEditor(Id.DistanceFog_Min, "Fog Distance Min")]
    public float DistanceFog_Min
    {
        get => light.GetParam_WorldFog_Distance_Min();
        set => light.SetParam_WorldFog_Distance_Min(value);
    }

    [AssetFieldExposedToEditor(Id.DistanceFog_Max, "Fog Distance Max")]
    public float DistanceFog_Max
    {
        get => light.GetParam_WorldFog_Distance_Max();
        set => light.SetParam_WorldFog_Distance_Max(value);
    }

    [AssetFieldExposedToEditor(Id.DistanceFog_Additive, "Fog Distance Add"), AssetFieldRange(0, 1), AssetFieldStepDelta(.01f)]
    public float DistanceFog_Additive
    {
        get => light.GetParam_WorldFog_Distance_Addition();
        set => light.SetParam_WorldFog_Distance_Addition(value);
    }

    [AssetFieldExposedToEditor(Id.DistanceFog_Multiply, "Fog Distance Multiply"), AssetFieldRange(0, 1), AssetFieldStepDelta(.01f)]
    public float DistanceFog_Multiply
    {
        get => light.GetParam_WorldFog_Distance_Multiply();
        set => light.SetParam_WorldFog_Distance_Multiply(value);
    }

    /// <summary>
    /// Its names come from DistanceFog_GradientPreset_GetValidValues. The numbers count through a
    /// different list from that of the height fog, so the same number may mean another gradient.
    /// </summary>
    [AssetFieldExposedToEditor(Id.DistanceFog_GradientPreset, "Fog Distance Gradient")]
    public int DistanceFog_GradientPreset
    {
        get => light.GetParam_WorldFog_Distance_GradientPresset();
        set => light.SetParam_WorldFog_Distance_GradientPresset(value);
    }

    /// <summary>
    /// As with the height fog, the start color is labelled Max and the end color Min.
    /// </summary>
    [AssetFieldExposedToEditor(Id.DistanceFog_Gradient_StartColor, "Fog Distance Max Color")]
    public Vector4 DistanceFog_Gradient_StartColor
    {
        get => light.GetParam_WorldFog_Distance_Gradient_Custom_StartColor();
        set => light.SetParam_WorldFog_Distance_Gradient_Custom_StartColor(value);
    }

    [AssetFieldExposedToEditor(Id.DistanceFog_Gradient_EndColor, "FoG Distace Min Color")]
    public Vector4 DistanceFog_Gradient_EndColor
    {
        get => light.GetParam_WorldFog_Distance_Gradient_Custom_EndColor();
        set => light.SetParam_WorldFog_Distance_Gradient_Custom_EndColor(value);
    }

    /// <summary>
    /// From here to FadeFog_AddMul the values lie in the block of the ambient background, not in
    /// that of the fog.
    /// </summary>
    [AssetFieldExposedToEditor(Id.FXAmbientBackground_Gradient_MaskPush, "Background Push")]
    [AssetFieldRange(0, 5), AssetFieldStepDelta(.01f)]
    public float FXAmbientBackground_Gradient_MaskPush
    {
        get => light.GetParam_FX_Ambient_MaskPush();
        set => light.SetParam_FX_Ambient_MaskPush(value);
    }

    /// <summary>
    /// The lower end of -1 is the default entry that Names puts first; 0 and above are places in
    /// AmbientBackground_List.
    /// </summary>
    [AssetFieldExposedToEditor(Id.FXAmbientBackground_GradientPreset, "Background Presset")]
    [AssetFieldRange(-1, 10), AssetFieldStepDelta(.1f)]
    public int FXAmbientBackground_GradientPreset
    {
        get => light.GetParam_FX_Ambient_GradientPreset();
        set => light.SetParam_FX_Ambient_GradientPreset(value);
    }

    /// <summary>
    /// Start and end are set separately, and each causes a refresh of its own, so after the first
    /// of the two the gradient runs between a new and an old color.
    /// </summary>
    [AssetFieldExposedToEditor(Id.FXAmbientBackground_Gradient_StartColor, "Background Start Color")]
    public Vector4 FXAmbientBackground_Gradient_StartColor
    {
        get => light.GetParam_FX_Ambient_Gradient_Custom_StartColor();
        set => light.SetParam_FX_Ambient_Gradient_Custom_StartColor(value);
    }

    [AssetFieldExposedToEditor(Id.FXAmbientBackground_Gradient_EndColor, "Background End Color")]
    public Vector4 FXAmbientBackground_Gradient_EndColor
    {
        get => light.GetParam_FX_Ambient_Gradient_Custom_EndColor();
        set => light.SetParam_FX_Ambient_Gradient_Custom_EndColor(value);
    }

    /// <summary>
    /// Has a step but no range. Both numbers of the pair are written together, with a single
    /// refresh.
    /// </summary>
    [AssetFieldExposedToEditor(Id.FadeFogRange, "Fog Fade Range"), AssetFieldStepDelta(.1f)]
    public Vector2 FadeFog_Range
    {
        get => light.GetParam_FadeFog_Range();
        set => light.SetParam_FadeFog_Range(value);
    }

    /// <summary>
    /// X and Y can't be assigned singly through this property, because the getter returns a copy of
    /// the struct; set a whole new Vector2.
    /// </summary>
    [AssetFieldExposedToEditor(Id.FadeFogAddMul, "Fog Fade Add/Mul"), AssetFieldRange(0, 1), AssetFieldStepDelta(.01f)]
    public Vector2 FadeFog_AddMul
    {
        get => light.GetParam_FadeFog_AddMul();
        set => light.SetParam_FadeFog_AddMul(value);
    }

    /// <summary>
    /// Saturation and brightness share one block, while the two values for edges below lie in
    /// another.
    /// </summary>
    [AssetFieldExposedToEditor(Id.ColorCorrection_Saturation, "CC Saturation"), AssetFieldRange(0, 2), AssetFieldStepDelta(.01f)]
    public float ColorCorrection_Saturation
    {
        get => light.GetParam_ColorCorrection_Saturation();
        set => light.SetParam_ColorCorrection_Saturation(value);
    }

    [AssetFieldExposedToEditor(Id.ColorCorrection_Brightness, "CC Brightness"), AssetFieldRange(0, 2), AssetFieldStepDelta(.01f)]
    public float ColorCorrection_Brightness
    {
        get => light.GetParam_ColorCorrection_Brightness();
        set => light.SetParam_ColorCorrection_Brightness(value);
    }

    /// <summary>
    /// The range reaches below zero, and a negative number is passed on with its sign.
    /// </summary>
    [AssetFieldExposedToEditor(Id.ColorCorrection_HardEdges, "Hard Edges"), AssetFieldRange(-1, 1), AssetFieldStepDelta(.01f)]
    public float ColorCorrection_HardEdges
    {
        get => light.GetParam_ColorCorrection_HardEdges();
        set => light.SetParam_ColorCorrection_HardEdges(value);
    }

    [AssetFieldExposedToEditor(Id.ColorCorrection_Softedges, "Soft Edges"), AssetFieldRange(-1, 1), AssetFieldStepDelta(.01f)]
    public float ColorCorrection_SoftEdges
    {
        get => light.GetParam_ColorCorrection_SoftEdges();
        set => light.SetParam_ColorCorrection_SoftEdges(value);
    }

    /// <summary>
    /// Ends in the field RampMultiply, under a name that neither the label nor the controller's
    /// method uses.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Water_GradientPush, "Water Gradient Push"), AssetFieldRange(-1, 1), AssetFieldStepDelta(.01f)]
    public float Water_Gradient_Push
    {
        get => light.GetParam_Water_Gradient_Push();
        set => light.SetParam_Water_Gradient_Push(value);
    }

    [AssetFieldExposedToEditor(Id.Water_BorderPush, "Water Border Push"), AssetFieldRange(-2, 2), AssetFieldStepDelta(.01f)]
    public float Water_Border_Push
    {
        get => light.GetParam_Water_Border_Push();
        set => light.SetParam_Water_Border_Push(value);
    }

    /// <summary>
    /// The widest of the three water ranges, from -10 to 10, against -1 to 1 and -2 to 2 for the
    /// others.
    /// </summary>
    [AssetFieldExposedToEditor(Id.WaterGround_Push, "Water Ground Push"), AssetFieldRange(-10, 10), AssetFieldStepDelta(.01f)]
    public float Water_Ground_Push
    {
        get => light.GetParam_Water_Ground_Push();
        set => light.SetParam_Water_Ground_Push(value);
    }

    /// <summary>
    /// The wind values from here on lie in one block, so setting any of them refreshes the whole
    /// wind.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_Direction, "Wind Direction"), AssetFieldRange(0, 360), AssetFieldStepDelta(.1f)]
    public float Wind_Direction
    {
        get => light.GetParam_Wind_Direction();
        set => light.SetParam_Wind_Direction(value);
    }

    [AssetFieldExposedToEditor(Id.Wind_Direction_Power, "Wind Power"), AssetFieldRange(0, 2), AssetFieldStepDelta(.01f)]
    public float Wind_Direction_Power
    {
        get => light.GetParam_Wind_DirectionPower();
        set => light.SetParam_Wind_DirectionPower(value);
    }

    [AssetFieldExposedToEditor(Id.Wind_Influence, "Wind Influence"), AssetFieldRange(0, 2), AssetFieldStepDelta(.01f)]
    public float Wind_Influence
    {
        get => light.GetParam_Wind_Influence();
        set => light.SetParam_Wind_Influence(value);
    }

    [AssetFieldExposedToEditor(Id.Wind_TimeScale, "Wind T Scale"), AssetFieldRange(0, 7), AssetFieldStepDelta(.01f)]
    public float Wind_TimeScale
    {
        get => light.GetParam_Wind_TimeScale();
        set => light.SetParam_Wind_TimeScale(value);
    }

    /// <summary>
    /// Separate from Wind_TimeScale: setting one leaves the stored value of the other unchanged.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_Leaf_TimeScale, "Wind T Scale Leaf"), AssetFieldRange(0, 7), AssetFieldStepDelta(.01f)]
    public float Wind_Leaf_TimeScale
    {
        get => light.GetParam_Wind_TimeScale_Leafs();
        set => light.SetParam_Wind_TimeScale_Leafs(value);
    }

    /// <summary>
    /// X is for the root, Y for the branch and Z for the leaf, as RBL stands in the label.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_RBL_Offset, "Wind Time RBL"), AssetFieldRange(0, 10), AssetFieldStepDelta(.01f)]
    public Vector3 Wind_RBL_Offset
    {
        get => light.GetParam_Wind_RBL_TimeOffset();
        // The controller splits the vector into three fields and refreshes the wind after each, so
        // this setter does three times the work of the others here.
        set => light.SetParam_Wind_RBL_TimeOffset(value);
    }

    /// <summary>
    /// Goes by three names: the Id and the label say wave, the property says bend, and the value
    /// ends in RootBendRadius. Search for all of them before changing one.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_Roots_Wave, "Wind Root Wave"), AssetFieldRange(-3, 3), AssetFieldStepDelta(.01f)]
    public Vector3 Wind_Roots_Bend
    {
        get => light.GetParam_Wind_RootBendRadius();
        set => light.SetParam_Wind_RootBendRadius(value);
    }

    /// <summary>
    /// A single number, whereas roots and leaves take a vector.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_Branches_Wave, "Wind Branch Wave"), AssetFieldRange(-2, 2), AssetFieldStepDelta(.01f)]
    public float Wind_Branches_Wave
    {
        get => light.GetParam_Wind_BranchWaveScale();
        set => light.SetParam_Wind_BranchWaveScale(value);
    }

    /// <summary>
    /// Called Bend here, but stored as LeafWaveScale; it is not a counterpart of RootBendRadius.
    /// </summary>
    [AssetFieldExposedToEditor(Id.Wind_Leafs_Wave, "Wind Leaf Wave"), AssetFieldRange(-1, 1), AssetFieldStepDelta(.01f)]
    public Vector3 Wind_Leafs_Bend
    {
        get => light.GetParam_Wind_LeafsWaveScale();
        set => light.SetParam_Wind_LeafsWaveScale(value);
    }

    // ---- what the gradients may be

    [AssetFieldValidValuesGetter(Id.HeightFog_GradientPreset)]
    public IReadOnlyList<(int Id, string Name)> HeightFog_GradientPreset_GetValidValues =>
        Names("Default Height Fog", light.UnlitPresetManager.HeightFog_List);

    /// <summary>
    /// Made anew at each reading, so it follows changes of the preset list. It works without a
    /// light system too, since UnlitPresetManager then gives the manager of the default one.
    /// </summary>
    [AssetFieldValidValuesGetter(Id.DistanceFog_GradientPreset)]
    public IReadOnlyList<(int Id, string Name)> DistanceFog_GradientPreset_GetValidValues =>
        Names("Default Distance Fog", light.UnlitPresetManager.DistanceFog_List);

    /// <summary>
    /// The Id must stay the same as on FXAmbientBackground_GradientPreset, as it is the link
    /// between the property and its choices.
    /// </summary>
    [AssetFieldValidValuesGetter(Id.FXAmbientBackground_GradientPreset)]
    public IReadOnlyList<(int Id, string Name)> FXAmbientBackground_GradientPreset_GetValidValues =>
        Names("Default Background", light.UnlitPresetManager.AmbientBackground_List);

    /// <summary>
    /// The default gets -1, so that the other numbers equal the places in the list. With presets A
    /// and B the result is (-1, first), (0, A), (1, B); an empty list leaves only the default.
    /// Since the number is a place, moving a preset within the list changes what a stored number
    /// means.
    /// </summary>
    private static List<(int, string)> Names(string first, IReadOnlyList<Blocks.GradientPreset> list) =>
        [(-1, first), .. list.Select(static (g, i) => (i, g.Name))];

    /// <summary>Each value holds as soon as it is set.</summary>
    [AssetUpdateParams(AssetTypeEnum.UnlitPerLevel)]
    public void UpdateParams() { }
}
