/*
 * Shows the two lunch numbers of a spirit side by side, each with an icon and its unit in words.
 * Build makes both halves through Value and keeps their number labels; Init fills these from a
 * definition and needs Build to have run.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>What a spirit does for lunch, in words: so much in the box, so much an hour.</summary>
public sealed class SpiritWorthBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Label _capacity = null!,
        _regeneration = null!;

    internal static SpiritWorthBehaviour Build(UiBuilder ui, in Place place)
    {
        SpiritWorthBehaviour worth = null!;
        ui.Box("Worth", place, box =>
        {
            worth = box.Object.Add<SpiritWorthBehaviour>();
            worth._capacity = Value(box, 0, "icons/lunch", "SPIRIT_IN_THE_BOX");
            worth._regeneration = Value(box, .5f, "icons/clock", "SPIRIT_AN_HOUR");
        });
        return worth;
    }

    private static Label Value(UiBuilder ui, float from, string icon, string unitKey)
    {
        Label number = null!;
        // Each half is 6 narrower than its share and shifted by 3 towards its outer edge. The
        // outer edges therefore stay flush, and a gap of 12 is left in the middle.
        ui.Piece("inset", new Place(new(from, 0), new(from + .5f, 1), new(.5f), new(from == 0 ? -3 : 3, 0), new(-6, 0)), inset =>
        {
            inset.Icon(icon, Place.Left(12, 48, 48));
            inset.Row(
                Place.Fill(70, 0, 8, 0),
                10,
                row =>
                {
                    number = row.Label("", Styles.Number, Place.At(0, 0, 0, 40));
                    // Number and unit are both layout items, so the row sets the unit after the
                    // number however long that is.
                    number.Object.Add<LayoutItem>();
                    row.Text(unitKey, Styles.Small, Place.At(0, 0, 0, 36)).Object.Add<LayoutItem>();
                },
                static r => r.Align = Align.Left
            );
        });
        // Just the number is handed back; the unit is written once here and does not change with
        // the spirit.
        return number;
    }

    public void Init(SpiritDefinition spirit) =>
        (_capacity.Text, _regeneration.Text) = ($"+{spirit.EnergyCapacity}", $"+{spirit.EnergyRegeneration}");
}
