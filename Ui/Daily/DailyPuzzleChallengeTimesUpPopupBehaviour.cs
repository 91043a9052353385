/*
 * Warns that a puzzle of the day is running out, shows what is left to do, and offers more time
 * for watching a video. Init starts the countdown, fills the objective panel and decides whether
 * the offer still makes sense. If it does, the video button's callback sends the extension to the
 * server and closes the popup. If not, the button is hidden from the start.
 */
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Shows;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Daily;

/// <summary>A puzzle of the day whose time runs out.</summary>
public sealed record DailyPuzzleTime(DailyPuzzleChallengeId Id) : IShownBy<DailyPuzzleChallengeTimesUpPopupBehaviour>;

/// <summary>What is still to do in the puzzle of the day, and one more hour for a show.</summary>
public sealed class DailyPuzzleChallengeTimesUpPopupBehaviour : PopupOf<DailyPuzzleTime>
{
    /// <summary>One more hour may not be enough any more, and when the show is over it still has to be.</summary>
    private static readonly TimeSpan LengthOfShow = TimeSpan.FromMinutes(1);

    private TimerBehaviour _timer = null!;
    private DailyPuzzleChallangeObjectivePanelBehaviour _dpcObjectivePanel = null!;
    private VideoButtonBehaviour _videoButton = null!;

    protected override void Build(UiBuilder ui) =>
        ui.Paper(
            620,
            400,
            "POPUP_DAILY_PUZZLE_CHALLENGE_TIMES_UP",
            paper =>
            {
                paper.Icon("icons/clock", Place.Top(58, 44, 44) with { Position = new(-92, -58) });
                _timer = paper.Countdown(Place.Top(58, 150, 44) with { Position = new(20, -58) }, Styles.Number, Align.Left);
                _dpcObjectivePanel = paper.PuzzleObjectives(Place.Top(122, 540, 128));
                _videoButton = paper.VideoButton(Place.Bottom(34, 360, 84), "PUZZLE_MORE_TIME");
                _videoButton.DoubleKey = "PUZZLE_MORE_TIME";
            },
            OnClosePopup
        );

    protected override void Init(DailyPuzzleTime puzzle)
    {
        var challenge = Context.GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDpc(puzzle.Id)!;
        _timer.Init(challenge.ExpireAt);
        _dpcObjectivePanel.Init(puzzle.Id);
        // True once the time has been extended before, or when the extra hour would be over by the
        // end of the video. For an expiry at 12:00 the new end would be 13:00, so from 12:59
        // server time on it is too late. It is a function because both the flag and the clock can
        // change while the popup is open.
        bool IsTooLate() => challenge.ExpirationShifted || challenge.ExpireAt.AddHours(1) - LengthOfShow <= Context.ServerTime;
        // Handed over as a function, so each call tests the time afresh; null means that nothing
        // stands in the way.
        _videoButton.WhyNot = () => IsTooLate() ? "PUZZLE_TOO_LATE" : null;
        if (IsTooLate())
            _videoButton.Object.Active = false;
        else
            _videoButton.Init(VideoButtonBehaviour.ButtonType.DoubleReward, VideoRewardType.DpcShiftExpiration, DateTime.MinValue, _ =>
            {
                // Only the id goes along with the command. The hour in IsTooLate serves the check
                // here and does not set the length of the extension.
                Context.GameModelContext.Process(
                    new DailyPuzzleChallengeShiftExpirationInput(puzzle.Id),
                    GameModelContext.CommandProcessorType.Server
                );
                // Hidden before closing, so the offer cannot be taken a second time.
                _videoButton.Object.Active = false;
                OnClosePopup();
            });
    }
}
