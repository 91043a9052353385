/*
 * Extension methods that put together the recurring pieces of the achievements board: slips,
 * footnotes and rows of items. They draw through the UiBuilder they are given and keep no state.
 * MiddleOfBoard works the other way round, climbing from a finished slip to the holder above it,
 * and yields the zero vector when there is none or its transform isn't a RectTransform.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Achievements;

/// <summary>Slips of paper, pinned to felt.</summary>
internal static class BoardPieces
{
    public static readonly Vector4 LastOfWeek = Tint.Of(0xF1E0F5);

    public static Image PinnedSlip(this UiBuilder ui, in Place place, Action<UiBuilder> content) => ui.Piece("note", place, slip =>
        {
            // The content is built first, so the pin ends up as the later child of the slip.
            content(slip);
            slip.Icon("kit/pin", Place.Top(-28, 60, 64) with { Position = new(6, 28) });
        });

    /// <summary>Of the side of the board on which a slip hangs.</summary>
    public static Vector2 MiddleOfBoard(this SceneObject slip) =>
        slip.GetAbove<IAchievementsHolder>() is Component { Transform: RectTransform side } ? side.Center : default;

    /// <summary>A line at the foot of the felt.</summary>
    public static Label Footnote(this UiBuilder ui, in Place place, string? icon = null)
    {
        // Filled inside the callback, which therefore has to run before Piece returns.
        Label label = null!;
        ui.Piece("counter", place, plate =>
        {
            if (icon != null)
                plate.Icon(icon, Place.Left(14, 36, 36));
            // With an icon the text starts at 58: the icon takes 14 to 50, and 8 stay free.
            label = plate.Label("", Styles.Strong with { Wraps = false }, Place.Fill(icon == null ? 20 : 58, 0, 18, 2), Align.Center);
            plate.Object.Add<SignWidth>(w => (w.Label, w.Most, w.Margin) = (label, 560, icon == null ? 52 : 88));
        });
        return label;
    }

    /// <summary>Things with their numbers in one line.</summary>
    public static Stack Things(this UiBuilder ui, in Place place, IEnumerable<ItemVO> items, Align align) =>
        ui.Row(
            place,
            20,
            row =>
            {
                // A fixed height of 40 for every price; the amount is shown too.
                foreach (var item in items)
                    row.Price(Place.At(0, 0, 0, 40), Styles.Number with { Size = 28 }).Explains().Init(item, showAmount: true);
            },
            r => r.Align = align
        );
}
