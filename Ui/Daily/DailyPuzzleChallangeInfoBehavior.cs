/*
 * Builds the pieces that present the puzzle of the day: its card on the map, a countdown label and
 * the panel of objectives. Each builder method creates its controls, hands them to a behaviour on
 * the same object and returns that behaviour for the caller to fill. For the map card the caller
 * must follow with Init, which connects the click and starts the countdown.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Daily;

/// <summary>The puzzle of the day on the map: how long it is still there, and a way to what it is about.</summary>
public sealed class DailyPuzzleChallangeInfoBehavior : ThornEngineBehavior<PresentationContext>
{
    public TimerBehaviour Timer { get; set; } = null!;
    public Button OpenButton { get; set; } = null!;

    /// <summary>
    /// The id must belong to a puzzle the model knows, because its expiry time is read straight
    /// from the result of GetDpc.
    /// </summary>
    public void Init(DailyPuzzleChallengeId id)
    {
        OpenButton.SetClick(() => Context.PopupManager.Open(new DailyPuzzle(id)));
        // When the time runs out the card hides itself, and the way to the puzzle goes with it.
        Timer.Init(Context.GameModelContext.DailyPuzzleChallengesModelReadOnly.GetDpc(id)!.ExpireAt, onCountdown: () =>
            Object.Active = false
        );
    }
}

internal static class DailyPuzzlePieces
{
    public static DailyPuzzleChallangeInfoBehavior PuzzleOfMap(this UiBuilder ui, in Place place)
    {
        // Assigned inside the callback below, so the return relies on Piece running that callback
        // before it comes back.
        DailyPuzzleChallangeInfoBehavior info = null!;
        ui.Piece("card", place, card =>
        {
            card.Icon("icons/clock", Place.Left(16, 48, 48));
            card.Text("GUI166", Styles.Strong with { Size = 22, Least = 17, Wraps = false }, Place.Fill(78, 8, 14, 38), Align.Left);
            var timer = card.Countdown(Place.Fill(78, 38, 14, 8), Styles.Small, Align.Left);
            // The button sits on the card's own object, so the whole card can be pressed and not
            // just a part of it.
            var button = card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
            info = card.Object.Add<DailyPuzzleChallangeInfoBehavior>(i => (i.Timer, i.OpenButton) = (timer, button));
        });
        return info;
    }

    /// <summary>Hours, minutes and seconds that run out.</summary>
    public static TimerBehaviour Countdown(this UiBuilder ui, in Place place, TextStyle style, Align align)
    {
        // The label starts empty; the returned timer still needs its Init with an end time.
        var label = ui.Label("", style, place, align);
        return label.Object.Add<TimerBehaviour>(t => t.Label = label);
    }

    /// <summary>What there is to do in a puzzle of the day: everything that can be dug or opened, and its chests.</summary>
    public static DailyPuzzleChallangeObjectivePanelBehaviour PuzzleObjectives(this UiBuilder ui, in Place place)
    {
        DailyPuzzleChallangeObjectivePanelBehaviour panel = null!;
        ui.Piece("inset", place, inset =>
        {
            (Label, Image) Line(string icon, string key, float y)
            {
                // Everything in a row is placed from y. The check is 38 high and starts at y + 3,
                // so its middle is at y + 22, the same as that of the 44 high icon and texts.
                inset.Icon(icon, Place.At(18, y, 44, 44));
                inset.Text(key, Styles.Body, Place.At(76, y, 260, 44), Align.Left);
                return (
                    inset.Label("", Styles.Strong, Place.TopRight(62, y, 110, 44), Align.Right),
                    inset.Icon("icons/check", Place.TopRight(16, y + 3, 38, 38))
                );
            }
            // Rows start at 14 and 70, which leaves a gap of 12 between two rows of 44.
            var (tiles, tilesCheck) = Line("icons/dig", "PUZZLE_TILES", 14);
            var (puzzle, puzzleCheck) = Line("icons/chest", "PUZZLE_CHESTS", 70);
            panel = inset.Object.Add<DailyPuzzleChallangeObjectivePanelBehaviour>(p =>
            {
                p.TilesText = tiles;
                p.TilesCheck = tilesCheck;
                p.PuzzleText = puzzle;
                p.PuzzleCheck = puzzleCheck;
            });
        });
        return panel;
    }
}
