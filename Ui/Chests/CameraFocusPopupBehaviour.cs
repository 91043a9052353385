/*
 * Moves the camera of a location towards the thing a popup is about, and back to the player when
 * the popup closes. A subclass calls one of the FocusCamera overloads; two of them look up a
 * position and a payload and end in the third, which picks the side and triggers the focus event.
 * A flag remembers whether the camera was asked to move, so that ResetCamera acts only then.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Rig;
using Quarrymoor.World.Popups;
using static Quarrymoor.Model.Location.Payloads.ActionPayloadCameraFocus;

namespace Quarrymoor.Ui.Chests;

/// <summary>A popup about one thing of a location: the camera comes close to it from the side, and goes back in any case.</summary>
public abstract class CameraFocusPopupBehaviour<TContent> : PopupOf<TContent>
{
    protected const float FOCUS_CAMERA_UP_OFFSET = 1;

    /// <summary>
    /// The sheet lies on the right, in a tall window below: the camera aims so far beside or before the thing that it is seen in the free
    /// part.
    /// </summary>
    private const float BesideIt = 2.2f,
        BeforeIt = 2.8f;

    private bool _isCameraFocusUsed;

    /// <summary>Looks over the thing, for what hovers there.</summary>
    protected void FocusCamera(IReadOnlyLocationModel locationModel, LocationTileDefinition tile) =>
        FocusCamera(
            locationModel.GetPositionWorld(tile.Id) + new Vector3(0, FOCUS_CAMERA_UP_OFFSET, 0),
            tile.GetPayload<LocationTilePayloadBase>()
        );

    /// <summary>
    /// Aims at the position of the tile itself, without the offset upwards that the overload for a
    /// definition adds.
    /// </summary>
    protected void FocusCamera(IReadOnlyLocationModel locationModel, IReadOnlyTileModel tile) =>
        FocusCamera(
            locationModel.GetPositionWorld(tile.LocationTileDefinition.Id),
            tile.LocationTileDefinition.GetPayload<LocationTilePayloadBase>()
        );

    protected void FocusCamera(Vector3 position, LocationTilePayloadBase? payload)
    {
        // Without a payload, or a zoom in it, the thing is seen from the left. None leaves the
        // camera alone, now and on closing.
        var zoom = payload?.CameraInteractionZoomPayload?.CameraInteractionZoom ?? CameraInteractionZoomEnum.LeftZoom;
        _isCameraFocusUsed = zoom != CameraInteractionZoomEnum.None;
        bool isFromRight = zoom == CameraInteractionZoomEnum.RightZoom;
        // The offset turns with the side of the view and stays level: 2.2 beside the thing, turned
        // by 45 degrees, is about 1.56 along x and along z; 2.8 before it is about 1.98 along
        // each.
        position += Vector3.Transform(
            WindowShape.IsTall(Host) ? new(0, 0, -BeforeIt) : new(BesideIt, 0, 0),
            Space.Turn(0, isFromRight ? -45 : 45, 0)
        );
        if (_isCameraFocusUsed)
            Ask(
                new()
                {
                    FocusTargetPosition = position,
                    SpeedType = CameraFocusSpeedTypeEnum.FAST,
                    Time = 1,
                    FocusType = isFromRight ? CameraFocusTypeEnum.INTERACTION_ZOOM_RIGHT : CameraFocusTypeEnum.INTERACTION_ZOOM_LEFT,
                }
            );
    }

    protected void ResetCamera()
    {
        if (!_isCameraFocusUsed)
            return;
        // Cleared first, so that a second call, such as OnClose after an earlier reset, asks for
        // nothing.
        _isCameraFocusUsed = false;
        // The way back leads to the tile the player is on; without a ready location or a player
        // there is no such place, and the tilt is left as it is, too.
        if (
            Context.GameModelContext.GetCurrentLocation() is not { IsInitialized: true } location
            || location.GetPlayerActorModelReadOnly() is not { } player
        )
            return;
        Ask(
            new()
            {
                IsFocusTarget = false,
                FocusTargetPosition = location.GetPositionWorld(player.SessionData.CurrentActiveTileDefinitionId),
                SpeedType = CameraFocusSpeedTypeEnum.FAST,
                FocusType = CameraFocusTypeEnum.RESET,
                Time = 1,
            }
        );
        Context.EventAggregator.Trigger(
            new OnLocationCameraTiltEvent(
                ActionPayloadCameraTilt.CameraTiltTypeEnum.DEFAULT,
                ActionPayloadCameraTilt.CameraTiltSpeedTypeEnum.FAST
            )
        );
    }

    private static void Ask(LocationCameraFocusController.OnLocationCameraFocusEvent wish) => Context.EventAggregator.Trigger(wish);

    /// <summary>
    /// A subclass that overrides this has to call it, or ResetCamera itself, or the camera stays at
    /// the thing.
    /// </summary>
    protected override void OnClose() => ResetCamera();
}
