using System.Numerics;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Actions;

/// <summary>
/// The presentation as actions see it: whose game it is, and what can be shown around the things of a location. The things themselves
/// are found through the location. Every part answers at once where nothing is shown, so a view implements only what it has.
/// </summary>
public interface ILocationStage
{
    IGameModelContext GameModelContext { get; }

    /// <summary>The one of the location that is being played.</summary>
    QueueManager QueueManager { get; }

    /// <summary>Things are on the screen; else each has only a place.</summary>
    bool IsSeen => true;

    ILocationPopups Popups => NullStage.Nothing;
    ILocationMarkers Markers => NullStage.Nothing;
    ILocationControls Controls => NullStage.Nothing;
    ILocationCamera Camera => NullStage.Nothing;
    ILocationVision Vision => NullStage.Nothing;

    void PlayOneShot(string sound, ISceneTransform at) { }

    /// <summary>
    /// The script wants sounds of the place, or its tune, to begin, end or change. What lasts of it stands in <see
    /// cref="IReadOnlyLocationModel.GetSound"/> and <see cref="IReadOnlyLocationModel.GetMusic"/> already.
    /// </summary>
    void ChangeSound(ActionSoundPayload change) { }

    /// <summary>The player has come to a step that is counted.</summary>
    void CountStep(int order, string name) { }
    void CountLesson(bool isComplete) { }

    /// <summary>None for ordinary players.</summary>
    IActionLog? ActionLog => null;

    /// <summary>How many times faster than usual everybody walks; testers are in a hurry.</summary>
    float SpeedUp => 1;
}

/// <summary>What stops the player until it is closed.</summary>
public interface ILocationPopups
{
    /// <summary>Somebody is speaking: whoever comes next waits.</summary>
    bool IsSpeechOpen => false;

    /// <param name="talkTo">whose state says what is said</param>
    /// <param name="executedByPlayer">the player asked for the talk, no script</param>
    /// <param name="isResumed">it was cut off, and goes on at its page</param>
    void OpenSpeech(IReadOnlyLocationModel location, IReadOnlyActorModel talkTo, bool executedByPlayer, bool isResumed, Action onClosed) =>
        onClosed();

    /// <summary>
    /// Shows the sign's <see cref="LocationTileDefinition.LocaKey"/>, else its <see cref="LocationTileDefinition.ManualInput"/>.
    /// </summary>
    void OpenSign(LocationTileDefinition sign, Action onClosed) => onClosed();

    /// <summary>Unlocks by itself, and raises its own triggers.</summary>
    void OpenCombinationLock(TileId tileId) { }

    /// <summary>Shows what is in a heavy chest, for the player to take.</summary>
    void OpenPremiumChest(IReadOnlyPremiumChestTileModel chest) { }

    /// <summary>Also counts that it came to this.</summary>
    void OpenOutOfEnergy(LocationId locationId) { }

    /// <summary>The player takes first what they have won here.</summary>
    void BeforeLeaving(Action go) => go();

    /// <summary>Covers the screen until the next location is there.</summary>
    void ShowLoading() { }
}

/// <summary>A mark on the way that somebody walks, and where it points.</summary>
/// <param name="Yaw">degrees</param>
public readonly record struct PathMark(Vector3 Position, float Yaw);

/// <summary>What floats over the ground for a moment. Nothing waits for it.</summary>
public interface ILocationMarkers
{
    void ShowSpeechBubble(IReadOnlyActorModel actor, bool executedByPlayer) { }

    /// <summary>Footsteps, and the goal as the last mark, until they are hidden.</summary>
    void ShowPath(IReadOnlyList<PathMark> path) { }
    void HidePath() { }

    /// <summary>Nobody gets there.</summary>
    void ShowNoWay(Vector3 at) { }

    /// <summary>It stays locked until somebody has done something else.</summary>
    void ShowLocked(ILocationTileBase thing) { }

    /// <summary>Nobody goes where nothing is seen.</summary>
    void ShowTooDark() { }

    /// <summary>The player does something else.</summary>
    void ForgetRefusal() { }

    /// <summary>The way would be free without it.</summary>
    void ShowInTheWay(ILocationTileBase thing) { }

    /// <summary>What is missing to use something.</summary>
    void ShowRequirement(ISceneTransform over, RewardVO price) { }
    void ShowLoot(Vector3 at, ItemVO item) { }
}

/// <summary>What the player may do.</summary>
public interface ILocationControls
{
    /// <summary>The player is on the way to another screen already: no way out is taken any more.</summary>
    bool IsLeaving => false;

    /// <summary>Counted: each lock ends with one unlock.</summary>
    void LockUI() { }
    void UnlockUI() { }

    /// <summary>Not counted; for the way out.</summary>
    void ChangeTechnicalLockUI(bool locked) { }

    /// <summary>Somebody holds a block and looks where it can go: the interface makes room.</summary>
    void HideUIForDrag() { }

    /// <summary>Nobody drags anything any more: the interface comes back.</summary>
    void ShowUIAfterDrag() { }
}

/// <summary>What lies in the mist until it is found, and the light of the place.</summary>
public interface ILocationVision
{
    /// <param name="vision">the tile that says what it covers</param>
    void SetVision(TileId vision, bool isEnabled) { }

    /// <param name="light">what it leaves out is as the place began</param>
    void SetLight(ActionPayloadUnlit light) { }
}

public interface ILocationCamera
{
    /// <summary>The player wants to see from above what they drag.</summary>
    bool IsTiltedOnDrag => false;

    /// <param name="delay">seconds until it begins</param>
    void Tilt(ActionPayloadCameraTilt.CameraTiltTypeEnum type, ActionPayloadCameraTilt.CameraTiltSpeedTypeEnum speed, float delay = 0) { }

    /// <summary>What a script wants to be seen: another place, another view, a fade, strips.</summary>
    void Show(IReadOnlyLocationModel location, LocationDecorationActionPayloadBase state, Action onDone) => onDone();
}
