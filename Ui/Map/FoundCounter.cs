using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Map;

/// <summary>How many of something an island hides, and how many of them were found. Where there are none it is not there at all.</summary>
public sealed class FoundCounter : Component
{
    public Label Amount { get; set; } = null!;
    public Image DoneMark { get; set; } = null!;

    public void Show(int current, int total)
    {
        Object.Active = total > 0;
        DoneMark.Object.Active = current == total;
        Amount.Object.Active = current != total;
        Amount.Text = current == total ? "" : $"{current} / {total}";
    }
}

internal static class FoundCounterPieces
{
    public static FoundCounter FoundCounter(this UiBuilder ui, string icon, in Place place, TextStyle style)
    {
        FoundCounter counter = null!;
        ui.Box(icon, place, c =>
        {
            c.Icon(icon, Place.Left(0, 36, 36));
            var amount = c.Label("", style, Place.Fill(40, 0, 0, 2), Align.Left);
            var done = c.Icon("icons/check", Place.Left(44, 32, 32));
            counter = c.Object.Add<FoundCounter>(f => (f.Amount, f.DoneMark) = (amount, done));
        });
        return counter;
    }
}
