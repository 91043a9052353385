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
        ui.Sign("Quarrymoor", new(0, -150)).Transform.Parent!.LocalScale = new(1.9f);
    }

    public static void Lamp(UiBuilder ui)
    {
        Fill(ui, "art/fog", 1600, 900);
        ui.Icon("art/lamp", Place.Center(220, 300, 0, 20)).Object.Add<Swing>();
    }

    /// <summary>Covers the whole window, whatever its shape.</summary>
    private static void Fill(UiBuilder ui, string address, float width, float height) =>
        ui.Image(address, Place.Center(width, height)).Object.Add<Covering>(c => c.Picture = new(width, height));
}
