/*
 * Shows how far one puzzle of the day has come, as two counts with a check each: its progress and
 * its claimed rewards. Init looks up the session data by id and draws both rows. From then on the
 * progress and claim events only cause a redraw from that same object, so Init must be called
 * again for another puzzle.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Values;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Daily;

/// <summary>How much of a puzzle of the day is done.</summary>
public sealed class DailyPuzzleChallangeObjectivePanelBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Null until Init has run, and also when the model knows no such puzzle; Refresh then leaves
    /// the labels as they are.
    /// </summary>
    private DailyPuzzleChallengeSessionData? _dpc;

    public Label TilesText { get; set; } = null!;
    public Image TilesCheck { get; set; } = null!;
    public Label PuzzleText { get; set; } = null!;
    public Image PuzzleCheck { get; set; } = null!;

    /// <summary>Where there is little room, the check takes the place of the number.</summary>
    public bool IsNarrow { get; set; }

    protected override void OnStart()
    {
        RegisterEvent<DailyPuzzleChallengeSessionData.DailyPuzzleChallengeProgressChangedEvent>(OnProgress);
        RegisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent>(OnClaimed);
    }

    protected override void OnDestroy()
    {
        UnregisterEvent<DailyPuzzleChallengeSessionData.DailyPuzzleChallengeProgressChangedEvent>(OnProgress);
        UnregisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent>(OnClaimed);
    }

    private void OnProgress(DailyPuzzleChallengeSessionData.DailyPuzzleChallengeProgressChangedEvent _) => Refresh();

    private void OnClaimed(DailyPuzzleChallengesModel.OnDailyPuzzleChallengeClaimRewardEvent _) => Refresh();

    public void Init(DailyPuzzleChallengeId id)
    {
        _dpc = Context.GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDpc(id);
        Refresh();
    }

    private void Refresh()
    {
        if (_dpc == null)
            return;
        Show(TilesText, TilesCheck, _dpc.CurrentProgress, _dpc.TotalProgress);
        Show(PuzzleText, PuzzleCheck, _dpc.GetRewardClaimProgress(), _dpc.GetRewardClaimTotal());
    }

    /// <summary>
    /// With 3 of 5 the text is "3/5" and the check is hidden; with 5 of 5 the check shows beside
    /// "5/5", or alone when narrow.
    /// </summary>
    private void Show(Label text, Image check, int current, int total) =>
        (text.Text, check.Object.Active) = (IsNarrow && current >= total ? "" : $"{current}/{total}", current >= total);
}
