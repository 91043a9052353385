using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Facilities;

/// <summary>What the cards of a place and of the store have in common.</summary>
internal static class FacilityPieces
{
    public static readonly TextStyle Title = Styles.Heading with { Size = 28, Least = 20 };

    public static string IconOf(FacilityTypeEnum type) => type == FacilityTypeEnum.Capacity ? "icons/lunch" : "icons/clock";

    /// <summary>How much more fits into the box, or comes back in an hour.</summary>
    public static Label FacilityStat(this UiBuilder ui, FacilityTypeEnum type, in Place place)
    {
        Label amount = null!;
        ui.Box("Stat", place, stat => stat.Row(Place.Fill(), 12, row =>
        {
            row.Icon(IconOf(type), Place.At(0, 0, 56, 56));
            amount = row.Label("", Styles.Number with { Size = 40 }, Place.At(0, 0, 0, 56));
            amount.Object.Add<LayoutItem>();
        }, r => r.Align = Align.Center));
        return amount;
    }
}
