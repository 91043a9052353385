/*
 * Builds the interface parts that facility views share: an icon with a number, the larger energy
 * value with its texts, and the scrolling wall of cards. Each method runs nested builder
 * callbacks, catches the parts it needs in locals, and returns them for the caller to fill, so
 * numbers start out empty. The facility type decides icon and unit, and the window shape decides
 * how the cards are laid out.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>What woodpile and well, their places and their store have in common.</summary>
internal static class FacilityPieces
{
    public static readonly TextStyle Title = Styles.Heading with { Size = 28, Least = 20 };

    /// <summary>
    /// Only Capacity has an icon of its own; whatever else comes in gets the clock, and so would a
    /// newly added type.
    /// </summary>
    public static string IconOf(FacilityTypeEnum type) => type == FacilityTypeEnum.Capacity ? "icons/lunch" : "icons/clock";

    /// <summary>How much more fits into the box, or comes back in an hour.</summary>
    public static Label FacilityStat(this UiBuilder ui, FacilityTypeEnum type, in Place place)
    {
        // Assigned inside the nested callbacks, which have run by the time the box is returned;
        // hence the null! at the start.
        Label amount = null!;
        ui.Box("Stat", place, stat => stat.Row(
                Place.Fill(),
                12,
                row =>
                {
                    row.Icon(IconOf(type), Place.At(0, 0, 56, 56));
                    amount = row.Label("", Styles.Number with { Size = 40 }, Place.At(0, 0, 0, 56));
                    amount.Object.Add<LayoutItem>();
                },
                r => r.Align = Align.Center
            ));
        return amount;
    }

    /// <summary>Icon, number and what it means, and beside it what the house is good for.</summary>
    public static EnergyValueBehaviour EnergyValue(this UiBuilder ui, FacilityTypeEnum type)
    {
        // The same two-way split as in IconOf: a type that is not Capacity is labelled as
        // regeneration.
        bool isCapacity = type == FacilityTypeEnum.Capacity;
        EnergyValueBehaviour value = null!;
        ui.Box("Value", Place.At(28, 20, 360, 112), v =>
        {
            Label number = null!;
            v.Box("Stat", Place.At(0, 0, 360, 112), stat =>
            {
                stat.Icon(IconOf(type), Place.At(0, 6, 100, 100));
                // Starts at 116, which is the icon's width of 100 and a gap of 16. The unit text
                // below uses the same left edge, so the three have to move together.
                number = stat.Label("", Styles.Huge, Place.At(116, 6, 240, 60));
            });
            v.Text(isCapacity ? "FACILITY_CAPACITY_UNIT" : "FACILITY_REGENERATION_UNIT", Styles.Small, Place.At(116, 66, 240, 30));
            var graph = v.Object.Add<GraphController>(g => g.Address = "Animations/Facility");
            value = v.Object.Add<EnergyValueBehaviour>(e => (e.Type, e.Label, e.Graph) = (type, number, graph));
        });
        // This label hangs on the outer ui and not on the value box, so it has its own place in a
        // tall window. It is handed to the behaviour afterwards, because it is made after the box.
        value.About = ui.Label("", Styles.Body with { Color = Inks.SoftInk }, Place.At(396, 40, 350, 72))
            .Tall(Place.TopRight(24, 40, 300, 72));
        return value;
    }

    /// <summary>A list of cards on the wall of a house: side by side, in a tall window two in a row.</summary>
    public static (ScrollView Scroll, Grid List) CardWall(this UiBuilder ui, string material)
    {
        // Both are set while the wall is built, and the tall callback below reads them, so that
        // callback must be attached after the wall has its content.
        ScrollView scroll = null!;
        Grid list = null!;
        ui.Wall(
                material,
                Place.At(20, 144, 1192, 456),
                wall =>
                    scroll = wall.Scroll(
                        Place.Fill(4),
                        content =>
                            list = content.Object.Add<Grid>(g =>
                            {
                                g.Cell = new(FacilitiesItemBehaviour.Width, FacilitiesItemBehaviour.Height);
                                g.Spacing = new(26, 26);
                                g.Padding = new(16, 22, 16, 22);
                                g.FitsWidth = true;
                                g.FitsHeight = true;
                            }),
                        horizontal: true
                    ),
                shade: material == "logs" ? .22f : 0
            )
            .Tall(Place.At(20, 244, 648, 884), tall =>
            {
                // Exactly one direction scrolls: down in a tall window, sideways in a wide one.
                scroll.Horizontal = !tall;
                scroll.Vertical = tall;
                // With 99 columns the cards stay in a single row, as long as there are no more
                // than 99 of them. Five cards make one row in a wide window, and in a tall one
                // three rows of 2, 2 and 1.
                list.Columns = tall ? 2 : 99;
                list.Padding = tall ? new(40, 20, 40, 20) : new(16, 22, 16, 22);
                list.Ask();
            });
        return (scroll, list);
    }
}
