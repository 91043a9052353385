/*
 * Names the visual parameters that content can set and supplies the attributes that tie them to
 * members of other classes. A member is marked with the parameter it takes and, if needed, with
 * its step and the kind of part it serves; a method can be marked to be called for such a kind.
 * The attributes merely carry these values, so whatever applies them has to find them by
 * reflection. The enums are the common keys: parameter numbers join fields to their lists of valid
 * values, and asset types join members to update methods.
 */
using System.Numerics;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.DynamicParameters;

/// <summary>Which part of a thing receives its parameters.</summary>
public enum AssetTypeEnum
{
    Default,
    DynamicDecals,
    LoopParticle,
    OneShotParticle,
    Pathway,
    UnlitPerLevel,
    AnimatorHelper,
}

/// <summary>The parameters that content can set, by their numbers.</summary>
public enum AssetParameterNameEnum
{
    /// <summary>
    /// Numbers run on from 0 without being written out, so inserting or removing a member shifts
    /// those behind it up to the next explicit number. Content refers to these numbers; keep them
    /// stable.
    /// </summary>
    Multiply,
    Power,
    Glow,
    Scale,
    ScaleDimension,
    ScaleOffsetEnd,
    PositionOffsetStart,
    PositionOffsetEnd,
    Tint,
    StartColor,
    EndColor,
    GlowColor,
    UVTiling,
    UVRotation,
    ShiftSpeed,
    Pathway_Tint,
    FOW_IgnoreFow,
    FOW_TintBlur,
    MainLight_Direction,
    MainLight_Angle,
    SkyBox_Direction,
    MainLight_LightColor,
    MainLight_AmbientColor,
    MainLight_ShadowSunColor,
    MainLight_ShadowColor,
    MainLight_ShadowNPCColor,
    StaticLights_Intensity,
    HeightFog_Min,
    HeightFog_Max,
    HeightFog_Additive,
    HeightFog_Multiply,
    FXAmbientBackground_GradientPreset,
    FOW_FadeBlur,
    FOW_DepthRange,
    /// <summary>
    /// FOW_DepthRange above is 33, so 34 has no member. Dropping the explicit number would move
    /// this and the following ones down by one.
    /// </summary>
    DistanceFog_Min = 35,
    DistanceFog_Max,
    DistanceFog_Additive,
    DistanceFog_Multiply,
    HeightFog_GradientPreset,
    DistanceFog_GradientPreset,
    FadeFogRange,
    FadeFogAddMul,
    FXAmbientBackground_Gradient_StartColor,
    FXAmbientBackground_Gradient_EndColor,
    HeightFog_Gradient_StartColor,
    HeightFog_Gradient_EndColor,
    DistanceFog_Gradient_StartColor,
    DistanceFog_Gradient_EndColor,
    FXAmbientBackground_Gradient_MaskPush,
    ColorCorrection_Saturation,
    ColorCorrection_Brightness,
    ColorCorrection_HardEdges,
    ColorCorrection_Softedges,
    Water_GradientPush,
    Water_BorderPush,
    Wind_Direction,
    Wind_Direction_Power,
    Wind_Influence,
    Wind_TimeScale,
    Wind_Leaf_TimeScale,
    Wind_RBL_Offset,
    Wind_Roots_Wave,
    Wind_Branches_Wave,
    Wind_Leafs_Wave,
    StaticLights_Spread,
    WaterGround_Push,
    AnimationHelperHandler_AnimationSpeed,
    /// <summary>
    /// The member above is 67, so 68 is unused as well.
    /// </summary>
    AnimationHelperHandler_UseLocalOffset = 69,
    AnimationHelperHandler_LocalPosition,
    AnimationHelperHandler_LocalEulerAngles,
    AnimationHelperHandler_UseSmoothPlay,
    AnimationHelperHandler_AnimationId,
    AnimationHelperHandler_WrapMode,
    /// <summary>
    /// An alias for the highest number, 74. Move it when a member is added at the end. Code that
    /// counts up to it also meets 34 and 68, which have no name.
    /// </summary>
    LAST_ID = AnimationHelperHandler_WrapMode,
}

/// <summary>The member is a parameter that content can set.</summary>
/// <param name="editorName">as people read it; null: the name of the member</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetFieldExposedToEditorAttribute(AssetParameterNameEnum assetParameterName, string editorName = "") : Attribute
{
    public AssetParameterNameEnum AssetParameterName { get; } = assetParameterName;
    public string EditorName { get; } = editorName;

    /// <summary>
    /// Compares exact types, without regard to inheritance or nullability. A Vector4 is taken for a
    /// colour, and whatever is not listed counts as String: an enum, a double or an int? all end
    /// there.
    /// </summary>
    public static AssetParameterTypeEnum GetValueType(Type fieldType) =>
        fieldType == typeof(bool) ? AssetParameterTypeEnum.Bool
        : fieldType == typeof(int) ? AssetParameterTypeEnum.Int
        : fieldType == typeof(float) ? AssetParameterTypeEnum.Float
        : fieldType == typeof(Vector4) ? AssetParameterTypeEnum.Color
        : fieldType == typeof(Vector2) ? AssetParameterTypeEnum.Vector2
        : fieldType == typeof(Vector3) ? AssetParameterTypeEnum.Vector3
        : AssetParameterTypeEnum.String;
}

/// <summary>The smallest change that makes sense.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetFieldStepDeltaAttribute(float stepDelta) : Attribute
{
    /// <summary>
    /// Has no parameter name of its own, so it makes sense on a member that is also marked as
    /// exposed.
    /// </summary>
    public float StepDelta { get; } = stepDelta;
}

/// <summary>The member lists what a parameter may be.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AssetFieldValidValuesGetterAttribute(AssetParameterNameEnum assetParameterName) : Attribute
{
    /// <summary>
    /// Has to equal the AssetParameterName of the exposed member whose choices are listed; nothing
    /// checks here that such a member exists.
    /// </summary>
    public AssetParameterNameEnum AssetParameterName { get; } = assetParameterName;
}

/// <summary>Called when the parameters of that kind have been set.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AssetUpdateParamsAttribute(AssetTypeEnum assetType) : Attribute
{
    /// <summary>
    /// Matches the kind given by AssetTypeAttribute on the receiving members. An attribute of this
    /// sort may stand once on a method, so one method cannot be marked for two kinds.
    /// </summary>
    public AssetTypeEnum AssetType { get; } = assetType;
}

/// <summary>The member receives the parameters of that kind.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetTypeAttribute(AssetTypeEnum assetType) : Attribute
{
    public AssetTypeEnum AssetType { get; } = assetType;
}
