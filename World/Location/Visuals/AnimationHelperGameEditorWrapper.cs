/*
 * Passes the settings of a movement helper on to content, each property reading and writing the
 * helper directly. The setters only store, apart from translating the wrap mode; Update then
 * restarts the movement so that they take effect. The two lists of valid values offer the same
 * numbers that the setters take.
 */
using System.Numerics;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model.Location.DynamicParameters;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>What a row may say about the ready movement of its thing, under the names that content uses.</summary>
public sealed class AnimationHelperGameEditorWrapper(AnimationHelperHandler helper)
{
    public AnimationHelperHandler AnimationHelperHandler { get; } = helper;

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_AnimationId, "Preset")]
    public int AnimationHelperHandler_AnimationId
    {
        get => AnimationHelperHandler.AnimationID;
        set => AnimationHelperHandler.AnimationID = value;
    }

    /// <summary>0 is as the movement itself wants it, then the modes in their order.</summary>
    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_WrapMode, "Wrap")]
    public int AnimationHelperHandler_WrapMode
    {
        // Shifted by one to make room for "none" at 0: the mode with value 1 reads as 2, and
        // writing 2 gives it back. Zero and below clear the choice.
        get => AnimationHelperHandler.AnimationWrapMode is { } mode ? (int)mode + 1 : 0;
        set => AnimationHelperHandler.AnimationWrapMode = value <= 0 ? null : (Wrap)(value - 1);
    }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_AnimationSpeed, "Speed"), AssetFieldStepDelta(.1f)]
    public float AnimationHelperHandler_AnimationSpeed
    {
        get => AnimationHelperHandler.AnimationSpeed;
        set => AnimationHelperHandler.AnimationSpeed = value;
    }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_UseLocalOffset, "Use Offset")]
    public bool AnimationHelperHandler_UseLocalOffset
    {
        get => AnimationHelperHandler.UseLocalOffset;
        set => AnimationHelperHandler.UseLocalOffset = value;
    }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_LocalPosition, "Offset Pos")]
    public Vector3 AnimationHelperHandler_LocalPosition
    {
        get => AnimationHelperHandler.LocalPosition;
        set => AnimationHelperHandler.LocalPosition = value;
    }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_LocalEulerAngles, "Offset Rot")]
    public Vector3 AnimationHelperHandler_LocalEulerAngles
    {
        get => AnimationHelperHandler.LocalEulerangles;
        set => AnimationHelperHandler.LocalEulerangles = value;
    }

    [AssetFieldExposedToEditor(AssetParameterNameEnum.AnimationHelperHandler_UseSmoothPlay, "Smooth")]
    public bool AnimationHelperHandler_UseSmoothPlay
    {
        get => AnimationHelperHandler.UseSmoothPlay;
        set => AnimationHelperHandler.UseSmoothPlay = value;
    }

    [AssetFieldValidValuesGetter(AssetParameterNameEnum.AnimationHelperHandler_AnimationId)]
    public IReadOnlyList<(int Id, string Name)> AnimationHelperHandler_AnimationId_GetValues =>
        [.. AnimationHelperHandler.AnimationDefList.Select(static (d, i) => (i, $"{i + 1} - {d.Clip.Name} - {d.WrapMode}"))];

    [AssetFieldValidValuesGetter(AssetParameterNameEnum.AnimationHelperHandler_WrapMode)]
    public IReadOnlyList<(int Id, string Name)> AnimationHelperHandler_WrapMode_GetValues =>
        [(0, "Default"), .. Enum.GetValues<Wrap>().Select(static w => ((int)w + 1, $"{w}"))];

    [AssetUpdateParams(AssetTypeEnum.AnimatorHelper)]
    public void Update()
    {
        // Stopping has to come first. While the thing is hidden the helper remembers only the last
        // wish, so the other way round it would stay still when seen again. A smooth stop begun
        // here is cut off by the play that follows.
        AnimationHelperHandler.StopAnimation();
        // An id outside the list leaves the helper's movement as it was, and that one plays again
        // if there is one.
        AnimationHelperHandler.PlayAnimationByID(AnimationHelperHandler.AnimationID);
    }
}
