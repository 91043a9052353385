/*
 * Shows a card with the countdown and the objectives of a daily puzzle, and hides it where there
 * is none. PuzzleTime builds the card and wires timer and objective panel into the behaviour; Init
 * must then be called with the id of the puzzle. When an expiry is shifted, OnShifted runs Init
 * again with the remembered id, so the timer picks up the new end.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Daily;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>In a puzzle of the day: the time that is left, and what is still to do. A tap on it may bring an hour more.</summary>
public sealed class PuzzleTimeBehaviour : ThornEngineBehavior<PresentationContext>
{
    private const int BlinksFrom = 300;

    private DailyPuzzleChallengeId? _id;

    public TimerBehaviour Timer { get; set; } = null!;
    public DailyPuzzleChallangeObjectivePanelBehaviour Objectives { get; set; } = null!;

    protected override void OnCreate() => RegisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeShiftExpirationEvent>(OnShifted);

    protected override void OnDestroy() =>
        UnregisterEvent<DailyPuzzleChallengesModel.OnDailyPuzzleChallengeShiftExpirationEvent>(OnShifted);

    private void OnShifted(DailyPuzzleChallengesModel.OnDailyPuzzleChallengeShiftExpirationEvent _) => Init(_id);

    /// <param name="id">none: this place is no puzzle</param>
    public void Init(DailyPuzzleChallengeId? id)
    {
        _id = id;
        // A missing id and an id the model does not know end alike: the card is switched off and
        // the timer is left as it was.
        var challenge = id == null ? null : Context.GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDpc(id);
        Object.Active = challenge != null;
        if (challenge == null)
            return;
        Objectives.Init(id!);
        Timer.Init(
            challenge.ExpireAt,
            () =>
            {
                // Asked at the moment of the tap, so a puzzle whose end was already shifted offers
                // nothing more.
                if (!challenge.ExpirationShifted)
                    Context.PopupManager.Open(new DailyPuzzleTime(id!));
            },
            blinkingThreshold: BlinksFrom
        );
    }
}

internal static class PuzzleTimePieces
{
    public static PuzzleTimeBehaviour PuzzleTime(this UiBuilder ui, in Place place)
    {
        PuzzleTimeBehaviour time = null!;
        ui.Piece("card", place, card =>
        {
            card.Icon("icons/clock", Place.Left(12, 40, 40));
            var timer = card.Countdown(Place.Left(60, 120, 44), Styles.Strong, Align.Left);
            timer.Button = card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
            (Label, Image) Count(string icon, float x)
            {
                card.Icon(icon, Place.Left(x, 34, 34));
                // The number and the check mark share nearly one spot, 2 units apart, and both go
                // to the objective panel.
                return (
                    card.Label("", Styles.Small, Place.Left(x + 38, 52, 40), Align.Left),
                    card.Icon("icons/check", Place.Left(x + 40, 30, 30))
                );
            }
            // One counter takes 38 + 52 = 90 units from its x, so the step of 92 from 184 to 276
            // leaves a gap of 2.
            var (tiles, tilesCheck) = Count("icons/dig", 184);
            var (chests, chestsCheck) = Count("icons/chest", 276);
            var objectives = card.Object.Add<DailyPuzzleChallangeObjectivePanelBehaviour>(p =>
            {
                p.TilesText = tiles;
                p.TilesCheck = tilesCheck;
                p.PuzzleText = chests;
                p.PuzzleCheck = chestsCheck;
                p.IsNarrow = true;
            });
            time = card.Object.Add<PuzzleTimeBehaviour>(t => (t.Timer, t.Objectives) = (timer, objectives));
        });
        return time;
    }
}
