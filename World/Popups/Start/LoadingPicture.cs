using System.Numerics;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.World.Popups;

/// <summary>What is seen while something loads: the moor in fog at the first start, a lamp that swings on the way between places.</summary>
internal static class LoadingPicture
{
    public static readonly Vector4 Sky = Tint.Of(0x3B3350);

    public static void Moor(UiBuilder ui)
    {
        Fill(ui, "art/moor", 1600, 900);
        ui.Icon("art/title", Place.Top(48, 620, 165));
    }

    public static void Lamp(UiBuilder ui)
    {
        Fill(ui, "art/fog", 1600, 900);
        ui.Icon("art/lamp", Place.Top(-16, 220, 520)).Object.Add<Swing>(); // on a rope from above the window
    }

    /// <summary>Covers the whole window, whatever its shape.</summary>
    private static void Fill(UiBuilder ui, string address, float width, float height) =>
        ui.Image(address, Place.Center(width, height)).Object.Add<Covering>(c => c.Picture = new(width, height));
}
