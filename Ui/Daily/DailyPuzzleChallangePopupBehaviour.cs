/*
 * Shows one puzzle of the day in a popup: its name, the time left, the progress, the finds and a
 * button that leads to its location. Build lays out the parts once, and Init fills them for the
 * puzzle it is given. When the model reports a change of puzzles while the popup is open, the
 * handler runs Init again with the newest entry if the shown one has expired. The id kept in
 * _dpcId ties these steps together, and confirming uses it to choose where to go.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Daily;

/// <summary>A puzzle of the day.</summary>
public sealed record DailyPuzzle(DailyPuzzleChallengeId Id) : IShownBy<DailyPuzzleChallangePopupBehaviour>;

/// <summary>How long the puzzle of the day is still there, what there is to do and to find in it, and the way to it.</summary>
public sealed class DailyPuzzleChallangePopupBehaviour : PopupOf<DailyPuzzle>
{
    private DailyPuzzleChallengeId _dpcId = null!;
    private Label _name = null!;
    private TimerBehaviour _timer = null!;
    private DailyPuzzleChallangeObjectivePanelBehaviour _dpcObjectivePanel = null!;
    private FindsRow _finds = null!;
    private Button _goButton = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            620,
            500,
            "POPUP_DAILY_PUZZLE_CHALLANGE",
            paper =>
            {
                _name = paper.Label("", Styles.Heading with { Size = 34 }, Place.Top(48, 540, 44), Align.Center);
                paper.Icon("icons/clock", Place.Top(102, 44, 44) with { Position = new(-92, -102) });
                _timer = paper.Countdown(Place.Top(102, 150, 44) with { Position = new(20, -102) }, Styles.Number, Align.Left);
                _dpcObjectivePanel = paper.PuzzleObjectives(Place.Top(162, 540, 128));
                _finds = paper.Finds(Place.Top(304, 540, 68));
                _goButton = paper.Brass("LOCATION_GO", Place.Bottom(30, 320, 84), OnConfirm, main: true);
            },
            OnClosePopup
        );

    public override void OnOpenPopup()
    {
        base.OnOpenPopup();
        // Paired with the Unregister in OnClose, so the popup only listens while it is open.
        Context.EventAggregator.Register<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent>(OnDailyPuzzleChallengeChanged);
    }

    protected override void OnClose() =>
        Context.EventAggregator.Unregister<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent>(OnDailyPuzzleChallengeChanged);

    /// <summary>The day has changed: there is another puzzle now.</summary>
    private void OnDailyPuzzleChallengeChanged(DailyPuzzleChallengesModel.OnDailyPuzzleChallengeChangedEvent _)
    {
        var puzzles = Context.GameModelContext.DailyPuzzleChallengesModelReadOnly;
        // The event alone is not enough to switch: a puzzle that still has time stays on show.
        // Once it has expired, the last entry of the list takes its place, so that list must not
        // be empty.
        if (puzzles.GetDpc(_dpcId)!.ExpireAt <= Context.ServerTime)
            Init(new DailyPuzzle(puzzles.GetAllDPCs()[^1].ChallengeDefinitionId));
    }

    /// <summary>
    /// Runs on opening and again from the change handler, so everything that depends on the puzzle
    /// has to be set here and not in Build.
    /// </summary>
    protected override void Init(DailyPuzzle puzzle)
    {
        _dpcId = puzzle.Id;
        var model = Context.GameModelContext;
        Client.Texts.LocalizationBehaviour.Handle(_name, model.Definitions.GetDailyPuzzleChallengeDefinition(_dpcId)?.NameLocaKey);
        // The callback turns the button off when the time runs out with the popup still open.
        _timer.Init(model.DailyPuzzleChallengesModelReadOnly.GetDpc(_dpcId)!.ExpireAt, onCountdown: () => _goButton.Interactable = false);
        // Covers a puzzle that had already expired when shown, and turns the button on again after
        // a change to a puzzle that still has time.
        _goButton.Interactable = model.DailyPuzzleChallengesModelReadOnly.GetDpc(_dpcId)!.ExpireAt > Context.ServerTime;
        _dpcObjectivePanel.Init(_dpcId);
        _finds.Show(model.Definitions.GetDailyPuzzleChallengeLootDefinition(_dpcId)?.Payload);
    }

    private void OnConfirm()
    {
        var model = Context.GameModelContext;
        // The location visited last wins; without one it is the first location defined for the
        // puzzle. If there is neither, target is null and confirming only closes the popup.
        var target = model.DailyPuzzleChallengesModelReadOnly.GetDpc(_dpcId)!.LastVisitedLocationDefinition
            ?? model.Definitions.GetDailyPuzzleChallengeLocationDefinitionByDpcId(_dpcId).FirstOrDefault()?.LocationId;
        OnClosePopup();
        if (target != null)
            PopupQueueBehaviour.Leave(() => Context.VisitLocation(target));
    }
}
