/*
 * Describes camera work as data: focus, shake, fade, fov, tilt, and the start and end of a
 * cinematic. Each class derives from LocationDecorationActionPayloadBase, whose Read picks the
 * class by the stored ActionType and fills it from the text. Properties without a setter cast a
 * raw number to its enumeration. A number without a member passes that cast without an exception,
 * so code that switches on the result needs a branch for it.
 */
using System.Text.Json.Serialization;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Location.Payloads;

// Decoration states that move the camera. Numbers that end in "Raw" hold the value of the enumeration beside them.

public enum CameraFocusSpeedTypeEnum
{
    /// <summary>
    /// The number is what gets stored, so a member put in the middle would change the meaning of
    /// existing data. Other speed scales count differently: NORMAL is 3 here, 2 for fov and tilt,
    /// and 0 for a shake.
    /// </summary>
    INSTANT,
    VERY_SLOW,
    SLOW,
    NORMAL,
    FAST,
}

public sealed class ActionPayloadCameraFocus : LocationDecorationActionPayloadBase
{
    public enum CameraFocusTypeEnum
    {
        /// <summary>
        /// The explicit -1 keeps NORMAL at 0, the value of a FocusTypeRaw that was never set. A
        /// reset has to be asked for.
        /// </summary>
        RESET = -1,
        NORMAL,
        ORBITAL,
        RAIL,
        INTERACTION_ZOOM_LEFT,
        INTERACTION_ZOOM_RIGHT,
    }

    public enum CameraOrbitalRadiusTypeEnum
    {
        /// <summary>
        /// The first member is also the default: an orbit without OrbitalRadiusRaw is VERY_CLOSE.
        /// </summary>
        VERY_CLOSE,
        CLOSE,
        MEDIUM,
        FAR,
    }

    public enum CameraOrbitalSpeedTypeEnum
    {
        VERY_SLOW,
        SLOW,
        NORMAL,
        FAST,
    }

    public enum CameraOrbitalRotateSideTypeEnum
    {
        CLOCKWISE,
        ANTI_CLOCKWISE,
    }

    public LocationDecorationActionPosition? FocusPosition { get; set; }
    public bool IsFocusFollow { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }
    public int FocusSpeedRaw { get; set; }
    public int FocusTypeRaw { get; set; }
    public int OrbitalRadiusRaw { get; set; }
    public bool OrbitalIsSpeed { get; set; }
    public float OrbitalTime { get; set; }
    public int OrbitalSpeedRaw { get; set; }
    public int OrbitalRotateSideRaw { get; set; }
    public LocationDecorationActionPosition? RailPosition { get; set; }

    /// <summary>
    /// One record holds two speeds on two scales: a raw 1 is VERY_SLOW here but SLOW in
    /// OrbitalSpeedType.
    /// </summary>
    public CameraFocusSpeedTypeEnum FocusSpeedType => (CameraFocusSpeedTypeEnum)FocusSpeedRaw;
    public CameraFocusTypeEnum FocusType => (CameraFocusTypeEnum)FocusTypeRaw;
    public CameraOrbitalRadiusTypeEnum OrbitalRadiusType => (CameraOrbitalRadiusTypeEnum)OrbitalRadiusRaw;
    public CameraOrbitalSpeedTypeEnum OrbitalSpeedType => (CameraOrbitalSpeedTypeEnum)OrbitalSpeedRaw;
    public CameraOrbitalRotateSideTypeEnum OrbitalRotateSideType => (CameraOrbitalRotateSideTypeEnum)OrbitalRotateSideRaw;
}

public sealed class ActionPayloadCameraShake : LocationDecorationActionPayloadBase
{
    public enum CameraShakeStrengthTypeEnum
    {
        LIGHT,
        MEDIUM,
        HEAVY,
    }

    public enum CameraShakeSpeedTypeEnum
    {
        /// <summary>
        /// Standing first makes 0 the usual speed. Clone relies on that by leaving SpeedTypeRaw
        /// unset: a shake stored with 2, FAST, is copied as NORMAL.
        /// </summary>
        NORMAL,
        SLOW,
        FAST,
    }

    public int StrengthTypeRaw { get; set; }
    public int SpeedTypeRaw { get; set; }
    public float Time { get; set; }
    public bool IsSpeed { get; set; }

    public CameraShakeStrengthTypeEnum StrengthTypeTypeEnum => (CameraShakeStrengthTypeEnum)StrengthTypeRaw;
    public CameraShakeSpeedTypeEnum SpeedTypeEnum => (CameraShakeSpeedTypeEnum)SpeedTypeRaw;

    /// <summary>Another shake as strong and as long; its speed is the usual one.</summary>
    public ActionPayloadCameraShake Clone() => new() { StrengthTypeRaw = StrengthTypeRaw, Time = Time };
}

public sealed class ActionPayloadCameraFade : LocationDecorationActionPayloadBase
{
    public enum CameraFadeTypeEnum
    {
        FADE_IN,
        FADE_OUT,
    }

    public enum CameraFadeSpeedTypeEnum
    {
        INSTANT,
        VERY_SLOW,
        SLOW,
        NORMAL,
        FAST,
        /// <summary>
        /// The first five members share their numbers with CameraFocusSpeedTypeEnum; 5 has no
        /// member there.
        /// </summary>
        VERY_FAST,
    }

    public enum CameraFadeColorTypeEnum
    {
        BLACK,
        WHITE,
        SWAMPY_GREEN,
        PALE_BLUE,
        DARK_BLUE,
        PURPLE,
        RED,
    }

    public int FadeTypeRaw { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }
    public int SpeedTypeRaw { get; set; }
    public int ColorTypeRaw { get; set; }
    public int FadeEaseRaw { get; set; }

    public CameraFadeTypeEnum FadeTypeEnum => (CameraFadeTypeEnum)FadeTypeRaw;
    public CameraFadeSpeedTypeEnum SpeedTypeTypeEnum => (CameraFadeSpeedTypeEnum)SpeedTypeRaw;
    public CameraFadeColorTypeEnum ColorTypeTypeEnum => (CameraFadeColorTypeEnum)ColorTypeRaw;
    public EaseTypeEnum FadeEase => (EaseTypeEnum)FadeEaseRaw;
}

public sealed class ActionPayloadCameraFov : LocationDecorationActionPayloadBase
{
    public enum CameraFovTypeEnum
    {
        DEFAULT,
        VERY_CLOSE,
        CLOSE,
        FAR,
        MAX,
    }

    public enum CameraFovSpeedTypeEnum
    {
        /// <summary>
        /// Without a VERY_SLOW, SLOW is 1 and not 2 as in the focus scale, so raw speeds cannot be
        /// carried over from one kind of record to another.
        /// </summary>
        INSTANT,
        SLOW,
        NORMAL,
        FAST,
    }

    public int FovTypeRaw { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }
    public int FovSpeedRaw { get; set; }

    public CameraFovTypeEnum FovType => (CameraFovTypeEnum)FovTypeRaw;
    public CameraFovSpeedTypeEnum FovSpeedType => (CameraFovSpeedTypeEnum)FovSpeedRaw;
}

public sealed class ActionPayloadCameraTilt : LocationDecorationActionPayloadBase
{
    public enum CameraTiltTypeEnum
    {
        DEFAULT,
        VERY_LOW,
        LOW,
        HIGH,
        TOP_DOWN,
    }

    public enum CameraTiltSpeedTypeEnum
    {
        /// <summary>
        /// Same numbers as the fov speeds, but a type of its own.
        /// </summary>
        INSTANT,
        SLOW,
        NORMAL,
        FAST,
    }

    public int TiltTypeRaw { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }
    public int SpeedTypeRaw { get; set; }

    public CameraTiltTypeEnum TiltTypeEnum => (CameraTiltTypeEnum)TiltTypeRaw;
    public CameraTiltSpeedTypeEnum SpeedTypeTypeEnum => (CameraTiltSpeedTypeEnum)SpeedTypeRaw;
}

public sealed class ActionPayloadCinematicStart : LocationDecorationActionPayloadBase
{
    public bool HideUI { get; set; }
    public bool CinematicStrips { get; set; }
    public bool ControlsLocked { get; set; }
    /// <summary>
    /// Starts as true, so the pet is hidden unless the record says false; the other three flags
    /// start as false.
    /// </summary>
    public bool HidePet { get; set; } = true;
}

public sealed class ActionPayloadCinematicEnd : LocationDecorationActionPayloadBase
{
    public bool FocusBackToPlayer { get; set; }
    public bool IsFocusSpeed { get; set; } = true;
    public float FocusTime { get; set; }
    /// <summary>
    /// Left alone, the speed is 3, NORMAL, and IsFocusSpeed is true.
    /// </summary>
    public int FocusSpeedRaw { get; set; } = (int)CameraFocusSpeedTypeEnum.NORMAL;
    public CameraFocusSpeedTypeEnum FocusSpeed => (CameraFocusSpeedTypeEnum)FocusSpeedRaw;
}

public sealed class ActionPayloadCameraFocusReturnToNormal : LocationDecorationActionPayloadBase
{
    public bool FocusBackToPlayer { get; set; }
    public bool IsSpeed { get; set; }
    public float Time { get; set; }
    /// <summary>
    /// Starts at 0, so an unset speed is INSTANT here, unlike at the end of a cinematic, and
    /// IsSpeed starts as false.
    /// </summary>
    public int FocusSpeedRaw { get; set; }
    public CameraFocusSpeedTypeEnum FocusSpeedType => (CameraFocusSpeedTypeEnum)FocusSpeedRaw;
}
