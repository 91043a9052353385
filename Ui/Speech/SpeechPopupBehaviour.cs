/*
 * Leads a talk from its first page to its last. Init takes over the Talk, hides the rest of the
 * interface and picks a page; the buttons go through NextText to ShowPage, which stores the page,
 * fills the SpeechBubbleLayout and moves camera and speaker. The page number lives in the actor's
 * session data alone and is read back from there at each step. OnClose brings the interface back
 * and tells whoever opened the talk.
 */
using System.Numerics;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location.Actors;
using Quarrymoor.World.Popups;
using static Quarrymoor.World.Location.Rig.LocationCameraFocusController;

namespace Quarrymoor.Ui.Speech;

/// <param name="Closed">called once, however the talk ends</param>
/// <param name="ExecutedByPlayer">who speaks was asked to</param>
/// <param name="IsResumed">it was cut off at the page that is stored</param>
public sealed record Talk(
    IReadOnlyLocationModel Location,
    IReadOnlyActorModel Actor,
    Action? Closed,
    bool ExecutedByPlayer,
    bool IsResumed = false
) : IShownBy<SpeechPopupBehaviour>;

/// <summary>
/// Somebody in a location speaks, a line a page. Which one is kept in the location, so a talk that was cut off goes on where it was;
/// each page may also move the camera and turn who speaks. Whoever opened it hears once that it has closed, in whatever way.
/// </summary>
public sealed class SpeechPopupBehaviour : PopupOf<Talk>
{
    private SpeechBubbleLayout _look = null!;
    private IReadOnlyLocationModel _locationModel = null!;
    private IReadOnlyActorModel _actorModel = null!;
    private LocationActorStateDefinition? _actorState;
    private Action? _onCloseAction;
    private bool _executedByPlayer;
    private SpeechReadingTimeTrackingData? _readingTimeTracking;

    protected override Vector4 Veil => Inks.DimSpeech;
    protected override IReadOnlyList<State> Movement => SpeechBubbleLayout.Movement;

    /// <summary>
    /// Can be read only between Init and OnClose, which sets the state back to null.
    /// </summary>
    private List<ActorStateSpeech> Lines => _actorState!.Payload.ActorStateSpeeches;
    private ActorId ActorId => _actorModel.SessionData.LocationActorDefinitionId;
    private int Page => _actorModel.SessionData.SpeechTextIndex;

    protected override void Build(UiBuilder ui) => _look = ui.Part<SpeechBubbleLayout>("Page", Place.Fill());

    /// <summary>
    /// With four lines and a stored page of 3, a new talk begins at 0 while a resumed one shows 3
    /// again. A stored 1 is shown in both cases, and a negative page always leads to 0.
    /// </summary>
    protected override void Init(Talk talk)
    {
        (_locationModel, _actorModel) = (talk.Location, talk.Actor);
        (_onCloseAction, _executedByPlayer) = (talk.Closed, talk.ExecutedByPlayer);
        // Otherwise the StopReading in ShowPage would send a reading left over from an earlier
        // talk, with all the time since then counted in.
        _readingTimeTracking = null;
        _actorState = _locationModel.LocationDefinitions!.GetLocationActorStateDefinition(_actorModel.SessionData.State!)!;
        Context.IngameManager.HideUI(HideUISourceType.SPEECH_POPUP, _actorState.Payload.CinematicStrips);
        // a talk that had come to its last line was over: asked again, people begin again
        if (Page < 0 || !talk.IsResumed && Page >= Lines.Count - 1)
            ShowPage(0);
        else
            NextText(0);
    }

    public void OnPreviousButtonClicked() => NextText(-1);

    public void OnNextButtonClicked() => NextText(1);

    public void OnOkButtonClicked()
    {
        // OnClose sends no reading, so the last page is counted here, before the popup goes.
        StopReading();
        OnClosePopup();
    }

    /// <summary>
    /// An increment of 0 shows the stored page again, brought into range if the speech has fewer
    /// lines now. There must be at least one line, since Math.Clamp throws when the upper bound is
    /// below the lower.
    /// </summary>
    private void NextText(int increment) => ShowPage(Math.Clamp(Page + increment, 0, Lines.Count - 1));

    private void ShowPage(int page)
    {
        StopReading();
        // Stored before anything is shown: Page has to give the new number by the next tap, and a
        // talk cut off here goes on from this page.
        _locationModel.ProcessChangeSpeechTextIndexCommand(GameModelContext.CommandProcessorType.Server, ActorId, page);
        _readingTimeTracking = new(Context, ActorId, _locationModel.LocationDefinitionId, _actorState!, page);
        var line = Lines[page];
        // Of three lines the first reads 1/3 and has no way back; the last reads 3/3, and its next
        // button closes the talk.
        _look.Dialog.Init(
            line.LocaId,
            line.ManualInput,
            line.TextAlignment,
            $"{page + 1}/{Lines.Count}",
            page > 0 ? OnPreviousButtonClicked : null,
            page < Lines.Count - 1 ? OnNextButtonClicked : OnOkButtonClicked
        );
        ShowPortrait(line);
        // A line without a position leaves the camera where the line before had put it.
        if (line.Focus is { DecorationActionPositionType: not DecorationActionPositionTypeEnum.None } focus)
            Look(_locationModel.GetPositionWorld(focus), line.FocusSpeed, line.IsFocusTime ? line.FocusTime : null);
        (_actorModel.GetReferenceToActor() as LocationActorBehaviour)?.LookAt(line, _executedByPlayer);
    }

    private void ShowPortrait(ActorStateSpeech line)
    {
        // An NpcId of 0 means that nobody is seen. Name and picture keep their old content then,
        // which does no harm as Show hides both.
        _look.Show(line.NpcId == 0 ? null : line.PortraitAlignment);
        if (line.NpcId == 0)
            return;
        var npc = Context.GameModelContext.Definitions.GetNpcEmotionDefinition(line.NpcId);
        LocalizationBehaviour.Handle(
            _look.NpcName,
            string.IsNullOrEmpty(line.CustomEmotionLocaId) ? npc.NameLoca : line.CustomEmotionLocaId
        );
        Context.AssetManager.SetCatalogSpriteAsync(_look.NpcImage, Context.AssetManager.GetActorSpritePath(npc.Graphics));
    }

    /// <param name="seconds">null goes by speed</param>
    private static void Look(Vector3 at, CameraFocusSpeedTypeEnum speed, float? seconds) =>
        Context.EventAggregator.Trigger(
            new OnLocationCameraFocusEvent
            {
                FocusTargetPosition = at,
                SpeedType = speed,
                IsSpeed = seconds == null,
                Time = seconds ?? 0,
            }
        );

    private void StopReading()
    {
        _readingTimeTracking?.Track();
        _readingTimeTracking = null;
    }

    protected override void OnClose()
    {
        // Has to name the same source as HideUI in Init, as the two belong together.
        Context.IngameManager.ShowUI(HideUISourceType.SPEECH_POPUP);
        // Reads the state and the location, so it comes before the state is cleared below.
        if (_actorState?.Payload.FocusBackOnPlayer == true && _locationModel.GetPlayerActorModelReadOnly() is { } player)
            Look(_locationModel.GetPositionWorld(player.SessionData.CurrentActiveTileDefinitionId), CameraFocusSpeedTypeEnum.NORMAL, null);
        // Callback and state are cleared before anybody is told. If the callback opens the next
        // talk in this popup, what its Init stores is kept, and a second close finds nothing to
        // call.
        var tell = _onCloseAction;
        (_onCloseAction, _actorState) = (null, null);
        PopupQueueBehaviour.OpenAfterTalk();
        tell?.Invoke();
    }
}
