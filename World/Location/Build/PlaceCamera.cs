/*
 * Translates the camera payloads of scripts into events for the rig and the fade, and into direct
 * calls for the interface, the controls and the pet. Show chooses by the type of the payload, with
 * FocusOf and OnPlayer building the focus events. Its caller learns of the end through onDone,
 * which either travels with the event or is called on the spot. Two flags remember a covered
 * screen and a hidden pet, so that End can undo them when a script was cut off.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Location.Rig;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFocus;
using Focus = Quarrymoor.World.Location.Rig.LocationCameraFocusController.OnLocationCameraFocusEvent;

namespace Quarrymoor.World.Location;

/// <summary>What scripts want to be seen, for the camera, the fade and the strips that can do it.</summary>
internal sealed class PlaceCamera(PresentationContext context, PlaceControls controls) : ILocationCamera
{
    /// <summary>
    /// The first is true after FADE_IN, which here means that the colour comes in over the picture;
    /// FADE_OUT takes it away again. Show and End both go by that sense.
    /// </summary>
    private bool _isFadedOut,
        _isPetHidden;

    public bool IsTiltedOnDrag => context.SettingsManager.IsCameraTiltOnDragEnabled;

    /// <summary>
    /// Carries no callback, so nobody is told when this tilt is over.
    /// </summary>
    public void Tilt(ActionPayloadCameraTilt.CameraTiltTypeEnum type, ActionPayloadCameraTilt.CameraTiltSpeedTypeEnum speed, float delay) =>
        context.EventAggregator.Trigger(new OnLocationCameraTiltEvent(type, speed, Delay: delay));

    /// <summary>
    /// Each branch has to pass onDone on or call it exactly once: a branch that forgot it would
    /// leave the caller without an answer.
    /// </summary>
    public void Show(IReadOnlyLocationModel location, LocationDecorationActionPayloadBase state, Action onDone)
    {
        var events = context.EventAggregator;
        switch (state)
        {
            case ActionPayloadCameraFocus focus:
                events.Trigger(FocusOf(location, focus) with { OnComplete = onDone });
                break;
            // Must stand before the case of the same type without a condition, which takes the
            // payloads that do not lead back to the player.
            case ActionPayloadCameraFocusReturnToNormal back when back.FocusBackToPlayer:
                events.Trigger(
                    OnPlayer(location) with
                    {
                        IsSpeed = back.IsSpeed,
                        Time = back.Time,
                        SpeedType = back.FocusSpeedType,
                        OnComplete = onDone,
                    }
                );
                break;
            // Lets go of the target without naming a new one. Speed and time of the payload are
            // not read here.
            case ActionPayloadCameraFocusReturnToNormal:
                events.Trigger(
                    new Focus
                    {
                        IsFocusTarget = false,
                        IsSpeed = true,
                        OnComplete = onDone,
                    }
                );
                break;
            case ActionPayloadCameraTilt tilt:
                events.Trigger(
                    new OnLocationCameraTiltEvent(tilt.TiltTypeEnum, tilt.SpeedTypeTypeEnum, tilt.IsSpeed, tilt.Time, OnComplete: onDone)
                );
                break;
            case ActionPayloadCameraFov fov:
                events.Trigger(new OnLocationCameraFOVEvent(fov.FovType, fov.FovSpeedType, fov.IsSpeed, fov.Time, onDone));
                break;
            case ActionPayloadCameraShake shake:
                events.Trigger(
                    new OnLocationCameraShakeEvent(shake.StrengthTypeTypeEnum, shake.SpeedTypeEnum, shake.IsSpeed, shake.Time, onDone)
                );
                break;
            case ActionPayloadCameraFade fade:
                // Set when the fade is asked for and not when it is done, so a place that goes in
                // the middle of it is still uncovered by End.
                _isFadedOut = fade.FadeTypeEnum == ActionPayloadCameraFade.CameraFadeTypeEnum.FADE_IN;
                events.Trigger(
                    new CinematicsFadeBehaviour.OnCinematicsFadeEvent(
                        fade.FadeTypeEnum,
                        fade.IsSpeed,
                        fade.Time,
                        fade.SpeedTypeTypeEnum,
                        fade.ColorTypeTypeEnum,
                        fade.FadeEase,
                        onDone
                    )
                );
                break;
            case ActionPayloadCinematicStart start:
                // The strips travel with the call that hides the interface, so asking for strips
                // alone hides it as well.
                if (start.HideUI || start.CinematicStrips)
                    context.IngameManager.HideUI(HideUISourceType.CINEMATIC_ACTION, start.CinematicStrips);
                // Goes through the shared controls and not straight to the interface, so that the
                // lock is counted and comes off even if the cinematic's end is never reached.
                if (start.ControlsLocked)
                    controls.LockUI();
                // Runs for false too: a cinematic that does not hide the pet shows it.
                HidePet(start.HidePet);
                onDone();
                break;
            case ActionPayloadCinematicEnd end:
                // This focus has no OnComplete. The camera may still be on its way back when
                // onDone is called below.
                if (end.FocusBackToPlayer)
                    events.Trigger(
                        OnPlayer(location) with
                        {
                            IsSpeed = end.IsFocusSpeed,
                            Time = end.FocusTime,
                            SpeedType = end.FocusSpeed,
                        }
                    );
                context.IngameManager.ShowUI(HideUISourceType.CINEMATIC_ACTION);
                // Called whether or not the start locked anything; with no lock counted, the
                // controls ignore it.
                controls.UnlockUI();
                HidePet(false);
                onDone();
                break;
            default:
                // A payload that has no branch here counts as done at once, so that its script can
                // go on.
                onDone();
                break;
        }
    }

    /// <summary>
    /// Keeps the flag in step with what the pet manager was last told, which End relies on.
    /// </summary>
    private void HidePet(bool isHidden)
    {
        _isPetHidden = isHidden;
        if (isHidden)
            context.PetManager.HidePet();
        else
            context.PetManager.ShowPet();
    }

    /// <summary>
    /// Needs a player's actor in the presentation model; without one, reading its Transform throws.
    /// </summary>
    private static Focus OnPlayer(IReadOnlyLocationModel location) =>
        new() { FocusTargetTransform = location.LocationPresentationModel.GetPlayerActor()!.Transform };

    private static Focus FocusOf(IReadOnlyLocationModel location, ActionPayloadCameraFocus focus)
    {
        // Gives the object to aim at, or null for a missing or an absolute position, where there
        // is only a point in the world. The point is filled in either way, from a default position
        // if the payload has none.
        ISceneTransform? ThingAt(LocationDecorationActionPosition? at) =>
            at is null or { DecorationActionPositionType: DecorationActionPositionTypeEnum.Absolute } ? null : location.GetSceneObject(at);
        // Orbit and rail data are set only for their own focus type. An ORBITAL focus gets the
        // first and null for the rail, RAIL the reverse, and other types get null for both.
        return new()
        {
            FocusTargetPosition = location.GetPositionWorld(focus.FocusPosition ?? new()),
            FocusTargetTransform = ThingAt(focus.FocusPosition),
            IsFocusFollow = focus.IsFocusFollow,
            IsSpeed = focus.IsSpeed,
            Time = focus.Time,
            SpeedType = focus.FocusSpeedType,
            FocusType = focus.FocusType,
            OrbitalData =
                focus.FocusType != CameraFocusTypeEnum.ORBITAL
                    ? null
                    : new(focus.OrbitalRadiusType, focus.OrbitalSpeedType, focus.OrbitalRotateSideType, IsSpeed: true, Time: 0),
            RailData =
                focus.FocusType != CameraFocusTypeEnum.RAIL
                    ? null
                    : new(ThingAt(focus.RailPosition), location.GetPositionWorld(focus.RailPosition ?? new())),
        };
    }

    /// <summary>The next place is not seen through the colour and the strips of this one, and the pet is there again.</summary>
    public void End()
    {
        // Asked for without a flag, unlike pet and fade, because nothing here remembers whether a
        // cinematic has hidden the interface.
        context.IngameManager.ShowUI(HideUISourceType.CINEMATIC_ACTION);
        if (_isPetHidden)
            HidePet(false);
        // Only a screen left covered gets the fade out, with time 0 and no callback, since no
        // script is waiting for it.
        if (_isFadedOut)
            context.EventAggregator.Trigger(
                new CinematicsFadeBehaviour.OnCinematicsFadeEvent(
                    ActionPayloadCameraFade.CameraFadeTypeEnum.FADE_OUT,
                    true,
                    0,
                    default,
                    default,
                    default,
                    null
                )
            );
        // A second End then sends no further fade; the flag of the pet was already cleared by
        // HidePet.
        _isFadedOut = false;
    }
}
